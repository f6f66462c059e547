using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Shell;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using static Quorlane.Records.Const;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Dispatch;

// How the party leaves, and how it comes home.
public sealed partial class GroundDispatchPreparation
{
    const int Yes = 0;
    const float Pause = 1.5f;

    /// <summary>One way home at a time.</summary>
    bool isComing_;

    public void OnClickDispatch()
    {
        if (Data.IsEnableStatusEnterDungeon()) Run(SetOut());
    }

    public void OnClickEndButton() => Run(Return(FinishNow));
    public void OnClickRetirementButton() => Run(Return(Cancel));
    public void OnClickCompleteButton() => Run(Return(Complete));

    async Routine SetOut()
    {
        if (await CommonDialog.Open(CommonDialog.Option.CONFIRM_OK_CANCEL, Words.Of(QUEST_DUNGEON__DIALOG_CONFIRMATION)) != Yes) return;
        int unit = Data.currentPrisetNo;
        try
        {
            if (GroundDispatchUtil.EnterDungeon(dungeon_.DungeonIndex, area_.AreaIndex, unit) != ResultCode.NoError)
            {
                await CommonDialog.Open(CommonDialog.Option.NOTICE_YES, Words.Of(MESSAGE_MD_BOOTSTRAP.BRENNIK_DIALOG_MSG_CANNOT_DISPATCH));
                return;
            }
        }
        catch (InvalidOperationException problem)
        {
            UiaData.Instance.ToBootstrap(MESSAGE_MD_BOOTSTRAP.BRENNIK_DIALOG_MSG_FATAL_ERROR, ("msg", problem.Message));
            return;
        }
        var save = UiaData.Instance.SaveGameDataJSONtoServerForDungeonEnter(0, null, null);
        await save.Settled();
        if (save.IsResolved) GroundMain.SetFrame($"menu/DispatchPreparation?Mode={Mode.Dispatching0}&Unit={unit}");
    }

    async Routine Return(Func<Routine> way)
    {
        if (isComing_) return;
        isComing_ = true;
        try { await way(); }
        finally { isComing_ = false; }
    }

    /// <summary>The player can pay for not having to wait.</summary>
    async Routine FinishNow()
    {
        if (await GroundDispatchUtil.ImmediatelyComplete(unitIndex_)) GroundDispatchUtil.ShowResult(unitIndex_);
    }

    async Routine Cancel()
    {
        bool isCancelled = await CommonDialog.Open(CommonDialog.Option.CONFIRM_YES_NO, Words.Of(QUEST_TOP_HALFWAY__DIALOG_CANCEL_CONFIRM)) == Yes;
        var cancel = isCancelled ? GroundDispatchUtil.CancelWithSave(unitIndex_) : Promise<bool>.Resolved(false);
        await cancel.Settled();
        if (!cancel.IsResolved) return;
        await PromiseFactory.StartDelay(Pause).WithScreenLock();
        if (!isCancelled) return;
        await CommonDialog.Open(CommonDialog.Option.NOTICE_YES, Words.Of(QUEST_TOP_HALFWAY__DIALOG_CANCEL_COMPLETE));
        GroundMain.BackToFrame("menu/MapMain");
    }

    /// <summary>Only the server's clock counts. When it says that it is too early, the player goes home.</summary>
    async Routine Complete()
    {
        await UiaData.Instance.AdjustClientTime().Settled();
        if (SecondsLeft < 1) await GroundDispatchUtil.Collect(unitIndex_);
        else GoHome();
    }
}
