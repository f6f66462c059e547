using Quorlane.Client.Graphics;
using Quorlane.Client.Native;
using Quorlane.Client.Shell;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Rules;

namespace Quorlane.TestScenes;

/// <summary>A run as the whole game shows it: the game core plays and tells the client what there is to see.</summary>
sealed class RunScene : GameScene
{
    const int Seed = 3;

    public RunScene()
    {
        Do("open the dungeon", () => GameSceneManager.Instance.ExecuteChangeMainScene(GameSceneManager.MainSceneType.DUNGEON));
        Until("it is there", () => GameSceneManager.Instance.NowMainSceneType == GameSceneManager.MainSceneType.DUNGEON);
        Do("enter it", () =>
        {
            Member[] party = [Join(1, "minato", "QUELLAN"), Join(2, "akari", "FIGHTER"), Join(3, "haruka", "PRIEST")];
            EntryPoints.Core.Runs.Begin(new(0), Run.Begin(Core.Rules, new(Core.Rules.Dungeons["D11001"], Seed) { Party = party }));
            new SceneObject("Air").Add<Atmosphere>();
            MainCamera.Instance.NativeCameraUpdateEnable = true;
            Bind.MainFiber_GotoDungenonScene();
        });
        Wait(1);
        Look("name of the floor");
        Wait(2);
        Look("arrival");
        Do("switch the grid on, and use a skill", () =>
        {
            Bind.DungeonMenu_SendNativeGridButtonTouch(true);
            var run = EntryPoints.Core.Runs.Play!.Run;
            run.Party.Leader.ChangeSp(100);
            var leader = run.Party.Leader;
            bool IsOpen(Direction way) => Enumerable.Range(-1, 3).All(turn => run.Floor.Ground[leader.At.Step(way.Turn(turn))] != Tile.Wall);
            EntryPoints.Core.Runs.Play.Do(new(Act.Skill, Facing: Directions.All.First(IsOpen)));
        });
        Until("it reaches out", () => HaraBeam.Instance.Visible);
        Wait(0.05f);
        Look("a skill");
        Wait(1);
        Do("let the party go by itself", () => Bind.DungeonMenu_SendNativeAutoButtonTouch(2));
        Until("a blow lands", () => Scenes.FindObject("Popup") is { ActiveInTree: true });
        Wait(0.15f);
        Look("a fight");
        Wait(4);
        Look("on the way");
    }

    static Member Join(int id, string species, string calling) =>
        new(id, Core.Rules.Species[species], 3) { Gear = [new(10 + id, Core.Rules.Items[calling + "_ARMS_01_00"], Level: 1)] };
}
