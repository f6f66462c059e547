using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;
using CProduct = Quorlane.Client.Features.Shop.UiaCachePaymentProduct.CProduct;
using static Quorlane.Client.Features.Shop.Sale;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;
using static Quorlane.Records.MESSAGE_MD_COMMON;
using static Quorlane.Records.SkConst.EPaymentLabel;

namespace Quorlane.Client.Features.Gacha;

/// <summary>A draw from a lottery. Each subclass defines how the draw is paid and what happens to the prizes.</summary>
abstract class LotteryDraw(UiaData server, CProduct product, int quantity)
{
    const int TenDraws = 10;

    protected UiaData Server => server;
    protected CProduct Product => product;
    protected int Quantity => quantity;

    /// <summary>Returns the draw for a product that costs jewels or support points; null for all other products.</summary>
    public static LotteryDraw? Of(UiaData server, CProduct product, int quantity) => product.Label switch
    {
        STONE_GACHA => new DrawForJewels(server, product, quantity),
        FREE_GACHA => new DrawForPoints(server, product, quantity),
        _ => null,
    };

    /// <summary>Runs the draw. Throws an exception if the player declines or cannot draw. If he cannot, a notice first tells him why.</summary>
    public async Routine Run()
    {
        server.CachePurchaseResult.Clear();
        // Check whether the player can draw, ask him, and then check again.
        await Decide(Check, Ask);
        if (!SkUtil.IsActiveDay(product.OpenedAt, product.ClosedAt))
            await ThrowAfterNotice(server.DialogNotice(GACHA_MAIN_VESTREL__DIALOG_WARNING_PERIOD, noDetails), "The lottery is over.");
        // If Draw fails, the game returns to the title, unless the error is harmless.
        await server._RunOrBackToTitle(Draw, IsHarmless);

        async Routine Check()
        {
            if (FindHindrance() is { } notice) await ThrowAfterNotice(notice, $"The player cannot draw from \"{product.Name}\".");
        }
    }

    /// <summary>Shows a notice that tells why the player cannot draw. Returns null if he can draw.</summary>
    protected abstract Promise<int>? FindHindrance();

    /// <summary>Asks the player to confirm the price. Throws an exception if he declines.</summary>
    protected abstract Routine Ask();

    protected abstract Routine Draw();

    /// <summary>Creates the results that the screen shows, without giving the prizes to the player.</summary>
    protected void CreateResultsToShow(List<KorvoShopGoodsParameter> prizes)
    {
        server.UiaUtilKorvoShopGoods.FakeExec(prizes);
        server._AddPurchaseResult(prizes);
    }

    protected Promise<int>? TellFullRoster(MESSAGE_MD_COMMON message) =>
        server._IsCharacterLimitOver(product.IsSingleGacha ? quantity : TenDraws) ? server.DialogLimitOverCharacter(message, noDetails) : null;

    /// <summary>Returns whether the server refused the draw before the payment, so that the player can stay on the screen.</summary>
    static bool IsHarmless(Exception problem) => problem is SkError error
        && error.GetErrorId() is BrennikErrorId.UNSUPPORTED_API_CALLED or BrennikErrorId.PURCHASE_DISABLED or BrennikErrorId.EXCEEDED_PRODUCT_QUANTITY_LIMIT;
}
