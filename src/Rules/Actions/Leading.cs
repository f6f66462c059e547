namespace Quorlane.Rules;

sealed class LeadConduct : Conduct
{
    public override Refusal Check(Run run, Being by, Command command) =>
        run.Party.Find(command.What) is not { } next || next == run.Party.Leader || !run.Party.CanLead(next) ? Refusal.NoSuchThing
        : run.Party.AllTakeOrders ? Refusal.Forbidden : run.HeldByShop;

    public override bool Perform(Run run, Being by, Command command)
    {
        var next = run.Party.Find(command.What)!;
        run.Party.HandOverTurn(by, next);
        run.Party.Lead(next);
        return false;
    }
}

sealed class CommandAllConduct : Conduct
{
    public override Refusal Check(Run run, Being by, Command command) => run.HeldByShop;

    public override bool Perform(Run run, Being by, Command command)
    {
        run.Party.AllTakeOrders = !run.Party.AllTakeOrders;
        if (run.Party.Commands(by)) return false;
        if (run.Party.CanLead(run.Party.Leader)) run.Party.HandOverTurn(by, run.Party.Leader);
        else run.Party.Lead(by);
        return false;
    }
}

sealed class WhistleConduct : Conduct
{
    public override bool Perform(Run run, Being by, Command command)
    {
        run.Party.CalledUntil = run.Clock.Rounds + Party.RoundsOfCall;
        run.AddEvent(new Called(by.Id, run.Party.Living.Any(friend => friend != by && Companion.StaysInFight(run, friend))));
        // Take the turn, so that the others come at once. Do not take it if a foe is in sight, who would act first, or if the player moves the others anyway.
        return !run.Party.AllTakeOrders && !run.Floor.Beings.Exists(being => being.IsFoeOf(by) && run.Sees(being.At));
    }
}

sealed class AllowConduct : Conduct
{
    public override Refusal Check(Run run, Being by, Command command) =>
        Enum.IsDefined((Order)command.What) && Enum.IsDefined((Permission)command.To) ? Refusal.None : Refusal.NoSuchThing;

    public override bool Perform(Run run, Being by, Command command)
    {
        run.Orders[(Order)command.What] = (Permission)command.To;
        return false;
    }
}

sealed class PreferConduct : Conduct
{
    public override Refusal Check(Run run, Being by, Command command) => Enum.IsDefined((Favour)command.What) ? Refusal.None : Refusal.NoSuchThing;

    public override bool Perform(Run run, Being by, Command command)
    {
        run.Orders.Favour = (Favour)command.What;
        return false;
    }
}

sealed class KeepConduct : Conduct
{
    public override bool IsWhileAsked => true;

    public override Refusal Check(Run run, Being by, Command command) => Find(run, by, command) == null ? Refusal.NoSuchThing : Refusal.None;

    public override bool Perform(Run run, Being by, Command command)
    {
        Find(run, by, command)!.IsKept = command.To != 0;
        return false;
    }

    /// <summary>Returns the item if it is in the bag, or on the floor below the member.</summary>
    static Item? Find(Run run, Being by, Command command) =>
        run.Bag.Find(command.What) ?? (run.Floor.ItemAt(by.At) is { Type.IsCarried: true } foot && foot.Id == command.What ? foot : null);
}

sealed class SortConduct : Conduct
{
    public override bool Perform(Run run, Being by, Command command)
    {
        run.Bag.Sort();
        return false;
    }
}
