namespace Quorlane.Records.xd.XTitle;

public enum Index { NONE, MAX = 12 }

/// <summary>A title that the player can earn.</summary>
[PackedRow(0x40F35CC6)]
public sealed partial class DataInfo
{
    public uint messageId, explaId, thumbnailNameId;
    public uint groupId, _level, _sortId;
    public uint thumbnailId, gfxIconSymbol;

    [Bits(nameof(_level), 0, 6)] public partial int GetLevel();
    [Bits(nameof(_sortId), 0, 14)] public partial int GetSortId();
}
