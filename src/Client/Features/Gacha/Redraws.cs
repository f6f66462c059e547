using Quorlane.Client.Backend;
using Quorlane.Client.Features.Shop;
using Quorlane.Client.PlayerData;
using CProduct = Quorlane.Client.Features.Shop.UiaCachePaymentProduct.CProduct;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;

namespace Quorlane.Client.Features.Gacha;

/// <summary>Lotteries where the player can draw again as often as he likes. He only pays when he keeps a result.</summary>
public sealed class Redraws(UiaData server)
{
    /// <summary>When the last result was drawn, in the server's time; 0 if there is no drawn result that the player can still buy.</summary>
    public long LastDate { get; set; }

    public void Remember(int lottery, List<KorvoShopGoodsParameter> goods, long date)
    {
        server.Player.PlayerTemplate.SetRedrawGachaResult(lottery, UiaUtilKorvoShopGoods.ConvertMagicItemNameList(goods), date);
        LastDate = date;
    }

    /// <summary>Sells the player the last result that he saw. If this is impossible, the promise fails with a message for him.</summary>
    public Promise Keep(CProduct product, int quantity) => server._waitUntilUnlock(async () =>
    {
        var savedResults = server.Player.PlayerTemplate;
        var goods = UiaUtilKorvoShopGoods.CreateKorvoShopGoodsParameterForRedrawGacha(savedResults.GetRedrawGachaData(product.GroupKey));
        bool isLastResult = LastDate != 0 && LastDate == savedResults.GetRedrawGachaDrawnDate(product.GroupKey);
        if (goods.Count == 0 || !isLastResult) throw Refusal(BRENNIK_DIALOG_MSG_SHOP_PRODUCT_NOT_FOUND, 0);
        server.UiaUtilKorvoShopGoods.Add(goods);
        int problem = server.UiaUtilKorvoShopGoods.Validation(SkConst.EMoneyType.Gold, 0);
        server.UiaUtilKorvoShopGoods.Clear();
        if (problem != 0) throw Refusal(SkMessage.ConvertKorvoResultToMessageId(problem), problem);

        await server._RunOrBackToTitle(async () =>
        {
            LastDate = 0;
            server.UiaUtilKorvoShopGoods.Add(goods);
            server.UiaUtilKorvoShopGoods.Exec(SkConst.EMoneyType.Gold, 0);
            savedResults.SetFixDate(product.GroupKey);
            await server._SavePlayerDataAndPurchase(product.Id, quantity, SkConst.VIRTUAL_CURRENCY_MAIN);
        });
        server.SendLogPayment(product, quantity, server.CachePurchaseResult, savedResults.GetRedrawCount(product.GroupKey));
        server.Lotteries.Forget();
    });

    static InvalidOperationException Refusal(MESSAGE_MD_BOOTSTRAP text, int problem) => new(Words.Of(text, ("msg", $"{problem}")));
}
