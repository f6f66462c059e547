/*
 * Gives each guild level its points, its number of members and the key of one skill.
 */
namespace Quorlane.Records.xd.Guild;

public enum Index { NONE, MAX = 200 }

/// <summary>A level of a guild.</summary>
[PackedRow(0x3E6C0DF5)]
public sealed partial class DataInfo
{
    [Column("points")] public uint needPoint;
    [Column("members")] public uint memberCount;
    [Column("skill"), Refers(typeof(dg.skill.Index))] public uint skillIndex;
}
