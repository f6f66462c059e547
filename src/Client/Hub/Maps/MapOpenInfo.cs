namespace Quorlane.Client.Hub;

/// <summary>What the last run has changed on the map, for the screens that show each change with an animation.</summary>
public sealed class MapOpenInfo
{
    /// <summary>What the last run has changed; null before a run, and after the player has seen all changes.</summary>
    public static MapOpenInfo? Instance { get; set; }

    /// <summary>Whether there are changes to show. Only a run that has cleared its dungeon changes the map.</summary>
    public static bool IsAvailable => Instance is { NowClear: true };

    public dg.dungeon.Index LastDungeon { get; init; }
    public world.area.Index LastArea { get; init; }

    /// <summary>The dungeon that opens if this run clears its dungeon for the first time; 0 if there is none.</summary>
    public dg.dungeon.Index NextDungeon { get; init; }
    public world.area.Index NextArea { get; init; }

    /// <summary>Whether the next area was still closed before the run.</summary>
    public bool IsNextAreaNew { get; init; }

    /// <summary>How many stars the player had in the dungeon before the run.</summary>
    public int BeforeStar { get; init; }
    public int AfterStar { get; set; }
    public bool BeforeCleared { get; init; }
    public bool AfterCleared { get; set; }
    public bool NowClear { get; set; }

    /// <summary>Whether the list of dungeons has locked the screen. The list releases this lock after it has shown all changes.</summary>
    public bool ScreenLocked { get; set; }

    /// <summary>Whether all other dungeons of the same area and difficulty were already cleared before the run.</summary>
    public bool LastOneOfAreaAndDifficulty { get; init; }

    /// <summary>Forgets what the last run has changed, and releases the screen lock that is held while the player sees these changes.</summary>
    public static void End()
    {
        Instance = null;
        ScreenLocker.Unlock2();
    }

    /// <summary>Called when a run begins. Saves the state of the map, so that the screens after the run can show what has changed.</summary>
    public static void EnterDungeon(dg.dungeon.Index index)
    {
        // Save the state before the run, so that the map can show after the run what has changed.
        var data = GameData.Instance;
        var dungeon = data.GetDungeonDataInfo(dg.dungeon.DataInfo.NormalizeDungeonIndex(index));
        var area = AreaOf(dungeon);
        bool wasCleared = dungeon.IsCleared();
        int starsBeforeRun = dungeon.TotalState.bookStateStarPoint;
        // A run can only open something if it clears the dungeon for the first time.
        var nextDungeon = wasCleared ? 0 : FindNextInStory(dungeon);
        var nextArea = nextDungeon == 0 ? null : AreaOf(data.GetDungeonDataInfo(nextDungeon));
        bool isLastUnclearedOfArea = !wasCleared && AreOthersCleared(area, dungeon);
        Instance = new()
        {
            LastDungeon = dungeon.DungeonIndex,
            LastArea = area.AreaIndex,
            NextDungeon = nextDungeon,
            NextArea = nextArea?.AreaIndex ?? 0,
            IsNextAreaNew = nextArea?.GetOpenedByDifficulty(dungeon.Difficulty) == false,
            BeforeStar = starsBeforeRun,
            BeforeCleared = wasCleared,
            LastOneOfAreaAndDifficulty = isLastUnclearedOfArea,
        };
    }

    static bool AreOthersCleared(world.area.DataInfo area, dg.dungeon.DataInfo dungeon) =>
        area.GetDungeonsByDifficulty(dungeon.Difficulty).All(other => other.DungeonIndex == dungeon.DungeonIndex || other.IsCleared());

    static world.area.DataInfo AreaOf(dg.dungeon.DataInfo dungeon) => GameData.Instance.GetWorldAreaDataInfo((world.area.Index)dungeon.AreaId);

    /// <summary>Returns the first dungeon after this one in the story that the player has not cleared; 0 if there is none.</summary>
    static dg.dungeon.Index FindNextInStory(dg.dungeon.DataInfo dungeon)
    {
        var next = dungeon.GetSenarioNextDungeon();
        if (next == 0) return next;
        var nextDungeon = GameData.Instance.GetDungeonDataInfo(next);
        return nextDungeon.IsCleared() ? FindNextInStory(nextDungeon) : next;
    }
}
