using Quorlane.Client.Backend;
using Quorlane.Client.Backend.Social;
using Quorlane.Client.Native;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;

namespace Quorlane.Client.Hub;

/// <summary>A party of the player's has fallen, and waits for others.</summary>
public sealed class OwnRescue(UiaData server)
{
    static readonly string[] shown = ["public_data"];
    static readonly TimeSpan lookPause = TimeSpan.FromMinutes(1);

    internal DateTime nextLook;

    /// <summary>Who came to help it.</summary>
    public UiaCacheRescueWorker Rescuers { get; } = [];

    /// <summary>Asks others to come for a party. When the save fails, the same call is saved again.</summary>
    public async Routine _CallAndSave(int partyUnitIndex, KorvoRescueRequestParameter rescueRequest)
    {
        int seconds = SkProbability.RESCUE_REQUEST_EFFECTIVE_MINUTE * 60;
        var reply = await UiaData._Retry(async () => await server.sk.SRCreateResource(SkConst.SR_TYPE_RESCUE, SkConst.SR_VALUE_OPEN, seconds));
        server.Player.RescueRequest.SetRescueInfo(rescueRequest, reply);
        server.Player.RescueRequestHistory.Add(reply);
        await UiaData._Retry(() => server._SavePlayerData());
        await NaData.Instance.WriteDungeonSaveNoopMark(partyUnitIndex);
    }

    /// <summary>Calls friends and guild members to the player's party, if they have come as far as it has.</summary>
    public async Routine _TellOthers()
    {
        var call = server.Player.RescueRequest;
        var dungeon = server.Player.RescueRequest.GetDungeonDataInfo();
        var friends = SkUtil.CreateOtherPlayerList(await server.sk.SearchForPlayerIgnoreError(
            new(SkConst.SEARCH_KEY_PUBLIC_DATA_CLEAR_DUNGEON_DIFFICULTY, From: call.Difficulty, OnlyFriends: true), shown, PlayerSearchOrder.UPDATED_DESC, 1,
            SkMasterData.Instance.GetConfigInt(SkMasterData.CONFIG_KEYS.RESCUE_REQUEST_PUSH_SEARCH_COUNT_FRIEND)));
        var guild = (await server._GetGuildMembersIgnoreError(shown)).Where(member => member.PublicData.ClearDungeonDifficulty >= call.Difficulty);
        await server._Push([.. friends.Concat(guild).Select(player => player.PlayerId).Distinct()], Words.Of(BRENNIK_PUSH_RESCUE_REQUEST,
        [
            ("playerName", server.Player.PublicData.Name), ("area", call.GetAreaName()), ("floor0", call.DeadFloorIndex),
            ("dungeon0", $"{dungeon.Name}({Words.Of(GroundMapMain.GetDifficultyDisplayInfo(dungeon.Difficulty).MessageId)})"), .. UiaData.TagsOf(call.ExpiredAt),
        ]));
    }

    /// <summary>
    /// Whoever sits in the school and waits hears of it when help has come, and nothing of looks that fail. The message is left for the next look at the party, which tells
    /// who it was.
    /// </summary>
    public void LookForRescuers()
    {
        var call = server.Player.RescueRequest;
        if (!call.IsWait || GroundMain.Instance == null || GameData.GetNow() is var now && now < nextLook) return;
        nextLook = now + lookPause;
        server.sk.GetMessageQueuesIgnoreError(new(SkConst.MQ_LABEL_INTERNAL_MESSAGE), UiaData.MessagesAtOnce).Done(reply =>
        {
            if (!reply.Contains("message_queues")) return;
            if (!reply["message_queues"].Select(row => row["message"]).Any(message =>
                message["kind"].AsString == SkConst.IM_KIND_SUCCEED_RESCUING && message["int_val1"].AsInt == call.RescueId)) return;
            call.Succeed();
            server.ResetLastDataUpdateForHome();
            if (NotificationWindow.IsValid) NotificationWindow.Instance.ShowMessage(Words.Of(BRENNIK_PUSH_RESCUE_SUCCEED));
            GroundMain.TellNews();
        });
    }

