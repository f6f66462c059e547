using Quorlane.BackendService.Lotteries;
using Quorlane.BackendService.Shop;
using Quorlane.GameCore;
using Quorlane.Records;
using Quorlane.Rules;
using Deed = Quorlane.Records.xd.MissionItem.Type;

namespace Quorlane.DungeonTrial;

/// <summary>
/// Draws new friends from the lotteries, as most players do. Newcomers draw a few times from a lottery of their own, and keep the best result. Later they draw
/// ten friends at once whenever they have enough jewels. They also draw single friends for points, which they get when other players take their friends along.
/// </summary>
sealed class Scouting(Player player, Random chance)
{
    /// <summary>How many results a newcomer looks at before choosing the best.</summary>
    const int NewcomerDraws = 3;
    /// <summary>The points that a player gets each day because other players take his friends along.</summary>
    const int PointsOfDay = 30;

    /// <summary>The last three digits of a gift's number are the jewels that the gift contains.</summary>
    const uint Numbers = 1000;

    /// <summary>The lotteries that are always open.</summary>
    static readonly Product[] openLotteries = [.. Product.All.Where(product => product is { Sort: ProductSort.Draw, Price: > 0 } && product.Description.StartsWith("NORMAL"))];
    static readonly Product newcomerLottery = openLotteries.Single(list => list.BuyLimit > 0),
        jewelLottery = openLotteries.First(list => list is { BuyLimit: 0, Label: SkConst.EPaymentLabel.STONE_GACHA, Lots.Drums.Count: > 1 }),
        pointLottery = openLotteries.First(list => list.Label == SkConst.EPaymentLabel.FREE_GACHA);

    int jewels, points;
    bool hasDrawnAsNewcomer;

    /// <summary>
    /// Draws from the lottery for newcomers, unless that was done before. It is a gift to players who have come home from their first dungeons.
    /// </summary>
    public void DrawAsNewcomer()
    {
        if (hasDrawnAsNewcomer) return;
        hasDrawnAsNewcomer = true;
        TakeIn(Enumerable.Range(0, NewcomerDraws).Select(_ => Draw(newcomerLottery)).MaxBy(result => result.Sum(lot => 1 << 2 * lot.Rarity))!);
    }

    public void BeginDay() => points += PointsOfDay;

    public void DrawFriends()
    {
        if (!hasDrawnAsNewcomer) return;
        foreach (var gift in player.Purse.Gifts.Where(gift => gift.Type == BrennikGift.Type.Magic)) jewels += (int)(gift.Value % Numbers);
        player.Purse.Gifts.Clear();
        for (; jewels >= jewelLottery.Price; jewels -= jewelLottery.Price) TakeIn(Draw(jewelLottery));
        for (; points >= pointLottery.Price; points -= pointLottery.Price) TakeIn(Draw(pointLottery));
    }

    Lot[] Draw(Product list) => [.. list.Lots!.Drums.Select(Draw)];

    Lot Draw(Drum drum)
    {
        int ticket = chance.Next(Drum.Size);
        foreach (var lot in drum.Lots)
        {
            if (ticket < lot.Count) return lot;
            ticket -= lot.Count;
        }
        throw new InvalidOperationException($"The lottery {drum.Name} has too few lots.");
    }

    void TakeIn(Lot[] drawn)
    {
        player.Missions.Note(Deed.Draw, drawn.Length);
        foreach (var lot in drawn) player.Receive(Presents.Unpack(lot.Gives));
    }
}
