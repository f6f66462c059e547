/*
 * A row keeps three separate sound values, without any packed parts.
 */
namespace Quorlane.Records.xd.EventMonsterSound;

public enum Index { NONE, MAX = 5 }

[PackedRow(0x456F1D71)]
public sealed partial class DataInfo
{
    public uint dataDead, dataChange, dataClear;
}
