/*
 * Checks lotteries by sending requests to the service, then reading the present box and the
 * balances back. Ask returns the reply of a request that should succeed, and ErrorOf the code of
 * one that should fail. Players get currency 101 from Earn, which writes to the database while the
 * service is closed, or from a claimed achievement, and currency 301 from an achievement alone.
 * Steps within a test build on each other, because balances, presents and the state of a box carry
 * over from one request to the next.
 */
using System.Text.Json.Nodes;
using Quorlane.BackendService;
using Quorlane.BackendService.Lotteries;
using Quorlane.BackendService.Shop;

namespace Quorlane.Tests;

/// <summary>Tests lotteries in the service. Players draw with the odds that the game shows them, and pay for and receive each draw exactly once.</summary>
public sealed class LotteryTests : ServiceTest
{
    const int Stars = 201, TenStars = 210, Helpers = 101, Welcome = 310, WelcomeSeen = 330, Market = 2101;

    /// <summary>
    /// Single throws if the reply has no row for the currency, so the service has to list a balance
    /// of zero too.
    /// </summary>
    int Total(int currency) =>
        (int)Ask("GetRemainingForCurrencyIds", $$"""{"ids":[{{currency}}]}""")["balances"]!.AsArray().Single(balance => (int)balance!["id"]! == currency)!["total"]!;
    /// <summary>
    /// A present that still waits has 0 in received_at. Each read sends a new request, so the
    /// number is current.
    /// </summary>
    int Received => Presents.Count(present => (long)present!["received_at"]! > 0);
    JsonArray Presents => Ask("GetInventories", """{"page":1,"ipp":1000,"criteria":{"OnlyUnreceived":false,"Types":[108]}}""")["inventories"]!.AsArray();

    static string PurchaseRequest(int product, int quantity, int currency) => $$"""{"id":{{product}},"quantity":{{quantity}},"currencyId":{{currency}}}""";
    /// <summary>
    /// The spaces between the last braces are needed: three closing braces in a row would not
    /// compile as text in a string with three dollar signs.
    /// </summary>
    static string KeepRequest(int product) => $$$"""{"productId":{{{product}}},"quantity":1,"currencyId":101,"data":{"base":{"a":1} } }""";

    void Claim(string key) => Ask("ClaimAchievementPrizesAndSave", $$$"""{"keys":["{{{key}}}"],"asReceived":true,"data":{} }""");

    /// <summary>
    /// Adds a balance row for each player directly in the file. The service is closed before and
    /// opened again after, so the following requests meet the new balance.
    /// </summary>
    void Earn(int jewels)
    {
        Service.Dispose();
        using (var data = new Database(File)) data.Run("INSERT INTO balances SELECT id, 101, ?1, 0 FROM players", jewels);
        Reopen();
    }

    [Fact]
    public void What_is_told_is_what_is_drawn_with()
    {
        // Several products can share a drum, so each name is checked once. The count below matters
        // because Assert.All also passes on an empty list.
        var drums = Product.All.SelectMany(product => product.Lots?.Drums ?? []).DistinctBy(drum => drum.Name).ToList();
        Assert.True(drums.Count > 10);
        Assert.All(drums, drum =>
        {
            Assert.Equal(Drum.Size, drum.Lots.Sum(lot => lot.Count));
            Assert.All(drum.Lots, lot => Assert.True(lot.Count > 0));
            var told = Ask("GetItemSetRecord", $$"""{"itemSetName":"{{drum.Name}}","itemProbabilityDisplayDigit":2,"groupKeyProbabilityDisplayDigit":2}""");
            // Compares in order, lot by lot. A count is in hundredths of a percent, so 300 must be
            // told as 3 %.
            Assert.Equal(drum.Lots.Select(lot => lot.Count / 100m), told["items"]!.AsArray().Select(item => Percent(item!["probability"]!)));
            Assert.Equal(100, told["probability_per_group_key"]!.AsObject().Sum(group => Percent(group.Value!)));
        });
        var sure = drums.Single(drum => drum.Name == "2_fixed");
        // In this drum the lots of rarity 5 make up 300, which is 3 %, and nothing is below rarity
        // 4.
        Assert.Equal((300, 4), (sure.Lots.Where(lot => lot.Rarity == 5).Sum(lot => lot.Count), sure.Lots.Min(lot => lot.Rarity)));

        // The invariant culture reads the point as a decimal point on any machine, and decimal
        // keeps the sums exact.
        static decimal Percent(JsonNode text) => decimal.Parse(((string)text!).TrimEnd('%'), System.Globalization.CultureInfo.InvariantCulture);
    }

