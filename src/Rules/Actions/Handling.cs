namespace Quorlane.Rules;

/// <summary>An act with an item that is in the bag, or on the floor below the member.</summary>
abstract class ItemConduct : Conduct
{
    /// <summary>Whether the act lays an item from the bag on the floor. Items that already lie on the floor can then not be chosen.</summary>
    protected virtual bool LaysDown => false;

    public override Bans ForbiddenBy => Bans.Item;

    protected Item? Find(Run run, Being actor, int id) => LaysDown ? run.Bag.Find(id) : FindItem(run, actor, id);

    public override Refusal Check(Run run, Being actor, Command command)
    {
        if (Find(run, actor, command.Subject) is not { } item) return Refusal.NoSuchThing;
        return LaysDown && !run.MayLie(item, actor.At) ? Refusal.NoPlace : Refusal.None;
    }

    /// <summary>Takes one item out of a bundle in the bag or on the floor.</summary>
    protected static Item TakeOne(Run run, Being actor, Item item)
    {
        bool isPacked = run.Bag.Find(item.Id) != null;
        var taken = item;
        if (isPacked) taken = run.Bag.Take(item, count: 1, run);
        else if (item.Count > 1) taken = item.Split(count: 1, run);
        AddToBillIfUnpaid(run, actor, taken, isPacked);
        bool wasLastOnFloor = !isPacked && taken == item;
        if (wasLastOnFloor) run.RemoveItem(item);
        return taken;
    }

    /// <summary>Puts an item that belongs to the shop on the party's bill, because the party uses the item before it has paid.</summary>
    /// <param name="isPacked">Whether the item was in the bag. The player then already knows the debt, so it is not announced again.</param>
    protected static void AddToBillIfUnpaid(Run run, Being actor, Item item, bool isPacked)
    {
        if (!item.IsGoods) return;
        item.IsGoods = false;
        run.Shop?.AddToBill(item);
        if (!isPacked) run.Shop?.HandleGoodsTaken(run, actor);
    }
}

sealed class UseConduct : ItemConduct
{
    public override Refusal Check(Run run, Being actor, Command command)
    {
        var refusal = base.Check(run, actor, command);
        if (refusal != Refusal.None) return refusal;
        var item = Find(run, actor, command.Subject)!;
        // Stones can only be thrown.
        if (item.Type.Effects.Length == 0 || item.Type.Kind == ItemKind.Stone) return Refusal.Forbidden;
        // Some items change another item, which is then the target of the command. For all other items, the target is a friend.
        if (EffectOnItems(item) is not { } change) return FriendTargets.Check(run, actor, item.Type, command.Target);
        bool isItemChosen = command.Target != 0;
        // Without a choice, the command is allowed: the game then asks the player for the other item.
        if (!isItemChosen) return Refusal.None;
        return CanChange(run, item, change, command.Target) ? Refusal.None : Refusal.NoSuchThing;
    }

    /// <summary>Returns whether the used item can change the chosen one, which must be in the bag.</summary>
    static bool CanChange(Run run, Item used, ItemEffect change, int chosenId)
    {
        var chosen = run.Bag.Find(chosenId);
        return chosen != null && chosen != used && change.Fits(run, chosen);
    }

    public override bool Perform(Run run, Being actor, Command command)
    {
        var item = Find(run, actor, command.Subject)!;
        // Ask the player for a target if the item needs one and the command has none. When he has chosen one, the command comes again with it.
        bool waitsForChoice = FriendTargets.AskForTarget(run, actor, item.Type, command) || AskForItem(run, actor, item, command);
        if (waitsForChoice) return UsesNoTurn;
        Turn(run, actor, command.Facing);
        // Some items can be used again and again, until they break by chance.
        bool isReusable = item.Type.Breaks > 0;
        bool hasBroken = isReusable && run.Dice.Chance(item.Type.Breaks);
        // Depending on the item, the target is a friend or another item in the bag.
        var targetFriend = FriendTargets.Find(run, actor, item.Type, command.Target);
        CountUse(run, actor, item, targetFriend);
        var targetItem = run.Bag.Find(command.Target);
        bool isUsedUp = !isReusable || hasBroken;
        // If the item is used up, take one piece out of its bundle. The rest of the bundle stays.
        var usedItem = TakeForUse(run, actor, item, isUsedUp);
        run.Guises.Identify(run, usedItem.Type);
        new Deed(run, usedItem.Type, actor, actor.Facing, targetFriend, usedItem, targetItem) { Strength = usedItem.Strength }.Perform();
        if (hasBroken) run.AddEvent(new ItemLost(usedItem.Id, usedItem.Type.Code));
        // A blessing only counts for one use.
        usedItem.IsBlessed = false;
        return UsesTurn;
    }

