using Quorlane.Rules;

namespace Quorlane.GameCore.Runs;

/// <summary>Moves the party with the direction ring, around corners but never back. It pauses where the player may want to stop.</summary>
sealed class Dash(Run run, Scout scout, Direction ringDirection)
{
    readonly Being walker = run.Actor;
    readonly HashSet<Cell> visited = [];
    /// <summary>Whether an item lay on the party's present cell before the party stepped there. The party may have picked it up since.</summary>
    bool hadItemHere;

    /// <summary>Returns whether the same member still moves, and the player pushes the direction ring the same way.</summary>
    public bool IsFor(Direction ring) => ring == ringDirection && run.Actor == walker;

    /// <summary>Whether the party pauses here, so that the player can let go of the direction ring.</summary>
    public bool MustPause { get; private set; }
    /// <summary>Whether a wall blocks the next step.</summary>
    public bool IsWallAhead { get; private set; }
    /// <summary>Whether the player pushes the direction ring towards a foe behind a corner, where no blow reaches him.</summary>
    public bool PointsAtFoeBehindCorner => FoeAhead != null && !run.Floor.Ground.AreNeighbors(walker.At, FoeAhead.At);

    Being? FoeAhead => run.FoeAt(walker.At.Step(ringDirection));

    /// <summary>Returns whether the direction ring points at a chest or another thing that the party opens by walking into it.</summary>
    bool PointsAtChest()
    {
        var cell = walker.At.Step(ringDirection);
        return run.Floor.ItemAt(cell) is { IsSeen: true, Type.IsSolid: true } && run.Floor.Ground.AreNeighbors(walker.At, cell);
    }

    /// <summary>Returns the direction of the next step; null while the party pauses, or if the step would lead back.</summary>
    /// <param name="isHeld">Whether the direction ring is held, and not only tapped.</param>
    public Direction? NextStep(bool isHeld)
    {
        bool isNewPlace = visited.Add(walker.At);
        bool isFirstStep = visited.Count == 1;
        var alongPassage = isFirstStep ? null : scout.NextInPassage(visited);
        var next = ChooseDirection(alongPassage, isHeld);
        var ahead = walker.At.Step(next);
        // Return the step even if a wall is ahead, because the caller then turns the member.
        IsWallAhead = run.Floor.Ground[ahead] == Tile.Wall;
        bool isAtEndOfPassage = alongPassage == null && scout.IsPassage(walker.At);
        // Pause only once on each cell, so that the party goes on if the player still holds the direction ring.
        bool mayPause = isNewPlace && !isFirstStep;
        MustPause = mayPause && (isAtEndOfPassage || hadItemHere || HasReasonToPause(ahead));
        // The party may pick up the item when it gets there.
        hadItemHere = HasItem(ahead);
        bool leadsBack = visited.Contains(ahead);
        return MustPause || leadsBack ? null : next;
    }

    /// <summary>Returns whether the party should pause before a visible trap, or beside a new item or exit.</summary>
    bool HasReasonToPause(Cell ahead)
    {
        bool isTrapAhead = run.Floor.ItemAt(ahead) is { IsSeen: true, Type.Kind: ItemKind.Trap };
        if (isTrapAhead) return true;
        var cellsBeside = Directions.All.Select(side => walker.At.Step(side)).Where(cell => cell != ahead);
        return cellsBeside.Any(IsNewItemOrExit);
    }

    /// <summary>Returns where the ring points if a foe or a chest is there. Otherwise follows passages and goes around corners.</summary>
    Direction ChooseDirection(Direction? alongPassage, bool isHeld)
    {
        if (FoeAhead != null || PointsAtChest()) return ringDirection;
        if (alongPassage is { } bend) return bend;
        // After a short tap, a straight step goes exactly where the ring points.
        bool mayChangeDirection = isHeld || ringDirection.IsDiagonal();
        return mayChangeDirection ? scout.SlideAlong(ringDirection) : ringDirection;
    }

    bool HasItem(Cell cell) => run.Floor.ItemAt(cell) is { IsSeen: true };

    /// <summary>Returns whether the cell has an item or is an exit of the room, and the party has not been beside it before.</summary>
    bool IsNewItemOrExit(Cell cell)
    {
        bool isExit = scout.IsPassage(cell) && !scout.IsPassage(walker.At);
        if (!HasItem(cell) && !isExit) return false;
        bool wasBesideBefore = visited.Any(earlier => earlier != walker.At && earlier.StepsTo(cell) <= 1);
        return !wasBesideBefore;
    }
}
