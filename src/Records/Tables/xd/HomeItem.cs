namespace Quorlane.Records.xd.HomeItem;

public enum Index { NONE, MAX = 110 }

/// <summary>The groups by which lists sort materials: metals (by use), materials from places (by terrain), and elements (by effect).</summary>
public enum ViewKey
{
    NONE, SLASH, BLUNT, SHOT, MAGIC, GUARD, SPECIAL1, SPECIAL2, INDOOR, CITY, FOREST, WILD, HIGH, UNDERGROUND, ANOTHER,
    LIFE, STRENGTH, TOUGHNESS, WISDOM, SPIRIT, SKILL,
}

public enum EffectIndex { NONE, STAMINA = 5414 }

/// <summary>A material. Its row here has the same key as its row in the table of items.</summary>
[PackedRow(0x7E3C0D28)]
public sealed partial class DataInfo
{
    public uint effectIndexAndIngotStatus, effectCount;
    public uint startDate;
    [LastDay] public uint endDate;
    public uint endPrice;
    public uint viewIndexAndViewKeyAndFlags;

    [Bits(nameof(effectIndexAndIngotStatus), 0, 15), Column("use"), Refers(typeof(EffectIndex))] public partial int GetEffectIndex();
    [Bits(nameof(effectIndexAndIngotStatus), 16, 23), Column("grade")] public partial int GetIngotStatus();
    [Bits(nameof(effectIndexAndIngotStatus), 24, 31)] public partial int GetUpperItemMode();

    [Bits(nameof(viewIndexAndViewKeyAndFlags), 0, 15)] public partial int GetViewIndex();
    /// <summary>Returns the group of the material. Materials are sorted by it.</summary>
    [Bits(nameof(viewIndexAndViewKeyAndFlags), 16, 27), Column("line"), Refers(typeof(ViewKey))] public partial int GetViewKey();
    [Bits(nameof(viewIndexAndViewKeyAndFlags), 28, 29)] public partial int GetExMetalMode();
    [Bits(nameof(viewIndexAndViewKeyAndFlags), 30, 30), Column("listed")] public partial bool GetListViewFlag();
}
