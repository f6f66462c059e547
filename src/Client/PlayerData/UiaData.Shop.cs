using Quorlane.Client.Backend;
using Quorlane.Client.Features.Presents;
using Quorlane.Client.Features.Shop;
using CProduct = Quorlane.Client.Features.Shop.UiaCachePaymentProduct.CProduct;

namespace Quorlane.Client.PlayerData;

// Shops, and how a purchase is saved. Most members only forward calls to the classes in Features/Shop.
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

    /// <summary>What the player got from the last purchase or lottery.</summary>
    public UiaCacheInventory CachePurchaseResult { get; } = new();

    /// <summary>A copy of the lottery's banner, for the dialog that confirms a draw; null without such a dialog.</summary>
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
    public void SendUsedEventPointToNative() => EventPoints.SendSpentPointsToCore();
    public Promise _UpdateBrennikEventPoint(string achievementKey) => _WithRetry(() => EventPoints._Claim(achievementKey));
    public Routine _UpdateBrennikEventPointForHome() => EventPoints._ClaimAll();

    public Promise<int> DialogLimitOverItem(MESSAGE_MD_COMMON mmc, params KorvoXStringTag[] tags) => WaysOut.OfferRoomForItems(mmc, tags);
    public Promise<int> DialogLimitOverCharacter(MESSAGE_MD_COMMON mmc, params KorvoXStringTag[] tags) => WaysOut.OfferRoomForCharacters(mmc, tags);
    public Promise<int> DialogShortageVC(MESSAGE_MD_COMMON mmc, params KorvoXStringTag[] tags) => WaysOut.OfferGoodsForSupportPoints(mmc, tags);

    /// <summary>Saves a change that has already been made, together with its payment. Either both succeed, or neither.</summary>
    public async Routine _SavePlayerDataAndPurchase(int productId, int quantity, int currencyId) =>
        await _SaveWith(sections => sk.PurchaseAndSave(productId, quantity, currencyId, sections));

    /// <summary>Runs steps that change the player's data before he has paid. After an error, returns to the title and loads the old data.</summary>
    /// <param name="isHarmless">Returns true for errors after which the player can continue without a return to the title.</param>
    public async Routine _RunOrBackToTitle(Func<Routine> steps, Func<Exception, bool>? isHarmless = null)
    {
        // Save earlier changes first. If an error occurs below, the game loads the saved data again, and unsaved changes would be lost.
        bool hasUnsavedChanges = lastRequestedSave > lastCompletedSave || Receipts.Count > 0;
        if (hasUnsavedChanges) await _Retry(() => _SavePlayerData());
        try { await steps(); }
        catch (Exception problem) when (isHarmless?.Invoke(problem) != true)
        {
            // Stop all saves, because the server must never get changes that were not paid.
            DoNotSavePlayerData = true;
            GameSceneManager.Instance.RestartApplication(bDungeonExited: false);
            throw;
        }
    }
}
