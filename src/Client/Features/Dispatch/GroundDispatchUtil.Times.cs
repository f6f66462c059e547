namespace Quorlane.Client.Features.Dispatch;

// How long parties stay away.
public static partial class GroundDispatchUtil
{
    /// <summary>Seconds until the first party comes back; 0 when it is there, and -1 when none is away. Divided by 60 it gives the minutes, rounded up.</summary>
    public static int GetDispatchRemainTime() => GetDeliveryPartyIndex(ReadPartyUnitAll()) is not None and var first ? GetRemainTime(first) : None;

    /// <summary>The same for a party that is away.</summary>
    public static int GetRemainTime(int unitIndex)
    {
        var unit = new PartyUnit(unitIndex);
        return CalcRemainingTimeAsSeconds(Data.GetDungeonDataInfo(unit.DungeonIndex), unit, GameData.GetNow());
    }

    /// <summary>When somebody will be back, or that they are.</summary>
    public static string CreateRemainTimeString(int seconds) => seconds < 1 ? Words.Of(MESSAGE_MD_COMMON.QUEST_TOP_COMPLETE__BUTTON_COMPLETE)
        : Words.Of(MESSAGE_MD_COMMON.QUEST_TOP_EVENT__TEXT_TIME, ("n0", CreateDeliveryMinuteString(seconds / 60)));

    public static int CalcRemainingTimeAsSeconds(dg.dungeon.DataInfo dungeon, PartyUnit unit, DateTime now)
    {
        int passed = (int)(now - StartOf(unit)).TotalSeconds, minutes = dungeon.DeliveryMinute - passed / 60;
        return minutes >= 1 ? minutes * 60 + passed % 60 : 0;
    }

    public static DateTime GetScheduledEndTime(dg.dungeon.DataInfo dungeon, PartyUnit unit) => StartOf(unit).AddMinutes(dungeon.DeliveryMinute);

    /// <summary>How long something takes that ends in so many minutes.</summary>
    public static string CreateDeliveryMinuteString(int deliveryMinute) =>
        Words.Of(MESSAGE_MD_COMMON.MISSION_PARAM_PERIOD_TIMESPAN, ("hour", deliveryMinute / 60), ("minute", deliveryMinute % 60));

    /// <summary>The time of day, from the highest byte on: hour, minute, second.</summary>
    public static int DateTimeToInt(DateTime time) => time.Hour << 24 | time.Minute << 16 | time.Second << 8;

    /// <param name="qelTime">Its day counts.</param>
    public static DateTime IntToDateTime(int qelTime, int time) =>
        GameData.QelDateTimeToSystem((uint)qelTime).Date + new TimeSpan(time >> 24 & 0x7F, time >> 16 & 0x7F, time >> 8 & 0x7F);

    static DateTime StartOf(PartyUnit unit) => IntToDateTime(unit.DeliveryDateTime, unit.DeliveryParameter1);
}
