namespace Quorlane.Records.xd.WantedPerson;

public enum Index { NONE, MAX = 36 }

/// <summary>An offer of the shop: the player gives materials, and a wanted character joins him.</summary>
[PackedRow(0x6C005A8C)]
public sealed partial class DataInfo
{
    [Text("name")] public uint messageId;
    [Text] public uint kanaId;
    /// <summary>The first day of the offer. A date without a year means that the offer returns every year.</summary>
    public int startDate;
    [LastDay] public int endDate;
    [Column("creature"), Refers(typeof(dg.creature.Index))] public uint creatureIndex;
    [Column("item"), Refers(typeof(dg.item.Index))] public uint itemIndex;
    public uint cost12, cost34, cost5andKey;

    /// <summary>The number of prices, one for each exchange. Later exchanges cost the last price.</summary>
    public const int CostCount = 5;

    /// <summary>Returns how many materials the player pays for the character. Index 0 is the price of his first exchange.</summary>
    [Column("costs")] public int GetCost(int at) => (int)FieldWithCost(at).Bits(LowBit(at), LowBit(at) + 15);
    public void SetCost(int at, int cost) => FieldWithCost(at) = FieldWithCost(at).WithBits(LowBit(at), LowBit(at) + 15, (uint)cost);

    /// <summary>Returns a reference to the field that contains the price at this index. Index 0 is the price of the first exchange.</summary>
    ref uint FieldWithCost(int index)
    {
        // Two prices of 16 bits share a field. The last price shares its field with the sort key of the offer.
        switch (index)
        {
            case 0 or 1: return ref cost12;
            case 2 or 3: return ref cost34;
            case 4: return ref cost5andKey;
            default: throw new ArgumentOutOfRangeException(nameof(index));
        }
    }

    static int LowBit(int index) => index % 2 * 16;

    /// <summary>A number for sorting the offers of wanted characters.</summary>
    public int Key { get => (int)cost5andKey.Bits(16, 31); set => cost5andKey = cost5andKey.WithBits(16, 31, (uint)value); }
}
