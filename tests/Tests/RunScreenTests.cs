using Quorlane.Client;
using Quorlane.Client.lunet;
using Quorlane.Client.Native;
using Quorlane.Client.Sound;
using Quorlane.GameCore;
using Quorlane.GameCore.Rules;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Tests;

/// <summary>A run as the client sees it: it steps the core and carries out what that asks for.</summary>
public sealed class RunScreenTests : CoreTest
{
    public RunScreenTests()
    {
        GameData.DeleteInstance();
        GameData.CreateInstance();
        SceneObjectManager.DeleteInstance();
        SceneObjectManager.CreateInstance();
        SoundSystem.CreateInstance(true);
        NativeController.DeleteInstance();
        NativeController.CreateInstance();
        Bind.KorvoCall_EdiAPI_V8(MsgV8.InitializeGameData, here, 1);
        var dungeon = Core.Rules.Dungeons["D11001"];
        EntryPoints.Core.Runs.Begin(new(0), Run.Begin(Core.Rules, new(dungeon, 3) { Party = [new(1, Core.Rules.Species["minato"], 20), new(2, Core.Rules.Species["akari"], 20)] }));
        Bind.MainFiber_GotoDungenonScene();
    }

    static void Step(float shown = 0.1f)
    {
        NativeController.Instance.BeginCommandBuffer();
        Bind.Time_Update(0.1f, shown);
        EntryPoints.UpdateFromPlugin(true, 0, 0, 0, 0, 0);
        NativeController.Instance.EndCommandBuffer();
        NativeController.Instance.UpdateFromNaitve();
    }

    [Fact]
    public void The_clients_display_is_that_of_the_run()
    {
        var play = EntryPoints.Core.Runs.Play!;
        EntryPoints.Core.Options.Value.Write(Const.GameOptionIndex.AutoWalkStairYesnoFlag, 1);
        Bind.DungeonMenu_SendNativeAutoButtonTouch(2);
        int turns = 0;
        while (play.Run.Ending == null && turns < 3000)
        {
            for (int before = play.Turn; play.Turn < before + 10 && play.Run.Ending == null; turns++) Step();
            // The display tells of a turn when all of it was seen.
            Bind.DungeonMenu_SendNativeAutoButtonTouch(0);
            for (int i = 0; i < 30; i++) Step();
            Assert.Equivalent(play.Panel, GameData.Instance.viewData_, strict: true);
            Bind.DungeonMenu_SendNativeAutoButtonTouch(2);
        }
        Assert.Equal(Outcome.Clear, play.Run.Ending);
        Assert.True(turns > 100);
        Assert.True(Bind.MainFiber_IsSceneEnd());
    }

    [Fact]
    public void Whoever_leaves_the_game_leaves_nothing_of_the_run_to_be_shown_in_the_next()
    {
        Assert.False(Bind.MainFiber_IsSceneChangeIdle());
        EntryPoints.TerminateGameMainMode();
        Assert.True(Bind.MainFiber_IsSceneChangeIdle());
        Step();
        Assert.Equal(0, GameData.Instance.viewData_.maxhp[0]);
        Bind.MainFiber_GotoDungenonScene();
        Step();
        Assert.NotEqual(0, GameData.Instance.viewData_.maxhp[0]);
    }

    [Fact]
    public void Nothing_moves_while_the_game_is_paused()
    {
        Bind.DungeonMenu_SendNativeSteppingButtonTouch(true);
        Step();
        int turn = EntryPoints.Core.Runs.Play!.Turn;
        for (int i = 0; i < 20; i++) Step(shown: 0);
        Assert.Equal(turn, EntryPoints.Core.Runs.Play.Turn);
        for (int i = 0; i < 5; i++) Step();
        Assert.True(EntryPoints.Core.Runs.Play.Turn > turn);
    }
}
