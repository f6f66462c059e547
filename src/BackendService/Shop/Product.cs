using Quorlane.BackendService.Lotteries;
using Quorlane.Rules;

namespace Quorlane.BackendService.Shop;

/// <summary>How the game asks for goods.</summary>
enum ProductSort { Thing, Box, Draw }

/// <summary>Something for sale, as content/tables/server/products.tsv tells of it. Lotteries sell theirs by <see cref="Offer"/>.</summary>
/// <param name="BuyLimit">How many a player can have in all; 0 for any number.</param>
/// <param name="Gives">A present that comes with each; none when the game itself does all there is to do.</param>
/// <param name="Opens">The first day of the sale.</param>
sealed record Product(int Id, string Name, SkConst.EPaymentLabel Label, int Price, int BuyLimit, Award? Gives, string Opens, string Closes)
{
    static readonly Lazy<Product[]> all = new(() => [.. TableReader.Read<Product>("server/products"), .. Offer.Products]);

    public static IReadOnlyList<Product> All => all.Value;

    public ProductSort Sort { get; init; }

    /// <summary>Points of the game itself are paid there, so nothing is sold for them here.</summary>
    public int Currency { get; init; } = SkConst.VIRTUAL_CURRENCY_MAIN;

    /// <summary>By it the game knows what belongs to it.</summary>
    public string Description { get; init; } = $"{Label}";

    /// <summary>The lottery that it belongs to.</summary>
    public int Group { get; init; }
    public Lots? Lots { get; init; }

    public Period SaleAt(DateTime today) => Period.Of(Opens, Closes, today);
}
