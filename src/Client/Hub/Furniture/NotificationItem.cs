using Quorlane.Client.PlayerData;
using static Quorlane.Records.Const;

namespace Quorlane.Client.Hub;

public enum NotificationItemType { Normal, StaminaRestored, CraftCompleted, DispatchCompleted, RecoveryFinished }

/// <summary>Something that is ready at a time of the game's clock.</summary>
public sealed record NotificationItem(NotificationItemType Type, DateTime FireAt, string Message);

/// <summary>Finds what will be ready next, or has become ready.</summary>
public static class NotificationCollector
{
    static GameData Data => GameData.Instance;

    public static List<NotificationItem> CollectAll()
    {
        var list = new List<NotificationItem>();
        CollectStamina(list);
        CollectDispatch(list);
        CollectCompleteRecover(list);
        return list;
    }

    public static void CollectStamina(List<NotificationItem> list)
    {
        var stamina = UiaData.Instance.Player.Stamina;
        if (!stamina.IsFull) list.Add(new(NotificationItemType.StaminaRestored, stamina.FullDate, Words.Of(MESSAGE_MD_BOOTSTRAP.BRENNIK_MSG__PUSH_STAMINA)));
    }

    /// <summary>One notice tells of all parties that are away.</summary>
    public static void CollectDispatch(List<NotificationItem> list)
    {
        if (Enumerable.Range(0, GameData.MAX_PARTY_UNIT).Any(unit => Data.GetPartyUnit(unit)?.PlayingStatus == PartyUnitPlayingStatus.Delivery))
            list.Add(new(NotificationItemType.DispatchCompleted, Data.GetDeliveryScheduledEndTime(), Words.Of(MESSAGE_MD_COMMON.PUSH_DISPATCH_COMPLETE)));
    }

    /// <summary>Those who may go home together share a notice.</summary>
    public static void CollectCompleteRecover(List<NotificationItem> list) =>
        list.AddRange(Data.GetHospitalizationPartyStatus().Select(patient => patient.GetLeaveHospitalTime()).Distinct()
            .Select(time => new NotificationItem(NotificationItemType.RecoveryFinished, time, Words.Of(MESSAGE_MD_BOOTSTRAP.BRENNIK_MSG__PUSH_TREATMENT))));
}

/// <summary>Hands notices to the system, which shows them while the game stands still. A touch leads home.</summary>
public static class NotificationTable
{
    public static void ClearAll() => Reminders.Clear();

    public static void Register(IEnumerable<NotificationItem> items)
    {
        foreach (var item in items) Reminders.Add(item.FireAt - GameData.GetNow(), Words.Of(MESSAGE_MD_BOOTSTRAP.BRENNIK_MSG__TEXT_TITLE), item.Message, GroundMain.SCHEME);
    }
}
