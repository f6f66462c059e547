/*
 * Follows presents from the moment the service gives them until they are received or grow too old.
 * Time drives most tests: they set Now, send a request, and look at what the box or the login
 * cards contain afterwards. Visit plays one day of a player, while Box, Ids and Jewels read the
 * state anew on each use. Presents are received through SavePlayerData, so a failed save must
 * leave them in the box.
 */
using System.Text.Json.Nodes;
using Quorlane.GameCore.Data;

namespace Quorlane.Tests;

/// <summary>Tests the present box, and how presents get into it.</summary>
public sealed class PresentTests : ServiceTest
{
    static readonly int[] box = SkConst.INV_ID_FOR_PRESENT;

    /// <summary>
    /// Returns at most 30 presents by default. Tests that count more of them have to pass a larger
    /// ipp.
    /// </summary>
    JsonArray Box(bool onlyUnreceived = true, int page = 1, int ipp = 30) => List(onlyUnreceived, page, ipp)["inventories"]!.AsArray();
    JsonNode List(bool onlyUnreceived, int page, int ipp) =>
        Ask("GetInventories", $$"""{"criteria":{"OnlyUnreceived":{{(onlyUnreceived ? "true" : "false")}},"Types":[{{string.Join(',', box)}}]},"page":{{page}},"ipp":{{ipp}} }""");
    /// <summary>
    /// Compares item_value as text: "101" selects jewels and "1" items.
    /// </summary>
    long[] Ids(string type) => [.. Box().Where(present => $"{present!["item_value"]}" == type).Select(present => (long)present!["id"]!)];
    /// <summary>
    /// A player without a row for this currency has no jewels, so a missing row counts as 0.
    /// </summary>
    long Jewels => (long?)Ask("GetRemainingForCurrencyIds", """{"ids":[101]}""")["balances"]!.AsArray().FirstOrDefault(row => (int)row!["id"]! == 101)?["free"] ?? 0;
    void Receive(params long[] ids) => Ask("SavePlayerData", $$$"""{"data":{"base":{}},"inventoryIds":[{{{string.Join(',', ids)}}}]}""");

    /// <summary>Lets the player visit the game. Returns which day this is on each login card, or "-" if the player has already been here today.</summary>
    string Visit()
    {
        var bonuses = Ask("GetLoginBonuses", """{"page":1,"ipp":10}""")["login_bonuses"]!.AsArray();
        string ids = string.Join(',', bonuses.Select(bonus => (int)bonus!["id"]!));
        var due = Ask("GetLoginBonusStatuses", $$"""{"ids":[{{ids}}]}""")["login_bonuses"]!.AsArray().Where(bonus => (bool)bonus!["can_receive_next"]!).ToList();
        if (due.Count == 0)
        {
            // When no card is due, counting a visit anyway must be refused.
            Assert.Equal("LOGIN_BONUS_ALREADY_RECEIVED", ErrorOf("IncrementLoginCount", """{"ids":[1]}"""));
            return "-";
        }
        // Joins the counts in the order of the cards. "3+2" is the third day on the first card and
        // the second on the festival card, and "5" means that only the first card was due.
        return string.Join('+', Ask("IncrementLoginCount", $$"""{"ids":[{{string.Join(',', due.Select(bonus => (int)bonus!["id"]!))}}]}""")["login_bonuses"]!.AsArray()
            .Select(bonus => $"{bonus!["count"]}"));
    }

