using System.Numerics;
using Quorlane.Rules;
using static Quorlane.Records.FromNativeCommand;

namespace Quorlane.GameCore.Presentation;

/// <summary>The ground of a floor, and the items on it. Each cell is built when the party discovers it. Only cells near the party are visible.</summary>
sealed class Scenery(CommandQueue commands, ControlIds ids)
{
    /// <summary>How many cells around the guided member can be on the screen: to the left and right, to the north, and to the south.</summary>
    const int Side = 8, Ahead = 11, Behind = 8;
    /// <summary>The longest time in seconds until the client reports the terrain's parts.</summary>
    const float PartsLimit = 5;
    /// <summary>The number of different carpets for shops.</summary>
    const int ShopFloors = 3;

    static readonly Vector3 towardsCamera = new(0, 180, 0);

    readonly Dictionary<string, int> parts = [];
    string[] dressedWalls = [];
    /// <summary>
    /// The greatest number of cells. The ground of a cell has the number of the cell. An object that is built on the ground, such as a door, has the number
    /// of the cell plus this value.
    /// </summary>
    const int Fixtures = Ground.MaxWidth * Ground.MaxHeight;

    readonly Dictionary<int, (string Part, bool IsShown)> ground = [];
    readonly Dictionary<int, (int Control, ItemType Type, Cell At)> things = [];
    int floor;

    bool hasGrid;

    public bool IsShown => floor != 0;

    /// <summary>The client's number for the terrain of this floor; 0 if there is none.</summary>
    public int Floor => floor;

    /// <summary>Creates the terrain of a floor. The ground is still empty.</summary>
    public Pause Raise(Dungeon dungeon, int number)
    {
        Clear();
        var look = Looks.Of(dungeon, number);
        CREATE_MODEL.Write(commands.Next(), floor = ids.Take(), look.Symbol, "", "", ModelKind.RandomMap, 0, 0);
        return new(PartsLimit, () => parts.Count > 0);
    }

    /// <summary>Called when the client reports the names and numbers of a terrain's parts.</summary>
    public void Learn(int control, IEnumerable<(string Name, int Number)> told)
    {
        if (control != floor) return;
        foreach (var (name, number) in told) parts[name.TrimStart('_')] = number;
        dressedWalls = [.. parts.Keys.Where(GroundParts.IsDressedWall)];
    }

    public void Follow(Run run)
    {
        if (parts.Count == 0) return;
        var here = run.Guided.At;
        List<MapNode> built = [];
        List<NodeVisible> changed = [];
        foreach (var (id, (part, isShown)) in ground.ToArray())
            if (isShown && !IsNear(Ground.CellAt(id % Fixtures), here)) Show(id, part, false);
        for (int y = here.Y - Ahead; y <= here.Y + Behind; y++)
            for (int x = here.X - Side; x <= here.X + Side; x++)
                if (new Cell(x, y) is var cell && run.Floor.Ground.Has(cell) && run.Floor.IsKnown(cell))
                {
                    Keep(Ground.At(cell), cell, GroundParts.At(run.Floor, cell, dressedWalls));
                    Keep(Ground.At(cell) + Fixtures, cell, GroundParts.On(run.Floor.ItemAt(cell)));
                }
        if (built.Exists(node => run.Floor.Ground[new(node.blockX, node.blockY)] == Tile.Water)) NODE_RENDER_MODEL__APPLY_WATER_MASK.Write(commands.Next(), floor);
        if (built.Count > 0) NODE_RENDER_MODEL__SETUP_LOCAL.Write(commands.Next(), floor, [.. built]);
        if (changed.Count > 0) NODE_RENDER_MODEL__DIFF_UPDATE_VISIBLE.Write(commands.Next(), floor, [.. changed]);
        // Hide items below members of the party. They would stick out of the boots.
        ShowThings(run.Floor.Items.Where(item => item.IsSeen && IsNear(item.At, here) && !(item.Type.IsCarried && run.Floor.BeingAt(item.At) is { Side: Rules.Side.Party })));

        void Keep(int id, Cell cell, string? part)
        {
            var (before, isShown) = ground.GetValueOrDefault(id);
            if (part != null && part != before) Build(id, cell, part);
            else if (before != null && isShown != (part != null)) Show(id, before, !isShown);
        }

        void Show(int id, string part, bool isShown)
        {
            ground[id] = (part, isShown);
            changed.Add(new() { localId = id, visible = isShown });
        }

        void Build(int id, Cell cell, string part)
        {
            ground[id] = (part, true);
            if (run.Shop?.Room is { } shop && run.Floor.Ground[cell] == Tile.Room && run.Floor.Ground.RoomAt(cell) == shop)
                NODE_RENDER_MODEL__SET_SHOP_FLOOR.Write(commands.Next(), floor, cell.X, cell.Y, run.FloorNumber % ShopFloors, Grid.Of(cell));
            if (run.Floor.Ground[cell] == Tile.Water) NODE_RENDER_MODEL__SET_WATER_MASK.Write(commands.Next(), floor, cell.X, cell.Y, Grid.Of(cell));
            built.Add(new()
            {
                localId = id, boneId = parts.GetValueOrDefault(part), grid = true, shadowTarget = true,
                blockX = cell.X, blockY = cell.Y, place = Grid.Of(cell), angles = towardsCamera,
            });
        }
    }

