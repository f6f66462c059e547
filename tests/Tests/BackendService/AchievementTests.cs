namespace Quorlane.Tests;

/// <summary>Prizes for what players achieve, and points for their guild.</summary>
public sealed class AchievementTests : ServiceTest
{
    [Theory]
    [InlineData("1020", 20)]
    [InlineData("1020 1020", 20)]
    [InlineData("1020 2020 1999", 1039)]
    [InlineData("1000 -5 x", 0)]
    public void Each_key_brings_its_amount_once(string keys, int jewels)
    {
        foreach (string key in keys.Split(' '))
        {
            var reply = Service.Answer("ClaimAchievementPrizes", $$"""{"keys":["{{key}}"]}""");
            if (!reply.IsGood) continue;
            var ids = System.Text.Json.Nodes.JsonNode.Parse(reply.Body)!["achievement_prizes"]![0]!["inventory_ids"]!;
            Ask("ReceiveVirtualCurrencyFromInventory", $$"""{"ids":{{ids.ToJsonString()}}}""");
            Ask("ReceiveVirtualCurrencyFromInventory", $$"""{"ids":{{ids.ToJsonString()}}}""");
        }
        Reopen();
        Assert.Equal(jewels, (int?)Ask("GetRemainingForCurrencyIds", """{"ids":[101]}""")["balances"]!.AsArray().FirstOrDefault()?["total"] ?? 0);
    }

    [Fact]
    public void A_guild_has_what_its_members_have_claimed_and_given()
    {
        Assert.Equal("NOT_GUILD_MEMBER", Refused("ClaimGuildPoint"));
        Assert.Equal(0, (int)Ask("GetMyGuildStatus")["status"]!);
        Ask("CreateGuild", """{"name":"灯火部","description":"","policyId":1}""");
        Assert.Equal("ALREADY_BECOME_GUILD_MEMBER", Refused("CreateGuild", """{"name":"灯火部","description":"","policyId":1}"""));
        for (int i = 0; i < 10; i++) Ask("ClaimGuildPoint");
        Assert.Equal("POINT_LIMIT_OVER", Refused("ClaimGuildPoint"));
        Assert.Equal("INSUFFICIENT_GUILD_POINT", Refused("DonateGuildPoint", """{"point":11}"""));
        Assert.Equal("INSUFFICIENT_GUILD_POINT", Refused("DonateGuildPoint", """{"point":-1}"""));
        Now += TimeSpan.FromDays(5);
        for (int day = 0; day < 5; day++, Now += TimeSpan.FromDays(1))
            for (int i = 0; i < 10; i++) Ask("ClaimGuildPoint");
        Ask("DonateGuildPoint", """{"point":55}""");
        Reopen();
        var (guild, status) = (Ask("GetMyGuildRecord"), Ask("GetMyGuildStatus"));
        Assert.Equal((55, 2, 95, 12, 1), ((int)guild["point"]!, (int)guild["rank"]!, (int)guild["rest_point_to_next_rank"]!, (int)guild["member_limit_num"]!, (int)guild["member_count"]!));
        Assert.Equal((5, 0, 2), ((int)status["point"]!, (int)status["daily_point"]!, (int)status["status"]!));
    }
}
