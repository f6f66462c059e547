using Quorlane.Client.Boot;
using Quorlane.Client.Graphics;
using Quorlane.Client.Hub;
using Quorlane.Client.Sound;

namespace Quorlane.Client.Shell;

public sealed partial class GameSceneManager
{
    Routine? restart;

    /// <summary>The title is on its way.</summary>
    public bool IsRestarting => restart is { IsDone: false };

    /// <summary>Goes back to the title. A run in a dungeon first ends itself, and then calls this again.</summary>
    /// <param name="bDungeonExited">There is no run to end any more.</param>
    public void RestartApplication(bool bDungeonExited)
    {
        if (ScreenLocker.IsValid) ScreenLocker.Lock();
        if (!bDungeonExited)
        {
            GroundMain.FinishGroundMain();
            // Whoever is already on the way home does not hear of it any more.
            if (!IsChanging && GameData.Current?.dungeon is { } dungeon)
            {
                dungeon.IsDungeonRestartTitleRequest = true;
                return;
            }
        }
        if (!IsRestarting) restart = Run(Restart());
    }

    /// <summary>The same after a while and behind a curtain.</summary>
    /// <param name="is_dungeon">There is no run to end any more.</param>
    public Promise RestartApplicationForPromise(float fDelay, bool is_dungeon) => Run(RestartLater(fDelay, is_dungeon, null)).AsPromise();

    /// <summary>Whoever waits for the promise hears that there will be no answer.</summary>
    public void RestartApplicationForUiaData(Promise dfd, float fDelay, bool is_dungeon) => Run(RestartLater(fDelay, is_dungeon, dfd));

    async Routine RestartLater(float fDelay, bool is_dungeon, Promise? waiting)
    {
        ScreenLocker.Lock();
        await Wait.RealSeconds(fDelay);
        Fader.Instance.Fadeout(Fader.ColorType.BLACK, 0.5f, FadeConst.Pattern.TOP);
        await Fader.Instance.WaitAllForSceneChange();
        ScreenLocker.Unlock();
        waiting?.Reject(new OperationCanceledException("The game goes back to the title."));
        RestartApplication(is_dungeon);
    }

    async Routine Restart()
    {
        // Whatever asked for it must not vanish within its own call.
        await Wait.NextFrame;
        change?.Stop();
        if (SoundSystem.Current is { } sounds) await sounds.CloseGameMainMode();
        if (m_eNowSceneType != MainSceneType.NONE)
        {
            // It ends before all that it stands on.
            await Scenes.Unload(NowMainSceneString);
            await Wait.NextFrame;
        }
        if (BootstrapBase.Instance == null) ClearResources();
        m_eNowSceneType = m_ePrevSceneType = m_eReqSceneType = MainSceneType.NONE;
        m_eNowNativeSceneType = m_eReqNativeSceneType = NativeSceneType.NONE;
        GameSystem.Instance.ShutdownForGameMainMode();
        // Whoever comes again finds the map as it is by then.
        MapOpenInfo.Instance = null;
        // A game that never came to stand leaves its locks.
        if (ScreenLocker.IsValid) ScreenLocker.UnlockAll();
        BootstrapBase.Instance?.Object.Destroy();
        await Scenes.Load("BootstrapMain");
    }
}
