using System.Numerics;
using Quorlane.Engine;
using Quorlane.Rules;

namespace Quorlane.TestScenes;

/// <summary>The cells around the leader with what lies on them, as far as the party knows them. What it does not see now is dark.</summary>
sealed class FloorView
{
    const int Side = 7, Ahead = 10, Behind = 7;
    /// <summary>One in so many walls has something on it.</summary>
    const int Dressed = 3;

    static readonly ShaderValues dark = new();
    static readonly Vector3 Hand = new(0, 0.4f, 0);

    readonly Run run;
    readonly SceneObject root;
    readonly Dictionary<Cell, (SceneObject Part, bool IsLit)> cells = [];
    readonly Dictionary<int, SceneObject> things = [];
    Floor? shown;
    SceneObject parts = null!;

    static FloorView() => dark.Set("_Visible", new Color(0.42f, 0.46f, 0.62f));

    public FloorView(Run run, SceneObject world) => (this.run, root) = (run, new("Floor", world));

    /// <summary>Shows what has come near or into sight, and lets go of what is far away.</summary>
    public void Refresh()
    {
        if (shown != run.Floor) Enter();
        var here = run.Party.Leader.At;
        foreach (var far in cells.Keys.Where(cell => !IsNear(cell, here)).ToArray())
        {
            cells.Remove(far, out var old);
            old.Part.Destroy();
        }
        ShowThings(here);
        for (int y = here.Y - Ahead; y <= here.Y + Behind; y++)
            for (int x = here.X - Side; x <= here.X + Side; x++)
                if (new Cell(x, y) is var cell && IsWorthSeeing(cell)) Show(cell, IsLit(cell));
    }

    static bool IsNear(Cell cell, Cell here) => Math.Abs(cell.X - here.X) <= Side && cell.Y - here.Y is >= -Ahead and <= Behind;

    /// <summary>Known, and not in the middle of the rock.</summary>
    bool IsWorthSeeing(Cell cell) => run.Floor.Ground.Has(cell) && run.Floor.IsKnown(cell) && (IsOpen(cell) || Borders(cell, run.Floor.IsKnown));

    /// <summary>Walls are as bright as what they surround.</summary>
    bool IsLit(Cell cell) => IsOpen(cell) ? IsSeen(cell) : Borders(cell, IsSeen);

    bool IsSeen(Cell cell) => run.Sees(cell);

    bool IsOpen(Cell cell) => run.Floor.Ground.Has(cell) && run.Floor.Ground[cell] != Tile.Wall;
    bool Borders(Cell wall, Func<Cell, bool> on) => Directions.All.Any(way => IsOpen(wall.Step(way)) && on(wall.Step(way)));

    void Enter()
    {
        shown = run.Floor;
        foreach (var child in root.Children.ToArray()) child.Destroy();
        cells.Clear();
        things.Clear();
        string name = $"terrain_{run.Dungeon.Terrain!.Code}{1 + (run.FloorNumber - 1) % 3}";
        parts = Bundles.Find<SceneObject>($"{name}/{name}")!;
    }

    void Show(Cell cell, bool isLit)
    {
        bool isThere = cells.TryGetValue(cell, out var now);
        if (isThere && now.IsLit == isLit) return;
        var part = isThere ? now.Part : Build(cell);
        cells[cell] = (part, isLit);
        foreach (var renderer in part.GetBelow<MeshRenderer>()) renderer.Overrides = isLit ? null : dark;
    }

    SceneObject Build(Cell cell)
    {
        var ground = run.Floor.Ground;
        // The same stones whenever one comes by.
        int chance = (int)((uint)(cell.X * 73856093 ^ cell.Y * 19349663) >> 4) & 0xFFFF;
        // Only walls behind an open place are high, so that none hides anything.
        bool isBehind = IsOpen(cell.Step(Direction.South)) && !IsOpen(cell.Step(Direction.North));
        string part = ground[cell] switch
        {
            Tile.Water => "water",
            Tile.Wall when !isBehind => $"low{1 + chance % 2}",
            Tile.Wall when chance % Dressed == 0 => $"wall{2 + chance / Dressed % 4}",
            Tile.Wall => "wall1",
            _ => $"floor{1 + chance % 4}",
        };
        if (run.Floor.ItemAt(cell)?.Type.Kind == ItemKind.Stairs) part = "stairsdown";
        var built = (parts.Find(part) ?? parts.Find("wall1")!).Copy(root);
        built.Position = BeingView.PlaceOf(cell);
        return built;
    }

    void ShowThings(Cell here)
    {
        var near = run.Floor.Items.Where(item => item.IsSeen && IsNear(item.At, here)).ToDictionary(item => item.Id);
        foreach (int gone in things.Keys.Where(id => !near.ContainsKey(id) || things[id].Position != PlaceOf(near[id])).ToArray())
        {
            things.Remove(gone, out var thing);
            thing!.Destroy();
        }
        foreach (var item in near.Values)
            if (!things.ContainsKey(item.Id)) (things[item.Id] = Make(item)).Position = PlaceOf(item);
    }

    /// <summary>Lets a thing fly. What becomes of it is told by the rules.</summary>
    public void Throw(ItemType type, Cell from, Cell to, float seconds)
    {
        var thing = ThingPictures.Stand(ThingPictures.Of(type, run.Guises.Knows(type)), root);
        thing.Position = BeingView.PlaceOf(from) + Hand;
        thing.MoveTo(BeingView.PlaceOf(to) + Hand, seconds, Ease.Linear).AtEnd(thing.Destroy);
    }

    static Vector3 PlaceOf(Item item) => BeingView.PlaceOf(item.At);

    SceneObject Make(Item item)
    {
        switch (item.Type.Kind)
        {
            // They are a part of the floor, which may have been whole until now.
            case ItemKind.Stairs:
                if (cells.Remove(item.At, out var whole)) whole.Part.Destroy();
                return new("Stairs", root);
            case ItemKind.Exit or ItemKind.Portal: return parts.Find("portal")!.Copy(root);
            case ItemKind.Door: return parts.Find("door")!.Copy(root);
        }
        var thing = new SceneObject(item.Type.Code, root);
        var picture = ThingPictures.Stand(ThingPictures.Of(item.Type, run.Guises.Knows(item.Type)), thing);
        bool lies = item.Type.Kind == ItemKind.Trap;
        picture.Angles = new(lies ? 90 : 40, 0, 0);
        picture.Position = lies ? new(0, 0.03f, -0.31f) : new(0, 0.06f, -0.2f);
        return thing;
    }
}
