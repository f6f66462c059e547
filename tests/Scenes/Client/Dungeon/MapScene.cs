using Quorlane.Client.Graphics;
using Quorlane.GameCore;
using Quorlane.Rules;

namespace Quorlane.TestScenes;

/// <summary>Shows the dungeon map in all sizes and with all its marks, and the light of an alarm.</summary>
sealed class MapScene : DungeonScene
{
    const string Smaller = "PanelTopStatus/AutoMap/Footer/Smaller", Larger = "PanelTopStatus/AutoMap/Footer/Larger";

    public MapScene()
    {
        Wait(3);
        Do("know the floor", () =>
        {
            foreach (var cell in Run.Floor.Ground.Cells())
                if (Run.Floor.Ground[cell] != Tile.Wall) Run.Floor.MarkKnown(cell);
            foreach (string thing in new[] { "STAIRS_PORTAL", "STAIRS_EXIT", "KURAYAMI_1", "VALVE_DOOR", "FOOD_RICE_1" }) PlaceVisibly(thing);
            EntryPoints.Core.Runs.Play!.Do(new(Act.Face, Facing: Direction.East));
        });
        Wait(1);
        Tap(Smaller);
        Until("smaller", () => Shows("200%"));
        Tap(Smaller);
        foreach (string size in new[] { "100%", "200%", "300%", "FULL" })
        {
            Until(size, () => Shows(size));
            Wait(0.3f);
            Look(size.TrimEnd('%'));
            if (size != "FULL") Tap(Larger);
        }
        Tap("PanelTopStatus/AutoMap/Filter");
        Do("alarm", () => GlobalDirectionalLight.Instance.Alarm());
        Wait(0.3f);
        Look("alarm");
    }

    static bool Shows(string size) => AutoMap.Instance.Object.Get<AutoMapScaler>()!.mapscaleText_.Text == size;

    static void PlaceVisibly(string code)
    {
        // Choose a cell that is visible beside the party, and whose mark on the map is beside the leader's mark.
        var leader = Run.Party.Leader.At;
        var at = Run.Floor.FindNear(leader, cell =>
            cell.StepsTo(leader) > 1 && Math.Abs(cell.Y - leader.Y) < 2 && Run.Floor.CanHoldItem(cell) && Run.Floor.BeingAt(cell) == null)!.Value;
        Run.Place(Run.NewItem(GameTables.Shared.Items[code]), at);
    }
}
