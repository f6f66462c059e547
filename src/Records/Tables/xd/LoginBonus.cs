namespace Quorlane.Records.xd.LoginBonus;

public enum Index { NONE, MAX = 8 }

[PackedRow(0x094EE9EA)]
public sealed partial class DataInfo
{
    public uint itemIndex, weight, view, count;
}
