using System.Numerics;
using Quorlane.Rules;
using static Quorlane.Records.FromNativeCommand;

namespace Quorlane.GameCore.Presentation;

/// <summary>The ground of a floor, and the items on it. Only known cells near the party are visible.</summary>
sealed class Scenery(CommandQueue commands, ControlIds ids)
{
    /// <summary>The number of cells that are visible on the left and on the right side of the controlled member.</summary>
    const int CellsBeside = 8;
    /// <summary>The number of cells that are visible north of the controlled member.</summary>
    const int CellsNorth = 11;
    /// <summary>The number of cells that are visible south of the controlled member.</summary>
    const int CellsSouth = 8;
    /// <summary>How many seconds to wait at most for the terrain's parts. After that, the run continues without terrain.</summary>
    const float PartsLimit = 5;
    /// <summary>The number of different carpets for shops.</summary>
    const int ShopFloors = 3;
    /// <summary>Added to the id of a cell's ground to get the id of the object on this cell, such as a door.</summary>
    const int FixtureOffset = Ground.MaxWidth * Ground.MaxHeight;

    static readonly Vector3 towardsCamera = new(0, 180, 0);

    /// <summary>The client's ids of the parts from which it can build the terrain, by names such as "wall1".</summary>
    readonly Dictionary<string, int> partIds = [];
    /// <summary>The names of the parts that are walls with a decoration.</summary>
    string[] decoratedWalls = [];

    /// <summary>The nodes that were built on this floor, by their ids. A node is one part of the terrain, placed on a cell.</summary>
    readonly Dictionary<int, (string Part, bool IsShown)> builtNodes = [];
    /// <summary>New nodes that must still be sent to the client.</summary>
    readonly List<MapNode> newNodes = [];
    /// <summary>Nodes that the client must still show or hide.</summary>
    readonly List<NodeVisible> changedNodes = [];

    /// <summary>The items that are shown on the floor, by their ids.</summary>
    readonly Dictionary<int, ShownItem> items = [];
    /// <param name="Model">The client's id for the model of the item.</param>
    readonly record struct ShownItem(int Model, ItemType Type, Cell At);
    bool hasGrid;

    public bool HasFloor => FloorModel != 0;

    /// <summary>The client's id for the terrain of this floor; 0 if there is none.</summary>
    public int FloorModel { get; private set; }

    /// <summary>Creates the terrain of a floor. Returns a pause until the client has loaded it, because <see cref="Update"/> needs its parts.</summary>
    public Pause CreateTerrain(Dungeon dungeon, int floorNumber)
    {
        Clear();
        FloorModel = ids.Take();
        // Only models of beings have a circle around their feet and a key in the table of creatures.
        const int NoCircle = 0, NoCreature = 0;
        const string NoName = "", NoFile = "";
        uint look = Looks.Of(dungeon, floorNumber).Symbol;
        CREATE_MODEL.Write(commands.Next(), FloorModel, look, NoName, NoFile, ModelKind.RandomMap, NoCircle, NoCreature);
        // Wait until the client has reported the parts of the terrain, but not longer than PartsLimit.
        return new(PartsLimit, () => partIds.Count > 0);
    }

    /// <summary>Called when the client reports the names and the ids of a terrain's parts.</summary>
    public void SetParts(int terrain, IEnumerable<(string Name, int Id)> reported)
    {
        if (terrain != FloorModel) return;
        foreach (var (name, id) in reported) partIds[name.TrimStart('_')] = id;
        decoratedWalls = [.. partIds.Keys.Where(GroundParts.IsDecoratedWall)];
    }

    /// <summary>Shows all known cells and items near the controlled member, and hides those that are too far away.</summary>
    public void Update(Run run)
    {
        // The client reports the parts from which cells are built as soon as it has loaded the terrain.
        bool isTerrainLoaded = partIds.Count > 0;
        if (!isTerrainLoaded) return;
        var controlledMember = run.Guided;
        var center = controlledMember.At;
        HideFarParts(center);
        foreach (var cell in KnownCellsAround(run.Floor, center))
        {
            int groundId = Ground.IndexOf(cell);
            UpdatePart(run, groundId, cell, GroundParts.At(run.Floor, cell, decoratedWalls));
            // Doors, portals and exits are items, but the client draws them as parts of the terrain. PartFor returns null for other items.
            string? partForItem = GroundParts.PartFor(run.Floor.ItemAt(cell));
            // The offset gives this part another id than the ground of the cell.
            UpdatePart(run, groundId + FixtureOffset, cell, partForItem);
        }
        SendParts(run.Floor);
        ShowItems(run.Floor.Items.Where(item => item.IsSeen && IsNear(item.At, center) && !IsUnderMember(run.Floor, item)));
    }

