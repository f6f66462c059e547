using Quorlane.Client.Features.Shop;
using Quorlane.Client.PlayerData;
using CProduct = Quorlane.Client.Features.Shop.UiaCachePaymentProduct.CProduct;
using static Quorlane.Client.Features.Shop.Sale;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Gacha;

/// <summary>A draw that is paid with support points.</summary>
sealed class DrawForPoints(UiaData server, CProduct product, int quantity) : LotteryDraw(server, product, quantity)
{
    static int Points => GameData.Instance.GetRestructurePoint();

    protected override Promise<int>? FindHindrance()
    {
        bool hasPoints = (long)Product.Price * Quantity <= Points;
        if (!hasPoints) return Server.DialogNotice(GACHA_MAIN_POINT__DIALOG_WARNING_POINT, noDetails);
        return TellFullRoster(GACHA_MAIN_POINT__DIALOG_WARNING_MEMBER);
    }

    protected override Routine Ask()
    {
        int amount = Product.Price * Quantity;
        var content = new GachaConfirmDialog2.Param(
            Server.gachaBannerObject, isEventPointGacha: false, eventIconName: "", amount, before: Points, after: Points - amount);
        return Agree("gacha/GachaConfirmDialog2", content, Words.Of(GACHA_MAIN_POINT__DIALOG_TEN, ("n0", $"{Quantity}")));
    }

    protected override async Routine Draw()
    {
        await UiaData._Retry(async () =>
        {
            // "sk" sends requests to the server, which chooses the prizes.
            var drawnItems = await Server.sk.GetNormalLotItems(Product.Id, Quantity);
            Server.CachePurchaseResult.SetRecordsForGacha(drawnItems, "items");
        });
        // Give the player the drawn characters. If he has no room for them, this throws an exception, and he keeps his points.
        await Server.Purchases._HandOver();
        // Take the price only now. FindHindrance has already checked before the draw that the player has enough points.
        bool hasPaid = TakeSupportPoints();
        if (!hasPaid) await ThrowAfterNotice(Server.DialogNotice(GACHA_MAIN_POINT__DIALOG_WARNING_POINT, noDetails), "There are too few points.");
        CountForMissions();
        await UiaData._Retry(() => Server._SavePlayerData());
        Server.SendLogPayment(Product, Quantity, Server.CachePurchaseResult, redrawCount: 0);
    }

    /// <summary>Takes the price from the player. Returns false if he has too few points.</summary>
    bool TakeSupportPoints() => GameData.Instance.CalcRestructurePoint(Quantity) == 0;

    void CountForMissions()
    {
        for (int i = 0; i < Quantity; i++) GameData.Instance.MissionProgressFreeGacha();
    }
}
