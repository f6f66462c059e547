/*
 * Creates, finds and messages shared records. The methods carry a prefix that the server's request
 * names lack, so each one passes its request name explicitly; a new method that omits it would
 * send the prefixed name. Several methods share the SendMessage request and differ in the message
 * value and in which refusals count as success. AcceptUnsent ties that to one reason, while Accept
 * lists errors without a reason.
 */
using Quorlane.Client.Backend.Access;
using Sections = System.Collections.Generic.IReadOnlyDictionary<string, System.Text.Json.Nodes.JsonNode>;
using static Quorlane.Client.Backend.BrennikErrorId;

namespace Quorlane.Client.Backend;

// Requests for records that players share for a limited time, such as calls for rescue and guild missions.
public abstract partial class SkIF
{
    /// <summary>
    /// The lifetime is in seconds, while SkProbability gives the rescue period in minutes: 30
    /// minutes must be passed as 1800.
    /// </summary>
    public Promise<SkJsonNode> SRCreateResource(int type, string resourceValue, int effectiveSeconds) =>
        Ask(new { type, resourceValue, effectiveSeconds }, request: "CreateResource");
    public Promise<SkJsonNode> SRSendMessage(int resourceId, string messageValue) => Ask(new { resourceId, messageValue }, request: "SendMessage");
    /// <summary>
    /// SEND_MESSAGE_FAILED counts as success only with this reason, so success does not prove that
    /// the message was delivered.
    /// </summary>
    public Promise<SkJsonNode> SRSendMessageForRescueStart(int resourceId) =>
        Ask(new { resourceId, messageValue = SkConst.IM_KIND_START_RESCUING }, AcceptUnsent("CANNOT_START_RESCUING"), request: "SendMessage");
    /// <summary>
    /// Also accepts a record that no longer exists, and names no reason for a failed message,
    /// unlike the message that starts a rescue.
    /// </summary>
    public Promise<SkJsonNode> SRSendMessageForRescueSucceed(int resourceId) =>
        Ask(new { resourceId, messageValue = SkConst.IM_KIND_SUCCEED_RESCUING }, Accept(SHARED_RESOURCE_NOT_FOUND, SEND_MESSAGE_FAILED), request: "SendMessage");
    public Promise<SkJsonNode> SRSendMessageForGuildEventPoint(int resourceId, int guildEventPoint) =>
        Ask(new { resourceId, messageValue = Count(guildEventPoint) }, AcceptUnsent("CANNOT_SEND_COUNT"), request: "SendMessage");
    public Promise<SkJsonNode> SRGetMessages(int resourceId, int searchOrder, int page, int ipp) =>
        Ask(new { resourceId, searchOrder, page, ipp }, request: "GetMessages");
    /// <summary>
    /// Hides errors but keeps the default check for new content files. A failed request yields a
    /// node that contains null, which enumerates as empty, just like a reply without messages.
    /// </summary>
    public Promise<SkJsonNode> SRGetMessagesIgnoreError(int resourceId, int searchOrder, int page, int ipp) =>
        Ask(new { resourceId, searchOrder, page, ipp }, new() { IgnoreError = true, ErrorInfoThroughOnIgnoreError = true }, request: "GetMessages");
    public Promise<SkJsonNode> SRSearchResources(SharedResourceSearchCriteria searchCriteria, int searchOrder, int page, int ipp) =>
        Ask(new { searchCriteria, searchOrder, page, ipp }, request: "SearchResources");
    public Promise<SkJsonNode> SRGetResourcesByIds(IReadOnlyList<int> resourceIds) => Ask(new { resourceIds }, request: "GetResourcesByIds");
    public Promise<SkJsonNode> SRGetResourcesByPlayerIds(IReadOnlyList<int> playerIds) => Ask(new { playerIds }, request: "GetResourcesByPlayerIds");
    public Promise<SkJsonNode> SRCreateResourceWithUniqueKey(int type, string uniqueKey, string resourceValue, int effectiveSeconds) =>
        Ask(new { type, uniqueKey, resourceValue, effectiveSeconds }, request: "CreateResourceWithUniqueKey");
    /// <summary>
    /// Success means that a record with this key exists, not that this call created it. Use the
    /// variant without accepted errors where the difference matters.
    /// </summary>
    public Promise<SkJsonNode> SRCreateResourceWithUniqueIgnoreErrorKeyAlreadyCreated(int type, string uniqueKey, string resourceValue, int effectiveSeconds) =>
        Ask(new { type, uniqueKey, resourceValue, effectiveSeconds }, Accept(ALREADY_CREATED_SHARED_RESOURCE), request: "CreateResourceWithUniqueKey");
    public Promise<SkJsonNode> SRGetResourcesByUniqueKeys(int type, IReadOnlyList<string> uniqueKeys) =>
        Ask(new { type, uniqueKeys }, request: "GetResourcesByUniqueKeys");
    /// <summary>
    /// Message and player data travel in one request, so the accepted refusal applies to the
    /// request as a whole, not to the message alone.
    /// </summary>
    public Promise<SkJsonNode> SRSendMessageAndSaveForGuildEventPoint(int resourceId, int guildEventPoint, Sections player) =>
        Ask(new { resourceId, messageValue = Count(guildEventPoint), data = DataOf(player) }, AcceptUnsent("CANNOT_SEND_COUNT"), request: "SendMessageAndSave");

    /// <summary>
    /// Builds the message value from the kind, a comma and the points: 50 points give the kind
    /// followed by ",50". The number is written without group separators, so 1500 adds no second
    /// comma.
    /// </summary>
    static string Count(int points) => $"{SkConst.SR_MSG_VALUE_GUILD_MISSION},{points}";

    /// <summary>Settings for a message to another player. If the server refuses the message for the given reason, the request still succeeds.</summary>
    static SkAccessBase AcceptUnsent(string reason) => new() { ToSuccess = [SEND_MESSAGE_FAILED], ToSuccessReason = reason };
}
