using Quorlane.Client.Features.Shop;
using Quorlane.Engine;

namespace Quorlane.Tests;

/// <summary>Tests the goods that players get for the points that they earn by helping others.</summary>
public sealed class SupportShopTests : ShopTest
{
    const string Tea = "STAMINA_POTION_01";

    /// <param name="answer">The answer to the question how many to buy; 0 for yes.</param>
    /// <param name="room">How many more of these goods the player can store.</param>
    [Theory]
    [InlineData(49, 1, 0, "refused / 復興ポイントが足りません", 0)]
    [InlineData(130, 1, 1, "refused / ポイントと交換します", 0)]
    [InlineData(130, 1, 0, "done / ポイントと交換します", 1)]
    [InlineData(130, 9, 0, "done / ポイントと交換します", 2)]
    [InlineData(900, 9, 0, "done / ポイントと交換します", 3, 3)]
    [InlineData(900, 1, 0, "refused / 持ちきれません", 0, 0)]
    public void Points_buy_as_many_as_they_are_worth_and_as_fit(int points, int wanted, int answer, string expected, int received, int room = 30)
    {
        const int Most = 9999;
        Player.Purse.Materials[Tea] = Most - room;
        WaitForSuccess(Online.GetPaymentProductAll());
        var goods = Online.CachePaymentProductSupportShop.Records;
        Assert.Equal(goods.Select(good => good.Id).Order(), goods.Select(good => good.Id));
        Data.AddRestructurePoint(points);
        int before = Player.Purse.Materials.GetValueOrDefault(Tea);
        string told = Buy(() =>
        {
            var purchase = Online.SupportShopPurchase(goods[0]);
            Frames(3);
            for (int i = 1; i < wanted; i++) Scenes.FindComponent<CommonDialogConsumeKozeni>()?.OnAddValue();
            return purchase;
        }, answer);
        Assert.Equal((expected, points - 50 * received, received), (told, Data.GetRestructurePoint(), Player.Purse.Materials.GetValueOrDefault(Tea) - before));
    }
}
