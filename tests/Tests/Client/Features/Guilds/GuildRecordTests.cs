using Quorlane.Client.Backend;
using Quorlane.Client.Features.Guilds;

namespace Quorlane.Tests;

/// <summary>Tests what the client stores about the guilds that the server sends.</summary>
public sealed class GuildRecordTests
{
    [Theory]
    [InlineData("icon12", "2")]
    [InlineData("5", "5")]
    [InlineData("a5\n", "5")]
    [InlineData("icon", "1")]
    [InlineData("12a", "1")]
    [InlineData("", "1")]
    [InlineData(null, "1")]
    public void The_last_digit_of_a_policy_names_its_icon(string? extra, string icon)
    {
        var policies = new UiaCacheGuildPolicy();
        string text = extra == null ? "null" : System.Text.Json.JsonSerializer.Serialize(extra);
        policies.Set(SkJsonNode.Parse($$"""{"guild_policies":[{"id":3},{"id":1,"extra":{{text}}}]}"""));
        Assert.Equal([1, 3], policies.Policies.Select(policy => policy.Id));
        Assert.Equal(icon, policies.Policies[0].PolicyIconNo);
        policies.Set(null);
        Assert.Empty(policies.Policies);
    }

    [Fact]
    public void Guilds_can_be_listed_that_take_somebody()
    {
        var found = new UiaCacheGuild();
        var reply = SkJsonNode.Parse("""{"guilds":[{"guild_id":1},{"guild_id":2,"is_recruiting":true,"member_count":5}]}""");
        found.SetRecords(reply, onlyRecruiting: true);
        var guild = Assert.Single(found.Records);
        guild.AddMember();
        Assert.Equal((2, 6), (guild.GuildId, guild.GetMemberCount()));
        found.AddRecords(reply, onlyRecruiting: false);
        Assert.Equal(3, found.Records.Count);
        found.SetRecords(SkJsonNode.Parse("{}"), onlyRecruiting: false);
        Assert.Empty(found.Records);
    }
}
