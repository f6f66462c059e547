/*
 * Builds the requests that exchange messages between players and manage push notifications.
 * Message requests keep the default checks or use Quiet, while the requests for push settings
 * mostly skip the checks. Two message requests also carry player data, so that one request
 * contains both changes.
 */
using Sections = System.Collections.Generic.IReadOnlyDictionary<string, System.Text.Json.Nodes.JsonNode>;
using static Quorlane.Client.Backend.BrennikErrorId;

namespace Quorlane.Client.Backend;

// Requests for messages between players, and for push notifications.
public abstract partial class SkIF
{
    public Promise<SkJsonNode> GetMessageQueues(MessageCriteria criteria, int ipp) => Ask(new { criteria, ipp });
    public Promise<SkJsonNode> GetMessageQueuesIgnoreError(MessageCriteria criteria, int ipp) => Ask(new { criteria, ipp }, Quiet, request: "GetMessageQueues");
    /// <summary>
    /// A null label stays in the request as a JSON null, because SkData serializes with the default
    /// options.
    /// </summary>
    public Promise<SkJsonNode> SendMessageQueues(IReadOnlyList<int> playerIds, string message, int? label, string expiredAt, bool serverDeleteFlag) =>
        Ask(new { playerIds, message, label, expiredAt, serverDeleteFlag });
    public Promise<SkJsonNode> SendMessageQueuesIgnoreError(IReadOnlyList<int> playerIds, string message, int? label, string expiredAt, bool serverDeleteFlag) =>
        Ask(new { playerIds, message, label, expiredAt, serverDeleteFlag }, Quiet, request: "SendMessageQueues");
    public Promise<SkJsonNode> DeleteMessageQueues(IReadOnlyList<int> ids) => Ask(new { ids });
    /// <summary>
    /// Has its own request name, so it is not a variant of SendMessageQueues. Message and player
    /// data travel in one request, so the game never has to handle a sent message whose save
    /// request failed separately.
    /// </summary>
    public Promise<SkJsonNode> SendMessageQueuesAndSave(IReadOnlyList<int> playerIds, string message, int? label, string expiredAt, bool serverDeleteFlag, Sections player) =>
        Ask(new { playerIds, message, label, expiredAt, serverDeleteFlag, data = DataOf(player) });
    public Promise<SkJsonNode> DeleteMessageQueuesAndSave(IReadOnlyList<int> ids, Sections player) => Ask(new { ids, data = DataOf(player) });

    /// <summary>
    /// Accepts DEVICE_TOKEN_NOT_SET, which SkError would otherwise treat as an error that the game
    /// only tells the player about.
    /// </summary>
    public Promise<SkJsonNode> AcceptPushNotifications() => Ask(access: AcceptNoChecks(DEVICE_TOKEN_NOT_SET));
    public Promise<SkJsonNode> RegisterPushNotificationSettings() => Ask(access: NoChecks);
    public Promise<SkJsonNode> CreateNotificationChannel(string id, string name, int importance) => Ask(new { id, name, importance }, NoChecks);
    /// <summary>
    /// Accepts UNSUPPORTED_API_CALLED, so a missing push function arrives as a result that the
    /// caller must recognize.
    /// </summary>
    public Promise<SkJsonNode> GetPushNotificationStatus() => Ask(access: AcceptNoChecks(UNSUPPORTED_API_CALLED));
    public Promise<SkJsonNode> GetPushNotificationStatusIgnoreError() => Ask(access: Quiet, request: "GetPushNotificationStatus");
    public Promise<SkJsonNode> BlockPushNotifications() => Ask(access: NoChecks);
    /// <summary>
    /// The three methods that send push notifications use Quiet and have no stricter variant. This
    /// one names its recipients; the other two send only the payload, and leave the choice of
    /// recipients to the service.
    /// </summary>
    public Promise<SkJsonNode> SendPushNotification(IReadOnlyList<int> recipientIds, PushPayload payload) =>
        Ask(new { recipientIds, payload }, Quiet);
    public Promise<SkJsonNode> SendPushNotificationToFriends(PushPayload payload) => Ask(new { payload }, Quiet);
    public Promise<SkJsonNode> SendPushNotificationToAllUsers(PushPayload payload) => Ask(new { payload }, Quiet);
}
