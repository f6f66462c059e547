using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;
using CProduct = Quorlane.Client.Features.Shop.UiaCachePaymentProduct.CProduct;
using static Quorlane.Records.SkConst;
using static Quorlane.Records.SkConst.EPaymentLabel;

namespace Quorlane.Client.Features.Gacha;

/// <summary>The lotteries that are open at the moment. They are kept for a while, because many screens need them.</summary>
public sealed class Lotteries(UiaData server)
{
    const int Box = 1, Draw = 2, ProductsPerPage = 30;

    DateTime loadedAt;

    public UiaCachePaymentProductGacha ForJewels { get; } = new();
    public UiaCachePaymentProductGacha ForPoints { get; } = new();
    public UiaCachePaymentProductGacha Boxes { get; } = new();

    /// <summary>Hidden products for trial draws: the player sees the results first, and only pays if he keeps them.</summary>
    public UiaCachePaymentProductGacha Hidden { get; } = new();

    public Promise Load()
    {
        bool isExpired = UiaData.IsExpired(loadedAt, SkMasterData.Instance.GetConfigInt(SkMasterData.CONFIG_KEYS.CACHE_EXPIRE_GACHA_LIST));
        return isExpired ? server._WithRetry(_Load) : Promise.Resolved();
    }

    public Promise LoadAnew()
    {
        Forget();
        return Load();
    }

    /// <summary>Makes the next call of Load ask the server again.</summary>
    public void Forget() => loadedAt = default;

    /// <summary>Returns the hidden product that makes the same draw for free; null if there is none.</summary>
    public CProduct? FindHidden(CProduct product) => Hidden.GachaSetList.SelectMany(set => set.Products)
        .LastOrDefault(hidden => hidden.Description == product.Description + "_DRAW" && hidden.IsSingleGacha == product.IsSingleGacha);

    async Routine _Load()
    {
        await server._GetMasterData();
        await _LoadForJewels();
        await _LoadForPoints();
        await _LoadBoxes();
        // Load the hidden products only if there is a trial lottery (IsRedraw), because only trial draws use them.
        if (ForJewels.GachaSetList.Exists(set => set.IsRedraw)) await _LoadHidden();
        loadedAt = GameData.GetNow();
    }

    public async Routine _LoadForJewels()
    {
        var products = await LoadProducts(VIRTUAL_CURRENCY_MAIN, STONE_GACHA);
        ForJewels.Clear();
        ForJewels.Set(products);
        foreach (var (name, items) in await server.Catalogue._GetItemSetRecords(ForJewels.GetItemSetNameForApiSetAll())) ForJewels.AddItemSetInfo(name, items);
        ForJewels.AdjustItemSetInfo();
    }

    public async Routine _LoadForPoints() => ForPoints.Set(await LoadProducts(VIRTUAL_CURRENCY_RESTRUCTURE_POINT, FREE_GACHA));

    public async Routine _LoadHidden() => Hidden.Set(await LoadProducts(VIRTUAL_CURRENCY_RESTRUCTURE_POINT, REDRAW_GACHA));

    /// <summary>Loads the box of each event. Also claims the draws that each player gets once for an event.</summary>
    public async Routine _LoadBoxes()
    {
        Boxes.SetForBox(await LoadProducts(VIRTUAL_CURRENCY_EVENT_POINT_01, EVENT_POINT_BOX_GACHA, Box, 1));
        Boxes.AddForBox(await LoadProducts(VIRTUAL_CURRENCY_EVENT_POINT_02, EVENT_POINT_BOX_GACHA, Box, 1));
        await server.EventPoints._ClaimAll();
    }

    Promise<SkJsonNode> LoadProducts(int currency, EPaymentLabel label, int sort = Draw, int count = ProductsPerPage) =>
        server.sk.GetPaymentProduct(new(currency, label, sort), 1, count);
}
