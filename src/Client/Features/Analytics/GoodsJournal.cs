/*
 * Builds log entries for goods that reach the player and hands them on by one of two ways: lottery
 * draws and mission rewards go directly to SendHadoopLog, the rest through server.Journal. Payment
 * is the entry point for lotteries and passes a purchase on to the method for its kind of draw. A
 * purchase, a batch of presents or a mission can produce several entries, which are linked by
 * shared values such as the draw id or the mission id. KindOf translates the shop's description of
 * goods into the type and id that draws from boxes and presents log.
 */
using Quorlane.Client.Backend;
using Quorlane.Client.Features.Presents;
using Quorlane.Client.Features.Shop;
using Quorlane.Client.PlayerData;
using static Quorlane.Client.Features.Analytics.UiaUtilPlayLog;

namespace Quorlane.Client.Features.Analytics;

/// <summary>Writes log entries about things that the player buys, draws in lotteries, or gets as presents and rewards.</summary>
public sealed class GoodsJournal(UiaData server)
{
    /// <summary>Logs a paid draw in a lottery. Other products are logged by the code that sells them.</summary>
    /// <param name="quantity">How many products the player has bought. For a draw from an event's box, how many event points he has paid.</param>
    public void Payment(UiaCachePaymentProduct.CProduct product, int quantity, UiaCacheInventory purchaseResult, int redrawCount)
    {
        const int Jewels = SkConst.VIRTUAL_CURRENCY_MAIN, SupportPoints = SkConst.VIRTUAL_CURRENCY_RESTRUCTURE_POINT;
        // For lotteries, the group key of the product is the lottery's id. It is logged as
        // gacha_id and also finds the lottery's settings for a draw from a box.
        int lotteryId = product.GroupKey;
        // The log has a second field for a price, which is always 0.
        const int NoSecondPrice = 0;
        // In the log, a draw has the id of its first result.
        long drawId = purchaseResult.Records.FirstOrDefault()?.Id ?? 0;
        switch (product.Label)
        {
            // "Gacha" means lottery. "Stone" lotteries cost jewels, and "free" lotteries cost support points.
            case SkConst.EPaymentLabel.STONE_GACHA or SkConst.EPaymentLabel.FREE_GACHA:
                int currency = product.Label == SkConst.EPaymentLabel.STONE_GACHA ? Jewels : SupportPoints;
                // This is the price of the whole purchase: a price of 300 and a quantity of 10
                // give 3000. RollGacha repeats that total in the entry of each drawn character, so
                // adding up resource_amount over one draw counts it several times.
                int totalPrice = product.Price * quantity;
                // RollGacha and CharacterGet only write log entries: for the draw, and for the characters that the player got.
                RollGacha(lotteryId, currency, totalPrice, payResourceAmount: NoSecondPrice, drawId, purchaseResult, redrawCount);
                // OfType leaves out records whose result is null, so such a record has a
                // ROLL_GACHA entry but none for getting the character.
                CharacterGet([.. purchaseResult.Records.Select(drawn => drawn.Result).OfType<KorvoGiftRewardResult>()], AcquisitionRoute.GACHA);
                break;
            case SkConst.EPaymentLabel.EVENT_POINT_BOX_GACHA:
                // Events can have their own currencies, so the lottery's settings decide. If they
                // give none, the first event currency is logged.
                int eventCurrency = SkMasterData.Instance.GetGachaCtrl(lotteryId)?.VcType ?? SkConst.VIRTUAL_CURRENCY_EVENT_POINT_01;
                // The quantity is already the number of points paid, so it is not multiplied by
                // the product's price as above.
                RollBoxGacha(lotteryId, eventCurrency, amount: quantity, payResourceAmount: NoSecondPrice, drawId, purchaseResult);
                break;
        }
    }

    /// <summary>
    /// Writes one entry for each record, numbered from 1 in the order of the records. The index is
    /// looked up as a species, so the records must hold characters. The rarity comes from the
    /// species' data, while the level comes from the result and is 0 without one.
    /// </summary>
    public void RollGacha(int gachaId, int resourceId, int amount, int payResourceAmount, long gachaExecuteId, UiaCacheInventory paymentResult, int redrawCount) =>
        server.sk.SendHadoopLog([.. paymentResult.Records.Select((drawn, order) => Create(EPlayLog.ROLL_GACHA, new
        {
            gacha_id = gachaId, resource_id = resourceId, resource_amount = amount, pay_resource_amount = payResourceAmount, gacha_execute_id = gachaExecuteId,
            gacha_order = order + 1, chara_id = drawn.KorvoShopGoodsParam.index,
            chara_rarity = (int)GameData.Instance.ReadCreatureDataInfo((dg.creature.Index)drawn.KorvoShopGoodsParam.index).Rarity,
            chara_level = drawn.Result?.creatureLevel ?? 0, chara_rank = 0, roll_num = redrawCount,
        }))]);