    /// <summary>Returns whether a party member stands on an item. Such an item is hidden, because it would stick out of his boots.</summary>
    static bool IsUnderMember(Floor floor, Item item) => item.Type.IsCarried && floor.BeingAt(item.At) is { Side: Side.Party };

    static bool IsNear(Cell cell, Cell center)
    {
        int cellsToSouth = cell.Y - center.Y;
        return Math.Abs(cell.X - center.X) <= CellsBeside && cellsToSouth is >= -CellsNorth and <= CellsSouth;
    }

    static IEnumerable<Cell> KnownCellsAround(Floor floor, Cell center)
    {
        for (int y = center.Y - CellsNorth; y <= center.Y + CellsSouth; y++)
            for (int x = center.X - CellsBeside; x <= center.X + CellsBeside; x++)
            {
                var cell = new Cell(x, y);
                if (floor.Ground.Has(cell) && floor.IsKnown(cell)) yield return cell;
            }
    }

    void HideFarParts(Cell center)
    {
        foreach (var (nodeId, (part, isShown)) in builtNodes.ToArray())
        {
            var cell = Ground.CellAt(nodeId % FixtureOffset);
            if (isShown && !IsNear(cell, center)) Show(nodeId, part, isShown: false);
        }
    }

    /// <summary>Makes a cell show the wanted wall, floor, door or the like. If nothing is wanted, hides what is there.</summary>
    /// <param name="nodeId">The id of the cell's ground, or of the object on the cell, see <see cref="FixtureOffset"/>.</param>
    /// <param name="wanted">The name of the wanted part of the terrain; null for none.</param>
    void UpdatePart(Run run, int nodeId, Cell cell, string? wanted)
    {
        var (builtPart, isShown) = builtNodes.GetValueOrDefault(nodeId);
        bool isWanted = wanted != null;
        if (isWanted && wanted != builtPart) Build(run, nodeId, cell, wanted!);
        else if (builtPart != null && isShown != isWanted) Show(nodeId, builtPart, isWanted);
    }

    void Show(int nodeId, string partName, bool isShown)
    {
        builtNodes[nodeId] = (partName, isShown);
        changedNodes.Add(new() { localId = nodeId, visible = isShown });
    }

    void Build(Run run, int nodeId, Cell cell, string partName)
    {
        builtNodes[nodeId] = (partName, IsShown: true);
        var position = Grid.PositionOf(cell);
        var ground = run.Floor.Ground;
        bool isInShop = run.Shop?.Room is { } shopRoom && ground[cell] == Tile.Room && ground.RoomAt(cell) == shopRoom;
        if (isInShop)
        {
            // There are several carpets for shops, which take turns from floor to floor.
            int carpet = run.FloorNumber % ShopFloors;
            NODE_RENDER_MODEL__SET_SHOP_FLOOR.Write(commands.Next(), FloorModel, cell.X, cell.Y, carpet, position);
        }
        bool isWater = ground[cell] == Tile.Water;
        if (isWater) NODE_RENDER_MODEL__SET_WATER_MASK.Write(commands.Next(), FloorModel, cell.X, cell.Y, position);
        // A node is one part of the terrain on a cell. "boneId" is the client's id for the model of this part.
        newNodes.Add(new()
        {
            localId = nodeId, boneId = partIds.GetValueOrDefault(partName), grid = true, shadowTarget = true,
            blockX = cell.X, blockY = cell.Y, place = position, angles = towardsCamera,
        });
    }

    /// <summary>Sends the new walls, floors, doors and so on to the client, and tells it which of the old ones to show or hide.</summary>
    void SendParts(Floor floor)
    {
        // Tell the client separately if the new parts of the terrain include water.
        bool hasNewWater = newNodes.Exists(node => floor.Ground[new(node.blockX, node.blockY)] == Tile.Water);
        if (hasNewWater) NODE_RENDER_MODEL__APPLY_WATER_MASK.Write(commands.Next(), FloorModel);
        if (newNodes.Count > 0) NODE_RENDER_MODEL__SETUP_LOCAL.Write(commands.Next(), FloorModel, [.. newNodes]);
        if (changedNodes.Count > 0) NODE_RENDER_MODEL__DIFF_UPDATE_VISIBLE.Write(commands.Next(), FloorModel, [.. changedNodes]);
        newNodes.Clear();
        changedNodes.Clear();
    }

