using Quorlane.Records;

namespace Quorlane.DungeonTrial;

/// <summary>The materials that the shop sells today to players of a level, and the goods that it always has.</summary>
sealed class Market
{
    const string Material = "2", AlwaysThere = "6";

    sealed record Offer(string Item, int Price, int Amount);
    readonly List<Offer> offers;

    public Market(int level, Random chance)
    {
        var shelf = RowFor(level);
        int[] weights = [.. shelf[6..].Select(int.Parse)];
        // Calculate how many of today's goods are materials.
        int count = int.Parse(shelf[5]) * weights[1] / weights.Sum();
        var all = new Sheet("server/shop_daily").Lines.Select(line => line.Cells).Where(good => good[1] == shelf[1]).ToLookup(good => good[2]);
        offers = [.. chance.GetItems(all[Material].ToArray(), count).Distinct()
            .Concat(all[AlwaysThere]).Select(good => new Offer(good[5], int.Parse(good[4]), int.Parse(good[6])))];
    }

    static string[] RowFor(int level) => new Sheet("server/shop_daily_ctrl").Lines.Last(line => int.Parse(line.Cells[4]) <= level).Cells;

    /// <summary>Returns the name of the range of goods that the shop offers to players of this level.</summary>
    public static string ShelfFor(int level) => RowFor(level)[2];

    /// <summary>Returns how many pieces of a material the player can buy.</summary>
    public int CountOf(string item) => offers.Where(offer => offer.Item == item).Sum(offer => offer.Amount);

    /// <summary>Takes all pieces of a material out of the shop. Returns their price.</summary>
    public int Buy(string item)
    {
        int price = offers.Where(offer => offer.Item == item).Sum(offer => offer.Price);
        offers.RemoveAll(offer => offer.Item == item);
        return price;
    }
}
