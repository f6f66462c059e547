using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;
using CProduct = Quorlane.Client.Features.Shop.UiaCachePaymentProduct.CProduct;
using static Quorlane.Client.Features.Shop.Sale;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;
using static Quorlane.Records.MESSAGE_MD_COMMON;
using static Quorlane.Records.SkConst.EPaymentLabel;

namespace Quorlane.Client.Features.Gacha;

/// <summary>Draws from a lottery, from the question to what has come of it. How they are paid and what happens to the lots, each sort knows itself.</summary>
abstract class LotteryDraw(UiaData server, CProduct product, int quantity)
{
    const int TenDraws = 10;

    protected UiaData Server => server;
    protected CProduct Product => product;
    protected int Quantity => quantity;

    /// <summary>None for what is no lottery, or has a way of its own.</summary>
    public static LotteryDraw? Of(UiaData server, CProduct product, int quantity) => product.Label switch
    {
        STONE_GACHA => new DrawForJewels(server, product, quantity),
        FREE_GACHA => new DrawForPoints(server, product, quantity),
        _ => null,
    };

    /// <summary>Fails when the player does not want it or cannot have it, which they know by then. What was drawn is in the last purchase's result.</summary>
    public async Routine Run()
    {
        server.CachePurchaseResult.Clear();
        await Decide(Check, Ask);
        if (!SkUtil.IsActiveDay(product.OpenedAt, product.ClosedAt))
            await Refuse(server.DialogNotice(GACHA_MAIN_VESTREL__DIALOG_WARNING_PERIOD, noMessage), "The lottery is over.");
        await server._OrBackToTitle(Draw, IsHarmless);

        async Routine Check()
        {
            if (FindHindrance() is { } notice) await Refuse(notice, $"The player cannot draw from \"{product.Name}\".");
        }
    }

    /// <summary>Why the player cannot have it, in a notice.</summary>
    protected abstract Promise<int>? FindHindrance();

    /// <summary>Fails when the player declines.</summary>
    protected abstract Routine Ask();

    protected abstract Routine Draw();

    protected Promise<int>? TellFullRoster(MESSAGE_MD_COMMON message) =>
        server._IsCharacterLimitOver(product.IsSingleGacha ? quantity : TenDraws) ? server.DialogLimitOverCharacter(message, noMessage) : null;

    /// <summary>The server has refused before anything was paid, and nothing has changed here either.</summary>
    static bool IsHarmless(Exception problem) => problem is SkError error
        && error.GetErrorId() is BrennikErrorId.UNSUPPORTED_API_CALLED or BrennikErrorId.PURCHASE_DISABLED or BrennikErrorId.EXCEEDED_PRODUCT_QUANTITY_LIMIT;
}
