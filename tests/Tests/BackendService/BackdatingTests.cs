using System.Reflection;
using Quorlane.BackendService.Town;
using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;

namespace Quorlane.Tests;

/// <summary>Tests what happens when a player plays while the machine's clock is ahead, and the clock is corrected later.</summary>
public sealed class BackdatingTests : ServiceTest
{
    const string Everybody = """{"criteria":{"Key":"public_data_home_level"},"names":["public_data"],"order":8,"page":1,"ipp":100}""", Page = """{"page":1,"ipp":100}""";

    long Time => new DateTimeOffset(Now).ToUnixTimeSeconds();

    void LetOthersPlay()
    {
        var others = new Residents(Service);
        while (others.IsOneDue) others.LetOnePlay();
    }

    void SaveSections(string sections) => Ask("SavePlayerData", $$"""{"data":{{sections}},"inventoryIds":[]}""");

    [Theory]
    [InlineData(400, true)]
    [InlineData(400, false)]
    [InlineData(3, true)]
    [InlineData(0.4, true)]
    public void Nobody_waits_for_a_day_that_was_none(double daysAhead, bool wereThereBefore)
    {
        const string Presents = """{"criteria":{"OnlyUnreceived":true,"Types":[1,2,3,4,5,6,7,8,9,10]},"page":1,"ipp":100}""";
        if (wereThereBefore) LetOthersPlay();
        Ask("IncrementLoginCount");
        int presents = (int)Ask("GetInventories", Presents)["count"]!;

        var right = Now;
        Now = Now.AddDays(daysAhead);
        Reopen();
        LetOthersPlay();
        Ask("SetFriendsLimit", """{"friendLimit":100}""");
        foreach (var other in Ask("SearchForPlayer", Everybody)["players"]!.AsArray()) Ask("SendFriendRequest", $$"""{"id":{{other!["player_id"]}},"autoAcception":true}""");
        int asked = (int)Ask("GetSentRequests", Page)["count"]!;
        Ask("CreateGuild", """{"name":"灯火部","description":"","policyId":1}""");
        Ask("DeleteGuild");
        var call = Ask("CreateResource", $$"""{"type":{{SkConst.SR_TYPE_RESCUE}},"resourceValue":"{{SkConst.SR_VALUE_OPEN}}","effectiveSeconds":86400}""")["shared_resource"]!;
        SaveSections($$$"""
            {"public_data":{"home_level":10},"rescue_request":{"state":1,"difficulty":5,"rescue_id":{{{call["id"]}}},"created_at":{{{call["created_at"]}}},"expired_at":{{{call["expired_at"]}}}}}
            """);

        Now = right.AddHours(1);
        Reopen();
        Assert.Equal(presents, (int)Ask("GetInventories", Presents)["count"]!);
        Now += TimeSpan.FromDays(1);
        LetOthersPlay();
        Assert.InRange((int)Ask("GetSentRequests", Page)["count"]!, 0, asked / 4);
        Assert.True((bool)Ask("GetMyGuildStatus")["can_apply"]!);
        Assert.Contains(SkConst.IM_KIND_SUCCEED_RESCUING, Ask("GetMessageQueues", """{"criteria":{"Label":1},"ipp":1000}""").ToJsonString());
        Assert.All(Ask("SearchForPlayer", Everybody)["players"]!.AsArray(), other =>
        {
            Assert.InRange((long)other!["updated_at"]!, Time - 3 * 24 * 60 * 60, Time);
            Assert.InRange((int)other["player_data"]!["public_data"]!["home_level"]!, 1, 200);
        });
    }

    /// <summary>
    /// Starts the game several times with different clocks. Both texts are hours since the first noon: what the clock shows, and which time the game
    /// uses.
    /// </summary>
    [Theory]
    [InlineData("1 9601 2", "1 9601 2")]
    [InlineData("1 -8 2", "1 1 2")]
    [InlineData("1 -46 25", "1 2 25")]
    [InlineData("1 9601 9602 25 26", "1 9601 9602 9625 26")]
    public void One_start_can_have_a_wrong_clock_but_not_two(string shown, string told)
    {
        var noon = Now;
        Assert.Equal(told, string.Join(' ', shown.Split(' ').Select(hours =>
        {
            Now = noon.AddHours(int.Parse(hours));
            Reopen();
            SaveSections("""{"base":{}}""");
            return $"{(Service.Now - noon).TotalHours:0}";
        })));
    }

    /// <summary>
    /// Sets the clock back during the game, and later forward again, but two seconds short of the right time. The game's own time must not follow
    /// these jumps.
    /// </summary>
    [Theory, InlineData(0.25), InlineData(75), InlineData(9603)]
    public void A_clock_that_is_wrong_for_a_while_takes_nobody_ahead(double hours)
    {
        var told = Service.Now;
        Now = Now.AddHours(-hours);
        Assert.Equal(told, Service.Now);
        Now = Now.AddMinutes(5);
        Assert.Equal(told.AddMinutes(5), Service.Now);
        Now = Now.AddHours(hours).AddSeconds(-2);
        Assert.Equal(told.AddMinutes(5), Service.Now);
        Now = Now.AddHours(1);
        Assert.Equal(Now, Service.Now);
    }

    /// <summary>
    /// The service finds dates in the player's record by the names of their properties. A date that is added to the record needs no other code.
    /// </summary>
    [Fact]
    public void All_dates_of_a_players_record_are_found()
    {
        var right = Now;
        Now = Now.AddDays(400);
        Reopen();
        var ahead = SkUtil.ConvertToJst(Now);
        var kept = TypesIn(typeof(UiaPlayer)).Select(type => (Type: type, Dates: Array.FindAll(type.GetProperties(), IsKeptDate))).Where(kept => kept.Dates.Length > 0).ToList();
        Assert.True(kept.Count > 10);
        foreach (var (type, dates) in kept)
        {
            object record = Activator.CreateInstance(type)!;
            foreach (var date in dates) date.SetValue(record, ahead);
            SaveSections($$$"""{"base":{"list":[{{{SkJson.Write(record).ToJsonString()}}}]}}""");
            Now = right;
            Reopen();
            var found = SkJson.Read(Ask("LoadPlayerData", """{"names":["base"]}""")["player"]!["base"]!["list"]![0], type);
            Assert.All(dates, date => Assert.True((DateTime)date.GetValue(found)! <= SkUtil.ConvertToJst(Now), $"{type.Name}.{date.Name}"));
            Now = right.AddDays(400);
            Reopen();
        }

        static IEnumerable<Type> TypesIn(Type type) => type.GetNestedTypes().SelectMany(TypesIn).Append(type);
        // Leave out dates on which something expires. The service does not have to correct them, because it does no harm if something stays open for longer.
        static bool IsKeptDate(PropertyInfo property) => property.PropertyType == typeof(DateTime) && property.SetMethod != null && property.DeclaringType is { } type
            && type.GetConstructor([]) != null && !property.Name.StartsWith("Expired");
    }
}
