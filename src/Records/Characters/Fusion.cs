namespace Quorlane.Records;

/// <summary>A character learns from others, which are given away.</summary>
[Record(0x412A06A8)]
public sealed partial class KorvoSynthPartyParameter
{
    public int dateTime;
    public readonly uint[] feedXID = new uint[8];
    public uint sourceXID;
}

[Record(0x082BBE05)]
public sealed partial class KorvoSynthPartyResult
{
    /// <summary>Where the new level begins, and where the next.</summary>
    public readonly int[] experienceOnToLevel = new int[2];
    public int fromLevel, fromExp, fromHp, fromSp, fromPAttack, fromSAttack, fromDefense, fromXDefense, fromSpeed, fromLuck, fromSynthRank, toLevel,
        toHp, toSp, toExp, toPAttack, toSAttack, toDefense, toXDefense, toSpeed, toLuck, toSynthRank, getRankSkill;
    /// <summary>Above 0 it went better than usual.</summary>
    public int hitMode;
    public int needVellin;
    public uint result;
    /// <summary>Not 0 when part of the rank would be wasted.</summary>
    public byte rankErrorFlag;
    public byte completeFlag;
}
