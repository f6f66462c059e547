using Quorlane.Client.Backend;
using Quorlane.Client.Features.Shop;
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

    /// <summary>All that the shop's screen shows.</summary>
    public Promise GetPaymentProductAll() => _WithRetry(async () =>
    {
        await _GetFunctionalPaymentProducts();
        await _GetPaymentProductDailyShop();
        _GetPaymentProductSupportShop();
    });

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
        catalogue.Adjust(SkMasterData.Instance.GetShopPayCtrl());
    }

    /// <summary>What lotteries can give, by the names of their sets. The first one that cannot be had ends it.</summary>
    async Routine<Dictionary<string, SkJsonNode>> _GetItemSetRecords(IEnumerable<string> names)
    {
        // The server writes how likely each thing is with so many decimals.
        const int Decimals = 2;
        var sets = new Dictionary<string, SkJsonNode>();
        foreach (string name in names.Distinct()) sets[name] = await sk.GetItemSetRecord(name, Decimals, Decimals);
        return sets;
    }

    [Pending] async Routine _GetPaymentProductDailyShop() => await Wait.NextFrame;
}
