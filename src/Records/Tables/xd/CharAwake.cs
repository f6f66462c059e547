/*
 * Pairs up to four materials with their counts and adds a sum of money.
 */
namespace Quorlane.Records.xd.CharAwake;

public enum Index { NONE, MAX = 65 }

/// <summary>The price for awakening a character.</summary>
[PackedRow(0x7CF8E679)]
public sealed partial class DataInfo
{
    public const int CNT = 4;

    [Column("materials"), Refers(typeof(dg.item.Index))] public readonly uint[] materialID = new uint[CNT];
    public uint materialCount01, materialCount23;
    [Column("money")] public uint vellin;

    /// <summary>
    /// The count belongs to the material at the same index in materialID. Two fields hold the four
    /// counts, so the index also decides which field is used.
    /// </summary>
    [Column("materials", 1)] public int GetMaterialCount(int at) => RowValues.Count(materialCount01, materialCount23, at);
    public void SetMaterialCount(int at, uint count) => RowValues.SetCount(ref materialCount01, ref materialCount23, at, count);
}