    [Theory]
    [InlineData("2026-05-10 2026-05-10 2026-05-11 2026-05-13", "1 - 2 3")]
    // If the clock goes back by a day, the player gets no second bonus. If it was years ahead, the player does not have to wait for years.
    [InlineData("2026-05-10 2026-05-09 2026-05-10 2026-05-11", "1 - - 2")]
    [InlineData("2026-05-09 2031-05-10 2026-05-10 2026-05-11", "1 2 3 4")]
    // On festival days there is a second card. It begins again each year, and ends when it is full.
    [InlineData("2026-12-31 2027-01-01 2027-01-02 2027-01-03 2027-01-04 2028-01-02", "1+1 2+1 3+2 4+3 5 6+1")]
    [InlineData("2026-02-01 2026-02-02 2026-02-03", "1+1 2+2 3+3")]
    public void Each_day_counts_once(string days, string counts)
    {
        // 03:00 UTC is noon in Japan, so the date is the same in both places.
        DateTime[] noons = [.. days.Split(' ').Select(day => DateTime.SpecifyKind(DateTime.Parse(day), DateTimeKind.Utc).AddHours(3))];
        BeginOn(noons[0]);
        Assert.Equal(counts, string.Join(' ', noons.Select(noon =>
        {
            Now = noon;
            // The service starts anew for each visit, so the count must come from the file and not
            // from memory.
            Reopen();
            return Visit();
        })));
    }

    [Fact]
    public void A_full_card_stays_for_the_day_and_the_next_one_begins_alike()
    {
        // Returns the ten prizes as text, so that whole cards can be compared.
        string Card()
        {
            var prizes = Ask("GetLoginBonusRecord", """{"id":1,"page":1,"ipp":10,"allPrizes":true}""")["login_bonus_prizes"]!.AsArray();
            Assert.Equal(10, prizes.Count);
            return prizes.ToJsonString();
        }
        BeginOn(new(2026, 5, 8, 3, 0, 0, DateTimeKind.Utc));
        string first = Card();
        // The clock moves on after each round, so the loop ends on the eleventh day. Within the
        // loop the card stays the same, even after the tenth visit has filled it.
        for (int day = 1; day <= 10; day++, Now = Now.AddDays(1))
        {
            Assert.Equal($"{day}", Visit());
            Assert.Equal(first, Card());
        }
        Assert.NotEqual(first, Card());
        Assert.Equal("1", Visit());
        // Ten presents come from the full card and one from the first day of the next.
        Assert.Equal(11, Box().Count(present => (int)present!["type"]! == SkConst.INV_ID_LOGIN_BONUS));
    }

    [Fact]
    public void A_present_is_received_once_and_with_the_save()
    {
        var jewels = Ids("101");
        var items = Ids("1");
        Assert.NotEmpty(jewels);
        // Both presents still wait, so this request succeeds. The same request fails further down,
        // once one of them has been received.
        Ask("GetInventoryRecords", $$"""{"ids":[{{jewels[0]}},{{items[0]}}]}""");
        // Makes the save fail halfway. Afterwards the balance must still be 0 and the jewels must
        // still wait. The hook is removed again before the next save, which would otherwise fail
        // too.
        Service.TestHook = place => { if (place == "within") throw new InvalidOperationException("The light went out."); };
        ErrorOf("SavePlayerData", $$$"""{"data":{"base":{}},"inventoryIds":[{{{jewels[0]}}}]}""");
        Service.TestHook = null;
        Assert.Equal(0, Jewels);
        Assert.Equal(jewels, Ids("101"));
        Receive(jewels[0], items[0]);
        long paid = Jewels;
        Assert.True(paid > 0);
        // Presents that were already received and the unknown number 5555 are passed over without
        // an error. The player is not paid again, neither here nor by the other request below.
        Receive(jewels[0], items[0], 5555);
        Ask("ReceiveVirtualCurrencyFromInventory", $$"""{"ids":[{{jewels[0]}}]}""");
        Reopen();
        Assert.Equal(paid, Jewels);
        // items[1] still waits, but one received present in the list is enough to refuse the whole
        // request.
        Assert.Equal("INVENTORY_NOT_FOUND", ErrorOf("GetInventoryRecords", $$"""{"ids":[{{items[1]}},{{items[0]}}]}"""));
        Assert.DoesNotContain(items[0], Ids("1"));
        Assert.Contains(Box(onlyUnreceived: false), present => (long)present!["id"]! == items[0] && (long)present["received_at"]! > 0);
    }

