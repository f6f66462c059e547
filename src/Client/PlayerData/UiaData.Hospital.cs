using Quorlane.Client.Backend;
using Quorlane.Client.Native;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;

namespace Quorlane.Client.PlayerData;

// The hospital, where party members stay for a while after a defeat. The game core knows who is there and until when.
public sealed partial class UiaData
{
    /// <summary>Whether a defeat sends the party to hospital. No code changes this value now.</summary>
    [NotAuthored] public bool UseDefeatPenalty { get; set; } = true;

    /// <summary>
    /// Returns when a defeated party may leave hospital, in seconds since 1970; 0 if it need not stay.
    /// Call this only once for each defeat, because a second call can return a later time.
    /// </summary>
    public int TakeLeaveHospitalUnixTime(dg.dungeon.Index dungeonIndex)
    {
        int seconds = TakeHospitalSeconds(dungeonIndex);
        return seconds < 1 ? 0 : (int)SkUtil.ToUnixTime(GameData.GetNow().AddSeconds(seconds));
    }

    /// <summary>Returns how many seconds a defeated party stays in hospital. The first call subtracts the time since its request for rescue expired.</summary>
    int TakeHospitalSeconds(dg.dungeon.Index dungeonIndex)
    {
        int fullStay = SkProbability.HOSPITALIZATION_MINUTE * 60;
        // Look at the last request for rescue. If the party has given up waiting, only the values whose names end in "Hospitalization" are left.
        var request = Player.RescueRequest;
        bool isRequestDeleted = request.IsNone;
        bool doValuesRemain = !request.IsNoneForHospitalization;
        bool isSameDungeon = dungeonIndex != 0 && (uint)dungeonIndex == request.DungeonIndexForHospitalization;
        bool hasPartyWaitedInVain = isRequestDeleted && doValuesRemain && isSameDungeon;
        if (!hasPartyWaitedInVain) return fullStay;

        // The time since the request for rescue expired counts as time in hospital.
        double secondsSinceExpiry = Math.Max(0, (GameData.GetNow() - request.ExpiredAtHospitalization).TotalSeconds);
        // Delete the remaining values of the request for rescue. Otherwise, they would also shorten the next stay in hospital.
        request.Cancel(resetHospitalization: true);
        return Math.Max(0, fullStay - (int)secondsSinceExpiry);
    }

    /// <summary>Lets all characters whose time in hospital is over leave it.</summary>
    public Promise UpdateHospitalizationStatus() => _waitUntilUnlock(async () =>
    {
        // Send any request, because each reply corrects the game's clock. The exact time decides who may leave hospital.
        await _Retry(async () => await sk.GetBrennikUser());
        var recovered = GameData.Instance.GetLeaveHospitalXids();
        if (recovered.Count == 0) return;
        GameData.Instance.RecoveryFromHospitalization(recovered);
        await _Retry(() => _SavePlayerData());
    });

    /// <summary>Lets a character leave hospital.</summary>
    /// <param name="isItemConsume">Whether the player uses up items, so that the character may leave early.</param>
    /// <param name="pay">Takes the items from the player. The argument is the number of characters that leave early, here 1.</param>
    public Promise RecoverCharacterFromHospitalization(int xid0, bool isItemConsume, Action<int>? pay = null) =>
        RecoverCharacterFromHospitalizationMulti(xid0, 0, 0, isItemConsume, pay);

    public Promise RecoverPartyFromHospitalization(int partyIndex, bool isItemConsume) =>
        GameData.Instance.GetPartyUnit(partyIndex)?.GetMemberPartyList(false) is [var first, var second, var third]
            ? RecoverCharacterFromHospitalizationMulti(first.GetUniqueId(), second.GetUniqueId(), third.GetUniqueId(), isItemConsume)
            : Promise.Rejected<int>(new ArgumentException($"There is no party {partyIndex}."));

    public Promise RecoverCharacterFromHospitalizationMulti(int xid0, int xid1, int xid2, bool isItemConsume, Action<int>? pay = null) =>
        RecoverFromHospitalization([xid0, xid1, xid2], isItemConsume, pay);

    /// <summary>Lets characters leave hospital. If isItemConsume is false, only characters whose time in hospital is over may leave.</summary>
    public Promise RecoverFromHospitalization(int[] xids, bool isItemConsume, Action<int>? pay = null) => _waitUntilUnlock(async () =>
    {
        // Send any request, because each reply corrects the game's clock. The exact time decides who may leave hospital.
        await _Retry(async () => await sk.GetBrennikUser());
        int[] inHospital = Array.FindAll(xids, xid => FindPatient(xid) != null);
        int[] leaving = [.. inHospital.Where(xid => isItemConsume || FindPatient(xid)!.IsLeaveHospitalTimeExpired())];
        if (leaving.Length == 0)
        {
            await DialogNotice(inHospital.Length == 0 ? BRENNIK_DIALOG_MSG_NOT_IN_HOSPITAL : BRENNIK_DIALOG_MSG_NOT_EXPIRED_HOSPITALIZATION, ("msg", ""));
            throw new OperationCanceledException("Nobody may leave hospital.");
        }
        try
        {
            await _ChangeAndSave(() =>
            {
                int leavingEarly = leaving.Count(xid => !FindPatient(xid)!.IsLeaveHospitalTimeExpired());
                if (leavingEarly > 0) pay?.Invoke(leavingEarly);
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

    /// <summary>Returns the character with this id if it is in hospital; otherwise null.</summary>
    static PartyStatus? FindPatient(int xid) =>
        xid > 0 && GameData.Instance.GetPartyStatusFromUniqueId(xid) is { } status && status.IsInHospital() ? status : null;
}
