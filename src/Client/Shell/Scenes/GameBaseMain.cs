using Quorlane.Client.Assets;
using Quorlane.Client.Boot;

namespace Quorlane.Client.Shell;

/// <summary>The base class for the component that controls a main scene.</summary>
public abstract class GameBaseMain : Component
{
    /// <summary>Whether a test scene is running. If so, the game core is not told how the program was started.</summary>
    public static bool bTestScene { get; set; }
    public static bool bNotUnloadScene { get; set; }

    /// <summary>Runs the whole scene. The routine ends when the scene is over.</summary>
    protected abstract Routine MainLoop();
    protected virtual void OnBackKeyPushed() { }

    protected override void OnCreate()
    {
        // Skip this setup if only this scene was opened, for a test. Only the normal start of the game disables the SceneInitJumper.
        bool isOpenedAlone = !SceneInitJumper.IsDisabled();
        if (isOpenedAlone) return;
        ResourceCache.CreateInstance(bDontSceneChangeDelete: true);
        if (GameSystem.Current is { StartedGameMainMode: false } system) Run(system.SetupForGameMainMode());
        ScreenLocker.CreateInstance(bDontSceneChangeDelete: true);
        ScreenLocker.PushBackKeyHandler(OnBackKeyPushed);
        ScreenLocker.Instance.ForceUnlock();
    }

    protected override void OnStart() => Run(Play());

    protected override void OnDestroy()
    {
        if (SceneInitJumper.IsDisabled() && ScreenLocker.IsValid) ScreenLocker.PopBackKeyHandler(OnBackKeyPushed);
    }

    protected async Routine WaitGameSystemStart()
    {
        while (GameSystem.Current?.IsStarted != true) await Wait.NextFrame;
    }

    async Routine Play()
    {
        await WaitGameSystemStart();
        try { await MainLoop(); }
        catch (Exception error) when (error is not RoutineStoppedException) { await GiveUp(error); }
    }

    /// <summary>Reports an error that has stopped the scene, and returns to the title. The player could not leave the scene otherwise.</summary>
    static async Routine GiveUp(Exception error)
    {
        Log.Error("The main scene has failed", error);
        var option = CommonDialog.Option.SYSTEM_NOTICE_CLOSE;
        option.UnlockForErrorDialog = true;
        await CommonDialog.Open(option, Words.Of(MESSAGE_MD_BOOTSTRAP.BRENNIK_DIALOG_MSG_FATAL_ERROR, ("msg", error.Message)));
        GameSceneManager.Instance.RestartApplication(bDungeonExited: true);
    }
}

/// <summary>The base class for a component that controls a part of a main scene.</summary>
public abstract class GameBaseSubMain : Component
{
    protected abstract Routine MainLoop();
    protected override void OnStart() => Run(MainLoop());
}

/// <summary>Controls the scene "GameMain", which stays open below all other main scenes while the player plays.</summary>
public sealed class GameMain : GameBaseMain
{
    protected override async Routine MainLoop()
    {
        SceneInitJumper.Disable();
        await GameSceneManager.Instance.WaitChangeMainScene();
    }
}
