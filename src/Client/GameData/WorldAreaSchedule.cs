using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.world.area.Category;
using static Quorlane.Records.world.area.Cycle;

namespace Quorlane.Client;

/// <summary>What kind of area it is, and when it is open.</summary>
public static class WorldAreaSchedule
{
    extension(world.area.DataInfo area)
    {
        public world.area.Index AreaIndex => (world.area.Index)area.Index;
        public world.area.Category CategoryInfo => (world.area.Category)area.Category;
        public bool IsScenario => area.CategoryInfo == CATEGORY_SCENARIO;
        public bool IsSubstory => area.CategoryInfo == CATEGORY_SUB_SCENARIO;
        public bool IsBabel => area.CategoryInfo == CATEGORY_BABEL;
        public bool IsEvent => !area.IsScenario && !area.IsSubstory;
        public bool ShowDifficultyPanel => area.IsScenario;

        public bool IsDummy => ((world.area.Flags)area.Flags).HasFlag(world.area.Flags.FLAGS_DUMMY);
        public bool IsEnable => !area.IsDummy;
        /// <summary>The boards at home and on the map tell of it. The story is the first to tell of the tower.</summary>
        public bool IsAnnounced => ((world.area.Flags)area.Flags).HasFlag(world.area.Flags.FLAGS_VIEW_AT_HOME) && (!area.IsBabel || GameData.Instance.ReadBabelDramaEnable() > 0);
        /// <summary>Players find dungeons here that they share with friends.</summary>
        public bool IsFriendDungeon => ((world.area.Flags)area.Flags).HasFlag(world.area.Flags.FLAGS_FRIEND_DUNGEON);

        // Areas come again. These are the dates of the present time or the next.
        public int CycledStartDate => FindPeriod(area.StartDate, area.EndDate).Start;
        public int CycledEndDate => FindPeriod(area.StartDate, area.EndDate).End;
        public int CycledPointEndDate => FindPeriod(area.StartDate, area.PointEndDate).End;
        public DateTime StartDateTime => ToTime(area.CycledStartDate);
        public DateTime EndDateTime => ToTime(area.CycledEndDate);
        public DateTime GetPointStartDateTime => ToTime(FindPeriod(area.StartDate, area.PointEndDate).Start);
        public DateTime GetPointEndDateTime => ToTime(area.CycledPointEndDate);

        /// <summary>Its time of the year is now, whatever day of the week it is.</summary>
        public bool IsInSeason => GameData.GetNowQelTime() is var now && area.CycledStartDate <= now && now <= area.CycledEndDate;

        /// <summary>Its dungeons give event points.</summary>
        public bool IsSpecialEvent => area.PointEndDate != ABS_UTIL.EmptyQelDate;

        /// <summary>Harder dungeons have been added.</summary>
        public bool IsDifficultyExtended => area.ExtendStartDate > ABS_UTIL.EmptyQelDate && GameData.GetNowQelTime() >= area.ExtendStartDate;

        /// <summary>Whether the area is open on such a day. At the weekend those of all working days are.</summary>
        public bool IsCycleActive(DayOfWeek day) => (world.area.Cycle)area.Cycle switch
        {
            CYCLE_ALWAYS => true,
            CYCLE_SAT => day == DayOfWeek.Saturday,
            CYCLE_SUN => day == DayOfWeek.Sunday,
            CYCLE_SATSUN => IsWeekend(day),
            >= CYCLE_MON and <= CYCLE_FRI and var cycle => IsWeekend(day) || cycle - CYCLE_MON == day - DayOfWeek.Monday,
            _ => false,
        };

        public bool IsStarted
        {
            get
            {
                var now = GameData.GetNow();
                return area.IsEnable && area.StartDateTime <= now && now <= area.EndDateTime
                    && (area.IsCycleActive(now.DayOfWeek) || GroundMapEventArea.GetWeekEndAreaInfo(now) != null);
            }
        }

        /// <summary>It is open only because of the weekend, or of an event that opens the areas of all days.</summary>
        public bool IsWeekendDungeon => area.Cycle != (byte)CYCLE_ALWAYS && GroundMapEventArea.GetWeekEndAreaInfo(GameData.GetNow()) != null;

        public bool IsValidFriendDungeon(DateTime now) =>
            area.IsFriendDungeon && area.IsStarted && ToTime((int)area.FdStartDate) <= now && now < ToTime((int)area.FdEndDate);

        /// <summary>Until when the player can go to an area that must be found first. Long ago for one that nobody has found.</summary>
        public DateTime FoundUntil => UiaData.Instance.Player.FriendDungeon.DiscoveredAreaList.Find(found => found.AreaIndex == area.Index)?.ExpiredAt ?? default;

        /// <summary>The player knows the way, or has a party there.</summary>
        public bool IsKnown => !area.IsFriendDungeon || area.FoundUntil > GameData.GetNow() || GameData.Instance.HasPartyIn(area.AreaIndex);

        /// <summary>It is open today, and the player knows the way.</summary>
        public bool IsReachable => area.IsStarted && area.IsKnown;
    }

    static bool IsWeekend(DayOfWeek day) => day is DayOfWeek.Saturday or DayOfWeek.Sunday;

    /// <summary>The dates of a period that comes again, at the present time or the next.</summary>
    internal static (int Start, int End) FindPeriod(uint start, uint end)
    {
        var period = GameData.Instance.GetQelDateTimeFutureTable(GameData.GetNowQelTime(), start, end);
        return period.hitFlag != 0 ? (period.startDate, period.endDate) : (ABS_UTIL.EmptyQelDate, ABS_UTIL.EmptyQelDate);
    }

    static DateTime ToTime(int date) => ABS_UTIL.QelDateTimeToSystem((uint)date);
}