    /// <summary>Returns the item to use, and puts it on the bill if it is unpaid. An item that is used up is first taken out of its bundle.</summary>
    static Item TakeForUse(Run run, Being actor, Item item, bool isUsedUp)
    {
        // If the item is used up, take one out of its bundle. TakeOne also puts this item on the shop's bill if it is unpaid.
        if (isUsedUp) return TakeOne(run, actor, item);
        AddToBillIfUnpaid(run, actor, item, isPacked: run.Bag.Find(item.Id) != null);
        return item;
    }

    static void CountUse(Run run, Being actor, Item item, Being? friend)
    {
        // If a member feeds another one, the log names the one who eats.
        var user = item.Type.IsMeal && friend != null ? friend : actor;
        run.AddEvent(new ItemUsed(user.Id, item.Id, item.Type.Code));
        run.Tally.CountUse(run, actor);
        if (item.Type.IsMeal) run.Tally.CountDeed(MissionDeed.Eat);
    }

    /// <summary>Returns the effect that an item has on another item; null if it has none.</summary>
    static ItemEffect? EffectOnItems(Item item) => item.Type.Effects.OfType<ItemEffect>().FirstOrDefault();

    /// <summary>If the used item changes another item, asks the player to choose the other one. Returns whether he was asked.</summary>
    static bool AskForItem(Run run, Being actor, Item item, Command command)
    {
        if (EffectOnItems(item) is not { } change || command.Target != 0) return false;
        int[] choices = [.. run.Bag.Items.Where(other => other != item && change.Fits(run, other)).Select(other => other.Id)];
        if (choices.Length == 0 || !run.Party.IsPlayerControlled(actor)) return false;
        run.AskPlayer(new(Ask.Item, actor.Id, command, choices));
        return true;
    }
}

/// <summary>Throws an item. Potions, stones and meals have their effect on the being that is hit. Other items wound it.</summary>
sealed class ThrowConduct : ItemConduct
{
    /// <summary>The chance to hit in percent.</summary>
    const int HitRate = 90;

    public override bool Perform(Run run, Being actor, Command command)
    {
        var item = TakeOne(run, actor, Find(run, actor, command.Subject)!);
        Turn(run, actor, command.Facing);
        var (end, target) = run.Floor.Shoot(actor, actor.At, actor.Facing, item.Type.ReachWhenThrown.Range);
        run.AddEvent(new ItemThrown(actor.Id, item.Id, item.Type.Code, actor.At, end));
        run.Tally.CountUse(run, actor);
        if (target != null && run.Dice.Chance(HitRate))
        {
            HitWithThrownItem(run, actor, item, target);
            return UsesTurn;
        }
        if (target != null) run.AddEvent(new Missed(target.Id, actor.Id));
        run.Drop(item, end);
        return UsesTurn;
    }

    static void HitWithThrownItem(Run run, Being actor, Item item, Being target)
    {
        bool hasEffectOnTarget = item.Type.IsMeal || item.Type.Kind is ItemKind.Potion or ItemKind.Stone;
        if (!hasEffectOnTarget)
        {
            // Calculate the damage of a weak blow. The item has no other effect on the being that it hits.
            int damage = Math.Max(1, actor[Stat.Attack] / 4);
            target.Hurt(damage, actor);
            run.Drop(item, target.At);
            return;
        }
        run.Guises.Identify(run, item.Type);
        // The throw itself is already reported. If the item is a meal, also report that the target eats it.
        if (item.Type.IsMeal) run.AddEvent(new ItemUsed(target.Id, item.Id, item.Type.Code));
        new Deed(run, item.Type, actor, actor.Facing, item: item) { Strength = item.Strength }.PerformOn(target);
    }
}

/// <summary>Lays an item on the floor. In a shop, this sells the item, after the player has agreed.</summary>
sealed class LayDownConduct : ItemConduct
{
    protected override bool LaysDown => true;

    public override Refusal Check(Run run, Being actor, Command command)
    {
        var refusal = base.Check(run, actor, command);
        if (refusal != Refusal.None) return refusal;
        return run.Floor.CanHoldItem(actor.At) ? Refusal.None : Refusal.NoPlace;
    }

    public override bool Perform(Run run, Being actor, Command command)
    {
        var item = run.Bag.Find(command.Subject)!;
        bool isSale = CanSell(run, actor, item);
        // Before the player is asked, the answer is "no" by default. If he then says yes, this command comes again with his answer.
        bool isConfirmed = command.Answer != Question.No;
        if (isSale && !isConfirmed)
        {
            run.AskPlayer(new(Ask.Sell, actor.Id, command, [Question.Yes], PriceOf(item)));
            return UsesNoTurn;
        }
        run.Bag.Take(item, item.Count, run);
        if (isSale) Sell(run, item);
        run.AddEvent(new ItemLaidDown(actor.Id, item.Id, item.Type.Code));
        run.Place(item, actor.At);
        return UsesTurn;
    }

