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

/// <summary>Goes one step; members of the party change places.</summary>
sealed class StepConduct(bool treads) : Conduct
{
    const int Stagger = 50;

    public override Bans Barred => Bans.Walk;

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
        // Who staggers may run into something.
        if (Check(run, by, new(Act.Step, Facing: direction)) != Refusal.None) return true;
        var other = run.Floor.BeingAt(to);
        var place = other == null ? null : PlaceFor(run, other, from);
        run.Floor.Move(by, to);
        run.Tell(new Moved(by.Id, from, to));
        if (place is { } free)
        {
            run.Floor.Move(other!, free);
            run.Tell(new Moved(other!.Id, to, free));
        }
        run.Land(by, treads);
        return true;
    }

    /// <summary>Companions make way for the leader and for those who fight before them, and a shopkeeper who has got his money for all of them.</summary>
    public static bool ChangesPlace(Run run, Being by, Being other) =>
        (run.Party.Commands(by) || Companion.LetsPass(run, other, by) && !IsWeaker(by, other) || by.Side == Side.Party && other.Side == Side.Bystanders)
        && PlaceFor(run, other, by.At) != null
        && (other.Side == Side.Party ? ((by.Bans | other.Bans) & (Bans.Act | Bans.Swap)) == 0
            : run.Shop is { IsOpen: true } shop && other == shop.Keeper && shop.Debt(run) == 0);

    /// <summary>Where somebody goes who makes way: to the place that becomes free, or aside if that is water which does not carry him.</summary>
    static Cell? PlaceFor(Run run, Being being, Cell left)
    {
        if (run.Floor.CanStand(being, left)) return left;
        foreach (var direction in Directions.All)
            if (run.Floor.CanStep(being, direction)) return being.At.Step(direction);
        return null;
    }

    /// <summary>Whoever has lost a third of the life, and has less left than the one in front, is safer behind.</summary>
    static bool IsWeaker(Being by, Being other) => by.Hp < other.Hp && by.Hp * 3 < by.MaxHp * 2;
}

/// <summary>Leaves the floor by what lies underfoot.</summary>
sealed class LeaveConduct : Conduct
{
    public override Bans Barred => Bans.Stairs;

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
        // A chapter, and what it gives, waits for a party that comes for its own sake.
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
        run.Spring(run.Floor.ItemAt(by.At)!, by, willingly: true);
        return true;
    }
}
