namespace Quorlane.Client.Ui.Dialogs;

/// <summary>Shows a layout until the player taps it.</summary>
public sealed class WaitForTap : Modal
{
    internal static Promise<ScreenLocker.ModalInfo> Open(string layout) => Open<WaitForTap>(layout, _ => { }, ScreenLocker.Option.NONE);

    public void OnButtonClick(int buttonId) => Close();
}