    static bool CanSell(Run run, Being actor, Item item)
    {
        if (actor.Bans.HasFlag(Bans.Talk) || run.Shop is not { IsOpen: true } shop) return false;
        bool isInShop = run.Floor.Ground.RoomAt(actor.At) == shop.Room;
        return isInShop && !item.IsGoods && item.Price > 0;
    }

    static void Sell(Run run, Item item)
    {
        run.Party.Earn(PriceOf(item));
        run.AddEvent(new Sold(item.Id, item.Type.Code, PriceOf(item)));
        item.IsGoods = true;
    }

    /// <summary>Returns what the shop pays for an item: half of what it would demand.</summary>
    static int PriceOf(Item item) => item.Price / 2;
}

sealed class PickUpConduct : Conduct
{
    public override Refusal Check(Run run, Being actor, Command command)
    {
        if (run.Floor.ItemAt(actor.At) is not { Type.CanBePickedUp: true } item) return Refusal.NotHere;
        bool goesIntoBag = item.Type.IsCarried && !item.Type.GoesHome;
        return goesIntoBag && !run.Bag.HasRoomFor(item) ? Refusal.NoPlace : Refusal.None;
    }

    public override bool Perform(Run run, Being actor, Command command)
    {
        run.PickUp(actor, run.Floor.ItemAt(actor.At)!);
        return UsesTurn;
    }
}

sealed class ExchangeConduct : ItemConduct
{
    protected override bool LaysDown => true;

    public override Refusal Check(Run run, Being actor, Command command)
    {
        var refusal = base.Check(run, actor, command);
        if (refusal != Refusal.None) return refusal;
        bool canPickUp = run.Floor.ItemAt(actor.At) is { Type.IsCarried: true, Type.GoesHome: false };
        return canPickUp ? Refusal.None : Refusal.NotHere;
    }

    public override bool Perform(Run run, Being actor, Command command)
    {
        var item = run.Bag.Find(command.Subject)!;
        run.Bag.Take(item, item.Count, run);
        // Pick up the item from the floor. The bag now has room for it.
        run.PickUp(actor, run.Floor.ItemAt(actor.At)!);
        run.AddEvent(new ItemLaidDown(actor.Id, item.Id, item.Type.Code));
        run.Drop(item, actor.At);
        return UsesTurn;
    }
}

/// <summary>Adds one bundle of stones to another, and asks which bundle to add next.</summary>
sealed class MergeConduct : Conduct
{
    public override bool IsOnlyAnswer => true;

    public override bool Perform(Run run, Being actor, Command command)
    {
        var bundle = run.Bag.Find(command.Subject)!;
        var addedBundle = run.Bag.Find(command.Target)!;
        bundle.Count += run.Bag.Take(addedBundle, addedBundle.Count, run).Count;
        run.AddEvent(new ItemLost(addedBundle.Id, addedBundle.Type.Code));
        run.AddEvent(new ItemChanged(bundle.Id, bundle.Type.Code));
        // The player can add several bundles, one after the other. Ask for the next one.
        Merge.AskForMaterial(run, bundle);
        return UsesNoTurn;
    }
}

/// <summary>Asks whether to pay, and pays after the answer "yes".</summary>
sealed class PayConduct : Conduct
{
    /// <summary>The largest distance in steps at which a member can talk to the shopkeeper.</summary>
    const int TalkingDistance = 2;

    public override Bans ForbiddenBy => Bans.Talk;

    public override Refusal Check(Run run, Being actor, Command command)
    {
        if (run.Shop is not { IsOpen: true } shop) return Refusal.NotHere;
        int debt = shop.Debt(run);
        if (debt == 0 || shop.Keeper.At.StepsTo(actor.At) > TalkingDistance) return Refusal.NotHere;
        return run.Party.Money < debt ? Refusal.TooFewPoints : Refusal.None;
    }

    public override bool Perform(Run run, Being actor, Command command)
    {
        // Before the player is asked, the answer is "no" by default. If he then says yes, this command comes again with his answer.
        bool isConfirmed = command.Answer == Question.Yes;
        if (!isConfirmed)
        {
            run.AskPlayer(new(Ask.Pay, actor.Id, command, [Question.Yes], run.Shop!.Debt(run)));
            return UsesNoTurn;
        }
        run.Shop!.SettleDebt(run);
        return UsesTurn;
    }
}
