using Quorlane.Client.Backend;

namespace Quorlane.Client.PlayerData;

// The player's balances in the server's currencies, and the links with which he can restore his account.
public sealed partial class UiaData
{
    async Routine _LoadVirtualCurrenty() => Player.SetVirtualCurrency(await sk.GetVirtualCurrency());

    /// <summary>Asks the server with which other services the account is linked.</summary>
    public Promise CheckSNSLinkage() => _WithRetry(_CheckSNSLinkage);

    async Routine _CheckSNSLinkage()
    {
        var linkage = Player.SNSLinkage;
        linkage.Facebook = (await sk.GetFacebookLinkageStatus()).As<UiaPlayer.CSNSLinkage.CFacebook>();
        linkage.Twitter = (await sk.GetTwitterLinkageStatus()).As<UiaPlayer.CSNSLinkage.CTwitter>();
        linkage.Line = (await sk.GetLineLinkageStatus()).As<UiaPlayer.CSNSLinkage.CLine>();
    }

    /// <summary>Links the player's account with his account on Facebook, from which he can later restore it.</summary>
    /// <param name="isOverwritable">Whether to replace the link if the Facebook account is already linked with another player.</param>
    /// <returns>0 if the accounts are linked now; otherwise the id of the player who is linked instead.</returns>
    public Promise<int> LinkWithFacebook(bool isOverwritable) => _Link(() => sk.LinkWithFacebookIgnoreErrorFacebookUserIdAlreadyExists(isOverwritable));
    /// <summary>Links the player's account with his account on Twitter, in the same way as <see cref="LinkWithFacebook"/>.</summary>
    public Promise<int> LinkWithTwitter(bool isOverwritable) => _Link(() => sk.LinkWithTwitterIgnoreErrorTwitterUserIdAlreadyExists(isOverwritable));
    /// <summary>Links the player's account with his account on Line, in the same way as <see cref="LinkWithFacebook"/>.</summary>
    public Promise<int> LinkWithLine(bool isOverwritable) => _Link(() => sk.LinkWithLineIgnoreErrorLineMidAleadyExists(isOverwritable));

    public Promise UnlinkFacebook() => _WithRetry(async () => await sk.UnlinkFacebook());
    public Promise UnlinkTwitter() => _WithRetry(async () => await sk.UnlinkTwitter());
    public Promise UnlinkLine() => _WithRetry(async () => await sk.UnlinkLine());

    /// <summary>Moves the account that is linked with Facebook to this device.</summary>
    public Promise CreateBrennikUserFromFacebook() => _WithRetry(() => _TakeOver(sk.CreatePlayerFromFacebook));
    /// <summary>Moves the account that is linked with Twitter to this device.</summary>
    public Promise CreateBrennikUserFromTwitter() => _WithRetry(() => _TakeOver(sk.CreatePlayerFromTwitter));
    /// <summary>Moves the account that is linked with Line to this device.</summary>
    public Promise CreateBrennikUserFromLine() => _WithRetry(() => _TakeOver(sk.CreatePlayerFromLine));

    /// <summary>Returns a new passphrase for moving the account to another device. It works once. Older passphrases become invalid.</summary>
    public Promise<string> GetPassphrase() => _WithRetry(async () => (await sk.GetPassphrase())["passphrase"].AsString ?? "");

    /// <summary>Moves an account to this device. Does not repeat the request, because the server limits the number of attempts.</summary>
    public Promise CreateBrennikUserFromPassphraseWithPlayerId(int playerId, string passphrase) =>
        _waitUntilUnlock(() => _TakeOver(() => sk.CreatePlayerFromPassphraseWithPlayerId(playerId, passphrase)));

    /// <summary>Moves an account to this device. The runs on the old device cannot be moved, so the next start of the game ends them.</summary>
    static async Routine _TakeOver(Func<Promise<SkJsonNode>> call)
    {
        await call();
        RemovePlayerFromSettings();
        Boot.Bootstrap.SaveDungeonResetFlag(true);
    }

    Promise<int> _Link(Func<Promise<SkJsonNode>> link) => _WithRetry(async () =>
    {
        var reply = await link();
        return SkUtil.HasErrorDetail(reply) ? reply["error_detail"]["player_id"].AsInt : 0;
    });
}
