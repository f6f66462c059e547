using Quorlane.BackendService;
using Quorlane.Client.PlayerData;
using Quorlane.Engine;
using Quorlane.Rules;
using Quorlane.TestScenes;
using static Quorlane.TestScenes.Neighbours;

namespace Quorlane.Tests;

/// <summary>Tests the client's requests about guilds, while other players change these guilds.</summary>
public sealed class GuildOperationTests : GameDataTest
{
    const string Other = "other", Third = "third";

    static UiaData Online => UiaData.Instance;
    static UiaPlayer.CGuild Guild => Online.Player.Guild;
    static int Me => Id(Service.Here);

    /// <summary>Begins on a day with a guild event, because guilds can earn points together only on some days.</summary>
    public GuildOperationTests() : base("2026-12-23")
    {
        Frames();
        Succeeds(Online.CheckPlayerStatusForTitle());
        Online.Player.SetPlayer(new());
        Online.Player.Begin(30, 1, "名なし");
        Succeeds(Online.SaveGameDataJSONtoServer());
    }

    static int Id(string device) => (int)SendAs(device, "GetPlayerStatus")["player_id"]!;

    static bool Succeeds(Promise step)
    {
        WaitFor(step);
        Assert.False(Online.IsLocked);
        return step.IsResolved;
    }

    static void Load() => Assert.True(Succeeds(Online.GetMyGuildInfoForGuildTop()));

    /// <param name="name">The name that other players see. They do not see players without a name.</param>
    static int FoundGuild(string device, int policy = 1, string name = "だれか")
    {
        SendAs(device, "CreatePlayer");
        var seen = new { name, home_level = 3 };
        SendAs(device, "SavePlayerData", new { data = new { public_data = seen }, inventoryIds = Array.Empty<long>() });
        return (int)SendAs(device, "CreateGuild", new { name = $"{device}部", description = "", policyId = policy })["guild_id"]!;
    }

    static void Join(string master, int guild)
    {
        SendAs(Service.Here, "SendGuildRequest", new { guild_id = guild });
        SendAs(master, "AcceptGuildRequest", new { player_id = Me });
    }

    static string Journal() => string.Join(' ', Requests.Idle.Data.Read("SELECT event FROM journal WHERE event LIKE 'GUILD%' ORDER BY id", row => row.GetString(0)));

    [Theory]
    [InlineData("DeleteGuildMember")]
    [InlineData("DeleteGuild")]
    public void What_others_decide_is_noticed_once(string end)
    {
        Join(Other, FoundGuild(Other));
        for (int i = 0; i < 2; i++) Load();
        Assert.True(Guild is { IsMember: true, IsMaster: false } && Data.HasGuild());
        Assert.Equal("だれか", Guild.GuildRecord.GuildMaster?.PublicData.Name);
        Player.Receive(new(RewardSort.GuildPoints, "", 20));
        SendAs(Other, end, new { player_id = Me });
        for (int i = 0; i < 2; i++) Load();
        Assert.False(Guild.IsMember || Data.HasGuild());
        Assert.Equal(0, Online.GuildPoints.Waiting);
        Assert.Equal("GUILD_JOIN GUILD_LEAVE", Journal());
    }

    /// <summary>The game core calculates the bonuses of a guild from the total of its points.</summary>
    [Fact]
    public void Whoever_comes_home_hears_how_the_guild_has_grown()
    {
        int guild = FoundGuild(Other);
        Join(Other, guild);
        Requests.Idle.Data.Run("UPDATE guilds SET point = 300 WHERE id = ?1", guild);
        Assert.True(Succeeds(Online._WithRetry(Online.GuildNews._LoadGuild)));
        Assert.True(Guild.IsMember && Data.HasGuild());
        Assert.Equal([true, true, false, false, false], Data.ReadGuildSkills().Select(skill => skill.getMode != 0));
    }

    [Fact]
    public void What_a_run_brings_the_guild_arrives_though_the_game_has_started_anew_within()
    {
        Join(Other, FoundGuild(Other));
        Load();
        Guild.MyStatus = new();
        Player.Guild.EventPoints = 30;
        Assert.True(Succeeds(Online.SaveAndAchievementAndGuild()));
        Load();
        Assert.Equal(30, Guild.GuildEvent.Point);
    }

