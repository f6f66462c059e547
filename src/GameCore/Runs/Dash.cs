using Quorlane.Rules;

namespace Quorlane.GameCore.Runs;

/// <summary>
/// The way that the ring tells the one who goes. Held, it leads on past what juts in, and along a passage round all bends, but never back. Where something new
/// lies beside the way, or was taken, and before a trap that one sees, the party waits a moment, so that the player can let go there.
/// </summary>
sealed class Dash(Run run, Scout scout, Direction way)
{
    readonly Being walker = run.Actor;
    readonly HashSet<Cell> trodden = [];
    /// <summary>The last step led onto something.</summary>
    bool wasForThing;

    /// <summary>The same ring still leads the same one.</summary>
    public bool IsFor(Direction ring) => ring == way && run.Actor == walker;

    /// <summary>Where the party has just come, it may want to stay.</summary>
    public bool Pauses { get; private set; }
    /// <summary>It leads against a wall.</summary>
    public bool IsBlocked { get; private set; }
    /// <summary>It points at a foe round a corner, where nobody strikes him.</summary>
    public bool PointsAtFoeBehindCorner => Foe != null && !run.Floor.Ground.AreNeighbors(walker.At, Foe.At);

    /// <summary>It points at a chest or the like, which is to be opened.</summary>
    bool IsForSolid => walker.At.Step(way) is var cell && run.Floor.ItemAt(cell) is { IsSeen: true, Type.IsSolid: true } && run.Floor.Ground.AreNeighbors(walker.At, cell);

    Being? Foe => run.FoeAt(walker.At.Step(way));

    public Direction? NextStep(bool isHeld)
    {
        var at = walker.At;
        bool isNew = trodden.Add(at) && trodden.Count > 1;
        // How to set out, the ring says.
        var on = trodden.Count > 1 ? scout.NextInPassage(trodden) : null;
        // A mere tap means one step, but nobody cuts a corner. Whoever points at a foe or a chest does not want to go past.
        var next = Foe != null || IsForSolid ? way : on ?? (isHeld || way.IsDiagonal() ? scout.SlideAlong(way) : way);
        var ahead = at.Step(next);
        bool leadsOntoTrap = run.Floor.ItemAt(ahead) is { IsSeen: true, Type.Kind: ItemKind.Trap };
        bool passesNews = Directions.All.Any(side => at.Step(side) != ahead && IsNews(at.Step(side)));
        Pauses = isNew && (wasForThing || leadsOntoTrap || on == null && scout.IsPassage(at) || passesNews);
        wasForThing = IsThing(ahead);
        IsBlocked = run.Floor.Ground[ahead] == Tile.Wall;
        return Pauses || trodden.Contains(ahead) ? null : next;
    }

    bool IsThing(Cell cell) => run.Floor.ItemAt(cell) is { IsSeen: true };

    /// <summary>A thing, or a way out of the room, which was not beside the party before.</summary>
    bool IsNews(Cell cell) => (IsThing(cell) || scout.IsPassage(cell) && !scout.IsPassage(walker.At))
        && !trodden.Any(old => old != walker.At && old.StepsTo(cell) <= 1);
}
