/*
 * Builds the requests that create, query and link a player's account, and hands each to Ask, which
 * returns a promise of the reply. A method whose own name differs from the request name passes the
 * request name explicitly, so several methods can share one request and differ only in how they
 * treat errors. The access argument selects that treatment, and calls without it keep the default
 * checks. Parameter names become the member names of the argument object, so renaming a parameter
 * changes the JSON that the service gets.
 */
using static Quorlane.Client.Backend.BrennikErrorId;

namespace Quorlane.Client.Backend;

// Requests for the player's account, and for its transfer to another device.
public abstract partial class SkIF
{
    /// <summary>Requests the player's status. Returns to the title if the server has new content files, or after a fatal error.</summary>
    public Promise<SkJsonNode> GetBrennikUser() => Ask(request: "GetPlayerStatus");
    public Promise<SkJsonNode> GetBrennikUserIgnoreError() => Ask(access: QuietNoChecks, request: "GetPlayerStatus");
    /// <summary>
    /// Spells out its access options: a maintenance error counts as success, so the caller must
    /// look for it in the reply. Both checks that GetBrennikUser makes are off, so neither new
    /// content files nor a fatal error leads back to the title.
    /// </summary>
    public Promise<SkJsonNode> GetBrennikUserIgnoreErrorApplicationUnderMaintenance() =>
        Ask(access: new() { AssetRevisionCheck = false, FaitalErrorToBootstrap = false, ToSuccess = [APPLICATION_UNDER_MAINTENANCE] }, request: "GetPlayerStatus");
    /// <summary>
    /// The request is named "CreatePlayer", not after this method.
    /// </summary>
    public Promise<SkJsonNode> RegistBrennik() => Ask(access: NoChecks, request: "CreatePlayer");
    public Promise<SkJsonNode> RegistBrennikIgnoreErrorApplicationUnderMaintenance() =>
        Ask(access: AcceptNoChecks(APPLICATION_UNDER_MAINTENANCE), request: "CreatePlayer");
    public Promise<SkJsonNode> CreatePlayerFromFacebook() => Ask(access: NoChecks);
    public Promise<SkJsonNode> CreatePlayerFromFacebookToken(string accessToken) => Ask(new { accessToken }, NoChecks);
    /// <summary>
    /// SkError counts INVALID_PASSPHRASE, EXPIRED_PASSPHRASE and TRANSFER_LIMIT_EXCEEDED as
    /// continuable, so the game does not repeat the request by itself. This matters because the
    /// server counts wrong passphrases.
    /// </summary>
    public Promise<SkJsonNode> CreatePlayerFromPassphraseWithPlayerId(int originalPlayerId, string passphrase) =>
        Ask(new { originalPlayerId, passphrase }, NoChecks);
    public Promise<SkJsonNode> CreatePlayerFromTwitter() => Ask(access: NoChecks);
    public Promise<SkJsonNode> CreatePlayerFromLine() => Ask(access: NoChecks);
    public Promise<SkJsonNode> ClearDeviceLoginData() => Ask();

    public Promise<SkJsonNode> GetPassphrase() => Ask(access: NoChecks);

    public Promise<SkJsonNode> GetFacebookLinkageStatus() => Ask(access: NoChecks);
    public Promise<SkJsonNode> GetFacebookLinkageStatusIgnoreError() => Ask(access: QuietNoChecks, request: "GetFacebookLinkageStatus");
    public Promise<SkJsonNode> LinkWithFacebook(bool isOverwritable) => Ask(new { isOverwritable }, NoChecks);
    /// <summary>
    /// Accepts the one error for an account that is already linked elsewhere. SkError has this
    /// error in none of its sets, so with plain LinkWithFacebook it is neither retriable nor
    /// continuable.
    /// </summary>
    public Promise<SkJsonNode> LinkWithFacebookIgnoreErrorFacebookUserIdAlreadyExists(bool isOverwritable) =>
        Ask(new { isOverwritable }, AcceptNoChecks(FACEBOOK_USER_ID_ALREADY_EXISTS), request: "LinkWithFacebook");
    /// <summary>
    /// Has the same request name as the overload without a token, so only the additional member
    /// "accessToken" distinguishes the two requests.
    /// </summary>
    public Promise<SkJsonNode> LinkWithFacebook(string accessToken, bool isOverwritable) => Ask(new { accessToken, isOverwritable }, NoChecks);
    public Promise<SkJsonNode> UnlinkFacebook() => Ask(access: NoChecks);
    public Promise<SkJsonNode> ClearFacebookCallback() => Ask(access: NoChecks);

    public Promise<SkJsonNode> GetTwitterLinkageStatus() => Ask(access: NoChecks);
    public Promise<SkJsonNode> GetTwitterLinkageStatusIgnoreError() => Ask(access: QuietNoChecks, request: "GetTwitterLinkageStatus");
    public Promise<SkJsonNode> LinkWithTwitter(bool isOverwritable) => Ask(new { isOverwritable }, NoChecks);
    public Promise<SkJsonNode> LinkWithTwitterIgnoreErrorTwitterUserIdAlreadyExists(bool isOverwritable) =>
        Ask(new { isOverwritable }, AcceptNoChecks(TWITTER_USER_ID_ALREADY_EXISTS), request: "LinkWithTwitter");
    public Promise<SkJsonNode> UnlinkTwitter() => Ask(access: NoChecks);
    public Promise<SkJsonNode> ClearTwitterCallback() => Ask(access: NoChecks);

    public Promise<SkJsonNode> GetLineLinkageStatus() => Ask(access: NoChecks);
    public Promise<SkJsonNode> GetLineLinkageStatusIgnoreError() => Ask(access: QuietNoChecks, request: "GetLineLinkageStatus");
    public Promise<SkJsonNode> LinkWithLine(bool isOverwritable) => Ask(new { isOverwritable }, NoChecks);
    public Promise<SkJsonNode> LinkWithLineIgnoreErrorLineMidAleadyExists(bool isOverwritable) =>
        Ask(new { isOverwritable }, AcceptNoChecks(LINE_MID_ALREADY_EXISTS), request: "LinkWithLine");
    public Promise<SkJsonNode> UnlinkLine() => Ask(access: NoChecks);
    public Promise<SkJsonNode> ClearLineCallback() => Ask(access: NoChecks);

    /// <summary>
    /// Renames ILLEGAL_ARGUMENT to INVALID_BIRTHDAY for this request only, and leaves other errors
    /// as they are. SkError lists INVALID_BIRTHDAY as continuable but not ILLEGAL_ARGUMENT, so
    /// without the new name a rejected date would not let the player continue.
    /// </summary>
    public Promise<SkJsonNode> SetBirthday(int year, int month) =>
        Ask(new { year, month }, new() { Rename = id => id == ILLEGAL_ARGUMENT ? INVALID_BIRTHDAY : id });
    public Promise<SkJsonNode> GetAgeZone() => Ask();
    /// <summary>
    /// For callers that expect a player without a birthday. BIRTHDAY_NOT_REGISTERED is in none of
    /// the sets of SkError, so GetAgeZone would not treat it as continuable.
    /// </summary>
    public Promise<SkJsonNode> GetAgeZoneIgnoreNotRegisteredError() => Ask(access: Accept(BIRTHDAY_NOT_REGISTERED), request: "GetAgeZone");
}
