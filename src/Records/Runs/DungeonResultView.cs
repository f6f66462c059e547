namespace Quorlane.Records;

/// <summary>Everything that the result screens show about a run. Arrays with two values are for before and after the run.</summary>
[Record(0x63B5CE6F)]
public sealed partial class KorvoDungeonResultViewParameter
{
    public const int ML = 4, NS = 20, EL = 12, DLL = 40, DLS = 100, CARRY = 190, CAP = 150, BN = 4;
    public const byte ExitResultNone = 0, ExitResultClear = 1, ExitResultSuccess = 2;

    // The total scores are scrambled. GetScore64bit and GetScoreBase64bit return them.
    public long score64bit, scoreBase64bit;
    public readonly ulong[] capsuleListInt64 = new ulong[CAP];
    public readonly int[,] partiesExp = new int[ML, 2];
    public readonly int[] userExperience = new int[2];
    public readonly int[] userLevel = new int[2];
    public readonly int[] userStamina = new int[2];
    public readonly int[] scoreParameter = new int[4];
    public readonly int[] carryItemIndex = new int[CARRY];
    /// <summary>For each item, the index of the box that contains it; 0 if it is in none.</summary>
    public readonly int[] carryItemBoxedIndex = new int[CARRY];
    public readonly int[] carryItemXID = new int[CARRY];
    public int scoreCheckExperience, scoreCheckRescuePoint, scoreCheckAverageRarity100, scoreCheckDamageCount, firstClearRewardVellin,
        firstClearRewardEventPoint, everyClearRewardVellin, everyClearRewardEventPoint, bossDropRewardVellin, bossDropRewardEventPoint,
        tripleStarClearRewardVellin, tripleStarClearRewardEventPoint, scoreCheckDeadCount, scoreCheckKillCount;
    /// <summary>The ID of the player who owns the borrowed party member.</summary>
    public int sukettoId0;
    public int sukettoId1, carryVellinCount, carryEventPointPure, carryEventPointAll, beforeEventPoint, afterEventPoint;
    public readonly uint[] partiesEquipIndex = new uint[EL];
    public uint everyClearRewardMagicRequestID, everyClearRewardGuildPoint, everyClearRewardGuildEventPoint, everyClearRewardXTitleIndex, KPIId,
        firstClearRewardItemIndex, bossDropRewardItemIndex, bossDropRewardCreatureXID, bossDropRewardRecipeIndex, bossDropRewardMagicRequestID,
        bossDropRewardGuildPoint, bossDropRewardGuildEventPoint, bossDropRewardXTitleIndex, firstClearRewardCreatureXID, firstClearRewardRecipeIndex,
        tripleStarClearRewardItemIndex, tripleStarClearRewardCreatureXID, tripleStarClearRewardRecipeIndex, tripleStarClearRewardMagicRequestID,
        tripleStarClearRewardGuildPoint, tripleStarClearRewardGuildEventPoint, tripleStarClearRewardXTitleIndex, firstClearRewardMagicRequestID,
        firstClearRewardGuildPoint, firstClearRewardGuildEventPoint, firstClearRewardXTitleIndex, dungeonIndex, worldAreaIndex,
        everyClearRewardItemIndex, everyClearRewardCreatureXID, everyClearRewardRecipeIndex;
    public readonly short[,] partiesLevel = new short[ML, 2];
    /// <summary>For each condition for a higher score: 1 if it was met, otherwise 0. The last element is not used.</summary>
    public readonly short[] scoreBonusHit = new short[BN];
    public readonly short[] partiesHp = new short[ML];
    public readonly short[] userFriendCount = new short[2];
    public readonly short[] userItemBagUsefulSize = new short[2];
    public readonly short[] partiesMaxHp = new short[ML];
    public readonly short[] partiesEquipLevel = new short[EL];
    public readonly short[] partiesSp = new short[ML];
    public short boostMultipleDeliveryItemCount, floorIndex, addFriendDungeonPoint, everyClearRewardItemLevel, everyClearRewardItemCount,
        everyClearRewardMagicCount, boostMultipleUserExperience, tripleStarClearRewardItemLevel, tripleStarClearRewardItemCount,
        tripleStarClearRewardMagicCount, everyClearRewardCreatureCount, tripleStarClearRewardCreatureCount, firstClearRewardItemLevel,
        firstClearRewardItemCount, firstClearRewardMagicCount, boostMultipleVellin, firstClearRewardCreatureCount, boostMultipleEventPoint,
        dressMultipleEventPoint, boostMultipleBossDrop, bossDropRewardItemLevel, bossDropRewardItemCount, bossDropRewardMagicCount,
        boostMultipleGuildEventPoint, bossDropRewardCreatureCount, boostMultipleFriendDungeonPoint;
    public readonly char[,] partiesName = new char[ML, NS];
    public readonly char[,] partiesEquipName = new char[EL, NS];
    public readonly char[,] carryItemName = new char[CARRY, NS];
    public readonly char[,] textLog = new char[DLL, DLS];
    public readonly char[] everyClearRewardItemName = new char[NS];
    public readonly char[] bossDropRewardCreatureName = new char[NS];
    public readonly char[] tripleStarClearRewardCreatureName = new char[NS];
    public readonly char[] tripleStarClearRewardRecipeName = new char[NS];
    public readonly char[] bossDropRewardRecipeName = new char[NS];
    public readonly char[] everyClearRewardXTitleName = new char[NS];
    public readonly char[] everyClearRewardItemIconName = new char[NS];
    public readonly char[] firstClearRewardCreatureName = new char[NS];
    public readonly char[] tripleStarClearRewardXTitleName = new char[NS];
    public readonly char[] firstClearRewardRecipeName = new char[NS];
    public readonly char[] bossDropRewardXTitleName = new char[NS];
    public readonly char[] everyClearRewardCreatureName = new char[NS];
    public readonly char[] everyClearRewardRecipeName = new char[NS];
    public readonly char[] firstClearRewardXTitleName = new char[NS];
    public readonly char[] firstClearRewardItemName = new char[NS];
    public readonly char[] bossDropRewardItemName = new char[NS];
    public readonly char[] bossDropRewardItemIconName = new char[NS];
    public readonly char[] firstClearRewardItemIconName = new char[NS];
    public readonly char[] tripleStarClearRewardItemName = new char[NS];
    public readonly char[] tripleStarClearRewardItemIconName = new char[NS];
    /// <summary>For each item, 0 if it came home, 1 if it was lost by a defeat, and 2 if there was no room for it at home.</summary>
    public readonly byte[] carryItemLostMode = new byte[CARRY];
    /// <summary>For each item, not 0 if it was sent to the warehouse.</summary>
    public readonly byte[] carryItemCapsuleFlag = new byte[CARRY];
    /// <summary>One of the constants above that begin with ExitResult.</summary>
    public byte exitResult;
    public byte rescueForeignerMode;
    // Each is one of KorvoConst.RewardStatus.
    public byte firstClearRewardStatus, everyClearRewardStatus, tripleStarClearRewardStatus, bossDropRewardStatus;
    public byte everyClearRewardDoubleFlag, highScoreFlag, accessedFlag, guestCounterFlag, babelScoreFlag, firstClearRewardItemLostFlag, starPoint,
        everyClearRewardItemLostFlag, tripleStarClearRewardItemLostFlag, bossDropRewardItemLostFlag, eventPointFlag;
    /// <summary>Not 0 if there is a result.</summary>
    public byte enableFlag;
    public byte unitIndex, rescueExecFlag;
}
