using System.Text.Json.Nodes;

namespace Quorlane.Tests;

/// <summary>Tests friendships, and messages between players.</summary>
public sealed class SocialTests : ServiceTest
{
    /// <summary>
    /// Maps each name to the player_id that the service gave out. The constructor fills it, and
    /// Lists searches it backwards, from number to name.
    /// </summary>
    readonly Dictionary<string, int> players = [];

    public SocialTests()
    {
        foreach (string name in (string[])["ada", "ben", "cleo", "dan"])
        {
            players[name] = (int)As(name, "CreatePlayer")["player_id"]!;
            // The limit is this low so that two friendships fill a list: once ada has cleo and
            // dan, a story can test the refusal of ben.
            As(name, "SetFriendsLimit", """{"friendLimit":2}""");
        }
    }

    /// <summary>Replaces the names of players, such as "@ben", by their numbers.</summary>
    string WithPlayerNumbers(string arguments) => players.Aggregate(arguments, (text, player) => text.Replace($"@{player.Key}", $"{player.Value}"));

    JsonNode As(string name, string request, string arguments = "{}")
    {
        var reply = Answer(request, WithPlayerNumbers(arguments), name);
        Assert.True(reply.IsGood, reply.Body);
        return JsonNode.Parse(reply.Body)!;
    }

    /// <summary>Sends the request that a line such as "ada asks ben" describes. Returns the name of the error; empty if the request succeeded.</summary>
    string SendDescribedRequest(string line)
    {
        string[] words = line.Split(' ');
        string who = words[0];
        string? whom = words.ElementAtOrDefault(2);
        // "asks" and "insists" differ in autoAcception alone. If ada has already asked ben, "ben
        // asks ada" makes them friends, but "ben insists ada" is refused. "leaves" has no arm of
        // its own, so a misspelt verb also ends up as DeleteFriend.
        var (request, more) = words[1] switch
        {
            "asks" => ("SendFriendRequest", ""","autoAcception":true"""),
            "insists" => ("SendFriendRequest", ""","autoAcception":false"""),
            "accepts" => ("AcceptFriendRequest", ""),
            "refuses" => ("RefuseFriendRequest", ""),
            "withdraws" => ("DeleteFriendRequest", ""),
            _ => ("DeleteFriend", ""),
        };
        var reply = Answer(request, WithPlayerNumbers($$"""{"id":@{{whom}}{{more}}}""").Replace("@nobody", "5"), who);
        return reply.IsGood ? "" : (string)JsonNode.Parse(reply.Body)!["error_code"]!;
    }

    /// <summary>
    /// Returns "friends|sent|received" as one player sees them. After "ada asks ben" this is
    /// "|ben|" for ada and "||ada" for ben. The names are sorted, so the order of the service's
    /// rows does not matter.
    /// </summary>
    string Lists(string who)
    {
        string List(string request, string name) => string.Join(' ', As(who, request, """{"page":1,"ipp":10}""")[name]!.AsArray()
            .Select(row => players.First(player => player.Value == (int)row!["player"]!["id"]!).Key).Order());
        return $"{List("GetFriends", "friends")}|{List("GetSentRequests", "friend_requests")}|{List("GetReceivedRequests", "friend_requests")}";
    }

