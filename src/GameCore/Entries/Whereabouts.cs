using Quorlane.GameCore.Data;
using Quorlane.GameCore.Texts;
using Quorlane.Rules;
using static Quorlane.Records.MESSAGE_MD_DUNGEON;

namespace Quorlane.GameCore;

/// <summary>The ways to a material, in words.</summary>
static class Whereabouts
{
    static MasterTables Tables => MasterTables.Shared;

    /// <summary>None for what is no material.</summary>
    /// <param name="item">The key of an item.</param>
    public static IEnumerable<string> Of(uint item)
    {
        if (Tables.Row<xd.HomeItem.DataInfo>(item) is not { } material || material.GetViewKey() == 0) yield break;
        if (GameTables.Shared.Items.Find(Tables.Of<dg.item.DataInfo>().CodeOf(item)!) is { Found: > 0 } type && FirstWith(type) is { } first)
            yield return Words.Of(MATERIAL__LIES, ("dungeon", first.Name));
        if (GameTables.Shared.Dungeons.Where(dungeon => dungeon.Data()?.DeliveryItem == item).MinBy(dungeon => dungeon.Level) is { } errand)
            yield return Words.Of(MATERIAL__ERRAND, ("dungeon", errand.Name));
        if (material.GetIngotStatus() > 1) yield return Words.Of(MATERIAL__FUSED);
    }

    static Dungeon? FirstWith(ItemType type) =>
        GameTables.Shared.Stages.Where(stage => stage.Depth >= type.Depth).Select(stage => stage.Dungeon).OfType<Dungeon>().MinBy(dungeon => dungeon.Level);
}
