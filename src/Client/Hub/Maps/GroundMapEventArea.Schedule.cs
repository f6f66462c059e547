namespace Quorlane.Client.Hub;

// Finds the event areas that are open today.
public sealed partial class GroundMapEventArea
{
    /// <summary>A period, such as a weekend, in which the areas of all weekdays are open at the same time.</summary>
    /// <param name="Banner">The name of the picture that announces the period.</param>
    public sealed record WeekEndAreaInfo(string Banner, DateTime EndDate);

    const string WeekendBanner = "Banner_Common_Dungeon_Week_06WEEKEND_01_M";

    /// <summary>Returns the current period in which the areas of all weekdays are open, such as a weekend; null if there is none.</summary>
    public static WeekEndAreaInfo? GetWeekEndAreaInfo(DateTime now)
    {
        if (GameData.Instance.ReadOpenDailyEventExecute() is [var first, ..])
            return new(GameData.Instance.ConvertKorvoString(first.bannerAsciiText), GameData.QelDateTimeToSystem((uint)first.endDate));
        return now.DayOfWeek switch
        {
            DayOfWeek.Saturday => new(WeekendBanner, now.Date.AddDays(2)),
            DayOfWeek.Sunday => new(WeekendBanner, now.Date.AddDays(1)),
            _ => null,
        };
    }

    public static world.area.DataInfo[] GetCurrentActiveAreas(DateTime now)
    {
        // Each weekday has areas of its own. At weekends and during certain events, the areas of all weekdays are open.
        bool areAllWeekdaysOpen = GetWeekEndAreaInfo(now) != null;
        return [.. GameData.Instance.GetWorldAreaDataInfoList((world.Index)Const.WorldIndex.EVENT).Where(area => area.IsEvent && area.IsKnown && IsOpen(area))];

        bool IsOpen(world.area.DataInfo area)
        {
            if (now < area.StartDateTime || now >= area.EndDateTime) return false;
            return areAllWeekdaysOpen || area.IsCycleActive(now.DayOfWeek);
        }
    }
}
