using System.Text.Json.Nodes;
using Quorlane.Engine;

namespace Quorlane.Client.PlayerData;

// What players send each other, by itself or in one request with a save.
public sealed partial class UiaData
{
    public Promise SendMessageQueues(int playerId, string message) => _waitUntilUnlock(async () =>
        await sk.SendMessageQueues([playerId], new JsonObject { ["msg"] = message }.ToJsonString(), null, "", false));

    public Promise DeleteMessageQueues(int id) => _waitUntilUnlock(async () => await sk.DeleteMessageQueues([id]));

    /// <param name="expiredAt">Empty if it stays until it is read.</param>
    public async Routine _SavePlayerDataAndSendMessage(IReadOnlyList<int> playerIds, string message, int? label, string expiredAt, bool serverDeleteFlag) =>
        await _SaveWith(sections => sk.SendMessageQueuesAndSave(playerIds, message, label, expiredAt, serverDeleteFlag, sections));

    /// <returns>How many are left.</returns>
    public async Routine<int> _SavePlayerDataAndDeleteMessage(IReadOnlyList<int> ids)
    {
        var reply = await _SaveWith(sections => sk.DeleteMessageQueuesAndSave(ids, sections));
        return reply["message_queue_count"].AsInt;
    }
}
