namespace Quorlane.Rules;

public enum Shape : byte
{
    Self,
    /// <summary>One of the own side, of the doer's choice.</summary>
    Friend,
    /// <summary>All of the own side on the floor.</summary>
    Party,
    /// <summary>Those of the own side with the same resonance.</summary>
    Kin,
    /// <summary>The next cell ahead; with a width of 3 or 5 also those beside it.</summary>
    Front,
    Around,
    /// <summary>The first one in a straight line.</summary>
    Shot,
    /// <summary>The last one in a straight line, over the heads of the others.</summary>
    Lob,
    /// <summary>All in a straight line.</summary>
    Beam,
    /// <summary>A triangle that widens ahead.</summary>
    Fan,
    /// <summary>All that are two steps one way and one the other, around corners and friends.</summary>
    Leap,
    /// <summary>One of those in sight, whom chance picks.</summary>
    Any,
    /// <summary>All in the same room, or nearby in a passage.</summary>
    Room,
    Floor,
}

/// <summary>
/// Whom a deed reaches: "front 3", "shot 8". A number after the first says how far it spreads around what a shot meets: "shot 8 1".
/// </summary>
public sealed record Reach(Shape Shape = Shape.Self, int Range = 1, int Burst = 0)
{
    /// <summary>How near a foe has to be for it to be worth a thought. Who strengthens itself does so shortly before a fight.</summary>
    public int Distance => Shape switch
    {
        Shape.Front => 1, Shape.Leap => 2, Shape.Around => Range, Shape.Shot or Shape.Lob => Range + Burst,
        Shape.Beam or Shape.Fan => Range, Shape.Any or Shape.Room or Shape.Floor => Ground.MostWidth, _ => 3,
    };

    /// <summary>It never reaches a foe.</summary>
    public bool IsForFriends => Shape <= Shape.Kin;
    public bool NeedsDirection => Shape is Shape.Front or Shape.Shot or Shape.Lob or Shape.Beam or Shape.Fan;

    /// <summary>Finds all beings that a deed from a cell would meet, whomever it is meant for.</summary>
    public void Find(Floor floor, Being by, Cell from, Direction direction, List<Being> found)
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
                    if (being == by || being.Side == by.Side && being.Species.Resonance != null && being.Species.Resonance == by.Species.Resonance)
                        found.Add(being);
                break;
            case Shape.Front:
                for (int turn = -(Range / 2); turn <= Range / 2; turn++) Add(floor, from, direction.Turn(turn), found);
                break;
            case Shape.Around:
                foreach (var being in floor.Beings)
                    if (being != by && being.At.To(from) <= Range && (Range > 1 || floor.Ground.IsCornerFree(from, from.Toward(being.At))))
                        found.Add(being);
                break;
            case Shape.Shot:
                var (end, hit) = floor.Shoot(by, from, direction, Range);
                if (Burst > 0) floor.FindAround(end, Burst, found);
                else if (hit != null) found.Add(hit);
                break;
            case Shape.Lob:
                FindAlong(floor, from, direction, found);
                var last = found.FindLast(being => being.IsFoeOf(by));
                found.Clear();
                if (last != null) floor.FindAround(last.At, Burst, found);
                break;
            case Shape.Beam:
                FindAlong(floor, from, direction, found);
                break;
            case Shape.Leap:
                foreach (var being in floor.Beings)
                    if (Math.Abs(being.At.X - from.X) * Math.Abs(being.At.Y - from.Y) == 2) found.Add(being);
                break;
            case Shape.Fan:
                foreach (var being in floor.Beings)
                    if (being != by && being.At.To(from) <= Range && from.Toward(being.At) == direction && floor.IsLineFree(from, being.At))
                        found.Add(being);
                break;
            case Shape.Any:
            case Shape.Room:
                foreach (var being in floor.Beings)
                    if (being != by && floor.Sees(from, being.At)) found.Add(being);
                break;
            case Shape.Floor:
                foreach (var being in floor.Beings)
                    if (being != by) found.Add(being);
                break;
        }
    }

    void FindAlong(Floor floor, Cell from, Direction direction, List<Being> found)
    {
        for (int i = 0; i < Range && floor.Ground.IsCornerFree(from, direction) && floor.Ground[from.Step(direction)] != Tile.Wall; i++)
        {
            from = from.Step(direction);
            if (floor.BeingAt(from) is { } met) found.Add(met);
        }
    }

    static void Add(Floor floor, Cell from, Direction direction, List<Being> found)
    {
        if (floor.Ground.IsCornerFree(from, direction) && floor.BeingAt(from.Step(direction)) is { } being) found.Add(being);
    }
}
