using Quorlane.Client.Features.Shop;
using Quorlane.Client.PlayerData;
using CProduct = Quorlane.Client.Features.Shop.UiaCachePaymentProduct.CProduct;
using static Quorlane.Client.Features.Shop.Sale;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Gacha;

/// <summary>A draw that is paid with jewels. If something fails after the payment, the characters are still in the present box.</summary>
class DrawForJewels(UiaData server, CProduct product, int quantity) : LotteryDraw(server, product, quantity)
{
    protected override Promise<int>? FindHindrance()
    {
        bool hasJewels = PurchaseChecks.HasJewels(Product, Quantity);
        if (!hasJewels) return Server.DialogShortageVC(GACHA_MAIN_VESTREL__DIALOG_WARNING_VESTREL, ("n0", Product.Price), noDetails);
        return TellFullRoster(GACHA_MAIN_VESTREL__DIALOG_WARNING_MEMBER);
    }

    protected override Routine Ask()
    {
        int amount = Product.Price * Quantity;
        string caption = Words.Of(Product.IsSingleGacha ? GACHA_MAIN_VESTREL__CAPTION_CONFIRMATION_SINGLE : GACHA_MAIN_VESTREL__CAPTION_CONFIRMATION_TEN);
        string text = Words.Of(Product.IsSingleGacha ? GACHA_MAIN_VESTREL__TEXT_CONFIRMATION_SINGLE : GACHA_MAIN_VESTREL__TEXT_CONFIRMATION_TEN);
        var content = new GachaConfirmDialog.Param(Server.gachaBannerObject, isStoneGacha: true, amount, before: Jewels, after: Jewels - amount);
        return Agree("gacha/GachaConfirmDialog", content, $"{caption}\n{text}");
    }

    protected override async Routine Draw()
    {
        var reply = await Server.sk.Purchase(Product.Id, Quantity, SkConst.VIRTUAL_CURRENCY_MAIN);
        Server.Player.SetVirtualCurrency(reply);
        Server.CachePurchaseResult.SetRecordsForGacha(reply, "inventories");
        await Server.Purchases._HandOver();
        // Count the draw for missions. Despite its name, MissionProgressGachaEleven counts ten draws at once.
        if (Product.IsSingleGacha) GameData.Instance.MissionProgressGachaSingle();
        else GameData.Instance.MissionProgressGachaEleven();
        await UiaData._Retry(() => Server._SavePlayerData(Server.CachePurchaseResult.GetInventoryIds()));
        Server.SendLogPayment(Product, Quantity, Server.CachePurchaseResult, redrawCount: 0);
    }
}
