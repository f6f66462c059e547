using Quorlane.Client.Assets;
using Quorlane.Client.Boot;

namespace Quorlane.Client.Shell;

/// <summary>What leads a main scene: it waits until the game stands, answers the back key, and runs the scene.</summary>
public abstract class GameBaseMain : Component
{
    /// <summary>What test scenes say about themselves: the game core need not hear of the boot.</summary>
    public static bool bTestScene { get; set; }
    public static bool bNotUnloadScene { get; set; }

    /// <summary>The whole course of the scene.</summary>
    protected abstract Routine MainLoop();
    protected virtual void OnBackKeyPushed() { }

    protected override void OnCreate()
    {
        if (!SceneInitJumper.IsDisabled()) return;
        ResourceCache.CreateInstance(true);
        if (GameSystem.Current is { StartedGameMainMode: false } system) Run(system.SetupForGameMainMode());
        ScreenLocker.CreateInstance(true);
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

    /// <summary>A scene that nobody leads any more would hold the player for ever.</summary>
    static async Routine GiveUp(Exception error)
    {
        Log.Error("The main scene has failed", error);
        var option = CommonDialog.Option.SYSTEM_NOTICE_CLOSE;
        option.UnlockForErrorDialog = true;
        await CommonDialog.Open(option, Words.Of(MESSAGE_MD_BOOTSTRAP.BRENNIK_DIALOG_MSG_FATAL_ERROR, ("msg", error.Message)));
        GameSceneManager.Instance.RestartApplication(true);
    }
}

/// <summary>Leads a part of a main scene.</summary>
public abstract class GameBaseSubMain : Component
{
    protected abstract Routine MainLoop();
    protected override void OnStart() => Run(MainLoop());
}

/// <summary>Leads the scene on which all main scenes stand, and so begins the playing game.</summary>
public sealed class GameMain : GameBaseMain
{
    protected override async Routine MainLoop()
    {
        SceneInitJumper.Disable();
        await GameSceneManager.Instance.WaitChangeMainScene();
    }
}
