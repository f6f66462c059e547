using static Quorlane.Records.DungeonJCostConst;

namespace Quorlane.Records.xd.DungeonJCost;

/// <summary>This table has no keys of its own. Each row belongs to a dungeon, and has the key of that dungeon.</summary>
public enum Index { NONE, MAX = 308 }

/// <summary>The conditions for entering a dungeon.</summary>
[PackedRow(0x3F122F3C)]
public sealed partial class DataInfo
{
    public uint countAndEnableFlag, modeAndRightLevel;
    [Text] public uint explaId;
    /// <summary>The area in which the player must have cleared all dungeons before he can enter this one; 0 for none.</summary>
    [Refers(typeof(world.area.Index))] public uint areaIndex;
    public uint data0, data1;

    /// <summary>Returns how often the player can enter on one day.</summary>
    [Bits(nameof(countAndEnableFlag), 0, 15)] public partial int GetCount();
    [Bits(nameof(countAndEnableFlag), 16, 30)] public partial bool IsEnable();
    /// <summary>Returns one of <see cref="Mode"/>.</summary>
    [Bits(nameof(modeAndRightLevel), 0, 15)] public partial int GetMode();
    [Bits(nameof(modeAndRightLevel), 16, 30)] public partial int GetRightLevel();

    [Bits(nameof(data0), 0, 7)] public partial AreaDifficulty GetAreaDifficulty();
    [Bits(nameof(data0), 8, 15)] public partial ClassMode GetClassMode();
    [Bits(nameof(data0), 16, 23)] public partial MemberCount GetMemberCount();
    [Bits(nameof(data0), 24, 24)] public partial TZFlag GetTZFlag();
    [Bits(nameof(data0), 25, 25)] public partial SukettoNGFlag GetSukettoNGFlag();

    [Bits(nameof(data1), 0, 7)] public partial EquipAwakeFlag GetEquipAwakeFlag();
    [Bits(nameof(data1), 8, 15)] public partial EquipMode GetEquipMode();
    [Bits(nameof(data1), 16, 23)] public partial EquipLevel GetEquipLevel();
    [Bits(nameof(data1), 24, 31)] public partial int GetClassRank();

    public bool HasCondition => (explaId | data0 | data1) != 0;

    /// <summary>Returns the difficulty at which the area must be cleared.</summary>
    public dg.dungeon.DifficultyMode GetDifficulty() => GetAreaDifficulty() switch
    {
        AreaDifficulty.None or AreaDifficulty.Normal => dg.dungeon.DifficultyMode.DIFFICULTY_MODE_NORMAL,
        AreaDifficulty.Hard => dg.dungeon.DifficultyMode.DIFFICULTY_MODE_HARD,
        AreaDifficulty.VeryHard => dg.dungeon.DifficultyMode.DIFFICULTY_MODE_VERYHARD,
        var other => throw new InvalidDataException($"invalid value {(int)other}"),
    };
}
