using Quorlane.Client.Dungeon;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.Const;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Dispatch;

// Sending the party away, and bringing it home.
public sealed partial class GroundDispatchPreparation
{
    const int Yes = 0;
    const float PauseAfterCancel = 1.5f;

    public void OnClickDispatch()
    {
        if (Data.IsEnableStatusEnterDungeon()) Run(SetOut());
    }

    public void OnClickEndButton() => Return(FinishNow);
    public void OnClickRetirementButton() => Return(Cancel);
    public void OnClickCompleteButton() => Return(Complete);

    async Routine SetOut()
    {
        bool agrees = await CommonDialog.Open(CommonDialog.Option.CONFIRM_OK_CANCEL, Words.Of(QUEST_DUNGEON__DIALOG_CONFIRMATION)) == Yes;
        if (!agrees) return;
        int chosenParty = Data.currentPrisetNo;
        // IsEnterDungeon returns the reason why the party may not go; NoError if it may.
        var result = GroundDispatchUtil.IsEnterDungeon(dungeon_.DungeonIndex, chosenParty);
        if (result == ResultCode.NoError)
        {
            var resultOfDeparture = await SendAway(chosenParty);
            // Without a result, the game could not be saved. The player already knows about this error.
            if (resultOfDeparture == null) return;
            result = resultOfDeparture.Value;
        }
        if (result == ResultCode.NoError) ShowDeparture(chosenParty);
        else await TellRefusal(result, chosenParty);
    }

    static void ShowDeparture(int party)
    {
        // Select the player's usual party again. The party that has just left was only selected to send it away.
        StandIns.SelectUsual();
        GroundMain.SetFrame($"menu/DispatchPreparation?Mode={Mode.Dispatching0}&Unit={party}");
    }

    async Routine TellRefusal(ResultCode reason, int party)
    {
        bool missesConditions = reason == ResultCode.EnterDungeonError_NoEnterByJCost;
        if (missesConditions) await JcostConditionDialog.Open(new() { Dungeon = dungeon_, PartyNo = party, EnteringDungeon = true });
        else await CommonDialog.Open(CommonDialog.Option.NOTICE_YES, Words.Of(MESSAGE_MD_BOOTSTRAP.BRENNIK_DIALOG_MSG_CANNOT_DISPATCH));
    }

    /// <summary>Sends the party away and saves the game. Returns NoError or the reason against it; null if the game was not saved.</summary>
    async Routine<ResultCode?> SendAway(int party)
    {
        var result = ResultCode.NoError;
        // This calls Leave, which sends the party away and sets the result. Then it saves the game.
        var departure = UiaData.Instance.SaveGameDataJSONtoServerForDungeonEnter(Leave, staminaCost: 0, helper: null, rescueRequest: null);
        await departure.Settled();
        // The player already knows about errors of the server. After an error of the game core, go back to the title.
        if (departure.Error is InvalidOperationException coreError)
            UiaData.Instance.ToBootstrap(MESSAGE_MD_BOOTSTRAP.BRENNIK_DIALOG_MSG_FATAL_ERROR, ("msg", coreError.Message));
        bool isSaved = departure.IsResolved;
        return isSaved ? result : null;

        // EnterDungeon checks again whether the party may go, because the dungeon can close while the game waits for the server.
        void Leave() => result = GroundDispatchUtil.EnterDungeon(dungeon_.DungeonIndex, area_.AreaIndex, party);
    }

    /// <summary>Brings the party home at once, if the player pays for the time that is left.</summary>
    async Routine FinishNow()
    {
        if (await GroundDispatchUtil.ImmediatelyComplete(unitIndex_)) GroundDispatchUtil.ShowResult(unitIndex_);
    }

    async Routine Cancel()
    {
        bool isHome = await GroundDispatchUtil.Cancel(unitIndex_);
        await PromiseFactory.StartDelay(PauseAfterCancel).WithScreenLock();
        if (!isHome) return;
        await GroundDispatchUtil.TellCancel();
        GroundMain.BackToFrame("menu/MapMain");
    }

    /// <summary>Brings the party home if its time is over by the server's clock. If it is too early, shows the home screen.</summary>
    async Routine Complete()
    {
        await UiaData.Instance.AdjustClientTime().Settled();
        if (SecondsLeft < 1) await GroundDispatchUtil.Collect(unitIndex_);
        else GoHome();
    }
}
