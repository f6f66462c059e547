using Quorlane.Client.Boot;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Accounts;

/// <summary>
/// Links the player's account with one of three other services, or takes an account over from one of them. The player has a few seconds to cancel first.
/// Starts when the component is enabled. At the end the title's component disables itself, and the one in the hub is destroyed.
/// </summary>
public sealed class SNSDataLinkage : Component
{
    /// <summary>The answers of the dialogs in which the player chooses a service. The answers 2 to 4 are the three services.</summary>
    const int Nothing = 0, Explanation = 1, FirstPlace = 2, Passphrase = 5;

    static readonly Place[] places =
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

    sealed record Place(MESSAGE_MD_BOOTSTRAP Caption, Func<bool> IsLinked, Func<Promise<int>> Link, Func<Promise> Unlink, Func<Promise> TakeOver)
    {
        public KorvoXStringTag Name => ("snsName", Words.Of(Caption));
    }

    static UiaData Server => UiaData.Instance;

    /// <summary>Whether the title screen is open. There the player can take another account over. Everywhere else he can link his own.</summary>
    static bool IsTitle => BootstrapBase.Instance is Bootstrap { TitlePanel.Active: true };

    /// <summary>Opens the dialog in which a player in the hub links the account.</summary>
    public static void Open() => new SceneObject(nameof(SNSDataLinkage)).Add<SNSDataLinkage>();

    protected override void OnEnable() => Run(Lead());

    async Routine Lead()
    {
        bool isTitle = IsTitle;
        while (true)
        {
            await Server.CheckSNSLinkage().Settled();
            int choice = await (isTitle ? ChooseSource() : ChoosePlace());
            if (choice == Nothing) break;
            if (choice == Explanation) await Explain();
            else if (choice == Passphrase) await (isTitle ? TakeByPassphrase() : TellPassphrase());
            else if (isTitle) await TakeFrom(places[choice - FirstPlace]);
            else await LeaveOrFetch(places[choice - FirstPlace]);
        }
        if (BootstrapBase.Instance == null) Object.Destroy();
        else Object.Active = false;
    }

    static Promise<int> ChooseSource() => BootstrapSNSDataLinkagePlatformSelectDialog.Open(
        Words.Of(BRENNIK_BUTTON_CAPTION_LINKAGE_UNLINK, places[0].Name), Words.Of(BRENNIK_BUTTON_CAPTION_LINKAGE_UNLINK, places[1].Name),
        Words.Of(BRENNIK_BUTTON_CAPTION_LINKAGE_UNLINK, places[2].Name));

    static Promise<int> ChoosePlace() => SNSDataLinkagePlatformSelectDialog.Open([.. places.Select(place =>
        place.IsLinked() ? Words.Of(BRENNIK_BUTTON_CAPTION_LINKAGE_LINK, place.Name) : Words.Of(BRENNIK_LINKAGE__BUTTON_PREPARATION, place.Name))]);

    static Promise<int> Explain() => BootstrapBase.Instance != null
        ? BootstrapCautionDialog.Open(BootstrapCautionDialog.Option.NOTICE, Words.Of(BRENNIK_LINKAGE_CAUTION))
        : CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(BRENNIK_LINKAGE_CAUTION));

    async Routine LeaveOrFetch(Place place)
    {
        if (place.IsLinked())
        {
            if (await Server.DialogConfirm(BRENNIK_DIALOG_MSG_LINKAGE_UNLINK_CONFIRM, place.Name) == 0) await place.Unlink().Settled();
            return;
        }
        if (await Server.DialogConfirm(BRENNIK_DIALOG_MSG_LINKAGE_LINK_CONFIRM, place.Name) != 0
            || await CommonDialogLinkageWait.Open(Words.Of(BRENNIK_DIALOG_MSG_LINKAGE_RETURN_WAIT, place.Name)) != 0) return;
        var link = place.Link();
        await link.Settled();
        if (!link.IsResolved || link.Value == 0) return;
        var owner = Server.GetPlayerDataForDataLinkage(link.Value);
        await owner.Settled();
        string name = owner.IsResolved && owner.Value?.PlayerName is { Length: > 0 } known ? known : Words.Of(BRENNIK_DEFAULT_PLAYER_NAME);
        await Server.DialogNotice(OTHER_TOP_GAME_SETTING__DIALOG_LINKAGE_NG, place.Name, ("playerName", name));
    }

    static async Routine TakeFrom(Place place)
    {
        if (await Server.DialogConfirm(BRENNIK_DIALOG_MSG_LINKAGE_TAKE_CONFIRM, place.Name) == 0)
            await Take(place.TakeOver, Words.Of(BRENNIK_DIALOG_MSG_LINKAGE_RETURN_WAIT, place.Name));
    }

    /// <summary>Creates a passphrase for the account. Shows the player's number and the passphrase as one text, which the player can copy.</summary>
    static async Routine TellPassphrase()
    {
        var made = Server.GetPassphrase();
        await made.Settled();
        if (!made.IsResolved) return;
        string all = $"{Server.Player.PlayerId}-{made.Value}";
        var copies = CommonDialog.Option.CONFIRM_YES_NO;
        copies.ButtonOk = Words.Of(BUTTON_COPY);
        copies.ButtonCancel = Words.Of(BUTTON_CLOSE);
        if (await CommonDialog.Open(copies, Words.Of(LINKAGE_PASSPHRASE__DIALOG, ("passphrase", all))) == 0) Clipboard.Text = all;
    }

    static async Routine TakeByPassphrase()
    {
        const int NumberLength = 9, MaxLetters = 40;
        var asks = BootstrapCommonDialog.Option.CONFIRM_YES_NO;
        asks.Mode = BootstrapCommonDialog.Mode.INPUT;
        asks.ButtonOk = Words.Of(BUTTON_DECIDE);
        asks.ButtonCancel = Words.Of(BUTTON_BACK);
        asks.InputTextLimit = MaxLetters;
        if (await BootstrapCommonDialog.Open(asks, Words.Of(LINKAGE_PASSPHRASE__DIALOG_INPUT)) != 0) return;
        string letters = string.Concat(Words.Narrow(asks.InputText).Where(char.IsAsciiLetterOrDigit));
        if (letters.Length <= NumberLength || !int.TryParse(letters[..NumberLength], out int player)) await Server.DialogNotice(BRENNIK_DIALOG_MSG_INVALID_PASSPHRASE);
        else await Take(() => Server.CreateBrennikUserFromPassphraseWithPlayerId(player, letters[NumberLength..]), Words.Of(LINKAGE_PASSPHRASE__DIALOG_WAIT));
    }

    /// <summary>
    /// Takes an account over after a few seconds, unless the player cancels, and restarts the game with it. If the server refuses, the player has already
    /// been told why.
    /// </summary>
    static async Routine Take(Func<Promise> takeOver, string wait)
    {
        if (await BootstrapLinkageWaitDialog.Open(wait) != 0)
        {
            await Server.DialogNotice(BRENNIK_DIALOG_MSG_LINKAGE_ERROR);
            return;
        }
        var taken = takeOver();
        await taken.Settled();
        if (!taken.IsResolved) return;
        await Server.DialogNotice(BRENNIK_DIALOG_MSG_LINKAGE_COMPLETE);
        GameSceneManager.Instance.RestartApplication(false);
        await Wait.For(() => false);
    }
}
