namespace Quorlane.Records.xd.NoticeEvent;

public enum Index { NONE, MAX = 20 }

[PackedRow(0x7BDE746B)]
public sealed partial class DataInfo
{
    public uint messageId, explaId;
    public uint startDate, endDate;
    public uint bannerText, targetText;
    public uint priorityAndCount, dialogIndexAndCategory, type;

    [Bits(nameof(priorityAndCount), 0, 14)] public partial int GetPriority();
    [Bits(nameof(priorityAndCount), 16, 30)] public partial int GetCount();
    [Bits(nameof(dialogIndexAndCategory), 0, 14)] public partial int GetDialogIndex();
    [Bits(nameof(dialogIndexAndCategory), 16, 30)] public partial int GetCategory();
    [Bits(nameof(type), 0, 14)] public partial int GetDataType();
}
