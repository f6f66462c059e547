namespace Quorlane.Rules;

/// <summary>An effect on an item in the bag, which the user chooses.</summary>
public abstract record ItemEffect : Effect
{
    /// <summary>Returns whether the effect can change an item.</summary>
    public abstract bool Fits(Run run, Item item);
    protected abstract void Change(Run run, Item item);

    public override void Apply(Deed deed, IReadOnlyList<Being> targets)
    {
        if (deed.ChosenItem is not { } item || !Fits(deed.Run, item)) return;
        deed.Run.AddEvent(new ItemChanged(item.Id, item.Type.Code));
        Change(deed.Run, item);
    }
}

/// <summary>Identifies an item.</summary>
public sealed record Identify : ItemEffect
{
    public override bool Fits(Run run, Item item) => !run.Guises.IsIdentified(item.Type);
    protected override void Change(Run run, Item item) => run.Guises.Identify(run, item.Type);
}

/// <summary>Removes the taint from an item.</summary>
public sealed record Purify : ItemEffect
{
    public override bool Fits(Run run, Item item) => item.IsTainted;
    protected override void Change(Run run, Item item) => item.IsTainted = false;
}

/// <summary>Makes an item stronger for its next use, and removes a taint.</summary>
public sealed record Bless : ItemEffect
{
    public override bool Fits(Run run, Item item) => !item.IsBlessed && (item.IsTainted || HasStrength(item.Type));

    /// <summary>Returns whether an item has an effect that can become stronger.</summary>
    static bool HasStrength(ItemType type) => type.Effects.Any(effect => effect is Heal or Sp or Feed or Revive or Damage or Harm);

    protected override void Change(Run run, Item item)
    {
        item.IsTainted = false;
        item.IsBlessed = true;
    }
}

/// <summary>Merges other bundles of stones into the chosen bundle. The player chooses them one after the other.</summary>
public sealed record Merge : ItemEffect
{
    public override bool Fits(Run run, Item item) => item.Type.Kind == ItemKind.Stone && !item.IsGoods && MaterialsFor(run, item).Any();
    protected override void Change(Run run, Item item) => AskForMaterial(run, item);

    /// <summary>Asks the player which other bundle of stones to merge into the chosen bundle. Asks nothing if no other bundle fits.</summary>
    public static void AskForMaterial(Run run, Item item)
    {
        int[] choices = [.. MaterialsFor(run, item).Select(material => material.Id)];
        int freePlaces = Bag.MaxInBundle - item.Count;
        if (choices.Length > 0) run.AskPlayer(new(Ask.Material, run.Party.Leader.Id, new(Act.Merge, item.Id), choices, freePlaces));
    }

    /// <summary>Returns the other bundles of stones in the bag that can be merged with this bundle without exceeding the maximum size.</summary>
    static IEnumerable<Item> MaterialsFor(Run run, Item item)
    {
        var stones = run.Bag.Items.Where(other => other.Type.Kind == ItemKind.Stone && !other.IsGoods);
        return stones.Where(other => other != item && other.Count + item.Count <= Bag.MaxInBundle);
    }
}

/// <summary>Taints some items in the party's bag.</summary>
public sealed record Taint(int Count) : Effect
{
    public override void ApplyTo(Deed deed, Being target)
    {
        if (target.Side != Side.Party) return;
        var cleanItems = deed.Run.Bag.Items.Where(item => !item.IsTainted).ToList();
        deed.Run.Dice.Shuffle(cleanItems);
        foreach (var item in cleanItems.Take(Count))
        {
            item.IsTainted = true;
            item.IsBlessed = false;
            deed.Run.AddEvent(new ItemChanged(item.Id, item.Type.Code));
        }
    }
}

/// <summary>Steals an item from the party's bag. A thief then runs away with it.</summary>
public sealed record Steal : Effect
{
    const int WorthOfTheft = 200;

    public override Purpose Purpose => Purpose.Harm;

    public override void ApplyTo(Deed deed, Being target)
    {
        var run = deed.Run;
        var thief = deed.By;
        if (!target.IsMember || thief.Loot != null || run.Bag.Items.Count == 0) return;
        var item = run.Dice.Pick(run.Bag.Items);
        var loot = run.Bag.Take(item, count: 1, run);
        thief.Loot = loot;
        // If the item belonged to a shop, it no longer does. The party may take it back from the thief without paying.
        loot.IsGoods = false;
        loot.IsUnpaid = false;
        run.AddEvent(new ItemStolen(thief.Id, loot.Id, loot.Type.Code));
    }

    public override int Worth(Being by, Being target) => target.Side == Side.Party && by.Loot == null ? WorthOfTheft : 0;
}

/// <summary>Drops random items, for example from a chest.</summary>
/// <param name="Depth">How much to raise the lowest and the highest rarity of the items.</param>
public sealed record Loot(int Count, int Depth = 0) : Effect
{
    public override void Apply(Deed deed, IReadOnlyList<Being> targets)
    {
        for (int i = 0; i < Count; i++) deed.Run.Drop(deed.Run.NewRandomItem(Depth), deed.From);
    }
}

/// <summary>Drops a certain item.</summary>
public sealed record Yield(ItemType Type, int Count = 1) : Effect
{
    public override void Apply(Deed deed, IReadOnlyList<Being> targets) => deed.Run.Drop(deed.Run.NewItem(Type, Count), deed.From);
}
