namespace Quorlane.Records.xd.FutureDateTable;

public enum Index { NONE, MAX = 0 }

/// <summary>The dates of an event that takes place repeatedly.</summary>
[PackedRow(0x3F44525F)]
public sealed partial class DataInfo
{
    public readonly uint[] startdate = new uint[50];
    public readonly uint[] enddate = new uint[50];
}
