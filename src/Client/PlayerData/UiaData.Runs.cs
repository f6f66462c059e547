using Quorlane.Client.Backend;
using Quorlane.Client.Hub;
using Quorlane.Client.Native;
using static Quorlane.Records.Const;

namespace Quorlane.Client.PlayerData;

// What is kept when a party goes into a dungeon, and when it comes out again.
public sealed partial class UiaData
{
    /// <summary>Who helped in the last run, for the result; none after a run that was put off.</summary>
    [NotAuthored] public UiaOtherPlayer? CacheDungeonResultGuest { get; private set; }

    /// <summary>A party goes, which is paid for and known to the server, or has never gone. Nothing is paid twice, however often the save is tried.</summary>
    /// <param name="go">Begins the run in the game core.</param>
    /// <param name="rescueRequest">The call that the run answers; its player hears of it.</param>
    public Promise SaveGameDataJSONtoServerForDungeonEnter(Action go, int staminaCost, UiaOtherPlayer? helper,
        UiaCacheRescueCall.CRescueCall? rescueRequest) => _waitUntilUnlock(async () =>
    {
        await _Retry(GuildSeason._Check);
        await _Retry(GuildPoints._Claim);
        await _ChangeAndSave(() =>
        {
            go();
            Player.Stamina.ReduceStamina(staminaCost);
            if (helper is { IsNPC: false }) Player.DungeonGuest.AddHistory(helper.PlayerId);
            CacheHelper.Clear();
        }, () => rescueRequest != null ? RescueWork._BeginAndSave(rescueRequest) : _SavePlayerData());
    }).Finally(ResetLastDataUpdateForHome);

    /// <summary>Everything is as the server last knew it. Only for runs that ended without a result: all others have gains to lose.</summary>
    public Promise LoadPlayerDataForDungeonExit() => _WithRetry(async () =>
    {
        var player = (await sk.GetPlayerDataAll())["player"];
        await NaData.Instance.WriteGameDataJSONString(player.AsIDictionary);
        Player.SetPlayer(player);
    });

    /// <summary>The game core has taken what came of the run into the player's data. This keeps it, and tells other players what concerns them.</summary>
    /// <param name="korvoRes">What the game core answered to the end of the run; none when it was not told.</param>
    /// <param name="rescueRequest">How the party fell, when others are to come for it.</param>
    /// <param name="rescueResult">How the rescue of another player's party went.</param>
    /// <param name="hospitalizationUnixTime">When the party may leave hospital; 0 when it is not there.</param>
    /// <param name="isEmargency">The run ended without a result.</param>
    public Promise SaveGameDataJSONtoServerForDungeonExit(int? korvoRes, DungeonResultCode resultCode, KorvoRescueRequestParameter? rescueRequest,
        KorvoRescueResultParameter? rescueResult, KorvoDungeonResultViewParameter resultView, int hospitalizationUnixTime, bool isEmargency)
    {
        var dungeon = (dg.dungeon.Index)resultView.dungeonIndex;
        if (isEmargency)
        {
            // Other runs may have ended with it, and whoever waited for help there is at home, too.
            if (GameData.Instance.GetRescuePartyIndex() < 0) Player.RescueRequest.Cancel(resetHospitalization: true);
            return _WithRetry(() => _SavePlayerData());
        }
        if (korvoRes is not 0) return ToBootstrap(MESSAGE_MD_BOOTSTRAP.BRENNIK_DIALOG_MSG_FATAL_ERROR, ("msg", $"{korvoRes}"));
        RescueWork.Earned = 0;
        GameData.Instance.UpdateBookState();
        Player.PublicData.LastLoginDate = GameData.GetNow();
        bool isOver = resultCode is not (DungeonResultCode.None or DungeonResultCode.Suspend or DungeonResultCode.Request or DungeonResultCode.FileError);
        CacheDungeonResultGuest = isOver ? Player.DungeonGuest.GetLastUsedGuest(dg.dungeon.DataInfo.NormalizeDungeonIndex(dungeon)) : null;
        FriendDungeons.LookAfterRun(resultCode);
        bool isHigher = resultView.enableFlag != 0 && resultView.userLevel[0] != resultView.userLevel[1];
        if (isHigher) _LevelUpForDungeonExit(resultView);
        return _waitUntilUnlock(async () =>
        {
            // First what the run has brought, in one save, and then whatever only the server can give.
            if (rescueRequest != null) await _RescueRequestAndSave(resultView.unitIndex, rescueRequest);
            else if (hospitalizationUnixTime < 1 && rescueResult is { signature: >= 0 }) await RescueWork._FinishAndSave(rescueResult);
            else await _Retry(() => _SavePlayerData());
            if (isHigher) await _Retry(() => FriendRoom._Grow(resultView.userFriendCount[1]));
            await MissionPrizes._Settle();
            await _Retry(() => _SavePlayerData());
            if (rescueRequest != null) await _PushForRescueRequest();
            // Whoever helped is thanked once for a run, however often it is put off.
            if (isOver && SkUtil.GetGuestId(resultView) is > 0 and var helper)
            {
                // Another party may have taken somebody else to the same dungeon since.
                if (CacheDungeonResultGuest?.PlayerId != helper) CacheDungeonResultGuest = (await _Retry(() => _GetOtherPlayerList([helper]))).FirstOrDefault();
                await _SendGuestWorkerPoint(resultView);
            }
            if (FriendDungeons.LastFind is { } find) await _FriendDungeonShare(find);
        });
    }

    /// <summary>A higher rank brings more stamina.</summary>
    void _LevelUpForDungeonExit(KorvoDungeonResultViewParameter resultView)
    {
        Player.Stamina.SetStaminaForLevelUp(resultView.userStamina[1]);
        SendLogPlayerLvUp(resultView.userLevel[0], resultView.userLevel[1], resultView.userExperience[0], resultView.userExperience[1]);
    }

    /// <summary>Who helped, as that player is now.</summary>
    public Promise<UiaOtherPlayer> GetPlayerDataForDungeonResult(int targetId) => _WithRetry(async () =>
    {
        if (CacheDungeonResultGuest is not { IsValid: true } guest || guest.PlayerId != targetId)
        {
            await DialogNotice(new SkError(BrennikErrorId.PLAYER_ID_NOT_FOUND));
            throw new OperationCanceledException("Nobody helped who is known.");
        }
        await _CheckFriendConnection([guest]);
        return guest;
    });
}
