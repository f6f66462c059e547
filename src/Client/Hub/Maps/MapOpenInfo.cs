namespace Quorlane.Client.Hub;

/// <summary>
/// How the map was before a run, and what the run has changed. The screens after the run show the old state first and let the new one appear before the player's eyes.
/// </summary>
public sealed class MapOpenInfo
{
    /// <summary>Null when there is nothing to show.</summary>
    public static MapOpenInfo? Instance { get; set; }

    /// <summary>There is a run behind the player that has cleared its dungeon.</summary>
    public static bool IsAvailable => Instance is { NowClear: true };

    public dg.dungeon.Index LastDungeon { get; init; }
    public world.area.Index LastArea { get; init; }

    /// <summary>What the story opens after it; none when the dungeon was cleared before.</summary>
    public dg.dungeon.Index NextDungeon { get; init; }
    public world.area.Index NextArea { get; init; }

    /// <summary>Nobody could go to the next area before.</summary>
    public bool IsNextAreaNew { get; init; }

    public int BeforeStar { get; init; }
    public int AfterStar { get; set; }
    public bool BeforeCleared { get; init; }
    public bool AfterCleared { get; set; }
    public bool NowClear { get; set; }

    /// <summary>The list of dungeons holds the screen until all has been shown.</summary>
    public bool ScreenLocked { get; set; }

    /// <summary>All others of its area and difficulty were cleared already.</summary>
    public bool LastOneOfAreaAndDifficulty { get; init; }

    /// <summary>Nothing is shown any more, and the screen is the player's again.</summary>
    public static void End()
    {
        Instance = null;
        ScreenLocker.Unlock2();
    }

    /// <summary>Notes how things are at the beginning of a run.</summary>
    public static void EnterDungeon(dg.dungeon.Index index)
    {
        var data = GameData.Instance;
        var dungeon = data.GetDungeonDataInfo(dg.dungeon.DataInfo.NormalizeDungeonIndex(index));
        var area = data.GetWorldAreaDataInfo((world.area.Index)dungeon.AreaId);
        bool isCleared = dungeon.IsCleared();
        var next = isCleared ? 0 : After(dungeon);
        var nextArea = next == 0 ? null : data.GetWorldAreaDataInfo((world.area.Index)data.GetDungeonDataInfo(next).AreaId);
        Instance = new()
        {
            LastDungeon = dungeon.DungeonIndex,
            LastArea = area.AreaIndex,
            NextDungeon = next,
            NextArea = nextArea?.AreaIndex ?? 0,
            IsNextAreaNew = nextArea?.GetOpenedByDifficulty(dungeon.Difficulty) == false,
            BeforeStar = dungeon.TotalState.bookStateStarPoint,
            BeforeCleared = isCleared,
            LastOneOfAreaAndDifficulty = !isCleared
                && area.GetDungeonsByDifficulty(dungeon.Difficulty).All(other => other.DungeonIndex == dungeon.DungeonIndex || other.IsCleared()),
        };
    }

    /// <summary>Where the story goes on. The opening has led to one dungeon ahead of its time.</summary>
    static dg.dungeon.Index After(dg.dungeon.DataInfo dungeon)
    {
        var next = dungeon.GetSenarioNextDungeon();
        return next != 0 && GameData.Instance.GetDungeonDataInfo(next) is var other && other.IsCleared() ? After(other) : next;
    }
}
