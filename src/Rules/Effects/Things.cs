namespace Quorlane.Rules;

/// <summary>An effect on an item that the user of a power chooses.</summary>
public abstract record ItemEffect : Effect
{
    public abstract bool Fits(Run run, Item item);
    protected abstract void Change(Run run, Item item);

    public override void Happen(Deed deed, IReadOnlyList<Being> targets)
    {
        if (deed.ChosenItem is not { } item || !Fits(deed.Run, item)) return;
        deed.Run.Tell(new ItemChanged(item.Id, item.Type.Code));
        Change(deed.Run, item);
    }
}

/// <summary>Tells what a thing is.</summary>
public sealed record Identify : ItemEffect
{
    public override bool Fits(Run run, Item item) => !run.Guises.Knows(item.Type);
    protected override void Change(Run run, Item item) => run.Guises.Identify(run, item.Type);
}

/// <summary>Takes the taint from a thing.</summary>
public sealed record Purify : ItemEffect
{
    public override bool Fits(Run run, Item item) => item.IsTainted;
    protected override void Change(Run run, Item item) => item.IsTainted = false;
}

/// <summary>Makes a thing stronger for its next use.</summary>
public sealed record Bless : ItemEffect
{
    public override bool Fits(Run run, Item item) => !item.IsBlessed && (item.IsTainted || item.Type.Effects.Any(effect => effect is Heal or Sp or Feed or Revive or Damage or Harm));

    protected override void Change(Run run, Item item)
    {
        item.IsTainted = false;
        item.IsBlessed = true;
    }
}

/// <summary>Turns other bundles into more of one; the player names them one by one.</summary>
public sealed record Merge : ItemEffect
{
    public override bool Fits(Run run, Item item) => item.Type.Kind == ItemKind.Stone && !item.IsGoods && MaterialsFor(run, item).Any();
    protected override void Change(Run run, Item item) => AskFor(run, item);

    public static void AskFor(Run run, Item item)
    {
        int[] materials = [.. MaterialsFor(run, item).Select(material => material.Id)];
        if (materials.Length > 0)
            run.Wonder(new(Ask.Material, run.Party.Leader.Id, new(Act.Merge, item.Id), materials, Bag.MaxInBundle - item.Count));
    }

    static IEnumerable<Item> MaterialsFor(Run run, Item item) =>
        run.Bag.Items.Where(other => other != item && other.Type.Kind == ItemKind.Stone && !other.IsGoods
            && other.Count + item.Count <= Bag.MaxInBundle);
}

/// <summary>Taints some things in the bag of the party.</summary>
public sealed record Taint(int Count) : Effect
{
    public override void Touch(Deed deed, Being target)
    {
        if (target.Side != Side.Party) return;
        var clean = deed.Run.Bag.Items.Where(item => !item.IsTainted).ToList();
        deed.Run.Dice.Shuffle(clean);
        foreach (var item in clean.Take(Count))
        {
            item.IsTainted = true;
            item.IsBlessed = false;
            deed.Run.Tell(new ItemChanged(item.Id, item.Type.Code));
        }
    }
}

/// <summary>Takes something out of the bag of the party; thieves run with it.</summary>
public sealed record Steal : Effect
{
    public override Purpose Purpose => Purpose.Harm;

    public override void Touch(Deed deed, Being target)
    {
        var run = deed.Run;
        var by = deed.By;
        if (target.Side != Side.Party || by.Loot != null || run.Bag.Items.Count == 0) return;
        var item = run.Dice.Pick(run.Bag.Items);
        by.Loot = run.Bag.Take(item, 1, run);
        // Whoever gets it back from him has not stolen it from a shop.
        by.Loot.IsGoods = by.Loot.IsUnpaid = false;
        run.Tell(new ItemStolen(by.Id, by.Loot.Id, by.Loot.Type.Code));
    }

    public override int Worth(Being by, Being target) => target.Side == Side.Party && by.Loot == null ? 200 : 0;
}

/// <summary>Strews things that fit the floor: what a chest holds.</summary>
public sealed record Loot(int Count, int Depth = 0) : Effect
{
    public override void Happen(Deed deed, IReadOnlyList<Being> targets)
    {
        for (int i = 0; i < Count; i++) deed.Run.Drop(deed.Run.NewFind(Depth), deed.From);
    }
}

/// <summary>Strews a certain thing.</summary>
public sealed record Yield(ItemType Type, int Count = 1) : Effect
{
    public override void Happen(Deed deed, IReadOnlyList<Being> targets) => deed.Run.Drop(deed.Run.NewItem(Type, Count), deed.From);
}
