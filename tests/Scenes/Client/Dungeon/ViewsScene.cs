/*
 * Takes pictures of the party at zooms 0, 20 and 100 while the scene around it grows fuller. Meet
 * spawns a monster, plays the resulting events and waits until the director is idle; See sets the
 * zoom, waits and looks. What one step adds stays for the later ones: the statuses, the monsters
 * and the ring are still there in the last picture.
 */
using Quorlane.Client;
using Quorlane.Client.Dungeon;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Data;
using Quorlane.GameCore.Presentation;
using Quorlane.Rules;

namespace Quorlane.TestScenes;

/// <summary>
/// Shows a party with status signs from nearby, from a medium distance and from far away. Also with a boss, and with everything that can cover the
/// party.
/// </summary>
sealed class ViewsScene : DungeonScene
{
    /// <summary>How many cells north of the party a monster must stand to be behind the plates at the top of the screen.</summary>
    const int North = 4;

    /// <summary>
    /// Zip pairs these with the members by position: the first sleeps, the second guards, the third
    /// is slow. Surplus members or statuses are left out.
    /// </summary>
    static readonly string[] statuses = ["sleep", "guard", "slow"];

    public ViewsScene()
    {
        Wait(3);
        Do("bear something", () =>
        {
            foreach (var (member, status) in Run.Party.Members.Zip(statuses)) member.AddStatus(GameTables.Shared.Statuses[status]);
            EntryPoints.Core.RunScreen.Director.Play(Run, []);
        });
        See("nearby", 0);
        See("between", 20);
        // Y falls towards the north: with the leader at Y 10, the search starts at Y 6.
        Meet("somebody far in the north", "slime", () => Run.Party.Leader.At with { Y = Run.Party.Leader.At.Y - North });
        Wait(0.5f);
        Look("who stands behind a plate shines through");
        See("far away", 100);
        // The leader's own cell is taken, so the search ends on a free one near it.
        Meet("a boss", "kingslime", () => Run.Party.Leader.At);
        See("a boss from far away", 100);
        See("a boss nearby", 0);
        Meet("somebody below the log", "slime", () => Run.Party.Leader.At with { Y = Run.Party.Leader.At.Y + 3 });
        Do("use the ring", () => GameData.Instance.dungeon!.SetRingMode(true));
        Do("find something while much is told", () =>
        {
            LogWindow.Instance.PrintStringStack(GameTables.Shared.Items["SCROLL_MAP"].Name, false, 0);
            LogWindow.Instance.PrintStringStack("ミナト → 水路にひそむ大きなスライムの王さまに2952のダメージ（会心）　残り1048", false, 0);
            var find = new Client.Item();
            find.ReadBaseParameterByIndex((int)GameTables.Shared.Items["SCROLL_MAP"].Key());
            find.Name = GameTables.Shared.Items["SCROLL_MAP"].Name;
            GameData.Instance.dungeon!.itemGetWindow_.Show(find);
        });
        Wait(0.8f);
        // Two entries were printed, so three active labels mean one line for the short entry and
        // two for the long one.
        Check("a long line goes on in the next", () => LogWindow.Instance.objectLogWindow_.GetBelow<Label>().Count(line => line.Object.Active) == 3);
        Look("the ring, the log and a find");
    }

    /// <summary>
    /// The cell comes as a function, so the leader's place is read when the step runs and not when
    /// the steps are listed.
    /// </summary>
    void Meet(string whom, string species, Func<Cell> near)
    {
        Do($"meet {whom}", () =>
        {
            var being = Run.Spawn(GameTables.Shared.Species[species], 10, Run.Floor.FindNear(near(), cell => Run.Floor.CanHoldItem(cell) && Run.Floor.BeingAt(cell) == null)!.Value);
            // Once a boss has been met the flag stays set, also when a slime is met afterwards.
            EntryPoints.Core.RunScreen.Camera.IsOnBossFloor |= being is { Species.Boss: true };
            EntryPoints.Core.RunScreen.Director.Play(Run, [.. Run.TakeEvents().Select(happened => new LoggedEvent(happened, null))]);
        });
        Until("everybody has seen it", () => !EntryPoints.Core.RunScreen.Director.IsBusy);
    }

    void See(string what, int zoom)
    {
        Do($"look from {what}", () => EntryPoints.Core.Options.Value.Zoom = zoom);
        Wait(1.5f);
        Look(what);
    }
}
