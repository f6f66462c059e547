namespace Quorlane.Rules;

/// <summary>Finds places from which one of the party strikes a foe.</summary>
/// <param name="leash">How far from the leader they may be.</param>
sealed class Footing(Run run, Being being, Being foe, int leash)
{
    /// <summary>Steps between somebody and the foe.</summary>
    const int Beside = 1, Afar = 2;

    readonly Hazard minded = Caution.Of(run, being).Usual | Hazard.Plant;

    public bool HitsFromHere => HitsFrom(being.At);

    /// <summary>Shooters keep a step between them and the foe. Only for a long fight they go farther, and beside him if there is no other place.</summary>
    public Command? StepIntoReach() => HitsFromHere && being.At.StepsTo(foe.At) >= Afar ? null
        : StepTo(Afar, isNext: true) ?? (HitsFromHere || !Tactics.NeedsManyBlows(run, foe) ? null : StepTo(Afar) ?? StepTo(Beside));

    /// <summary>In a long fight, whoever strikes from where others have to pass goes on to the next cell from which he strikes as well.</summary>
    public Command? StepAside() => Tactics.NeedsManyBlows(run, foe) && run.Party.Living.Any(friend => new Footing(run, friend, foe, leash).WaitsFor(being))
        ? StepTo(Afar, isNext: true) ?? StepTo(Beside, isNext: true) : null;

    bool WaitsFor(Being other) => being != run.Party.Leader && run.Floor.Ground.AreNeighbors(being.At, other.At)
        && (being.Bans & (Bans.Act | Bans.Walk)) == 0 && !HitsFromHere
        && Find(HitsFrom, IsFree) == null && Find(HitsFrom, cell => cell == other.At || IsFree(cell)) != null;

    Command? StepTo(int distance, bool isNext = false) =>
        Find(cell => cell.StepsTo(foe.At) >= distance && HitsFrom(cell), IsFree, isNext ? 1 : int.MaxValue) is { FirstStep: var step } ? new(Act.Step, Facing: step) : null;

    Way? Find(Func<Cell, bool> suits, Func<Cell, bool> passes, int reach = int.MaxValue) =>
        run.Paths.Find(run.Floor, being, cell => passes(cell) && run.Floor.CanStand(being, cell) && suits(cell), passes, reach);

    bool IsFree(Cell cell) => run.Floor.BeingAt(cell) == null && !run.Hazards.IsBarred(being, cell, minded) && cell.StepsTo(run.Party.Leader.At) <= leash;
    bool HitsFrom(Cell cell) => run.Floor.Sees(cell, foe.At) && run.Floor.CanStrikeFrom(being, cell, foe);
}