    /// <summary>Shows or hides the lines around all cells that are not walls.</summary>
    public void ShowGrid(Floor floor, bool wantsGrid)
    {
        if (!HasFloor || hasGrid == wantsGrid) return;
        hasGrid = wantsGrid;
        NODE_RENDER_MODEL__SET_SHOW_GRID.Write(commands.Next(), FloorModel, wantsGrid);
        if (!wantsGrid) return;
        var hasLines = new bool[floor.Ground.Width, floor.Ground.Height];
        foreach (var cell in floor.Ground.Cells()) hasLines[cell.X, cell.Y] = floor.Ground[cell] != Tile.Wall;
        NODE_RENDER_MODEL__UPDATE_GRID.Write(commands.Next(), FloorModel, hasLines);
    }

    /// <summary>Hides the grid while something covers the screen, and shows it again after that.</summary>
    public void CoverGrid(bool isCovered)
    {
        if (hasGrid) NODE_RENDER_MODEL__SET_SHOW_GRID.Write(commands.Next(), FloorModel, !isCovered);
    }

    /// <summary>Shows these items and no others.</summary>
    void ShowItems(IEnumerable<Item> visible)
    {
        var wanted = visible.Where(HasModel).ToDictionary(item => item.Id);
        RemoveOutdatedItems(wanted);
        foreach (var item in wanted.Values.Where(item => !items.ContainsKey(item.Id))) ShowNewItem(item);

        // Stairs, doors, portals and exits are built as parts of the terrain.
        static bool HasModel(Item item) => item.Type.Kind != ItemKind.Stairs && GroundParts.PartFor(item) == null;
    }

    /// <summary>Removes the models of items that are not wanted any more. An item that has changed or lies elsewhere gets a new model.</summary>
    void RemoveOutdatedItems(Dictionary<int, Item> wanted)
    {
        foreach (var (id, shown) in items.ToArray())
        {
            bool isSame = wanted.TryGetValue(id, out var item) && item.Type == shown.Type && item.At == shown.At;
            if (!isSame) RemoveItem(id, shown.Model);
        }
    }

    void ShowNewItem(Item item)
    {
        int model = Create(item.Type, Grid.PositionOf(item.At));
        items[item.Id] = new(model, item.Type, item.At);
        // Darken an item that the party has already carried and left behind, because it needs no more attention.
        if (item is { WasHeld: true, IsGoods: false }) MODEL__SET_ACQUIRED_MODE.Write(commands.Next(), model, true);
    }

    /// <summary>Returns the cell of the item that comes first among these models; null if none of them is an item.</summary>
    public Cell? FindAmong(int[] models)
    {
        var found = items.Values.Where(item => models.Contains(item.Model)).OrderBy(item => Array.IndexOf(models, item.Model));
        return found.Select(item => (Cell?)item.At).FirstOrDefault();
    }

    /// <summary>Creates the model of an item at a position, and returns the model's id.</summary>
    public int Create(ItemType type, Vector3 place)
    {
        int model = ids.Take();
        var (name, kind) = Looks.Of(type);
        // Only models of beings have a circle around their feet and a key in the table of creatures.
        const int NoCircle = 0, NoCreature = 0;
        // The client finds some models by the checksum of their name, and others by the name itself. The file has the same name as the model.
        uint look = Crc32.Of(name);
        string file = name;
        CREATE_MODEL.Write(commands.Next(), model, look, name, file, kind, NoCircle, NoCreature);
        MODEL__SET_POSITION.Write(commands.Next(), model, place);
        MODEL__SET_ROTATE.Write(commands.Next(), model, towardsCamera);
        return model;
    }

    public void Destroy(int model)
    {
        DESTROY_MODEL.Write(commands.Next(), model);
        ids.Free(model);
    }

    void RemoveItem(int id, int model)
    {
        items.Remove(id);
        Destroy(model);
    }

    public void Clear()
    {
        foreach (var (id, shown) in items.ToArray()) RemoveItem(id, shown.Model);
        if (FloorModel != 0) Destroy(FloorModel);
        FloorModel = 0;
        hasGrid = false;
        partIds.Clear();
        builtNodes.Clear();
    }
}
