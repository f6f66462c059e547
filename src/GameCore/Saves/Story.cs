using Quorlane.GameCore.Data;

namespace Quorlane.GameCore;

/// <summary>
/// The main story leads from dungeon to dungeon. Each is a chapter, and a place in it is known by a label such as "main_008_00" or by a number,
/// so that scenes can say when they come.
/// </summary>
static class Story
{
    const int ScenesInChapter = 100, Never = int.MaxValue;

    /// <summary>Scenes that are not of the main story and can come at any time.</summary>
    static readonly Dictionary<string, int> always = new() { ["underground"] = 999998, ["event"] = 999999 };

    public static IReadOnlyList<dg.dungeon.DataInfo> Dungeons => field ??= [..
        from dungeon in MasterTables.Shared.Rows<dg.dungeon.DataInfo>()
        let area = MasterTables.Shared.Row<world.area.DataInfo>(dungeon.AreaId)
        where area?.WorldId == Const.WorldIndex.TOKYO && dungeon.Difficulty == dg.dungeon.DifficultyMode.DIFFICULTY_MODE_NORMAL && dungeon.TutorialMode == 0
        orderby area.KeyNumber, dungeon.Sort[1]
        select dungeon];

    /// <summary>Where the story goes on; none when it is over.</summary>
    public static dg.dungeon.DataInfo? Next(PlayerProgress progress) => Dungeons.FirstOrDefault(dungeon => !progress.HasCleared(dungeon));

    /// <summary>The story opens one dungeon after the other. Whatever else there is counts as open, and the client goes by its own rules there.</summary>
    public static Const.DungeonCondition ConditionOf(PlayerProgress progress, dg.dungeon.DataInfo dungeon) =>
        progress.HasCleared(dungeon) || !Dungeons.Contains(dungeon) ? Const.DungeonCondition.StatusFree
        : dungeon == Next(progress) ? Const.DungeonCondition.StatusScenario : Const.DungeonCondition.StatusClose;

    public static int PlaceOf(PlayerProgress progress) => (Dungeons.TakeWhile(progress.HasCleared).Count() + 1) * ScenesInChapter;

    /// <summary>The chapter of a dungeon; what lies beside the story comes at any time.</summary>
    public static string LabelOf(dg.dungeon.DataInfo dungeon) =>
        Dungeons.Contains(dungeon) ? LabelOf((Dungeons.TakeWhile(other => other != dungeon).Count() + 1) * ScenesInChapter) : "event";

    public static string LabelOf(int place) => always.FirstOrDefault(scene => scene.Value == place).Key ?? $"main_{place / ScenesInChapter:000}_{place % ScenesInChapter:00}";

    /// <summary>A label that nobody knows names a place where the story never comes.</summary>
    public static int Find(string label) => always.TryGetValue(label, out int place) ? place
        : label.Split('_') is ["main", var chapter, var scene] && int.TryParse(chapter, out int number) && int.TryParse(scene, out int part)
            ? number * ScenesInChapter + part : Never;
}
