/*
 * A row holds a message, two values for music and one padding word.
 */
namespace Quorlane.Records.xd.HouseMod;

public enum Index { NONE, MAX = 50 }

[PackedRow(0x75784428)]
public sealed partial class DataInfo
{
    public uint messageId;
    public uint bgmSymbol, bgmAsciiId;
    public uint __pad1;
}