    public void RollBoxGacha(int gachaId, int resourceId, int amount, int payResourceAmount, long gachaExecuteId, UiaCacheInventory paymentResult) =>
        server.sk.SendHadoopLog([.. paymentResult.Records.Select((drawn, order) =>
        {
            var (type, id) = KindOf(drawn.KorvoShopGoodsParam);
            // Jewels from a box are logged with type NONE and id 0, whereas Present keeps their
            // own type.
            return Create(EPlayLog.ROLL_BOX_GACHA, new
            {
                gacha_id = gachaId, resource_id = resourceId, resource_amount = amount, pay_resource_amount = payResourceAmount, gacha_execute_id = gachaExecuteId,
                gacha_order = order + 1, result_type = type == PRESENT_TYPE.VIRTUAL_MAGIC_STONE ? PRESENT_TYPE.NONE : type, result_id = id,
            });
        })]);

    public void UpgradeLotBox(int lotBoxId, int nextRound) => server.Journal.Write(Create(EPlayLog.UPGRADE_LOT_BOX, new { lot_box_id = lotBoxId, next_round = nextRound }));

    /// <summary>
    /// Each present gets its own entry. If three are taken together, all three have is_lump 1; a
    /// single one has 0.
    /// </summary>
    public void Present(IReadOnlyList<UiaCacheInventory.CInventory> presentList) => server.Journal.Write(presentList.Select(present =>
    {
        var (type, id) = KindOf(present.KorvoShopGoodsParam);
        return CreatePresentLog(present.CreatedAt, present.Id, id, present.ItemCount, type, presentList.Count > 1);
    }));

    /// <summary>Logs premium currency that the player got for a mission.</summary>
    public void JewelsOfMission(long inventoryId, int amount) =>
        server.Journal.Write(CreatePresentLog(GameData.GetNow(), inventoryId, 0, amount, PRESENT_TYPE.VIRTUAL_MAGIC_STONE, false));

    /// <summary>
    /// A reward can contain several kinds of things, so each block is checked independently.
    /// Characters and items get two sorts of entries, one for the cleared mission and one for the
    /// acquisition; jewels get only the first.
    /// </summary>
    public void MissionClear(uint missionId, KorvoGiftRewardResult reward)
    {
        var logs = new List<UsageLog>();
        if (reward.creatureCount > 0)
        {
            Add(PRESENT_TYPE.CREATURE, reward.creatureIndex, reward.creatureCount);
            // Two characters give one CLEAR_MISSION entry with the number 2, but two entries for
            // getting a character, each at level 1. Repeat adds the same log object each time, so
            // changing one later would change them all.
            logs.AddRange(Enumerable.Repeat(CreateCharacterGet(reward.creatureIndex, 1, AcquisitionRoute.MISSION_CLEAR), reward.creatureCount));
        }
        // Jewels also use itemCount, so the count alone does not prove that there is an item. With
        // itemIndex 0 and itemCount 50, this block is skipped and the 50 can only be logged as
        // jewels below.
        if (reward.itemCount > 0 && reward.itemIndex != 0)
        {
            Add(PRESENT_TYPE.ITEM, reward.itemIndex, reward.itemCount);
            logs.Add(CreateItemGet(reward.itemIndex, reward.itemCount, AcquisitionRoute.MISSION_CLEAR));
        }
        bool hasJewels = reward.magicRequestID != 0;
        // Jewels have no id. Their number is in itemCount.
        if (hasJewels) Add(PRESENT_TYPE.VIRTUAL_MAGIC_STONE, id: 0, reward.itemCount);
        server.sk.SendHadoopLog(logs);

        void Add(PRESENT_TYPE type, uint id, int count) =>
            logs.Add(Create(EPlayLog.CLEAR_MISSION, new { mission_id = missionId, resource_id = id, resource_type = type, resource_num = count }));
    }

