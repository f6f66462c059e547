using Quorlane.BackendService.Shop;
using static Quorlane.Records.SkConst;

namespace Quorlane.BackendService.Lotteries;

/// <summary>A lottery for a certain time. Offers are rows of server/lotteries.tsv.</summary>
/// <param name="Id">Ends in 00. The IDs of the products follow it.</param>
/// <param name="Lottery">The ID of a row in gacha_ctrl.tsv.</param>
/// <param name="One">The price of a single draw; 0 if it is not for sale.</param>
/// <param name="Ten">The price of ten draws at once; 0 if they are not for sale.</param>
/// <param name="Drum">The name of the list of prizes in server/drums.tsv; empty if the lottery has a box with a fixed number of prizes.</param>
/// <param name="BuyLimit">How often a player can buy each product; 0 for no limit.</param>
/// <param name="Opens">The first day; empty if the lottery is always open.</param>
sealed record Offer(int Id, int Lottery, EPaymentLabel Label, int One, int Ten, string Drum, int BuyLimit, string Opens, string Closes)
{
    const int MostDraws = Lots.MaxAtOnce;

    // The table's columns have short names. These say what the values are.
    int LotteryId => Lottery;
    int PriceOfOneDraw => One;
    int PriceOfMostDraws => Ten;
    string DrumName => Drum;

    /// <summary>The free product for trial draws has the ID of the paid product plus this number.</summary>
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
            // Draws from a box are paid with the lottery's own currency, and not with jewels or points.
            int currencyOfLottery = lottery.VcType;
            yield return singleDraw with { Currency = currencyOfLottery, Sort = ProductSort.Box, Lots = new BoxLots(singleDraw.Id, LotteryId) };
            yield break;
        }
        foreach (var (draws, price) in new[] { (1, PriceOfOneDraw), (MostDraws, PriceOfMostDraws) })
        {
            bool isForSale = price != 0;
            if (!isForSale) continue;
            var product = CreateProduct(lottery, draws, price);
            yield return product;
            if (lottery.Redrawable) yield return CreateRedrawProduct(product);
        }
    }

    /// <summary>Returns the free product for trial draws. A player can repeat them, and only pays for a result that he keeps.</summary>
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
        var drumsForDraws = FindDrums(lottery, draws);
        int productId = Id + draws;
        return new(productId, lottery.BannerText, Label, price, BuyLimit, Gives: null, firstDay, lastDay)
        {
            Currency = currency, Sort = ProductSort.Draw, Group = LotteryId,
            Description = $"{duration}_{Id}_{draws}", Lots = new DrumLots(drumsForDraws),
        };
    }

    /// <summary>Returns one drum, which is a set of possible prizes, for each draw of a purchase. Empty if the lottery uses a box instead.</summary>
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
