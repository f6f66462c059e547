namespace Quorlane.Records;

[Record(0x7C2976E9)]
public sealed partial class KorvoDungeonSummaryResult
{
    public uint areaIndex, dungeonIndex;
    public byte difficulty;
}

/// <summary>The player's progress in a dungeon.</summary>
[Record(0x6F1949E6)]
public sealed partial class KorvoDungeonTotalState
{
    public const int PBC = 16;

    public long bookStateHighScore64bit;
    public int bookStateFlagValueForMission;
    /// <summary>Bit 7 is set if the dungeon is cleared. The lower bits contain the deepest floor that the player has reached.</summary>
    public int state;
    /// <summary>One of <see cref="Const.DungeonCondition"/>.</summary>
    public int condition;
    public uint bookStateScenario, portalSeed;
    public short bookStateMaxFloorForMission, bookStateClearCountForMission, bookStateUserParameter;
    /// <summary>The floor with the portal through which the player can enter; 0 if there is none.</summary>
    public short portalOpenFloor;
    /// <summary>The floors that have a portal. Each floor is one bit, beginning with the highest bit.</summary>
    public readonly byte[] portalExist = new byte[PBC];
    public byte bookStateStarPoint, bookStateNewIconFlag;
    /// <summary>Not 0 if the player has seen the conditions for entering.</summary>
    public byte bookStateViewDialogFlag;
}

/// <summary>The stage and the reward of each floor, by its number. Element 0 is not used, and missing floors have the stage 0.</summary>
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

/// <summary>The reward for each stage of a dungeon, and the floor on which it is given.</summary>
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

/// <summary>The three conditions under which a run in this dungeon gets a higher score.</summary>
[Record(0x5902AD9A)]
public sealed partial class KorvoDungeonBonusParameter
{
    public const int CNT = 3, PC = 3, NL = 200;

    public readonly uint[,] param = new uint[CNT, PC];
    public readonly uint[] rate = new uint[CNT];
    public readonly uint[] index = new uint[CNT];
    public readonly char[,] str = new char[CNT, NL];
}
