using Quorlane.BackendService.Shop;
using static Quorlane.Records.SkConst;

namespace Quorlane.BackendService.Lotteries;

/// <summary>A lottery that is open for a while, as content/tables/server/lotteries.tsv tells of it.</summary>
/// <param name="Id">Ends in 00. Its products count on from there.</param>
/// <param name="Lottery">The row of gacha_ctrl.tsv that shows it.</param>
/// <param name="One">The price of one draw; 0 when there are only ten at once.</param>
/// <param name="Ten">The price of ten at once; 0 when there is only one at a time.</param>
/// <param name="Drum">What is drawn from; none for a box.</param>
/// <param name="BuyLimit">How often each product can be had; 0 for any number.</param>
/// <param name="Opens">Nothing for a lottery that is always open.</param>
sealed record Offer(int Id, int Lottery, EPaymentLabel Label, int One, int Ten, string Drum, int BuyLimit, string Opens, string Closes)
{
    const int AtOnce = Lots.MaxAtOnce, Hidden = 20;
    const string FirstDay = "2020-01-01", LastDay = "2099-12-31";

    /// <summary>What can be bought of all lotteries.</summary>
    public static IEnumerable<Product> Products => TableReader.Read<Offer>("server/lotteries").SelectMany(offer => offer.Sell());

    IEnumerable<Product> Sell()
    {
        var lottery = Lotteries.Lottery.All.Single(lottery => lottery.Id == Lottery);
        if (Drum == "")
        {
            yield return Make(lottery, 1, One) with { Currency = lottery.VcType, Sort = ProductSort.Box, Lots = new BoxLots(Id + 1, Lottery) };
            yield break;
        }
        foreach (var (draws, price) in new[] { (1, One), (AtOnce, Ten) })
        {
            if (price == 0) continue;
            var product = Make(lottery, draws, price);
            yield return product;
            // Players see these draws again and again, and buy the one that they like.
            if (lottery.Redrawable)
                yield return product with
                {
                    Id = product.Id + Hidden, Label = EPaymentLabel.REDRAW_GACHA, Price = 0, Currency = VIRTUAL_CURRENCY_RESTRUCTURE_POINT,
                    Description = product.Description + "_DRAW",
                };
        }
    }

    Product Make(Lottery lottery, int draws, int price)
    {
        var usual = Drum == "" ? null : new Drum(Drum, lottery);
        var sure = draws == AtOnce && lottery.FixedCount > 0 ? new Drum(Drum, lottery, lottery.FixedRarity) : null;
        Drum[] drums = usual == null ? [] : [.. Enumerable.Range(0, draws).Select(at => sure != null && at < lottery.FixedCount ? sure : usual)];
        return new(Id + draws, lottery.BannerText, Label, price, BuyLimit, null, Opens == "" ? FirstDay : Opens, Closes == "" ? LastDay : Closes)
        {
            Currency = Label == EPaymentLabel.FREE_GACHA ? VIRTUAL_CURRENCY_RESTRUCTURE_POINT : VIRTUAL_CURRENCY_MAIN, Sort = ProductSort.Draw, Group = Lottery,
            Description = $"{(Opens == "" ? "NORMAL" : "LIMITED")}_{Id}_{draws}", Lots = new DrumLots(drums),
        };
    }
}
