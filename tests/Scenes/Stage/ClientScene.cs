using Quorlane.Client;
using Quorlane.Client.Boot;
using Quorlane.Client.Hub;
using Quorlane.Client.Sound;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>A scene of something that needs the game's managers. They are made anew for each scene.</summary>
public abstract class ClientScene : TestScene
{
    protected override void Open() => StartManagers();

    public static void StartManagers()
    {
        GameData.DeleteInstance();
        GameData.CreateInstance();
        Bootstrap.LoadResidentBundles();
        SoundSystem.CreateInstance(true);
        StartSounds();
        CommonDialog.CreateInstance(true);
        ScreenLocker.CreateInstance(true);
        NotificationWindow.CreateInstance("System/NotificationWindow", true);
    }

    static async Routine StartSounds()
    {
        await Engine.Wait.For(SoundSystem.Instance.IsReady);
        SoundSystem.Instance.InitializeGameMainMode();
        await SoundAulo.Instance.StartGame();
    }
}
