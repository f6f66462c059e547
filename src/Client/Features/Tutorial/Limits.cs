using static Quorlane.Client.Shell.GameOption;

namespace Quorlane.Client.Features.Tutorial;

/// <summary>Ways to grow beyond a limit need no lesson: they are open as soon as somebody, or something that they wear, has come to the first one.</summary>
static class Limits
{
    public static void Open()
    {
        var data = GameData.Instance;
        var members = data.GetPartyWarehouse().Where(member => member.GetUniqueId() > 0 && member.IsMaxLevel()).ToList();
        Open(members.Count > 0, UiUnlock.MemberLimitBreak);
        Open(members.Exists(member => member.IsAwakePossible()), UiUnlock.MemberAwake);
        Open(data.GetItemWarehouse().Any(item => item.IsEquipmentItem && item.IsShowLevel() && item.Level >= item.MaxLevel), UiUnlock.EquipmentLimitBreak, UiUnlock.EquipmentAwake);
    }

    static void Open(bool isNeeded, params ReadOnlySpan<UiUnlock> parts)
    {
        if (!isNeeded) return;
        foreach (var part in parts)
            if (!GameOption.Instance.GetUiUnlock(part)) GameOption.Instance.SetUiUnlock(part, true);
    }
}
