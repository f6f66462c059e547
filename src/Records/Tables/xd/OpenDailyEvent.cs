/*
 * Holds a banner text and the two dates of an event.
 */
namespace Quorlane.Records.xd.OpenDailyEvent;

public enum Index { NONE, MAX = 10 }

[PackedRow(0x1EE1201E)]
public sealed partial class DataInfo
{
    public uint bannerText;
    public uint startDate, endDate;
}
