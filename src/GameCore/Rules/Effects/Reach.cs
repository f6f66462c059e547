namespace Quorlane.GameCore.Rules;

public enum Shape : byte
{
    Self,
    /// <summary>One of the own side, of the doer's choice.</summary>
    Friend,
    /// <summary>All of the own side on the floor.</summary>
    Party,
    /// <summary>The next cell ahead; with a width of 3 or 5 also those beside it.</summary>
    Front,
    Around,
    /// <summary>The first one in a straight line.</summary>
    Shot,
    /// <summary>All in a straight line.</summary>
    Beam,
    /// <summary>A triangle that widens ahead.</summary>
    Fan,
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
        Shape.Front => 1, Shape.Around => Range, Shape.Shot => Range + Burst, Shape.Beam or Shape.Fan => Range, Shape.Room or Shape.Floor => Ground.MostWidth, _ => 3,
    };

    public bool NeedsDirection => Shape is Shape.Front or Shape.Shot or Shape.Beam or Shape.Fan;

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
            case Shape.Front:
                for (int turn = -(Range / 2); turn <= Range / 2; turn++) Add(floor, from, direction.Turn(turn), found);
                break;
            case Shape.Around:
                foreach (var being in floor.Beings)
                    if (being != by && being.At.To(from) <= Range && (Range > 1 || floor.Ground.IsCornerFree(from, from.Toward(being.At)))) found.Add(being);
                break;
            case Shape.Shot:
                var (end, hit) = floor.Shoot(by, from, direction, Range);
                if (Burst > 0) floor.FindAround(end, Burst, found);
                else if (hit != null) found.Add(hit);
                break;
            case Shape.Beam:
                var at = from;
                for (int i = 0; i < Range && floor.Ground.IsCornerFree(at, direction) && floor.Ground[at.Step(direction)] != Tile.Wall; i++)
                {
                    at = at.Step(direction);
                    if (floor.BeingAt(at) is { } met) found.Add(met);
                }
                break;
            case Shape.Fan:
                foreach (var being in floor.Beings)
                    if (being != by && being.At.To(from) <= Range && from.Toward(being.At) == direction && floor.IsLineFree(from, being.At)) found.Add(being);
                break;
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

    static void Add(Floor floor, Cell from, Direction direction, List<Being> found)
    {
        if (floor.Ground.IsCornerFree(from, direction) && floor.BeingAt(from.Step(direction)) is { } being) found.Add(being);
    }
}
