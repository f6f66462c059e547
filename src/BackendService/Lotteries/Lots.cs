using Quorlane.Rules;

namespace Quorlane.BackendService.Lotteries;

/// <summary>The way in which prizes are drawn when a player buys a product of a lottery.</summary>
abstract class Lots
{
    /// <summary>The highest number of draws at once.</summary>
    public const int MaxAtOnce = 10;

    /// <summary>The drums from which a purchase draws, with one prize from each; empty if it draws from a box.</summary>
    public virtual IReadOnlyList<Drum> Drums => [];

    /// <summary>Draws the prizes for a purchase. Refuses the request if the player's box has too few lots.</summary>
    /// <param name="quantity">How often the player buys the product.</param>
    public abstract List<Award> Draw(Database data, int player, int quantity);
}

/// <summary>Draws from drums. The chances are the same for each draw.</summary>
sealed class DrumLots(IReadOnlyList<Drum> drums) : Lots
{
    public override IReadOnlyList<Drum> Drums => drums;

    public override List<Award> Draw(Database data, int player, int quantity) =>
        [.. Enumerable.Repeat(drums, quantity).SelectMany(drumsOfPurchase => drumsOfPurchase).Select(drum => drum.Draw().Gives)];
}

/// <summary>Draws from the player's own box, which has fewer lots after each draw.</summary>
sealed class BoxLots(int product, int lottery) : Lots
{
    public override List<Award> Draw(Database data, int player, int quantity) => BoxOf(data, player).Draw(quantity);

    public LotBox BoxOf(Database data, int player) => new(data, player, product, lottery);
}
