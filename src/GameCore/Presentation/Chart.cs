using Quorlane.Rules;
using static Quorlane.Records.FromNativeCommand;

namespace Quorlane.GameCore.Presentation;

/// <summary>The map of a floor on the run screen. It shows the known part of the floor, with an icon for each visible being and item.</summary>
sealed class Chart(CommandQueue commands)
{
    const int MaxBeings = 32, MaxThings = 256;

    readonly bool[] drawn = new bool[Ground.MaxWidth * Ground.MaxHeight];
    List<(Cell At, MapBeing Mark)> beings = [];
    List<(Cell At, MapThing Mark)> things = [];

    /// <summary>Whether the map is on the screen. If the player hides it, it also stays hidden on the next floors.</summary>
    public bool IsShown
    {
        get;
        set => AUTO_MAP__SET_VISIBLE.Write(commands.Next(), field = value);
    } = true;

    /// <summary>Empties the map, because a new floor begins.</summary>
    public void Clear()
    {
        Array.Clear(drawn);
        beings = [];
        things = [];
        AUTO_MAP__CLEAR.Write(commands.Next());
        AUTO_MAP__REQUEST_SET_MONSTER.Write(commands.Next(), 0, 0, AutoMapClear, 0);
        AUTO_MAP__REQUEST_SET_ITEM.Write(commands.Next(), 0, 0, AutoMapClear);
        AUTO_MAP__SET_VISIBLE.Write(commands.Next(), IsShown);
    }

    public void Follow(Run run)
    {
        var floor = run.Floor;
        if (Draw(floor)) AUTO_MAP__APPLY.Write(commands.Next());

        List<(Cell, MapBeing)> seen = [.. floor.Beings.Where(run.Sees).Take(MaxBeings).Select(being => (being.At, MarkOf(run, being)))];
        if (!seen.SequenceEqual(beings))
        {
            AUTO_MAP__REQUEST_SET_MONSTER.Write(commands.Next(), 0, 0, AutoMapClear, 0);
            foreach (var (at, mark) in beings = seen) AUTO_MAP__REQUEST_SET_MONSTER.Write(commands.Next(), at.X, at.Y, (int)mark, 0);
        }
        List<(Cell, MapThing)> found = [.. floor.Items.Where(item => item.IsSeen).Take(MaxThings).Select(item => (item.At, MarkOf(item.Type)))];
        if (found.SequenceEqual(things)) return;
        AUTO_MAP__REQUEST_SET_ITEM.Write(commands.Next(), 0, 0, AutoMapClear);
        foreach (var (at, mark) in things = found) AUTO_MAP__REQUEST_SET_ITEM.Write(commands.Next(), at.X, at.Y, (int)mark);
    }

    /// <summary>Draws the cells that have become known since the last call. Returns whether there were any.</summary>
    bool Draw(Floor floor)
    {
        bool isNew = false;
        for (int at = 0; at < drawn.Length; at++)
        {
            var cell = Ground.CellAt(at);
            if (drawn[at] || !floor.IsKnown(cell)) continue;
            drawn[at] = isNew = true;
            if (ColorOf(floor.Ground[cell]) is var color and > 0) AUTO_MAP__SET_PIXEL.Write(commands.Next(), cell.X | cell.Y << 8 | color << 16);
        }
        return isNew;
    }

    /// <summary>Returns the number of a tile's colour on the map; 0 if the tile is not drawn.</summary>
    static int ColorOf(Tile tile) => tile switch { Tile.Room => 1, Tile.Path or Tile.Road => 6, Tile.Water => 5, _ => 0 };

    static MapBeing MarkOf(Run run, Being being) => being.Side switch
    {
        Side.Party => being == run.Guided ? MapBeing.Leader : MapBeing.Member,
        Side.Monsters => being.Species.Boss ? MapBeing.Boss : MapBeing.Foe,
        _ => run.Shop?.Keeper == being ? MapBeing.Shopkeeper : MapBeing.Victim,
    };

    static MapThing MarkOf(ItemType type) => type.Kind switch
    {
        ItemKind.Trap => MapThing.Trap,
        ItemKind.Stairs => MapThing.Stairs,
        ItemKind.Portal or ItemKind.Exit => MapThing.Portal,
        _ => type.IsSolid ? MapThing.Gimmick : MapThing.Item,
    };
}
