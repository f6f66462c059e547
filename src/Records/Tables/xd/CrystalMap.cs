/*
 * A row names one target index and keeps five reserved words.
 */
namespace Quorlane.Records.xd.CrystalMap;

public enum Index { NONE, MAX = 140 }

[PackedRow(0x163C0EEA)]
public sealed partial class DataInfo
{
    public uint toIndex;
    public readonly uint[] __reserve = new uint[5];
}