    /// <summary>
    /// Each case holds the story, the expected error, and the final lists of ada and ben. In the
    /// last one ben's request is still open when cleo and dan fill ada's list. Accepting him then
    /// fails, and the request has to stay on both sides.
    /// </summary>
    [Theory]
    [InlineData("ada asks ben", "", "|ben|", "||ada")]
    [InlineData("ada asks ben, ben accepts ada", "", "ben||", "ada||")]
    [InlineData("ada asks ben, ben asks ada", "", "ben||", "ada||")]
    [InlineData("ada asks ben, ben insists ada", "ALREADY_RECEIVED_FRIEND_REQUEST", "|ben|", "||ada")]
    [InlineData("ada asks ben, ben refuses ada", "", "||", "||")]
    [InlineData("ada asks ben, ada withdraws ben", "", "||", "||")]
    [InlineData("ada asks ben, ben accepts ada, ben leaves ada", "", "||", "||")]
    [InlineData("ada asks ben, ada asks ben", "ALREADY_SENT_FRIEND_REQUEST", "|ben|", "||ada")]
    [InlineData("ada asks ben, ben accepts ada, ada asks ben", "ALREADY_BECOME_FRIEND", "ben||", "ada||")]
    [InlineData("ada asks ada", "FRIEND_REQUEST_FORBIDDEN", "||", "||")]
    [InlineData("ada asks nobody", "PLAYER_ID_NOT_FOUND", "||", "||")]
    [InlineData("ada accepts ben", "FRIEND_REQUEST_NOT_FOUND", "||", "||")]
    [InlineData("ada refuses ben", "FRIEND_REQUEST_NOT_FOUND", "||", "||")]
    [InlineData("ada leaves ben", "FRIEND_NOT_FOUND", "||", "||")]
    [InlineData("cleo asks ada, ada accepts cleo, dan asks ada, ada accepts dan, ada asks ben", "FRIEND_LIMIT_EXCEEDED", "cleo dan||", "||")]
    [InlineData("cleo asks ada, ada accepts cleo, dan asks ada, ada accepts dan, ben asks ada", "TARGET_PLAYER_FRIEND_LIMIT_EXCEEDED", "cleo dan||", "||")]
    [InlineData("ben asks ada, cleo asks ada, ada accepts cleo, dan asks ada, ada accepts dan, ada accepts ben", "FRIEND_LIMIT_EXCEEDED", "cleo dan||ben", "|ada|")]
    public void Friendship_takes_two(string story, string error, string ada, string ben)
    {
        // The error names are joined without a separator, and a step that succeeds adds nothing.
        // An empty expectation therefore means that the whole story went through. This has to run
        // before the lists are read, because it is what sends the requests.
        Assert.Equal(error, string.Concat(story.Split(", ").Select(SendDescribedRequest)));
        Assert.Equal((ada, ben), (Lists("ada"), Lists("ben")));
    }

    [Fact]
    public void Room_for_friends_only_grows()
    {
        Assert.Equal(2, (int)As("ada", "GetFriendsLimit")["friend_limit"]!);
        Assert.Equal(5, (int)As("ada", "SetFriendsLimitAndSave", """{"friendLimit":5,"data":{"base":{}}}""")["friend_limit"]!);
        // 4 is above the limit of 2 from the constructor, so it is refused only because the line
        // before raised the limit to 5.
        Assert.Contains("CANNOT_LOWER_FRIENDS_LIMIT", Answer("SetFriendsLimit", """{"friendLimit":4}""", "ada").Body);
        Assert.Contains("SYSTEM_FRIENDS_LIMIT_EXCEEDED", Answer("SetFriendsLimit", """{"friendLimit":5000}""", "ada").Body);
    }

    [Fact]
    public void Friends_come_page_by_page_and_can_be_marked()
    {
        foreach (string other in (string[])["ben", "cleo"])
        {
            SendDescribedRequest($"{other} asks ada");
            SendDescribedRequest($"ada accepts {other}");
        }
        // dan is not a friend of ada, so the reply has to leave him out and contain ben alone.
        var marked = As("ada", "SetFriendsFavoriteValue", """{"playerIds":[@ben,@dan],"favorite":1}""")["friends"]!.AsArray();
        Assert.Equal(players["ben"], (int)Assert.Single(marked)!["friend"]!["target_player_id"]!);
        // With one row per page, two friends need two pages. "count" stays at the total of 2, and
        // a next_page of 0 marks the end. ToList keeps the replies, since they are read twice
        // below.
        var pages = new[] { 1, 2 }.Select(page => As("ada", "GetFriends", $$"""{"page":{{page}},"ipp":1}""")).ToList();
        Assert.Equal(["2 2", "2 0"], pages.Select(page => $"{page["count"]} {page["next_page"]}"));
        // Summing over both pages finds the one favorite without relying on which page ben is on.
        Assert.Equal(1, pages.Sum(page => (int)page["friends"]![0]!["friend"]!["favorite"]!));
        string found = """{"criteria":{"Key":"public_data_home_level","OnlyFriends":true},"names":[],"order":1,"page":1,"ipp":9}""";
        // ben and dan both save a home level, but dan is no friend, so OnlyFriends has to leave a
        // single match.
        foreach (string other in (string[])["ben", "dan"]) As(other, "SavePlayerData", """{"data":{"public_data":{"home_level":3}},"inventoryIds":[]}""");
        Assert.True((bool)Assert.Single(As("ada", "SearchForPlayer", found)["players"]!.AsArray())!["is_friend"]!);
    }

