/*
 * Sets the clock of the service, asks for master tables and compares them with what that day
 * should bring. The tests cover a season that returns each year, shop goods that must agree with
 * another table, and the revision number that changes with the date. The clock has to be set
 * before the request, because the reply depends on it.
 */
using System.Globalization;
using System.Text.Json.Nodes;
using Quorlane.GameCore.Data;

namespace Quorlane.Tests;

/// <summary>Tests the tables that the service sends to the client.</summary>
public sealed class MastersTests : ServiceTest
{
    /// <summary>
    /// Every read asks again, and Single fails if the row is missing or appears twice.
    /// </summary>
    JsonNode Winter => Ask("GetMasters", """{"names":["home_banner"]}""")["master"]!["home_banner"]!["data"]!.AsArray().Single(row => (string)row!["id"]! == "14")!;

    /// <summary>
    /// The service gives the season that has not ended yet. 5 January 2027 still belongs to the
    /// winter that opened in December 2026, while 5 June 2027 already gets the next one. That one
    /// closes on 29 February, as 2028 is a leap year.
    /// </summary>
    [Theory]
    [InlineData(2026, 12, 23, "2026-12-01 00:00:00", "2027-02-28 23:59:59")]
    [InlineData(2027, 1, 5, "2026-12-01 00:00:00", "2027-02-28 23:59:59")]
    [InlineData(2027, 6, 5, "2027-12-01 00:00:00", "2028-02-29 23:59:59")]
    [InlineData(2028, 2, 29, "2027-12-01 00:00:00", "2028-02-29 23:59:59")]
    public void Seasons_come_again_each_year(int year, int month, int day, string opens, string closes)
    {
        Now = new(year, month, day, 3, 0, 0, DateTimeKind.Utc);
        Assert.Equal((opens, closes), ((string)Winter["opened_at"]!, (string)Winter["closed_at"]!));
    }

    /// <summary>The shop may sell the posters of a wanted person only while the school looks for this person. At other times they would be useless.</summary>
    [Theory, InlineData(1), InlineData(4), InlineData(7), InlineData(10)]
    public void Posters_are_on_sale_as_long_as_somebody_is_wanted(int month)
    {
        Now = new(2027, month, 15, 3, 0, 0, DateTimeKind.Utc);
        string[] labels = [.. Ask("GetMasters", """{"names":["shop_daily"]}""")["master"]!["shop_daily"]!["data"]!.AsArray()
            .Where(good => DateOf(good!["opened_at"]) <= Now && Now <= DateOf(good["closed_at"])).Select(good => (string)good!["label"]!)];
        // Works in both directions: a poster that is missing while its person is wanted fails, and
        // so does one on sale at another time.
        Assert.All(MasterTables.Shared.Rows<xd.WantedPerson.DataInfo>(), person =>
            Assert.Equal(new Period(person.startDate, person.endDate).Includes(ABS_UTIL.GetQelDateTime(2027, month, 15)), labels.Contains($"{person.itemIndex}")));

        static DateTime DateOf(JsonNode? date) => DateTime.Parse((string)date!, CultureInfo.InvariantCulture);
    }

    [Fact]
    public void A_new_day_in_Japan_is_a_new_revision()
    {
        int Revision() => (int)Ask("GetMasters", """{"names":[]}""")[SkConst.BRENNIK_CURRENT_MASTER_REVISION]!;
        int first = Revision();
        Now = Now.AddHours(11.9);
        Assert.Equal(first, Revision());
        // Together 12.1 hours have passed, and midnight in Japan lies in the last 0.2 of them. The
        // test therefore relies on a clock that starts around noon there.
        Now = Now.AddHours(0.2);
        Assert.Equal(first + 1, Revision());
        Assert.Equal("ILLEGAL_ARGUMENT", ErrorOf("GetMasters", """{"names":["../items"]}"""));
    }
}
