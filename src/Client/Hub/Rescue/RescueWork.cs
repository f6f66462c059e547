using Quorlane.Client.Backend;
using Quorlane.Client.Backend.Social;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;

namespace Quorlane.Client.Hub;

/// <summary>Handles a run in which the player rescues the party of another player, and tells that player about it.</summary>
public sealed class RescueWork(UiaData server)
{
    const int Nobody = 0;

    /// <summary>The points that the player has earned with the last rescue.</summary>
    [NotAuthored] public int Earned { get; set; }

    public async Routine _BeginAndSave(UiaCacheRescueCall.CRescueCall rescueRequest)
    {
        var call = rescueRequest.RescueRequest;
        // Find out whether another player already helps. Each helper leaves a message, and a single one (ipp: 1) is enough to know.
        var earlierMessages = await server.sk.SRGetMessagesIgnoreError(call.RescueId, searchOrder: 0, page: 1, ipp: 1);
        bool hasHelper = earlierMessages.Contains("count") && earlierMessages["count"].AsInt > 0;
        await UiaData._Retry(async () => await server.sk.SRSendMessageForRescueStart(call.RescueId));
        server.Player.RescueWorkHistory.Add(rescueRequest);
        string expiryTime = $"{SkUtil.ToUnixTime(call.ExpiredAt)}";
        await UiaData._Retry(() => SaveAndSendMessage(rescueRequest.PlayerId, SkConst.IM_KIND_START_RESCUING, call.RescueId, expiryTime));
        // Only the first helper is worth a push notification.
        if (!hasHelper) await server._Push([rescueRequest.PlayerId], Words.Of(BRENNIK_PUSH_RESCUE_WORK_START, ("playerName", server.Player.PublicData.Name)));
    }

    /// <param name="rescue">The result of the successful run, from the game core.</param>
    public async Routine _FinishAndSave(KorvoRescueResultParameter rescue)
    {
        // "Restructure points" are the player's reward for helping others.
        GameData.Instance.AddRestructurePoint(rescue.point);
        Earned = rescue.point;
        int rescueId = rescue.signature;
        var ownRecord = server.Player.RescueWorkHistory.GetRecord(rescueId);
        ownRecord?.Finish(succeed: true);
        int caller = ownRecord?.PlayerId ?? await UiaData._Retry(() => _AskForCaller(rescueId));
        if (caller == Nobody)
        {
            await UiaData._Retry(() => server._SavePlayerData());
            return;
        }
        // Save the game, and send a message to the caller's game. The server is told separately, because it closes the call for rescue.
        await UiaData._Retry(() => SaveAndSendMessage(caller, SkConst.IM_KIND_SUCCEED_RESCUING, rescueId, ""));
        await _ReportRescueToServer(caller, rescueId);
    }

    /// <summary>Tells the server that this player has rescued the caller's party. Notifies the caller if no other player was faster.</summary>
    async Routine _ReportRescueToServer(int caller, int rescueId)
    {
        // This request only succeeds for the first helper, and only while the party still waits.
        bool isFirst = await UiaData._Retry(async () => !SkUtil.HasErrorDetail(await server.sk.SRSendMessageForRescueSucceed(rescueId)));
        if (!isFirst) return;
        var openCall = await UiaData._Retry(() => server.RescueCalls._FindCallOfPlayer(caller));
        // In the meantime, the caller may have withdrawn this call or sent a new one.
        bool isStillWaiting = openCall?.RescueRequest.RescueId == rescueId;
        if (isStillWaiting) await server._Push([caller], Words.Of(BRENNIK_PUSH_RESCUE_SUCCEED));
    }

    /// <summary>Asks the server which player has sent a call for rescue. Returns 0 if the server does not know the call any more.</summary>
    async Routine<int> _AskForCaller(int rescueId)
    {
        var calls = (await server.sk.SRGetResourcesByIds([rescueId]))["shared_resources"];
        return calls.FirstOrDefault()?["player_id"].AsInt ?? Nobody;
    }

    Routine SaveAndSendMessage(int playerId, string kind, int rescueId, string expiredAt) => server._SavePlayerDataAndSendMessage(
        [playerId], new SkMessageQueue.CCommandMessage { Kind = kind, IntVal1 = rescueId }.Write(), SkConst.MQ_LABEL_INTERNAL_MESSAGE, expiredAt, false);
}
