namespace Quorlane.Records.xd.ItemEnhanceLvParam;

public enum Index { NONE, MAX = 1194 }

/// <summary>How much stronger equipment becomes with each level. Each number in the arrays contains two values: one for attack and one for defence.</summary>
[PackedRow(0x287DE982)]
public sealed partial class DataInfo
{
    public readonly uint[] pAttackAndDefense = new uint[50];
    public readonly uint[] sAttackAndDefense = new uint[50];
}
