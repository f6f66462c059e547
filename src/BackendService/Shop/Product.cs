using Quorlane.Rules;

namespace Quorlane.BackendService.Shop;

/// <summary>Something for sale, as content/tables/server/products.tsv tells of it.</summary>
/// <param name="BuyLimit">How many a player can have in all; 0 for any number.</param>
/// <param name="Gives">A present that comes with each; none when the game itself does all there is to do.</param>
/// <param name="Opens">The first day of the sale.</param>
sealed record Product(int Id, string Name, SkConst.EPaymentLabel Label, int Price, int BuyLimit, Award? Gives, string Opens, string Closes)
{
    static readonly Lazy<Product[]> all = new(() => TableReader.Read<Product>("server/products"));

    public static IReadOnlyList<Product> All => all.Value;

    public Period SaleAt(DateTime today) => Period.Of(Opens, Closes, today);
}
