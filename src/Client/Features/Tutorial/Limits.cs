using static Quorlane.Client.Shell.GameOption;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Tutorial;

/// <summary>Unlocks the screens that raise level limits, once a character or an item has reached its limit.</summary>
static class Limits
{
    public static void Open()
    {
        var data = GameData.Instance;
        var membersAtHighestLevel = data.GetPartyWarehouse().Where(member => member.GetUniqueId() > 0 && member.IsMaxLevel()).ToList();
        UnlockIf(membersAtHighestLevel.Count > 0, UiUnlock.MemberLimitBreak);
        UnlockIf(membersAtHighestLevel.Exists(member => member.IsAwakePossible()), UiUnlock.MemberAwake);
        bool hasItemAtHighestLevel = data.GetItemWarehouse().Any(item => item.IsEquipmentItem && item.IsShowLevel() && item.Level >= item.MaxLevel);
        UnlockIf(hasItemAtHighestLevel, UiUnlock.EquipmentLimitBreak, UiUnlock.EquipmentAwake);
    }

    /// <summary>Returns the text that tells the player how to unlock a part of the game.</summary>
    public static string Condition(UiUnlock part) => Words.Of(part switch
    {
        UiUnlock.MemberLimitBreak => LIMITS__MEMBER_LIMIT_BREAK,
        UiUnlock.MemberAwake => LIMITS__MEMBER_AWAKE,
        UiUnlock.EquipmentLimitBreak or UiUnlock.EquipmentAwake => LIMITS__EQUIPMENT,
        _ => MISSION___DIALOG_ERROR_CHALLENGE,
    });

    static void UnlockIf(bool isNeeded, params ReadOnlySpan<UiUnlock> parts)
    {
        if (!isNeeded) return;
        foreach (var part in parts)
            if (!GameOption.Instance.GetUiUnlock(part)) GameOption.Instance.SetUiUnlock(part, true);
    }
}
