using Quorlane.Client.Features.Accounts;

namespace Quorlane.Client.Boot;

/// <summary>Waits a few seconds before an account is taken over from another service or device, so that the player can cancel.</summary>
public sealed class BootstrapLinkageWaitDialog : BootstrapDialog
{
    public Label m_textTitleText { get; set; } = null!;
    public Label m_textMainText { get; set; } = null!;

    public static Promise<int> Open(string message) =>
        Open<BootstrapLinkageWaitDialog>("LinkageWaitDialog", dialog => ShowMessage(message, dialog.m_textTitleText, dialog.m_textMainText));

    protected override void OnStart() => Run(CloseLater());

    async Routine CloseLater()
    {
        await Wait.Seconds(CommonDialogLinkageWait.Time);
        OnButtonClick(0);
    }
}
