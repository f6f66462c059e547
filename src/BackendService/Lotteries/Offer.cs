using Quorlane.BackendService.Shop;
using static Quorlane.Records.SkConst;

namespace Quorlane.BackendService.Lotteries;

/// <summary>A lottery for a certain time. Offers are rows of content/tables/server/lotteries.tsv.</summary>
/// <param name="Id">The ID of the offer, which ends in 00. The IDs of its products follow it.</param>
/// <param name="Lottery">The ID of the row in gacha_ctrl.tsv that describes the lottery.</param>
/// <param name="One">The price of a single draw; 0 if players can only draw ten at once.</param>
/// <param name="Ten">The price of ten draws at once; 0 if players can only draw one at a time.</param>
/// <param name="Drum">The name of the drum, from which prizes can be drawn without limit; empty if the lottery has a box, which becomes empty.</param>
/// <param name="BuyLimit">How often a player can buy each product; 0 for no limit.</param>
/// <param name="Opens">The first day; empty if the lottery is always open.</param>
sealed record Offer(int Id, int Lottery, EPaymentLabel Label, int One, int Ten, string Drum, int BuyLimit, string Opens, string Closes)
{
    const int MostDraws = Lots.MaxAtOnce;

    // The table's columns have short names. These say what the values are.
    int LotteryId => Lottery;
    int PriceOfOneDraw => One;
    int PriceOfTenDraws => Ten;
    string DrumName => Drum;

    /// <summary>
    /// How much higher the ID of a free product is than the ID of the product that it belongs to. With the free product, players repeat a draw.
    /// </summary>
    const int RedrawIdDistance = 20;
    const string FirstDay = "2020-01-01", LastDay = "2099-12-31";

    /// <summary>The products of all lotteries.</summary>
    public static IEnumerable<Product> Products => TableReader.Read<Offer>("server/lotteries").SelectMany(offer => offer.CreateProducts());

    /// <summary>Whether the lottery has a box with a fixed number of prizes, instead of a drum with probabilities.</summary>
    bool HasBox => DrumName == "";

    IEnumerable<Product> CreateProducts()
    {
        var lottery = Lotteries.Lottery.All.Single(lottery => lottery.Id == LotteryId);
        if (HasBox)
        {
            var singleDraw = CreateProduct(lottery, draws: 1, PriceOfOneDraw);
            yield return singleDraw with { Currency = lottery.VcType, Sort = ProductSort.Box, Lots = new BoxLots(singleDraw.Id, LotteryId) };
            yield break;
        }
        foreach (var (draws, price) in new[] { (1, PriceOfOneDraw), (MostDraws, PriceOfTenDraws) })
        {
            bool isForSale = price != 0;
            if (!isForSale) continue;
            var product = CreateProduct(lottery, draws, price);
            yield return product;
            if (lottery.Redrawable) yield return CreateRedrawProduct(product);
        }
    }

    /// <summary>
    /// Returns the free product that belongs to a draw. In some lotteries, players can repeat the draw for free and only buy the result that they like.
    /// </summary>
    static Product CreateRedrawProduct(Product product) => product with
    {
        Id = product.Id + RedrawIdDistance, Label = EPaymentLabel.REDRAW_GACHA, Price = 0, Currency = VIRTUAL_CURRENCY_RESTRUCTURE_POINT,
        Description = product.Description + "_DRAW",
    };

    Product CreateProduct(Lottery lottery, int draws, int price)
    {
        string firstDay = Opens == "" ? FirstDay : Opens;
        string lastDay = Closes == "" ? LastDay : Closes;
        string duration = Opens == "" ? "NORMAL" : "LIMITED";
        // Draws with the label FREE_GACHA are not free: the player pays with points instead of premium currency.
        int currency = Label == EPaymentLabel.FREE_GACHA ? VIRTUAL_CURRENCY_RESTRUCTURE_POINT : VIRTUAL_CURRENCY_MAIN;
        // The player draws one lot from each of these drums. Each lot wins a prize.
        var drumsForDraws = FindDrums(lottery, draws);
        // Each number of draws has a product of its own, with its own ID.
        return new(Id + draws, lottery.BannerText, Label, price, BuyLimit, Gives: null, firstDay, lastDay)
        {
            Currency = currency, Sort = ProductSort.Draw, Group = LotteryId,
            Description = $"{duration}_{Id}_{draws}", Lots = new DrumLots(drumsForDraws),
        };
    }

    /// <summary>
    /// Returns one drum for each draw that the player buys at once. A drum is a set of prizes with their probabilities. Returns an empty array if the lottery
    /// has a box instead.
    /// </summary>
    Drum[] FindDrums(Lottery lottery, int draws)
    {
        // The prizes of such a lottery come from its box, and not from drums.
        if (HasBox) return [];
        var usualDrum = new Drum(DrumName, lottery);
        var drums = Enumerable.Repeat(usualDrum, draws).ToArray();
        // Only a player who buys the highest number of draws at once gets some characters of high rarity for certain.
        if (draws < MostDraws || lottery.FixedCount == 0) return drums;
        var betterDrum = new Drum(DrumName, lottery, lottery.FixedRarity);
        Array.Fill(drums, betterDrum, 0, Math.Min(lottery.FixedCount, draws));
        return drums;
    }
}
