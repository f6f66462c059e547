namespace Quorlane.Rules;

/// <summary>The bag that the party shares.</summary>
public sealed class Bag(int size)
{
    /// <summary>The highest number of stones in a bundle, which takes one place in the bag.</summary>
    public const int MaxInBundle = 30;

    readonly List<Item> items = [];

    public int Size { get; } = size;
    public IReadOnlyList<Item> Items => items;

    public Item? Find(int id) => items.Find(item => item.Id == id);

    /// <summary>Puts an item into the bag, or stones into a bundle of the same kind. Returns false if there is no room.</summary>
    public bool Add(Item item)
    {
        if (!HasRoomFor(item)) return false;
        if (FindBundleFor(item) is { } bundle) bundle.Count += item.Count;
        else items.Add(item);
        return true;
    }

    public bool HasRoomFor(Item item) => items.Count < Size || FindBundleFor(item) != null;

    /// <summary>Returns the bundle in the bag to which an item can be added; null if there is none. Only stones form bundles.</summary>
    Item? FindBundleFor(Item item)
    {
        if (item.Type.Kind != ItemKind.Stone) return null;
        return items.Find(bundle => AreEqual(bundle, item) && bundle.Count + item.Count <= MaxInBundle);
    }

    static bool AreEqual(Item one, Item other) =>
        one.Type == other.Type && one.IsGoods == other.IsGoods && one.IsTainted == other.IsTainted && one.IsBlessed == other.IsBlessed;

    /// <summary>Takes a number of items from a bundle. Returns the whole bundle if it has no more items than that.</summary>
    public Item Take(Item item, int count, Run run)
    {
        // If the party lays the item down and picks it up again, it does not count as a find.
        item.WasHeld = true;
        if (item.Count <= count)
        {
            items.Remove(item);
            return item;
        }
        return item.Split(count, run);
    }

    internal void Serialize(Snapshot snapshot, GameTables tables)
    {
        var savedItems = snapshot.List(items, item => Item.Serialize(snapshot, tables, item));
        if (!snapshot.IsReading) return;
        items.Clear();
        items.AddRange(savedItems);
    }

    /// <summary>Sorts the bag. Potions come last, because the player looks at the end of the bag first.</summary>
    public void Sort() => items.Sort(Compare);

    static int Compare(Item a, Item b)
    {
        if (a.Type.Kind != b.Type.Kind) return b.Type.Kind.CompareTo(a.Type.Kind);
        return a.Type != b.Type ? string.CompareOrdinal(a.Type.Code, b.Type.Code) : a.Id - b.Id;
    }
}
