namespace Quorlane.Records.xd.MissionGroup;

public enum Index { NONE, MAX = 14 }

/// <summary>A group of missions, such as those of one day, or those of a bingo card.</summary>
[PackedRow(0x01D9241C)]
public sealed partial class DataInfo
{
    [Text("name")] public uint messageId;
    [Text("info")] public uint explanationId;
    public uint categoryAndPageIndex, seasonIndexAndPriority;
    public uint startDate;
    [LastDay] public uint endDate;
    public uint bingoFile, bingoURL;
    public uint scenario;

    [Bits(nameof(categoryAndPageIndex), 0, 14)] public partial MissionConst.GroupCategory getCategory();
    /// <summary>Returns the position of a bingo card among the cards of its season.</summary>
    [Bits(nameof(categoryAndPageIndex), 16, 30), Column("page")] public partial int GetPageIndex();
    [Bits(nameof(seasonIndexAndPriority), 0, 14), Column("season")] public partial int GetSeasonIndex();
    [Bits(nameof(seasonIndexAndPriority), 16, 30)] public partial int GetPriority();
}
