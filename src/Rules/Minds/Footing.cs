namespace Quorlane.Rules;

/// <summary>Finds cells from which a member of the party can hit a foe.</summary>
/// <param name="leash">The greatest distance of such a cell from the leader, in steps.</param>
sealed class Footing(Run run, Being being, Being foe, int leash)
{
    /// <summary>Distances of a cell from the foe, in steps. Shooters prefer the larger one.</summary>
    const int Beside = 1, Afar = 2;

    readonly Hazard avoided = Caution.Of(run, being).Usual | Hazard.Plant;

    public bool HitsFromHere => HitsFrom(being.At);

    /// <summary>
    /// Returns a step to a cell from which a shooter can hit the foe without standing beside him; null if he already stands well, or if there is no such cell.
    /// Only in a long fight, also looks at cells that are several steps away and, as a last resort, at those beside the foe.
    /// </summary>
    public Command? StepIntoReach()
    {
        if (HitsFromHere && being.At.StepsTo(foe.At) >= Afar) return null;
        if (FindStep(Afar, onlyNextCell: true) is { } step) return step;
        if (HitsFromHere || !Tactics.NeedsManyBlows(run, foe)) return null;
        return FindStep(Afar) ?? FindStep(Beside);
    }

    /// <summary>
    /// Returns a step to another cell from which the member can hit the foe, if a friend needs the present one. Returns null in a short fight, because the step
    /// would not be worth it.
    /// </summary>
    public Command? StepAside()
    {
        if (!Tactics.NeedsManyBlows(run, foe)) return null;
        if (!run.Party.Living.Any(friend => new Footing(run, friend, foe, leash).NeedsPlaceOf(being))) return null;
        return FindStep(Afar, onlyNextCell: true) ?? FindStep(Beside, onlyNextCell: true);
    }

    /// <summary>Returns whether this member can only reach a place to hit the foe if another member leaves his cell.</summary>
    bool NeedsPlaceOf(Being other)
    {
        if (being == run.Party.Leader || !run.Floor.Ground.AreNeighbors(being.At, other.At)) return false;
        if ((being.Bans & (Bans.Act | Bans.Walk)) != 0 || HitsFromHere) return false;
        return Find(HitsFrom, IsFree) == null && Find(HitsFrom, cell => cell == other.At || IsFree(cell)) != null;
    }

    Command? FindStep(int minDistance, bool onlyNextCell = false)
    {
        var way = Find(cell => cell.StepsTo(foe.At) >= minDistance && HitsFrom(cell), IsFree, onlyNextCell ? 1 : int.MaxValue);
        return way is { FirstStep: var step } ? new(Act.Step, Facing: step) : null;
    }

    Way? Find(Func<Cell, bool> suits, Func<Cell, bool> isAllowed, int maxCells = int.MaxValue) =>
        run.Paths.Find(run.Floor, being, cell => isAllowed(cell) && run.Floor.CanStand(being, cell) && suits(cell), isAllowed, maxCells);

    bool IsFree(Cell cell) =>
        run.Floor.BeingAt(cell) == null && !run.Hazards.IsBarred(being, cell, avoided) && cell.StepsTo(run.Party.Leader.At) <= leash;

    bool HitsFrom(Cell cell) => run.Floor.Sees(cell, foe.At) && run.Floor.CanStrikeFrom(being, cell, foe);
}
