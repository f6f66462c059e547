using Quorlane.PlayerTrial;

namespace Quorlane.Tests;

/// <summary>Kills the game in some of the ways that the tool `PlayerTrial` can test.</summary>
public sealed class KilledGameTests
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_killed_game_has_lost_nothing(bool wasHereBefore)
    {
        using var life = new Life(wasHereBefore);
        while (life.Deaths < 3) life.PlayUntilKilled();
        Assert.Empty(life.Problems);
    }
}
