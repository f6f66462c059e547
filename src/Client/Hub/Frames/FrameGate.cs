using Quorlane.Client.Characters;
using Quorlane.Client.Features.Dispatch;
using Quorlane.Client.Items;
using static Quorlane.Client.Shell.GameOption;

namespace Quorlane.Client.Hub;

/// <summary>Some screens open only in the course of the game.</summary>
static class FrameGate
{
    static readonly Dictionary<string, Func<FrameOption, UiUnlock>> locks = new()
    {
        ["/menu/School/SchoolLeftWindow"] = _ => UiUnlock.Strengthing,
        ["/menu/CraftTopMenu"] = _ => UiUnlock.CraftArms,
        ["/menu/CraftSelectSystem"] = _ => UiUnlock.CraftArms,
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

    public static bool IsOpen(FrameOption option) => IsThere(option) &&
        (!locks.TryGetValue(option.LocalPath, out var find) || find(option) is var unlock && (unlock == UiUnlock.None || GameOption.Instance.GetUiUnlock(unlock)));

    /// <summary>Links can name an area, a dungeon or a class that there is not, and cannot bring an item along. What the player has ordered is made once.</summary>
    static bool IsThere(FrameOption option) => option.LocalPath switch
    {
        "/menu/MapDungeonList" or "/menu/DispatchDungeonSelect" => GameData.Instance.GetWorldAreaDataInfo((world.area.Index)option.GetIntParam("Area", 0)).Index != 0,
        "/menu/MapFriendSelect" or "/menu/MapDungeon" =>
            (dg.dungeon.Index)option.GetIntParam("Dungeon", 0) is not dg.dungeon.Index.NONE and var dungeon && GameData.Instance.GetDungeonDataInfo(dungeon).Index != 0,
        "/menu/CraftSkillLevelUp" or "/menu/CraftAwakeElemWindow" => option.Param is Item,
        "/menu/Class/SkillTreeClassRankDisk" or "/menu/SkillTreeSimpleList" => ClassFrame.ClassOf(option) != dg.xclass.Index.NONE,
        "/menu/ItemDetaiAndlCraft" => option.Param is not (null or CraftOrder { IsDone: true }),
        _ => GroundDispatchUtil.IsThere(option),
    };
}
