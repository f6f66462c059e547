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
        var products = Product.All.Where(product => Matches(product, criteria) && IsOnSale(product)).ToList();
        int skippedProducts = (int)Math.Min(OffsetOf(page, ipp), products.Count);
        return Page("products", products.Count, page, ipp, [.. products.Skip(skippedProducts).Take(ipp).Select(product => Describe(player, product))]);
    }

    static bool Matches(Product product, ProductCriteria criteria) =>
        product.Currency == criteria.Currency && (int)product.Sort == criteria.Type && product.Label == criteria.Label;

    /// <summary>Sells a product. The goods wait in the present box until the client saves that the player has taken them.</summary>
    public object Purchase(int id, int quantity, int currencyId)
    {
        int player = Player;
        var product = Sell(player, id, quantity, currencyId);
        var goods = product.Lots?.Draw(Data, player, quantity) ?? GoodsOf(product, quantity);
        var presents = Give(player, product, goods);
        return new
        {
            inventories = presents.SelectMany(present => ReadPresents("FROM inventories WHERE id = ?1", present)).ToArray(),
            balances = Balances(player),
        };
    }

    /// <summary>Returns the goods of a product that is not a lottery.</summary>
    static List<Award> GoodsOf(Product product, int quantity) =>
        product.Gives == null ? [] : [product.Gives with { Count = checked(product.Gives.Count * quantity) }];

    /// <summary>Sells a product and saves its goods in one transaction, so that the player always gets what he pays for.</summary>
    public object PurchaseAndSave(int productId, int quantity, int currencyId, JsonObject data)
    {
        int player = Player;
        var product = Sell(player, productId, quantity, currencyId);
        if (product.Lots != null) KeepDraw(player, product);
        SaveSections(player, data);
        return new { balances = Balances(player) };
    }

    /// <summary>Draws prizes from a lottery without taking a price.</summary>
    public object GetNormalLotItems(int productId, int quantity)
    {
        int player = Player;
        // The game core takes the price of products in this currency, so this service must not charge for them.
        const int CurrencyOfGameCore = SkConst.VIRTUAL_CURRENCY_RESTRUCTURE_POINT;
        var product = Product.All.FirstOrDefault(product => product.Id == productId && product.Currency == CurrencyOfGameCore && IsOnSale(product));
        if (product?.Lots == null) throw new RefusedException("PURCHASE_DISABLED");
        if (quantity is < 1 or > Lots.MaxAtOnce) throw new RefusedException("ILLEGAL_ARGUMENT");
        var prizes = product.Lots.Draw(Data, player, quantity);
        // In this kind of lottery, draws are free, and the player pays to keep the last result. So remember it.
        if (product.Label == SkConst.EPaymentLabel.REDRAW_GACHA) RememberDraw(player, product, prizes);
        // Despite its name, "item_value" is the type of the prize, such as an item or a character.
        return new { items = prizes.Select(prize => new { item_name = NameOf(prize), item_value = (int)TypeOf(prize), item_count = prize.Count }).ToArray() };
    }

    /// <summary>Remembers the result of a free draw, because the player may pay to keep it. Each new draw replaces the one before.</summary>
    void RememberDraw(int player, Product product, List<Award> prizes)
    {
        string characters = string.Join(' ', prizes.Select(prize => prize.What));
        Data.Run("INSERT INTO draws_seen VALUES (?1, ?2, ?3) ON CONFLICT DO UPDATE SET drawn = excluded.drawn", player, product.Group, characters);
    }

    /// <summary>Lets the player keep the characters of his last draw. In this kind of lottery, draws are free, but he pays to keep a result.</summary>
    void KeepDraw(int player, Product product)
    {
        string characters = Data.Find<string?>("DELETE FROM draws_seen WHERE player = ?1 AND lottery = ?2 RETURNING drawn", player, product.Group)
            ?? throw new RefusedException("PURCHASE_DISABLED");
        // Record the characters as presents that the player has already received, because the client gives them to him immediately.
        var presents = Give(player, product, characters.Split(' ').Select(character => new Award(RewardSort.Character, character)));
        ReceivePresents(player, presents);
    }

    /// <summary>Puts goods into the present box.</summary>
    /// <returns>The IDs of the presents.</returns>
    List<long> Give(int player, Product product, IEnumerable<Award> goods) =>
        [.. goods.Select(gift => GivePresent(player, gift, product.Name, SkConst.INV_ID_VC_PURCHASED_ITEM, isForever: true))];

    /// <summary>Takes the price of a product from the player, and counts the purchase.</summary>
    Product Sell(int player, int id, int quantity, int currency)
    {
        if (quantity < 1) throw new RefusedException("ILLEGAL_ARGUMENT");
        var product = Product.All.FirstOrDefault(product => product.Id == id);
        if (product == null || currency != product.Currency || !IsOnSale(product)) throw new RefusedException("PURCHASE_DISABLED");
        // The game core itself takes prices in restructure points, so this service does not sell products that cost such points.
        bool isPaidInGameCore = currency == SkConst.VIRTUAL_CURRENCY_RESTRUCTURE_POINT;
        if (isPaidInGameCore) throw new RefusedException("PURCHASE_DISABLED");
        bool isOverLimit = product.BuyLimit > 0 && CountBought(player, id) + (long)quantity > product.BuyLimit;
        if (isOverLimit) throw new RefusedException("EXCEEDED_PRODUCT_QUANTITY_LIMIT");
        Charge(player, currency, (long)product.Price * quantity);
        Data.Run("INSERT INTO purchases VALUES (?1, ?2, ?3) ON CONFLICT DO UPDATE SET quantity = quantity + excluded.quantity", player, id, quantity);
        return product;
    }

    /// <summary>Takes the price from the player's balance. Currency that the player got for free is used first.</summary>
    void Charge(int player, int currency, long price)
    {
        int changedRows = Data.Run(
            "UPDATE balances SET free = free - min(free, ?3), paid = paid - (?3 - min(free, ?3)) WHERE player = ?1 AND currency = ?2 AND free + paid >= ?3",
            player, currency, price);
        bool hasPaid = changedRows > 0;
        if (!hasPaid) throw new RefusedException("PURCHASE_DISABLED");
    }

    object Describe(int player, Product product) => new
    {
        id = product.Id, name = product.Name, price = product.Price, description = product.Description, label = (int)product.Label, group_key = product.Group,
        item_set_name_for_api = product.Lots?.Drums.Select(drum => drum.Name).ToArray() ?? [], buy_limit = product.BuyLimit,
        bought_quantity = CountBought(player, product.Id),
        opened_at = SecondsOf(product.SaleAt(Today).Opens), closed_at = SecondsOf(product.SaleAt(Today).Closes),
    };

    int CountBought(int player, int product) => Data.Find<int>("SELECT quantity FROM purchases WHERE player = ?1 AND product = ?2", player, product);

    bool IsOnSale(Product product) => product.SaleAt(Today).Has(Now + Japan);

    static long SecondsOf(DateTime inJapan) => new DateTimeOffset(inJapan, Japan).ToUnixTimeSeconds();
}