    /// <summary>Shows or hides lines between the cells that are no walls.</summary>
    public void ShowGrid(Floor floor, bool isShown)
    {
        if (!IsShown || hasGrid == isShown) return;
        hasGrid = isShown;
        NODE_RENDER_MODEL__SET_SHOW_GRID.Write(commands.Next(), this.floor, isShown);
        if (!isShown) return;
        var cells = new bool[floor.Ground.Width, floor.Ground.Height];
        foreach (var cell in floor.Ground.Cells()) cells[cell.X, cell.Y] = floor.Ground[cell] != Tile.Wall;
        NODE_RENDER_MODEL__UPDATE_GRID.Write(commands.Next(), this.floor, cells);
    }

    /// <summary>Hides the lines of the grid for a while, and shows them again after that.</summary>
    public void CoverGrid(bool isCovered)
    {
        if (hasGrid) NODE_RENDER_MODEL__SET_SHOW_GRID.Write(commands.Next(), floor, !isCovered);
    }

    static bool IsNear(Cell cell, Cell here) => Math.Abs(cell.X - here.X) <= Side && cell.Y - here.Y is >= -Ahead and <= Behind;

    void ShowThings(IEnumerable<Item> near)
    {
        var left = near.Where(item => item.Type.Kind != ItemKind.Stairs && GroundParts.On(item) == null).ToDictionary(item => item.Id);
        foreach (var (id, (control, type, at)) in things.ToArray())
            if (!left.Remove(id, out var item) || item.Type != type || item.At != at)
            {
                Remove(id, control);
                if (item != null) left.Add(id, item);
            }
        foreach (var item in left.Values)
        {
            int control = Create(item.Type, Grid.Of(item.At));
            things[item.Id] = (control, item.Type, item.At);
            // Show an item dark if the party has already carried it and left it behind. It needs no more attention.
            if (item is { WasHeld: true, IsGoods: false }) MODEL__SET_ACQUIRED_MODE.Write(commands.Next(), control, true);
        }
    }

    /// <summary>Returns the cell of the item that comes first among these models; null if none of them is an item.</summary>
    public Cell? FindAmong(int[] models) =>
        things.Values.Where(thing => models.Contains(thing.Control)).OrderBy(thing => Array.IndexOf(models, thing.Control)).Select(thing => (Cell?)thing.At).FirstOrDefault();

    /// <summary>Creates the model of an item at a place, and returns its number.</summary>
    public int Create(ItemType type, Vector3 place)
    {
        int control = ids.Take();
        var (name, kind) = Looks.Of(type);
        CREATE_MODEL.Write(commands.Next(), control, Crc32.Of(name), name, name, kind, 0, 0);
        MODEL__SET_POSITION.Write(commands.Next(), control, place);
        MODEL__SET_ROTATE.Write(commands.Next(), control, towardsCamera);
        return control;
    }

    public void Destroy(int control)
    {
        DESTROY_MODEL.Write(commands.Next(), control);
        ids.Free(control);
    }

    void Remove(int thing, int control)
    {
        things.Remove(thing);
        Destroy(control);
    }

    public void Clear()
    {
        foreach (var (id, (control, _, _)) in things.ToArray()) Remove(id, control);
        if (floor != 0) Destroy(floor);
        floor = 0;
        hasGrid = false;
        parts.Clear();
        ground.Clear();
    }
}
