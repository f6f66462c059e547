namespace Quorlane.Records.xd.Boost;

public enum Index { NONE, MAX = 2 }

/// <summary>The days of the week on which it works.</summary>
public enum DayTableIndex { ALWAYS, MON, TUE, WED, THU, FRI, SAT, SUN, SATSUN }

/// <summary>A time at which dungeons give more than usual.</summary>
[PackedRow(0x5B3D44B5)]
public sealed partial class DataInfo
{
    public uint messageId;
    public uint dayTableIndex, dailyDefault;
    public readonly uint[] effectIndex = new uint[5];
    public uint areaIndex, areaCategory;
    public uint startDate, endDate;
    public uint parameter, priority;
    /// <summary>The picture of the banner and the page that it opens.</summary>
    public uint bannerText, targetText;
}
