using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.SkConst;

namespace Quorlane.Client.Features.Shop;

/// <summary>Loads the products of the shops. They never update by themselves, so each shop loads them when it opens.</summary>
public sealed class Catalogue(UiaData server)
{
    const int ProductsOfPage = 30;

    /// <summary>The products that give stamina, or more room for characters, items and friends.</summary>
    public UiaCachePaymentProduct Functional { get; } = new();
    public UiaCachePaymentProduct StoneItems { get; } = new();

    public Promise LoadStoneItems() => server._WithRetry(() => _LoadProducts(StoneItems, EPaymentLabel.STONE_ITEM));

    public Promise LoadFunctional() => server._WithRetry(_LoadFunctional);

    /// <summary>Loads all products that the shop screen shows.</summary>
    public Promise LoadAll() => server._WithRetry(async () =>
    {
        await _LoadFunctional();
        await server.DailyShop._Load();
        server.SupportShop._Load();
    });

    async Routine _LoadFunctional() => await _LoadProducts(Functional,
        EPaymentLabel.CHARA_EXTENSION, EPaymentLabel.ITEM_EXTENSION, EPaymentLabel.FRIEND_EXTENSION, EPaymentLabel.STAMINA);

    /// <summary>Loads the product with this label; null if it is not on sale.</summary>
    public async Routine<UiaCachePaymentProduct.CProduct?> _Find(EPaymentLabel label)
    {
        var products = new UiaCachePaymentProduct();
        await _LoadProducts(products, label);
        return products.Records.FirstOrDefault();
    }

    async Routine _LoadProducts(UiaCachePaymentProduct catalogue, params EPaymentLabel[] labels)
    {
        catalogue.Clear();
        foreach (var label in labels) catalogue.Add(await server.sk.GetPaymentProduct(new(VIRTUAL_CURRENCY_MAIN, label), 1, ProductsOfPage));
        catalogue.Adjust(SkMasterData.Instance.GetShopPayCtrl());
    }

    /// <summary>Loads the sets of prizes with these names, from which lotteries draw. Fails if one of the sets cannot be loaded.</summary>
    public async Routine<Dictionary<string, SkJsonNode>> _GetItemSetRecords(IEnumerable<string> names)
    {
        // The server writes probabilities with this number of decimals.
        const int Decimals = 2;
        var sets = new Dictionary<string, SkJsonNode>();
        foreach (string name in names.Distinct()) sets[name] = await server.sk.GetItemSetRecord(name, Decimals, Decimals);
        return sets;
    }
}
