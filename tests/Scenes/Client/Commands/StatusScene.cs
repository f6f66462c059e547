/*
 * Gives the party members three rounds of statuses and takes a picture of each round, then sets
 * sleeping monsters of several shapes beside the leader. The members get their statuses through
 * the rules of the run, but the monsters are bare figures that the run knows nothing of.
 */
using Quorlane.Client.Graphics;
using Quorlane.Client.lunet;
using Quorlane.Client.lunet.graphics;
using Quorlane.GameCore;
using Quorlane.Rules;

namespace Quorlane.TestScenes;

/// <summary>Shows the signs over the heads of figures that have a status.</summary>
sealed class StatusScene : DungeonScene
{
    /// <summary>
    /// One row for each picture; within a row, the first status goes to the first member, and so
    /// on. Zip stops at the shorter side, so a member without a partner in the row keeps what it
    /// has.
    /// </summary>
    static readonly string[][] turns = [["sleep", "poison", "fuse"], ["charge", "haste", "rage"], ["confusion", "charm", "seal"]];

    static readonly string[] monsters = ["slime", "wolf", "bat", "golem", "kingslime", "beetle"];

    public StatusScene()
    {
        Wait(3);
        foreach (string[] statuses in turns)
        {
            Do("change what they bear", () =>
            {
                foreach (var (member, status) in Run.Party.Members.Zip(statuses))
                {
                    // Goes through a copy, because ending a status changes the collection that is
                    // being read.
                    foreach (var borne in member.Statuses.ToArray()) member.EndStatus(borne.Status);
                    member.AddStatus(GameTables.Shared.Statuses[status]);
                }
                // There are no events to play: the call is there to have the director show the run
                // as it is now.
                EntryPoints.Core.RunScreen.Director.Play(Run, []);
            });
            Wait(0.6f);
            Look(string.Join(", ", statuses));
        }
        Do("let monsters of all bodies come and sleep", () =>
        {
            var leader = SceneObjectManager.Instance.Root.Children.First(figure => figure.Name == "minato").Position;
            foreach (var (i, monster) in monsters.Index())
            {
                var model = CharacterModel.CreateFromNative(1000 + i, 0, Crc32.Of(monster), NormalModel.MarkerType.CIRCLE, CharacterModel.BuildMode.DUNGEON);
                // Three figures in a row, the next row behind it. The division is one of whole
                // numbers: the fifth monster, with i = 4, stands 2.6 to the side and 1.8 back.
                model.SetPosition(leader.X - 1.3f - i % 3 * 1.3f, 0, leader.Z - i / 3 * 1.8f);
                model.ChangeMarker(3, 1, 1);
                model.SetMarkerVisible(true);
                // Puts the sign straight on the figure, as there is no being in the run that could
                // bear the status.
                model.AddManpu(Crc32.Of("sleep"));
            }
        });
        Wait(0.6f);
        Look("monsters of all bodies");
    }
}
