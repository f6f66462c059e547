namespace Quorlane.Rules;

/// <summary>An act with an item that is in the bag, or on the floor below the member.</summary>
abstract class ItemConduct : Conduct
{
    /// <summary>Whether the act takes an item out of the bag and lays it on the floor. Items on the floor are then no choice.</summary>
    protected virtual bool LaysDown => false;

    protected Item? Find(Run run, Being by, int id) =>
        run.Bag.Find(id) ?? (!LaysDown && run.Floor.ItemAt(by.At) is { Type.IsCarried: true } item && item.Id == id ? item : null);

    public override Bans ForbiddenBy => Bans.Item;

    public override Refusal Check(Run run, Being by, Command command) => Find(run, by, command.What) is not { } item ? Refusal.NoSuchThing
        : LaysDown && !run.MayLie(item, by.At) ? Refusal.NoPlace : Refusal.None;

    /// <summary>Takes one item out of a bundle in the bag or on the floor.</summary>
    protected static Item TakeOne(Run run, Being by, Item item)
    {
        bool isPacked = run.Bag.Find(item.Id) != null;
        var one = isPacked ? run.Bag.Take(item, 1, run) : item.Count > 1 ? item.Split(1, run) : item;
        Charge(run, by, one, isPacked);
        if (one == item && !isPacked) run.RemoveItem(item);
        return one;
    }

    /// <summary>Adds an item of the shop to the party's debt when it is used for the first time. That includes items that can be used again.</summary>
    protected static void Charge(Run run, Being by, Item item, bool isPacked)
    {
        if (!item.IsGoods) return;
        item.IsGoods = false;
        run.Shop?.AddToBill(item);
        if (!isPacked) run.Shop?.HandleGoodsTaken(run, by);
    }
}

sealed class UseConduct : ItemConduct
{
    public override Refusal Check(Run run, Being by, Command command)
    {
        if (base.Check(run, by, command) is var refusal and not Refusal.None) return refusal;
        var item = Find(run, by, command.What)!;
        if (item.Type.Effects.Length == 0 || item.Type.Kind == ItemKind.Stone) return Refusal.Forbidden;
        if (Choice(item) is not { } change) return FriendTargets.Check(run, by, item.Type, command.To);
        return command.To == 0 || run.Bag.Find(command.To) is { } chosen && chosen != item && change.Fits(run, chosen) ? Refusal.None
            : Refusal.NoSuchThing;
    }

    public override bool Perform(Run run, Being by, Command command)
    {
        var item = Find(run, by, command.What)!;
        if (FriendTargets.AskForTarget(run, by, item.Type, command) || Choice(item) is { } change && command.To == 0 && AskWhich(run, by, item, change, command))
            return false;
        Turn(run, by, command.Facing);
        bool lasts = item.Type.Breaks > 0 && !run.Dice.Chance(item.Type.Breaks);
        var friend = FriendTargets.Find(run, by, item.Type, command.To);
        // The log says who eats, which may be another member than the one who holds the meal.
        run.AddEvent(new ItemUsed((item.Type.IsMeal && friend != null ? friend : by).Id, item.Id, item.Type.Code));
        run.Tally.CountUse(run, by);
        if (item.Type.IsMeal) run.Tally.CountDeed(MissionDeed.Eat);
        var chosen = run.Bag.Find(command.To);
        if (lasts) Charge(run, by, item, isPacked: run.Bag.Find(item.Id) != null);
        else item = TakeOne(run, by, item);
        run.Guises.Identify(run, item.Type);
        new Deed(run, item.Type, by, by.Facing, friend, item, chosen) { Strength = item.Strength }.Perform();
        if (!lasts && item.Type.Breaks > 0) run.AddEvent(new ItemLost(item.Id, item.Type.Code));
        // A blessing only counts for one use.
        item.IsBlessed = false;
        return true;
    }

    static ItemEffect? Choice(Item item) => item.Type.Effects.OfType<ItemEffect>().FirstOrDefault();

    /// <summary>Asks on which other item to use this one. If no item fits, asks nothing: this item is then used up without an effect, and identified.</summary>
    static bool AskWhich(Run run, Being by, Item item, ItemEffect change, Command command)
    {
        int[] fitting = [.. run.Bag.Items.Where(other => other != item && change.Fits(run, other)).Select(other => other.Id)];
        if (fitting.Length == 0 || !run.Party.Commands(by)) return false;
        run.AskPlayer(new(Rules.Ask.Item, by.Id, command, fitting));
        return true;
    }
}

/// <summary>
/// Throws an item. Potions, stones and meals have their effect on the being that is hit, other items wound it. If nothing is hit, the item falls to the
/// floor.
/// </summary>
sealed class ThrowConduct : ItemConduct
{
    const int HitRate = 90;

