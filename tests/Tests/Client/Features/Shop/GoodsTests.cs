/*
 * Checks how replies of the server become goods, and how the shop gives these to the player for a
 * price. Present builds the JSON of one good, Good turns it into the parameter that the shop uses,
 * and Tell writes that as a text to compare. The shop collects goods with Add until
 * ExecWithValidation or Exec pays for the whole list and hands it out. The list belongs to one
 * shared shop object, so each run must leave it empty for the next.
 */
using System.Text.Json.Nodes;
using Quorlane.Client.Backend;
using Quorlane.Client.Features.Shop;
using Quorlane.Client.PlayerData;
using Goods = Quorlane.Records.KorvoShopGoodsParameter;
using static Quorlane.Records.SkConst;

namespace Quorlane.Tests;

/// <summary>Tests how the player receives goods from the server and from the shops.</summary>
public sealed class GoodsTests : GameDataTest
{
    const int Item = 1, Character = 2, Recipe = 3, Jewels = 101, Rich = 1000;

    static readonly UiaUtilKorvoShopGoods shop = UiaData.Instance.UiaUtilKorvoShopGoods;

    /// <summary>
    /// The id is larger than 32 bits can hold, so it must be read as a 64-bit number.
    /// </summary>
    static JsonObject Present(int value, string name, int count = 1, int type = 0) =>
        new() { ["id"] = 7_000_000_001, ["item_type"] = type, ["item_value"] = value, ["item_name"] = name, ["item_count"] = count };
    static Goods Good(JsonObject present, int price = 0) => UiaUtilKorvoShopGoods.CreateKorvoShopGoodsParameter(new SkJsonNode(present), price);
    static string Tell(Goods good) => $"{good.type} {UiaUtilKorvoShopGoods.ConvertMagicItemName(good)} x{good.Amount} L{good.level}";
    /// <summary>
    /// The key and the four words together make up the five parts of a name.
    /// </summary>
    static string Code<T>(string code, string words = "0__0__0__0") => $"{Key<T>(code)}__{words}";

    [Theory]
    [InlineData(Item, "42__5__0__4294967295__7", "7234 42__5__0__4294967295__7 x3 L1")]
    [InlineData(Item, "42__-1__x____7", "7234 42__0__0__0__7 x3 L1")]
    [InlineData(Item, "42__1", "7234 0__0__0__0__0 x3 L1")]
    [InlineData(Recipe, "42__0__0__0__0", "4339 42__0__0__0__0 x3 L1")]
    [InlineData(Jewels, "STONE__0__0__0__0", "6512 6512__0__0__0__0 x3 L1")]
    [InlineData(99, "42__0__0__0__0", "0 42__0__0__0__0 x3 L1")]
    public void One_thing_has_a_name_of_five_parts(int value, string name, string told)
    {
        // Parts that are no unsigned 32-bit number become 0, as "-1", "x" and the empty part do,
        // while 4294967295 just fits. A name with too few parts loses even its index. The type
        // comes from item_value, and an unknown value such as 99 gives 0.
        Assert.Equal(told, Tell(Good(Present(value, name, 3))));
        // An item_type of 1 decides the type alone, whatever item_value says.
        Assert.Equal(Goods.Type_Magic, Good(Present(value, name, type: 1)).type);
    }

    /// <summary>
    /// The first part of a name may be the key of a row or its code, and both must give the same
    /// good.
    /// </summary>
    [Fact]
    public void A_code_stands_for_its_row() => Assert.Equal(Tell(Good(Present(Item, Code<dg.item.Index>("POTION_HEAL_1")))),
        Tell(Good(Present(Item, "POTION_HEAL_1__0__0__0__0"))));

