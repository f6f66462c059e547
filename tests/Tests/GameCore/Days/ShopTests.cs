/*
 * Builds lists of goods with small helpers and hands them to the client's data class in two steps:
 * ValidateGiftShopGoods must only check and forecast, and SendGiftShopGoods then carries the
 * purchase out. The saved game, taken as a string beforehand, shows whether anything has changed.
 * One test follows a mixed purchase through three ways to pay. The other walks through a table of
 * requests, in which validation returns a code and sending throws an exception for the refused
 * ones.
 */
using Quorlane.GameCore.Data;
using Goods = Quorlane.Records.KorvoShopGoodsParameter;
using static Quorlane.Records.Const;

namespace Quorlane.Tests;

/// <summary>Tests purchases in the game core. The player pays and gets all goods, or neither happens.</summary>
public sealed class ShopTests : GameDataTest
{
    const int Rich = 1000, Nobody = -1, Money = 0, Support = 19;

    /// <summary>
    /// Counts entries, not the sum of their counts, so two potions bought as one good must arrive
    /// as two separate items.
    /// </summary>
    static int Potions => Player.Items.Count(item => item.Code == "POTION_HEAL_1");

    /// <summary>
    /// xUnit builds a new instance for each case, so the three balances are equal at the start and
    /// only the one that was paid from can differ afterwards.
    /// </summary>
    public ShopTests()
    {
        Player.Purse.Money[Money] = Rich;
        Player.Purse.Money[Support] = Rich;
        Player.Purse.EventPoints["SCHOOL"] = Rich;
    }

    static Goods Item(string code, int price = 0, int count = 1) =>
        new() { type = Goods.Type_Item, index = Key<dg.item.Index>(code), price = price, count = (short)count };
    static Goods Friend(int level, int count = 1) =>
        new() { type = Goods.Type_Creature, index = Key<dg.creature.Index>("polka"), count = (short)count, level = (short)level };
    static Goods Recipe(string code) => new() { type = Goods.Type_Recipe, index = Key<xd.SynthItemRecipe.Index>(code), count = 1 };

    /// <summary>
    /// The price belongs to the whole entry and is not multiplied by the count: 2 potions for 100
    /// and 5 gears for 200 cost 300, which leaves 700 of 1000.
    /// </summary>
    [Theory]
    [InlineData(Money, 700, 1000, 1000)]
    [InlineData(Support, 1000, 700, 1000)]
    [InlineData(-2, 1000, 1000, 700)]
    public void All_goods_come_for_the_price_in_its_currency(int currency, int money, int support, int points)
    {
        // Attribute arguments must be constants, so -2 marks the case whose currency is the key of
        // an area, which can only be looked up at run time.
        if (currency == -2) currency = (int)Key<world.area.Index>("SCHOOL");
        Goods[] goods = [Item("POTION_HEAL_1", 100, 2), Item("ELEMENT_GEAR", 200, 5), Friend(level: 3), Friend(level: 1), Recipe("ARMOR_03_00")];
        int characters = Player.Characters.Count, gears = Player.Purse.Materials["ELEMENT_GEAR"], potions = Potions;
        string before = Saved;
        Assert.Equal(0, Data.ValidateGiftShopGoods(goods, currency));
        Assert.Equal(before, Saved);
        // The forecast must be read before the purchase, because the same call then delivers the
        // results of the purchase.
        var forecast = ReadResults(goods.Length);
        Data.SendGiftShopGoods(goods, currency);
        var results = ReadResults(goods.Length);

        Assert.Equal((money, support, points), (Player.Purse.Money[Money], Player.Purse.Money[Support], Data.ReadInnerEventPointAll().value[0]));
        Assert.Equal((characters + 2, gears + 5), (Player.Characters.Count, Player.Purse.Materials["ELEMENT_GEAR"]));
        Assert.Equal(potions + 2, Potions);
        Assert.Contains("ARMOR_03_00", Player.Purse.Recipes);
        Assert.Equal(3, Player.Characters.Select(friend => Strength.LevelAt(friend.Experience, 9)).Max());
        // New characters are appended in the order of the goods, so the last but one belongs to
        // goods[2] and the last to goods[3].
        Assert.Equal(results[2].creatureXID, (uint)Player.Characters.SkipLast(1).Last().Id);
        foreach (var told in new[] { forecast, results })
        {
            Assert.Equal(("いやしの薬", 2), (KorvoV8.GetStringByKorvoCharArray(told[0].itemName), told[0].itemCount));
            // Both friends are of the same kind, so only the first counts as new, even in the
            // forecast, when neither has arrived.
            Assert.Equal((3, 1, 0), (told[2].creatureLevel, told[2].creatureFirstTimeFlag, told[3].creatureFirstTimeFlag));
        }

        KorvoGiftRewardResult[] ReadResults(int count)
        {
            var told = ABS_UTIL.NewArray<KorvoGiftRewardResult>(count);
            Data.ReadShopGoodsResult(told);
            return told;
        }
    }

