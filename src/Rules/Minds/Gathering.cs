namespace Quorlane.Rules;

/// <summary>Decides which items automatic play picks up, and which it drops for them when the bag is full.</summary>
sealed class Gathering(Run run)
{
    /// <summary>Added to the price of food that the party needs, so that it counts more than any other item.</summary>
    const int BonusForNeededFood = 20_000;
    /// <summary>Added to the price of helpful items if the player prefers them, so that they count more than expensive ones.</summary>
    const int BonusForHelp = 10_000;

    bool IsBagFull => run.Bag.Items.Count >= run.Bag.Size;

    /// <summary>What automatic play walks over without taking or using it: shop goods, stairs and, if it may not take items, all items.</summary>
    public Hazard ThingsToStepOver
    {
        get
        {
            bool mayTakeItems = run.Orders.Allow(run, Order.TakeItems);
            return mayTakeItems ? Caution.StairsAndGoods : Caution.StairsAndGoods | Hazard.LooseItem;
        }
    }

    /// <summary>Returns whether automatic play goes to an item. It opens chests, and takes items if the bag has room or a less valuable item to drop.</summary>
    public bool Wants(Item item)
    {
        if (!run.Orders.Allow(run, Order.TakeItems) || item.IsGoods) return false;
        if (item.Type.IsSolid) return true;
        if (!item.Type.CanBePickedUp) return false;
        bool needsNoRoom = item.Type.Kind == ItemKind.Money || item.Type.GoesHome;
        return needsNoRoom || !IsBagFull || FindItemToDrop(item) != null;
    }

    /// <summary>If the bag is full, returns a command to swap a less valuable item for the one underfoot; null if there is none.</summary>
    public Command? Exchange(Being actor)
    {
        if (!IsBagFull || run.Floor.ItemAt(actor.At) is not { } found) return null;
        if (!Wants(found) || FindItemToDrop(found) is not { } toDrop) return null;
        var exchange = new Command(Act.Exchange, toDrop.Id);
        return run.Check(exchange) == Refusal.None ? exchange : null;
    }

    /// <summary>
    /// Returns the least valuable item of the bag if the found item is worth more; null otherwise. If the player prefers materials, the party only drops
    /// an item for food that it needs.
    /// </summary>
    Item? FindItemToDrop(Item found)
    {
        if (run.Orders.Favour == Favour.Materials && !IsNeededFood(found)) return null;
        var least = run.Bag.Items.Where(item => !item.IsKept && !item.IsGoods).MinBy(WorthOf);
        return least != null && WorthOf(least) < WorthOf(found) ? least : null;
    }

    /// <summary>Returns whether the item is a meal, and the bag has fewer other meals than the party has living members.</summary>
    bool IsNeededFood(Item item)
    {
        if (!item.Type.IsMeal) return false;
        int otherMeals = run.Bag.Items.Count(other => other.Type.IsMeal && other != item);
        return otherMeals < run.Party.Living.Count();
    }

    /// <summary>Returns the value of an item for the party. Needed food comes first, and then helpful items if the player prefers them.</summary>
    int WorthOf(Item item)
    {
        if (IsNeededFood(item)) return item.Price + BonusForNeededFood;
        bool helps = run.Orders.Favour == Favour.Supplies && item.Type.Effects.Any(effect => effect.Purpose is not (Purpose.Other or Purpose.Harm));
        return item.Price + (helps ? BonusForHelp : 0);
    }
}
