using Quorlane.Rules;

namespace Quorlane.BackendService.Lotteries;

/// <summary>What comes with a product of a lottery.</summary>
abstract class Lots
{
    /// <summary>Most players draw ten at once, and nobody more.</summary>
    public const int MaxAtOnce = 10;

    /// <summary>The drums that one unit is drawn from, one after the other.</summary>
    public virtual IReadOnlyList<Drum> Drums => [];

    /// <summary>Refuses when there are not so many.</summary>
    public abstract List<Award> Draw(Database data, int player, int quantity);
}

/// <summary>Draws that leave everything as it was for the next one.</summary>
sealed class DrumLots(IReadOnlyList<Drum> drums) : Lots
{
    public override IReadOnlyList<Drum> Drums => drums;

    public override List<Award> Draw(Database data, int player, int quantity) =>
        [.. Enumerable.Repeat(drums, quantity).SelectMany(unit => unit).Select(drum => drum.Draw().Gives)];
}

/// <summary>Draws that take lots out of the player's own box.</summary>
sealed class BoxLots(int product, int lottery) : Lots
{
    public override List<Award> Draw(Database data, int player, int quantity) => BoxOf(data, player).Take(quantity);

    public LotBox BoxOf(Database data, int player) => new(data, player, product, lottery);
}
