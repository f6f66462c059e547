using Quorlane.Client.Backend;
using Quorlane.Client.Backend.Social;
using Quorlane.Client.Hub;
using Quorlane.Client.Native;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;

namespace Quorlane.Client.PlayerData;

// A party of the player's has fallen, and waits for others.
public sealed partial class UiaData
{
    static readonly TimeSpan lookPause = TimeSpan.FromMinutes(1);

    internal DateTime nextLookForRescuers;
    /// <summary>The player has heard that somebody has answered this call.</summary>
    int answeredRescueId;

    /// <summary>Who came to help it.</summary>
    public UiaCacheRescueWorker CacheRescueWorker { get; } = [];

    /// <summary>Asks others to come for a party. When the save fails, the same call is saved again.</summary>
    async Routine _RescueRequestAndSave(int partyUnitIndex, KorvoRescueRequestParameter rescueRequest)
    {
        int seconds = SkProbability.RESCUE_REQUEST_EFFECTIVE_MINUTE * 60;
        var reply = await _Retry(async () => await sk.SRCreateResource(SkConst.SR_TYPE_RESCUE, SkConst.SR_VALUE_OPEN, seconds));
        Player.RescueRequest.SetRescueInfo(rescueRequest, reply);
        Player.RescueRequestHistory.Add(reply);
        await _Retry(() => _SavePlayerData());
        await NaData.Instance.WriteDungeonSaveNoopMark(partyUnitIndex);
    }

    /// <summary>Whoever sits in the school and waits hears of it when help has come, and nothing of looks that fail. The message is left for the next look at the party.</summary>
    void LookForRescuers()
    {
        var call = Player.RescueRequest;
        if (!call.IsWait || call.RescueId == answeredRescueId || GroundMain.Instance == null || GameData.GetNow() is var now && now < nextLookForRescuers) return;
        nextLookForRescuers = now + lookPause;
        sk.GetMessageQueuesIgnoreError(new(SkConst.MQ_LABEL_INTERNAL_MESSAGE), MessagesAtOnce).Done(reply =>
        {
            if (!reply.Contains("message_queues")) return;
            if (!reply["message_queues"].Select(row => row["message"]).Any(message => message["kind"].AsString == SkConst.IM_KIND_SUCCEED_RESCUING && message["int_val1"].AsInt == call.RescueId)) return;
            answeredRescueId = call.RescueId;
            ResetLastDataUpdateForHome();
            if (NotificationWindow.IsValid) NotificationWindow.Instance.ShowMessage(Words.Of(BRENNIK_PUSH_RESCUE_SUCCEED));
        });
    }

    /// <summary>Hears whether somebody has come, and who.</summary>
    public Promise UpdateRescueWait() => _waitUntilUnlock(async () =>
    {
        await _CheckCommandMessage();
        await _Retry(_GetRescueWorkers);
    });

    async Routine _GetRescueWorkers()
    {
        if (Player.RescueRequestHistory is not [var newest, ..]) return;
        CacheRescueWorker.Clear();
        if (newest.Workers.Count == 0) return;
        var players = await _GetOtherPlayerList(newest.GetWorkersPlayerIds());
        CacheRescueWorker.SetRecords(await _CheckGuildConnection(await _CheckFriendConnection(players)), newest);
    }

    /// <summary>Thanks the first who has saved the party, once.</summary>
    public Promise SendRescueReward(int rescueId, int playerId) => _waitUntilUnlock(async () =>
    {
        if (Player.RescueRequestHistory.GetRecord(rescueId)?.Workers is not [{ Succeed: true, IsSent: false } worker, ..] || worker.PlayerId != playerId)
        {
            await DialogNotice(BRENNIK_DIALOG_MSG_RESCUE_REWARD_SEND_FAIL, ("msg", ""));
            return;
        }
        var thanks = new SkMessageQueue.CCommandMessage { Kind = SkConst.IM_KIND_RESCUE_REWARD_POINT, IntVal1 = SkProbability.RESCUE_REWARD_POINT };
        await _ChangeAndSave(() => worker.IsSent = true,
            () => _SavePlayerDataAndSendMessage([playerId], thanks.Write(), SkConst.MQ_LABEL_INTERNAL_MESSAGE, "", false));
    });

    /// <summary>Fails when the player's request for rescue is no longer open, and brings the player home.</summary>
    public Promise CheckRescueCancel() => _WithRetry(async () =>
    {
        var call = (await sk.SRGetResourcesByIds([Player.RescueRequest.RescueId]))["shared_resources"].FirstOrDefault();
        if (call?["value"].AsString == SkConst.SR_VALUE_OPEN) return;
        await DialogNotice(call == null ? BRENNIK_DIALOG_MSG_RESCUE_REQUEST_EXPIRED : BRENNIK_DIALOG_MSG_RESCUE_REQUEST_ALREADY_RESCUED, ("msg", ""));
        ResetLastDataUpdateForHome();
        GroundMain.SetFrame("menu/SchoolTop", new() { ClearHistory = true });
        throw new OperationCanceledException("The party does not wait any more.");
    });

    public Promise RescueGiveUp() => Run(_RescueGiveUpOrReborn(doGiveup: true, doEscape: false)).AsPromise();

    /// <summary>The party stands up again.</summary>
    /// <param name="isEscape">It comes home with what it has.</param>
    public Promise RescueReborn(bool isEscape) => Run(_RescueGiveUpOrReborn(doGiveup: false, isEscape)).AsPromise();

    /// <summary>The run screen sees to what comes of it.</summary>
    async Routine _RescueGiveUpOrReborn(bool doGiveup, bool doEscape)
    {
        int unit = GameData.Instance.GetRescuePartyIndex();
        if (unit < 0)
        {
            await DialogNotice(BRENNIK_DIALOG_MSG_NO_MY_RESCUE_CALL, ("msg", $"(st:{Player.RescueRequest.State})"));
            throw new OperationCanceledException("No party waits for rescue.");
        }
        await AdjustClientTime();
        try
        {
            await ChangeAndSave(() =>
            {
                var result = doGiveup ? GameData.Instance.ExitDungeonGiveupRescue(unit) : GameData.Instance.EnterDungeonReborn(unit, doEscape);
                if (result != Const.ResultCode.NoError) throw new KorvoAPIException(KorvoConst.MsgV8.EnterDungeon_Reborn, result, $"party:{unit}:{result}");
                // Who has waited in vain has served some of the time in hospital.
                Player.RescueRequest.Cancel(resetHospitalization: !doGiveup);
            });
        }
        catch (KorvoAPIException refusal)
        {
            await ToBootstrap(BRENNIK_DIALOG_MSG_FATAL_ERROR, ("msg", refusal.Message));
            throw;
        }
        ResetLastDataUpdateForHome();
        GroundMain.FinishGroundMain();
        GameSceneManager.Instance.ExecuteChangeMainScene(GameSceneManager.MainSceneType.DUNGEON);
    }
}
