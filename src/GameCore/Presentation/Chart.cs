using Quorlane.Rules;
using static Quorlane.Records.FromNativeCommand;

namespace Quorlane.GameCore.Presentation;

/// <summary>The map of a floor on the run screen: its known part, with an icon for each visible being and item.</summary>
sealed class Chart(CommandQueue commands)
{
    /// <summary>The greatest number of icons for beings.</summary>
    const int MaxBeings = 32;
    /// <summary>The greatest number of icons for items.</summary>
    const int MaxItems = 256;
    /// <summary>The client's values for the colours of cells on the map.</summary>
    const int NoColor = 0, RoomColor = 1, WaterColor = 5, PathColor = 6;

    /// <summary>Whether each cell was already drawn, by the index of the cell.</summary>
    readonly bool[] isDrawn = new bool[Ground.MaxWidth * Ground.MaxHeight];
    List<(Cell At, MapBeing Icon)> shownBeings = [];
    List<(Cell At, MapThing Icon)> shownItems = [];

    /// <summary>Whether the map is on the screen. If the player hides it, it also stays hidden on the next floors.</summary>
    public bool IsShown
    {
        get;
        set
        {
            field = value;
            AUTO_MAP__SET_VISIBLE.Write(commands.Next(), value);
        }
    } = true;

    /// <summary>Empties the map, because a new floor begins.</summary>
    public void Clear()
    {
        Array.Clear(isDrawn);
        shownBeings = [];
        shownItems = [];
        AUTO_MAP__CLEAR.Write(commands.Next());
        // An icon of the kind AutoMapClear removes all icons from the map. The zeros, such as the cell, then have no meaning.
        AUTO_MAP__REQUEST_SET_MONSTER.Write(commands.Next(), 0, 0, AutoMapClear, 0);
        AUTO_MAP__REQUEST_SET_ITEM.Write(commands.Next(), 0, 0, AutoMapClear);
        AUTO_MAP__SET_VISIBLE.Write(commands.Next(), IsShown);
    }

    /// <summary>Updates the map to the current state of the run.</summary>
    public void Update(Run run)
    {
        var floor = run.Floor;
        if (DrawNewCells(floor)) AUTO_MAP__APPLY.Write(commands.Next());
        ShowBeings([.. floor.Beings.Where(run.Sees).Take(MaxBeings).Select(being => (being.At, IconOf(run, being)))]);
        ShowItems([.. floor.Items.Where(item => item.IsSeen).Take(MaxItems).Select(item => (item.At, IconOf(item.Type)))]);
    }

    void ShowBeings(List<(Cell At, MapBeing Icon)> beings)
    {
        if (beings.SequenceEqual(shownBeings)) return;
        shownBeings = beings;
        AUTO_MAP__REQUEST_SET_MONSTER.Write(commands.Next(), 0, 0, AutoMapClear, 0);
        foreach (var (cell, icon) in beings) AUTO_MAP__REQUEST_SET_MONSTER.Write(commands.Next(), cell.X, cell.Y, (int)icon, 0);
    }

    void ShowItems(List<(Cell At, MapThing Icon)> items)
    {
        if (items.SequenceEqual(shownItems)) return;
        shownItems = items;
        AUTO_MAP__REQUEST_SET_ITEM.Write(commands.Next(), 0, 0, AutoMapClear);
        foreach (var (cell, icon) in items) AUTO_MAP__REQUEST_SET_ITEM.Write(commands.Next(), cell.X, cell.Y, (int)icon);
    }

    /// <summary>Draws the cells that have become known since the last call. Returns whether there were any such cells.</summary>
    bool DrawNewCells(Floor floor)
    {
        bool hasNewCells = false;
        for (int index = 0; index < isDrawn.Length; index++)
        {
            var cell = Ground.CellAt(index);
            if (isDrawn[index] || !floor.IsKnown(cell)) continue;
            isDrawn[index] = true;
            hasNewCells = true;
            int color = ColorOf(floor.Ground[cell]);
            // The client reads the two coordinates and the color from one number, with 8 bits for each.
            int placeAndColor = cell.X | cell.Y << 8 | color << 16;
            if (color != NoColor) AUTO_MAP__SET_PIXEL.Write(commands.Next(), placeAndColor);
        }
        return hasNewCells;
    }

    static int ColorOf(Tile tile) => tile switch
    {
        Tile.Room => RoomColor,
        Tile.Path or Tile.Road => PathColor,
        Tile.Water => WaterColor,
        _ => NoColor,
    };

    static MapBeing IconOf(Run run, Being being) => being.Side switch
    {
        Side.Party => being == run.Guided ? MapBeing.Leader : MapBeing.Member,
        Side.Monsters => being.Species.Boss ? MapBeing.Boss : MapBeing.Foe,
        _ => run.Shop?.Keeper == being ? MapBeing.Shopkeeper : MapBeing.Victim,
    };

    static MapThing IconOf(ItemType type) => type.Kind switch
    {
        ItemKind.Trap => MapThing.Trap,
        ItemKind.Stairs => MapThing.Stairs,
        ItemKind.Portal or ItemKind.Exit => MapThing.Portal,
        _ => type.IsSolid ? MapThing.Gimmick : MapThing.Item,
    };
}
