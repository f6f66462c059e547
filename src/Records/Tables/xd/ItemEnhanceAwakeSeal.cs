namespace Quorlane.Records.xd.ItemEnhanceAwakeSeal;

public enum Index { NONE, MAX = 11 }

/// <summary>The skills that equipment can get by awakening. Unused elements of skillIndex are 0.</summary>
[PackedRow(0x12E83354)]
public sealed partial class DataInfo
{
    public const int LC = 32;

    [Column("skills"), Refers(typeof(dg.skill.Index))] public readonly uint[] skillIndex = new uint[LC];
    public readonly uint[] weightAndRankAndSort = new uint[LC];

    /// <summary>Returns how likely the equipment gets the skill with this index, compared to the other skills.</summary>
    [Bits(nameof(weightAndRankAndSort), 0, 15), Column("skills", 1)] public partial int GetWeight(int slot);
    [Bits(nameof(weightAndRankAndSort), 16, 23), Column("skills", 2)] public partial int GetRank(int slot);
    [Bits(nameof(weightAndRankAndSort), 24, 31), Column("skills", 3)] public partial int GetSort(int slot);
}