    /// <summary>
    /// The last three values of a row are the expected error, the number of presents, and what is
    /// left of 500. One draw of Stars costs 50 and leaves 450. One TenStars costs all 500 and
    /// brings ten presents, so two are refused, and the 500 stay untouched.
    /// </summary>
    [Theory]
    [InlineData(Stars, 1, 101, "", 1, 450)]
    [InlineData(TenStars, 1, 101, "", 10, 0)]
    [InlineData(TenStars, 2, 101, "PURCHASE_DISABLED", 0, 500)]
    [InlineData(Stars, 1, 201, "PURCHASE_DISABLED", 0, 500)]
    [InlineData(Helpers, 1, 201, "PURCHASE_DISABLED", 0, 500)]
    [InlineData(WelcomeSeen, 1, 201, "PURCHASE_DISABLED", 0, 500)]
    [InlineData(Market, 1, 301, "PURCHASE_DISABLED", 0, 500)]
    public void A_draw_waits_in_the_present_box_or_costs_nothing(int product, int quantity, int currency, string error, int drawn, int left)
    {
        Earn(500);
        if (error == "") Assert.Equal(drawn, Ask("Purchase", PurchaseRequest(product, quantity, currency))["inventories"]!.AsArray().Count);
        else Assert.Equal(error, ErrorOf("Purchase", PurchaseRequest(product, quantity, currency)));
        // Runs after success and refusal alike. Received stays 0 even after a purchase, because
        // Purchase leaves the goods waiting in the box.
        Assert.Equal((drawn, 0, left), (Presents.Count, Received, Total(101)));
    }

    [Fact]
    public void What_was_seen_and_liked_is_had_once()
    {
        Claim("tutorial_vestrel");
        Assert.Equal("ACHIEVEMENT_PRIZE_ALREADY_RECEIVED", ErrorOf("ClaimAchievementPrizesAndSave", """{"keys":["tutorial_vestrel"],"asReceived":true,"data":{} }"""));
        // The player has the 500 that this product costs, but has not looked at a draw yet, so
        // there is nothing to buy.
        Assert.Equal("PURCHASE_DISABLED", ErrorOf("PurchaseAndSave", KeepRequest(Welcome)));
        var seen = new JsonArray();
        // Each look replaces the one before, so seen ends up with the third. Looking is free: the
        // balance is still 500 and the box empty.
        for (int i = 0; i < 3; i++) seen = Ask("GetNormalLotItems", $$"""{"productId":{{WelcomeSeen}},"quantity":1}""")["items"]!.AsArray();
        Assert.Equal((500, 10, 0), (Total(101), seen.Count, Presents.Count));
        // Unlike Purchase, this request marks all ten presents as received at once.
        Ask("PurchaseAndSave", KeepRequest(Welcome));
        Assert.Equal((0, 10, 10), (Total(101), Presents.Count, Received));
        // Both lists are sorted because their order may differ. Duplicates stay in, so the number
        // of each item must match too.
        Assert.Equal(seen.Select(one => (string)one!["item_name"]!).Order(), Presents.Select(one => (string)one!["item_name"]!).Order());
        Service.Dispose();
        // With 1000 the player could pay again, so the refusal below comes from the limit of the
        // product and not from the price.
        using (var data = new Database(File)) data.Run("UPDATE balances SET free = 1000");
        Reopen();
        Assert.Equal("EXCEEDED_PRODUCT_QUANTITY_LIMIT", ErrorOf("PurchaseAndSave", KeepRequest(Welcome)));
        // The balance would cover this product as well. It is sold through Purchase, but not
        // through PurchaseAndSave.
        Assert.Equal("PURCHASE_DISABLED", ErrorOf("PurchaseAndSave", KeepRequest(TenStars)));
    }

