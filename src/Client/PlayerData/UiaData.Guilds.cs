/*
 * Gives screens one place on UiaData for everything about guilds, while six objects do the work:
 * office, roster, news, notes, points and season. Each object is created when its property is
 * first read, receives this UiaData, and is reused from then on. The methods add no check, retry
 * or lock of their own, so such rules belong in those classes. Members that start with "Cache"
 * start no loading by themselves; they return what the office or roster holds at that moment.
 */
using Quorlane.Client.Features.Guilds;
using CGuildRecord = Quorlane.Client.Features.Guilds.UiaCacheGuild.CGuildRecord;

namespace Quorlane.Client.PlayerData;

// Guilds. These members have the names that screens use, and call the classes in Features/Guilds.
public sealed partial class UiaData
{
    public GuildOffice GuildOffice => field ??= new(this);
    public GuildRoster GuildRoster => field ??= new(this);
    public GuildNews GuildNews => field ??= new(this);
    public GuildNotes GuildNotes => field ??= new(this);
    public GuildPoints GuildPoints => field ??= new(this);
    public GuildSeason GuildSeason => field ??= new(this);

    public UiaCacheGuild CacheGuildSearch => GuildOffice.Found;
    public UiaCacheGuildPolicy CacheGuildPolicy => GuildOffice.Policies;
    public Promise GetGuildPolicy() => GuildOffice.LoadPolicies();
    public Promise CreateGuild(string name, string description, int policyId) => GuildOffice.Create(name, description, policyId);
    /// <summary>
    /// All four values are required, so a caller that changes one of them must also pass the
    /// current values of the others.
    /// </summary>
    public Promise UpdateGuild(string name, string description, int policyId, bool isRecruiting) => GuildOffice.Update(name, description, policyId, isRecruiting);
    public Promise DeleteGuild() => GuildOffice.Dissolve();
    public Promise GuildSearchByName(string name) => GuildOffice.Search(name);
    public Promise GetRecuroutingGuildList() => GuildOffice.FindRecruiting();
    public Promise SendGuildRequest(int guildId) => GuildOffice.Ask(guildId);
    public Promise DeleteGuildRequest() => GuildOffice.Withdraw();
    public Promise<CGuildRecord> GetGuildRecord(int guildId) => GuildOffice.Read(guildId);

    public UiaCacheOtherPlayerList CacheMyGuildMember => GuildRoster.Members;
    public UiaCacheOtherPlayerList CacheOtherGuildMember => GuildRoster.OthersMembers;
    public UiaCacheOtherPlayerList CacheGuildRequest => GuildRoster.Applicants;
    public int CacheGuildRequestCount => GuildRoster.ApplicantCount;
    /// <summary>
    /// Three whole numbers follow each other here, so the compiler does not notice a wrong order.
    /// </summary>
    public Promise GetGuildRequests(int page, int ipp, int sortOrder) => GuildRoster.LoadApplicants(page, ipp, sortOrder);
    public Promise AcceptGuildRequest(int playerId) => GuildRoster.Accept(playerId);
    public Promise RejectGuildRequest(int playerId) => GuildRoster.Reject(playerId);
    /// <summary>
    /// The list of helpers does not depend on this call, because _GetGuildMemberIds asks the server
    /// for the members itself.
    /// </summary>
    public Promise GetMyGuildMembers() => GuildRoster.LoadMembers();
    public Promise GetOtherGuildMembers(int guildId) => GuildRoster.LoadMembersOf(guildId);
    /// <summary>
    /// Takes no player id, so a caller cannot name a successor here.
    /// </summary>
    public Promise ResignGuildMaster() => GuildRoster.HandOver();
    public Promise DeleteGuildMember(int playerId) => GuildRoster.Expel(playerId);
    public Promise LeaveGuild() => GuildRoster.Leave();
    public Routine<List<UiaOtherPlayer>> _CheckGuildConnection(List<UiaOtherPlayer> players) => GuildRoster._MarkGuildRelations(players);

    public Promise GetMyGuildInfoForGuildTop() => GuildNews.Load();
    public Promise UpdateGuildRewardInfo() => GuildSeason.LoadRewards();
    public Routine _CheckGuildEvent() => GuildSeason._Check();
    public Routine _SendGuildEventPoint() => GuildSeason._SendPoints();
    public Routine _ClaimAndDonateGuildPoint() => GuildPoints._ClaimAndDonate();
    /// <summary>
    /// Returns nothing to await, unlike the routines above.
    /// </summary>
    public void _WriteGuildRankAndEventPointToNative() => GuildSeason.InformCoreOfGuild();
}
