using Quorlane.Client.Features.Shop;
using Quorlane.Engine;
using static Quorlane.Records.SkConst;

namespace Quorlane.Client.PlayerData;

// What the shops sell. Nothing expires by itself: whoever opens a shop loads its goods anew.
public sealed partial class UiaData
{
    const int ProductsOfPage = 30;

    public UiaUtilKorvoShopGoods UiaUtilKorvoShopGoods { get; } = new();

    /// <summary>Room and strength.</summary>
    public UiaCachePaymentProduct CachePaymentProductFunctional { get; } = new();
    public UiaCachePaymentProduct CachePaymentProductStoneItem { get; } = new();

    public Promise GetPaymentProductStoneItem() => _WithRetry(() => _LoadProducts(CachePaymentProductStoneItem, EPaymentLabel.STONE_ITEM));

    public Promise GetFunctionalPaymentProducts() => _WithRetry(_GetFunctionalPaymentProducts);

    async Routine _GetFunctionalPaymentProducts() => await _LoadProducts(CachePaymentProductFunctional,
        EPaymentLabel.CHARA_EXTENSION, EPaymentLabel.ITEM_EXTENSION, EPaymentLabel.FRIEND_EXTENSION, EPaymentLabel.STAMINA);

    /// <summary>The one product of a kind; none when it is not on sale.</summary>
    public Promise<UiaCachePaymentProduct.CProduct?> GetMagicStoneProductsByPaymentLabel(EPaymentLabel paymentLabel) =>
        _WithRetry(() => _GetMagicStoneProductsByPaymentLabel(paymentLabel));

    async Routine<UiaCachePaymentProduct.CProduct?> _GetMagicStoneProductsByPaymentLabel(EPaymentLabel paymentLabel)
    {
        var products = new UiaCachePaymentProduct();
        await _LoadProducts(products, paymentLabel);
        return products.Records.FirstOrDefault();
    }

    async Routine _LoadProducts(UiaCachePaymentProduct catalogue, params EPaymentLabel[] labels)
    {
        catalogue.Clear();
        foreach (var label in labels) catalogue.Add(await sk.GetPaymentProduct(new(VIRTUAL_CURRENCY_MAIN, label), 1, ProductsOfPage));
        catalogue.Adjust(Backend.SkMasterData.Instance.GetShopPayCtrl());
    }
}
