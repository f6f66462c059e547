using Quorlane.Client.Characters;

namespace Quorlane.Client.Features.Dispatch;

/// <summary>Parties that are away by themselves on timed missions.</summary>
public static class GroundDispatchUtil
{
    /// <summary>When the party comes back from the dungeon.</summary>
    public static DateTime GetScheduledEndTime(PartyUnit unit, dg.dungeon.DataInfo dungeon)
    {
        // From the highest byte on: hour, minute, second.
        int time = unit.DeliveryParameter1;
        return GameData.QelDateTimeToSystem((uint)unit.DeliveryDateTime).Date
            + new TimeSpan(time >> 24 & 0x7F, (time >> 16 & 0x7F) + dungeon.DeliveryMinute, time >> 8 & 0x7F);
    }
}
