namespace Quorlane.Records.xd.GuildEvent;

public enum Index { NONE, MAX = 1 }

[PackedRow(0x6AC6045A)]
public sealed partial class DataInfo
{
    public uint messageId;
    public uint areaIndex, missionGroupIndex;
    public uint startDate, endDate;
}
