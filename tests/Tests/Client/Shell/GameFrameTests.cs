using System.Numerics;
using Quorlane.Client;
using Quorlane.Client.Boot;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Shell;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.TestScenes;
using MainScene = Quorlane.Client.Shell.GameSceneManager.MainSceneType;

namespace Quorlane.Tests;

public sealed class GameFrameTests : GameTest
{
    string? failing;

    protected override object? OnCoreCall(string name, object?[] arguments)
    {
        if (name == failing) throw new InvalidOperationException("The core is out of order.");
        AddNote(name switch
        {
            "Time_Update" => $"{name}({arguments[0]:0.000},{arguments[1]:0.000})",
            "Input_TouchInfoToNative" => $"{name}({arguments[0]},{arguments[2]})",
            _ => name,
        });
        return null;
    }

    sealed class Fingers : Dictionary<int, Vector2>, IInputDevice
    {
        public void Read(InputFrame frame)
        {
            foreach (var (id, at) in this) frame.Held[id] = at;
        }
    }

    /// <summary>Shows a frame. Returns the arguments of each call to the given entry point of the game core in this frame.</summary>
    string CoreCallsInNextFrame(string entry, float seconds = FrameTime)
    {
        TakeNotes();
        Frames(1, seconds);
        return string.Join(' ', TakeNotes().Split(' ').Where(call => call.StartsWith(entry)).Select(call => call[entry.Length..]));
    }

    [Fact]
    public void The_core_hears_of_touches_and_time_before_it_plays_and_then_tells_what_to_show()
    {
        EnterGame();
        // Wait until the daily login bonus is finished. How long this takes depends on the day.
        FramesUntil(() => !UiaData.Instance.IsLocked);
        MainCamera.Instance.NativeCameraUpdateEnable = true;
        Frames();
        TakeNotes();
        GameSystem.SetFrameRate(60);
        Frames();
        string[] calls =
        [
            "Input_BackKeyToNative", "Input_TouchCountToNative", "Collision_SendNativeRay", "Collision_SendNativeSimplePlaneHitPositionFromRay",
            "DataCommand_BeginToManagedCommandBuffer", "Time_Update(0.017,0.017)", "GL_SendBuffer", "UpdateFromPlugin", "OnPostRenderFromPlugin",
            "DataCommand_EndToManagedCommandBuffer", "UpdateCameraParameterFromPlugin", "DungeonMap_IsNativeDungeonMapScreenPositionRequest",
            "DungeonPuppet_RecvNativePlayerWorldPositionX", "DungeonPuppet_RecvNativePlayerWorldPositionZ", "DungeonPuppet_SendNativePlayerScreenPosition",
            "DataCommand_ManagedToNativeData", .. Enumerable.Repeat("Fader_UpdateCallback", 4), "MainCamera_UpdateEngineFrustum",
            "GL_RecvSetCommandNum",
        ];
        Assert.Equal(calls, TakeNotes().Split(' '));
    }

    [Theory]
    [InlineData(60, false, "(0.017,0.020)")]
    [InlineData(30, false, "(0.033,0.020) (0.000,0.000)")]
    [InlineData(45, false, "(0.033,0.020) (0.000,0.000)")]
    [InlineData(60, true, "(0.017,0.000) (0.017,0.000)")]
    [InlineData(30, true, "(0.033,0.000) (0.000,0.000) (0.033,0.000)")]
    public void At_half_the_rate_the_core_steps_twice_and_a_pause_adds_a_step(int rate, bool paused, string steps)
    {
        EnterGame();
        GameSystem.SetFrameRate(rate);
        GameSystem.Instance.RequestPause = paused;
        Frames(2);
        // Set the rate again, because the game itself has changed it.
        GameSystem.SetFrameRate(rate);
        Assert.Equal(steps, CoreCallsInNextFrame("Time_Update", 0.02f));
    }

    [Fact]
    public void A_finger_comes_down_once_however_often_the_core_steps()
    {
        EnterGame();
        const string Touch = "Input_TouchInfoToNative";
        var fingers = new Fingers { [4] = new(10, 20), [5] = new(30, 40), [6] = new(50, 60) };
        Input.Device = fingers;
        Assert.Equal("", CoreCallsInNextFrame(Touch));
        Assert.Equal("(0,0) (1,0) (0,1) (1,1)", CoreCallsInNextFrame(Touch));
        fingers.Clear();
        Assert.Equal("(0,2) (1,2) (0,2) (1,2)", CoreCallsInNextFrame(Touch));
        Assert.Equal("(0,3) (1,3) (0,3) (1,3)", CoreCallsInNextFrame(Touch));

        fingers[4] = new(10, 20);
        GameSystem.Instance.SetTouchScreen(false);
        Frames();
        Assert.Equal("", CoreCallsInNextFrame(Touch));
    }

