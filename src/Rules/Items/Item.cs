namespace Quorlane.Rules;

/// <summary>An item on the floor or in the bag. Traps, stairs and chests are items, too.</summary>
public sealed class Item(int id, ItemType type, int count = 1)
{
    public int Id { get; } = id;
    public ItemType Type { get; } = type;
    /// <summary>The number of items in the bundle. For chests, ore and other obstacles, the number of blows until they open or break.</summary>
    public int Count { get; internal set; } = count;
    /// <summary>The level of a piece of equipment.</summary>
    public int Level { get; init; }
    /// <summary>The cell where the item lies. Has no meaning while the item is in the bag.</summary>
    public Cell At { get; internal set; }

    /// <summary>Whether the item works only half as well.</summary>
    public bool IsTainted { get; internal set; }
    /// <summary>Whether the item works 1.5 times as well.</summary>
    public bool IsBlessed { get; internal set; }
    /// <summary>Whether the item still belongs to the shop.</summary>
    public bool IsGoods { get; internal set; }
    /// <summary>Whether the item was used before it was paid. Its price is then already part of the debt.</summary>
    internal bool IsUnpaid { get; set; }
    /// <summary>Whether companions and automatic play must not use the item, because the player protects it.</summary>
    public bool IsKept { get; internal set; }
    /// <summary>Whether the party knows that the item lies on its cell.</summary>
    public bool IsSeen { get; internal set; }

    /// <summary>Whether the party had the item before. Picking it up again then does not count as a find.</summary>
    public bool WasHeld { get; internal set; }

    internal static Item Serialize(Snapshot snapshot, GameTables tables, Item? item) =>
        new(snapshot.Number(item?.Id ?? 0), snapshot.Row(tables.Items, item?.Type), snapshot.Number(item?.Count ?? 0))
        {
            Level = snapshot.Number(item?.Level ?? 0),
            At = snapshot.Cell(item?.At ?? default),
            IsTainted = snapshot.Flag(item?.IsTainted ?? false),
            IsBlessed = snapshot.Flag(item?.IsBlessed ?? false),
            IsGoods = snapshot.Flag(item?.IsGoods ?? false),
            IsKept = snapshot.Flag(item?.IsKept ?? false),
            Past = snapshot.Number(item?.Past ?? 0),
        };

    /// <summary>Takes a number of items out of the bundle, and returns them as an item of their own.</summary>
    internal Item Split(int count, Run run)
    {
        Count -= count;
        return new(run.NewId(), Type, count) { IsTainted = IsTainted, IsBlessed = IsBlessed, IsGoods = IsGoods, Level = Level, WasHeld = true };
    }

    /// <summary>Combines IsSeen, WasHeld and IsUnpaid as bit flags in one number for saved runs.</summary>
    int Past
    {
        get => (IsSeen ? 1 : 0) | (WasHeld ? 2 : 0) | (IsUnpaid ? 4 : 0);
        init
        {
            IsSeen = (value & 1) != 0;
            WasHeld = (value & 2) != 0;
            IsUnpaid = (value & 4) != 0;
        }
    }

    /// <summary>The price of the whole bundle. When the party sells something, it gets half of this.</summary>
    public int Price => Type.Price * Count;
    /// <summary>The strength of the item's effects in percent.</summary>
    public int Strength
    {
        get
        {
            if (IsTainted) return 50;
            return IsBlessed ? 150 : 100;
        }
    }
}
