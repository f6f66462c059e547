using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.SkConst;

namespace Quorlane.Client.Features.Shop;

/// <summary>What the shops sell. Nothing expires by itself: whoever opens a shop loads its goods anew.</summary>
public sealed class Catalogue(UiaData server)
{
    const int ProductsOfPage = 30;

    /// <summary>Room and strength.</summary>
    public UiaCachePaymentProduct Functional { get; } = new();
    public UiaCachePaymentProduct StoneItems { get; } = new();

    public Promise LoadStoneItems() => server._WithRetry(() => _LoadProducts(StoneItems, EPaymentLabel.STONE_ITEM));

    public Promise LoadFunctional() => server._WithRetry(_LoadFunctional);

    /// <summary>All that the shop's screen shows.</summary>
    public Promise LoadAll() => server._WithRetry(async () =>
    {
        await _LoadFunctional();
        await server.DailyShop._Load();
        server.SupportShop._Load();
    });

    async Routine _LoadFunctional() => await _LoadProducts(Functional,
        EPaymentLabel.CHARA_EXTENSION, EPaymentLabel.ITEM_EXTENSION, EPaymentLabel.FRIEND_EXTENSION, EPaymentLabel.STAMINA);

    /// <summary>The one product of a kind; none when it is not on sale.</summary>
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

    /// <summary>What lotteries can give, by the names of their sets. The first one that cannot be had ends it.</summary>
    public async Routine<Dictionary<string, SkJsonNode>> _GetItemSetRecords(IEnumerable<string> names)
    {
        // The server writes how likely each thing is with so many decimals.
        const int Decimals = 2;
        var sets = new Dictionary<string, SkJsonNode>();
        foreach (string name in names.Distinct()) sets[name] = await server.sk.GetItemSetRecord(name, Decimals, Decimals);
        return sets;
    }
}
