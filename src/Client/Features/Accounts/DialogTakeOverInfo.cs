using Quorlane.Client.Boot;

namespace Quorlane.Client.Features.Accounts;

/// <summary>Reminds the player that the account can be left somewhere, from where other profiles can go on with it.</summary>
public sealed class DialogTakeOverInfo : BootstrapDialog
{
    public const int TakeOver = 0, Later = 1, Closed = 2;

    public Label titleCaption_ { get; set; } = null!;
    public Label mainText_ { get; set; } = null!;

    protected override int BackAnswer => Closed;

    public static Promise<int> Open() =>
        Open<DialogTakeOverInfo>("DataInheritanceDialog", dialog => Write(Words.Of(MESSAGE_MD_COMMON.HOME_TOP__DIALOG_BACKUP_INDUCTION), dialog.titleCaption_, dialog.mainText_));

    /// <summary>None of the answers takes anything back.</summary>
    protected override void PlayClosing(int buttonId) => Boot.PlaySe_SE_SYS_DECIDE();
}
