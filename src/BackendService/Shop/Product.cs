using Quorlane.BackendService.Lotteries;
using Quorlane.Rules;

namespace Quorlane.BackendService.Shop;

/// <summary>The kinds of products. The client asks for the products of one kind at a time.</summary>
enum ProductSort { Thing, Box, Draw }

/// <summary>A product that players can buy: a row of products.tsv, or a lottery from <see cref="Offer"/>.</summary>
/// <param name="BuyLimit">How many a player can buy in all; 0 for no limit.</param>
/// <param name="Gives">The present that the player gets for each unit; null for lotteries and for products that the client hands over.</param>
/// <param name="Opens">The first day of the sale.</param>
sealed record Product(int Id, string Name, SkConst.EPaymentLabel Label, int Price, int BuyLimit, Award? Gives, string Opens, string Closes)
{
    static readonly Lazy<Product[]> all = new(() => [.. TableReader.Read<Product>("server/products"), .. Offer.Products]);

    public static IReadOnlyList<Product> All => all.Value;

    public ProductSort Sort { get; init; }

    /// <summary>The currency of the price. Products for restructure points are paid in the game core, so the service does not sell them.</summary>
    public int Currency { get; init; } = SkConst.VIRTUAL_CURRENCY_MAIN;

    /// <summary>The name by which the client finds its own data about the product.</summary>
    public string Description { get; init; } = $"{Label}";

    /// <summary>The ID of the lottery to which the product belongs; 0 if it belongs to none.</summary>
    public int Group { get; init; }
    public Lots? Lots { get; init; }

    public Period SaleAt(DateTime today) => Period.Of(Opens, Closes, today);
}
