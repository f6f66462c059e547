using Quorlane.Client.Dungeon;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Hub;

// The ways from a dungeon's plate into the dungeon.
public sealed partial class GroundMapDungeonListItem
{
    /// <param name="usePortal">
    /// 0 begins on the first floor; else the party goes on where it left the dungeon, or rests in it. Where one waits for rescue, 0 looks after it, and else others go, or go on.
    /// </param>
    public void OnGotoButtonClick(int usePortal) => Run(Go(usePortal != 0));

    public void OnRewardButtonClick() => MapDungeonReward.Open(Dungeon);
    public void OnCloseButtonClick() => Close();

    public void OnLockClick() => CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, WhyLocked ?? Words.Of(MAP_DUNGEON_LIST__DIALOG_CLOSED));

    /// <summary>A link opens the plate of a locked dungeon, too.</summary>
    internal string? WhyLocked => !isLocked ? null
        : Dungeon.GetLockReason(Area, jcost_) != dg.dungeon.DataInfo.LockReason.JCost ? Words.Of(MAP_SPECIAL_AREA__DIALOG_LOCKED)
        : Words.Of(MAP_DUNGEON_LIST__DIALOG_LOCK, ("difficulty", dg.dungeon.DataInfo.DifficultyNames[(int)jcost_.GetDifficulty()]),
            ("area", GameData.Instance.GetWorldAreaDataInfo((world.area.Index)jcost_.areaIndex).Name));

    /// <summary>Tells what is missing, if anything is. Only stamina is for sale, and nobody buys it and then hears that there is no key.</summary>
    /// <param name="isRescue">Whoever helps others needs no stamina.</param>
    public static async Routine<bool> CheckCanEnterDungeon(dg.dungeon.DataInfo dungeon, bool isRescue)
    {
        var allowed = UiaData.Instance.CheckEnteringRestriction(dungeon.DungeonIndex, isDungeonEnter: false, alreadyScreenLocked: false);
        await allowed.Settled();
        if (!allowed.IsResolved) return false;
        if (GameData.Instance.ReadUnlockKeyCount() < dungeon.GetUseKeyCount())
        {
            CommonDialog.Open(CommonDialog.Option.CAUTION, "\n" + Words.Of(MAP_DUNGEON_LIST_DETAILS__TEXT_KEY_ERROR));
            return false;
        }
        var stamina = UiaData.Instance.Player.Stamina;
        if (isRescue || Math.Min(stamina.GetCurrent(), stamina.Max) >= dungeon.GetUseStamina()) return true;
        UiaData.Instance.DialogShortageStamina(dungeon.GetUseStamina());
        return false;
    }

    async Routine Go(bool goesOn)
    {
        if (isSuspend_ && goesOn)
        {
            DungeonEntering.EnterDungeonWithResume(Dungeon.DungeonIndex);
            return;
        }
        if (isRescue_ && !goesOn)
        {
            // Home sees to those whom nobody has heard.
            if (UiaData.Instance.Player.RescueRequest.IsNone) GroundMain.SetFrame("menu/SchoolTop", new() { ClearHistory = true });
            else GroundMain.SetFrame("menu/MapRescueDesc", new() { Param = UiaData.Instance.Player.GetMyRescueCall() });
            return;
        }
        if (!await CheckCanEnterDungeon(Dungeon, isRescue: false)) return;
        bool hasPortal = Dungeon.TotalState.portalOpenFloor != 0, hasPlace = !goesOn && (isSuspend_ || hasPortal);
        if (hasPlace && await CommonDialog.Open(CommonDialog.Option.CONFIRM_YES_NO, Words.Of(MAP_DUNGEON_LIST_DETAILS__DIALOG_CONFIRM_RESTART)) != 0) return;
        GroundMain.SetFrame($"menu/MapFriendSelect?Dungeon={Dungeon.Index}&UsePortal={(goesOn && hasPortal ? 1 : 0)}");
    }
}
