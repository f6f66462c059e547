using Quorlane.GameCore.Data;
using Quorlane.GameCore.Texts;
using Quorlane.Rules;
using static Quorlane.Records.MESSAGE_MD_DUNGEON;

namespace Quorlane.GameCore;

/// <summary>Tells the player where he can get a material.</summary>
static class Whereabouts
{
    static MasterTables Tables => MasterTables.Shared;

    /// <summary>Returns a line of text for each way to get a material; none for other items.</summary>
    /// <param name="item">The key of an item.</param>
    public static IEnumerable<string> Of(uint item)
    {
        // The view key is the group in which a material is listed. Other items have none.
        if (Tables.Row<xd.HomeItem.DataInfo>(item) is not { } material || material.GetViewKey() == 0) yield break;
        var type = GameTables.Shared.Items.Find(Tables.Of<dg.item.DataInfo>().CodeOf(item)!);
        bool liesOnFloors = type is { Found: > 0 };
        var dungeonWithItem = liesOnFloors ? EasiestDungeon(dungeon => IsDeepEnough(dungeon, type!)) : null;
        if (dungeonWithItem != null) yield return Words.Of(MATERIAL__LIES, ("dungeon", dungeonWithItem.Name));
        var dungeonForDispatch = EasiestDungeon(dungeon => dungeon.Data()!.DeliveryItem == item);
        if (dungeonForDispatch != null) yield return Words.Of(MATERIAL__ERRAND, ("dungeon", dungeonForDispatch.Name));
        // The table calls the grade of a material its ingot status.
        int grade = material.GetIngotStatus();
        bool canBeMadeFromLowerGrade = grade > 1;
        if (canBeMadeFromLowerGrade) yield return Words.Of(MATERIAL__FUSED);
    }

    static bool IsDeepEnough(Dungeon dungeon, ItemType type) => GameTables.Shared.Stages.Any(stage => stage.Dungeon == dungeon && stage.Depth >= type.Depth);

    /// <summary>Returns the easiest dungeon of the story with the material; null if there is none. Leaves out other dungeons, which can be closed.</summary>
    static Dungeon? EasiestDungeon(Func<Dungeon, bool> hasMaterial) =>
        GameTables.Shared.Dungeons.Where(IsInStory).Where(hasMaterial).MinBy(dungeon => dungeon.Level);

    static bool IsInStory(Dungeon dungeon)
    {
        if (dungeon.Data() is not { } row) return false;
        return Tables.Row<world.area.DataInfo>(row.AreaId) is { Category: (byte)world.area.Category.CATEGORY_SCENARIO };
    }
}
