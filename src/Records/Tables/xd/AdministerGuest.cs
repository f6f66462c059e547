namespace Quorlane.Records.xd.AdministerGuest;

public enum Index { NONE, MAX = 120 }

/// <summary>A helper who is provided by the game.</summary>
[PackedRow(0x646CDC8F)]
public sealed partial class DataInfo
{
    [Text("name")] public uint messageId;
    [Text("info")] public uint explaId;
    [Column("dungeons"), Refers(typeof(dg.dungeon.Index))] public readonly uint[] dungeonIndex = new uint[4];
    public uint priorityAndCountDay;
    [Column("character"), Refers(typeof(dg.creature.Index))] public uint creatureIndex;
    public uint limitterAndLevelAndSynthRankAndClassLevel;
    [Column("gear"), Refers(typeof(dg.item.Index))] public readonly uint[] equipIndex = new uint[3];
    public readonly uint[] equipUpperSkill = new uint[2];
    public readonly uint[] equipLevelAndTZAndUpperLevel = new uint[2];

    [Bits(nameof(priorityAndCountDay), 0, 15)] public partial int GetPriority();
    /// <summary>Returns how often the character can help on one day.</summary>
    [Bits(nameof(priorityAndCountDay), 16, 31), Column("uses")] public partial int GetCountDay();
    [Bits(nameof(limitterAndLevelAndSynthRankAndClassLevel), 0, 7), Column("breaks")] public partial int GetLimitter();
    [Bits(nameof(limitterAndLevelAndSynthRankAndClassLevel), 8, 15)] public partial int GetLevel();
    [Bits(nameof(limitterAndLevelAndSynthRankAndClassLevel), 16, 23), Column("rank")] public partial int GetSynthRank();
    /// <summary>Returns how many nodes of the class's skill tree the character has learnt.</summary>
    [Bits(nameof(limitterAndLevelAndSynthRankAndClassLevel), 24, 31)] public partial int GetClassLevel();
    /// <summary>Returns the level of the weapon or the armour.</summary>
    [Bits(nameof(equipLevelAndTZAndUpperLevel), 0, 7), Column("gear levels")] public partial int GetEquipLevel(int slot);
}
