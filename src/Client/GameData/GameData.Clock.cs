using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client;

public sealed partial class GameData
{
    /// <summary>The game's clock shows the time of Japan, wherever the player is, and is set by that of the server.</summary>
    public static DateTime GetNow() =>
        SkUtil.ConvertToJst(Fate.UtcNow).AddSeconds(UiaData.Current?.BrennikTimeOffset ?? 0);

    public static DateTime GetBeginningOfDay() => GetNow().Date;

    /// <summary>The present half hour as a plain number.</summary>
    public static int GetNowQelTime() => ABS_UTIL.GetQelDateTime(GetNow());

    /// <summary>The present day as a plain number.</summary>
    public static int GetTimeQelTime() => ABS_UTIL.GetQelDateTime(GetBeginningOfDay());

    public static DateTime QelDateTimeToSystem(uint qelDate) => ABS_UTIL.QelDateTimeToSystem(qelDate);

    /// <summary>When a period that comes again and again takes place now or next.</summary>
    public KorvoQelDateTimeFutureTableResult GetQelDateTimeFutureTable(int now, uint start, uint end) =>
        Read<KorvoQelDateTimeFutureTableResult>(MsgV8.GetQelDateTimeFutureTable, 2323, now, (int)start, (int)end);
}
