/*
 * Builds the requests for the friend list, its limit and friend requests, and passes them to Ask.
 * Most keep the default checks, because SkError already lists the usual refusals, such as
 * ALREADY_BECOME_FRIEND, as continuable.
 */
using Sections = System.Collections.Generic.IReadOnlyDictionary<string, System.Text.Json.Nodes.JsonNode>;
using static Quorlane.Client.Backend.BrennikErrorId;

namespace Quorlane.Client.Backend;

// Requests about friends.
public abstract partial class SkIF
{
    public Promise<SkJsonNode> GetFriends(int page, int ipp) => Ask(new { page, ipp });
    public Promise<SkJsonNode> SetFriendsLimit(int friendLimit) => Ask(new { friendLimit }, NoChecks);
    /// <summary>
    /// Accepts the two refusals of a new limit. Neither is continuable in SkError, unlike the
    /// similarly named FRIEND_LIMIT_EXCEEDED.
    /// </summary>
    public Promise<SkJsonNode> SetFriendsLimitIgnoreLimitError(int friendLimit) =>
        Ask(new { friendLimit }, AcceptNoChecks(CANNOT_LOWER_FRIENDS_LIMIT, SYSTEM_FRIENDS_LIMIT_EXCEEDED), request: "SetFriendsLimit");
    /// <summary>
    /// Sends the limit and the changed player data in one request, with the data under the same key
    /// "data" as in SavePlayerData.
    /// </summary>
    public Promise<SkJsonNode> SetFriendsLimitAndSave(Sections p, int friendLimit) => Ask(new { data = DataOf(p), friendLimit });
    public Promise<SkJsonNode> GetFriendsLimit() => Ask();
    public Promise<SkJsonNode> SendFriendRequest(int id, bool autoAcception) => Ask(new { id, autoAcception });
    public Promise<SkJsonNode> GetSentRequests(int page, int ipp) => Ask(new { page, ipp });
    public Promise<SkJsonNode> GetReceivedRequests(int page, int ipp) => Ask(new { page, ipp });
    public Promise<SkJsonNode> AcceptFriendRequest(int id) => Ask(new { id });
    public Promise<SkJsonNode> DeleteFriend(int id) => Ask(new { id });
    public Promise<SkJsonNode> DeleteFriendRequest(int id) => Ask(new { id });
    public Promise<SkJsonNode> RefuseFriendRequest(int id) => Ask(new { id });
    /// <summary>
    /// Applies one value to all the listed players; different values need separate calls.
    /// </summary>
    public Promise<SkJsonNode> SetFriendsFavoriteValue(IReadOnlyList<int> playerIds, int favorite) => Ask(new { playerIds, favorite });
}
