/*
 * Exchanges posters for wanted persons and checks the rising price, the return of seasonal offers
 * and the refusals. Offers first updates the states of the persons and then lists them, and Take
 * relies on these states, so a test calls Offers before its first exchange. The clock is moved by
 * BeginDay, and one test compares two data tables without playing at all.
 */
using Quorlane.Client.Features.Missions;
using Quorlane.GameCore.Data;
using Quorlane.GameCore.Missions;
using static Quorlane.Records.Const;
using GameData = Quorlane.Client.GameData;

namespace Quorlane.Tests;

public sealed class WantedPersonTests : DaysTest
{
    const string Poster = "POSTER_PIKO";

    static xd.WantedPerson.Index Id(string code) => (xd.WantedPerson.Index)MasterTables.Shared.Key<xd.WantedPerson.Index>(code);

    /// <summary>Returns the offers of the shop. Each has its code, and how often the player has already taken it.</summary>
    static string Offers()
    {
        Data.UpdateWantedPersonState(GameData.GetNow());
        var states = Data.ReadWantedPersonState(GameData.GetNow()).ToDictionary(state => state.index);
        // The lookup by index throws if an offered person has no state, so the update above has to
        // come first.
        return string.Join(' ', Data.ReadWantedPersons().Select(person => $"{WantedExchange.CodeOf(person)}:{states[person.index].count}"));
    }

    /// <summary>
    /// A person out of season comes back as a result code, while the refusals in the last test
    /// arrive as exceptions.
    /// </summary>
    static ResultCode Take(string code) => Data.ExecuteWantedPersonState(Id(code), GameData.GetNow());

    [Fact]
    public void Each_exchange_costs_more_up_to_a_limit()
    {
        Offers();
        int friends = Player.Characters.Count;
        Player.Purse.Materials[Poster] = 100;
        string left = "";
        // The prices are 1, 2, 3, 4, 5, 5 and 5, together 25, so 75 of 100 posters remain. The
        // restart in each round proves that the step of the price is kept in the saved game.
        for (int i = 0; i < 7; i++)
        {
            Assert.Equal(ResultCode.NoError, Take("WANTED_PIKO"));
            left += $"{Player.Purse.Materials[Poster]} ";
            Restart();
        }
        Assert.Equal(("99 97 94 90 85 80 75 ", friends + 7), (left, Player.Characters.Count));
        Assert.Contains("WANTED_PIKO:7", Offers());
    }

    /// <summary>Some persons are wanted only in winter. When the next winter begins, their price must start at its first step again.</summary>
    /// <param name="looksIn">Whether the player opens the shop between the two seasons.</param>
    [Theory, InlineData(true), InlineData(false)]
    public void Offers_come_again_with_their_season_at_the_first_price(bool looksIn)
    {
        Player.Purse.Materials["POSTER_IGNI"] = 100;
        Assert.Contains("WANTED_IGNI:0", Offers());
        var season = Data.ReadWantedPersonDataInfo(Id("WANTED_IGNI"));
        // The test begins in January 2027, so the current winter already started in December of
        // the year before and ends in February.
        Assert.Equal((ABS_UTIL.GetQelDateTime(2026, 12, 1), 2), ((int)season.CycledStartDate, ABS_UTIL.QelDateTimeToSystem(season.CycledEndDate).Month));
        Take("WANTED_IGNI");
        Assert.Contains("WANTED_IGNI:1", Offers());
        BeginDay(1, month: 6);
        Assert.Equal(ResultCode.WantedPersonError_OutOfDate, Take("WANTED_IGNI"));
        // Opening the shop in June updates the states. Without that visit, the count of the last
        // winter is still stored when December comes and must be reset then.
        if (looksIn) Assert.DoesNotContain("WANTED_IGNI", Offers());
        BeginDay(1, month: 12);
        Assert.Contains("WANTED_IGNI:0", Offers());
    }

    /// <summary>
    /// The properties are matched with the columns of the table, and their order is used where the
    /// record is taken apart below.
    /// </summary>
    sealed record Sought(string Item, string StartDate, string EndDate);
    sealed record Good(string DisplayLabel, string Label, string OpenedAt, string ClosedAt);

    /// <summary>Each shelf of the shop must have the poster of every wanted person exactly as long as this person is wanted.</summary>
    [Fact]
    public void Posters_are_sold_as_long_as_their_person_is_wanted()
    {
        var goods = TableReader.Read<Good>("server/shop_daily").ToLookup(good => good.Label);
        // An empty start date means that the person is always wanted, so the poster is expected
        // from 2020-01-01 to 2099-12-31. Records compare by value, and the shelves must come in
        // the listed order.
        foreach (var (poster, start, end) in TableReader.Read<Sought>("wanted"))
            Assert.Equal(from shelf in (string[])["FIRST_SHELF", "MIDDLE_SHELF", "TOP_SHELF"]
                         select start == "" ? new Good(shelf, poster, "2020-01-01", "2099-12-31") : new(shelf, poster, start, end), goods[poster]);
    }

    [Fact]
    public void What_is_impossible_is_refused()
    {
        // No state exists before the first call of Offers, which is why the same person is refused
        // with another code afterwards.
        Assert.Contains("4074", Refusal(Id("WANTED_PIKO")));
        Offers();
        Assert.Contains("4070", Refusal(0));
        Assert.Contains("4072", Refusal(Id("WANTED_PIKO")));
        // Enough posters are given, so that the lack of room for characters is the only obstacle
        // left.
        Player.Purse.Materials[Poster] = 100;
        while (Player.Characters.Count < Player.RoomForCharacters) Player.Receive(new(Rules.RewardSort.Character, "polka"));
        Assert.Contains("4073", Refusal(Id("WANTED_PIKO")));
        Assert.Equal(100, Player.Purse.Materials[Poster]);

        static string Refusal(xd.WantedPerson.Index person) =>
            Assert.ThrowsAny<Exception>(() => Data.ExecuteWantedPersonState(person, GameData.GetNow())).Message;
    }
}
