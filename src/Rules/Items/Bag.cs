namespace Quorlane.Rules;

/// <summary>The bag that the party shares.</summary>
public sealed class Bag(int size)
{
    /// <summary>The number of stones of one type that fit into one place of the bag.</summary>
    public const int MaxInBundle = 30;

    readonly List<Item> items = [];

    public int Size { get; } = size;
    public IReadOnlyList<Item> Items => items;

    public Item? Find(int id) => items.Find(item => item.Id == id);

    /// <summary>Puts an item into the bag, or adds it to an equal bundle. Returns false if there is no room.</summary>
    public bool Add(Item item)
    {
        if (!HasRoomFor(item)) return false;
        if (LikeOf(item) is { } like) like.Count += item.Count;
        else items.Add(item);
        return true;
    }

    public bool HasRoomFor(Item item) => items.Count < Size || LikeOf(item) != null;

    /// <summary>Returns the bundle in the bag to which an item can be added; null if there is none. Only stones form bundles.</summary>
    Item? LikeOf(Item item) => item.Type.Kind != ItemKind.Stone ? null
        : items.Find(other => other.Type == item.Type && other.IsGoods == item.IsGoods && other.IsTainted == item.IsTainted && other.IsBlessed == item.IsBlessed
            && other.Count + item.Count <= MaxInBundle);

    /// <summary>Takes a number of items from a bundle. Returns the whole bundle if it has no more than that.</summary>
    public Item Take(Item item, int count, Run run)
    {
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
        var told = snapshot.List(items, item => Item.Serialize(snapshot, tables, item));
        if (!snapshot.IsReading) return;
        items.Clear();
        items.AddRange(told);
    }

    /// <summary>Sorts the bag by the kinds and types of the items. Potions come last, because the player looks at the end of the bag first.</summary>
    public void Sort() => items.Sort((a, b) => a.Type.Kind != b.Type.Kind ? b.Type.Kind.CompareTo(a.Type.Kind)
        : a.Type != b.Type ? string.CompareOrdinal(a.Type.Code, b.Type.Code) : a.Id - b.Id);
}
