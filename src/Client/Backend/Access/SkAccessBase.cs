using Quorlane.Client.Assets;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Backend.Access;

/// <summary>
/// One call to the server, and what becomes of its reply: all that players see of its errors is decided here. What fails has not happened, and whoever
/// called decides whether to try again.
/// </summary>
public sealed class SkAccessBase
{
    readonly Promise<SkJsonNode?> deferred = new();

    /// <summary>The game goes back to the title when the server has new files.</summary>
    public bool AssetRevisionCheck { get; init; } = true;

    /// <summary>Nobody hears of errors: they resolve with nothing.</summary>
    public bool IgnoreError { get; init; }

    /// <summary>What has no better way out ends at the title.</summary>
    public bool FaitalErrorToBootstrap { get; init; } = true;

    /// <summary>Ignored errors resolve with what the server said.</summary>
    public bool ErrorInfoThroughOnIgnoreError { get; init; }

    /// <summary>These errors are replies like any other: they resolve with "error_code" and "error_detail".</summary>
    public BrennikErrorId[] ToSuccess { get; init; } = [];

    /// <summary>If given, they are so only when a message could not be sent for this reason.</summary>
    public string? ToSuccessReason { get; init; }

    /// <summary>Gives an error the name that fits this call better.</summary>
    public Func<BrennikErrorId, BrennikErrorId>? Rename { get; init; }

    public Promise<SkJsonNode?> Reply => deferred;

    public void Success(string data)
    {
        try
        {
            var node = SkJsonNode.Parse(data);
            TakeTime(node);
            CheckAssets(node);
            deferred.Resolve(node);
        }
        catch (Exception error) when (!deferred.IsSettled) { Fail(error); }
    }

    public void Error(int code, string body)
    {
        var error = new SkError(code, body);
        if (Rename != null) error.SetErrorId(Rename(error.GetErrorId()));
        DebugSystem.Log($"The service refused a request: {error.Message}");
        if (IgnoreError) deferred.Resolve(ErrorInfoThroughOnIgnoreError ? error.ResponseBody : null);
        else Answer(error);
    }

    void Answer(SkError error)
    {
        var facade = UiaData.Instance;
        var id = error.GetErrorId();
        if (id == BrennikErrorId.OLDER_REQUIREMENT_CLIENT_VERSION)
            facade.ToAppDlPage(error).Finally(() =>
            {
                deferred.Reject(error);
                GameSceneManager.Instance.RestartApplication(false);
            });
        else if (id == BrennikErrorId.PLAYER_ACCOUNT_STATUS_IS_SERVER_ACCESS_DENY)
        {
            facade.DialogAccountBan(error);
            deferred.Reject(error);
        }
        else if (ToSuccess.Contains(id) && (ToSuccessReason == null || ToSuccessReason == error.Unsent)) Success(error.ResponseBody.Serialize());
        else if (error.IsNoticeOnly) facade.DialogNotice(error).Finally(() => deferred.Resolve(error.ResponseBody));
        else if (error.IsContinuable || error.IsRetriable || !FaitalErrorToBootstrap) facade.DialogNotice(error).Finally(() => deferred.Reject(error));
        else facade.ToBootstrap(error).Finally(() => deferred.Reject(error));
    }

    /// <summary>A reply came, and makes no sense or does not fit this game any more. The player hears of it here, and whoever called need not tell it again.</summary>
    void Fail(Exception error)
    {
        if (IgnoreError)
        {
            deferred.Resolve(null);
            return;
        }
        var facade = UiaData.Instance;
        var message = error is AssetsChangedException ? MESSAGE_MD_BOOTSTRAP.BRENNIK_DIALOG_MSG_ASSET_CHANGED : MESSAGE_MD_BOOTSTRAP.BRENNIK_DIALOG_MSG_FATAL_ERROR;
        KorvoXStringTag tag = ("msg", error.Message);
        var told = FaitalErrorToBootstrap ? facade.ToBootstrap(message, tag) : facade.DialogNotice(message, tag);
        told.Finally(() => deferred.Reject(new OperationCanceledException("The reply cannot be used.", error)));
    }

    /// <summary>The game goes by the server's clock.</summary>
    static void TakeTime(SkJsonNode node)
    {
        if (!node.Contains(SkConst.BRENNIK_CURRENT_DATE_TIME)) return;
        long device = (long)(Fate.UtcNow - DateTime.UnixEpoch).TotalSeconds;
        int offset = (int)(node[SkConst.BRENNIK_CURRENT_DATE_TIME].AsLong - device);
        // A second more or less comes from whole seconds alone, and time must not step back for it.
        if (Math.Abs(offset - UiaData.Instance.BrennikTimeOffset) > 1) UiaData.Instance.BrennikTimeOffset = offset;
    }

    void CheckAssets(SkJsonNode node)
    {
        if (AssetRevisionCheck && TellsOfNewFiles(node)) throw new AssetsChangedException();
    }

    /// <summary>Whoever could not get the new files plays on with the old ones, and nobody is called out of a dungeon for them.</summary>
    public static bool TellsOfNewFiles(SkJsonNode reply) => SkAssetInfo.Instance.ServerRevision is { Length: > 0 } known && GameData.Current?.dungeon == null
        && reply.Contains(SkConst.BRENNIK_CURRENT_ASSET_REVISION) && reply[SkConst.BRENNIK_CURRENT_ASSET_REVISION].AsString is { Length: > 0 } now && now != known;

    sealed class AssetsChangedException : Exception;
}
