/*
 * Spawns one boss after another near the leader and takes four pictures of each entrance. The loop
 * runs while the scene is being built and adds the same group of steps for each species that has a
 * cue for its entrance. The steps share the field with the current boss, so that the next one can
 * replace it.
 */
using Quorlane.Client;
using Quorlane.Client.Story;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Presentation;
using Quorlane.Rules;

namespace Quorlane.TestScenes;

/// <summary>Shows the entrance of each boss, as the party sees it at their first meeting.</summary>
sealed class BossEntrancesScene : DungeonScene
{
    /// <summary>
    /// Null until the first meeting; afterwards the boss that the next meeting removes from the
    /// floor.
    /// </summary>
    Being? boss;

    static Director Director => EntryPoints.Core.RunScreen.Director;

    public BossEntrancesScene()
    {
        Wait(3);
        foreach (var species in GameTables.Shared.Species.Where(species => Cues.Find($"Boss {species.Code}") != null))
        {
            Do("meet " + species.Code, () =>
            {
                if (boss != null) Run.Floor.Remove(boss);
                var leader = Run.Party.Leader;
                // Takes the first free cell two steps from the leader; fails if none of the
                // directions has one.
                var at = Directions.All.Select(way => leader.At.Step(way, 2)).First(cell => Run.Floor.CanHoldItem(cell) && Run.Floor.BeingAt(cell) == null);
                boss = Run.Spawn(species, 10, at)!;
                Run.LookAround();
                Director.Play(Run, [.. Run.TakeEvents().Select(happened => new LoggedEvent(happened, null))]);
            });
            Until("the scene plays", () => CutsceneSystem.Instance.IsPlaying());
            // The times add up: pictures come about 0.6, 1.3, 2.3 and 3.6 seconds into the scene,
            // though their names carry the single waits.
            foreach (float time in (float[])[0.6f, 0.7f, 1f, 1.3f])
            {
                Wait(time);
                Look($"{species.Code} {time}");
            }
            Until("the run goes on", () => !CutsceneSystem.Instance.IsPlaying() && !Director.IsBusy);
        }
        Wait(0.5f);
        Look("afterwards");
    }
}
