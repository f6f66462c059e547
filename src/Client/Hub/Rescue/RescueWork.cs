using Quorlane.Client.Backend;
using Quorlane.Client.Backend.Social;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;

namespace Quorlane.Client.Hub;

/// <summary>The player goes out for somebody else's party. Its player hears of it in the same request that saves.</summary>
public sealed class RescueWork(UiaData server)
{
    /// <summary>What the player has earned by the rescue that has just ended.</summary>
    [NotAuthored] public int Earned { get; set; }

    public async Routine _BeginAndSave(UiaCacheRescueCall.CRescueCall rescueRequest)
    {
        var call = rescueRequest.RescueRequest;
        bool isFirst = await server.sk.SRGetMessagesIgnoreError(call.RescueId, 0, 1, 1) is var before && !(before.Contains("count") && before["count"].AsInt > 0);
        await UiaData._Retry(async () => await server.sk.SRSendMessageForRescueStart(call.RescueId));
        server.Player.RescueWorkHistory.Add(rescueRequest);
        await UiaData._Retry(() => Tell(rescueRequest.PlayerId, SkConst.IM_KIND_START_RESCUING, call.RescueId, $"{SkUtil.ToUnixTime(call.ExpiredAt)}"));
        if (isFirst) await server._Push([rescueRequest.PlayerId], Words.Of(BRENNIK_PUSH_RESCUE_WORK_START, ("playerName", server.Player.PublicData.Name)));
    }

    /// <param name="rescue">What the game core says of the run that went well.</param>
    public async Routine _FinishAndSave(KorvoRescueResultParameter rescue)
    {
        if (server.Player.RescueWorkHistory.GetRecord(rescue.signature) is not { } target)
        {
            await UiaData._Retry(() => server._SavePlayerData());
            return;
        }
        target.Finish(succeed: true);
        GameData.Instance.AddRestructurePoint(rescue.point);
        Earned = rescue.point;
        await UiaData._Retry(() => Tell(target.PlayerId, SkConst.IM_KIND_SUCCEED_RESCUING, target.RescueId, ""));
        // Others may have been faster, or the party may wait no longer. That changes nothing for the player.
        bool isFirst = await UiaData._Retry(async () => !SkUtil.HasErrorDetail(await server.sk.SRSendMessageForRescueSucceed(target.RescueId)));
        if (isFirst && (await UiaData._Retry(() => server.RescueCalls._FindOf(target.PlayerId)))?.RescueRequest.RescueId == target.RescueId)
            await server._Push([target.PlayerId], Words.Of(BRENNIK_PUSH_RESCUE_SUCCEED));
    }

    Routine Tell(int playerId, string kind, int rescueId, string expiredAt) => server._SavePlayerDataAndSendMessage(
        [playerId], new SkMessageQueue.CCommandMessage { Kind = kind, IntVal1 = rescueId }.Write(), SkConst.MQ_LABEL_INTERNAL_MESSAGE, expiredAt, false);
}
