/*
 * Offers the rest of the program one set of methods for reporting what the player does, and hands
 * each report to one of six journals: general events, runs, goods, characters, items and launches.
 * A journal is created when its property is first read, receives this UiaData, and is then reused,
 * so whatever it remembers lasts as long as this object. The methods pass their arguments on in
 * the same order and check nothing, so a change to what is written belongs in the journal classes.
 * The launch calls that return a Promise can be awaited; the other reports return nothing.
 */
using Quorlane.Client.Features.Analytics;
using Quorlane.Client.Features.Presents;
using Quorlane.Client.Features.Shop;
using static Quorlane.Client.Features.Analytics.UiaUtilPlayLog;

namespace Quorlane.Client.PlayerData;

// Logs of what the player does. These members only forward the calls to the classes in Features/Analytics.
public sealed partial class UiaData
{
    /// <summary>
    /// The field is filled at the first read and not replaced afterwards. Creating the journal in a
    /// constructor would not work as simply, because it needs a reference to this object.
    /// </summary>
    public Journal Journal => field ??= new(this);
    public RunJournal RunJournal => field ??= new(this);
    public GoodsJournal GoodsJournal => field ??= new(this);
    public CharacterJournal CharacterJournal => field ??= new(this);
    public ItemJournal ItemJournal => field ??= new(this);
    public LaunchJournal LaunchJournal => field ??= new(this);

    public void SendHadoopLog(UsageLog log) => Journal.Write(log);
    /// <summary>
    /// For several entries at once. They reach the journal in one call, and not as one call for
    /// each entry.
    /// </summary>
    public void SendHadoopLog(IEnumerable<UsageLog> logList) => Journal.Write(logList);
    /// <summary>
    /// Because of params, a caller may pass a sequence, single pairs or nothing at all. Without
    /// arguments the journal receives an empty sequence, not null.
    /// </summary>
    public void SendLogPlayerData(params IEnumerable<(uint Item, int Count)> loginBonus) => Journal.PlayerData(loginBonus);
    public void SendLogRecoverStamina(int itemId, int amount, int beforeStamina, int afterStamina) => Journal.RecoverStamina(itemId, amount, beforeStamina, afterStamina);
    public void SendLogEventSkip(string eventId) => Journal.EventSkip(eventId);
    public void SendLogReleaseDungeon(dg.dungeon.Index dungeonId, int itemId, int amount) => Journal.ReleaseDungeon(dungeonId, itemId, amount);
    public void SendLogExtensionFunction(SkConst.EPaymentLabel extensionFunction, int extensionNum, int itemId, int itemNum) =>
        Journal.Extension(extensionFunction, extensionNum, itemId, itemNum);
    /// <summary>
    /// Both levels come first, and then both values of experience. For example, a rise from level 4
    /// to 5 while experience goes from 90 to 110 is passed as 4, 5, 90, 110. All four are whole
    /// numbers, so the compiler accepts any other order too.
    /// </summary>
    public void SendLogPlayerLvUp(int beforeLv, int afterLv, int beforeExp, int afterExp) => Journal.LevelUp(beforeLv, afterLv, beforeExp, afterExp);
    public void SendLogUserQuestionnarire() => Journal.Questionnaire();
    /// <summary>
    /// In a static method, Journal can only mean the class here, not the property with the same
    /// name. The question therefore needs no UiaData and creates no journal.
    /// </summary>
    public static bool _IsOutputPage(string pageName) => Journal.IsWrittenDown(pageName);
    public void SendLogTransitionPage(string before, string after) => Journal.TransitionPage(before, after);
    public void SendLogFriendOffer(int otherUserId, int friendNumMy) => Journal.FriendOffer(otherUserId, friendNumMy);
    public void SendLogFriendAccespt(int otherUserId, int friendNumMy) => Journal.FriendAccept(otherUserId, friendNumMy);
    public void SendLogFriendCancel(int otherUserId, int friendNumMy) => Journal.FriendCancel(otherUserId, friendNumMy);
    public void SendLogGuildJoin(bool isCreate, int id) => Journal.GuildJoin(isCreate, id);
    /// <summary>
    /// The guild id comes first here, but second in SendLogGuildJoin. Since the reason is also a
    /// whole number, swapped arguments would compile.
    /// </summary>
    public void SendLogGuildLeave(int id, int reason) => Journal.GuildLeave(id, reason);
    public void SendLogGuildCreate(int id) => Journal.GuildCreate(id);

