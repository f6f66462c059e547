using Quorlane.Client.Boot;

namespace Quorlane.Client.Features.Accounts;

/// <summary>Reminds the player to link the account with another service, from which he can get the account back later.</summary>
public sealed class DialogTakeOverInfo : BootstrapDialog
{
    public const int TakeOver = 0, Later = 1, Closed = 2;

    public Label titleCaption_ { get; set; } = null!;
    public Label mainText_ { get; set; } = null!;

    protected override int BackAnswer => Closed;

    public static Promise<int> Open() =>
        Open<DialogTakeOverInfo>("DataInheritanceDialog", dialog =>
            ShowMessage(Words.Of(MESSAGE_MD_COMMON.HOME_TOP__DIALOG_BACKUP_INDUCTION), dialog.titleCaption_, dialog.mainText_));

    /// <summary>Plays the sound for confirming for all buttons, because no button of this dialog cancels anything.</summary>
    protected override void PlayClosingSound(int buttonId) => Boot.PlaySe_SE_SYS_DECIDE();
}
