/*
 * Gives the three members a new set of statuses in each of three turns and takes a picture of each
 * set. Zip pairs them by position: sleep goes to the first member, poison to the second.
 */
using Quorlane.GameCore;

namespace Quorlane.TestScenes;

/// <summary>Signs over the heads of those who bear a status.</summary>
sealed class StatusScene : DungeonScene
{
    static readonly string[][] turns = [["sleep", "poison", "fuse"], ["charge", "haste", "rage"], ["confusion", "charm", "seal"]];

    public StatusScene()
    {
        Wait(3);
        foreach (string[] statuses in turns)
        {
            Do("change what they bear", () =>
            {
                foreach (var (member, status) in Run!.Party.Members.Zip(statuses))
                {
                    // Lose changes the collection, so the loop walks over a copy.
                    foreach (var borne in member.Statuses.ToArray()) member.Lose(borne.Status);
                    member.Catch(Core.Rules.Statuses[status]);
                }
                EntryPoints.Core.RunScreen.Director.Play(Run, []);
            });
            Wait(0.6f);
            Look(string.Join(", ", statuses));
        }
    }
}