    public override bool Perform(Run run, Being by, Command command)
    {
        var item = TakeOne(run, by, Find(run, by, command.What)!);
        Turn(run, by, command.Facing);
        var (end, hit) = run.Floor.Shoot(by, by.At, by.Facing, item.Type.Flight.Range);
        run.AddEvent(new ItemThrown(by.Id, item.Id, item.Type.Code, by.At, end));
        run.Tally.CountUse(run, by);
        if (hit == null || !run.Dice.Chance(HitRate))
        {
            if (hit != null) run.AddEvent(new Missed(hit.Id, by.Id));
            run.Drop(item, end);
            return true;
        }
        if (item.Type.IsMeal || item.Type.Kind is ItemKind.Potion or ItemKind.Stone)
        {
            run.Guises.Identify(run, item.Type);
            if (item.Type.IsMeal) run.AddEvent(new ItemUsed(hit.Id, item.Id, item.Type.Code));
            new Deed(run, item.Type, by, by.Facing, item: item) { Strength = item.Strength }.PerformOn(hit);
            return true;
        }
        hit.Hurt(Math.Max(1, by[Stat.Attack] / 4), by);
        run.Drop(item, hit.At);
        return true;
    }
}

sealed class LayDownConduct : ItemConduct
{
    protected override bool LaysDown => true;

    public override Refusal Check(Run run, Being by, Command command) =>
        base.Check(run, by, command) is var refusal and not Refusal.None ? refusal : run.Floor.CanHoldItem(by.At) ? Refusal.None : Refusal.NoPlace;

    public override bool Perform(Run run, Being by, Command command)
    {
        var item = run.Bag.Find(command.What)!;
        if (!by.Bans.HasFlag(Bans.Talk) && run.Shop is { IsOpen: true } shop && run.Floor.Ground.RoomAt(by.At) == shop.Room && !item.IsGoods && item.Price > 0)
        {
            if (command.To == 0)
            {
                run.AskPlayer(new(Ask.Sell, by.Id, command, [Question.Yes], item.Price / 2));
                return false;
            }
            run.Bag.Take(item, item.Count, run);
            run.Party.Earn(item.Price / 2);
            run.AddEvent(new Sold(item.Id, item.Type.Code, item.Price / 2));
            item.IsGoods = true;
        }
        else run.Bag.Take(item, item.Count, run);
        run.AddEvent(new ItemLaidDown(by.Id, item.Id, item.Type.Code));
        run.Place(item, by.At);
        return true;
    }
}

sealed class PickUpConduct : Conduct
{
    public override Refusal Check(Run run, Being by, Command command) =>
        run.Floor.ItemAt(by.At) is not { Type.IsLoose: true } item ? Refusal.NotHere
        : !item.Type.GoesHome && item.Type.IsCarried && !run.Bag.HasRoomFor(item) ? Refusal.NoPlace
            : Refusal.None;

    public override bool Perform(Run run, Being by, Command command)
    {
        run.PickUp(by, run.Floor.ItemAt(by.At)!);
        return true;
    }
}

sealed class ExchangeConduct : ItemConduct
{
    protected override bool LaysDown => true;

    public override Refusal Check(Run run, Being by, Command command) =>
        base.Check(run, by, command) is var refusal and not Refusal.None ? refusal
            : run.Floor.ItemAt(by.At) is { Type.IsCarried: true, Type.GoesHome: false } ? Refusal.None : Refusal.NotHere;

    public override bool Perform(Run run, Being by, Command command)
    {
        var item = run.Bag.Find(command.What)!;
        run.Bag.Take(item, item.Count, run);
        run.PickUp(by, run.Floor.ItemAt(by.At)!);
        run.AddEvent(new ItemLaidDown(by.Id, item.Id, item.Type.Code));
        run.Drop(item, by.At);
        return true;
    }
}

sealed class MergeConduct : Conduct
{
    public override bool IsInner => true;

    public override bool Perform(Run run, Being by, Command command)
    {
        var item = run.Bag.Find(command.What)!;
        var material = run.Bag.Find(command.To)!;
        item.Count += run.Bag.Take(material, material.Count, run).Count;
        run.AddEvent(new ItemLost(material.Id, material.Type.Code));
        run.AddEvent(new ItemChanged(item.Id, item.Type.Code));
        Merge.AskFor(run, item);
        return false;
    }
}

/// <summary>Asks whether to pay, and pays after the answer "yes".</summary>
sealed class PayConduct : Conduct
{
    public override Bans ForbiddenBy => Bans.Talk;

    public override Refusal Check(Run run, Being by, Command command) =>
        run.Shop is not { IsOpen: true } shop || shop.Debt(run) == 0 || shop.Keeper.At.StepsTo(by.At) > 2 ? Refusal.NotHere
        : run.Party.Money < shop.Debt(run) ? Refusal.TooFewPoints : Refusal.None;

    public override bool Perform(Run run, Being by, Command command)
    {
        if (command.To == Question.Yes)
        {
            run.Shop!.SettleDebt(run);
            return true;
        }
        run.AskPlayer(new(Ask.Pay, by.Id, command, [Question.Yes], run.Shop!.Debt(run)));
        return false;
    }
}
