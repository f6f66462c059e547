/*
 * Searches for players and reads their data from the view of one player among three. The
 * constructor runs before each test and leaves the level 30 player logged in, so searches can
 * return only the players of level 20 and 10. Each player saves a public and a private section,
 * and the replies must contain the public one alone.
 */
namespace Quorlane.Tests;

/// <summary>Tests how players find each other, and that they see only data that is meant for them.</summary>
public sealed class OthersTests : ServiceTest
{
    /// <summary>
    /// Maps the number of a player to the home level, so that expected results can be written as
    /// levels.
    /// </summary>
    readonly Dictionary<int, int> levels = [];

    /// <summary>Creates three players of levels 10, 20 and 30. The tests send their requests as the last one.</summary>
    public OthersTests()
    {
        foreach (int level in (int[])[10, 20, 30])
        {
            Ask("ClearDeviceLoginData");
            levels[(int)Ask("CreatePlayer")["player_id"]!] = level;
            // Level is one higher than home_level, so a search that reads the wrong one of the two
            // finds the wrong player or nobody. The section player_main is saved only to show that
            // others never get it.
            Ask("SavePlayerData", $$$"""{"data":{"public_data":{"home_level":{{{level}}},"data":{"Level":{{{level + 1}}}}},"player_main":{}},"inventoryIds":[]}""");
            Now += TimeSpan.FromHours(1);
        }
    }

    /// <summary>
    /// From includes its own value: 10 finds level 10, and 11 does not. A page after the last one
    /// is empty and no error, and so is a search for something that no player has saved.
    /// </summary>
    [Theory]
    [InlineData("""{"Key":"public_data_home_level"}""", 1, "20 10")]
    [InlineData("""{"Key":"public_data_home_level"}""", 3, "")]
    [InlineData("""{"Key":"public_data_home_level","From":11}""", 1, "20")]
    [InlineData("""{"Key":"public_data_home_level","From":10,"To":19}""", 1, "10")]
    [InlineData("""{"Key":"public_data_chara_level","EqualTo":"21"}""", 1, "20")]
    [InlineData("""{"Key":"public_data_home_level","OnlyFriends":true}""", 1, "")]
    [InlineData("""{"Key":"rescue_request_state"}""", 1, "")]
    public void Others_are_found_by_what_they_show(string criteria, int page, string expected)
    {
        var reply = Ask("SearchForPlayer", $$"""{"criteria":{{criteria}},"names":["public_data","player_main"],"order":8,"page":{{page}},"ipp":2}""");
        var players = reply["players"]!.AsArray();
        Assert.Equal(expected, string.Join(' ', players.Select(player => levels[(int)player!["player_id"]!])));
        // The request names both sections, but player_main must be left out of the reply without
        // an error.
        Assert.All(players, player => Assert.Equal(["public_data"], player!["player_data"]!.AsObject().Select(section => section.Key)));
        Assert.Equal(0, (int)reply["next_page"]!);
    }

    [Fact]
    public void Long_lists_come_page_by_page()
    {
        string Page(int page) => $$"""{"criteria":{"Key":"public_data_home_level"},"names":[],"order":1,"page":{{page}},"ipp":1}""";
        // Two others at one per page fill two pages. The first points to page 2, and the 0 of the
        // second means that no page follows.
        Assert.Equal((2, 0), ((int)Ask("SearchForPlayer", Page(1))["next_page"]!, (int)Ask("SearchForPlayer", Page(2))["next_page"]!));
        Assert.Equal("ILLEGAL_ARGUMENT", ErrorOf("SearchForPlayer", Page(0)));
        // A key that the service does not know is an error, unlike a known key without matches.
        Assert.Equal("ILLEGAL_ARGUMENT", ErrorOf("SearchForPlayer", Page(1).Replace("home_level", "password")));
    }

    [Fact]
    public void Players_are_told_of_by_their_numbers()
    {
        // The number 5 adds no entry and does not spoil the request. The exact text below also
        // shows that player_main is withheld.
        var players = Ask("GetPlayerData", $$"""{"ids":[{{levels.Keys.First()}},5],"names":["public_data","player_main"]}""")["players"]!.AsArray();
        Assert.Equal("""{"public_data":{"home_level":10,"data":{"Level":11}}}""", Assert.Single(players)!["player_data"]!.ToJsonString());
    }
}
