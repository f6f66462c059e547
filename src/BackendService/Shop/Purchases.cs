using System.Text.Json.Nodes;
using Quorlane.BackendService.Lotteries;
using Quorlane.Rules;

namespace Quorlane.BackendService.Shop;

/// <summary>Requests that list products and sell them. If a request is refused, the player has paid nothing.</summary>
sealed class Purchases : Area
{
    /// <summary>Returns the products that are on sale now.</summary>
    public object GetPaymentProduct(ProductCriteria criteria, int page, int ipp)
    {
        int player = Player;
        var offered = Product.All.Where(product =>
            (product.Currency, (int)product.Sort, product.Label) == (criteria.Currency, criteria.Type, criteria.Label) && IsOnSale(product)).ToList();
        int skipped = (int)Math.Min(Skipped(page, ipp), offered.Count);
        return Page("products", offered.Count, page, ipp, [.. offered.Skip(skipped).Take(ipp).Select(product => Describe(player, product))]);
    }

    /// <summary>Sells a product. The goods wait in the present box until the game saves that the player has taken them.</summary>
    public object Purchase(int id, int quantity, int currencyId)
    {
        int player = Player;
        var product = Sell(player, id, quantity, currencyId);
        List<Award> goods = product.Lots?.Draw(Data, player, quantity) ?? (product.Gives is { } one ? [one with { Count = checked(one.Count * quantity) }] : []);
        return new
        {
            inventories = Give(player, product, goods).SelectMany(present => ReadPresents("FROM inventories WHERE id = ?1", present)).ToArray(),
            balances = Balances(player),
        };
    }

    /// <summary>
    /// Sells something that the game has already handed over, and saves the player's data in the same transaction. So the player never pays without keeping
    /// the goods, or keeps them without paying.
    /// </summary>
    public object PurchaseAndSave(int productId, int quantity, int currencyId, JsonObject data)
    {
        int player = Player;
        var product = Sell(player, productId, quantity, currencyId);
        if (product.Lots != null) KeepDraw(player, product);
        SaveSections(player, data);
        return new { balances = Balances(player) };
    }

    /// <summary>
    /// Draws prizes without selling them. The game itself takes the price, or the player may repeat the draw and buys only the result that he likes.
    /// </summary>
    public object GetNormalLotItems(int productId, int quantity)
    {
        int player = Player;
        var product = Product.All.FirstOrDefault(product => product.Id == productId && product.Currency == SkConst.VIRTUAL_CURRENCY_RESTRUCTURE_POINT && IsOnSale(product));
        if (product?.Lots is not { } lots) throw new RefusedException("PURCHASE_DISABLED");
        if (quantity is < 1 or > Lots.MaxAtOnce) throw new RefusedException("ILLEGAL_ARGUMENT");
        var drawn = lots.Draw(Data, player, quantity);
        if (product.Label == SkConst.EPaymentLabel.REDRAW_GACHA)
            Data.Run("INSERT INTO draws_seen VALUES (?1, ?2, ?3) ON CONFLICT DO UPDATE SET drawn = excluded.drawn",
                player, product.Group, string.Join(' ', drawn.Select(one => one.What)));
        return new { items = drawn.Select(one => new { item_name = NameOf(one), item_value = (int)TypeOf(one), item_count = one.Count }).ToArray() };
    }

    /// <summary>
    /// Called when the player buys the result of the last free draw. The game has already handed over the prizes, so they are noted as presents that were
    /// received.
    /// </summary>
    void KeepDraw(int player, Product product)
    {
        string drawn = Data.Find<string?>("DELETE FROM draws_seen WHERE player = ?1 AND lottery = ?2 RETURNING drawn", player, product.Group)
            ?? throw new RefusedException("PURCHASE_DISABLED");
        ReceivePresents(player, Give(player, product, drawn.Split(' ').Select(who => new Award(RewardSort.Character, who))));
    }

    List<long> Give(int player, Product product, IEnumerable<Award> goods) =>
        [.. goods.Select(one => GivePresent(player, one, product.Name, SkConst.INV_ID_VC_PURCHASED_ITEM, isForever: true))];

    Product Sell(int player, int id, int quantity, int currency)
    {
        if (quantity < 1) throw new RefusedException("ILLEGAL_ARGUMENT");
        var product = Product.All.FirstOrDefault(product => product.Id == id);
        if (product == null || currency != product.Currency || currency == SkConst.VIRTUAL_CURRENCY_RESTRUCTURE_POINT || !IsOnSale(product))
            throw new RefusedException("PURCHASE_DISABLED");
        if (product.BuyLimit > 0 && CountBought(player, id) + (long)quantity > product.BuyLimit) throw new RefusedException("EXCEEDED_PRODUCT_QUANTITY_LIMIT");
        Charge(player, currency, (long)product.Price * quantity);
        Data.Run("INSERT INTO purchases VALUES (?1, ?2, ?3) ON CONFLICT DO UPDATE SET quantity = quantity + excluded.quantity", player, id, quantity);
        return product;
    }

    /// <summary>Takes the price from the player's balance. Currency that the player got for free is used first.</summary>
    void Charge(int player, int currency, long price)
    {
        if (Data.Run("UPDATE balances SET free = free - min(free, ?3), paid = paid - (?3 - min(free, ?3)) WHERE player = ?1 AND currency = ?2 AND free + paid >= ?3",
            player, currency, price) == 0)
            throw new RefusedException("PURCHASE_DISABLED");
    }

    object Describe(int player, Product product) => new
    {
        id = product.Id, name = product.Name, price = product.Price, description = product.Description, label = (int)product.Label, group_key = product.Group,
        item_set_name_for_api = product.Lots?.Drums.Select(drum => drum.Name).ToArray() ?? [], buy_limit = product.BuyLimit,
        bought_quantity = CountBought(player, product.Id), opened_at = SecondsOf(product.SaleAt(Today).Opens), closed_at = SecondsOf(product.SaleAt(Today).Closes),
    };

    int CountBought(int player, int product) => Data.Find<int>("SELECT quantity FROM purchases WHERE player = ?1 AND product = ?2", player, product);

    bool IsOnSale(Product product) => product.SaleAt(Today).Has(Now + Japan);

    static long SecondsOf(DateTime inJapan) => new DateTimeOffset(inJapan, Japan).ToUnixTimeSeconds();
}
