using Quorlane.BackendService.Lotteries;
using Quorlane.BackendService.Shop;
using Quorlane.GameCore;
using Quorlane.Records;
using Quorlane.Rules;
using Deed = Quorlane.Records.xd.MissionItem.Type;

namespace Quorlane.DungeonTrial;

/// <summary>
/// Draws new friends from the lotteries, as most players do. Newcomers draw from a lottery of their own until they like the result. Later they draw ten
/// friends at once whenever they have enough jewels. They also draw one friend for points, which they get when other players take their friends along.
/// </summary>
sealed class Scouting(Player player, Random chance)
{
    /// <summary>How many results a newcomer looks at before choosing the best.</summary>
    const int Looks = 3;
    /// <summary>The points that a player gets each day because other players take his friends along.</summary>
    const int PointsOfDay = 30;

    /// <summary>The last three digits of a gift's number are the jewels that the gift contains.</summary>
    const uint Numbers = 1000;

    /// <summary>The lotteries that are always open.</summary>
    static readonly Product[] lists = [.. Product.All.Where(product => product is { Sort: ProductSort.Draw, Price: > 0 } && product.Description.StartsWith("NORMAL"))];
    static readonly Product welcome = lists.Single(list => list.BuyLimit > 0),
        stars = lists.First(list => list is { BuyLimit: 0, Label: SkConst.EPaymentLabel.STONE_GACHA, Lots.Drums.Count: > 1 }),
        helpers = lists.First(list => list.Label == SkConst.EPaymentLabel.FREE_GACHA);

    int jewels, points;
    bool isWelcome;

    /// <summary>
    /// Draws from the lottery for newcomers, unless that was done before. It is a gift to players who have come home from their first dungeons.
    /// </summary>
    public void Welcome()
    {
        if (isWelcome) return;
        isWelcome = true;
        Keep(Enumerable.Range(0, Looks).Select(look => Draw(welcome)).MaxBy(seen => seen.Sum(lot => 1 << 2 * lot.Rarity))!);
    }

    public void Wake() => points += PointsOfDay;

    public void Spend()
    {
        if (!isWelcome) return;
        foreach (var gift in player.Purse.Gifts.Where(gift => gift.Type == BrennikGift.Type.Magic)) jewels += (int)(gift.Value % Numbers);
        player.Purse.Gifts.Clear();
        for (; jewels >= stars.Price; jewels -= stars.Price) Keep(Draw(stars));
        for (; points >= helpers.Price; points -= helpers.Price) Keep(Draw(helpers));
    }

    Lot[] Draw(Product list) => [.. list.Lots!.Drums.Select(Draw)];

    Lot Draw(Drum drum)
    {
        int at = chance.Next(Drum.Size);
        return drum.Lots.First(lot => (at -= lot.Count) < 0);
    }

    void Keep(Lot[] drawn)
    {
        player.Missions.Note(Deed.Draw, drawn.Length);
        foreach (var lot in drawn) player.Receive(Presents.Unpack(lot.Gives));
    }
}
