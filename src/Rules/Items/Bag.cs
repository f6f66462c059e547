namespace Quorlane.Rules;

/// <summary>The bag that the party shares.</summary>
public sealed class Bag(int size)
{
    /// <summary>As many stones as one place of the bag takes.</summary>
    public const int MaxInBundle = 30;

    readonly List<Item> items = [];

    public int Size { get; } = size;
    public IReadOnlyList<Item> Items => items;

    public Item? Find(int id) => items.Find(item => item.Id == id);

    /// <summary>Puts a thing in, or onto its like. Returns false when there is no place.</summary>
    public bool Add(Item item)
    {
        if (!HasRoomFor(item)) return false;
        if (LikeOf(item) is { } like) like.Count += item.Count;
        else items.Add(item);
        return true;
    }

    public bool HasRoomFor(Item item) => items.Count < Size || LikeOf(item) != null;

    /// <summary>The bundle that takes it up.</summary>
    Item? LikeOf(Item item) => item.Type.Kind != ItemKind.Stone ? null
        : items.Find(other => other.Type == item.Type && other.IsGoods == item.IsGoods && other.IsTainted == item.IsTainted && other.IsBlessed == item.IsBlessed
            && other.Count + item.Count <= MaxInBundle);

    /// <summary>Takes some of a bundle, or the whole thing.</summary>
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

    /// <summary>Puts like to like. Potions come last, since the player looks at the end of the bag first.</summary>
    public void Sort() => items.Sort((a, b) => a.Type.Kind != b.Type.Kind ? b.Type.Kind.CompareTo(a.Type.Kind)
        : a.Type != b.Type ? string.CompareOrdinal(a.Type.Code, b.Type.Code) : a.Id - b.Id);
}
