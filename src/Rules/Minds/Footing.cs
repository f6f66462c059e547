namespace Quorlane.Rules;

/// <summary>Finds cells from which a member of the party can hit a foe.</summary>
/// <param name="maxStepsToLeader">The greatest distance of such a cell from the leader, in steps.</param>
sealed class Footing(Run run, Being being, Being foe, int maxStepsToLeader)
{
    /// <summary>The distance in steps from the foe to the cells beside him.</summary>
    const int Beside = 1;
    /// <summary>The smallest distance in steps at which a cell is not beside the foe any more. Shooters prefer such cells.</summary>
    const int NotBeside = 2;

    readonly Hazard avoided = Caution.Of(run, being).AvoidedIfPossible | Hazard.Plant;

    public bool HitsFromHere => HitsFrom(being.At);

    /// <summary>Returns a step towards a cell from which a shooter can hit the foe from a distance; null if none helps.</summary>
    public Command? StepIntoReach()
    {
        bool standsWell = HitsFromHere && being.At.StepsTo(foe.At) >= NotBeside;
        if (standsWell) return null;
        // Usually, only a cell that is one step away is worth the time.
        if (FindStep(NotBeside, onlyOneStep: true) is { } step) return step;
        if (HitsFromHere) return null;
        bool isLongFight = Tactics.NeedsManyBlows(run, foe);
        if (!isLongFight) return null;
        // In a long fight, it is worth going farther, or even standing beside the foe.
        return FindStep(NotBeside) ?? FindStep(Beside);
    }

    /// <summary>Returns a step to another cell that reaches the foe, if a friend needs this one. In a short fight, it is not worth it.</summary>
    public Command? StepAside()
    {
        if (!Tactics.NeedsManyBlows(run, foe)) return null;
        bool doesFriendNeedPlace = run.Party.Living.Any(friend => new Footing(run, friend, foe, maxStepsToLeader).NeedsPlaceOf(being));
        if (!doesFriendNeedPlace) return null;
        return FindStep(NotBeside, onlyOneStep: true) ?? FindStep(Beside, onlyOneStep: true);
    }

    /// <summary>Returns whether <paramref name="other"/> stands on the only cell from which this member could hit the foe.</summary>
    bool NeedsPlaceOf(Being other)
    {
        if (being == run.Party.Leader || !run.Floor.Ground.AreNeighbors(being.At, other.At)) return false;
        if (!being.CanAct || !being.CanWalk || HitsFromHere) return false;
        bool hasOtherPlace = FindWay(HitsFrom, IsFree) != null;
        return !hasOtherPlace && FindWay(HitsFrom, cell => cell == other.At || IsFree(cell)) != null;
    }

    /// <summary>Returns the first step to the nearest cell from which the member can hit the foe; null if there is none.</summary>
    /// <param name="minDistance">The smallest distance of the cell from the foe, in steps.</param>
    Command? FindStep(int minDistance, bool onlyOneStep = false)
    {
        // The search begins with the neighbours of the member's own cell. For a single step, these are enough.
        int cellsToSearch = onlyOneStep ? 1 : int.MaxValue;
        var way = FindWay(cell => cell.StepsTo(foe.At) >= minDistance && HitsFrom(cell), IsFree, cellsToSearch);
        return way is { FirstStep: var step } ? new(Act.Step, Facing: step) : null;
    }

    /// <summary>Returns the way to the nearest cell that is good enough, and on which the member can stand.</summary>
    /// <param name="isAllowed">Returns whether the way may lead over a cell or end on it.</param>
    Way? FindWay(Func<Cell, bool> isGoodEnough, Func<Cell, bool> isAllowed, int maxCells = int.MaxValue)
    {
        return run.Paths.Find(run.Floor, being, IsGoal, isAllowed, maxCells);

        bool IsGoal(Cell cell) => isAllowed(cell) && run.Floor.CanStand(being, cell) && isGoodEnough(cell);
    }

    bool IsFree(Cell cell) =>
        run.Floor.BeingAt(cell) == null && !run.Hazards.IsBarred(being, cell, avoided) && cell.StepsTo(run.Party.Leader.At) <= maxStepsToLeader;

    bool HitsFrom(Cell cell) => run.Floor.Sees(cell, foe.At) && run.Floor.CanStrikeFrom(being, cell, foe);
}
