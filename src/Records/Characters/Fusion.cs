namespace Quorlane.Records;

/// <summary>The request to strengthen a character. Other characters are used up for it.</summary>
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
    /// <summary>The experience at which the new level begins, and the experience at which the next one begins.</summary>
    public readonly int[] experienceOnToLevel = new int[2];
    public int fromLevel, fromExp, fromHp, fromSp, fromPAttack, fromSAttack, fromDefense, fromXDefense, fromSpeed, fromLuck, fromSynthRank, toLevel,
        toHp, toSp, toExp, toPAttack, toSAttack, toDefense, toXDefense, toSpeed, toLuck, toSynthRank, getRankSkill;
    /// <summary>Above 0 if the character gained more than usual.</summary>
    public int hitMode;
    public int needVellin;
    public uint result;
    /// <summary>Not 0 if the character would reach the highest rank, so that a part of the gain would be lost.</summary>
    public byte rankErrorFlag;
    public byte completeFlag;
}
