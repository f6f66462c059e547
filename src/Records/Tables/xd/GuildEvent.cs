/*
 * Connects a guild event with an area and a mission group by their keys, and limits it by two
 * dates.
 */
namespace Quorlane.Records.xd.GuildEvent;

public enum Index { NONE, MAX = 1 }

[PackedRow(0x6AC6045A)]
public sealed partial class DataInfo
{
    [Text("name")] public uint messageId;
    [Refers(typeof(world.area.Index))] public uint areaIndex;
    [Column("missions"), Refers(typeof(xd.MissionGroup.Index))] public uint missionGroupIndex;
    public uint startDate;
    [LastDay] public uint endDate;
}
