using Quorlane.Client.Backend;
using Quorlane.Client.Backend.Social;
using Quorlane.Client.Native;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;

namespace Quorlane.Client.Hub;

/// <summary>Handles the rescue of the player's own defeated party by other players.</summary>
public sealed class OwnRescue(UiaData server)
{
    /// <summary>The parts of the other players' data that are requested from the server.</summary>
    static readonly string[] neededPlayerData = ["public_data"];
    static readonly TimeSpan checkInterval = TimeSpan.FromMinutes(1);

    internal DateTime nextCheck;

    /// <summary>The players who have come to help the party.</summary>
    public UiaCacheRescueWorker Rescuers { get; } = [];

    /// <summary>Creates a call for rescue, and saves it. If saving fails, only repeats the saving, so that no second call is created.</summary>
    public async Routine _CallAndSave(int partyUnitIndex, KorvoRescueRequestParameter rescueRequest)
    {
        int seconds = SkProbability.RESCUE_REQUEST_EFFECTIVE_MINUTE * 60;
        var reply = await UiaData._Retry(async () => await server.sk.SRCreateResource(SkConst.SR_TYPE_RESCUE, SkConst.SR_VALUE_OPEN, seconds));
        server.Player.RescueRequest.SetRescueInfo(rescueRequest, reply);
        server.Player.RescueRequestHistory.Add(reply);
        await UiaData._Retry(() => server._SavePlayerData());
        // Tell the game core that the party has called for rescue.
        await NaData.Instance.WriteDungeonSaveNoopMark(partyUnitIndex);
    }

    /// <summary>Sends a push notification about the call to those friends and guild members who are far enough in the game to help.</summary>
    public async Routine _TellOthers()
    {
        var call = server.Player.RescueRequest;
        var dungeon = call.GetDungeonDataInfo();
        var friends = await _FindStrongFriends(call.Difficulty);
        var guild = (await server._GetGuildMembersIgnoreError(neededPlayerData)).Where(member => member.PublicData.ClearDungeonDifficulty >= call.Difficulty);
        int[] receivers = [.. friends.Concat(guild).Select(player => player.PlayerId).Distinct()];
        string difficulty = Words.Of(GroundMapMain.GetDifficultyDisplayInfo(dungeon.Difficulty).MessageId);
        // Fill in the placeholders of the text. TagsOf fills in the date and time at which the call expires.
        await server._Push(receivers, Words.Of(BRENNIK_PUSH_RESCUE_REQUEST,
        [
            ("playerName", server.Player.PublicData.Name), ("area", call.GetAreaName()), ("floor0", call.DeadFloorIndex),
            ("dungeon0", $"{dungeon.Name}({difficulty})"), .. UiaData.TagsOf(call.ExpiredAt),
        ]));
    }

    /// <summary>Returns friends who have already cleared a dungeon of this difficulty.</summary>
    async Routine<List<UiaOtherPlayer>> _FindStrongFriends(int difficulty)
    {
        int maxFriends = SkMasterData.Instance.GetConfigInt(SkMasterData.CONFIG_KEYS.RESCUE_REQUEST_PUSH_SEARCH_COUNT_FRIEND);
        var criteria = new PlayerSearchCriteria(SkConst.SEARCH_KEY_PUBLIC_DATA_CLEAR_DUNGEON_DIFFICULTY, From: difficulty, OnlyFriends: true);
        var reply = await server.sk.SearchForPlayerIgnoreError(criteria, neededPlayerData, PlayerSearchOrder.UPDATED_DESC, page: 1, maxFriends);
        return SkUtil.CreateOtherPlayerList(reply);
    }

    /// <summary>
    /// Checks once per minute whether the party has been rescued, and tells the player in the hub.
    /// Leaves the message about the rescue on the server, because <see cref="Load"/> still needs it.
    /// </summary>
    public void CheckForRescue()
    {
        var call = server.Player.RescueRequest;
        if (!call.IsWait || GroundMain.Instance == null) return;
        var now = GameData.GetNow();
        if (now < nextCheck) return;
        nextCheck = now + checkInterval;
        server.sk.GetMessageQueuesIgnoreError(new(SkConst.MQ_LABEL_INTERNAL_MESSAGE), UiaData.MessagesAtOnce).Done(reply =>
        {
            bool isRescued = reply.Contains("message_queues") && reply["message_queues"].Any(row => TellsOfRescue(row["message"]));
            if (isRescued) EndWaitInHub(call);
        });

        bool TellsOfRescue(SkJsonNode message) => message["kind"].AsString == SkConst.IM_KIND_SUCCEED_RESCUING && message["int_val1"].AsInt == call.RescueId;
    }

