using Quorlane.Client.Backend;
using Quorlane.Client.Backend.Social;

namespace Quorlane.Client.PlayerData;

// The player goes out for somebody else's party. Its player hears of it in the same request that saves.
public sealed partial class UiaData
{
    /// <summary>What the player has earned by the rescue that has just ended.</summary>
    [NotAuthored] public int CacheRescueSuccessPoint { get; set; }

    public async Routine _SaveGameDataJSONtoServerForDungeonEnterRescue(UiaCacheRescueCall.CRescueCall rescueRequest)
    {
        var call = rescueRequest.RescueRequest;
        bool isFirst = await sk.SRGetMessagesIgnoreError(call.RescueId, 0, 1, 1) is var before && !(before.Contains("count") && before["count"].AsInt > 0);
        await _Retry(async () => await sk.SRSendMessageForRescueStart(call.RescueId));
        Player.RescueWorkHistory.Add(rescueRequest);
        await _Retry(() => Tell(rescueRequest.PlayerId, SkConst.IM_KIND_START_RESCUING, call.RescueId, $"{SkUtil.ToUnixTime(call.ExpiredAt)}"));
        if (isFirst) await _PushForRescueStart(rescueRequest.PlayerId);
    }

    /// <param name="rescue">What the game core says of the run that went well.</param>
    async Routine _RescueSuccessAndSave(KorvoRescueResultParameter rescue)
    {
        if (Player.RescueWorkHistory.GetRecord(rescue.signature) is not { } target)
        {
            await _Retry(() => _SavePlayerData());
            return;
        }
        target.Finish(succeed: true);
        GameData.Instance.AddRestructurePoint(rescue.point);
        CacheRescueSuccessPoint = rescue.point;
        await _Retry(() => Tell(target.PlayerId, SkConst.IM_KIND_SUCCEED_RESCUING, target.RescueId, ""));
        // Others may have been faster, or the party may wait no longer. That changes nothing for the player.
        bool isFirst = await _Retry(async () => !SkUtil.HasErrorDetail(await sk.SRSendMessageForRescueSucceed(target.RescueId)));
        if (isFirst && (await _Retry(() => _GetCurrentRescueCallByPlayerId(target.PlayerId)))?.RescueRequest.RescueId == target.RescueId)
            await _PushForRescueSuccess(target.PlayerId);
    }

    Routine Tell(int playerId, string kind, int rescueId, string expiredAt) => _SavePlayerDataAndSendMessage(
        [playerId], new SkMessageQueue.CCommandMessage { Kind = kind, IntVal1 = rescueId }.Write(), SkConst.MQ_LABEL_INTERNAL_MESSAGE, expiredAt, false);
}
