using Quorlane.Client.Assets;
using Quorlane.Client.Assets.Delivery;
using Quorlane.Client.Backend;
using Quorlane.Client.Boot;
using Quorlane.Client.Features.Accounts;
using Quorlane.Client.Graphics;
using Quorlane.Client.Hub;
using Quorlane.Client.Native;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Sound;
using Quorlane.Client.Ui.Gestures;

namespace Quorlane.Client.Shell;

public sealed partial class GameSystem
{
    /// <summary>Creates the managers that the boot screen and the title need. If they exist already, only sets the started flag.</summary>
    public async Routine StartupForBootstrapMode()
    {
        if (!NativeInitialized && !StartManagers()) return;
        NativeInitialized = true;
        bStarted_ = true;
        await Wait.NextFrame;
    }

    /// <summary>Starts the sound. Must be called after the packaged files have been copied, because the sounds are among them.</summary>
    public async Routine StartupForBootstrapModeCopyStreamingAssetsAfter()
    {
        if (!SoundSystem.IsValid) SoundSystem.CreateInstance(bDontSceneChangeDelete: true);
        while (!SoundSystem.Instance.IsReady()) await Wait.NextFrame;
        GameOption.Instance.UpdateSoundVolueFromOptionParameter();
    }

    void ShutdownForBootstrapMode()
    {
        bStarted_ = false;
        GameOption.DeleteInstance();
        AchievementManager.DeleteInstance();
        GraphicsSystem.DeleteInstance();
        lunet.NativeController.DeleteInstance();
        lunet.graphics.TextureManager.DeleteInstance();
        lunet.SceneObjectManager.DeleteInstance();
        InputSystem.DeleteInstance();
    }

    bool StartManagers()
    {
        try
        {
            // Report now if the game core could not be loaded.
            if (failure != null) throw failure;
            CreateBootManagers();
            return true;
        }
        catch (Exception error)
        {
            TellFailure(error);
            return false;
        }
    }

    void CreateBootManagers()
    {
        OnAwake();
        Bind.Startup();
        GameSceneManager.Startup();
        // With the argument true, a manager stays when another scene is loaded.
        SkMessage.CreateInstance(true);
        UiaData.CreateInstance(true);
        SkAssetInfo.CreateInstance(true);
        SkAssetPackInfo.CreateInstance(true);
        SkMasterData.CreateInstance(true);
        NaData.CreateInstance(true);
        InputSystem.Startup();
        lunet.SceneObjectManager.CreateInstance();
        lunet.graphics.TextureManager.CreateInstance();
        lunet.NativeController.CreateInstance();
        GraphicsSystem.Startup();
        GroundEffectController.CreateInstance(true);
        UrlSchemeReceiverBehaviour.CreateInstance(true);
        AchievementManager.CreateInstance();
        AchievementManager.Instance.Init();
        GameOption.CreateInstance();
    }

    /// <summary>Logs that the game cannot start, and tells the boot screen, which is waiting for the start.</summary>
    internal static void TellFailure(Exception error)
    {
        DebugSystem.PrintError($"The game cannot start: {error}");
        BootstrapBase.Instance?.Fail(error.Message);
    }
}
