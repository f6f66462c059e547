using Quorlane.Client.Boot;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Accounts;

/// <summary>Links the player's account with another service, or takes an account over from there.</summary>
public sealed class SNSDataLinkage : Component
{
    // The answers of the dialogs in which the player chooses a service.
    const int Close = 0, Explanation = 1, Passphrase = 5;
    /// <summary>The number that the dialog returns for the first of the three services; 3 and 4 stand for the other two.</summary>
    const int FirstService = 2;

    static readonly Service[] services =
    [
        new(BRENNIK_LINKAGE_SNS_NAME_FACEBOOK, () => Server.Player.SNSLinkage.Facebook.Linkage,
            () => Server.LinkWithFacebook(false), () => Server.UnlinkFacebook(), () => Server.CreateBrennikUserFromFacebook()),
        new(BRENNIK_LINKAGE_SNS_NAME_TWITTER, () => Server.Player.SNSLinkage.Twitter.Linkage,
            () => Server.LinkWithTwitter(false), () => Server.UnlinkTwitter(), () => Server.CreateBrennikUserFromTwitter()),
        new(BRENNIK_LINKAGE_SNS_NAME_LINE, () => Server.Player.SNSLinkage.Line.Linkage,
            () => Server.LinkWithLine(false), () => Server.UnlinkLine(), () => Server.CreateBrennikUserFromLine()),
    ];

    /// <summary>The player who owns an account.</summary>
    public sealed record LinkagePlayer(int PlayerId, string PlayerName);

    sealed record Service(MESSAGE_MD_BOOTSTRAP Caption, Func<bool> IsLinked, Func<Promise<int>> Link, Func<Promise> Unlink, Func<Promise> TakeOver)
    {
        public KorvoXStringTag Name => ("snsName", Words.Of(Caption));
    }

    static UiaData Server => UiaData.Instance;

    /// <summary>Whether the title screen is open. Only there, the player can take an account over.</summary>
    static bool IsTitle => BootstrapBase.Instance is Bootstrap { TitlePanel.Active: true };

    /// <summary>Opens the dialog in which a player in the hub links the account.</summary>
    public static void Open() => new SceneObject(nameof(SNSDataLinkage)).Add<SNSDataLinkage>();

    protected override void OnEnable() => Run(OfferChoices());

    async Routine OfferChoices()
    {
        // On the title screen, the player takes an account over from a service. In the hub, he links his account with a service.
        bool takesOver = IsTitle;
        while (true)
        {
            // Ask the server which services are linked now, because each choice can change this.
            await Server.CheckSNSLinkage().Settled();
            int choice = await (takesOver ? ChooseServiceToTakeFrom() : ChooseServiceToLink());
            if (choice == Close) break;
            if (choice == Explanation) await Explain();
            else if (choice == Passphrase) await (takesOver ? TakeOverByPassphrase() : ShowPassphrase());
            else
            {
                // All other choices are services. Their numbers have the order of the array.
                var service = services[choice - FirstService];
                await (takesOver ? TakeOverFrom(service) : LinkOrUnlink(service));
            }
        }
        // The hub creates this component anew each time, so destroy it there. The title screen uses it again.
        bool isInHub = BootstrapBase.Instance == null;
        if (isInHub) Object.Destroy();
        else Object.Active = false;
    }

    static Promise<int> ChooseServiceToTakeFrom() => BootstrapSNSDataLinkagePlatformSelectDialog.Open(
        Words.Of(BRENNIK_BUTTON_CAPTION_LINKAGE_UNLINK, services[0].Name), Words.Of(BRENNIK_BUTTON_CAPTION_LINKAGE_UNLINK, services[1].Name),
        Words.Of(BRENNIK_BUTTON_CAPTION_LINKAGE_UNLINK, services[2].Name));

    static Promise<int> ChooseServiceToLink() => SNSDataLinkagePlatformSelectDialog.Open([.. services.Select(service =>
        service.IsLinked() ? Words.Of(BRENNIK_BUTTON_CAPTION_LINKAGE_LINK, service.Name) : Words.Of(BRENNIK_LINKAGE__BUTTON_PREPARATION, service.Name))]);