    [Fact]
    public void Presents_come_page_by_page_and_grow_too_old()
    {
        int count = Box().Count;
        Assert.Equal((2, 0, 2), ((int)List(true, 1, 2)["next_page"]!, (int)List(true, 1, 2)["previous_page"]!, List(true, 1, 2)["inventories"]!.AsArray().Count));
        // Reads as many pages of one present as there are presents. The number of different ids
        // matches only if none is repeated or skipped.
        Assert.Equal(count, Enumerable.Range(1, count).SelectMany(page => Box(page: page, ipp: 1)).Select(present => (long)present!["id"]!).Distinct().Count());
        long old = Ids("1")[0];
        // After 61 days the present is gone from the list and can no longer be asked for by its
        // number.
        Now = Now.AddDays(61);
        Assert.DoesNotContain(old, Ids("1"));
        Assert.Equal("INVENTORY_NOT_FOUND", ErrorOf("GetInventoryRecords", $$"""{"ids":[{{old}}]}"""));
    }

    [Fact]
    public void The_school_gives_at_fitting_moments_and_not_again()
    {
        Now = new(2026, 5, 8, 3, 0, 0, DateTimeKind.Utc);
        // Counts the presents that an action adds. Received ones are included, so receiving does
        // not change the result. Without an action it shows that merely asking again gives nothing
        // new.
        int New(Action? happens = null)
        {
            int before = Box(onlyUnreceived: false, ipp: 500).Count;
            happens?.Invoke();
            return Box(onlyUnreceived: false, ipp: 500).Count - before;
        }
        Assert.Equal(0, New());
        Assert.Equal(2, New(() => Ask("SavePlayerData", """{"data":{"public_data":{"home_level":12}},"inventoryIds":[]}""")));
        foreach (int year in (int[])[2027, 2028])
        {
            // The new date alone is enough: the next request for the box brings the present of
            // that day.
            Assert.Equal(1, New(() => Now = new(year, 1, 2, 3, 0, 0, DateTimeKind.Utc)));
            Assert.Equal(0, New());
        }
    }

    /// <summary>
    /// Characters that raise the level of others come only from the tenth visit or level 10 on. New players should play the first week without such
    /// help.
    /// </summary>
    [Fact]
    public void No_present_lifts_a_newcomer() => Assert.All(new Sheet("server/gifts").Lines.Where(gift => gift.Cells[2].StartsWith("character practice")),
        gift => Assert.Matches(@"^(visits|level) \d\d", gift.Cells.ElementAtOrDefault(5) ?? ""));

    [Fact]
    public void All_that_is_given_exists()
    {
        Now = new(2026, 1, 1, 3, 0, 0, DateTimeKind.Utc);
        // Level 99 brings in the presents that depend on a level, so that they are checked as
        // well.
        Ask("SavePlayerData", """{"data":{"public_data":{"home_level":99}},"inventoryIds":[]}""");
        for (int day = 0; day < 366; day++, Now = Now.AddDays(1))
        {
            Visit();
            // The result is not needed. The request gives the service the occasion to add the
            // presents of this day.
            Box();
        }
        var given = Box(onlyUnreceived: false, ipp: 2000);
        // Without this bound, the check below would also pass on an empty or nearly empty box.
        Assert.True(given.Count > 450, $"Only {given.Count} presents in a year.");
        Assert.All(given, present =>
        {
            // The name starts with the index, followed by two underscores: "12__x" gives 12.
            uint index = uint.Parse($"{present!["item_name"]}".Split("__")[0]);
            // Kind 1 must exist among the items and kind 2 among the creatures. Anything else has
            // to be the main currency.
            Assert.True((int)present["item_value"]! switch
            {
                1 => MasterTables.Shared.Of<Records.dg.item.DataInfo>().CodeOf(index) != null,
                2 => MasterTables.Shared.Of<Records.dg.creature.DataInfo>().CodeOf(index) != null,
                _ => index == SkConst.VIRTUAL_CURRENCY_MAIN,
            }, present.ToJsonString());
        });
    }
}
