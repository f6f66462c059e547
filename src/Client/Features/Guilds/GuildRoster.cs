using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Features.Guilds;

/// <summary>The members of guilds, and the players who ask to join the player's guild.</summary>
public sealed class GuildRoster(UiaData server)
{
    const int RequestsOfPage = 30, OldestFirst = 1;

    readonly UiaCacheGuildConnection connections = new();

    public UiaCacheOtherPlayerList Members { get; } = new();
    public UiaCacheOtherPlayerList OthersMembers { get; } = new();

    /// <summary>The players who ask to join the player's guild. Players whose data cannot be read are missing.</summary>
    public UiaCacheOtherPlayerList Applicants { get; } = new();
    /// <summary>The number of players who ask to join the player's guild, including those whose data cannot be read.</summary>
    [NotAuthored] public int ApplicantCount { get; private set; }

    public Promise LoadMembers() => server._WithRetry(_LoadMembers);
    public Promise LoadMembersOf(int guildId) => server._WithRetry(async () => OthersMembers.SetRecords(await _Show((await server.sk.GetGuildMembers(guildId))["members"])));
    public Promise LoadApplicants(int page, int ipp, int sortOrder) => server._WithRetry(async () =>
    {
        var reply = await server.sk.GetGuildRequests(page, ipp, sortOrder);
        ApplicantCount = reply["count"].AsInt;
        Applicants.SetRecords(await _Show(reply["guild_requests"]));
    });

    public Promise Accept(int playerId) => server._WithRetry(async () => await server.sk.AcceptGuildRequest(playerId));
    public Promise Reject(int playerId) => server._WithRetry(async () => await server.sk.RejectGuildRequest(playerId));

    /// <summary>Hands the guild over to another member. The server chooses the new master.</summary>
    public Promise HandOver() => server._WithRetry(async () =>
    {
        await server.sk.ResignGuildMaster();
        await UiaData._Retry(_LoadMembers);
    });

    public Promise Expel(int playerId) => server._WithRetry(async () =>
    {
        await server.sk.DeleteGuildMember(playerId);
        await UiaData._Retry(_LoadMembers);
    });

    public Promise Leave() => server._WithRetry(async () => await server.sk.LeaveGuild());

    public void ForgetApplicants()
    {
        ApplicantCount = 0;
        Applicants.Records.Clear();
    }

    /// <summary>Loads all players who ask to join the player's guild. The server answers only the guild's master.</summary>
    public async Routine _LoadAllApplicants()
    {
        ForgetApplicants();
        await UiaData._GetPagedAll(async page =>
        {
            var reply = await server.sk.GetGuildRequests(page, RequestsOfPage, OldestFirst);
            var ids = IdsOf(reply["guild_requests"]);
            ApplicantCount += ids.Count;
            Applicants.Records.AddRange(await server._GetOtherPlayerList(ids));
            int nextPage = reply["next_page"].AsInt;
            return nextPage;
        });
    }

    /// <summary>Marks the members of the player's guild and, for the guild's master, the players who ask to join it.</summary>
    /// <returns>The given list.</returns>
    public async Routine<List<UiaOtherPlayer>> _MarkGuildRelations(List<UiaOtherPlayer> players)
    {
        if (!server.Player.Guild.IsMember) return players;
        connections.SetMemberList(IdsOf((await server.sk.GetMyGuildMembers())["members"]));
        connections.ClearReceivedList();
        if (server.Player.Guild.IsMaster) connections.SetReceivedList(await _LoadApplicantIds());
        var members = connections.GetMemberIds().ToHashSet();
        var applicants = connections.GetReceivedIds().ToHashSet();
        foreach (var player in players)
        {
            if (members.Contains(player.PlayerId)) player.IsSameGuild = true;
            else if (applicants.Contains(player.PlayerId)) player.IsGuildReceived = true;
        }
        return players;
    }

    async Routine<List<int>> _LoadApplicantIds()
    {
        var applicantIds = new List<int>();
        await UiaData._GetPagedAll(async page =>
        {
            var reply = await server.sk.GetGuildRequests(page, RequestsOfPage, OldestFirst);
            applicantIds.AddRange(IdsOf(reply["guild_requests"]));
            int nextPage = reply["next_page"].AsInt;
            return nextPage;
        });
        return applicantIds;
    }

    async Routine _LoadMembers() => Members.SetRecords(await _Show((await server.sk.GetMyGuildMembers())["members"]));
    async Routine<List<UiaOtherPlayer>> _Show(SkJsonNode rows) => await server._CheckFriendConnection(await server._GetOtherPlayerList(IdsOf(rows)));
    static List<int> IdsOf(SkJsonNode rows) => [.. rows.Select(row => row["player_id"].AsInt)];
}
