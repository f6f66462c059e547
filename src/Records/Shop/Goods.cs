namespace Quorlane.Records;

/// <summary>Goods that the player gets from the shop.</summary>
[Record(0x4A77DE27)]
public sealed partial class KorvoShopGoodsParameter
{
    public const short Type_Item = 7234, Type_Creature = 23612, Type_Recipe = 4339, Type_Magic = 6512, Type_Nothing = 2307;

    public int price;
    public uint upperSkill;
    /// <summary>The key of the item, character or recipe in its table.</summary>
    public uint index;
    // Checksums from the catalogue. They are passed on without changes.
    public uint magic0, magic1, magic2, magic3;
    public uint userParam;
    public short count, level;
    /// <summary>The high 16 bits of the amount, for large amounts of money.</summary>
    public short wandCount;
    public short upperLevel;
    /// <summary>One of the constants above that begin with Type.</summary>
    public short type;
    public byte TZorRarityOffset;

    /// <summary>The full amount. It is stored in two fields, because 16 bits can be too few.</summary>
    public int Amount
    {
        get => (ushort)count | wandCount << 16;
        set { count = (short)value; wandCount = (short)(value >> 16); }
    }
}

/// <summary>Something that the server should add to the player's account.</summary>
[Record(0x0026F944)]
public sealed partial class KorvoBrennikGiftItem
{
    /// <summary>The number of guild points. For jewels, a unique number whose last three digits are the number of jewels.</summary>
    public uint value;
    /// <summary>One of <see cref="BrennikGift.Type"/>.</summary>
    public byte type;
}

public static class BrennikGift
{
    public enum Type : byte { None, Magic, GuildPoint }
}

[Record(0x0D8AAC63)]
public sealed partial class KorvoMoneyParameter
{
    public int value;
}

[Record(0x126487E1)]
public sealed partial class KorvoPayRestructurePointParameter
{
    public int payIndex, count;
}
