using Quorlane.Client.Assets;
using Quorlane.Client.Backend;
using Quorlane.Client.Backend.Access;
using Quorlane.Client.Boot;
using Quorlane.Client.Hub;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;

namespace Quorlane.Client.PlayerData;

// Who plays on this device, and whether the player can play now.
public sealed partial class UiaData
{
    // The server's values for the state of an account.
    const int NoAccountYet = 0, MovedToOtherDevice = 2;

    /// <summary>The data file that was open when the server last identified the player. After a change of the file, he must be identified again.</summary>
    Task<string>? dataFileOfPlayer;

    /// <summary>Whether the player's account was moved to another device, and no new player has started here since.</summary>
    public bool HasMovedAway { get; private set; }

    /// <summary>How many replies to the player's inquiries are unread.</summary>
    [NotAuthored] public int InquiryCount { get; private set; }

    public Promise CheckPlayerStatusForTitle() => _waitUntilUnlock(async () =>
    {
        await _GetBrennikUser();
        await _GetMasterDataIgnoreError();
        await _GetInquiryResponsesNumberUnseen();
    });

    public Promise CheckPlayerStatusForBootstrap(bool checkSnsDataLinkage) => _waitUntilUnlock(async () =>
    {
        await _GetBrennikUser();
        await _GetMasterData();
        if (checkSnsDataLinkage) await _CheckSNSLinkage();
        await _LoadEnquete();
    });

    /// <summary>Synchronizes the game's clock with the server. Any reply does this, so a small request is enough.</summary>
    public Promise AdjustClientTime() => _WithRetry(async () => await sk.GetBrennikUser());

    public Promise GetMasterData() => _WithRetry(_GetMasterData);

    /// <summary>Called when the player returns from another program, in which he may have changed settings of the device.</summary>
    public void OnApplicationResumed()
    {
        CheckOSPushStatus();
        bool isHub = GroundMain.Instance.IsAlive();
        bool isInGame = isHub || GameData.Current?.dungeon != null;
        if (IsLocked || !isInGame) return;
        if (isHub) _LockForResume();
        // Send any request, because each reply corrects the game's clock. The player may have changed the time of the device.
        var answered = sk.GetBrennikUserIgnoreError();
        if (isHub) answered.Finally(_UnlockForResume);
        answered.Done(user =>
        {
            if (SkAccessBase.TellsOfNewFiles(user)) SaveAndStartUpdate();
        });
    }

    /// <summary>Saves the player's data, and then starts to update the files of the game. Errors are ignored.</summary>
    void SaveAndStartUpdate()
    {
        _WithRetry(() => _SavePlayerData(), StartUpdate).Catch(_ => { });

        // Sends any request to the server. The reply starts the update, because the server has new files.
        async Routine StartUpdate() => await sk.GetBrennikUser();
    }

    /// <summary>Asks the server who plays on this device, and registers a new player if necessary.</summary>
    async Routine _GetBrennikUser()
    {
        var user = await sk.GetBrennikUserIgnoreErrorApplicationUnderMaintenance();
        await _StopIfUnderMaintenance(user);
        int accountState = user["is_created"].AsInt;
        HasMovedAway = accountState == MovedToOtherDevice;
        if (HasMovedAway)
        {
            await _LeaveMovedAccount();
            accountState = NoAccountYet;
        }
        bool isNewPlayer = accountState == NoAccountYet;
        if (isNewPlayer)
        {
            user = await sk.RegistBrennikIgnoreErrorApplicationUnderMaintenance();
            await _StopIfUnderMaintenance(user);
        }
        Player = new(user["player_id"].AsInt);
        // Remember for which data file the player was identified, because the game can open another file later.
        dataFileOfPlayer = SkData.Opened;
        PlayLog = new(Player);
        // Make the next visit to the home screen ask the server for all data, because the new record is still empty.
        ResetLastDataUpdateForHome();
        if (isNewPlayer) await _BeginAccount();
        // Log that the player has returned to the game.
        else _LoggingReengage($"{Player.PlayerId}");
    }

    /// <summary>Asks the player to start anew, because his account is on another device now.</summary>
    async Routine _LeaveMovedAccount()
    {
        bool agrees = await DialogConfirm(BRENNIK_DIALOG_MSG_ALREADY_PLAYER_DATA_TRANSFERRED) == YesButton;
        if (!agrees) throw new OperationCanceledException("The player plays on another device now.");
        RemovePlayerFromSettings();
        HasMovedAway = false;
    }

    async Routine _BeginAccount()
    {
        _LoggingFirstInstall($"{Player.PlayerId}");
        // Begin with room for one friend. _AdjustFriendLimit later raises the limit to what the player's level allows.
        await sk.SetFriendsLimit(1);
    }

    async Routine _StopIfUnderMaintenance(SkJsonNode reply)
    {
        if (reply.Contains(SkConst.BRENNIK_CURRENT_ASSET_REVISION)) SkAssetInfo.Instance.ServerRevision = reply[SkConst.BRENNIK_CURRENT_ASSET_REVISION].AsString ?? "";
        bool isUnderMaintenance = SkUtil.HasErrorDetail(reply);
        if (!isUnderMaintenance) return;
        string notice = $"{Words.Of(BRENNIK_TITLE_MAINTENANCE)}\n{reply["error_detail"]["description"].AsString}";
        await (IsBootstrap ? BootstrapCautionDialog.Open(BootstrapCautionDialog.Option.NOTICE, notice) : _Dialog(notice));
        throw new OperationCanceledException("The server rests.");
    }

    /// <summary>Loads the data tables from the server, if they are newer than the tables on this device.</summary>
    public async Routine _GetMasterData()
    {
        var newest = await sk.GetMasterRevision();
        if (SkMasterData.Instance.Revision < newest[SkConst.BRENNIK_CURRENT_MASTER_REVISION].AsInt) SkMasterData.Instance.Store(await sk.GetMasterData());
    }

    async Routine _GetMasterDataIgnoreError()
    {
        var tables = await sk.GetMasterDataIgnoreError();
        if (tables.Contains("master")) SkMasterData.Instance.Store(tables);
    }

    async Routine _GetInquiryResponsesNumberUnseen()
    {
        var reply = await sk.GetInquiryResponsesNumberIgnoreError("UNSEEN NOT DELETED");
        if (!SkUtil.HasErrorDetail(reply) && reply.Contains("num_replies")) InquiryCount = reply["num_replies"].AsInt;
    }
}
