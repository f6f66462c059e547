using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.world.area.Category;
using static Quorlane.Records.world.area.Cycle;

namespace Quorlane.Client;

/// <summary>The kind of an area, and the times when it is open.</summary>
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
        /// <summary>Whether the home screen and the map advertise the area. For the endless tower, false until the story has introduced it.</summary>
        public bool IsAnnounced
        {
            get
            {
                if (!((world.area.Flags)area.Flags).HasFlag(world.area.Flags.FLAGS_VIEW_AT_HOME)) return false;
                return !area.IsBabel || GameData.Instance.ReadBabelDramaEnable() > 0;
            }
        }
        /// <summary>Whether players can find dungeons in this area and share them with friends.</summary>
        public bool IsFriendDungeon => ((world.area.Flags)area.Flags).HasFlag(world.area.Flags.FLAGS_FRIEND_DUNGEON);

        // Some areas open again regularly. These are the dates of the current period or, while closed, of the next one.
        public int CycledStartDate => FindPeriod(area.StartDate, area.EndDate).Start;
        public int CycledEndDate => FindPeriod(area.StartDate, area.EndDate).End;
        public int CycledPointEndDate => FindPeriod(area.StartDate, area.PointEndDate).End;
        public DateTime StartDateTime => ToTime(area.CycledStartDate);
        public DateTime EndDateTime => ToTime(area.CycledEndDate);
        public DateTime GetPointStartDateTime => ToTime(FindPeriod(area.StartDate, area.PointEndDate).Start);
        public DateTime GetPointEndDateTime => ToTime(area.CycledPointEndDate);

        /// <summary>Whether the area's period includes today. Ignores that some areas are only open on certain days of the week.</summary>
        public bool IsInSeason
        {
            get
            {
                int now = GameData.GetNowQelTime();
                return area.CycledStartDate <= now && now <= area.CycledEndDate;
            }
        }

        /// <summary>Whether the area's dungeons give event points.</summary>
        public bool IsSpecialEvent => area.PointEndDate != ABS_UTIL.EmptyQelDate;

        /// <summary>Whether harder dungeons have been added to the area.</summary>
        public bool IsDifficultyExtended => area.ExtendStartDate > ABS_UTIL.EmptyQelDate && GameData.GetNowQelTime() >= area.ExtendStartDate;

        /// <summary>Returns whether the area is open on this day of the week. At weekends, the areas of all working days are open.</summary>
        public bool IsCycleActive(DayOfWeek day) => (world.area.Cycle)area.Cycle switch
        {
            CYCLE_ALWAYS => true,
            CYCLE_SAT => day == DayOfWeek.Saturday,
            CYCLE_SUN => day == DayOfWeek.Sunday,
            CYCLE_SATSUN => IsWeekend(day),
            // An area for one working day is also open at weekends.
            >= CYCLE_MON and <= CYCLE_FRI and var cycle => IsWeekend(day) || cycle - CYCLE_MON == day - DayOfWeek.Monday,
            _ => false,
        };

        public bool IsStarted
        {
            get
            {
                var now = GameData.GetNow();
                if (!area.IsEnable) return false;
                bool isInPeriod = area.StartDateTime <= now && now <= area.EndDateTime;
                if (!isInPeriod) return false;
                // At weekends and during certain events, the area is open even if today is not its day of the week.
                return area.IsCycleActive(now.DayOfWeek) || AreAllWeekdaysOpen(now);
            }
        }

        /// <summary>Whether the area usually opens only on certain days of the week, but is open now because of a weekend or an event.</summary>
        public bool IsWeekendDungeon => area.Cycle != (byte)CYCLE_ALWAYS && AreAllWeekdaysOpen(GameData.GetNow());

        public bool IsValidFriendDungeon(DateTime now) =>
            area.IsFriendDungeon && area.IsStarted && ToTime((int)area.FdStartDate) <= now && now < ToTime((int)area.FdEndDate);

        /// <summary>The time until which the player can enter an area that he has found; the earliest possible date if he has not.</summary>
        public DateTime FoundUntil =>
            UiaData.Instance.Player.FriendDungeon.DiscoveredAreaList.Find(found => found.AreaIndex == area.Index)?.ExpiredAt ?? default;

        /// <summary>Whether the player can travel to the area. Some areas must be found, and close again unless a party is there.</summary>
        public bool IsKnown => !area.IsFriendDungeon || area.FoundUntil > GameData.GetNow() || GameData.Instance.HasPartyIn(area.AreaIndex);

        /// <summary>Whether the area is open today, and the player can travel there.</summary>
        public bool IsReachable => area.IsStarted && area.IsKnown;
    }

    /// <summary>Returns whether the areas of all weekdays are open at this time, because of a weekend or an event.</summary>
    static bool AreAllWeekdaysOpen(DateTime now) => GroundMapEventArea.GetWeekEndAreaInfo(now) != null;

    static bool IsWeekend(DayOfWeek day) => day is DayOfWeek.Saturday or DayOfWeek.Sunday;

    /// <summary>Returns the start and end of the current or next period of a repeating event; empty dates if there is none.</summary>
    internal static (int Start, int End) FindPeriod(uint start, uint end)
    {
        var period = GameData.Instance.GetQelDateTimeFutureTable(GameData.GetNowQelTime(), start, end);
        return period.hitFlag != 0 ? (period.startDate, period.endDate) : (ABS_UTIL.EmptyQelDate, ABS_UTIL.EmptyQelDate);
    }

    static DateTime ToTime(int date) => ABS_UTIL.QelDateTimeToSystem((uint)date);
}