    [Fact]
    public void A_box_gives_each_of_its_lots_once()
    {
        JsonNode Box() => Ask("GetLotBoxForPlayer", $$"""{"boxId":{{Market}}}""")["player_box"]!;
        int Left() => Box()["player_box_segments"]!.AsArray().Sum(segment => (int)segment!["rest_count"]!);

        Claim("event_point_market_1");
        // The box is still full, and a full box cannot be exchanged for the next one.
        Assert.Equal("ILLEGAL_ARGUMENT", ErrorOf("UpgradeLotBoxForPlayer", $$"""{"id":{{Market}}}"""));
        for (int round = 1; round <= 3; round++)
        {
            var master = Ask("GetLotBoxMaster", $$"""{"boxId":{{Market}},"round":{{round}}}""")["box_master"]!;
            int full = master["box_segments"]!.AsArray().Sum(segment => (int)segment!["norm"]!);
            // A box that has just been opened must hold as many lots as the master lists for its
            // round.
            Assert.Equal((round, full), ((int)Box()["round"]!, Left()));
            // Draws tens until fewer than ten lots are left. Asking for one more than the rest
            // must then fail and take nothing.
            for (; Left() >= 10;) Ask("Purchase", PurchaseRequest(Market, 10, 301));
            // The third box is the last one. It becomes empty together with the player's points, so a further draw fails for another reason.
            Assert.Equal(round < 3 ? "EXCEEDED_PRODUCT_QUANTITY_LIMIT" : "PURCHASE_DISABLED", ErrorOf("Purchase", PurchaseRequest(Market, Left() + 1, 301)));
            // If the size of the box is a multiple of ten, nothing is left here, and a request for
            // zero draws is avoided.
            if (Left() > 0) Ask("Purchase", PurchaseRequest(Market, Left(), 301));
            if (round < 3) Ask("UpgradeLotBoxForPlayer", $$"""{"id":{{Market}}}""");
        }
        // The third box is empty now, yet no fourth one follows.
        Assert.Equal("ILLEGAL_ARGUMENT", ErrorOf("UpgradeLotBoxForPlayer", $$"""{"id":{{Market}}}"""));
        // The achievement gives 200 points and a draw costs one, so the three boxes together hold
        // exactly 200 lots.
        Assert.Equal((200, 0, 0), (Presents.Count, Received, Total(301)));
    }

    [Fact]
    public void Draws_of_an_event_that_is_over_are_no_draws_of_the_next()
    {
        Claim("event_point_market_1");
        Ask("Purchase", PurchaseRequest(Market, 10, 301));
        Assert.Equal(190, Total(301));
        Service.Dispose();
        // Rename the achievement, as if the points came from the previous event.
        using (var data = new Database(File)) data.Run("UPDATE achievements SET key = 'event_point_market_0'");
        Reopen();
        // The 190 points that were left belong to the other key now and no longer count. The new
        // claim must then give the full 200. A result of 190 would mean that the ten old draws
        // were still subtracted.
        Assert.Equal(0, Total(301));
        Claim("event_point_market_1");
        Assert.Equal(200, Total(301));
    }

    /// <summary>Checks which lotteries are on offer on a day. They are given by their numbers.</summary>
    [Theory]
    [InlineData("2026-12-24", "2 3 14 36")]
    [InlineData("2031-04-01", "2 3 11 31")]
    [InlineData("2090-08-20", "2 3 12 34")]
    public void Lotteries_come_and_go_with_the_weeks(string day, string lotteries)
    {
        // Parse returns a time without a kind, so it is marked as UTC before it becomes the clock
        // of the service.
        Now = DateTime.SpecifyKind(DateTime.Parse(day, System.Globalization.CultureInfo.InvariantCulture), DateTimeKind.Utc);
        var products = Ask("GetPaymentProduct", """{"criteria":{"Label":3,"Currency":101,"Type":2},"page":1,"ipp":30}""")["products"]!.AsArray();
        // Products of one lottery share a group_key, so each number is taken once. They are sorted
        // as numbers, which puts 3 before 14.
        Assert.Equal(lotteries, string.Join(' ', products.Select(product => (int)product!["group_key"]!).Distinct().Order()));
    }
}
