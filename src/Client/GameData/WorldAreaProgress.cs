using System.Runtime.CompilerServices;
using static Quorlane.Records.Const;
using static Quorlane.Records.dg.dungeon.DifficultyMode;

namespace Quorlane.Client;

/// <summary>Extends the table row of an area with properties and methods that tell the player's progress there.</summary>
public static class WorldAreaProgress
{
    const int MaxStars = 3, Restored = 100;

    static readonly int[] fukkodoLevels = [33, 66, Restored];

    static readonly ConditionalWeakTable<world.area.DataInfo, Kept> kept = [];

    sealed class Kept
    {
        public dg.dungeon.DataInfo[]? Dungeons;
        public readonly dg.dungeon.DataInfo[]?[] ByDifficulty = new dg.dungeon.DataInfo[]?[4];
        public KorvoWorldAreaBookState? BookState;
    }

    static GameData Data => GameData.Instance;

    extension(world.area.DataInfo area)
    {
        Kept Kept => kept.GetOrCreateValue(area);

        public KorvoWorldAreaBookState BookState => area.Kept.BookState ??= Data.ReadWorldAreaBookState(area.AreaIndex);

        /// <summary>The area's dungeons, without those that only the story opens.</summary>
        public dg.dungeon.DataInfo[] Dungeons => area.Kept.Dungeons ??=
            [.. Data.GetDungeonDataInfoList(area.AreaIndex).Where(dungeon => !dg.dungeon.DataInfo.IsHidden(dungeon.DungeonIndex))];

        public dg.dungeon.DataInfo[] GetDungeonsByDifficulty(dg.dungeon.DifficultyMode difficulty)
        {
            return area.Kept.ByDifficulty[(int)difficulty] ??= ReadDungeons();

            dg.dungeon.DataInfo[] ReadDungeons()
            {
                // The opening of the story uses copies of some dungeons. Replace each copy by its original.
                var dungeons = Data.GetDungeonIndexList(area.AreaIndex, difficulty).Select(dg.dungeon.DataInfo.NormalizeDungeonIndex).Distinct();
                var shown = dungeons.Where(dungeon => !dg.dungeon.DataInfo.IsHidden(dungeon));
                // Sort[1] contains the order of the story.
                return [.. shown.Select(Data.ReadDungeonDataInfo).OrderBy(dungeon => dungeon.Sort[1])];
            }
        }

        public world.area.AreaState GetStateByDifficulty(dg.dungeon.DifficultyMode difficulty)
        {
            var dungeons = area.GetDungeonsByDifficulty(dg.dungeon.DataInfo.NormalizeDifficulty(difficulty));
            var open = Array.FindAll(dungeons, dungeon => dungeon.DungeonCondition != DungeonCondition.StatusClose);
            // StatusFree means that the player can always enter the dungeon, and not only for the next part of the story.
            var alwaysOpen = Array.FindAll(open, dungeon => dungeon.DungeonCondition == DungeonCondition.StatusFree);
            if (open.Length == 0) return world.area.AreaState.Closed;
            int dungeonsWithAllStars = alwaysOpen.Count(dungeon => dungeon.TotalState.bookStateStarPoint >= MaxStars);
            int clearedDungeons = alwaysOpen.Count(dungeon => dungeon.IsCleared());
            if (dungeonsWithAllStars == dungeons.Length) return world.area.AreaState.Completed;
            if (clearedDungeons == dungeons.Length) return world.area.AreaState.Cleared;
            // The area is new as long as only its first dungeon is open, and the player has not cleared it.
            bool isNew = open.Length == 1 && !open[0].IsCleared();
            return isNew ? world.area.AreaState.New : world.area.AreaState.Opened;
        }

        public bool IsAllCleared(dg.dungeon.DifficultyMode difficulty) => area.GetDungeonsByDifficulty(difficulty).All(dungeon => dungeon.IsCleared());

        /// <summary>Returns whether the player can send a party to this area on a timed mission.</summary>
        /// <param name="difficulty_">The difficulty as an integer; 0 for the lowest.</param>
        public bool isDispacheClearOpened(int difficulty_) => area.GetDungeonsByDifficulty(ModeOf(difficulty_))
            .Any(dungeon => dungeon.DungeonCondition == DungeonCondition.StatusFree && dungeon.IsCleared());

        /// <summary>Returns whether the area is open at this difficulty. A higher difficulty requires all stars of the one below.</summary>
        public bool GetOpenedByDifficulty(dg.dungeon.DifficultyMode difficulty)
        {
            var mode = dg.dungeon.DataInfo.NormalizeDifficulty(difficulty);
            if (mode == DIFFICULTY_MODE_NORMAL) return area.GetStateByDifficulty(mode) != world.area.AreaState.Closed;
            return area.GetFukkoudo(mode - 1) >= Restored;
        }

        /// <summary>Returns whether the player can go to the area today. Event areas stay closed until the story has introduced events.</summary>
        public bool IsOpenFor(dg.dungeon.DifficultyMode difficulty)
        {
            if (area.IsEvent) return area.IsReachable && GameOption.Current?.GetUiUnlock(GameOption.UiUnlock.DungeonEvent) != false;
            return area.IsSubstory || area.GetOpenedByDifficulty(difficulty);
        }

        /// <summary>Returns how much of the area is restored, in percent: the stars that the player has earned there, divided by all stars.</summary>
        public int GetFukkoudo(dg.dungeon.DifficultyMode difficulty) =>
            world.area.DataInfo.GetFukkodoByDungeons(area.GetDungeonsByDifficulty(difficulty));

        // These methods take the difficulty as an integer; 0 is the lowest.
        public dg.dungeon.DataInfo[] GetDungeonsByDifficulty(int difficulty) => area.GetDungeonsByDifficulty(ModeOf(difficulty));
        public bool GetOpenedByDifficulty(int difficulty) => area.GetOpenedByDifficulty(ModeOf(difficulty));
        public bool IsOpenFor(int difficulty) => area.IsOpenFor(ModeOf(difficulty));
        public int GetFukkoudo(int difficulty) => area.GetFukkoudo(ModeOf(difficulty));

        public static int GetFukkodoByDungeons(IList<dg.dungeon.DataInfo> dungeons)
        {
            if (dungeons.Count == 0) return 0;
            int stars = dungeons.Sum(dungeon => dungeon.TotalState.bookStateStarPoint);
            return stars * Restored / (dungeons.Count * MaxStars);
        }

        /// <summary>Returns the level of restoration from 0 to 3 for a percentage.</summary>
        public static int GetFukkodoLevel(int fukkodo) => fukkodoLevels.Count(level => fukkodo >= level);
    }

    static dg.dungeon.DifficultyMode ModeOf(int difficulty) => DIFFICULTY_MODE_NORMAL + difficulty;
}
