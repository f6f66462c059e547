using Quorlane.Client.PlayerData;
using static Quorlane.Records.Const;

namespace Quorlane.Client.Hub;

public enum NotificationItemType { Normal, StaminaRestored, CraftCompleted, DispatchCompleted, RecoveryFinished }

/// <summary>Something that becomes ready at a certain time of the game's clock, such as the stamina or a party on an errand.</summary>
public sealed record NotificationItem(NotificationItemType Type, DateTime FireAt, string Message);

/// <summary>Lists when stamina is full, parties are back and patients are well. Some of these times can already be over.</summary>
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

    /// <summary>Adds one notice for all parties that are on an errand.</summary>
    public static void CollectDispatch(List<NotificationItem> list)
    {
        if (Enumerable.Range(0, GameData.MAX_PARTY_UNIT).Any(unit => Data.GetPartyUnit(unit)?.PlayingStatus == PartyUnitPlayingStatus.Delivery))
            list.Add(new(NotificationItemType.DispatchCompleted, Data.GetDeliveryScheduledEndTime(), Words.Of(MESSAGE_MD_COMMON.PUSH_DISPATCH_COMPLETE)));
    }

    /// <summary>Adds a notice for each time at which patients can leave hospital. Patients with the same time share one notice.</summary>
    public static void CollectCompleteRecover(List<NotificationItem> list) =>
        list.AddRange(Data.GetHospitalizationPartyStatus().Select(patient => patient.GetLeaveHospitalTime()).Distinct()
            .Select(time => new NotificationItem(NotificationItemType.RecoveryFinished, time, Words.Of(MESSAGE_MD_BOOTSTRAP.BRENNIK_MSG__PUSH_TREATMENT))));
}

/// <summary>Passes notices to the operating system, which shows them while the game is minimised.</summary>
public static class NotificationTable
{
    public static void ClearAll() => Reminders.Clear();

    public static void Register(IEnumerable<NotificationItem> items)
    {
        foreach (var item in items) Reminders.Add(item.FireAt - GameData.GetNow(), Words.Of(MESSAGE_MD_BOOTSTRAP.BRENNIK_MSG__TEXT_TITLE), item.Message, GroundMain.SCHEME);
    }
}
