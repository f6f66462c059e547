using Quorlane.Client.Assets;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Backend.Access;

/// <summary>Handles the reply to one request, and tells the player about errors.</summary>
public sealed class SkAccessBase
{
    readonly Promise<SkJsonNode?> deferred = new();

    /// <summary>Whether the game returns to the title if the reply shows that the server has new content files.</summary>
    public bool AssetRevisionCheck { get; init; } = true;

    /// <summary>Whether to hide errors from both the player and the caller. After an error, the reply is then null.</summary>
    public bool IgnoreError { get; init; }

    /// <summary>Whether the game returns to the title after an error that makes it impossible to continue.</summary>
    public bool FaitalErrorToBootstrap { get; init; } = true;

    /// <summary>Whether a failed request returns the server's error message instead of null. Only used together with <see cref="IgnoreError"/>.</summary>
    public bool ErrorInfoThroughOnIgnoreError { get; init; }

    /// <summary>The errors that the caller gets as normal replies, with "error_code" and "error_detail".</summary>
    public BrennikErrorId[] ToSuccess { get; init; } = [];

    /// <summary>The reason that an error in <see cref="ToSuccess"/> must have to count as a normal reply; null for any reason.</summary>
    public string? ToSuccessReason { get; init; }

    /// <summary>Replaces the id of an error by another id, whose handling suits this request better; null to keep all ids.</summary>
    public Func<BrennikErrorId, BrennikErrorId>? Rename { get; init; }

    public Promise<SkJsonNode?> Reply => deferred;

    public void Success(string data)
    {
        try
        {
            var node = SkJsonNode.Parse(data);
            AdjustClock(node);
            ThrowIfFilesHaveChanged(node);
            deferred.Resolve(node);
        }
        catch (Exception error) when (!deferred.IsSettled) { HandleUnusableReply(error); }
    }

    public void Error(int code, string body)
    {
        var error = new SkError(code, body);
        if (Rename != null) error.SetErrorId(Rename(error.GetErrorId()));
        DebugSystem.Log($"The service refused a request: {error.Message}");
        if (IgnoreError) deferred.Resolve(ErrorInfoThroughOnIgnoreError ? error.ResponseBody : null);
        else HandleError(error);
    }

    void HandleError(SkError error)
    {
        var facade = UiaData.Instance;
        var id = error.GetErrorId();
        if (id == BrennikErrorId.OLDER_REQUIREMENT_CLIENT_VERSION) OfferNewVersion(error);
        else if (id == BrennikErrorId.PLAYER_ACCOUNT_STATUS_IS_SERVER_ACCESS_DENY)
        {
            facade.DialogAccountBan(error);
            deferred.Reject(error);
        }
        // The caller can list errors that it expects, in ToSuccess. It gets such an error as a normal reply.
        else if (IsExpectedByCaller(error)) Success(error.ResponseBody.Serialize());
        else if (error.IsNoticeOnly) facade.DialogNotice(error).Finally(() => deferred.Resolve(error.ResponseBody));
        else TellAndReject(error);
    }

    /// <summary>Shows where to get the new version of the game, and then returns to the title.</summary>
    void OfferNewVersion(SkError error) => UiaData.Instance.ToAppDlPage(error).Finally(() =>
    {
        deferred.Reject(error);
        // With bDungeonExited: false, a run that is in progress ends before the game returns to the title.
        GameSceneManager.Instance.RestartApplication(bDungeonExited: false);
    });

    /// <summary>Tells the player about an error. If he cannot play on after it, the game returns to the title.</summary>
    void TellAndReject(SkError error)
    {
        bool canPlayOn = error.IsContinuable || error.IsRetriable || !FaitalErrorToBootstrap;
        var notice = canPlayOn ? UiaData.Instance.DialogNotice(error) : UiaData.Instance.ToBootstrap(error);
        notice.Finally(() => deferred.Reject(error));
    }

    bool IsExpectedByCaller(SkError error)
    {
        if (!ToSuccess.Contains(error.GetErrorId())) return false;
        return ToSuccessReason == null || ToSuccessReason == error.ReasonNotSent;
    }

    /// <summary>Tells the player why a reply cannot be used, and rejects the promise. If errors are ignored, resolves the promise with null instead.</summary>
    void HandleUnusableReply(Exception error)
    {
        if (IgnoreError)
        {
            deferred.Resolve(null);
            return;
        }
        var facade = UiaData.Instance;
        var message = error is AssetsChangedException ? MESSAGE_MD_BOOTSTRAP.BRENNIK_DIALOG_MSG_ASSET_CHANGED : MESSAGE_MD_BOOTSTRAP.BRENNIK_DIALOG_MSG_FATAL_ERROR;
        KorvoXStringTag tag = ("msg", error.Message);
        // ToBootstrap shows the message and then returns to the title.
        var notice = FaitalErrorToBootstrap ? facade.ToBootstrap(message, tag) : facade.DialogNotice(message, tag);
        notice.Finally(() => deferred.Reject(new OperationCanceledException("The reply cannot be used.", error)));
    }

    /// <summary>Adjusts the game's clock to the clock of the server.</summary>
    static void AdjustClock(SkJsonNode node)
    {
        if (!node.Contains(SkConst.BRENNIK_CURRENT_DATE_TIME)) return;
        long deviceTime = (long)(Fate.UtcNow - DateTime.UnixEpoch).TotalSeconds;
        int offset = (int)(node[SkConst.BRENNIK_CURRENT_DATE_TIME].AsLong - deviceTime);
        // A difference of one second can come from rounding. Ignore it, because the game's clock could otherwise jump back.
        if (Math.Abs(offset - UiaData.Instance.BrennikTimeOffset) > 1) UiaData.Instance.BrennikTimeOffset = offset;
    }

    void ThrowIfFilesHaveChanged(SkJsonNode node)
    {
        if (AssetRevisionCheck && TellsOfNewFiles(node)) throw new AssetsChangedException();
    }

    /// <summary>Returns whether the server has new content files. False during a run, which must not be interrupted.</summary>
    public static bool TellsOfNewFiles(SkJsonNode reply)
    {
        string revisionAtTitle = SkAssetInfo.Instance.ServerRevision;
        if (revisionAtTitle == "" || GameData.Current?.dungeon != null) return false;
        if (!reply.Contains(SkConst.BRENNIK_CURRENT_ASSET_REVISION)) return false;
        string? revision = reply[SkConst.BRENNIK_CURRENT_ASSET_REVISION].AsString;
        return !string.IsNullOrEmpty(revision) && revision != revisionAtTitle;
    }

    sealed class AssetsChangedException : Exception;
}
