using Quorlane.Client.Assets;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Backend.Access;

/// <summary>
/// Handles the reply to one request, and tells the player about errors. The server changes nothing when a request fails. The caller decides whether to send the
/// request again.
/// </summary>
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

    /// <summary>The errors that the caller handles itself. The caller gets them as normal replies, which contain "error_code" and "error_detail".</summary>
    public BrennikErrorId[] ToSuccess { get; init; } = [];

    /// <summary>
    /// The only reason with which an error in <see cref="ToSuccess"/> counts as a normal reply. The server sends it with the error. Null to accept any reason.
    /// </summary>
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
        if (id == BrennikErrorId.OLDER_REQUIREMENT_CLIENT_VERSION)
        {
            facade.ToAppDlPage(error).Finally(() =>
            {
                deferred.Reject(error);
                // Return to the title. If a run is in progress, it ends first.
                GameSceneManager.Instance.RestartApplication(bDungeonExited: false);
            });
            return;
        }
        if (id == BrennikErrorId.PLAYER_ACCOUNT_STATUS_IS_SERVER_ACCESS_DENY)
        {
            facade.DialogAccountBan(error);
            deferred.Reject(error);
            return;
        }
        if (IsNormalReply(error))
        {
            // The caller handles this error itself, so pass it on like a normal reply.
            Success(error.ResponseBody.Serialize());
            return;
        }
        if (error.IsNoticeOnly)
        {
            facade.DialogNotice(error).Finally(() => deferred.Resolve(error.ResponseBody));
            return;
        }
        // The player can play on after errors that are continuable or retriable. After all others, the game returns to the title, unless the request has set
        // FaitalErrorToBootstrap to false.
        bool canPlayOn = error.IsContinuable || error.IsRetriable || !FaitalErrorToBootstrap;
        var notice = canPlayOn ? facade.DialogNotice(error) : facade.ToBootstrap(error);
        notice.Finally(() => deferred.Reject(error));
    }

    bool IsNormalReply(SkError error)
    {
        if (!ToSuccess.Contains(error.GetErrorId())) return false;
        return ToSuccessReason == null || ToSuccessReason == error.ReasonNotSent;
    }

    /// <summary>
    /// Called when a reply is invalid, or when the server has new content files. Tells the player, and then rejects the promise. If the request ignores errors,
    /// its promise gets null instead, and the player is told nothing.
    /// </summary>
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

    /// <summary>
    /// Returns whether the server has received new content files since the game was at the title. Returns false during a run, because a run must not be
    /// interrupted. Also returns false if the title has already offered these files, because the player may have been unable to download them.
    /// </summary>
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
