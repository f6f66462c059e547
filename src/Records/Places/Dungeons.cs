namespace Quorlane.Records;

[Record(0x7C2976E9)]
public sealed partial class KorvoDungeonSummaryResult
{
    public uint areaIndex, dungeonIndex;
    public byte difficulty;
}

/// <summary>How far the player has come in a dungeon.</summary>
[Record(0x6F1949E6)]
public sealed partial class KorvoDungeonTotalState
{
    public const int PBC = 16;

    public long bookStateHighScore64bit;
    public int bookStateFlagValueForMission;
    /// <summary>Bit 7: cleared.</summary>
    public int state;
    /// <summary>One of <see cref="Const.DungeonCondition"/>.</summary>
    public int condition;
    public uint bookStateScenario, portalSeed;
    public short bookStateMaxFloorForMission, bookStateClearCountForMission, bookStateUserParameter;
    /// <summary>The floor of the open portal, if any.</summary>
    public short portalOpenFloor;
    /// <summary>A bit for each floor with a portal, the highest bit first.</summary>
    public readonly byte[] portalExist = new byte[PBC];
    public byte bookStateStarPoint, bookStateNewIconFlag;
    /// <summary>The player has been told the conditions of entry.</summary>
    public byte bookStateViewDialogFlag;
}

/// <summary>Each floor's stage and reward, by floor number from 1 on. Stage 0 ends the floors.</summary>
[Record(0x26D00582)]
public sealed partial class KorvoDungeonFloorStageMapParameter
{
    public const int MF = 100;

    public readonly uint[] rewardIndex = new uint[MF];
    public readonly uint[] rewardSkill = new uint[MF];
    public readonly short[] rewardCount = new short[MF];
    public readonly short[] rewardLevel = new short[MF];
    public readonly short[] stage = new short[MF];
    public readonly byte[] rewardType = new byte[MF];
}

/// <summary>The rewards of the stages, each on its floor.</summary>
[Record(0x2C3D7592)]
public sealed partial class KorvoDungeonFloorStageRewardResult
{
    public const int STAGE = 24;

    public readonly uint[] rewardIndex = new uint[STAGE];
    public readonly uint[] rewardSkill = new uint[STAGE];
    public readonly short[] floor = new short[STAGE];
    public readonly short[] rewardCount = new short[STAGE];
    public readonly short[] rewardLevel = new short[STAGE];
    public readonly short[] clearFlag = new short[STAGE];
    public short state;
    public readonly byte[] rewardType = new byte[STAGE];

    public KorvoRewardParameter? RewardByFloorNum(int floorNum)
    {
        int i = Array.FindIndex(floor, number => number == floorNum);
        return i < 0 ? null : KorvoRewardParameter.FromData(rewardType[i], rewardIndex[i], rewardCount[i], rewardLevel[i], rewardSkill[i]);
    }
}

/// <summary>The three conditions that raise the score.</summary>
[Record(0x5902AD9A)]
public sealed partial class KorvoDungeonBonusParameter
{
    public const int CNT = 3, PC = 3, NL = 200;

    public readonly uint[,] param = new uint[CNT, PC];
    public readonly uint[] rate = new uint[CNT];
    public readonly uint[] index = new uint[CNT];
    public readonly char[,] str = new char[CNT, NL];
}
