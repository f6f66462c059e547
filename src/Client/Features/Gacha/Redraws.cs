using Quorlane.Client.Backend;
using Quorlane.Client.Features.Shop;
using Quorlane.Client.PlayerData;
using CProduct = Quorlane.Client.Features.Shop.UiaCachePaymentProduct.CProduct;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;

namespace Quorlane.Client.Features.Gacha;

/// <summary>Lotteries in which the player draws as often as they like, and pays once for the result that they keep.</summary>
public sealed class Redraws(UiaData server)
{
    /// <summary>The server's time of the last result that can still be kept; 0 for none. It does not outlive the program.</summary>
    public long LastDate { get; set; }

    public void Remember(int lottery, List<KorvoShopGoodsParameter> goods, long date)
    {
        server.Player.PlayerTemplate.SetRedrawGachaResult(lottery, UiaUtilKorvoShopGoods.ConvertMagicItemNameList(goods), date);
        LastDate = date;
    }

    /// <summary>Hands over what was seen last, and pays for it. Fails with words for the player when that cannot be.</summary>
    public Promise Keep(CProduct p, int quantity) => server._waitUntilUnlock(async () =>
    {
        var seen = server.Player.PlayerTemplate;
        var goods = UiaUtilKorvoShopGoods.CreateKorvoShopGoodsParameterForRedrawGacha(seen.GetRedrawGachaData(p.GroupKey));
        if (goods.Count == 0 || LastDate == 0 || LastDate != seen.GetRedrawGachaDrawnDate(p.GroupKey)) throw Refusal(BRENNIK_DIALOG_MSG_SHOP_PRODUCT_NOT_FOUND, 0);
        server.UiaUtilKorvoShopGoods.Add(goods);
        int problem = server.UiaUtilKorvoShopGoods.Validation(SkConst.EMoneyType.Gold, 0);
        server.UiaUtilKorvoShopGoods.Clear();
        if (problem != 0) throw Refusal(SkMessage.ConvertKorvoResultToMessageId(problem), problem);

        await server._OrBackToTitle(async () =>
        {
            LastDate = 0;
            server.UiaUtilKorvoShopGoods.Add(goods);
            server.UiaUtilKorvoShopGoods.Exec(SkConst.EMoneyType.Gold, 0);
            seen.SetFixDate(p.GroupKey);
            await server._SavePlayerDataAndPurchase(p.Id, quantity, SkConst.VIRTUAL_CURRENCY_MAIN);
        });
        server.SendLogPayment(p, quantity, server.CachePurchaseResult, seen.GetRedrawCount(p.GroupKey));
        server.Lotteries.Forget();
    });

    static InvalidOperationException Refusal(MESSAGE_MD_BOOTSTRAP text, int problem) => new(Words.Of(text, ("msg", $"{problem}")));
}
