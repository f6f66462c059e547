using Quorlane.PlayerTrial;

namespace Quorlane.Tests;

/// <summary>A few deaths of the many that the tool can bring about.</summary>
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
