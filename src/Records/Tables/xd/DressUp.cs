/*
 * A row consists of three plain numbers, which have no accessors.
 */
namespace Quorlane.Records.xd.DressUp;

public enum Index { NONE, MAX = 5 }

[PackedRow(0x6E1422A7)]
public sealed partial class DataInfo
{
    public uint targetIndex, areaIndex, parameter;
}