    /// <summary>
    /// Several rows are refused only because of their sum or a repetition: 600 + 401 = 1001 is one
    /// more than the player has, two prices of int.MaxValue would wrap to -2 in 32 bits, and the
    /// second ARMOR_03_00 is refused because the first already unlocks it.
    /// </summary>
    public static TheoryData<ResultCode, Goods[], int> Refusals => new()
    {
        { ResultCode.NoError, [Item("MONEY_EN", count: 50_000), Item("RECONSTRUCTION_POINT"), new() { type = Goods.Type_Magic }], Nobody },
        { ResultCode.GiftShopError_InvalidType, [new() { type = 1, count = 1 }], Money },
        { ResultCode.GiftShopError_InvalidIndex, [new() { type = Goods.Type_Item, index = 77, count = 1 }], Money },
        { ResultCode.GiftShopError_InvalidPrice, [Item("POTION_HEAL_1", price: -1)], Money },
        { ResultCode.GiftShopError_IllegalPayType, [Item("POTION_HEAL_1", price: 1)], Nobody },
        { ResultCode.GiftShopError_IllegalPayType, [Item("POTION_HEAL_1", price: 1)], 1 },
        { ResultCode.GiftShopError_CountOver, [.. Enumerable.Repeat(Item("POTION_HEAL_1"), 31)], Money },
        { ResultCode.GiftShopError_CountOver, [Item("POTION_HEAL_1", count: 0)], Money },
        { ResultCode.GiftShopError_ShortMoney, [Item("POTION_HEAL_1", price: 600), Item("POTION_HEAL_1", price: 401)], Money },
        { ResultCode.GiftShopError_ShortMoney, [Item("POTION_HEAL_1", price: int.MaxValue), Item("POTION_HEAL_1", price: int.MaxValue)], Support },
        { ResultCode.GiftShopError_HomeItemFull, [Item("ELEMENT_GEAR", count: 9000), Item("ELEMENT_GEAR", count: 999)], Money },
        { ResultCode.GiftShopError_ItemWarehouseFull, [Item("POTION_HEAL_1", count: 301)], Money },
        { ResultCode.GiftShopError_PartyWarehouseFull, [Friend(level: 1, count: 699)], Money },
        { ResultCode.GiftShopError_UnlockRecipeAlready, [Recipe("ARMOR_02_00")], Money },
        { ResultCode.GiftShopError_UnlockRecipeAlready, [Recipe("ARMOR_03_00"), Recipe("ARMOR_03_00")], Money },
    };

    [Theory]
    [MemberData(nameof(Refusals))]
    public void What_cannot_be_had_costs_nothing(ResultCode code, Goods[] goods, int currency)
    {
        string before = Saved;
        Assert.Equal((int)code, Data.ValidateGiftShopGoods(goods, currency));
        Assert.Equal(before, Saved);
        // The accepted row is only validated, so its goods are not bought here.
        if (code == ResultCode.NoError) return;
        var refusal = Assert.ThrowsAny<Exception>(() => Data.SendGiftShopGoods(goods, currency));
        Assert.Equal($"MsgV8.GiftShopGoods failed, result = {(int)code}", refusal.Message);
        Assert.Equal(before, Saved);
    }
}
