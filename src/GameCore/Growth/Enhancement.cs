namespace Quorlane.GameCore.Growth;

/// <summary>The enhancement of an item, which raises its level.</summary>
/// <param name="level">The level to reach. If the item has already reached it, the enhancement adds one level.</param>
class Enhancement(Player player, int id, int level = 0) : ItemChange(player, id)
{
    public OwnedItem? After => Before == null ? null : Before with { Level = Math.Max(level, Before.Level + 1) };

    protected override bool IsAtLimit => After!.Level > Before!.Limit;
    /// <summary>Whether the requested level is higher than the item's current level.</summary>
    protected bool IsHigher => level > Before!.Level;

    public override Price Price
    {
        get
        {
            if (Materials is not { } materials || IsAtLimit) return new();
            var costs = Tables.Row<xd.ItemEnhanceLvCost.DataInfo>(Row.EnhanceLvCost)!;
            // The first entry of the cost table is the price of level 2.
            int[] steps = [.. Enumerable.Range(Before!.Level - 1, After!.Level - Before.Level)];
            return new(steps.Sum(step => (int)costs.vellin[step]))
            {
                Materials = [.. from material in materials.itemIndex.Index()
                                let count = steps.Sum(step => (int)costs.materialLv_count[step, material.Index])
                                where count > 0
                                select (Tables.Of<dg.item.DataInfo>().CodeOf(material.Item)!, count)],
            };
        }
    }

    /// <summary>Returns the highest level to which the player can raise the item now.</summary>
    public static int HighestPayableLevel(Player player, int id) => HighestPayableLevel(player, id, level => new Enhancement(player, id, level));

    /// <summary>Returns the highest level to which the player can raise the item now.</summary>
    public static int HighestPayableLevel(Player player, int id, Func<int, Enhancement> enhanceTo)
    {
        int level = player.Items.Find(id)?.Level ?? 0;
        while (enhanceTo(level + 1).Check() == Const.ResultCode.NoError) level++;
        return level;
    }

    protected override void Apply() => Player.Items.Replace(After!);
}
