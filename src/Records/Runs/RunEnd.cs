namespace Quorlane.Records;

/// <summary>The results of a stage that the party has passed. The total scores are plain numbers, unlike the scrambled ones in the results of a run.</summary>
[Record(0x1D97EBE4)]
public sealed partial class KorvoDungeonStageResultViewParameter
{
    public const int NS = 20, BN = 4;

    public long score64bit, scoreBase64bit;
    public readonly int[] scoreParameter = new int[4];
    public int scoreCheckExperience, scoreCheckAverageRarity100, scoreCheckDamageCount, scoreCheckDeadCount, scoreCheckKillCount, rewardVellin,
        rewardGuildPoint, rewardGuildEventPoint;
    public uint rewardCreatureIndex, rewardRecipeIndex, rewardMagicRequestID, dungeonIndex, rewardItemIndex, rewardXTitleIndex;
    public readonly short[] scoreBonusHit = new short[BN];
    public short rewardItemCount, nextFloorIndex, rewardCreatureLevel, rewardItemLevel;
    public readonly char[] rewardCreatureName = new char[NS];
    public readonly char[] rewardRecipeName = new char[NS];
    public readonly char[] rewardItemName = new char[NS];
    public readonly char[] rewardXTitleName = new char[NS];
    public byte starPoint, firstClearFlag;
}

/// <summary>The bag and the equipment after a run, and what the party loses by a defeat.</summary>
[Record(0x3289E831)]
public sealed partial class KorvoDungeonDeathPenaltyParameter
{
    public const int NS = 20, EL = 12, BAG = 40;

    public readonly uint[] itemBagIndex = new uint[BAG];
    public readonly uint[] itemBagFlags = new uint[BAG];
    public readonly uint[] equipIndex = new uint[EL];
    public readonly uint[] equipFlags = new uint[EL];
    public readonly char[,] itemBagName = new char[BAG, NS];
    public readonly char[,] equipName = new char[EL, NS];
    public readonly byte[] itemBagLostFlag = new byte[BAG];
    public readonly byte[] equipLostFlag = new byte[EL];
    /// <summary>1 if this record contains a bag and equipment to show, otherwise 0.</summary>
    public byte enableFlag;
    public byte itemBagRestoreFlag, equipRestoreFlag, creatureRestoreFlag;
}

/// <summary>A short summary of a run. No message uses it.</summary>
[Record(0x393BFB3B)]
public sealed partial class KorvoDungeonResultParameter
{
    public const int NS = 20, EN = 3;

    public int exp, score;
    public uint dungeonIndex;
    public short hp, floor, level;
    public ushort code;
    public readonly char[,] equipName = new char[EN, NS];
    public readonly char[] enemyName = new char[NS];
    public readonly char[] selfName = new char[NS];
}
