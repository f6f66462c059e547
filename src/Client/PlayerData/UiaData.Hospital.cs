using Quorlane.Client.Backend;
using Quorlane.Client.Native;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;

namespace Quorlane.Client.PlayerData;

// Whoever falls in a dungeon stays in hospital for a while. The game core knows who is there, and until when.
public sealed partial class UiaData
{
    /// <summary>A defeat sends the party to hospital. It does not while the game plays itself.</summary>
    [NotAuthored] public bool UseDefeatPenalty { get; set; } = true;

    /// <summary>When a party that falls now may leave hospital; 0 when it need not go there.</summary>
    public int GetLeaveHospitalUnixTime(dg.dungeon.Index dungeonIndex)
    {
        int seconds = _GetLeaveHospitalizationIntervalSec(dungeonIndex);
        return seconds < 1 ? 0 : (int)SkUtil.ToUnixTime(GameData.GetNow().AddSeconds(seconds));
    }

    /// <summary>Who has waited for rescue in vain has served the time since then, once. Another party may still wait there.</summary>
    int _GetLeaveHospitalizationIntervalSec(dg.dungeon.Index dungeonIndex)
    {
        int all = SkProbability.HOSPITALIZATION_MINUTE * 60;
        var request = Player.RescueRequest;
        if (dungeonIndex == 0 || (uint)dungeonIndex != request.DungeonIndexForHospitalization || request.IsNoneForHospitalization || !request.IsNone) return all;
        double waited = Math.Max(0, (GameData.GetNow() - request.ExpiredAtHospitalization).TotalSeconds);
        request.Cancel(resetHospitalization: true);
        return Math.Max(0, all - (int)waited);
    }

    /// <summary>Lets all go whose time is over.</summary>
    public Promise UpdateHospitalizationStatus() => _waitUntilUnlock(async () =>
    {
        await _Retry(async () => await sk.GetBrennikUser());
        if (GameData.Instance.GetLeaveHospitalXids() is not { Count: > 0 } healthy) return;
        GameData.Instance.RecoveryFromHospitalization(healthy);
        await _Retry(() => _SavePlayerData());
    });

    /// <param name="isItemConsume">The character may leave early, for an item.</param>
    /// <param name="pay">Takes the items. It hears how many would still have to stay, if anybody would.</param>
    public Promise RecoverCharacterFromHospitalization(int xid0, bool isItemConsume, Action<int>? pay = null) =>
        RecoverCharacterFromHospitalizationMulti(xid0, 0, 0, isItemConsume, pay);

    public Promise RecoverPartyFromHospitalization(int partyIndex, bool isItemConsume) =>
        GameData.Instance.GetPartyUnit(partyIndex)?.GetMemberPartyList(false) is [var first, var second, var third]
            ? RecoverCharacterFromHospitalizationMulti(first.GetUniqueId(), second.GetUniqueId(), third.GetUniqueId(), isItemConsume)
            : Promise.Rejected<int>(new ArgumentException($"There is no party {partyIndex}."));

    public Promise RecoverCharacterFromHospitalizationMulti(int xid0, int xid1, int xid2, bool isItemConsume, Action<int>? pay = null) =>
        RecoverFromHospitalization([xid0, xid1, xid2], isItemConsume, pay);

    /// <summary>Without an item only those may leave whose time is over.</summary>
    public Promise RecoverFromHospitalization(int[] xids, bool isItemConsume, Action<int>? pay = null) => _waitUntilUnlock(async () =>
    {
        await _Retry(async () => await sk.GetBrennikUser());
        int[] inHospital = Array.FindAll(xids, xid => _RecoverPartyFromHospitalization_sub1(xid) != null);
        int[] leaving = [.. inHospital.Where(xid => isItemConsume || _RecoverPartyFromHospitalization_sub1(xid)!.IsLeaveHospitalTimeExpired())];
        if (leaving.Length == 0)
        {
            await DialogNotice(inHospital.Length == 0 ? BRENNIK_DIALOG_MSG_NOT_IN_HOSPITAL : BRENNIK_DIALOG_MSG_NOT_EXPIRED_HOSPITALIZATION, ("msg", ""));
            throw new OperationCanceledException("Nobody may leave hospital.");
        }
        try
        {
            await _ChangeAndSave(() =>
            {
                if (leaving.Count(xid => !_RecoverPartyFromHospitalization_sub1(xid)!.IsLeaveHospitalTimeExpired()) is > 0 and var early) pay?.Invoke(early);
                var result = GameData.Instance.RecoveryFromHospitalization([.. leaving]);
                if (result != Const.ResultCode.NoError) throw new KorvoAPIException(KorvoConst.MsgV8.RecoveryFromHospitalization, result, "The hospital keeps them.");
                GameData.Instance.UpdateBookState();
            });
        }
        catch (KorvoAPIException refusal)
        {
            await ToBootstrap(BRENNIK_DIALOG_MSG_FATAL_ERROR, ("msg", $"{refusal.ResultCode}"));
            throw;
        }
    });

    static PartyStatus? _RecoverPartyFromHospitalization_sub1(int xid) =>
        xid > 0 && GameData.Instance.GetPartyStatusFromUniqueId(xid) is { } status && status.IsInHospital() ? status : null;
}
