/*
 * Declares the calls with which other code reports play: stamina, levels, lotteries, shops,
 * friends, guilds, gains and runs. Their bodies are empty, apart from SendLogShopKozeni, which
 * only calls the method for lists. So a call here changes no state and sends nothing, and the
 * methods may be called in any order. The caller still works out the arguments, so any effort
 * spent on them is spent at the call.
 */
using Quorlane.Client.Features.Analytics;
using static Quorlane.Client.Features.Analytics.UiaUtilPlayLog;

namespace Quorlane.Client.PlayerData;

// What the journal gets to know of how the game is played. Nobody waits for any of this.
public sealed partial class UiaData
{
    /// <param name="loginBonus">What the player got today for coming, in each calendar that had something: items and how many.</param>
    [Pending] public void SendLogPlayerData(params IEnumerable<(uint Item, int Count)> loginBonus) { }
    /// <summary>
    /// The amounts before and after are both passed, because a method that runs after the recovery
    /// could no longer read the earlier one.
    /// </summary>
    [Pending] public void SendLogRecoverStamina(int itemId, int amount, int beforeStamina, int afterStamina) { }
    [Pending] public void SendLogEventSkip(string eventId) { }
    [Pending] public void SendLogReleaseDungeon(dg.dungeon.Index dungeonId, int itemId, int amount) { }
    [Pending] public void SendLogExtensionFunction(SkConst.EPaymentLabel extensionFunction, int extensionNum, int itemId, int itemNum) { }
    [Pending] public void SendLogPlayerLvUp(int beforeLv, int afterLv, int beforeExp, int afterExp) { }
    [Pending] public void SendLogTutotiralStep(TUTORIAL_STEP tutorialStep) { }
    [Pending] public void SendLogUserQuestionnarire() { }
    [Pending] public void SendLogTransitionPage(string before, string after) { }

    [Pending] public void SendLogRollGacha(int gachaId, int resourceId, int amount, int payResourceAmount, long gachaExecuteId, UiaCacheInventory paymentResult, int redrawCount) { }
    /// <summary>
    /// Has the same parameters as SendLogRollGacha, except for redrawCount. The id of the draw is a
    /// long, so callers should not narrow it to an int.
    /// </summary>
    [Pending] public void SendLogRollBoxGacha(int gachaId, int resourceId, int amount, int payResourceAmount, long gachaExecuteId, UiaCacheInventory paymentResult) { }
    [Pending] public void SendLogUpgradeLotBox(int lotBoxId, int nextRound) { }
    [Pending] public void SendLogGetPresent(IReadOnlyList<UiaCacheInventory.CInventory> presentList) { }
    [Pending] public void SendLogGetPresentForMissionClear(long inventoryId, int amount) { }
    [Pending] public void SendLogMissionClear(uint missionId, KorvoGiftRewardResult dgrr) { }

    [Pending] public void SendLogShop(EShopCategory category, uint useResourceId, int amount, PRESENT_TYPE presentType, uint presentId, int presentCount) { }
    [Pending] public void SendLogShopMultipuleKozeni(IReadOnlyList<KorvoShopGoodsParameter> dsgpList) { }
    /// <summary>
    /// Puts the single purchase into a list of one and uses the method for lists, so both kinds of
    /// purchase take one path. Whatever the list method does therefore applies to single purchases
    /// too.
    /// </summary>
    public void SendLogShopKozeni(KorvoShopGoodsParameter dsgp) => SendLogShopMultipuleKozeni([dsgp]);

    [Pending] public void SendLogFriendOffer(int otherUserId, int friendNumMy) { }
    [Pending] public void SendLogFriendAccespt(int otherUserId, int friendNumMy) { }
    [Pending] public void SendLogFriendCancel(int otherUserId, int friendNumMy) { }
    [Pending] public void SendLogGuildJoin(bool isCreate, int id) { }
    [Pending] public void SendLogGuildLeave(int id, int reason) { }
    [Pending] public void SendLogGuildCreate(int id) { }

    /// <summary>Somebody from the list of wanted persons has joined.</summary>
    [Pending] public void SendLogCharacterGet(uint characterIndex) { }
    /// <summary>
    /// The route is given once for the whole list, so a list should hold only characters that came
    /// the same way.
    /// </summary>
    [Pending] public void SendLogCharacterGet(IReadOnlyList<KorvoGiftRewardResult> characterList, AcquisitionRoute route) { }
    /// <summary>
    /// Takes one kind of item with its count, while the overload below takes a list of results that
    /// have no separate count.
    /// </summary>
    [Pending] public void SendLogItemGet(uint itemIndex, int count, AcquisitionRoute route) { }
    [Pending] public void SendLogItemGet(IReadOnlyList<KorvoGiftRewardResult> itemList, AcquisitionRoute route) { }
    /// <param name="itemIndexList">What the party has brought home.</param>
    [Pending] public void SendLogDungeonResult(IReadOnlyList<KorvoRewardParameter> clearRewardList, IReadOnlyList<uint> itemIndexList) { }

    /// <summary>
    /// Has no parameters, so a caller need not know which dungeon the party is in.
    /// </summary>
    [Pending] public void SendLogInDungeon() { }
    /// <summary>The same for the first two dungeons, whose steps are counted apart.</summary>
    [Pending] public void SendLogInDungeonForTutorial(dg.dungeon.Index dungeonId) { }
}
