/*
 * Stores a 32-byte label for each main icon, which ability categories refer to.
 */
namespace Quorlane.Records.dg.skill.icon.main;

public enum Index { NONE, MAX = 237 }

[Row(0x01DD411A)]
public sealed partial class DataInfo
{
    public readonly sbyte[] LabelSymbol = new sbyte[32];
}
