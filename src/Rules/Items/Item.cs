namespace Quorlane.Rules;

/// <summary>A thing on the floor or in the bag. Traps, stairs and chests are things too.</summary>
public sealed class Item(int id, ItemType type, int count = 1)
{
    public int Id { get; } = id;
    public ItemType Type { get; } = type;
    /// <summary>How many are in the bundle; for something solid, the blows that it still takes.</summary>
    public int Count { get; internal set; } = count;
    /// <summary>The level of equipment.</summary>
    public int Level { get; init; }
    /// <summary>Where it lies, while it does.</summary>
    public Cell At { get; internal set; }

    /// <summary>Works half as well.</summary>
    public bool IsTainted { get; internal set; }
    /// <summary>Works half as much again.</summary>
    public bool IsBlessed { get; internal set; }
    /// <summary>Still belongs to the shop.</summary>
    public bool IsGoods { get; internal set; }
    /// <summary>Was used before it was paid, and is on the bill.</summary>
    internal bool IsUnpaid { get; set; }
    /// <summary>Companions and automatic play leave it alone.</summary>
    public bool IsKept { get; internal set; }
    /// <summary>The party knows that it lies there.</summary>
    public bool IsSeen { get; internal set; }

    /// <summary>The party had it already, and left it.</summary>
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

    /// <summary>Takes some out of a bundle.</summary>
    internal Item Split(int count, Run run)
    {
        Count -= count;
        return new(run.NewId(), Type, count) { IsTainted = IsTainted, IsBlessed = IsBlessed, IsGoods = IsGoods, Level = Level, WasHeld = true };
    }

    /// <summary>What the party has had to do with it, in one number.</summary>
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

    /// <summary>What a shop takes for it.</summary>
    public int Price => Type.Price * Count;
    public int Strength => IsTainted ? 50 : IsBlessed ? 150 : 100;
}
