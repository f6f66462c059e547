using Quorlane.Client.Characters;

namespace Quorlane.Client.Features.Dispatch;

/// <summary>Parties that are away by themselves on timed missions.</summary>
public static class GroundDispatchUtil
{
    /// <summary>Nobody is away.</summary>
    const int None = -1;

    public static KorvoPartyUnitMarker[] ReadPartyUnitAll() => GameData.Instance.ReadPartyUnitAll();

    /// <summary>The numbers of the parties that are away.</summary>
    public static List<int> GetDeliveryPartyIndices(IEnumerable<KorvoPartyUnitMarker> units) =>
        [.. units.Index().Where(unit => unit.Item.status == (byte)Const.PartyUnitPlayingStatus.Delivery).Select(unit => unit.Index)];

    /// <summary>Seconds until the first party comes back; 0 when it is there, and -1 when none is away. Divided by 60 it gives the minutes, rounded up.</summary>
    public static int GetDispatchRemainTime()
    {
        if (GetDeliveryPartyIndices(ReadPartyUnitAll()) is not [var first, ..]) return None;
        var unit = new PartyUnit(first);
        return CalcRemainingTimeAsSeconds(GameData.Instance.GetDungeonDataInfo(unit.DungeonIndex), unit, GameData.GetNow());
    }

    public static int CalcRemainingTimeAsSeconds(dg.dungeon.DataInfo dungeon, PartyUnit unit, DateTime now)
    {
        int passed = (int)(now - GetScheduledEndTime(unit, dungeon).AddMinutes(-dungeon.DeliveryMinute)).TotalSeconds, minutes = dungeon.DeliveryMinute - passed / 60;
        return minutes >= 1 ? minutes * 60 + passed % 60 : 0;
    }

    /// <summary>How long something takes that ends in so many minutes.</summary>
    public static string CreateDeliveryMinuteString(int deliveryMinute) =>
        Words.Of(MESSAGE_MD_COMMON.MISSION_PARAM_PERIOD_TIMESPAN, ("hour", deliveryMinute / 60), ("minute", deliveryMinute % 60));

    /// <summary>When the party comes back from the dungeon.</summary>
    public static DateTime GetScheduledEndTime(PartyUnit unit, dg.dungeon.DataInfo dungeon)
    {
        // From the highest byte on: hour, minute, second.
        int time = unit.DeliveryParameter1;
        return GameData.QelDateTimeToSystem((uint)unit.DeliveryDateTime).Date
            + new TimeSpan(time >> 24 & 0x7F, (time >> 16 & 0x7F) + dungeon.DeliveryMinute, time >> 8 & 0x7F);
    }
}
