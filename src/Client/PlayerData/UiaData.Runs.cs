using Quorlane.Client.Backend;
using Quorlane.Client.Hub;
using Quorlane.Client.Native;
using static Quorlane.Records.Const;

namespace Quorlane.Client.PlayerData;

// Saves the player's data when a party enters a dungeon, and when it leaves.
public sealed partial class UiaData
{
    /// <summary>The player whose character helped in the last run; null without a helper, or while the run goes on.</summary>
    [NotAuthored] public UiaOtherPlayer? CacheDungeonResultGuest { get; private set; }

    /// <summary>Sends a party into a dungeon, and saves this together with its price in stamina. Either both succeed, or neither.</summary>
    /// <param name="go">Begins the run in the game core.</param>
    /// <param name="rescueRequest">The request for rescue that the run answers; null for other runs.</param>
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

    /// <summary>Replaces the player's data by the last save on the server, if a run has ended without a result.</summary>
    public Promise LoadPlayerDataForDungeonExit() => _WithRetry(async () =>
    {
        var player = (await sk.GetPlayerDataAll())["player"];
        await NaData.Instance.WriteGameDataJSONString(player.AsIDictionary);
        Player.SetPlayer(player);
    });

    /// <summary>Saves the results of a run, which the game core must have ended, and informs the other players involved.</summary>
    /// <param name="korvoRes">The game core's result code for the end of the run; null if it was not asked.</param>
    /// <param name="rescueRequest">How the party was defeated, if other players are asked for rescue; otherwise null.</param>
    /// <param name="rescueResult">The result of a rescue of another player's party.</param>
    /// <param name="hospitalizationUnixTime">When the party may leave hospital, in seconds since 1970; 0 if it is not there.</param>
    /// <param name="isEmargency">Whether an error ended the run, so that there is no result.</param>
    public Promise SaveGameDataJSONtoServerForDungeonExit(int? korvoRes, DungeonResultCode resultCode, KorvoRescueRequestParameter? rescueRequest,
        KorvoRescueResultParameter? rescueResult, KorvoDungeonResultViewParameter resultView, int hospitalizationUnixTime, bool isEmargency)
    {
        var dungeon = (dg.dungeon.Index)resultView.dungeonIndex;
        if (isEmargency)
        {
            // Delete the request for rescue if no party is waiting for rescue now. The run that failed may have been that of the waiting party.
            if (GameData.Instance.GetRescuePartyIndex() < 0) Player.RescueRequest.Cancel(resetHospitalization: true);
            return _WithRetry(() => _SavePlayerData());
        }
        bool hasGameCoreEndedRun = korvoRes is 0;
        if (!hasGameCoreEndedRun) return ToBootstrap(MESSAGE_MD_BOOTSTRAP.BRENNIK_DIALOG_MSG_FATAL_ERROR, ("msg", $"{korvoRes}"));
        RescueWork.Earned = 0;
        GameData.Instance.UpdateBookState();
        Player.PublicData.LastLoginDate = GameData.GetNow();
        bool isOver = resultCode is not (DungeonResultCode.None or DungeonResultCode.Suspend or DungeonResultCode.Request or DungeonResultCode.FileError);
        CacheDungeonResultGuest = isOver ? Player.DungeonGuest.GetLastUsedGuest(dg.dungeon.DataInfo.NormalizeDungeonIndex(dungeon)) : null;
        // Decide whether the player discovers a hidden area. After the save, the game shares this area with his friends.
        FriendDungeons.LookAfterRun(resultCode);
        // Index 0 contains the player's level before the run, and index 1 the level after it.
        bool hasLevelUp = resultView.enableFlag != 0 && resultView.userLevel[0] != resultView.userLevel[1];
        if (hasLevelUp) _LevelUpForDungeonExit(resultView);
        return _waitUntilUnlock(async () =>
        {
            bool isInHospital = hospitalizationUnixTime > 0;
            // "signature" is the id of the request for rescue that this run has answered.
            bool hasRescuedOtherParty = !isInHospital && rescueResult is { signature: >= 0 };
            // Save the results of the run. If the run needs a rescue or has ended one, tell the server in the same request.
            if (rescueRequest != null) await _RescueRequestAndSave(resultView.unitIndex, rescueRequest);
            else if (hasRescuedOtherParty) await RescueWork._FinishAndSave(rescueResult!);
            else await _Retry(() => _SavePlayerData());
            if (hasLevelUp) await _Retry(() => FriendRoom._Grow(resultView.userFriendCount[1]));
            // The results of the run are saved now. Get the rewards for missions that only the server can give, such as jewels.
            await MissionPrizes._Settle();
            await _Retry(() => _SavePlayerData());
            if (rescueRequest != null) await _PushForRescueRequest();
            // Send support points to the helper's player only if the run is over. A run can be suspended several times before.
            if (isOver && SkUtil.GetGuestId(resultView) is > 0 and var helper)
            {
                // Load the player who has lent the helper, unless he is cached. The cache only has the helper of the last party in this dungeon.
                if (CacheDungeonResultGuest?.PlayerId != helper)
                {
                    var players = await _Retry(() => _GetOtherPlayerList([helper]));
                    CacheDungeonResultGuest = players.FirstOrDefault();
                }
                await _SendGuestWorkerPoint(resultView);
            }
            if (FriendDungeons.LastFind is { } find) await _FriendDungeonShare(find);
        });
    }

    /// <summary>Raises the player's maximum stamina after a level-up.</summary>
    void _LevelUpForDungeonExit(KorvoDungeonResultViewParameter resultView)
    {
        Player.Stamina.SetStaminaForLevelUp(resultView.userStamina[1]);
        SendLogPlayerLvUp(resultView.userLevel[0], resultView.userLevel[1], resultView.userExperience[0], resultView.userExperience[1]);
    }

    /// <summary>Returns the player whose character helped in the last run, and whether the two players are friends now.</summary>
    public Promise<UiaOtherPlayer> GetPlayerDataForDungeonResult(int targetId) => _WithRetry(async () =>
    {
        var guest = CacheDungeonResultGuest;
        if (guest == null || !guest.IsValid || guest.PlayerId != targetId)
        {
            await DialogNotice(new SkError(BrennikErrorId.PLAYER_ID_NOT_FOUND));
            throw new OperationCanceledException("Nobody helped who is known.");
        }
        await _CheckFriendConnection([guest]);
        return guest;
    });
}
