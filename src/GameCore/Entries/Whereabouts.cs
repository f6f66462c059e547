using Quorlane.GameCore.Data;
using Quorlane.GameCore.Texts;
using Quorlane.Rules;
using static Quorlane.Records.MESSAGE_MD_DUNGEON;

namespace Quorlane.GameCore;

/// <summary>Tells the player where he can get a material.</summary>
static class Whereabouts
{
    static MasterTables Tables => MasterTables.Shared;

    /// <summary>Returns a line of text for each way to get a material; nothing for items that are no materials.</summary>
    /// <param name="item">The key of an item.</param>
    public static IEnumerable<string> Of(uint item)
    {
        if (Tables.Row<xd.HomeItem.DataInfo>(item) is not { } material || material.GetViewKey() == 0) yield break;
        if (GameTables.Shared.Items.Find(Tables.Of<dg.item.DataInfo>().CodeOf(item)!) is { Found: > 0 } type
            && First(dungeon => GameTables.Shared.Stages.Any(stage => stage.Dungeon == dungeon && stage.Depth >= type.Depth)) is { } first)
            yield return Words.Of(MATERIAL__LIES, ("dungeon", first.Name));
        if (First(dungeon => dungeon.Data()!.DeliveryItem == item) is { } errand) yield return Words.Of(MATERIAL__ERRAND, ("dungeon", errand.Name));
        if (material.GetIngotStatus() > 1) yield return Words.Of(MATERIAL__FUSED);
    }

    /// <summary>
    /// Returns the easiest dungeon of the story that has something. Other dungeons are left out: some are only open at certain times, and one can only be
    /// entered once.
    /// </summary>
    static Dungeon? First(Func<Dungeon, bool> hasIt) => GameTables.Shared.Dungeons
        .Where(dungeon => dungeon.Data() is { } row && Tables.Row<world.area.DataInfo>(row.AreaId) is { Category: (byte)world.area.Category.CATEGORY_SCENARIO })
        .Where(hasIt).MinBy(dungeon => dungeon.Level);
}
