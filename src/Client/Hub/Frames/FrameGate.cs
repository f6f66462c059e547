using Quorlane.Client.Shell;
using static Quorlane.Client.Shell.GameOption;

namespace Quorlane.Client.Hub;

/// <summary>Some screens open only in the course of the game.</summary>
static class FrameGate
{
    static readonly Dictionary<string, Func<FrameOption, UiUnlock>> locks = new()
    {
        ["/menu/School/SchoolLeftWindow"] = _ => UiUnlock.Strengthing,
        ["/menu/CraftTopMenu"] = _ => UiUnlock.CraftArms,
        ["/menu/ClassSkillTreeTop"] = _ => UiUnlock.MemberClass,
        ["/menu/MapEventArea"] = _ => UiUnlock.DungeonEvent,
        ["/menu/MapRescueList"] = _ => UiUnlock.Rescue,
        ["/menu/ShopList"] = _ => UiUnlock.Shop,
        ["/menu/CharcterSelectBaseBorad"] = option => option.GetStringParam("SetSelectMode", "") switch
        {
            "SelectTypeCharcterOverLimitTarget" => UiUnlock.MemberLimitBreak,
            "SelectTypeCharcterAwakeTarget" => UiUnlock.MemberAwake,
            _ => UiUnlock.None,
        },
        ["/menu/GroundItemList"] = option => option.GetStringParam("mode", "") switch
        {
            "recipe" => UiUnlock.CraftArms,
            "craft_awake" => UiUnlock.EquipmentAwake,
            "craft_skill" => UiUnlock.EquipmentSkill,
            "craft_strengthening" => UiUnlock.EquipmentStrengthing,
            _ => UiUnlock.None,
        },
    };

    public static bool IsOpen(FrameOption option) =>
        !locks.TryGetValue(option.LocalPath, out var find) || find(option) is var unlock && (unlock == UiUnlock.None || GameOption.Instance.GetUiUnlock(unlock));
}
