/*
 * Describes news with its texts, its dates and the values that decide how it is presented.
 * Priority, count, dialog and category are packed in pairs into two fields, and the accessors take
 * them apart.
 */
namespace Quorlane.Records.xd.NoticeEvent;

public enum Index { NONE, MAX = 20 }

public enum Type
{
    /// <summary>
    /// The members take their numbers from the shared constants, so both stay equal. The full name
    /// is needed, because a bare NoticeEvent would mean this namespace.
    /// </summary>
    List = global::Quorlane.Records.NoticeEvent.TypeIndex.List, Picture = global::Quorlane.Records.NoticeEvent.TypeIndex.Picture,
}

public enum Category
{
    Gacha = global::Quorlane.Records.NoticeEvent.CategoryIndex.Gacha, Dungeon = global::Quorlane.Records.NoticeEvent.CategoryIndex.Dungeon,
    Scenario = global::Quorlane.Records.NoticeEvent.CategoryIndex.Scenario, NewFeature = global::Quorlane.Records.NoticeEvent.CategoryIndex.NewFeature,
}

/// <summary>News that the player sees at home. Each is shown a few times.</summary>
[PackedRow(0x7BDE746B)]
public sealed partial class DataInfo
{
    [Text("name")] public uint messageId;
    [Text("info")] public uint explaId;
    public uint startDate;
    [LastDay] public uint endDate;
    public uint bannerText, targetText;
    /// <summary>
    /// A priorityAndCount of 0x00030007 means priority 7, shown 3 times.
    /// </summary>
    public uint priorityAndCount, dialogIndexAndCategory;
    [Refers(typeof(Type))] public uint type;

    [Bits(nameof(priorityAndCount), 0, 14)] public partial int GetPriority();
    [Bits(nameof(priorityAndCount), 16, 30), Column("times")] public partial int GetCount();
    [Bits(nameof(dialogIndexAndCategory), 0, 14), Column("together")] public partial int GetDialogIndex();
    [Bits(nameof(dialogIndexAndCategory), 16, 30), Refers(typeof(Category))] public partial int GetCategory();
    [Bits(nameof(type), 0, 14)] public partial int GetDataType();
}
