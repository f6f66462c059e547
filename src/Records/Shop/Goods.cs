namespace Quorlane.Records;

/// <summary>Goods to be handed over.</summary>
[Record(0x4A77DE27)]
public sealed partial class KorvoShopGoodsParameter
{
    public const short Type_Item = 7234, Type_Creature = 23612, Type_Recipe = 4339, Type_Magic = 6512, Type_Nothing = 2307;

    public int price;
    public uint upperSkill;
    /// <summary>The row of what is sold, in the table of its type.</summary>
    public uint index;
    /// <summary>Check words of the catalogue, passed on as they came.</summary>
    public uint magic0, magic1, magic2, magic3;
    public uint userParam;
    public short count, level;
    /// <summary>The upper half of great amounts of money.</summary>
    public short wandCount;
    public short upperLevel;
    /// <summary>One of the constants above.</summary>
    public short type;
    public byte TZorRarityOffset;

    /// <summary>The whole count, for which one word can be too short.</summary>
    public int Amount
    {
        get => (ushort)count | wandCount << 16;
        set { count = (short)value; wandCount = (short)(value >> 16); }
    }
}

/// <summary>Something that the server is to add to the player's account.</summary>
[Record(0x0026F944)]
public sealed partial class KorvoBrennikGiftItem
{
    /// <summary>
    /// A number of guild points, or the key of a prize in premium currency, which the server pays once. The key's last three digits are the amount.
    /// </summary>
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
