namespace Quorlane.Rules;

/// <summary>What automatic play takes along, and what it lays down for that when the bag is full.</summary>
sealed class Gathering(Run run)
{
    bool IsFull => run.Bag.Items.Count >= run.Bag.Size;

    /// <summary>What it leaves there.</summary>
    public Hazard LeftLying => Caution.SteppedOver | (run.Orders.Allow(run, Order.TakeItems) ? Hazard.None : Hazard.Find);

    public bool Wants(Item item) => run.Orders.Allow(run, Order.TakeItems) && !item.IsGoods
        && (item.Type.IsSolid || item.Type.IsLoose && (item.Type.Kind == ItemKind.Money || item.Type.GoesHome || !IsFull || LeastWorthBelow(item) != null));

    /// <summary>What lies underfoot had no room in the bag, and is worth more than something there.</summary>
    public Command? Exchange(Being actor) => IsFull && run.Floor.ItemAt(actor.At) is { } found && Wants(found) && LeastWorthBelow(found) is { } least
        && new Command(Act.Exchange, least.Id) is var exchange && run.Check(exchange) == Refusal.None ? exchange : null;

    /// <summary>What it lays down for something better. Whatever else a full bag is for, nobody leaves food behind that will be missed.</summary>
    Item? LeastWorthBelow(Item found)
    {
        if (run.Orders.Favour == Favour.Materials && !IsMissed(found)) return null;
        var least = run.Bag.Items.Where(item => !item.IsKept && !item.IsGoods).MinBy(Worth);
        return least != null && Worth(least) < Worth(found) ? least : null;
    }

    /// <summary>Without it there would not be a meal for each of the party.</summary>
    bool IsMissed(Item item) => item.Type.IsMeal && run.Bag.Items.Count(other => other.Type.IsMeal && other != item) < run.Party.Living.Count();

    /// <summary>Food that is missed comes first, then whatever helps, and last what only has a price.</summary>
    int Worth(Item item)
    {
        bool helps = run.Orders.Favour == Favour.Supplies && item.Type.Effects.Any(effect => effect.Purpose is not (Purpose.Other or Purpose.Harm));
        return item.Price + (IsMissed(item) ? 20_000 : helps ? 10_000 : 0);
    }
}
