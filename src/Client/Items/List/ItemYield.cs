namespace Quorlane.Client.Items;

/// <summary>Lists the materials that the player gets for items that are sold or taken apart.</summary>
static class ItemYield
{
    public static IEnumerable<Item> MaterialsFrom(KorvoItemBreakForecastResult result) =>
        Items([result.dstItemIndex, .. result.bonusItemIndex], [result.dstItemCount, .. result.bonusItemCount]);

    public static IEnumerable<Item> MaterialsFrom(KorvoItemBreakResult result) =>
        Items([result.dstItemIndex, .. result.bonusItemIndex], [result.dstItemCount, .. result.bonusItemCount.Select(count => (int)count)]);

    /// <summary>Returns one item of each kind, whose <c>Count</c> is the sum for all items of this kind.</summary>
    public static List<Item> SumByKind(IEnumerable<Item> items)
    {
        List<Item> kinds = [];
        foreach (var item in items)
        {
            var sameKind = kinds.Find(other => other.Id == item.Id);
            if (sameKind == null) kinds.Add(item);
            else sameKind.Count += item.Count;
        }
        return kinds;
    }

    static IEnumerable<Item> Items(uint[] indexes, int[] counts)
    {
        foreach (var (index, count) in indexes.Zip(counts))
        {
            if (index == 0) continue;
            var item = Item.FromIndex((int)index);
            item.Count = count;
            yield return item;
        }
    }
}