    /// <summary>Hears whether somebody has come, and who.</summary>
    public Promise Load() => server._waitUntilUnlock(async () =>
    {
        await server._CheckCommandMessage();
        await UiaData._Retry(_LoadRescuers);
    });

    async Routine _LoadRescuers()
    {
        if (server.Player.RescueRequestHistory is not [var newest, ..]) return;
        Rescuers.Clear();
        if (newest.Workers.Count == 0) return;
        var players = await server._GetOtherPlayerList(newest.GetWorkersPlayerIds());
        Rescuers.SetRecords(await server._CheckGuildConnection(await server._CheckFriendConnection(players)), newest);
    }

    /// <summary>Thanks the first who has saved the party, once.</summary>
    public Promise Thank(int rescueId, int playerId) => server._waitUntilUnlock(async () =>
    {
        if (server.Player.RescueRequestHistory.GetRecord(rescueId)?.Workers is not [{ Succeed: true, IsSent: false } worker, ..] || worker.PlayerId != playerId)
        {
            await server.DialogNotice(BRENNIK_DIALOG_MSG_RESCUE_REWARD_SEND_FAIL, ("msg", ""));
            return;
        }
        var thanks = new SkMessageQueue.CCommandMessage { Kind = SkConst.IM_KIND_RESCUE_REWARD_POINT, IntVal1 = SkProbability.RESCUE_REWARD_POINT };
        await server._ChangeAndSave(() => worker.IsSent = true,
            () => server._SavePlayerDataAndSendMessage([playerId], thanks.Write(), SkConst.MQ_LABEL_INTERNAL_MESSAGE, "", false));
    });

    /// <summary>Fails when the player's request for rescue is no longer open, and brings the player home.</summary>
    public Promise CheckThatItWaits() => server._WithRetry(async () =>
    {
        var call = (await server.sk.SRGetResourcesByIds([server.Player.RescueRequest.RescueId]))["shared_resources"].FirstOrDefault();
        if (call?["value"].AsString == SkConst.SR_VALUE_OPEN) return;
        await server.DialogNotice(call == null ? BRENNIK_DIALOG_MSG_RESCUE_REQUEST_EXPIRED : BRENNIK_DIALOG_MSG_RESCUE_REQUEST_ALREADY_RESCUED, ("msg", ""));
        server.ResetLastDataUpdateForHome();
        GroundMain.SetFrame("menu/SchoolTop", new() { ClearHistory = true });
        throw new OperationCanceledException("The party does not wait any more.");
    });

    public Promise GiveUp() => server.Run(_Return(doGiveup: true, doEscape: false)).AsPromise();

    /// <summary>The party stands up again.</summary>
    /// <param name="isEscape">It comes home with what it has.</param>
    public Promise StandUp(bool isEscape) => server.Run(_Return(doGiveup: false, isEscape)).AsPromise();

    /// <summary>The run screen sees to what comes of it.</summary>
    async Routine _Return(bool doGiveup, bool doEscape)
    {
        int unit = GameData.Instance.GetRescuePartyIndex();
        if (unit < 0)
        {
            await server.DialogNotice(BRENNIK_DIALOG_MSG_NO_MY_RESCUE_CALL, ("msg", $"(st:{server.Player.RescueRequest.State})"));
            throw new OperationCanceledException("No party waits for rescue.");
        }
        await server.AdjustClientTime();
        try
        {
            await server.ChangeAndSave(() =>
            {
                var result = doGiveup ? GameData.Instance.ExitDungeonGiveupRescue(unit) : GameData.Instance.EnterDungeonReborn(unit, doEscape);
                if (result != Const.ResultCode.NoError) throw new KorvoAPIException(KorvoConst.MsgV8.EnterDungeon_Reborn, result, $"party:{unit}:{result}");
                // Who has waited in vain has served some of the time in hospital.
                server.Player.RescueRequest.Cancel(resetHospitalization: !doGiveup);
            });
        }
        catch (KorvoAPIException refusal)
        {
            await server.ToBootstrap(Words.Of(GameData.ReasonOf(refusal.ResultCode)));
            throw;
        }
        server.ResetLastDataUpdateForHome();
        GroundMain.FinishGroundMain();
        GameSceneManager.Instance.ExecuteChangeMainScene(GameSceneManager.MainSceneType.DUNGEON);
    }
}
