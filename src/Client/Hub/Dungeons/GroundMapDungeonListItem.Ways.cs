using Quorlane.Client.Dungeon;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Hub;

// Handles the buttons in a dungeon's row that lead into the dungeon.
public sealed partial class GroundMapDungeonListItem
{
    /// <param name="usePortal">
    /// 1 to continue a suspended run, or to begin at the portal if it is open. 0 to begin on the first floor.
    /// While a party waits for rescue in this dungeon, 0 shows this party instead.
    /// </param>
    public void OnGotoButtonClick(int usePortal) => Run(EnterDungeon(usePortal != 0));

    public void OnRewardButtonClick() => MapDungeonReward.Open(Dungeon);
    public void OnCloseButtonClick() => Close();

    public void OnLockClick() => CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, WhyLocked ?? Words.Of(MAP_DUNGEON_LIST__DIALOG_CLOSED));

    /// <summary>The reason why the player cannot enter the dungeon; null if the dungeon is not locked.</summary>
    internal string? WhyLocked
    {
        get
        {
            if (!isLocked) return null;
            bool needsOtherArea = Dungeon.GetLockReason(Area, jcost_) == dg.dungeon.DataInfo.LockReason.JCost;
            if (!needsOtherArea) return Words.Of(MAP_SPECIAL_AREA__DIALOG_LOCKED);
            return Words.Of(MAP_DUNGEON_LIST__DIALOG_LOCK, ("difficulty", dg.dungeon.DataInfo.DifficultyNames[(int)jcost_.GetDifficulty()]),
                ("area", GameData.Instance.GetWorldAreaDataInfo((world.area.Index)jcost_.areaIndex).Name));
        }
    }

    /// <summary>Returns whether the player has enough keys and stamina for a dungeon. If not, tells him what is missing.</summary>
    /// <param name="isRescue">Whether the run answers a call for rescue, and so needs no stamina.</param>
    public static async Routine<bool> CheckCanEnterDungeon(dg.dungeon.DataInfo dungeon, bool isRescue)
    {
        var allowed = UiaData.Instance.CheckEnteringRestriction(dungeon.DungeonIndex, isDungeonEnter: false, alreadyScreenLocked: false);
        await allowed.Settled();
        if (!allowed.IsResolved) return false;
        // Check the keys first, so that no player buys stamina and is then refused for missing keys.
        if (GameData.Instance.ReadUnlockKeyCount() < dungeon.GetUseKeyCount())
        {
            CommonDialog.Open(CommonDialog.Option.CAUTION, "\n" + Words.Of(MAP_DUNGEON_LIST_DETAILS__TEXT_KEY_ERROR));
            return false;
        }
        var stamina = UiaData.Instance.Player.Stamina;
        // Only count stamina up to the usual maximum, although items can raise it further.
        bool hasStamina = Math.Min(stamina.GetCurrent(), stamina.Max) >= dungeon.GetUseStamina();
        if (isRescue || hasStamina) return true;
        UiaData.Instance.DialogShortageStamina(dungeon.GetUseStamina());
        return false;
    }

    /// <param name="continuesRun">
    /// True to continue a suspended run, or to enter through the portal if it is open. False to begin on the first floor.
    /// </param>
    async Routine EnterDungeon(bool continuesRun)
    {
        if (isSuspend_ && continuesRun)
        {
            DungeonEntering.EnterDungeonWithResume(Dungeon.DungeonIndex);
            return;
        }
        // While a party waits for rescue here, the button for the first floor leads to the screen about this party instead.
        bool asksForWaitingParty = isRescue_ && !continuesRun;
        if (asksForWaitingParty)
        {
            GoToWaitingParty();
            return;
        }
        if (!await CheckCanEnterDungeon(Dungeon, isRescue: false)) return;
        bool hasPortal = Dungeon.TotalState.portalOpenFloor != 0;
        bool canContinue = isSuspend_ || hasPortal;
        // Ask the player before a party begins on the first floor although it could begin on a later floor.
        bool givesUpProgress = !continuesRun && canContinue;
        if (givesUpProgress && !await ConfirmsFirstFloor()) return;
        bool usesPortal = continuesRun && hasPortal;
        GroundMain.SetFrame($"menu/MapFriendSelect?Dungeon={Dungeon.Index}&UsePortal={(usesPortal ? 1 : 0)}");
    }

    static void GoToWaitingParty()
    {
        // Without a call for rescue, no player can help the defeated party. Go to the home screen, which then ends the run.
        if (UiaData.Instance.Player.RescueRequest.IsNone) GroundMain.SetFrame("menu/SchoolTop", new() { ClearHistory = true });
        else GroundMain.SetFrame("menu/MapRescueDesc", new() { Param = UiaData.Instance.Player.GetMyRescueCall() });
    }

    static async Routine<bool> ConfirmsFirstFloor()
    {
        const int Yes = 0;
        return await CommonDialog.Open(CommonDialog.Option.CONFIRM_YES_NO, Words.Of(MAP_DUNGEON_LIST_DETAILS__DIALOG_CONFIRM_RESTART)) == Yes;
    }
}