    void EndWaitInHub(UiaPlayer.CRescueRequest call)
    {
        call.Succeed();
        server.ResetLastDataUpdateForHome();
        if (NotificationWindow.IsValid) NotificationWindow.Instance.ShowMessage(Words.Of(BRENNIK_PUSH_RESCUE_SUCCEED));
        GroundMain.TellNews();
    }

    /// <summary>Asks the server whether players have come to help, and who they are.</summary>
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

    /// <summary>Sends a reward to the player who has rescued the party. This is possible only once.</summary>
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

    /// <summary>Checks that the player's call for rescue is still open. If not, returns to the home screen, and rejects the promise.</summary>
    public Promise CheckThatItWaits() => server._WithRetry(async () =>
    {
        var call = (await server.sk.SRGetResourcesByIds([server.Player.RescueRequest.RescueId]))["shared_resources"].FirstOrDefault();
        if (call?["value"].AsString == SkConst.SR_VALUE_OPEN) return;
        await server.DialogNotice(call == null ? BRENNIK_DIALOG_MSG_RESCUE_REQUEST_EXPIRED : BRENNIK_DIALOG_MSG_RESCUE_REQUEST_ALREADY_RESCUED, ("msg", ""));
        server.ResetLastDataUpdateForHome();
        GroundMain.SetFrame("menu/SchoolTop", new() { ClearHistory = true });
        throw new OperationCanceledException("The party does not wait any more.");
    });

    public Promise GiveUp() => server.Run(_EndWait(AfterWait.GiveUp)).AsPromise();

    /// <summary>Ends the wait of a rescued party.</summary>
    /// <param name="isEscape">Whether the party comes home with its items, instead of continuing the run.</param>
    public Promise StandUp(bool isEscape) => server.Run(_EndWait(isEscape ? AfterWait.GoHomeWithItems : AfterWait.ContinueRun)).AsPromise();

    /// <summary>What a party does when it stops waiting for rescue. Without a rescue, it can only give up.</summary>
    enum AfterWait { GiveUp, ContinueRun, GoHomeWithItems }

    /// <summary>Ends the wait for rescue and opens the dungeon, where the run continues or ends.</summary>
    async Routine _EndWait(AfterWait nextStep)
    {
        int unit = GameData.Instance.GetRescuePartyIndex();
        if (unit < 0)
        {
            await server.DialogNotice(BRENNIK_DIALOG_MSG_NO_MY_RESCUE_CALL, ("msg", $"(st:{server.Player.RescueRequest.State})"));
            throw new OperationCanceledException("No party waits for rescue.");
        }
        await server.AdjustClientTime();
        try { await server.ChangeAndSave(() => EndWaitInCore(unit, nextStep)); }
        catch (KorvoAPIException refusal)
        {
            await server.ToBootstrap(Words.Of(GameData.ReasonOf(refusal.ResultCode)));
            throw;
        }
        server.ResetLastDataUpdateForHome();
        GroundMain.FinishGroundMain();
        // Open the dungeon even if the party gives up or goes home, because a run can only end there.
        GameSceneManager.Instance.ExecuteChangeMainScene(GameSceneManager.MainSceneType.DUNGEON);
    }

    /// <summary>Ends the run in a defeat, or lets the rescued party continue it or escape with its items.</summary>
    void EndWaitInCore(int unit, AfterWait nextStep)
    {
        bool givesUp = nextStep == AfterWait.GiveUp;
        bool goesHome = nextStep == AfterWait.GoHomeWithItems;
        // EnterDungeonReborn lets a rescued party continue its run or, if goesHome is true, leave with its items.
        var result = givesUp ? GameData.Instance.ExitDungeonGiveupRescue(unit) : GameData.Instance.EnterDungeonReborn(unit, goesHome);
        if (result != Const.ResultCode.NoError) throw new KorvoAPIException(KorvoConst.MsgV8.EnterDungeon_Reborn, result, $"party:{unit}:{result}");
        // Delete the call for rescue. If the party gives up, keep the values for the hospital, because it has to go there.
        server.Player.RescueRequest.Cancel(resetHospitalization: !givesUp);
    }
}