    public void Shop(EShopCategory category, uint useResourceId, int amount, PRESENT_TYPE presentType, uint presentId, int presentCount) =>
        server.Journal.Write(CreateSaleLog(0, category, useResourceId, amount, presentType, presentId, presentCount));

    public void ShopKozeni(KorvoShopGoodsParameter goods) => ShopKozeni([goods]);

    /// <summary>
    /// The goods are logged as items paid with money, without a look at their type, so callers must
    /// pass only such goods. The position becomes the sequence number, which tells the entries of
    /// one purchase apart: 0, 1, 2 and so on.
    /// </summary>
    public void ShopKozeni(IReadOnlyList<KorvoShopGoodsParameter> goodsList) => server.Journal.Write(goodsList.Select((goods, position) =>
        CreateSaleLog(position, EShopCategory.KOZENI, (uint)Const.ItemIndex.MONEY_EN, goods.price, PRESENT_TYPE.ITEM, goods.index, goods.count)));

    /// <summary>Logs a character that the player got from the shop's list of wanted persons.</summary>
    public void CharacterGet(uint characterIndex) => server.Journal.Write(CreateCharacterGet(characterIndex, 1, AcquisitionRoute.SHOP_WANTED));
    /// <summary>
    /// Writes one entry for each gift and ignores creatureCount, so a gift of several characters
    /// would count as one.
    /// </summary>
    public void CharacterGet(IReadOnlyList<KorvoGiftRewardResult> characterList, AcquisitionRoute route) =>
        server.Journal.Write(characterList.Select(gift => CreateCharacterGet(gift.creatureIndex, gift.creatureLevel, route)));

    public void ItemGet(uint itemIndex, int count, AcquisitionRoute route) => server.Journal.Write(CreateItemGet(itemIndex, count, route));
    /// <summary>
    /// Unlike for characters, the number of pieces goes into the entry, so five pieces of one item
    /// make one entry.
    /// </summary>
    public void ItemGet(IReadOnlyList<KorvoGiftRewardResult> itemList, AcquisitionRoute route) =>
        server.Journal.Write(itemList.Select(gift => CreateItemGet(gift.itemIndex, gift.itemCount, route)));

    /// <summary>
    /// Supplies the common part itself, because only here does the sequence number vary between
    /// entries.
    /// </summary>
    UsageLog CreateSaleLog(int seqNo, EShopCategory category, uint useResourceId, int amount, PRESENT_TYPE presentType, uint presentId, int presentCount) =>
        Create(EPlayLog.SHOP, new
        {
            common = server.PlayLog._CreateCommonLogObj(seqNo, false), shop_category = $"{category}", use_resource_id = useResourceId, resource_amount = amount,
            get_resource_type = presentType, get_resource_id = presentId, get_resource_num = presentCount,
        });

    static UsageLog CreatePresentLog(DateTime time, long id, uint item, int count, PRESENT_TYPE type, bool isOneOfMany) => Create(EPlayLog.GET_PRESENT, new
    {
        grant_time = $"{time:yyyy-MM-dd HH:mm:ss}", inventory_id = id, resource_id = item, resource_num = count, resource_type = type, is_lump = isOneOfMany ? 1 : 0,
    });

    /// <summary>
    /// Support points and money are stored as items with special indices. Their cases must stand
    /// before the general one for items, which would otherwise catch them.
    /// </summary>
    static (PRESENT_TYPE Type, uint Id) KindOf(KorvoShopGoodsParameter goods) => goods.type switch
    {
        KorvoShopGoodsParameter.Type_Creature => (PRESENT_TYPE.CREATURE, goods.index),
        KorvoShopGoodsParameter.Type_Item when goods.index == (uint)Const.ItemIndex.RECONSTRUCTION_POINT => (PRESENT_TYPE.RECONSTRUCTION_POINT, goods.index),
        KorvoShopGoodsParameter.Type_Item when goods.index == (uint)Const.ItemIndex.MONEY_EN => (PRESENT_TYPE.MONEY_EN, goods.index),
        KorvoShopGoodsParameter.Type_Item => (PRESENT_TYPE.ITEM, goods.index),
        // "Magic" are jewels. They have no table index.
        KorvoShopGoodsParameter.Type_Magic => (PRESENT_TYPE.VIRTUAL_MAGIC_STONE, 0),
        _ => (PRESENT_TYPE.NONE, 0),
    };
}
