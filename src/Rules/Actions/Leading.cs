namespace Quorlane.Rules;

/// <summary>Makes another member the leader. The new leader takes over the turn of the member who acts now.</summary>
sealed class LeadConduct : Conduct
{
    public override Refusal Check(Run run, Being actor, Command command)
    {
        var next = run.Party.Find(command.Subject);
        if (next == null || next == run.Party.Leader || !run.Party.CanLead(next)) return Refusal.NoSuchThing;
        return run.Party.AllTakeOrders ? Refusal.Forbidden : run.HeldByShop;
    }

    public override bool Perform(Run run, Being actor, Command command)
    {
        var next = run.Party.Find(command.Subject)!;
        run.Party.HandOverTurn(actor, next);
        run.Party.Lead(next);
        return UsesNoTurn;
    }
}

/// <summary>Switches between two modes: the player commands every member, or only the leader.</summary>
sealed class CommandAllConduct : Conduct
{
    public override Refusal Check(Run run, Being actor, Command command) => run.HeldByShop;

    public override bool Perform(Run run, Being actor, Command command)
    {
        run.Party.AllTakeOrders = !run.Party.AllTakeOrders;
        if (run.Party.IsPlayerControlled(actor)) return UsesNoTurn;
        // Give this turn to the leader. If he cannot lead at the moment, the member who has the turn becomes the leader.
        if (run.Party.CanLead(run.Party.Leader)) run.Party.HandOverTurn(actor, run.Party.Leader);
        else run.Party.Lead(actor);
        return UsesNoTurn;
    }
}

/// <summary>Calls the companions, who then stay close to the leader for some rounds.</summary>
sealed class WhistleConduct : Conduct
{
    public override bool Perform(Run run, Being actor, Command command)
    {
        run.Party.CalledUntil = run.Clock.Rounds + Party.RoundsOfCall;
        bool isFighting = run.Party.Living.Any(friend => friend != actor && Companion.StaysInFight(run, friend));
        run.AddEvent(new Called(actor.Id, isFighting));
        // Check whether a foe is in sight. The whistle only ends the leader's turn if there is none, and if the companions move by themselves.
        bool isFoeInSight = run.Floor.Beings.Exists(being => being.IsFoeOf(actor) && run.Sees(being.At));
        return !run.Party.AllTakeOrders && !isFoeInSight;
    }
}

/// <summary>Allows or forbids one kind of action, such as using attack skills, to companions and automatic play.</summary>
sealed class AllowConduct : Conduct
{
    public override Refusal Check(Run run, Being actor, Command command)
    {
        bool isValid = Enum.IsDefined((Order)command.Subject) && Enum.IsDefined((Permission)command.Target);
        return isValid ? Refusal.None : Refusal.NoSuchThing;
    }

    public override bool Perform(Run run, Being actor, Command command)
    {
        run.Orders[(Order)command.Subject] = (Permission)command.Target;
        return UsesNoTurn;
    }
}

/// <summary>Sets what automatic play does with a found item when the bag is full.</summary>
sealed class PreferConduct : Conduct
{
    public override Refusal Check(Run run, Being actor, Command command) => Enum.IsDefined((Favour)command.Subject) ? Refusal.None : Refusal.NoSuchThing;

    public override bool Perform(Run run, Being actor, Command command)
    {
        run.Orders.Favour = (Favour)command.Subject;
        return UsesNoTurn;
    }
}

/// <summary>Protects an item from companions and automatic play, or ends the protection.</summary>
sealed class KeepConduct : Conduct
{
    public override bool IsPossibleWhileAsked => true;

    public override Refusal Check(Run run, Being actor, Command command) => FindItem(run, actor, command.Subject) == null ? Refusal.NoSuchThing : Refusal.None;

    public override bool Perform(Run run, Being actor, Command command)
    {
        FindItem(run, actor, command.Subject)!.IsKept = command.Target != 0;
        return UsesNoTurn;
    }
}

sealed class SortConduct : Conduct
{
    public override bool Perform(Run run, Being actor, Command command)
    {
        run.Bag.Sort();
        return UsesNoTurn;
    }
}
