using Quorlane.Client.Backend;
using Quorlane.Client.Backend.Social;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;

namespace Quorlane.Client.Hub;

/// <summary>
/// Handles a run in which the player rescues the party of another player. The other player gets messages about the start and the success of the rescue.
/// </summary>
public sealed class RescueWork(UiaData server)
{
    const int Nobody = 0;

    /// <summary>The points that the player has earned with the last rescue.</summary>
    [NotAuthored] public int Earned { get; set; }

    public async Routine _BeginAndSave(UiaCacheRescueCall.CRescueCall rescueRequest)
    {
        var call = rescueRequest.RescueRequest;
        // Find out whether another player has already started to help. Each helper leaves a message at the call for rescue, so it is enough to load one message
        // per page (ipp).
        var earlierMessages = await server.sk.SRGetMessagesIgnoreError(call.RescueId, searchOrder: 0, page: 1, ipp: 1);
        bool hasHelper = earlierMessages.Contains("count") && earlierMessages["count"].AsInt > 0;
        await UiaData._Retry(async () => await server.sk.SRSendMessageForRescueStart(call.RescueId));
        server.Player.RescueWorkHistory.Add(rescueRequest);
        // Tell the game of the player who has called for rescue that a helper is coming.
        await UiaData._Retry(() => SendMessage(rescueRequest.PlayerId, SkConst.IM_KIND_START_RESCUING, call.RescueId, $"{SkUtil.ToUnixTime(call.ExpiredAt)}"));
        // If this is the first helper, also send a push notification to the player who has called for rescue.
        if (!hasHelper) await server._Push([rescueRequest.PlayerId], Words.Of(BRENNIK_PUSH_RESCUE_WORK_START, ("playerName", server.Player.PublicData.Name)));
    }

    /// <param name="rescue">The result of the successful run, from the game core.</param>
    public async Routine _FinishAndSave(KorvoRescueResultParameter rescue)
    {
        GameData.Instance.AddRestructurePoint(rescue.point);
        Earned = rescue.point;
        int rescueId = rescue.signature;
        var ownRecord = server.Player.RescueWorkHistory.GetRecord(rescueId);
        ownRecord?.Finish(succeed: true);
        int caller = ownRecord?.PlayerId ?? await UiaData._Retry(() => _CallerOf(rescueId));
        if (caller == Nobody)
        {
            await UiaData._Retry(() => server._SavePlayerData());
            return;
        }
        await UiaData._Retry(() => SendMessage(caller, SkConst.IM_KIND_SUCCEED_RESCUING, rescueId, ""));
        // Tell the server that the party is rescued. This request only succeeds for the first helper, and only while the party still waits. Otherwise the
        // player keeps the reward, but no push notification is sent.
        bool isFirst = await UiaData._Retry(async () => !SkUtil.HasErrorDetail(await server.sk.SRSendMessageForRescueSucceed(rescueId)));
        if (!isFirst) return;
        var openCall = await UiaData._Retry(() => server.RescueCalls._FindCallOfPlayer(caller));
        // In the meantime, the caller may have withdrawn this call or sent a new one. Then do not notify the caller.
        bool isStillWaiting = openCall?.RescueRequest.RescueId == rescueId;
        if (isStillWaiting) await server._Push([caller], Words.Of(BRENNIK_PUSH_RESCUE_SUCCEED));
    }

    /// <summary>
    /// Returns the id of the player who has sent a call; 0 if the call does not exist. Asks the server, because the history of the player's own rescues is
    /// short and may no longer contain the call.
    /// </summary>
    async Routine<int> _CallerOf(int rescueId) => (await server.sk.SRGetResourcesByIds([rescueId]))["shared_resources"].FirstOrDefault()?["player_id"].AsInt ?? Nobody;

    Routine SendMessage(int playerId, string kind, int rescueId, string expiredAt) => server._SavePlayerDataAndSendMessage(
        [playerId], new SkMessageQueue.CCommandMessage { Kind = kind, IntVal1 = rescueId }.Write(), SkConst.MQ_LABEL_INTERNAL_MESSAGE, expiredAt, false);
}
