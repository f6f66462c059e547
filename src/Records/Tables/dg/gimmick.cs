namespace Quorlane.Records.dg.gimmick;

public enum Index { NONE, MAX = 63 }

/// <summary>An object on a floor that has an effect.</summary>
[Row(0x87DE1FBE)]
public sealed partial class DataInfo
{
    public readonly uint[] Ability = new uint[8];
    public readonly ushort[] Rate = new ushort[8];
    public readonly byte[] Durability = new byte[2];
    public byte Category;
}

public enum Category { CATEGORY_TREASURE, CATEGORY_DOOR, CATEGORY_NEREUSIUM, CATEGORY_DARKNESS, CATEGORY_DUMMY }
