/*
 * Buys products through the two purchase requests and compares balance, saved data and presents
 * before and after. PurchaseAndSave stores player data together with the payment, while Purchase
 * puts the goods into the present box. Each test first calls Earn, which writes the balance into
 * the database while the service is closed.
 */
using System.Text.Json.Nodes;
using Quorlane.BackendService;

namespace Quorlane.Tests;

/// <summary>Tests purchases in the service. Either the player pays and gets the goods, or neither happens.</summary>
public sealed class PurchaseTests : ServiceTest
{
    const int Stamina = 1001, Friends = 1004, Things = 1008;

    long Jewels => (long?)Ask("GetRemainingForCurrencyIds", """{"ids":[101]}""")["balances"]!.AsArray().FirstOrDefault()?["total"] ?? 0;
    /// <summary>
    /// The whole section as text, so comparing two reads shows whether a save took place.
    /// </summary>
    string Section => Ask("LoadPlayerData", """{"names":["base"]}""")["player"]!.ToJsonString();

    void Earn(int jewels)
    {
        Service.Dispose();
        using (var data = new Database(File)) data.Run("INSERT INTO balances SELECT id, 101, ?1, 0 FROM players", jewels);
        Reopen();
    }

    /// <summary>
    /// Returns null if nothing with this label is on offer, and throws if there is more than one
    /// product.
    /// </summary>
    JsonNode? Find(SkConst.EPaymentLabel label) =>
        Ask("GetPaymentProduct", $$"""{"criteria":{"Label":{{(int)label}},"Currency":101,"Type":0},"page":1,"ipp":30}""")["products"]!.AsArray().SingleOrDefault();

    /// <summary>
    /// Stamina costs 50, so 99 is one short of two. The price of int.MaxValue pieces is beyond the
    /// range of an int and must still count as too high. Eleven Friends would cost 550 of 1000, so
    /// there the limit refuses and not the price.
    /// </summary>
    [Theory]
    [InlineData(100, Stamina, 2, 101, "", 0)]
    [InlineData(99, Stamina, 2, 101, "PURCHASE_DISABLED", 99)]
    [InlineData(100, Stamina, 1, 301, "PURCHASE_DISABLED", 100)]
    [InlineData(100, Stamina, 0, 101, "ILLEGAL_ARGUMENT", 100)]
    [InlineData(100, Stamina, int.MaxValue, 101, "PURCHASE_DISABLED", 100)]
    [InlineData(100, 5, 1, 101, "PURCHASE_DISABLED", 100)]
    [InlineData(1000, Friends, 10, 101, "", 500)]
    [InlineData(1000, Friends, 11, 101, "EXCEEDED_PRODUCT_QUANTITY_LIMIT", 1000)]
    public void What_is_refused_costs_nothing_and_saves_nothing(int jewels, int product, int quantity, int currency, string error, int left)
    {
        Earn(jewels);
        string before = Section, arguments = $$$"""{"productId":{{{product}}},"quantity":{{{quantity}}},"currencyId":{{{currency}}},"data":{"base":{"a":1} } }""";
        if (error == "") Assert.Equal(left, (long)Ask("PurchaseAndSave", arguments)["balances"]![0]!["total"]!);
        else Assert.Equal(error, ErrorOf("PurchaseAndSave", arguments));
        // The section must be unchanged exactly when an error was expected. A successful purchase
        // has to change it.
        Assert.Equal((left, error != ""), (Jewels, before == Section));
    }

    [Fact]
    public void Things_wait_in_the_present_box()
    {
        Earn(100);
        string arguments = $$"""{"id":{{Things}},"quantity":2,"currencyId":101}""";
        // Two units arrive as one present of 6 pieces and cost 80, which leaves 20. The same
        // purchase then fails for lack of jewels, and bought_quantity stays at 2.
        var present = Ask("Purchase", arguments)["inventories"]![0]!;
        Assert.Equal((6, 108, 0, 20), ((int)present["item_count"]!, (int)present["type"]!, (int)present["received_at"]!, (int)Jewels));
        Assert.Equal("PURCHASE_DISABLED", ErrorOf("Purchase", arguments));
        var product = Find(SkConst.EPaymentLabel.STONE_ITEM)!;
        Assert.Equal((2, 20, "STONE_ITEM"), ((int)product["bought_quantity"]!, (int)product["buy_limit"]!, (string)product["description"]!));
        Assert.True((long)product["opened_at"]! < (long)product["closed_at"]!);
        Assert.Null(Find(SkConst.EPaymentLabel.CONTINUE));
    }
}
