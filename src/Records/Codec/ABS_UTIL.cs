namespace Quorlane.Records;

/// <summary>Converts dates to the numbers in which the game saves them, and back. They are exact to half an hour; 0 is no date.</summary>
public static class ABS_UTIL
{
    /// <summary>Stands for "no date" where a date is required, for example for an event that will not take place again.</summary>
    public const int EmptyQelDate = 0x00010100;

    /// <summary>Stands for the last second of the day. All other times of day are counted in half hours, from 0 to 47.</summary>
    public const int EndOfDay = 48;

    public static int GetQelDateTime(DateTime time) => GetQelDateTime(time.Year, time.Month, time.Day, time.Hour, time.Minute, time.Second);
    public static int GetQelDateTime(int year, int month, int day) => GetQelDateTime(year, month, day, 0, 0, 0);

    public static int GetQelDateTime(int year, int month, int day, int hour, int minute, int second)
    {
        if (year is < 2016 or > 2099 || month is < 1 or > 12 || day is < 1 or > 31) return 0;
        if (hour is < 0 or > 23 || minute is < 0 or > 60 || second is < 0 or > 61) return 0;
        bool isLastSecond = (hour, minute, second) == (23, 59, 59);
        int timeOfDay = isLastSecond ? EndOfDay : hour * 2 + (minute >= 30 ? 1 : 0);
        return (year - 2000) << 24 | month << 16 | day << 8 | timeOfDay;
    }

    /// <summary>Splits a number into the parts of its date. All parts are 0 if the number is no date.</summary>
    public static void PutQelDateTime(int data, out int year, out int month, out int day, out int hour, out int minute, out int second)
    {
        year = 2000 + (data >> 24 & 0x7F);
        month = data >> 16 & 0x7F;
        day = data >> 8 & 0x7F;
        // The time is the number of half hours since midnight, or EndOfDay for the last second of the day.
        int timeOfDay = data & 0x7F;
        bool isEndOfDay = timeOfDay == EndOfDay;
        hour = isEndOfDay ? 23 : timeOfDay / 2;
        minute = isEndOfDay ? 59 : timeOfDay % 2 * 30;
        second = isEndOfDay ? 59 : 0;
        bool isDate = year <= 2099 && month is >= 1 and <= 12 && day is >= 1 and <= 31 && timeOfDay <= EndOfDay;
        if (isDate) return;
        year = month = day = 0;
        hour = minute = second = 0;
    }

    /// <summary>Converts a number to a date. A day that the month does not have becomes the last day of the month.</summary>
    public static DateTime QelDateTimeToSystem(uint data)
    {
        PutQelDateTime((int)data, out int year, out int month, out int day, out int hour, out int minute, out int second);
        return year > 0 ? new(year, month, Math.Min(day, DateTime.DaysInMonth(year, month)), hour, minute, second) : throw new ArgumentException($"invalid Qel Date {data}");
    }

    /// <summary>Returns an array that contains a new object in each element.</summary>
    public static T[] NewArray<T>(int length) where T : new()
    {
        var array = new T[length];
        for (int i = 0; i < length; i++) array[i] = new();
        return array;
    }
}
