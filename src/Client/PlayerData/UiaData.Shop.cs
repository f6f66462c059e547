using Quorlane.Client.Backend;
using Quorlane.Client.Features.Presents;
using Quorlane.Client.Features.Shop;
using CProduct = Quorlane.Client.Features.Shop.UiaCachePaymentProduct.CProduct;

namespace Quorlane.Client.PlayerData;

// What the shops do lies in Features/Shop. Here are the names by which everybody asks for it, and how a sale is saved.
public sealed partial class UiaData
{
    public Catalogue Catalogue => field ??= new(this);
    public Purchases Purchases => field ??= new(this);
    public DailyShop DailyShop => field ??= new(this);
    public EventShop EventShop => field ??= new(this);
    public SupportShop SupportShop => field ??= new(this);
    public EventPoints EventPoints => field ??= new(this);
    public WaysOut WaysOut => field ??= new(this);

    public UiaUtilKorvoShopGoods UiaUtilKorvoShopGoods { get; } = new();

    /// <summary>What came of the last purchase or draw.</summary>
    public UiaCacheInventory CachePurchaseResult { get; } = new();

    /// <summary>The lottery's banner, for the question before a draw.</summary>
    [NotAuthored] public SceneObject? gachaBannerObject { get; set; }

    public UiaCachePaymentProduct CachePaymentProductFunctional => Catalogue.Functional;
    public UiaCachePaymentProduct CachePaymentProductStoneItem => Catalogue.StoneItems;
    public UiaCachePaymentProduct CachePaymentProductDailyShop => DailyShop.Goods;
    public UiaCachePaymentProduct CachePaymentProductSupportShop => SupportShop.Goods;
    public UiaCachePaymentProduct CachePaymentProductSpecialEventShop => EventShop.Goods;
    public Promise GetPaymentProductAll() => Catalogue.LoadAll();
    public Promise GetPaymentProductStoneItem() => Catalogue.LoadStoneItems();
    public Promise GetFunctionalPaymentProducts() => Catalogue.LoadFunctional();
    public Promise GetPaymentProductDailyShop() => _WithRetry(DailyShop._Load);
    public Promise GetPaymentProductSpecialEventShop(int areaIndex) => EventShop.Load(areaIndex);
    public Promise<CProduct?> GetMagicStoneProductsByPaymentLabel(SkConst.EPaymentLabel paymentLabel) => _WithRetry(() => Catalogue._Find(paymentLabel));

    public Promise PaymentPurchase(CProduct p, int quantity, int intValue1 = -1) => Purchases.Buy(p, quantity, intValue1);
    public Promise PaymentPurchaseQuestReturn(int unitIndex) => Purchases.BringHome(unitIndex);
    public Promise DailyShopPurchase(params IReadOnlyList<CProduct> products) => DailyShop.Buy(products);
    public Promise SpecialEventShopPurchase(CProduct p) => EventShop.Buy(p);
    public Promise SupportShopPurchase(CProduct p) => SupportShop.Buy(p);
    public void _AddPurchaseResult(IReadOnlyCollection<KorvoShopGoodsParameter> dsgpList) => Purchases._AddResults(dsgpList);
    public bool _IsCharacterLimitOver(int amount) => PurchaseChecks.HasNoRoomForCharacters(amount);

    public int GetEventPoint(int gachaId) => EventPoints.LeftFor(gachaId);
    public int GetEventPoint(world.area.Index areaIndex) => GetEventPoint(SkMasterData.Instance.GetTargetGachaId(areaIndex));
    public int GetEventAreaIndex(int gachaId) => SkMasterData.Instance.GetGachaCtrl(gachaId)?.EventArea ?? 0;
    public void SendUsedEventPointToNative() => EventPoints.TellSpent();
    public Promise _UpdateBrennikEventPoint(string achievementKey) => _WithRetry(() => EventPoints._Claim(achievementKey));
    public Routine _UpdateBrennikEventPointForHome() => EventPoints._ClaimAll();

    public Promise<int> DialogLimitOverItem(MESSAGE_MD_COMMON mmc, params KorvoXStringTag[] tags) => WaysOut.FromFullWarehouse(mmc, tags);
    public Promise<int> DialogLimitOverCharacter(MESSAGE_MD_COMMON mmc, params KorvoXStringTag[] tags) => WaysOut.FromFullRoster(mmc, tags);
    public Promise<int> DialogShortageVC(MESSAGE_MD_COMMON mmc, params KorvoXStringTag[] tags) => WaysOut.FromShortage(mmc, tags);

    /// <summary>Pays for what has changed already, and saves it: both happen, or neither.</summary>
    public async Routine _SavePlayerDataAndPurchase(int productId, int quantity, int currencyId) =>
        await _SaveWith(sections => sk.PurchaseAndSave(productId, quantity, currencyId, sections));

    /// <summary>
    /// For steps that change the game before the server agrees. What fails halfway is as the server has it when the player comes back from the title.
    /// </summary>
    /// <param name="isHarmless">Tells problems after which the player can stay.</param>
    public async Routine _OrBackToTitle(Func<Routine> steps, Func<Exception, bool>? isHarmless = null)
    {
        // What was there before is saved by itself, so that it neither takes unpaid things along nor is lost with them.
        if (asked > kept || Receipts.Count > 0) await _Retry(() => _SavePlayerData());
        try { await steps(); }
        catch (Exception problem) when (isHarmless?.Invoke(problem) != true)
        {
            // The server must never hear of what was not paid.
            DoNotSavePlayerData = true;
            GameSceneManager.Instance.RestartApplication(false);
            throw;
        }
    }
}
