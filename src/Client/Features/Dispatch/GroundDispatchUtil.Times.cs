namespace Quorlane.Client.Features.Dispatch;

// How long parties are away on errands.
public static partial class GroundDispatchUtil
{
    /// <summary>Returns the seconds until the party that is away comes home; 0 if its errand is over, and -1 if no party is away.</summary>
    public static int GetDispatchRemainTime()
    {
        int party = GetDeliveryPartyIndex(ReadPartyUnitAll());
        return party != None ? GetRemainTime(party) : None;
    }

    /// <summary>Returns the seconds until a party comes home; 0 if its errand is over. Only the full minutes in the result are exact.</summary>
    public static int GetRemainTime(int unitIndex)
    {
        var unit = new PartyUnit(unitIndex);
        return CalcRemainingTimeAsSeconds(Data.GetDungeonDataInfo(unit.DungeonIndex), unit, GameData.GetNow());
    }

    /// <summary>Returns a text that tells how long a party will be away, or that it has finished its errand.</summary>
    public static string CreateRemainTimeString(int seconds)
    {
        if (seconds < 1) return Words.Of(MESSAGE_MD_COMMON.QUEST_TOP_COMPLETE__BUTTON_COMPLETE);
        return Words.Of(MESSAGE_MD_COMMON.QUEST_TOP_EVENT__TEXT_TIME, ("n0", CreateDeliveryMinuteString(seconds / 60)));
    }

    public static int CalcRemainingTimeAsSeconds(dg.dungeon.DataInfo dungeon, PartyUnit unit, DateTime now)
    {
        int secondsAway = (int)(now - StartOf(unit)).TotalSeconds;
        int minutesLeft = dungeon.DeliveryMinute - secondsAway / 60;
        return minutesLeft >= 1 ? minutesLeft * 60 + secondsAway % 60 : 0;
    }

    public static DateTime GetScheduledEndTime(dg.dungeon.DataInfo dungeon, PartyUnit unit) => StartOf(unit).AddMinutes(dungeon.DeliveryMinute);

    /// <summary>Returns a number of minutes as a text with hours and minutes.</summary>
    public static string CreateDeliveryMinuteString(int deliveryMinute) =>
        Words.Of(MESSAGE_MD_COMMON.MISSION_PARAM_PERIOD_TIMESPAN, ("hour", deliveryMinute / 60), ("minute", deliveryMinute % 60));

    /// <summary>Packs the time of day into an integer: the hour, minute and second are its three highest bytes.</summary>
    public static int DateTimeToInt(DateTime time) => time.Hour << 24 | time.Minute << 16 | time.Second << 8;

    /// <param name="qelTime">A date in the format of the game core. Its time of day is ignored.</param>
    /// <param name="time">The time of day, as <see cref="DateTimeToInt"/> returns it.</param>
    public static DateTime IntToDateTime(int qelTime, int time) =>
        GameData.QelDateTimeToSystem((uint)qelTime).Date + new TimeSpan(time >> 24 & 0x7F, time >> 16 & 0x7F, time >> 8 & 0x7F);

    static DateTime StartOf(PartyUnit unit) => IntToDateTime(unit.DeliveryDateTime, unit.DeliveryParameter1);
}