    [Fact]
    public void Whoever_founds_a_guild_leads_it_and_learns_what_it_teaches()
    {
        Assert.True(Succeeds(Online.CreateGuild("灯火部", "火の番", 2)));
        Load();
        Assert.True(Guild.IsMaster && Data.HasGuild());
        Assert.True(Succeeds(Online.UpdateGuild("水門部", "水の番", 3, false)));
        Assert.Equal(("水門部", "水の番", 3, "毎日こつこつ", false),
            (Guild.GuildRecord.Name, Guild.GuildRecord.Description, Guild.GuildRecord.PolicyId, Guild.GuildRecord.PolicyName, Guild.GuildRecord.IsRecruiting));
        Assert.False(Succeeds(Online.UpdateGuild(" ", "", 3, true)));
        Assert.Equal("水門部", Guild.GuildRecord.Name);
        Assert.True(Succeeds(Online.DeleteGuild()));
        Load();
        Assert.False(Succeeds(Online.CreateGuild("灯火部", "また", 2)));
        Assert.Equal("GUILD_CREATE GUILD_JOIN GUILD_LEAVE", Journal());
    }

    /// <summary>
    /// Each guild has another policy, and the client searches for the policies one by one. In two cases, the service fails at the second search.
    /// </summary>
    [Theory]
    [InlineData("", "third部 other部")]
    [InlineData("2 NETWORK_ERROR", "third部 other部")]
    [InlineData("2 UNSUPPORTED_API_CALLED", "third部")]
    public void Guilds_are_listed_that_take_members(string failure, string expected)
    {
        FoundGuild(Other, 2);
        FoundGuild(Third, 1);
        FoundGuild("closed", 3);
        SendAs("closed", "UpdateGuild", new { name = "x", description = "", policyId = 3, isRecruiting = false });
        FoundGuild("hidden", 4, name: "");
        Requests.Idle.Data.Run("UPDATE guilds SET updated = updated + 9 WHERE name = 'third部'");
        Assert.True(Succeeds(Online.GetGuildPolicy()));
        int searches = 0;
        Requests.Running!.TestHook = place =>
        {
            if (place != "before") return;
            searches++;
            if ($"{searches}" == failure.Split(' ')[0]) throw new RefusedException(failure.Split(' ')[1]);
        };
        Assert.True(Succeeds(Online.GetRecuroutingGuildList()));
        Assert.Equal(expected, string.Join(' ', Online.CacheGuildSearch.Records.Select(guild => guild.Name)));
    }

    [Fact]
    public void Many_who_ask_are_all_shown()
    {
        Assert.True(Succeeds(Online.CreateGuild("灯火部", "火の番", 2)));
        Load();
        for (int i = 0; i < 32; i++)
        {
            SendAs($"{i}", "CreatePlayer");
            SendAs($"{i}", "SavePlayerData", new { data = new { public_data = new { name = i == 0 ? "" : "だれか" } }, inventoryIds = Array.Empty<long>() });
            SendAs($"{i}", "SendGuildRequest", new { guild_id = Guild.MyStatus.GuildId });
        }
        Load();
        Assert.Equal((32, 31), (Online.CacheGuildRequestCount, Online.CacheGuildRequest.Records.Count));
        Assert.True(Succeeds(Online.AcceptGuildRequest(Id("1"))));
        Assert.False(Succeeds(Online.AcceptGuildRequest(Id("1"))));
        Assert.True(Succeeds(Online.GetGuildRequests(1, 30, 1)));
        Assert.Equal(31, Online.CacheGuildRequestCount);
        Assert.True(Succeeds(Online.ResignGuildMaster()));
        Load();
        Assert.Equal((false, 0, "だれか 名なし"),
            (Guild.IsMaster, Online.CacheGuildRequestCount, string.Join(' ', Online.CacheMyGuildMember.Records.Select(member => member.PublicData.Name))));
    }
}
