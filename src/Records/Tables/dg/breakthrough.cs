namespace Quorlane.Records.dg.breakthrough;

public enum Index { NONE, MAX = 17 }

/// <summary>The price for raising the level limit of a character.</summary>
[Row(0xCF9DAAB0)]
public sealed partial class DataInfo
{
    public uint Cost;
    public readonly uint[] AMaterials = new uint[3];
    public readonly ushort[] ACounts = new ushort[3];
    public byte Rarity;
}
