/*
 * Stages fights in a running dungeon and takes looks at the moments when something hits. The
 * constructor sets out the steps in order: foes are placed beside the leader, struck with a blow
 * and a skill, and removed before the traps are sprung. Each command goes through the current
 * play, and the scene waits until the director is no longer busy before the next one.
 */
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.Rules;

namespace Quorlane.TestScenes;

/// <summary>Shows the moment when a blow, a skill against several targets and a status hit. Number, flash and effect must appear together.</summary>
sealed class BlowsScene : DungeonScene
{
    public BlowsScene()
    {
        Until("all have arrived", () => !EntryPoints.Core.RunScreen.Director.IsBusy);
        Do("bring some foes", () =>
        {
            var floor = Run.Floor;
            var leader = Run.Party.Leader;
            leader.ChangeSp(100);
            // Up to three free neighbouring cells that are no wall. Strike needs at least one foe
            // a single step away.
            foreach (var way in Directions.All.Where(way => floor.BeingAt(leader.At.Step(way)) == null && floor.Ground[leader.At.Step(way)] != Tile.Wall).Take(3))
                Run.Spawn(Run.Tables.Species["golem"], 3, leader.At.Step(way));
            Run.LookAround();
            EntryPoints.Core.Runs.Play!.Do(new(Act.Face, Facing: leader.Facing.Turn(1)));
        });
        Wait(2);
        Strike("a blow", new(Act.Strike));
        Strike("a skill", new(Act.Skill));
        Do("send the foes away", () =>
        {
            // A copy, because removing changes the list that is gone through.
            foreach (var foe in Run.Floor.Beings.Where(being => being.Side == Side.Monsters).ToArray()) Run.Floor.Remove(foe);
        });
        foreach (string trap in (string[])["TRAP_SPIKE", "TRAP_POISON", "TRAP_SUMMON"])
        {
            Do(trap, () =>
            {
                var item = Run.NewItem(Run.Tables.Items[trap]);
                item.IsSeen = true;
                // Laid under the leader's feet, so that Act.Spring has it to spring without a
                // step.
                Run.Place(item, Run.Party.Leader.At);
                EntryPoints.Core.Runs.Play!.Do(new(Act.Spring));
            });
            Wait(0.2f);
            Look(trap);
            Until("the turn is over", () => !EntryPoints.Core.RunScreen.Director.IsBusy);
        }
        Look("the poison goes on");
    }

    /// <summary>
    /// Turns a command toward a neighbouring foe, gives it to the run and looks twice: when the
    /// popup appears and 0.12 seconds after.
    /// </summary>
    void Strike(string name, Command command)
    {
        Do(name, () =>
        {
            var floor = Run.Floor;
            var leader = Run.Party.Leader;
            // First throws when no foe is left beside the leader, so an earlier blow must not have
            // cleared them all away.
            var foe = floor.Beings.First(being => being.Side == Side.Monsters && being.At.StepsTo(leader.At) == 1);
            // The direction is worked out when the step runs and replaces whatever the command was
            // given.
            EntryPoints.Core.Runs.Play!.Do(command with { Facing = leader.At.DirectionTo(foe.At) });
        });
        // Waits for the popup itself and not for a fixed time, so the look catches the moment when
        // the number appears.
        Until("it lands", () => Scenes.FindObject("Popup") is { ActiveInTree: true });
        Look(name);
        Wait(0.12f);
        Look(name + " a moment later");
        Until("the turn is over", () => !EntryPoints.Core.RunScreen.Director.IsBusy);
        Wait(1);
    }
}
