/*
 * Stores a 32-byte label for each sub icon, which ability categories refer to.
 */
namespace Quorlane.Records.dg.skill.icon.sub;

public enum Index { NONE, MAX = 58 }

[Row(0xA69EECAE)]
public sealed partial class DataInfo
{
    public readonly sbyte[] LabelSymbol = new sbyte[32];
}