    static string Sending(string message, string expires = "", int label = 1) =>
        $$"""{"playerIds":[@ben],"message":{{JsonValue.Create(message).ToJsonString()}},"label":{{label}},"expiredAt":"{{expires}}","serverDeleteFlag":false}""";

    /// <summary>
    /// Asks for label 1, so the "hello" message with label 2 does not count.
    /// </summary>
    JsonArray WaitingMessages(int ipp = 30) => As("ben", "GetMessageQueues", $$"""{"criteria":{"Label":1},"ipp":{{ipp}}}""")["message_queues"]!.AsArray();

    [Fact]
    public void A_message_stays_until_its_effect_is_saved()
    {
        const string Help = """{"kind":"guest_worker_point","int_val1":10}""";
        As("ada", "SendMessageQueues", Sending(Help));
        As("ada", "SendMessageQueues", Sending(Help, $"{new DateTimeOffset(Now).ToUnixTimeSeconds() + 60}"));
        As("ada", "SendMessageQueues", Sending("""{"msg":"hello"}""", label: 2));
        Assert.Equal(2, WaitingMessages().Count);
        Assert.Single(WaitingMessages(1));
        // The second message expires 60 seconds after it was sent. One minute later that moment is
        // just reached, which already counts as expired, so the message without an expiry is left.
        Now += TimeSpan.FromMinutes(1);
        var message = Assert.Single(WaitingMessages())!;
        Assert.Equal((players["ada"], "guest_worker_point"), ((int)message["from_player_id"]!, (string)message["message"]!["kind"]!));

        // The spaces between the last braces are needed. In a $$ string two closing braces in a
        // row belong to an interpolation, and the text would not compile.
        string done = $$"""{"ids":[{{message["id"]}}],"data":{"restructure":{"guest_point":10} } }""";
        // Deleting and saving succeed or fail together: when the data has an unknown name, the
        // message must still be waiting afterwards.
        Assert.False(Answer("DeleteMessageQueuesAndSave", done.Replace("restructure", "nonsense"), "ben").IsGood);
        Assert.Single(WaitingMessages());
        Assert.Equal(1, (int)As("ben", "DeleteMessageQueuesAndSave", done)["message_queue_count"]!);
        Assert.Empty(WaitingMessages());
        Assert.Contains("guest_point", As("ben", "LoadPlayerData", """{"names":["restructure"]}""").ToJsonString());
    }

    /// <summary>
    /// A value of 10 is accepted in the test above, so 11 lies just beyond the limit. The other
    /// cases are a negative number, text in place of a number, an array in place of an object, and
    /// text that is not JSON.
    /// </summary>
    [Theory]
    [InlineData("""{"kind":"guest_worker_point","int_val1":11}""")]
    [InlineData("""{"kind":"rescue_reward_point","int_val1":-1}""")]
    [InlineData("""{"kind":"start_rescuing","int_val1":"many"}""")]
    [InlineData("[]")]
    [InlineData("hello")]
    public void Nobody_gives_more_than_the_game_does(string message)
    {
        Assert.Contains("ILLEGAL_ARGUMENT", Answer("SendMessageQueues", WithPlayerNumbers(Sending(message)), "ada").Body);
        Assert.Empty(WaitingMessages());
    }
}
