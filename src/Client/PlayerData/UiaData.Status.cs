using Quorlane.Client.Assets;
using Quorlane.Client.Backend;
using Quorlane.Client.Backend.Access;
using Quorlane.Client.Boot;
using Quorlane.Client.Hub;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;

namespace Quorlane.Client.PlayerData;

// Who plays here, and whether they may.
public sealed partial class UiaData
{
    const int IsNew = 0, HasMoved = 2;

    /// <summary>The opened data that the player was last found in.</summary>
    Task<string>? foundIn;

    /// <summary>Another device has taken over whoever played here, and nobody has begun anew.</summary>
    public bool HasMovedAway { get; private set; }

    /// <summary>How many answers to the player's questions have not been read.</summary>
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

    /// <summary>Sets the game's clock by the server's.</summary>
    public Promise AdjustClientTime() => _WithRetry(async () => await sk.GetBrennikUser());

    public Promise GetMasterData() => _WithRetry(_GetMasterData);

    /// <summary>While the game was put away, the player may have changed the system's settings and its clock.</summary>
    public void OnApplicationResumed()
    {
        CheckOSPushStatus();
        bool isHub = GroundMain.Instance.IsAlive();
        if (IsLocked || !isHub && GameData.Current?.dungeon == null) return;
        if (isHub) _LockForResume();
        var answered = sk.GetBrennikUserIgnoreError();
        if (isHub) answered.Finally(_UnlockForResume);
        // New files are told now, with a last save. Else whatever the player does next would happen, and its reply be lost.
        answered.Done(user =>
        {
            if (SkAccessBase.TellsOfNewFiles(user)) _WithRetry(() => _SavePlayerData(), async () => await sk.GetBrennikUser()).Catch(_ => { });
        });
    }

    /// <summary>Begins the record of whoever plays here, who becomes known with it.</summary>
    async Routine _GetBrennikUser()
    {
        var user = await sk.GetBrennikUserIgnoreErrorApplicationUnderMaintenance();
        await _StopForMaintenance(user);
        int status = user["is_created"].AsInt;
        HasMovedAway = status == HasMoved;
        if (HasMovedAway)
        {
            if (await DialogConfirm(BRENNIK_DIALOG_MSG_ALREADY_PLAYER_DATA_TRANSFERRED) != 0) throw new OperationCanceledException("The player plays on another device now.");
            ForgetPlayer();
            HasMovedAway = false;
            status = IsNew;
        }
        if (status == IsNew)
        {
            user = await sk.RegistBrennikIgnoreErrorApplicationUnderMaintenance();
            await _StopForMaintenance(user);
        }
        Player = new(user["player_id"].AsInt);
        foundIn = SkData.Opened;
        PlayLog = new(Player);
        // The record knows nothing yet of what only a visit at home asks for.
        ResetLastDataUpdateForHome();
        if (status != IsNew)
        {
            _LoggingReengage($"{Player.PlayerId}");
            return;
        }
        _LoggingFirstInstall($"{Player.PlayerId}");
        await sk.SetFriendsLimit(1);
    }

    async Routine _StopForMaintenance(SkJsonNode reply)
    {
        if (reply.Contains(SkConst.BRENNIK_CURRENT_ASSET_REVISION)) SkAssetInfo.Instance.ServerRevision = reply[SkConst.BRENNIK_CURRENT_ASSET_REVISION].AsString ?? "";
        if (!SkUtil.HasErrorDetail(reply)) return;
        string notice = $"{Words.Of(BRENNIK_TITLE_MAINTENANCE)}\n{reply["error_detail"]["description"].AsString}";
        await (IsBootstrap ? BootstrapCautionDialog.Open(BootstrapCautionDialog.Option.NOTICE, notice) : _Dialog(notice));
        throw new OperationCanceledException("The server rests.");
    }

    /// <summary>Fetches the server's tables if they are newer than those at hand.</summary>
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
