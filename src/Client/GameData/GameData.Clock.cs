using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client;

public sealed partial class GameData
{
    /// <summary>Returns the game's present time. It is always the time of Japan, wherever the player is, and it follows the server's clock.</summary>
    public static DateTime GetNow() =>
        SkUtil.ConvertToJst(Fate.UtcNow).AddSeconds(UiaData.Current?.BrennikTimeOffset ?? 0);

    public static DateTime GetBeginningOfDay() => GetNow().Date;

    /// <summary>Returns the present time as the number that the game core and the tables use, exact to half an hour.</summary>
    public static int GetNowQelTime() => ABS_UTIL.GetQelDateTime(GetNow());

    /// <summary>Returns the beginning of the present day as the number that the game core and the tables use.</summary>
    public static int GetTimeQelTime() => ABS_UTIL.GetQelDateTime(GetBeginningOfDay());

    public static DateTime QelDateTimeToSystem(uint qelDate) => ABS_UTIL.QelDateTimeToSystem(qelDate);

    /// <summary>
    /// Returns the current dates of a period that repeats, such as a yearly event. Between two periods, returns the dates of the next one.
    /// </summary>
    public KorvoQelDateTimeFutureTableResult GetQelDateTimeFutureTable(int now, uint start, uint end) =>
        Read<KorvoQelDateTimeFutureTableResult>(MsgV8.GetQelDateTimeFutureTable, 2323, now, (int)start, (int)end);
}
