namespace Quorlane.Rules;

/// <summary>Finds cells from which a member of the party can hit a foe.</summary>
/// <param name="maxStepsToLeader">The greatest distance of such a cell from the leader, in steps.</param>
sealed class Footing(Run run, Being being, Being foe, int maxStepsToLeader)
{
    readonly Hazard avoided = Caution.Of(run, being).AvoidedIfPossible | Hazard.Plant;

    public bool HitsFromHere => HitsFrom(being.At);

    /// <summary>Returns a step towards a cell from which a shooter can hit the foe; null if he stands well, or if no step is worth a turn.</summary>
    public Command? StepIntoReach()
    {
        bool isBesideFoe = being.At.StepsTo(foe.At) <= 1;
        bool standsWell = HitsFromHere && !isBesideFoe;
        if (standsWell) return null;
        // Usually, go only a single step to find a better cell, because each step costs a turn.
        if (FindStep(mayEndBesideFoe: false, onlyOneStep: true) is { } step) return step;
        if (HitsFromHere) return null;
        bool isLongFight = Tactics.NeedsManyBlows(run, foe);
        if (!isLongFight) return null;
        // Look for a cell from which the member hits the foe without standing beside him. If there is none, take one beside him.
        return FindStep(mayEndBesideFoe: false) ?? FindStep(mayEndBesideFoe: true);
    }

    /// <summary>If a friend can only hit the foe from this member's cell, returns a step to another good cell. Returns null otherwise.</summary>
    public Command? StepAside()
    {
        bool isLongFight = Tactics.NeedsManyBlows(run, foe);
        // In a short fight, it is not worth a turn to step aside for a friend.
        if (!isLongFight) return null;
        bool doesFriendNeedPlace = run.Party.Living.Any(friend => new Footing(run, friend, foe, maxStepsToLeader).NeedsPlaceOf(being));
        if (!doesFriendNeedPlace) return null;
        return FindStep(mayEndBesideFoe: false, onlyOneStep: true) ?? FindStep(mayEndBesideFoe: true, onlyOneStep: true);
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
    /// <param name="mayEndBesideFoe">Whether that cell may be beside the foe.</param>
    /// <param name="onlyOneStep">Whether that cell must be a single step away.</param>
    Command? FindStep(bool mayEndBesideFoe, bool onlyOneStep = false)
    {
        // The search looks at the neighbours of this many cells. For a single step, only those of the member's own cell matter.
        int maxCells = onlyOneStep ? 1 : int.MaxValue;
        var way = FindWay(IsGoodEnough, IsFree, maxCells);
        return way is { FirstStep: var step } ? new(Act.Step, Facing: step) : null;

        bool IsGoodEnough(Cell cell)
        {
            bool isBesideFoe = cell.StepsTo(foe.At) <= 1;
            return (mayEndBesideFoe || !isBesideFoe) && HitsFrom(cell);
        }
    }

    /// <summary>Returns the way to the nearest cell that is good enough, and on which the member can stand.</summary>
    /// <param name="isAllowed">Returns whether the way may lead over a cell or end on it.</param>
    /// <param name="maxCells">The number of cells whose neighbors are searched before the search gives up.</param>
    Way? FindWay(Func<Cell, bool> isGoodEnough, Func<Cell, bool> isAllowed, int maxCells = int.MaxValue)
    {
        return run.Paths.Find(run.Floor, being, IsGoal, isAllowed, maxCells);

        bool IsGoal(Cell cell) => isAllowed(cell) && run.Floor.CanStand(being, cell) && isGoodEnough(cell);
    }

    bool IsFree(Cell cell) =>
        run.Floor.BeingAt(cell) == null && !run.Hazards.IsBarred(being, cell, avoided) && cell.StepsTo(run.Party.Leader.At) <= maxStepsToLeader;

    bool HitsFrom(Cell cell) => run.Floor.Sees(cell, foe.At) && run.Floor.CanStrikeFrom(being, cell, foe);
}
