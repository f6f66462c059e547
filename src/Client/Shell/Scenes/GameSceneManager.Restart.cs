using Quorlane.Client.Boot;
using Quorlane.Client.Graphics;
using Quorlane.Client.Hub;
using Quorlane.Client.Sound;

namespace Quorlane.Client.Shell;

public sealed partial class GameSceneManager
{
    Routine? restart;

    /// <summary>Whether the game is returning to the title.</summary>
    public bool IsRestarting => restart is { IsDone: false };

    /// <summary>Returns to the title.</summary>
    /// <param name="bDungeonExited">False to let the dungeon end its run first, if one is in progress.</param>
    public void RestartApplication(bool bDungeonExited)
    {
        if (ScreenLocker.IsValid) ScreenLocker.Lock();
        if (!bDungeonExited)
        {
            GroundMain.FinishGroundMain();
            // Let the dungeon end its run first. If the scene is already changing, the dungeon would not notice the request.
            if (!IsChanging && GameData.Current?.dungeon is { } dungeon)
            {
                dungeon.IsDungeonRestartTitleRequest = true;
                return;
            }
        }
        if (!IsRestarting) restart = Run(Restart());
    }

    /// <summary>Fades to black after some seconds, and returns to the title.</summary>
    /// <param name="is_dungeon">False to let the dungeon end its run first, if one is in progress.</param>
    public Promise RestartApplicationForPromise(float fDelay, bool is_dungeon) => Run(RestartLater(fDelay, is_dungeon, waiting: null)).AsPromise();

    /// <summary>
    /// Does the same as <see cref="RestartApplicationForPromise"/>, and also rejects the given promise, so that code that waits for it can end.
    /// </summary>
    public void RestartApplicationForUiaData(Promise dfd, float fDelay, bool is_dungeon) => Run(RestartLater(fDelay, is_dungeon, dfd));

    async Routine RestartLater(float fDelay, bool hasRunEnded, Promise? waiting)
    {
        ScreenLocker.Lock();
        await Wait.RealSeconds(fDelay);
        Fader.Instance.Fadeout(Fader.ColorType.BLACK, 0.5f, FadeConst.Pattern.TOP);
        await Fader.Instance.WaitAllForSceneChange();
        ScreenLocker.Unlock();
        waiting?.Reject(new OperationCanceledException("The game goes back to the title."));
        RestartApplication(bDungeonExited: hasRunEnded);
    }

    async Routine Restart()
    {
        // Wait for one frame, so that the object that requested the restart can finish its work before it is deleted.
        await Wait.NextFrame;
        change?.Stop();
        if (SoundSystem.Current is { } sounds) await sounds.CloseGameMainMode();
        if (m_eNowSceneType != MainSceneType.NONE) await UnloadMainScene();
        // Keep the resources during the boot, because the boot screen uses them.
        bool isBooting = BootstrapBase.Instance != null;
        if (!isBooting) ClearResources();
        ForgetScenes();
        GameSystem.Instance.ShutdownForGameMainMode();
        // Forget the news about the map from the last run, so that they are not shown after the restart.
        MapOpenInfo.Instance = null;
        // Release the locks that can remain if the game has failed while it was starting.
        if (ScreenLocker.IsValid) ScreenLocker.UnlockAll();
        BootstrapBase.Instance?.Object.Destroy();
        await Scenes.Load("BootstrapMain");
    }

    /// <summary>Unloads the main scene. Its resources can only be released after this.</summary>
    async Routine UnloadMainScene()
    {
        await Scenes.Unload(NowMainSceneString);
        await Wait.NextFrame;
    }

    void ForgetScenes()
    {
        m_eNowSceneType = MainSceneType.NONE;
        m_ePrevSceneType = MainSceneType.NONE;
        m_eReqSceneType = MainSceneType.NONE;
        m_eNowNativeSceneType = NativeSceneType.NONE;
        m_eReqNativeSceneType = NativeSceneType.NONE;
    }
}
