using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;
using CProduct = Quorlane.Client.Features.Shop.UiaCachePaymentProduct.CProduct;
using static Quorlane.Records.SkConst;
using static Quorlane.Records.SkConst.EPaymentLabel;

namespace Quorlane.Client.Features.Gacha;

/// <summary>Which lotteries are open. They are loaded anew only after a while, since many screens ask.</summary>
public sealed class Lotteries(UiaData server)
{
    const int Box = 1, Draw = 2, ProductsOfPage = 30;

    DateTime loadedAt;

    public UiaCachePaymentProductGacha ForJewels { get; } = new();
    public UiaCachePaymentProductGacha ForPoints { get; } = new();
    public UiaCachePaymentProductGacha Boxes { get; } = new();

    /// <summary>What the server draws while the player only looks. Nobody sees these.</summary>
    public UiaCachePaymentProductGacha Hidden { get; } = new();

    public Promise Load() => UiaData.IsExpired(loadedAt, SkMasterData.Instance.GetConfigInt(SkMasterData.CONFIG_KEYS.CACHE_EXPIRE_GACHA_LIST))
        ? server._WithRetry(_Load) : Promise.Resolved();

    public Promise LoadAnew()
    {
        Forget();
        return Load();
    }

    /// <summary>The next time, all is loaded anew.</summary>
    public void Forget() => loadedAt = default;

    /// <summary>Of the same lottery, and as many draws at once.</summary>
    public CProduct? FindHidden(CProduct seen) => Hidden.GachaSetList.SelectMany(set => set.Products)
        .LastOrDefault(product => product.Description == seen.Description + "_DRAW" && product.IsSingleGacha == seen.IsSingleGacha);

    async Routine _Load()
    {
        await server._GetMasterData();
        await _LoadForJewels();
        await _LoadForPoints();
        await _LoadBoxes();
        if (ForJewels.GachaSetList.Exists(set => set.IsRedraw)) await _LoadHidden();
        loadedAt = GameData.GetNow();
    }

    public async Routine _LoadForJewels()
    {
        var products = await Ask(VIRTUAL_CURRENCY_MAIN, STONE_GACHA);
        ForJewels.Clear();
        ForJewels.Set(products);
        foreach (var (name, items) in await server.Catalogue._GetItemSetRecords(ForJewels.GetItemSetNameForApiSetAll())) ForJewels.AddItemSetInfo(name, items);
        ForJewels.AdjustItemSetInfo();
    }

    public async Routine _LoadForPoints() => ForPoints.Set(await Ask(VIRTUAL_CURRENCY_RESTRUCTURE_POINT, FREE_GACHA));

    public async Routine _LoadHidden() => Hidden.Set(await Ask(VIRTUAL_CURRENCY_RESTRUCTURE_POINT, REDRAW_GACHA));

    /// <summary>One for each event. The draws that taking part brings come with it.</summary>
    public async Routine _LoadBoxes()
    {
        Boxes.SetForBox(await Ask(VIRTUAL_CURRENCY_EVENT_POINT_01, EVENT_POINT_BOX_GACHA, Box, 1));
        Boxes.AddForBox(await Ask(VIRTUAL_CURRENCY_EVENT_POINT_02, EVENT_POINT_BOX_GACHA, Box, 1));
        await server.EventPoints._ClaimAll();
    }

    Promise<SkJsonNode> Ask(int currency, EPaymentLabel label, int sort = Draw, int count = ProductsOfPage) =>
        server.sk.GetPaymentProduct(new(currency, label, sort), 1, count);
}
