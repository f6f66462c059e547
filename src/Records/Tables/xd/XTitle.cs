/*
 * Describes a title by its texts, its images and its group, with a level and a number for sorting.
 */
namespace Quorlane.Records.xd.XTitle;

public enum Index { NONE, MAX = 12 }

/// <summary>A title that the player can earn.</summary>
[PackedRow(0x40F35CC6)]
public sealed partial class DataInfo
{
    [Text("name")] public uint messageId;
    [Text("info")] public uint explaId;
    public uint thumbnailNameId;
    [Column("group")] public uint groupId;
    public uint _level, _sortId;
    public uint thumbnailId;
    [Look] public uint gfxIconSymbol;

    /// <summary>
    /// Reads 7 bits, so the level is 0 to 127.
    /// </summary>
    [Bits(nameof(_level), 0, 6)] public partial int GetLevel();
    [Bits(nameof(_sortId), 0, 14)] public partial int GetSortId();
}