    /// <summary>
    /// Carries no data about the run, whereas the call for the tutorial below names its dungeon.
    /// </summary>
    public void SendLogInDungeon() => RunJournal.Write();
    public void SendLogInDungeonForTutorial(dg.dungeon.Index dungeonId) => RunJournal.WriteSteps(dungeonId);
    public void SendLogTutotiralStep(TUTORIAL_STEP tutorialStep) => RunJournal.TutorialStep(tutorialStep);
    public void SendLogDungeonResult(IReadOnlyList<KorvoRewardParameter> clearRewardList, IReadOnlyList<uint> itemIndexList) =>
        RunJournal.Result(clearRewardList, itemIndexList);

    public void SendLogPayment(UiaCachePaymentProduct.CProduct p, int quantity, UiaCacheInventory purchaseResult, int redrawCount) =>
        GoodsJournal.Payment(p, quantity, purchaseResult, redrawCount);
    /// <summary>
    /// Takes the number of redraws as its last argument. The call for box lotteries below has no
    /// such value, but is otherwise passed the same things in the same order.
    /// </summary>
    public void SendLogRollGacha(int gachaId, int resourceId, int amount, int payResourceAmount, long gachaExecuteId, UiaCacheInventory paymentResult, int redrawCount) =>
        GoodsJournal.RollGacha(gachaId, resourceId, amount, payResourceAmount, gachaExecuteId, paymentResult, redrawCount);
    public void SendLogRollBoxGacha(int gachaId, int resourceId, int amount, int payResourceAmount, long gachaExecuteId, UiaCacheInventory paymentResult) =>
        GoodsJournal.RollBoxGacha(gachaId, resourceId, amount, payResourceAmount, gachaExecuteId, paymentResult);
    public void SendLogUpgradeLotBox(int lotBoxId, int nextRound) => GoodsJournal.UpgradeLotBox(lotBoxId, nextRound);
    public void SendLogGetPresent(IReadOnlyList<UiaCacheInventory.CInventory> presentList) => GoodsJournal.Present(presentList);
    public void SendLogGetPresentForMissionClear(long inventoryId, int amount) => GoodsJournal.JewelsOfMission(inventoryId, amount);
    public void SendLogMissionClear(uint missionId, KorvoGiftRewardResult dgrr) => GoodsJournal.MissionClear(missionId, dgrr);
    public void SendLogShop(EShopCategory category, uint useResourceId, int amount, PRESENT_TYPE presentType, uint presentId, int presentCount) =>
        GoodsJournal.Shop(category, useResourceId, amount, presentType, presentId, presentCount);
    /// <summary>
    /// Names the resource that was paid with, so it can report purchases in different resources.
    /// The two calls below take only the goods.
    /// </summary>
    public void SendLogShopKozeni(KorvoShopGoodsParameter dsgp) => GoodsJournal.ShopKozeni(dsgp);
    /// <summary>
    /// Reaches the same journal method name as the call for a single purchase; the type of the
    /// argument selects the overload.
    /// </summary>
    public void SendLogShopMultipuleKozeni(IReadOnlyList<KorvoShopGoodsParameter> dsgpList) => GoodsJournal.ShopKozeni(dsgpList);
    public void SendLogCharacterGet(uint characterIndex) => GoodsJournal.CharacterGet(characterIndex);
    /// <summary>
    /// One route applies to the whole list, so characters that came in different ways need separate
    /// calls. The overload above takes no route at all.
    /// </summary>
    public void SendLogCharacterGet(IReadOnlyList<KorvoGiftRewardResult> characterList, AcquisitionRoute route) => GoodsJournal.CharacterGet(characterList, route);
    public void SendLogItemGet(uint itemIndex, int count, AcquisitionRoute route) => GoodsJournal.ItemGet(itemIndex, count, route);
    public void SendLogItemGet(IReadOnlyList<KorvoGiftRewardResult> itemList, AcquisitionRoute route) => GoodsJournal.ItemGet(itemList, route);

