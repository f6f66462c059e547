using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;
using CGuildRecord = Quorlane.Client.Features.Guilds.UiaCacheGuild.CGuildRecord;

namespace Quorlane.Client.Features.Guilds;

/// <summary>Where guilds are founded, found, and asked for a place.</summary>
public sealed class GuildOffice(UiaData server)
{
    const int GuildsOfPage = 30, LastChanged = 0, Descending = 1;

    public UiaCacheGuild Found { get; } = new();
    public UiaCacheGuildPolicy Policies { get; } = new();

    public Promise LoadPolicies() => server._WithRetry(_LoadPolicies);
    public async Routine _LoadPolicies() => Policies.Set(await server.sk.GetGuildPolicyRecords());

    /// <summary>Without them no guild can show what it stands for.</summary>
    async Routine _KnowPolicies()
    {
        if (Policies.Policies.Count == 0) await _LoadPolicies();
    }

    /// <summary>Rejects, after the player has heard why, when it is too early for a new guild.</summary>
    public Promise Create(string name, string description, int policyId) => server._waitUntilUnlock(async () =>
    {
        var reply = await UiaData._Retry(async () => await server.sk.CreateGuildIgnoreShortSinceError(name, description, policyId, false));
        await _ExplainBan(reply);
        server.SendLogGuildCreate(reply["guild_id"].AsInt);
    });

    public Promise Update(string name, string description, int policyId, bool isRecruiting) => server._WithRetry(async () =>
    {
        if (!(await server.sk.UpdateGuild(name, description, policyId, false, isRecruiting)).Contains("guild_id")) return;
        var guild = server.Player.Guild.GuildRecord;
        guild.Name = name;
        guild.Description = description;
        guild.IsRecruiting = isRecruiting;
        if (Policies.Find(policyId) is { } policy)
        {
            guild.PolicyId = policy.Id;
            guild.PolicyName = policy.Name;
            guild.PolicyDescription = policy.Description;
        }
    });

    public Promise Dissolve() => server._WithRetry(async () => await server.sk.DeleteGuild());

    /// <param name="name">A part of it. Without one, the guilds are shown that stand for the first policy.</param>
    public Promise Search(string name) => server._WithRetry(_KnowPolicies, async () =>
    {
        var criteria = name != "" ? Wanted with { Name = name } : Wanted with { PolicyId = Policies.Policies.FirstOrDefault()?.Id };
        Found.SetRecords(await server.sk.SearchGuilds(criteria, 1, GuildsOfPage), onlyRecruiting: false);
        await _FindMasters();
    });

    /// <summary>Some of those that take new members, whatever they stand for. Those that have changed last come first.</summary>
    public Promise FindRecruiting() => server._waitUntilUnlock(async () =>
    {
        Found.Records.Clear();
        await UiaData._Retry(_KnowPolicies);
        bool isFound = false;
        foreach (var policy in Policies.Policies)
        {
            try
            {
                var reply = await UiaData._Retry(async () => await server.sk.SearchGuilds(Wanted with { PolicyId = policy.Id }, 1, GuildsOfPage));
                Found.AddRecords(reply, onlyRecruiting: true);
                isFound = true;
            }
            // The others are shown all the same.
            catch (SkError) when (isFound) { }
        }
        await UiaData._Retry(_FindMasters);
        CGuildRecord[] newest = [.. Found.Records.OrderByDescending(guild => guild.UpdatedAt).Take(GuildsOfPage)];
        Found.Records.Clear();
        Found.Records.AddRange(newest);
    });

    /// <summary>Asks to join. Rejects, after the player has heard why, when it is too early for another guild.</summary>
    public Promise Ask(int guildId) => server._waitUntilUnlock(async () =>
        await _ExplainBan(await UiaData._Retry(async () => await server.sk.SendGuildRequestIgnoreShortSinceError(guildId))));

    /// <summary>The player does not want to join any more.</summary>
    public Promise Withdraw() => server._WithRetry(async () => await server.sk.DeleteGuildRequest());

    /// <summary>A guild as the server knows it now, with its master if there is one to show.</summary>
    public Promise<CGuildRecord> Read(int guildId) => server._WithRetry(async () =>
    {
        await _KnowPolicies();
        var guild = (await server.sk.GetGuildRecord(guildId)).As<CGuildRecord>();
        guild.SetGuildMaster((await server._GetOtherPlayerList([guild.MasterPlayerId])).FirstOrDefault());
        return guild;
    });

    static GuildSearchCriteria Wanted => new(SortKey: LastChanged, SortOrder: Descending);

    /// <summary>A guild whose master cannot be shown is left out.</summary>
    async Routine _FindMasters()
    {
        var masters = await server._GetOtherPlayerList([.. Found.Records.Select(guild => guild.MasterPlayerId).Distinct()]);
        await server._CheckFriendConnection(masters);
        await server.GuildRoster._Mark(masters);
        foreach (var guild in Found.Records) guild.SetGuildMaster(masters.Find(player => player.PlayerId == guild.MasterPlayerId));
        Found.Records.RemoveAll(guild => guild.GuildMaster == null);
    }

    async Routine _ExplainBan(SkJsonNode reply)
    {
        if (!SkUtil.HasErrorDetail(reply)) return;
        var reason = Enum.Parse<BrennikErrorId>(reply["error_code"].AsString!);
        await server.DialogNotice(reason == BrennikErrorId.TOO_SHORT_SINCE_BE_EXPELLED_FROM_GUILD
            ? MESSAGE_MD_BOOTSTRAP.BRENNIK_DIALOG_MSG_TOO_SHORT_SINCE_BE_EXPELLED_FROM_GUILD : MESSAGE_MD_BOOTSTRAP.BRENNIK_DIALOG_MSG_TOO_SHORT_SINCE_LEFT_FROM_GUILD,
            [.. SkUtil.ToXStringTag(server.Player.Guild.MyStatus.FreeFrom), ("msg", "")]);
        throw new OperationCanceledException($"No guild for now: {reason}.");
    }
}
