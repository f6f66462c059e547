/*
 * Carries out craft orders for one flask and compares the player's goods, money and materials
 * before and after. Order looks up the recipe in the list that the client offers, and the test
 * hands out multiples of the price in the tables, so the expected numbers follow the tables.
 */
using Quorlane.Client.Hub;
using Quorlane.Client.Items;
using Quorlane.GameCore;
using Quorlane.GameCore.Data;
using Quorlane.GameCore.Growth;

namespace Quorlane.Tests;

public sealed class CraftOrderTests : GameDataTest
{
    const string Flask = "POTION_HEAL_2";

    static int Have => Data.GetItemWarehouse().Count(item => item.Id == (dg.item.Index)Key<dg.item.Index>(Flask));

    static CraftOrder Order(int count) =>
        new(Data.GetSynthItemRecipeIndexListExpendables().Single(recipe => recipe.index == (int)Key<dg.item.Index>(Flask)), count);

    /// <summary>The player has materials for two items, and money for three.</summary>
    [Theory]
    [InlineData(1, 1, Const.ResultCode.NoError)]
    [InlineData(3, 2, Const.ResultCode.SynthItemError_LessMaterial)]
    [InlineData(0, 0, Const.ResultCode.NoError)]
    public void It_is_carried_out_once_and_as_far_as_things_suffice(int count, int made, Const.ResultCode refusal)
    {
        var price = new Crafting(Player, MasterTables.Shared.Row<xd.SynthItemRecipe.DataInfo>(Flask)).Price;
        // Materials for two and money for three make the materials run out first, so an order for
        // three stops after two with LessMaterial.
        foreach (var (material, each) in price.Materials) Player.Purse.Materials[material] = 2 * each;
        Player.AddMoney(MoneySlot.Money, 3 * price.Money);
        Player.AddMoney(MoneySlot.Junk, 3 * price.Junk);
        int before = Have;
        int money = Data.GetMoneyForLog();
        int junk = Data.GetGarakutaPoint();
        var order = Order(count);
        order.CarryOut();
        // The second call must neither make nor charge anything more.
        order.CarryOut();
        Assert.Equal((made, refusal, before + made), (order.Made, order.Refusal, Have));
        Assert.Equal((money - made * price.Money, junk - made * price.Junk), (Data.GetMoney(), Data.GetGarakutaPoint()));
        Assert.All(price.Materials, material => Assert.Equal((2 - made) * material.Count, Player.CountOf(material.Code)));
    }

    [Fact]
    public void No_link_and_no_way_back_makes_anything()
    {
        const string screen = "menu/ItemDetaiAndlCraft";
        var order = Order(1);
        Assert.True(Opens(screen, order));
        order.CarryOut();
        // The order is used up now, so the screen must refuse to open with it, just as it does
        // without an order.
        Assert.False(Opens(screen, order) || Opens(screen));
    }
}
