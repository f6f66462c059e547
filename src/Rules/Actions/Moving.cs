namespace Quorlane.Rules;

sealed class WaitConduct : Conduct
{
    public override bool Perform(Run run, Being by, Command command) => true;
}

sealed class FaceConduct : Conduct
{
    public override Refusal Check(Run run, Being by, Command command) => command.Facing == null ? Refusal.NotHere : Refusal.None;

    public override bool Perform(Run run, Being by, Command command)
    {
        Turn(run, by, command.Facing);
        return false;
    }
}

/// <summary>Goes one step, and changes places with a friend who stands there.</summary>
/// <param name="treads">Whether the being steps over an item without picking it up.</param>
sealed class StepConduct(bool treads) : Conduct
{
    const int Stagger = 50;

    public override Bans ForbiddenBy => Bans.Walk;

    public override Refusal Check(Run run, Being by, Command command)
    {
        if (command.Facing is not { } direction) return Refusal.NotHere;
        if (!run.Floor.IsPassable(by, by.At, direction)) return Refusal.Blocked;
        if (run.Floor.BeingAt(by.At.Step(direction)) is not { } other || ChangesPlace(run, by, other)) return Refusal.None;
        return other.Side == Side.Party && by.Bans.HasFlag(Bans.Swap) ? Refusal.Forbidden : Refusal.Blocked;
    }

    public override bool Perform(Run run, Being by, Command command)
    {
        var direction = command.Facing!.Value;
        if (by.Traits.HasFlag(Traits.Dazed) && run.Dice.Chance(Stagger)) direction = run.Dice.Pick(Directions.All);
        Turn(run, by, direction);
        var (from, to) = (by.At, by.At.Step(direction));
        // A dazed being may run into an obstacle. It then loses its turn.
        if (Check(run, by, new(Act.Step, Facing: direction)) != Refusal.None) return true;
        var other = run.Floor.BeingAt(to);
        var place = other == null ? null : PlaceFor(run, other, from);
        run.Floor.Move(by, to);
        run.AddEvent(new Moved(by.Id, from, to));
        if (place is { } free)
        {
            run.Floor.Move(other!, free);
            run.AddEvent(new Moved(other!.Id, to, free));
        }
        run.HandleArrival(by, treads);
        return true;
    }

    /// <summary>
    /// Returns whether a being gives way to another one by changing places. Companions do so for members whom the player commands, and for fighters who
    /// belong farther in front. A shopkeeper does so for members if the party owes nothing.
    /// </summary>
    public static bool ChangesPlace(Run run, Being by, Being other) =>
        (run.Party.Commands(by) || Companion.LetsPass(run, other, by) && !IsWeaker(by, other) || by.Side == Side.Party && other.Side == Side.Bystanders)
        && PlaceFor(run, other, by.At) != null
        && (other.Side == Side.Party ? ((by.Bans | other.Bans) & (Bans.Act | Bans.Swap)) == 0
            : run.Shop is { IsOpen: true } shop && other == shop.Keeper && shop.Debt(run) == 0);

    /// <summary>
    /// Returns the cell to which a being gives way: the one that becomes free, or one beside it if the being cannot stand on the free one, such as on water.
    /// </summary>
    static Cell? PlaceFor(Run run, Being being, Cell left)
    {
        if (run.Floor.CanStand(being, left)) return left;
        foreach (var direction in Directions.All)
            if (run.Floor.CanStep(being, direction)) return being.At.Step(direction);
        return null;
    }

    /// <summary>Returns whether a being has lost more than a third of its life, and has less left than the one ahead. It is safer in the second row.</summary>
    static bool IsWeaker(Being by, Being other) => by.Hp < other.Hp && by.Hp * 3 < by.MaxHp * 2;
}

/// <summary>Leaves the floor by the stairs, exit or portal below the member.</summary>
sealed class LeaveConduct : Conduct
{
    public override Bans ForbiddenBy => Bans.Stairs;

    public override Refusal Check(Run run, Being by, Command command) =>
        run.Floor.ItemAt(by.At) is not { Type.IsWayOut: true } ? Refusal.NotHere : Refusal.None;

    public override bool Perform(Run run, Being by, Command command)
    {
        var way = run.Floor.ItemAt(by.At)!;
        if (command.To != Question.Yes)
        {
            run.AskToLeave(by, way);
            return false;
        }
        run.Tally.Floors++;
        if (way.Type.Kind == ItemKind.Portal) run.End(Outcome.Portal);
        // Rescuers who have not cleared the dungeon do not clear it now either. The story goes on only when the party comes for its own sake.
        else if (run.IsLastFloor) run.End(run.Setup is { RescueFloor: > 0, WasCleared: false } ? Outcome.Escape : Outcome.Clear);
        else run.Enter(run.FloorNumber + 1);
        return false;
    }
}

sealed class SpringConduct : Conduct
{
    public override Refusal Check(Run run, Being by, Command command) =>
        run.Floor.ItemAt(by.At) is { Type.Kind: ItemKind.Trap } ? Refusal.None : Refusal.NotHere;

    public override bool Perform(Run run, Being by, Command command)
    {
        run.SpringTrap(run.Floor.ItemAt(by.At)!, by, willingly: true);
        return true;
    }
}