    [Fact]
    public void A_pause_can_be_lifted_for_a_while_and_holds_nobody_between_two_scenes()
    {
        EnterGame();
        var game = GameSystem.Instance;
        game.RequestPauseRelease = true;
        Frames();
        game.RequestPause = true;
        Frames();
        Assert.Equal((true, 0), (game.IsPause, Clock.Scale));

        game.SetPauseTempReleaseSec(0.5f);
        Frames(2, 0.2f);
        Assert.Equal((true, 1), (game.IsPause, Clock.Scale));
        Frames(2, 0.2f);
        Assert.Equal((true, 0), (game.IsPause, Clock.Scale));

        GameSceneManager.Instance.ExecuteChangeMainScene(MainScene.DUNGEON);
        GameSceneManager.Instance.ExecuteChangeMainScene(MainScene.GROUND);
        Frames(60);
        Assert.Equal((MainScene.GROUND, MainScene.GROUND), (GameSceneManager.Instance.NowMainSceneType, GameSceneManager.Instance.PrevMainSceneType));
        game.RequestPauseRelease = true;
        Frames();
        Assert.Equal((false, 1), (game.IsPause, Clock.Scale));

        // If the player leaves the game during a pause, neither the title nor the next game may stand still.
        game.RequestPause = true;
        Frames();
        game.RequestPause = true;
        GameSceneManager.Instance.RestartApplication(false);
        FramesUntil(() => BootstrapBase.Instance != null);
        Assert.Equal((false, 1), (game.IsPause, Clock.Scale));
        EnterGame();
        Frames();
        Assert.Equal((false, 1), (game.IsPause, Clock.Scale));
    }

    [Theory]
    [InlineData(false, MainScene.DUNGEON, 0)]
    [InlineData(false, MainScene.GROUND, 14)]
    [InlineData(true, MainScene.GROUND, 1)]
    public void The_way_to_the_title_ends_whatever_scene_comes_or_goes(bool isInRun, MainScene next, int framesUnderWay)
    {
        if (isInRun) EnterRun();
        else EnterHub();
        GameSceneManager.Instance.ExecuteChangeMainScene(next);
        Frames(framesUnderWay);
        GameSceneManager.Instance.RestartApplication(false);
        FramesUntil(() => BootstrapBase.Instance != null);
        Assert.Null(GameData.Current);
        Assert.Null(MapOpenInfo.Instance);
        EnterHub();
    }

    [Theory]
    [InlineData("Plugin_Initialize")]
    [InlineData("OnAwake")]
    [InlineData("InitializeGameMainMode", true)]
    [InlineData("CharacterMotionGraphicsDatabase_GetAllParameter", true)]
    public void A_core_that_does_not_start_is_told_to_the_player_who_can_begin_again(string call, bool isLate = false)
    {
        failing = call;
        Scenes.Load("BootstrapMain");
        FramesUntil(() =>
        {
            if (BootstrapBase.Instance is Bootstrap { ErrorPanel.Active: true }) return true;
            return isLate && Newcomer.TryEnterGame();
        });
        var title = (Bootstrap)BootstrapBase.Instance!;
        Assert.Contains("out of order", title.ErrorText.Text);
        Assert.Contains("out of order", Assert.Single(TakeErrors()));
        Assert.False(GameSystem.Instance.StartedGameMainMode);

        failing = null;
        title.OnRetryClick();
        FramesUntil(() => BootstrapBase.Instance is Bootstrap { TitlePanel.Active: true } again && again != title);
        Frames(3);
        Assert.True(Pointers.Enabled);
        EnterGame();
    }

    [Fact]
    public void A_main_scene_that_fails_leads_to_the_title()
    {
        EnterGame();
        FirstDungeon.Enter();
        FramesUntil(() => GameData.Instance.dungeon is { IsInputEnable: true });
        failing = "MainFiber_GetResultDungeonScene";
        FramesUntil(() => ScreenLocker.IsOpenCommonDialog);
        Assert.Contains("out of order", Assert.Single(TakeErrors()));
        failing = null;
        Scenes.FindComponent<CommonDialog>()!.Close(0);
        FramesUntil(() => BootstrapBase.Instance != null);
        EnterGame();
    }
}
