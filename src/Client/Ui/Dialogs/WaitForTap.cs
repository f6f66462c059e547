using Quorlane.Engine;

namespace Quorlane.Client.Ui.Dialogs;

/// <summary>A layout that stays until the player has tapped it.</summary>
public sealed class WaitForTap : Component, ScreenLocker.IModalEventHandler
{
    public void OnButtonClick(int buttonId) => ScreenLocker.Unmodal();
    public void OnModalOpen() { }
    public void OnModalClose() => Object.Destroy();
    public void OnModalBackKeyPushed() => ScreenLocker.Unmodal();
}
