namespace Quorlane.Rules;

sealed class WaitConduct : Conduct
{
    public override bool Perform(Run run, Being actor, Command command) => UsesTurn;
}

sealed class FaceConduct : Conduct
{
    public override Refusal Check(Run run, Being actor, Command command) => command.Facing == null ? Refusal.NotHere : Refusal.None;

    public override bool Perform(Run run, Being actor, Command command)
    {
        Turn(run, actor, command.Facing);
        return UsesNoTurn;
    }
}

/// <summary>Goes one step. Changes places with a friend or a shopkeeper who stands there.</summary>
/// <param name="ignoresItems">Whether the being steps onto an item without picking it up.</param>
sealed class StepConduct(bool ignoresItems) : Conduct
{
    /// <summary>The chance in percent that a dazed being steps in a random direction.</summary>
    const int StaggerRate = 50;

    public override Bans ForbiddenBy => Bans.Walk;

    public override Refusal Check(Run run, Being actor, Command command)
    {
        if (command.Facing is not { } direction) return Refusal.NotHere;
        if (!run.Floor.IsPassable(actor, actor.At, direction)) return Refusal.Blocked;
        if (run.Floor.BeingAt(actor.At.Step(direction)) is not { } other || ChangesPlace(run, actor, other)) return Refusal.None;
        return other.IsMember && actor.Bans.HasFlag(Bans.Swap) ? Refusal.Forbidden : Refusal.Blocked;
    }

    public override bool Perform(Run run, Being actor, Command command)
    {
        var direction = command.Facing!.Value;
        bool isStaggering = actor.Traits.HasFlag(Traits.Dazed) && run.Dice.Chance(StaggerRate);
        if (isStaggering) direction = run.Dice.Pick(Directions.All);
        Turn(run, actor, direction);
        // Check whether an obstacle blocks the way. A dazed being can run into it, and then loses its turn.
        bool isBlocked = Check(run, actor, new(Act.Step, Facing: direction)) != Refusal.None;
        if (isBlocked) return UsesTurn;
        var next = actor.At.Step(direction);
        // Find the being on the next cell, if any. It gives way: usually, the two beings change places.
        var other = run.Floor.BeingAt(next);
        var placeForOther = other == null ? null : PlaceFor(run, other, freeCell: actor.At);
        MoveTo(run, actor, next);
        if (placeForOther is { } place) MoveTo(run, other!, place);
        run.HandleArrival(actor, ignoresItems);
        return UsesTurn;
    }

    static void MoveTo(Run run, Being being, Cell to)
    {
        var from = being.At;
        run.Floor.Move(being, to);
        run.AddEvent(new Moved(being.Id, from, to));
    }

    /// <summary>Returns whether the being ahead (other) would change places with the being that takes the step (actor).</summary>
    public static bool ChangesPlace(Run run, Being actor, Being other) =>
        GivesWay(run, actor, other) && PlaceFor(run, other, actor.At) != null && CanChangePlace(run, actor, other);

    /// <summary>Returns whether the being ahead is willing to give way.</summary>
    static bool GivesWay(Run run, Being actor, Being other)
    {
        if (run.Party.IsPlayerControlled(actor)) return true;
        if (Companion.LetsPass(run, other, actor) && !IsWeaker(actor, other)) return true;
        // Shopkeepers give way to all members.
        return actor.IsMember && other.Side == Side.Bystanders;
    }

    static bool CanChangePlace(Run run, Being actor, Being other)
    {
        if (other.IsMember) return ((actor.Bans | other.Bans) & (Bans.Act | Bans.Swap)) == 0;
        // The party can change places with the shopkeeper only if it owes him nothing.
        return run.Shop is { IsOpen: true } shop && other == shop.Keeper && shop.Debt(run) == 0;
    }

    /// <summary>Returns the cell to which a being moves when another one takes its place; null if there is none.</summary>
    /// <param name="freeCell">The cell that the other being leaves.</param>
    static Cell? PlaceFor(Run run, Being being, Cell freeCell)
    {
        if (run.Floor.CanStand(being, freeCell)) return freeCell;
        foreach (var direction in Directions.All)
            if (run.Floor.CanStep(being, direction)) return being.At.Step(direction);
        return null;
    }

    /// <summary>Returns whether a being has lost more than a third of its life, and has less life left than the other being.</summary>
    static bool IsWeaker(Being being, Being other) => being.Hp < other.Hp && being.Hp * 3 < being.MaxHp * 2;
}

/// <summary>Leaves the floor by the stairs, exit or portal below the member.</summary>
sealed class LeaveConduct : Conduct
{
    public override Bans ForbiddenBy => Bans.Stairs;

    public override Refusal Check(Run run, Being actor, Command command) =>
        run.Floor.ItemAt(actor.At) is { Type.IsWayOut: true } ? Refusal.None : Refusal.NotHere;

    public override bool Perform(Run run, Being actor, Command command)
    {
        var wayOut = run.Floor.ItemAt(actor.At)!;
        // Check whether the player has already agreed to leave. If not, he is asked. If he says yes, the command comes again with this answer.
        bool isConfirmed = command.Answer == Question.Yes;
        if (!isConfirmed)
        {
            run.AskToLeave(actor, wayOut);
            return UsesNoTurn;
        }
        run.Tally.FloorsPassed++;
        if (wayOut.Type.Kind == ItemKind.Portal) run.End(Outcome.Portal);
        else if (run.IsLastFloor) run.End(OutcomeAfterLastFloor(run));
        else run.EnterFloor(run.FloorNumber + 1);
        return UsesNoTurn;
    }

    static Outcome OutcomeAfterLastFloor(Run run)
    {
        // A rescue cannot clear a dungeon for the first time, because the story only goes on after a run of the player's own.
        bool isOnlyRescue = run.Setup is { RescueFloor: > 0, WasCleared: false };
        return isOnlyRescue ? Outcome.Escape : Outcome.Clear;
    }
}

/// <summary>Sets off the trap below the member.</summary>
sealed class SpringConduct : Conduct
{
    public override Refusal Check(Run run, Being actor, Command command) =>
        run.Floor.ItemAt(actor.At) is { Type.Kind: ItemKind.Trap } ? Refusal.None : Refusal.NotHere;

    public override bool Perform(Run run, Being actor, Command command)
    {
        run.SpringTrap(run.Floor.ItemAt(actor.At)!, actor, willingly: true);
        return UsesTurn;
    }
}
