/*
 * Plays several people against one service by sending each request under a different device name,
 * which is how the service tells players apart. The constructor creates the three players and lets
 * Ada open a call, and each test then sends messages to that call or to a number shared by a
 * guild. SendMessage turns each reply into one word, the new value or the reason for a refusal, so
 * a whole story can be compared with a list of words.
 */
using System.Text.Json.Nodes;

namespace Quorlane.Tests;

/// <summary>Tests calls for rescue, and shared numbers that several players can reduce.</summary>
public sealed class SharedResourceTests : ServiceTest
{
    /// <summary>
    /// These are device names. The player that the base class creates uses the default device and
    /// takes no part here.
    /// </summary>
    const string Ada = "ada", Ben = "ben", Cleo = "cleo";

    /// <summary>
    /// The id of Ada's player, and the id of the shared resource for her call.
    /// </summary>
    readonly int owner, call;

    /// <summary>Creates three players. The player Ada has called for rescue.</summary>
    public SharedResourceTests()
    {
        foreach (string name in (string[])[Ada, Ben, Cleo]) As(name, "CreatePlayer");
        owner = (int)As(Ada, "GetPlayerStatus")["player_id"]!;
        call = (int)As(Ada, "CreateResource", CreateRequest(SkConst.SR_TYPE_RESCUE, "0"))["shared_resource"]!["id"]!;
    }

    /// <summary>
    /// The resource lasts 60 seconds of the test's clock. The key is written only if one is given,
    /// because a call for rescue has none.
    /// </summary>
    static string CreateRequest(int type, string value, string? key = null) =>
        $$"""{"type":{{type}},"resourceValue":"{{value}}","effectiveSeconds":60{{(key == null ? "" : $",\"uniqueKey\":\"{key}\"")}}}""";

    /// <summary>
    /// Unlike Ask, this accepts a refusal and returns its body too, so that tests can read the
    /// error.
    /// </summary>
    JsonNode As(string name, string request, string arguments = "{}") => JsonNode.Parse(Answer(request, arguments, name).Body)!;

    /// <summary>Sends a message to a shared resource. Returns the new value of the resource, or the reason why the service refused the message.</summary>
    string SendMessage(string name, int resource, string message)
    {
        var reply = As(name, "SendMessage", $$"""{"resourceId":{{resource}},"messageValue":"{{message}}"}""");
        // A reply without a shared resource is a refusal. The detail for this message comes first,
        // and the general error code is used only where that detail is missing.
        return (string?)reply["shared_resource"]?["value"] ?? (string?)reply["error_detail"]!["send_message"] ?? (string)reply["error_code"]!;
    }

    /// <summary>
    /// Several players may set out, and the value stays 0 until the first one succeeds and makes it
    /// 1. In the fourth story Ben is back first, so Cleo's success is refused although she set out
    /// too.
    /// </summary>
    [Theory]
    [InlineData("ben start_rescuing", "0")]
    [InlineData("ben start_rescuing, ben succeed_rescuing", "0 1")]
    [InlineData("ben succeed_rescuing", "CANNOT_SUCCEED_RESCUING")]
    [InlineData("ben start_rescuing, cleo start_rescuing, ben succeed_rescuing, cleo succeed_rescuing", "0 0 1 CANNOT_SUCCEED_RESCUING")]
    [InlineData("ben start_rescuing, ben succeed_rescuing, cleo start_rescuing", "0 1 CANNOT_START_RESCUING")]
    public void Whoever_sets_out_first_and_comes_back_has_rescued_the_party(string story, string values)
    {
        Assert.Equal(values, string.Join(' ', story.Split(", ").Select(line => SendMessage(line.Split(' ')[0], call, line.Split(' ')[1]))));
        var messages = As(Ada, "GetMessages", $$"""{"resourceId":{{call}},"searchOrder":2,"page":1,"ipp":100}""");
        // Only accepted messages are kept. The fourth story has four lines and one refusal, so
        // three must be stored.
        Assert.Equal((int)messages["count"]!, values.Split(' ').Count(value => !value.StartsWith("CANNOT")));
    }

    /// <summary>
    /// When a player has rescued Ada's party, their game sends a message to hers. The service accepts it only from players who have set out for this
    /// rescue.
    /// </summary>
    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 1)]
    public void Nobody_can_end_a_call_without_setting_out(bool setsOut, int received)
    {
        if (setsOut) SendMessage(Ben, call, "start_rescuing");
        // The message travels as a string inside the JSON, so it is quoted and escaped here before
        // it is inserted.
        string message = JsonValue.Create($$"""{"kind":"succeed_rescuing","int_val1":{{call}}}""").ToJsonString();
        var reply = As(Ben, "SendMessageQueuesAndSave",
            $$"""{"playerIds":[{{owner}}],"message":{{message}},"label":1,"expiredAt":"","serverDeleteFlag":false,"data":{"base":{} } }""");
        // The request succeeds in both cases. Without setting out, only the message is dropped,
        // and the sender gets no error.
        Assert.NotNull(reply["balances"]);
        Assert.Equal(received, As(Ada, "GetMessageQueues", """{"criteria":{},"ipp":30}""")["message_queues"]!.AsArray().Count);
    }

    [Fact]
    public void A_guild_takes_from_one_number_until_it_is_used_up()
    {
        int guild = (int)As(Ben, "CreateGuild", """{"name":"灯火部","description":"","policyId":1}""")["guild_id"]!;
        // Cleo must belong to Ben's guild first, because the number is shared within a guild. That
        // is why her attempt to create key 7 again is refused.
        As(Cleo, "SendGuildRequest", $$"""{"guild_id":{{guild}}}""");
        As(Ben, "AcceptGuildRequest", $$"""{"player_id":{{As(Cleo, "GetPlayerStatus")["player_id"]}}}""");
        // Asks for two keys, but only 7 is ever created. The missing key 8 must add nothing to the
        // list.
        JsonArray Season() => As(Ben, "GetResourcesByUniqueKeys", """{"type":1002,"uniqueKeys":["7","8"]}""")["shared_resources"]!.AsArray();
        int season = (int)As(Ben, "CreateResourceWithUniqueKey", CreateRequest(SkConst.SR_TYPE_GUILD_MISSION, "100", "7"))["shared_resource"]!["id"]!;
        Assert.Equal("ALREADY_CREATED_SHARED_RESOURCE", (string)As(Cleo, "CreateResourceWithUniqueKey", CreateRequest(SkConst.SR_TYPE_GUILD_MISSION, "100", "7"))["error_code"]!);
        // The messages are sent in this order: 100 less 30 is 70, less 70 is 0. Then nothing is
        // left to take, and a negative count, which would raise the number, is refused.
        Assert.Equal(["70", "0", "CANNOT_SEND_COUNT", "CANNOT_SEND_COUNT"],
            new[] { "send_count,30", "send_count,70", "send_count,1", "send_count,-5" }.Select(message => SendMessage(Cleo, season, message)));
        Assert.Equal("0", (string)Assert.Single(Season())!["value"]!);

        // Two minutes are longer than the 60 seconds of the resource. It then disappears from the
        // list, takes no more messages, and its key is free for a new one that starts at 100.
        Now += TimeSpan.FromMinutes(2);
        Assert.Empty(Season());
        Assert.Equal("SHARED_RESOURCE_NOT_FOUND", SendMessage(Ben, season, "send_count,0"));
        As(Cleo, "CreateResourceWithUniqueKey", CreateRequest(SkConst.SR_TYPE_GUILD_MISSION, "100", "7"));
        Assert.Equal("100", (string)Assert.Single(Season())!["value"]!);
    }
}