    [Fact]
    public void The_first_rare_character_of_a_draw_comes_last()
    {
        var draw = new JsonArray([.. new[] { "igni", "sen", "yurine" }.Select(who => Present(Character, Code<dg.creature.Index>(who))),
            Present(Item, "1__0__0__0__0"), Present(Recipe, "2__0__0__0__0")]);
        var reply = new SkJsonNode(new JsonObject { ["inventories"] = draw });
        uint igni = Key<dg.creature.Index>("igni"), sen = Key<dg.creature.Index>("sen"), yurine = Key<dg.creature.Index>("yurine");
        // The first list holds only the characters, and the list for the box keeps the item too.
        // Neither contains the recipe, and both move igni from the first place to the last.
        Assert.Equal([sen, yurine, igni], UiaUtilKorvoShopGoods.CreateKorvoShopGoodsParameterList(reply, "inventories", 0).Select(good => good.index));
        Assert.Equal([sen, yurine, 1, igni], UiaUtilKorvoShopGoods.CreateKorvoShopGoodsParameterListForBox(reply, "inventories", 0).Select(good => good.index));
        Assert.Empty(UiaUtilKorvoShopGoods.CreateKorvoShopGoodsParameterList(null, "inventories", 0));
    }

    [Theory]
    [InlineData("MONEY_EN", 50_000, 300, EMoneyType.RestructurePoint, 51_000, 700)]
    [InlineData("MONEY_EN", 2_000_000, 0, EMoneyType.Gold, 2_001_000, 1000)]
    [InlineData("RECONSTRUCTION_POINT", 40_000, 1000, EMoneyType.Gold, 0, 41_000)]
    public void Money_is_a_good_like_any_other(string what, int count, int price, EMoneyType currency, int money, int points)
    {
        // Entry 0 of the purse is the money, and entry 19 holds the restructure points.
        Player.Purse.Money[0] = Rich;
        Player.Purse.Money[19] = Rich;
        Data._ResetTopLeftParameter();
        Assert.Equal((Rich, Rich), (Data.GetMoney(), Data.GetRestructurePoint()));
        shop.Add(Good(Present(Item, Code<dg.item.Index>(what), count), price), Good(Present(Jewels, "", type: 1)));
        Assert.Equal(0, shop.ExecWithValidation(currency, 0));
        // In the first case 1000 + 50,000 gives 51,000 money, and the price of 300 leaves 700
        // points. In the last, a price of 1000 may take all the money.
        Assert.Equal((money, points), (Data.GetMoney(), Data.GetRestructurePoint()));
        Assert.Empty(shop.ShopGoodsList);
    }

    [Fact]
    public void What_was_refused_does_not_come_with_the_next_goods()
    {
        Player.Purse.Money[0] = Rich;
        // The second good costs 1001, one more than the player has. The 500 that come with the
        // first must not help to pay for it.
        Goods money = Good(Present(Item, Code<dg.item.Index>("MONEY_EN"), 500)), dear = Good(Present(Item, Code<dg.item.Index>("POTION_HEAL_1")), Rich + 1);
        string before = Saved;
        shop.Add([money, dear]);
        Assert.Equal((int)Const.ResultCode.GiftShopError_ShortMoney, shop.ExecWithValidation(EMoneyType.Gold, 0));
        shop.Add([money, dear]);
        // Exec reports the same lack of money by an exception, where ExecWithValidation returns a
        // code.
        Assert.ThrowsAny<Exception>(() => shop.Exec(EMoneyType.Gold, 0));
        Assert.Equal((before, 0), (Saved, shop.ShopGoodsList.Count));

        shop.Add(Good(Present(Jewels, "", type: 1)), Good(Present(Character, Code<dg.creature.Index>("polka"))));
        shop.Exec(EMoneyType.Gold, 0);
        // The first good is no character, so its creature index is 0.
        Assert.Equal([0u, Key<dg.creature.Index>("polka")], shop.ReadResult(2).Select(result => (uint)result.creatureIndex));
        // The money is still 1000, so the 500 that were refused before have not come along.
        Assert.Equal(Rich, Player.Purse.Money[0]);
    }
}
