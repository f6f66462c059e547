using Quorlane.GameCore.Data;

namespace Quorlane.GameCore;

/// <summary>The main story, in which each dungeon is a chapter. A number, or a label such as "main_008_00", names a point in it.</summary>
static class Story
{
    const int ScenesInChapter = 100, Never = int.MaxValue;

    /// <summary>The numbers of scenes outside the main story, by their labels. They are higher than all others.</summary>
    static readonly Dictionary<string, int> always = new() { ["underground"] = 999998, ["event"] = 999999 };

    public static IReadOnlyList<dg.dungeon.DataInfo> Dungeons => field ??= [..
        from dungeon in MasterTables.Shared.Rows<dg.dungeon.DataInfo>()
        let area = MasterTables.Shared.Row<world.area.DataInfo>(dungeon.AreaId)
        where area?.WorldId == Const.WorldIndex.TOKYO && dungeon.Difficulty == dg.dungeon.DifficultyMode.DIFFICULTY_MODE_NORMAL && dungeon.TutorialMode == 0
        orderby area.KeyNumber, dungeon.Sort[1]
        select dungeon];

    /// <summary>Returns the next dungeon of the story; null if the player has cleared them all.</summary>
    public static dg.dungeon.DataInfo? Next(PlayerProgress progress) => Dungeons.FirstOrDefault(dungeon => !progress.HasCleared(dungeon));

    /// <summary>Returns whether a dungeon is open, next or closed. Dungeons outside the main story count as open.</summary>
    public static Const.DungeonCondition ConditionOf(PlayerProgress progress, dg.dungeon.DataInfo dungeon)
    {
        if (progress.HasCleared(dungeon) || !Dungeons.Contains(dungeon)) return Const.DungeonCondition.StatusFree;
        return dungeon == Next(progress) ? Const.DungeonCondition.StatusScenario : Const.DungeonCondition.StatusClose;
    }

    /// <summary>Returns how far the player is in the main story, as the number of his chapter times 100.</summary>
    public static int PointReachedBy(PlayerProgress progress) => (Dungeons.TakeWhile(progress.HasCleared).Count() + 1) * ScenesInChapter;

    /// <summary>Returns the label of the dungeon's chapter in the main story; "event" for dungeons outside the main story.</summary>
    public static string LabelOf(dg.dungeon.DataInfo dungeon)
    {
        if (!Dungeons.Contains(dungeon)) return "event";
        int chapter = Dungeons.TakeWhile(other => other != dungeon).Count() + 1;
        return LabelOf(chapter * ScenesInChapter);
    }

    public static string LabelOf(int place) =>
        always.FirstOrDefault(scene => scene.Value == place).Key ?? $"main_{place / ScenesInChapter:000}_{place % ScenesInChapter:00}";

    /// <summary>Returns the number of the story point with this label. For an unknown label, returns a number that no player reaches.</summary>
    public static int PointOf(string label)
    {
        if (always.TryGetValue(label, out int place)) return place;
        if (label.Split('_') is not ["main", var chapterText, var sceneText]) return Never;
        if (!int.TryParse(chapterText, out int chapter) || !int.TryParse(sceneText, out int scene)) return Never;
        return chapter * ScenesInChapter + scene;
    }
}
