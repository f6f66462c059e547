/*
 * Keeps one owner account per service name in the links table, and answers requests to show, set,
 * remove or use that link. The public methods only supply the service's name and error code to the
 * shared helpers below them. OwnerAt is the common lookup: status checks compare its result with
 * the current account, while TakeFrom passes it to LinkToThisDevice.
 */
using System.Text.Json.Nodes;

namespace Quorlane.BackendService.Players;

/// <summary>Requests that link an account with a service such as Twitter. No real service is used.</summary>
sealed class Linkages : Area
{
    public object GetFacebookLinkageStatus() => new { facebook_linkage = IsLinked("facebook"), facebook_uid = IsLinked("facebook") ? Player : 0 };
    public object GetTwitterLinkageStatus() => new { twitter_linkage = IsLinked("twitter"), twitter_screen_name = IsLinked("twitter") ? $"{Player}" : "" };
    public object GetLineLinkageStatus() => new { line_linkage = IsLinked("line"), line_display_name = IsLinked("line") ? $"{Player}" : "" };

    public void LinkWithFacebook(bool isOverwritable) => Link("facebook", isOverwritable, "FACEBOOK_USER_ID_ALREADY_EXISTS");
    public void LinkWithTwitter(bool isOverwritable) => Link("twitter", isOverwritable, "TWITTER_USER_ID_ALREADY_EXISTS");
    public void LinkWithLine(bool isOverwritable) => Link("line", isOverwritable, "LINE_MID_ALREADY_EXISTS");

    public void UnlinkFacebook() => Unlink("facebook");
    public void UnlinkTwitter() => Unlink("twitter");
    public void UnlinkLine() => Unlink("line");

    public object CreatePlayerFromFacebook() => TakeFrom("facebook", "GAME_NOT_FACEBOOK_LINKAGE");
    public object CreatePlayerFromTwitter() => TakeFrom("twitter", "GAME_NOT_TWITTER_LINKAGE");
    public object CreatePlayerFromLine() => TakeFrom("line", "GAME_NOT_LINE_LINKAGE");

    int? OwnerAt(string service) => Data.Find<int?>("SELECT player FROM links WHERE place = ?1", service);

    /// <summary>Returns whether the account is linked with a service. False if it has moved to another device.</summary>
    bool IsLinked(string service) => FindPlayer() is { } player && OwnerAt(service) == player;

    /// <summary>
    /// If account 7 holds "twitter" and account 9 links without isOverwritable, the refusal carries
    /// player_id 7. With isOverwritable, the row passes to 9, and IsLinked becomes false for 7.
    /// Linking again to one's own account is not refused.
    /// </summary>
    void Link(string service, bool isOverwritable, string errorIfTaken)
    {
        int player = Player;
        if (!isOverwritable && OwnerAt(service) is { } owner && owner != player)
            throw new RefusedException(errorIfTaken, new JsonObject { ["player_id"] = owner });
        Data.Run("INSERT INTO links VALUES (?1, ?2) ON CONFLICT DO UPDATE SET player = excluded.player", service, player);
    }

    /// <summary>
    /// The condition on player keeps the link when another account has taken over the service; then
    /// nothing is deleted.
    /// </summary>
    void Unlink(string service) => Data.Run("DELETE FROM links WHERE place = ?1 AND player = ?2", service, Player);

    object TakeFrom(string service, string errorIfNotLinked) => LinkToThisDevice(OwnerAt(service) ?? throw new RefusedException(errorIfNotLinked));
}
