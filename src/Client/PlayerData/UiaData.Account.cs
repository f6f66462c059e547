using Quorlane.Client.Backend;

namespace Quorlane.Client.PlayerData;

// What else belongs to an account, and how it goes to another device.
public sealed partial class UiaData
{
    async Routine _LoadVirtualCurrenty() => Player.SetVirtualCurrency(await sk.GetVirtualCurrency());

    /// <summary>Finds out where the account has been left.</summary>
    public Promise CheckSNSLinkage() => _WithRetry(_CheckSNSLinkage);

    async Routine _CheckSNSLinkage()
    {
        var places = Player.SNSLinkage;
        places.Facebook = (await sk.GetFacebookLinkageStatus()).As<UiaPlayer.CSNSLinkage.CFacebook>();
        places.Twitter = (await sk.GetTwitterLinkageStatus()).As<UiaPlayer.CSNSLinkage.CTwitter>();
        places.Line = (await sk.GetLineLinkageStatus()).As<UiaPlayer.CSNSLinkage.CLine>();
    }

    /// <param name="isOverwritable">Whoever has left an account there loses that place.</param>
    /// <returns>0, or the other player whose place it is. Then nothing has changed.</returns>
    public Promise<int> LinkWithFacebook(bool isOverwritable) => _Link(() => sk.LinkWithFacebookIgnoreErrorFacebookUserIdAlreadyExists(isOverwritable));
    /// <inheritdoc cref="LinkWithFacebook"/>
    public Promise<int> LinkWithTwitter(bool isOverwritable) => _Link(() => sk.LinkWithTwitterIgnoreErrorTwitterUserIdAlreadyExists(isOverwritable));
    /// <inheritdoc cref="LinkWithFacebook"/>
    public Promise<int> LinkWithLine(bool isOverwritable) => _Link(() => sk.LinkWithLineIgnoreErrorLineMidAleadyExists(isOverwritable));

    public Promise UnlinkFacebook() => _WithRetry(async () => await sk.UnlinkFacebook());
    public Promise UnlinkTwitter() => _WithRetry(async () => await sk.UnlinkTwitter());
    public Promise UnlinkLine() => _WithRetry(async () => await sk.UnlinkLine());

    /// <summary>Whoever has left the account there plays here from now on.</summary>
    public Promise CreateBrennikUserFromFacebook() => _WithRetry(() => _TakeOver(sk.CreatePlayerFromFacebook));
    /// <inheritdoc cref="CreateBrennikUserFromFacebook"/>
    public Promise CreateBrennikUserFromTwitter() => _WithRetry(() => _TakeOver(sk.CreatePlayerFromTwitter));
    /// <inheritdoc cref="CreateBrennikUserFromFacebook"/>
    public Promise CreateBrennikUserFromLine() => _WithRetry(() => _TakeOver(sk.CreatePlayerFromLine));

    /// <summary>Makes new words by which the account can go to another device, once. Those before no longer count.</summary>
    public Promise<string> GetPassphrase() => _WithRetry(async () => (await sk.GetPassphrase())["passphrase"].AsString ?? "");

    /// <summary>Tried once, since tries are counted.</summary>
    public Promise CreateBrennikUserFromPassphraseWithPlayerId(int playerId, string passphrase) =>
        _waitUntilUnlock(() => _TakeOver(() => sk.CreatePlayerFromPassphraseWithPlayerId(playerId, passphrase)));

    /// <summary>Runs of the other device do not come along, and the next start leaves them.</summary>
    static async Routine _TakeOver(Func<Promise<SkJsonNode>> call)
    {
        await call();
        ForgetPlayer();
        Boot.Bootstrap.SaveDungeonResetFlag(true);
    }

    Promise<int> _Link(Func<Promise<SkJsonNode>> link) =>
        _WithRetry(async () => await link() is var reply && SkUtil.HasErrorDetail(reply) ? reply["error_detail"]["player_id"].AsInt : 0);
}
