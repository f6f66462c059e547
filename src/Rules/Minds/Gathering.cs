namespace Quorlane.Rules;

/// <summary>Decides which items automatic play picks up, and which it drops for them when the bag is full.</summary>
sealed class Gathering(Run run)
{
    const int WorthOfNeededFood = 20_000, WorthOfHelp = 10_000;

    bool IsBagFull => run.Bag.Items.Count >= run.Bag.Size;

    /// <summary>
    /// Things that automatic play steps over instead of taking or using them: goods of a shop, ways out and, if the party may not take items, all others.
    /// </summary>
    public Hazard LeftLying => Caution.SteppedOver | (run.Orders.Allow(run, Order.TakeItems) ? Hazard.None : Hazard.LooseItem);

    /// <summary>
    /// Returns whether automatic play goes to an item. If the party may take items, it opens all chests, and picks up items for which there is room.
    /// </summary>
    public bool Wants(Item item)
    {
        if (!run.Orders.Allow(run, Order.TakeItems) || item.IsGoods) return false;
        if (item.Type.IsSolid) return true;
        if (!item.Type.IsLoose) return false;
        bool needsNoRoom = item.Type.Kind == ItemKind.Money || item.Type.GoesHome;
        return needsNoRoom || !IsBagFull || FindLessWorthy(item) != null;
    }

    /// <summary>
    /// If the bag is full, returns a command to take the item underfoot, and to leave a less valuable one of the bag in its place. Returns null if there is
    /// none.
    /// </summary>
    public Command? Exchange(Being actor)
    {
        if (!IsBagFull || run.Floor.ItemAt(actor.At) is not { } found || !Wants(found) || FindLessWorthy(found) is not { } least) return null;
        var exchange = new Command(Act.Exchange, least.Id);
        return run.Check(exchange) == Refusal.None ? exchange : null;
    }

    /// <summary>
    /// Returns the least valuable item of the bag if the found item is worth more; null otherwise. If the player prefers materials, an item is only dropped for
    /// food that the party needs.
    /// </summary>
    Item? FindLessWorthy(Item found)
    {
        if (run.Orders.Favour == Favour.Materials && !IsNeededFood(found)) return null;
        var least = run.Bag.Items.Where(item => !item.IsKept && !item.IsGoods).MinBy(WorthOf);
        return least != null && WorthOf(least) < WorthOf(found) ? least : null;
    }

    /// <summary>Returns whether the item is a meal, and the bag has fewer other meals than the party has living members.</summary>
    bool IsNeededFood(Item item) => item.Type.IsMeal && run.Bag.Items.Count(other => other.Type.IsMeal && other != item) < run.Party.Living.Count();

    /// <summary>
    /// Returns the value of an item for the party. Needed food counts most, then items that help if the player prefers them, and then the price.
    /// </summary>
    int WorthOf(Item item)
    {
        if (IsNeededFood(item)) return item.Price + WorthOfNeededFood;
        bool helps = run.Orders.Favour == Favour.Supplies && item.Type.Effects.Any(effect => effect.Purpose is not (Purpose.Other or Purpose.Harm));
        return item.Price + (helps ? WorthOfHelp : 0);
    }
}
