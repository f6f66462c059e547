using Quorlane.Rules;

namespace Quorlane.GameCore.Runs;

/// <summary>Moves the party with the direction ring, around corners but never back. It pauses where the player may want to stop.</summary>
sealed class Dash(Run run, Scout scout, Direction ringDirection)
{
    readonly Being walker = run.Actor;
    readonly HashSet<Cell> visited = [];
    /// <summary>Whether the latest step from <see cref="NextStep"/> leads to an item.</summary>
    bool hasLastStepLedToItem;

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
        bool isNewCell = visited.Add(walker.At);
        bool isFirstStep = visited.Count == 1;
        var alongPassage = isFirstStep ? null : scout.NextInPassage(visited);
        var next = ChooseDirection(alongPassage, isHeld);
        var nextCell = walker.At.Step(next);
        // Only note a wall here. The step is returned all the same, because the caller then turns the member towards the wall.
        IsWallAhead = run.Floor.Ground[nextCell] == Tile.Wall;
        // Pause only once on each cell, so that the party goes on if the player still holds the direction ring.
        bool mayPause = isNewCell && !isFirstStep;
        MustPause = mayPause && HasReasonToPause(alongPassage, nextCell);
        // Remember now whether an item is there. At the next call, the party may already have picked it up.
        hasLastStepLedToItem = HasItem(nextCell);
        bool leadsBack = visited.Contains(nextCell);
        return MustPause || leadsBack ? null : next;
    }

    /// <summary>Returns whether the party should pause: where a passage ends or branches, at an item, before a visible trap, or beside a new item or exit.</summary>
    /// <param name="alongPassage">The direction in which a passage goes on; null if there is none, or if the player has to choose the way.</param>
    bool HasReasonToPause(Direction? alongPassage, Cell nextCell)
    {
        bool isAtEndOfPassage = alongPassage == null && scout.IsPassage(walker.At);
        // Use what the last step has remembered. The party may have picked up the item already, so the floor may no longer show it.
        bool wasItemHere = hasLastStepLedToItem;
        if (isAtEndOfPassage || wasItemHere) return true;
        bool isTrapAhead = run.Floor.ItemAt(nextCell) is { IsSeen: true, Type.Kind: ItemKind.Trap };
        if (isTrapAhead) return true;
        var cellsBeside = Directions.All.Select(side => walker.At.Step(side)).Where(cell => cell != nextCell);
        return cellsBeside.Any(IsNewItemOrExit);
    }

    /// <summary>
    /// Returns the direction of the next step: straight to a foe or a chest in the chosen direction, or else along passages and around corners.
    /// </summary>
    Direction ChooseDirection(Direction? alongPassage, bool isHeld)
    {
        if (FoeAhead != null || PointsAtChest()) return ringDirection;
        if (alongPassage is { } bend) return bend;
        // Go around obstacles if the ring is held, or points diagonally. After a short tap in a straight direction, keep that direction.
        bool goesAroundObstacles = isHeld || ringDirection.IsDiagonal();
        return goesAroundObstacles ? scout.SlideAlong(ringDirection) : ringDirection;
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
