namespace Quorlane.Records.xd.ItemEnhanceAwakeCost;

public enum Index { NONE, MAX = 6 }

/// <summary>The price for awakening equipment, for each of five levels.</summary>
[PackedRow(0x410C5BD4)]
public sealed partial class DataInfo
{
    public const int LV = 5, LC = 3;

    public uint messageId, kanaId;
    public readonly uint[] materialIDLv = new uint[LV];
    /// <summary>For each level, the first word contains the counts of two materials, and the second word that of the third.</summary>
    public readonly uint[,] materialCountLv = new uint[LV, 2];
    public readonly uint[] garvage = new uint[LV];
    public readonly uint[] vellin = new uint[LV];
}