    static Promise<int> Explain() => BootstrapBase.Instance != null
        ? BootstrapCautionDialog.Open(BootstrapCautionDialog.Option.NOTICE, Words.Of(BRENNIK_LINKAGE_CAUTION))
        : CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(BRENNIK_LINKAGE_CAUTION));

    static Routine LinkOrUnlink(Service service) => service.IsLinked() ? Unlink(service) : Link(service);

    static async Routine Unlink(Service service)
    {
        bool agrees = await Server.DialogConfirm(BRENNIK_DIALOG_MSG_LINKAGE_UNLINK_CONFIRM, service.Name) == 0;
        if (agrees) await service.Unlink().Settled();
    }

    static async Routine Link(Service service)
    {
        bool agrees = await Server.DialogConfirm(BRENNIK_DIALOG_MSG_LINKAGE_LINK_CONFIRM, service.Name) == 0;
        if (!agrees) return;
        // Wait a few seconds before the account is linked, so that the player can still cancel.
        bool isCancelled = await CommonDialogLinkageWait.Open(Words.Of(BRENNIK_DIALOG_MSG_LINKAGE_RETURN_WAIT, service.Name)) != 0;
        if (isCancelled) return;
        var link = service.Link();
        await link.Settled();
        bool hasFailed = !link.IsResolved;
        if (hasFailed) return;
        // The result is 0 on success. If the service is already linked with another player's account, it is the id of that player.
        int otherPlayerId = link.Value;
        if (otherPlayerId != 0) await TellWhoIsLinked(service, otherPlayerId);
    }

    /// <summary>Tells the player that the service is already linked with another player's account.</summary>
    static async Routine TellWhoIsLinked(Service service, int otherPlayerId)
    {
        var owner = Server.GetPlayerDataForDataLinkage(otherPlayerId);
        await owner.Settled();
        string? name = owner.IsResolved ? owner.Value?.PlayerName : null;
        if (string.IsNullOrEmpty(name)) name = Words.Of(BRENNIK_DEFAULT_PLAYER_NAME);
        await Server.DialogNotice(OTHER_TOP_GAME_SETTING__DIALOG_LINKAGE_NG, service.Name, ("playerName", name));
    }

    static async Routine TakeOverFrom(Service service)
    {
        if (await Server.DialogConfirm(BRENNIK_DIALOG_MSG_LINKAGE_TAKE_CONFIRM, service.Name) == 0)
            await TakeOver(service.TakeOver, Words.Of(BRENNIK_DIALOG_MSG_LINKAGE_RETURN_WAIT, service.Name));
    }

    /// <summary>Creates a passphrase for the account. Shows the player's ID and the passphrase as one text, which the player can copy.</summary>
    static async Routine ShowPassphrase()
    {
        var passphrase = Server.GetPassphrase();
        await passphrase.Settled();
        if (!passphrase.IsResolved) return;
        string numberAndPassphrase = $"{Server.Player.PlayerId}-{passphrase.Value}";
        var option = CommonDialog.Option.CONFIRM_YES_NO;
        option.ButtonOk = Words.Of(BUTTON_COPY);
        option.ButtonCancel = Words.Of(BUTTON_CLOSE);
        bool copies = await CommonDialog.Open(option, Words.Of(LINKAGE_PASSPHRASE__DIALOG, ("passphrase", numberAndPassphrase))) == 0;
        if (copies) Clipboard.Text = numberAndPassphrase;
    }

    static async Routine TakeOverByPassphrase()
    {
        const int LengthOfId = 9;
        if (await AskForPassphrase() is not { } input) return;
        // The text begins with the player's ID, and the passphrase follows.
        string letters = string.Concat(Words.ToHalfWidth(input).Where(char.IsAsciiLetterOrDigit));
        if (letters.Length <= LengthOfId || !int.TryParse(letters[..LengthOfId], out int playerId))
        {
            await Server.DialogNotice(BRENNIK_DIALOG_MSG_INVALID_PASSPHRASE);
            return;
        }
        string passphrase = letters[LengthOfId..];
        await TakeOver(() => Server.CreateBrennikUserFromPassphraseWithPlayerId(playerId, passphrase), Words.Of(LINKAGE_PASSPHRASE__DIALOG_WAIT));
    }

    /// <summary>Returns the text that the player enters; null if he cancels.</summary>
    static async Routine<string?> AskForPassphrase()
    {
        const int MaxLetters = 40;
        var option = BootstrapCommonDialog.Option.CONFIRM_YES_NO;
        option.Mode = BootstrapCommonDialog.Mode.INPUT;
        option.ButtonOk = Words.Of(BUTTON_DECIDE);
        option.ButtonCancel = Words.Of(BUTTON_BACK);
        option.InputTextLimit = MaxLetters;
        bool agrees = await BootstrapCommonDialog.Open(option, Words.Of(LINKAGE_PASSPHRASE__DIALOG_INPUT)) == 0;
        return agrees ? option.InputText : null;
    }

    /// <summary>Takes an account over after a few seconds, unless the player cancels, and restarts the game with it.</summary>
    static async Routine TakeOver(Func<Promise> requestAccount, string waitingText)
    {
        bool isCancelled = await BootstrapLinkageWaitDialog.Open(waitingText) != 0;
        if (isCancelled)
        {
            // Tell the player that he keeps his present account, because he has cancelled the takeover.
            await Server.DialogNotice(BRENNIK_DIALOG_MSG_LINKAGE_ERROR);
            return;
        }
        var takeover = requestAccount();
        await takeover.Settled();
        if (!takeover.IsResolved) return;
        await Server.DialogNotice(BRENNIK_DIALOG_MSG_LINKAGE_COMPLETE);
        GameSceneManager.Instance.RestartApplication(bDungeonExited: false);
        // Never return to the caller. The restart ends this code.
        await Wait.For(() => false);
    }
}
