namespace Quorlane.Rules;

/// <summary>Decides which items automatic play takes, and which it lays down for them when the bag is full.</summary>
sealed class Gathering(Run run)
{
    const int WorthOfNeededFood = 20_000, WorthOfHelp = 10_000;

    bool IsBagFull => run.Bag.Items.Count >= run.Bag.Size;

    /// <summary>Items that automatic play steps over without taking or using them.</summary>
    public Hazard LeftLying => Caution.SteppedOver | (run.Orders.Allow(run, Order.TakeItems) ? Hazard.None : Hazard.LooseItem);

    /// <summary>Returns whether automatic play goes for an item: a chest or the like, or something that it can take.</summary>
    public bool Wants(Item item)
    {
        if (!run.Orders.Allow(run, Order.TakeItems) || item.IsGoods) return false;
        if (item.Type.IsSolid) return true;
        if (!item.Type.IsLoose) return false;
        bool needsNoRoom = item.Type.Kind == ItemKind.Money || item.Type.GoesHome;
        return needsNoRoom || !IsBagFull || FindLessWorthy(item) != null;
    }

    /// <summary>Lays something down for the item underfoot, if the bag is full and the item is worth more.</summary>
    public Command? Exchange(Being actor)
    {
        if (!IsBagFull || run.Floor.ItemAt(actor.At) is not { } found || !Wants(found) || FindLessWorthy(found) is not { } least) return null;
        var exchange = new Command(Act.Exchange, least.Id);
        return run.Check(exchange) == Refusal.None ? exchange : null;
    }

    /// <summary>
    /// Returns the item of the least worth in the bag, if the found one is worth more. If the player favours materials, it only makes room for food that the party
    /// needs.
    /// </summary>
    Item? FindLessWorthy(Item found)
    {
        if (run.Orders.Favour == Favour.Materials && !IsNeededFood(found)) return null;
        var least = run.Bag.Items.Where(item => !item.IsKept && !item.IsGoods).MinBy(WorthOf);
        return least != null && WorthOf(least) < WorthOf(found) ? least : null;
    }

    /// <summary>Returns whether the item is a meal, and the other meals in the bag are too few for the whole party.</summary>
    bool IsNeededFood(Item item) => item.Type.IsMeal && run.Bag.Items.Count(other => other.Type.IsMeal && other != item) < run.Party.Living.Count();

    /// <summary>Food is worth most when the party has too little. Items that help the party come next, if the player favours them. All others count by their price.</summary>
    int WorthOf(Item item)
    {
        if (IsNeededFood(item)) return item.Price + WorthOfNeededFood;
        bool helps = run.Orders.Favour == Favour.Supplies && item.Type.Effects.Any(effect => effect.Purpose is not (Purpose.Other or Purpose.Harm));
        return item.Price + (helps ? WorthOfHelp : 0);
    }
}
