namespace Quorlane.Records.xd.MissionGroup;

public enum Index { NONE, MAX = 14 }

/// <summary>Missions that belong together, such as those of a day or of a bingo card.</summary>
[PackedRow(0x01D9241C)]
public sealed partial class DataInfo
{
    public uint messageId, explanationId;
    public uint categoryAndPageIndex, seasonIndexAndPriority;
    public uint startDate, endDate;
    public uint bingoFile, bingoURL;
    public uint scenario;

    [Bits(nameof(categoryAndPageIndex), 0, 14)] public partial MissionConst.GroupCategory getCategory();
}
