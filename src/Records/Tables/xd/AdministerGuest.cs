namespace Quorlane.Records.xd.AdministerGuest;

public enum Index { NONE, MAX = 120 }

/// <summary>A character that the game lends.</summary>
[PackedRow(0x646CDC8F)]
public sealed partial class DataInfo
{
    public uint messageId, explaId;
    public readonly uint[] dungeonIndex = new uint[4];
    public uint priorityAndCountDay;
    public uint creatureIndex, limitterAndLevelAndSynthRankAndClassLevel;
    public readonly uint[] equipIndex = new uint[3];
    public readonly uint[] equipUpperSkill = new uint[2];
    public readonly uint[] equipLevelAndTZAndUpperLevel = new uint[2];
}