    public void SendLogCharacterRarityUp(PartyStatus beforeStatus, PartyStatus afterStatus, IReadOnlyList<uint> useCharaIds, IReadOnlyList<int> useCharaLevels, int beforeKozeni) =>
        CharacterJournal.RarityUp(beforeStatus, afterStatus, useCharaIds, useCharaLevels, beforeKozeni);
    /// <summary>
    /// The money must be read before the improvement is carried out, because afterwards the amount
    /// that the player had is no longer there to read.
    /// </summary>
    public void SendLogCharacterGrow(PartyStatus status, KorvoSynthPartyParameter param, KorvoSynthPartyResult result, IReadOnlyList<uint> materialIndex, int beforeKozeni) =>
        CharacterJournal.Grow(status, param, result, materialIndex, beforeKozeni);
    public void SendLogCreateCharacterAwake(KorvoPartyAwakeResult awakeResult, int beforeKozeni) => CharacterJournal.Awake(awakeResult, beforeKozeni);
    /// <summary>
    /// Both lists have the same type, so the order matters: first the party as it was, then as it
    /// is now.
    /// </summary>
    public void SendLogDeckChange(int deckId, IReadOnlyList<PartyStatus> beforePartyList, IReadOnlyList<PartyStatus> afterPartyList) =>
        CharacterJournal.DeckChange(deckId, beforePartyList, afterPartyList);
    public void SendLogCharacterSell(IReadOnlyList<PartyStatus> partyList, IReadOnlyList<int> charaXIDs, int beforeKozeni) =>
        CharacterJournal.Sell(partyList, charaXIDs, beforeKozeni);

    public void SendLogItemCraft(xd.SynthItemRecipe.DataInfo recipe, int beforeKozeni, int beforeGarakuta) => ItemJournal.Craft(recipe, beforeKozeni, beforeGarakuta);
    public void SendLogItemGrow(KorvoItemEnhanceLevelResult excuteResult, dg.item.Index itemId, int beforeKozeni, int beforeGarakuta) =>
        ItemJournal.Grow(excuteResult, itemId, beforeKozeni, beforeGarakuta);
    public void SendLogItemGrow(KorvoItemEnhanceLevelExResult excuteResult, dg.item.Index itemId, int beforeKozeni, int beforeGarakuta) =>
        ItemJournal.Grow(excuteResult, itemId, beforeKozeni, beforeGarakuta);
    /// <summary>
    /// Unlike the other reports about improving items, this one also needs the index of the
    /// crystal, as its last argument.
    /// </summary>
    public void SendLogItemLimitBreak(KorvoItemEnhanceMaxLevelResult excuteResult, dg.item.Index itemId, int beforeKozeni, int beforeGarakuta, dg.item.Index crystal) =>
        ItemJournal.LimitBreak(excuteResult, itemId, beforeKozeni, beforeGarakuta, crystal);
    public void SendLogAwakeItem(dg.item.Index itemIndex, uint xid, KorvoItemEnhanceAwakeResult skillLevelParam, int beforeKozeni, int beforeGarakuta) =>
        ItemJournal.Awake(itemIndex, xid, skillLevelParam, beforeKozeni, beforeGarakuta);
    /// <summary>
    /// This call and SendLogItemSell take the same types in the same order, so the compiler does
    /// not notice when one is used for the other. They differ in the last number: here it is the
    /// earlier amount of garakuta, there of kozeni.
    /// </summary>
    public void SendLogItemDisassembly(IReadOnlyList<Item> itemList, IReadOnlyList<KorvoItemBreakResult> breakList, int beforeGarakuta) =>
        ItemJournal.Disassembly(itemList, breakList, beforeGarakuta);
    public void SendLogItemSell(IReadOnlyList<Item> sellItemList, IReadOnlyList<KorvoItemBreakResult> sellResultList, int beforeKozeni) =>
        ItemJournal.Sell(sellItemList, sellResultList, beforeKozeni);
    /// <summary>
    /// Each id is followed by its own amount. Swapping the two pairs would compile, but would
    /// report the exchange the wrong way round.
    /// </summary>
    public void SendLogResourceUnion(uint useResourceId, int useResourceNum, uint resultResourceId, int resultResourceNum) =>
        ItemJournal.ResourceUnion(useResourceId, useResourceNum, resultResourceId, resultResourceNum);

    /// <summary>
    /// The type allows null, and this member passes it on without a check, so LaunchJournal decides
    /// what null means.
    /// </summary>
    public Promise SetLaunchURL(string? url) => LaunchJournal.SetUrl(url);
    public Promise SendLaunchEvent(string param) => LaunchJournal.Launch(param);
    public Promise SendResumeEvent(string param) => LaunchJournal.Resume(param);
    /// <summary>
    /// Returns nothing, so unlike the launch and resume events above, a caller cannot wait for it
    /// or see a rejected Promise.
    /// </summary>
    public void _LoggingFirstInstall(string playerId) => LaunchJournal.FirstInstall(playerId);
    public void _LoggingReengage(string playerId) => LaunchJournal.Return(playerId);
}
