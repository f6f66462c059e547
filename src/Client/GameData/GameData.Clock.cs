using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client;

public sealed partial class GameData
{
    /// <summary>Returns the current time of the game. It is Japanese time in all countries, and is synchronized with the server.</summary>
    public static DateTime GetNow() =>
        SkUtil.ConvertToJst(Fate.UtcNow).AddSeconds(UiaData.Current?.BrennikTimeOffset ?? 0);

    public static DateTime GetBeginningOfDay() => GetNow().Date;

    /// <summary>Returns the current time in the integer format of the game core and its tables, which is exact to half an hour.</summary>
    public static int GetNowQelTime() => ABS_UTIL.GetQelDateTime(GetNow());

    /// <summary>Returns the beginning of the current day in the integer format of the game core and its tables.</summary>
    public static int GetTimeQelTime() => ABS_UTIL.GetQelDateTime(GetBeginningOfDay());

    public static DateTime QelDateTimeToSystem(uint qelDate) => ABS_UTIL.QelDateTimeToSystem(qelDate);

    /// <summary>Returns the start and end of the current or next period of a repeating event, such as a yearly one.</summary>
    public KorvoQelDateTimeFutureTableResult GetQelDateTimeFutureTable(int now, uint start, uint end) =>
        Read<KorvoQelDateTimeFutureTableResult>(MsgV8.GetQelDateTimeFutureTable, callSite: 2323, now, (int)start, (int)end);
}
