namespace Quorlane.Rules;

/// <summary>The shape of the area that a deed reaches. The first shapes, up to <see cref="Kin"/>, only reach friends.</summary>
public enum Shape : byte
{
    Self,
    /// <summary>One friend, chosen by the user.</summary>
    Friend,
    /// <summary>All friends on the floor.</summary>
    Party,
    /// <summary>The being that uses the skill, and all its friends who have the same resonance skill.</summary>
    Kin,
    /// <summary>The cell ahead. With a range of 3 or 5, also one or two cells on each side of it.</summary>
    Front,
    Around,
    /// <summary>The first foe in a straight line.</summary>
    Shot,
    /// <summary>The last foe in a straight line. The projectile flies over the others.</summary>
    Lob,
    /// <summary>All beings in a straight line.</summary>
    Beam,
    /// <summary>All beings in a triangle that gets wider with the distance.</summary>
    Fan,
    /// <summary>The cells that are two steps away in one direction and one step in the other, like the moves of a knight in chess.</summary>
    Leap,
    /// <summary>One random being in sight.</summary>
    Any,
    /// <summary>All beings in sight: in the same room, or nearby in a passage.</summary>
    Room,
    Floor,
}

/// <summary>Which cells a deed reaches. "shot 8 1" in the data tables is a shot with range 8, and radius 1 around the point of impact.</summary>
public sealed record Reach(Shape Shape = Shape.Self, int Range = 1, int Burst = 0)
{
    /// <summary>
    /// The largest distance to a foe, in steps, at which the deed is useful. Deeds for friends also have such a limit,
    /// because monsters only help their friends while a foe is near.
    /// </summary>
    public int Distance => Shape switch
    {
        Shape.Front => 1, Shape.Leap => 2, Shape.Around => Range, Shape.Shot or Shape.Lob => Range + Burst,
        Shape.Beam or Shape.Fan => Range, Shape.Any or Shape.Room or Shape.Floor => Ground.MaxWidth, _ => 3,
    };

    /// <summary>Whether the deed only reaches friends.</summary>
    public bool IsForFriends => Shape <= Shape.Kin;
    public bool NeedsDirection => Shape is Shape.Front or Shape.Shot or Shape.Lob or Shape.Beam or Shape.Fan;

    /// <summary>Finds all beings within the reach of a deed, even those for which it is not meant, such as friends for an attack.</summary>
    public void FindBeings(Floor floor, Being by, Cell from, Direction direction, List<Being> found)
    {
        found.Clear();
        switch (Shape)
        {
            case Shape.Self:
                found.Add(by);
                break;
            case Shape.Friend:
            case Shape.Party:
                foreach (var being in floor.Beings)
                    if (being.Side == by.Side) found.Add(being);
                break;
            case Shape.Kin:
                foreach (var being in floor.Beings)
                    if (being == by || IsKin(being, by)) found.Add(being);
                break;
            case Shape.Front:
            case Shape.Beam:
                FindAhead(floor, from, direction, found);
                break;
            case Shape.Shot:
                var (end, hit) = floor.Shoot(by, from, direction, Range);
                if (Burst > 0) floor.FindAround(end, Burst, found);
                else if (hit != null) found.Add(hit);
                break;
            case Shape.Lob:
                FindAroundLastFoe(floor, by, from, direction, found);
                break;
            default:
                foreach (var being in floor.Beings)
                    if (being != by && Covers(floor, from, direction, being.At)) found.Add(being);
                break;
        }
    }

    /// <summary>Finds the beings around the farthest foe in a straight line, because lobs fly over the nearer ones.</summary>
    void FindAroundLastFoe(Floor floor, Being by, Cell from, Direction direction, List<Being> found)
    {
        FindAhead(floor, from, direction, found);
        var lastFoe = found.FindLast(being => being.IsFoeOf(by));
        found.Clear();
        if (lastFoe != null) floor.FindAround(lastFoe.At, Burst, found);
    }

    /// <summary>Returns the cells that a deed would reach from a given cell. For a shot, these are all cells on its way.</summary>
    public IEnumerable<Cell> CellsFrom(Floor floor, Cell from, Direction direction) => Shape switch
    {
        Shape.Shot => CellsAhead(floor, from, direction).TakeWhile(cell => floor.ItemAt(cell) is not { Type.IsSolid: true }),
        Shape.Front or Shape.Lob or Shape.Beam => CellsAhead(floor, from, direction),
        _ => floor.Ground.Cells().Where(cell => cell != from && Covers(floor, from, direction, cell)),
    };

    /// <summary>Returns whether two beings are friends with the same resonance skill.</summary>
    static bool IsKin(Being one, Being other) =>
        one.Side == other.Side && one.Species.Resonance != null && one.Species.Resonance == other.Species.Resonance;

    /// <summary>Returns whether the deed reaches a cell. Only for shapes that do not follow a straight line.</summary>
    bool Covers(Floor floor, Cell from, Direction direction, Cell cell) => Shape switch
    {
        Shape.Around => cell.StepsTo(from) <= Range && (Range > 1 || floor.Ground.IsCornerFree(from, from.DirectionTo(cell))),
        Shape.Leap => Math.Abs(cell.X - from.X) * Math.Abs(cell.Y - from.Y) == 2,
        Shape.Fan => cell.StepsTo(from) <= Range && from.DirectionTo(cell) == direction && floor.IsLineFree(from, cell),
        Shape.Any or Shape.Room => floor.Sees(from, cell),
        _ => Shape == Shape.Floor,
    };

    IEnumerable<Cell> CellsAhead(Floor floor, Cell from, Direction direction)
    {
        if (Shape == Shape.Front)
        {
            // A range of 3 means the cell ahead and one cell on each side of it.
            int turnsToSide = Range / 2;
            for (int turn = -turnsToSide; turn <= turnsToSide; turn++)
                if (floor.Ground.IsCornerFree(from, direction.Turn(turn))) yield return from.Step(direction.Turn(turn));
            yield break;
        }
        var cell = from;
        for (int i = 0; i < Range; i++)
        {
            var next = cell.Step(direction);
            if (!floor.Ground.IsCornerFree(cell, direction) || !floor.LetsShotsPass(next)) yield break;
            cell = next;
            yield return cell;
        }
    }

    void FindAhead(Floor floor, Cell from, Direction direction, List<Being> found)
    {
        foreach (var cell in CellsAhead(floor, from, direction))
            if (floor.BeingAt(cell) is { } met) found.Add(met);
    }
}
