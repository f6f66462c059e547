namespace Quorlane.Records.xd.Boost;

public enum Index { NONE, MAX = 2 }

/// <summary>The days of the week when the boost works.</summary>
public enum DayTableIndex { ALWAYS, MON, TUE, WED, THU, FRI, SAT, SUN, SATSUN }

/// <summary>A period in which dungeons give more rewards than usual.</summary>
[PackedRow(0x5B3D44B5)]
public sealed partial class DataInfo
{
    [Text("name")] public uint messageId;
    [Column("days"), Refers(typeof(DayTableIndex))] public uint dayTableIndex;
    public uint dailyDefault;
    [Column("gives"), Refers(typeof(DungeonBoost.EffectIndex))] public readonly uint[] effectIndex = new uint[5];
    [Refers(typeof(world.area.Index))] public uint areaIndex;
    public uint areaCategory;
    public uint startDate;
    [LastDay] public uint endDate;
    [Column("more")] public uint parameter;
    public uint priority;
    // The ids of two internal texts: the name of the banner's image, and the address of the page that the banner opens.
    public uint bannerText, targetText;
}
