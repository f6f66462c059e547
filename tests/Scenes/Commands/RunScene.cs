/*
 * Plays a skill and then a fight in the running dungeon and takes pictures on the way. The skill
 * goes straight to the core's play, while the grid and automatic play are switched through the
 * client's bindings.
 */
using Quorlane.Client.Graphics;
using Quorlane.Client.Native;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Rules;

namespace Quorlane.TestScenes;

/// <summary>A run as the whole game shows it: the game core plays and tells the client what there is to see.</summary>
sealed class RunScene : DungeonScene
{
    public RunScene()
    {
        Wait(1);
        Look("name of the floor");
        Wait(2);
        Look("arrival");
        Do("switch the grid on, and use a skill", () =>
        {
            Bind.DungeonMenu_SendNativeGridButtonTouch(true);
            var leader = Run!.Party.Leader;
            leader.ChangeSp(100);
            // The range gives -1, 0 and 1, so the cell straight ahead and those one turn to either
            // side must all be free of walls. First throws if no direction qualifies.
            bool IsOpen(Direction way) => Enumerable.Range(-1, 3).All(turn => Run.Floor.Ground[leader.At.Step(way.Turn(turn))] != Tile.Wall);
            EntryPoints.Core.Runs.Play!.Do(new(Act.Skill, Facing: Directions.All.First(IsOpen)));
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
}
