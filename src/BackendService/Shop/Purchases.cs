using System.Text.Json.Nodes;

namespace Quorlane.BackendService.Shop;

/// <summary>What can be bought, and buying it. Whoever is refused has paid nothing.</summary>
sealed class Purchases : Area
{
    /// <summary>What is on sale now.</summary>
    public object GetPaymentProduct(ProductCriteria criteria, int page, int ipp)
    {
        int player = Player;
        var offered = criteria is { Currency: SkConst.VIRTUAL_CURRENCY_MAIN, Type: 0 }
            ? Product.All.Where(product => product.Label == criteria.Label && IsOnSale(product)).ToList() : [];
        int skipped = (int)Math.Min(Skipped(page, ipp), offered.Count);
        return Page("products", offered.Count, page, ipp, [.. offered.Skip(skipped).Take(ipp).Select(product => Describe(player, product))]);
    }

    /// <summary>What was bought waits in the present box, until the game saves that it was taken.</summary>
    public object Purchase(int id, int quantity, int currencyId)
    {
        int player = Player;
        var product = Sell(player, id, quantity, currencyId);
        if (product.Gives is not { } one) return new { inventories = Array.Empty<object>(), balances = Balances(player) };
        long present = GivePresent(player, one with { Count = checked(one.Count * quantity) }, product.Name, SkConst.INV_ID_VC_PURCHASED_ITEM, isForever: true);
        return new { inventories = ReadPresents("FROM inventories WHERE id = ?1", present), balances = Balances(player) };
    }

    /// <summary>For what the game has done already: it is paid and kept, or neither.</summary>
    public object PurchaseAndSave(int productId, int quantity, int currencyId, JsonObject data)
    {
        int player = Player;
        Sell(player, productId, quantity, currencyId);
        SaveSections(player, data);
        return new { balances = Balances(player) };
    }

    Product Sell(int player, int id, int quantity, int currency)
    {
        if (quantity < 1) throw new RefusedException("ILLEGAL_ARGUMENT");
        var product = Product.All.FirstOrDefault(product => product.Id == id);
        if (product == null || currency != SkConst.VIRTUAL_CURRENCY_MAIN || !IsOnSale(product)) throw new RefusedException("PURCHASE_DISABLED");
        if (product.BuyLimit > 0 && CountBought(player, id) + (long)quantity > product.BuyLimit) throw new RefusedException("EXCEEDED_PRODUCT_QUANTITY_LIMIT");
        Charge(player, currency, (long)product.Price * quantity);
        Data.Run("INSERT INTO purchases VALUES (?1, ?2, ?3) ON CONFLICT DO UPDATE SET quantity = quantity + excluded.quantity", player, id, quantity);
        return product;
    }

    /// <summary>What was earned goes first.</summary>
    void Charge(int player, int currency, long price)
    {
        if (Data.Run("UPDATE balances SET free = free - min(free, ?3), paid = paid - (?3 - min(free, ?3)) WHERE player = ?1 AND currency = ?2 AND free + paid >= ?3", player, currency, price) == 0)
            throw new RefusedException("PURCHASE_DISABLED");
    }

    object Describe(int player, Product product) => new
    {
        id = product.Id, name = product.Name, price = product.Price, description = $"{product.Label}", label = (int)product.Label, buy_limit = product.BuyLimit,
        bought_quantity = CountBought(player, product.Id), opened_at = SecondsOf(product.SaleAt(Today).Opens), closed_at = SecondsOf(product.SaleAt(Today).Closes),
    };

    int CountBought(int player, int product) => Data.Find<int>("SELECT quantity FROM purchases WHERE player = ?1 AND product = ?2", player, product);

    bool IsOnSale(Product product) => product.SaleAt(Today).Has(Now + Japan);

    static long SecondsOf(DateTime inJapan) => new DateTimeOffset(inJapan, Japan).ToUnixTimeSeconds();
}
