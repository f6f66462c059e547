using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;
using CGuildRecord = Quorlane.Client.Features.Guilds.UiaCacheGuild.CGuildRecord;

namespace Quorlane.Client.Features.Guilds;

/// <summary>Founds, changes, dissolves and finds guilds, and asks guilds to accept the player.</summary>
public sealed class GuildOffice(UiaData server)
{
    const int GuildsOfPage = 30, LastChanged = 0, Descending = 1;

    public UiaCacheGuild Found { get; } = new();
    public UiaCacheGuildPolicy Policies { get; } = new();

    public Promise LoadPolicies() => server._WithRetry(_LoadPolicies);
    public async Routine _LoadPolicies() => Policies.Set(await server.sk.GetGuildPolicyRecords());

    /// <summary>Loads the guild policies unless they are already loaded. Screens need them to show the policy of a guild.</summary>
    async Routine _KnowPolicies()
    {
        if (Policies.Policies.Count == 0) await _LoadPolicies();
    }

    /// <summary>Founds a guild. If the player has left another guild too recently, tells him so, and rejects the promise.</summary>
    public Promise Create(string name, string description, int policyId) => server._waitUntilUnlock(async () =>
    {
        var reply = await UiaData._Retry(async () => await server.sk.CreateGuildIgnoreShortSinceError(name, description, policyId, autoAccept: false));
        await _ExplainBan(reply);
        server.SendLogGuildCreate(reply["guild_id"].AsInt);
    });

    public Promise Update(string name, string description, int policyId, bool isRecruiting) => server._WithRetry(async () =>
    {
        var reply = await server.sk.UpdateGuild(name, description, policyId, autoAccept: false, isRecruiting);
        if (!reply.Contains("guild_id")) return;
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

    /// <param name="name">A part of the guild's name. If it is empty, finds guilds with the first of the <see cref="Policies"/> instead.</param>
    public Promise Search(string name) => server._WithRetry(_KnowPolicies, async () =>
    {
        var criteria = name != "" ? NewestFirst with { Name = name } : NewestFirst with { PolicyId = Policies.Policies.FirstOrDefault()?.Id };
        Found.SetRecords(await server.sk.SearchGuilds(criteria, page: 1, GuildsOfPage), onlyRecruiting: false);
        await _FindMasters();
    });

    /// <summary>Searches for guilds that accept new members, and keeps those that were changed most recently.</summary>
    public Promise FindRecruiting() => server._waitUntilUnlock(async () =>
    {
        Found.Records.Clear();
        await UiaData._Retry(_KnowPolicies);
        bool hasAnswer = false;
        foreach (var policy in Policies.Policies)
        {
            try
            {
                var reply = await UiaData._Retry(async () => await server.sk.SearchGuilds(NewestFirst with { PolicyId = policy.Id }, page: 1, GuildsOfPage));
                Found.AddRecords(reply, onlyRecruiting: true);
                hasAnswer = true;
            }
            // If this search fails, keep the guilds that earlier searches have found. There is one search for each policy.
            catch (SkError) when (hasAnswer) { }
        }
        await UiaData._Retry(_FindMasters);
        CGuildRecord[] newest = [.. Found.Records.OrderByDescending(guild => guild.UpdatedAt).Take(GuildsOfPage)];
        Found.Records.Clear();
        Found.Records.AddRange(newest);
    });

    /// <summary>Asks a guild to accept the player. If he has left another guild too recently, tells him so, and rejects the promise.</summary>
    public Promise Ask(int guildId) => server._waitUntilUnlock(async () =>
        await _ExplainBan(await UiaData._Retry(async () => await server.sk.SendGuildRequestIgnoreShortSinceError(guildId))));

    /// <summary>Withdraws the player's request to join a guild.</summary>
    public Promise Withdraw() => server._WithRetry(async () => await server.sk.DeleteGuildRequest());

    /// <summary>Loads the current data of a guild, and the data of its master if that can be read.</summary>
    public Promise<CGuildRecord> Read(int guildId) => server._WithRetry(async () =>
    {
        await _KnowPolicies();
        var guild = (await server.sk.GetGuildRecord(guildId)).As<CGuildRecord>();
        guild.SetGuildMaster((await server._GetOtherPlayerList([guild.MasterPlayerId])).FirstOrDefault());
        return guild;
    });

    static GuildSearchCriteria NewestFirst => new(SortKey: LastChanged, SortOrder: Descending);

    /// <summary>Loads the masters of the found guilds. Removes guilds without one, because lists show the master.</summary>
    async Routine _FindMasters()
    {
        var masters = await server._GetOtherPlayerList([.. Found.Records.Select(guild => guild.MasterPlayerId).Distinct()]);
        await server._CheckFriendConnection(masters);
        await server.GuildRoster._MarkGuildRelations(masters);
        foreach (var guild in Found.Records) guild.SetGuildMaster(masters.Find(player => player.PlayerId == guild.MasterPlayerId));
        Found.Records.RemoveAll(guild => guild.GuildMaster == null);
    }

    async Routine _ExplainBan(SkJsonNode reply)
    {
        if (!SkUtil.HasErrorDetail(reply)) return;
        var reason = Enum.Parse<BrennikErrorId>(reply["error_code"].AsString!);
        bool wasExpelled = reason == BrennikErrorId.TOO_SHORT_SINCE_BE_EXPELLED_FROM_GUILD;
        var text = wasExpelled ? MESSAGE_MD_BOOTSTRAP.BRENNIK_DIALOG_MSG_TOO_SHORT_SINCE_BE_EXPELLED_FROM_GUILD
            : MESSAGE_MD_BOOTSTRAP.BRENNIK_DIALOG_MSG_TOO_SHORT_SINCE_LEFT_FROM_GUILD;
        var banEnd = server.Player.Guild.MyStatus.FreeFrom;
        // The texts also have room for an error message ("msg"), which is not needed here.
        KorvoXStringTag noErrorMessage = ("msg", "");
        await server.DialogNotice(text, [.. SkUtil.ToXStringTag(banEnd), noErrorMessage]);
        throw new OperationCanceledException($"No guild for now: {reason}.");
    }
}
