/*
 * Builds the requests for founding, joining, running and leaving a guild, and for its points and
 * notes. Each goes through Ask with the default checks, unless a variant passes Quiet or a list of
 * accepted errors. Such a variant names the plain request explicitly, so the service cannot tell
 * the two apart.
 */
using static Quorlane.Client.Backend.BrennikErrorId;

namespace Quorlane.Client.Backend;

// Requests for guilds.
public abstract partial class SkIF
{
    public Promise<SkJsonNode> GetMyGuildStatus() => Ask();
    public Promise<SkJsonNode> GetMyGuildStatusIgnoreError() => Ask(access: Quiet, request: "GetMyGuildStatus");
    public Promise<SkJsonNode> GetMyGuildRecord() => Ask();
    /// <summary>
    /// Accepts both waiting-time errors, after leaving a guild and after being expelled. SkError
    /// does not list them as continuable, so a caller that expects them needs this variant and must
    /// check the reply for them.
    /// </summary>
    public Promise<SkJsonNode> CreateGuildIgnoreShortSinceError(string name, string description, int policyId, bool autoAccept) =>
        Ask(new { name, description, policyId, autoAccept }, Accept(TOO_SHORT_SINCE_LEFT_FROM_GUILD, TOO_SHORT_SINCE_BE_EXPELLED_FROM_GUILD), request: "CreateGuild");
    /// <summary>
    /// Sends all the settings together, including unchanged ones, so the caller must supply their
    /// current values. Only this request contains isRecruiting; CreateGuild has no such member.
    /// </summary>
    public Promise<SkJsonNode> UpdateGuild(string name, string description, int policyId, bool autoAccept, bool isRecruiting) =>
        Ask(new { name, description, policyId, autoAccept, isRecruiting });
    public Promise<SkJsonNode> DeleteGuild() => Ask();
    public Promise<SkJsonNode> GetGuildPolicyRecords() => Ask();
    public Promise<SkJsonNode> SearchGuilds(GuildSearchCriteria criteria, int page, int ipp) => Ask(new { criteria, page, ipp });
    /// <summary>
    /// The parameter is guild_id here, but guildId in GetGuildMembers and GetGuildRecord. The
    /// spelling becomes the JSON key, so making them uniform would change the request.
    /// </summary>
    public Promise<SkJsonNode> SendGuildRequestIgnoreShortSinceError(int guild_id) =>
        Ask(new { guild_id }, Accept(TOO_SHORT_SINCE_LEFT_FROM_GUILD, TOO_SHORT_SINCE_BE_EXPELLED_FROM_GUILD), request: "SendGuildRequest");
    public Promise<SkJsonNode> DeleteGuildRequest() => Ask();
    public Promise<SkJsonNode> GetGuildRequests(int page, int ipp, int sortOrder) => Ask(new { page, ipp, sortOrder });
    public Promise<SkJsonNode> RejectGuildRequest(int player_id) => Ask(new { player_id });
    public Promise<SkJsonNode> AcceptGuildRequest(int player_id) => Ask(new { player_id });
    public Promise<SkJsonNode> GetMyGuildMembers() => Ask();
    public Promise<SkJsonNode> GetMyGuildMembersIgnoreError() => Ask(access: Quiet, request: "GetMyGuildMembers");
    public Promise<SkJsonNode> DeleteGuildMember(int player_id) => Ask(new { player_id });
    public Promise<SkJsonNode> ResignGuildMaster() => Ask();
    public Promise<SkJsonNode> LeaveGuild() => Ask();
    public Promise<SkJsonNode> ClaimGuildPoint() => Ask();
    /// <summary>
    /// POINT_LIMIT_OVER is continuable in SkError anyway; this variant accepts it, so that the
    /// caller can deal with it itself.
    /// </summary>
    public Promise<SkJsonNode> ClaimGuildPointIgnoreErrorPointLimitOver() => Ask(access: Accept(POINT_LIMIT_OVER), request: "ClaimGuildPoint");
    public Promise<SkJsonNode> DonateGuildPoint(int point) => Ask(new { point });
    /// <summary>
    /// Accepts both reasons to refuse a donation: the donation limit, and too few points.
    /// </summary>
    public Promise<SkJsonNode> DonateGuildPointIgnoreErrorPoint(int point) =>
        Ask(new { point }, Accept(DONATE_GUILD_POINT_LIMIT_EXCEEDED, INSUFFICIENT_GUILD_POINT), request: "DonateGuildPoint");
    public Promise<SkJsonNode> GetGuildMembers(int guildId) => Ask(new { guildId });
    public Promise<SkJsonNode> GetGuildRecord(int guildId) => Ask(new { guildId });
    public Promise<SkJsonNode> GetGuildNotes(int page, int ipp) => Ask(new { page, ipp });
    public Promise<SkJsonNode> WriteGuildNote(string text) => Ask(new { text });
}
