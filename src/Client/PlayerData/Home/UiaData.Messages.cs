using System.Text.Json.Nodes;
using Quorlane.Client.Backend;
using Quorlane.Client.Backend.Social;
using static Quorlane.Records.SkConst;

namespace Quorlane.Client.PlayerData;

// Messages between players. They are sent alone, or in one request with a save of the player's data.
public sealed partial class UiaData
{
    public const int MessagesAtOnce = 30;

    /// <summary>Applies the messages that the games of other players have sent, such as rewards for help.</summary>
    public Promise CheckCommandMessage() => _waitUntilUnlock(_CheckCommandMessage);

    public async Routine _CheckCommandMessage()
    {
        while (await _Retry(ApplyMessages) > 0) { }
    }

    /// <summary>Applies some of the messages that wait on the server. Returns how many are still waiting.</summary>
    async Routine<int> ApplyMessages()
    {
        var reply = await sk.GetMessageQueues(new(MQ_LABEL_INTERNAL_MESSAGE), MessagesAtOnce);
        var messages = reply["message_queues"].Select(row => row.As<SkMessageQueue>()).ToList();
        if (messages.Count == 0) return 0;
        // Remember the player's data, to restore it if the save fails. The server then sends the same messages again.
        var restoreRecord = Player.Remember();
        try
        {
            foreach (var message in messages) Apply(message);
            return await _SavePlayerDataAndDeleteMessage([.. messages.Select(message => message.Id)]);
        }
        catch
        {
            restoreRecord();
            throw;
        }
    }

    /// <summary>Applies the effect of one message. An invalid message is only logged, so that it does not block the messages after it.</summary>
    void Apply(SkMessageQueue message)
    {
        try { Apply(message, message.GetCommandMessage()); }
        catch (Exception nonsense)
        {
            DebugSystem.PrintError($"Player {message.FromPlayerId} has sent a message that makes no sense: {nonsense.Message}");
        }
    }

    void Apply(SkMessageQueue message, SkMessageQueue.CCommandMessage command)
    {
        switch (command.Kind)
        {
            case IM_KIND_START_RESCUING or IM_KIND_SUCCEED_RESCUING:
                bool hasSucceeded = command.Kind == IM_KIND_SUCCEED_RESCUING;
                int requestId = command.IntVal1;
                // A "worker" is a player who tries to rescue this player's party. He has sent the message.
                Player.RescueRequestHistory.GetRecord(requestId)?.AddWorker(message, hasSucceeded);
                bool isCurrentRequest = Player.RescueRequest.IsWait && Player.RescueRequest.RescueId == requestId;
                if (hasSucceeded && isCurrentRequest) Player.RescueRequest.Succeed();
                break;
            case IM_KIND_GUEST_WORKER_POINT:
                // "Restructure" collects the support points that the player earns by helping others.
                Player.Restructure.AddGuestPoint(command);
                break;
            // IntVal1 is the number of points. Ignore a message with more points than the game ever sends.
            case IM_KIND_RESCUE_REWARD_POINT when command.IntVal1 >= 0 && command.IntVal1 <= SkProbability.RESCUE_REWARD_POINT:
                Player.Restructure.AddRescuePoint(command);
                break;
            case IM_KIND_FRIEND_DUNGEON_DISCOVERED:
                int discoveredArea = command.IntVal1;
                var closesAt = SkUtil.GetDateTime(command.LongVal1);
                FriendDungeons.AddShared(message.FromPlayerId, discoveredArea, closesAt);
                break;
        }
    }

    public Promise SendMessageQueues(int playerId, string message) => _waitUntilUnlock(async () =>
        await sk.SendMessageQueues([playerId], new JsonObject { ["msg"] = message }.ToJsonString(), null, "", false));

    public Promise DeleteMessageQueues(int id) => _waitUntilUnlock(async () => await sk.DeleteMessageQueues([id]));

    /// <summary>Saves the player's data and sends a message to other players in the same request.</summary>
    /// <param name="expiredAt">When the message is deleted; empty to keep it until it is read.</param>
    public async Routine _SavePlayerDataAndSendMessage(IReadOnlyList<int> playerIds, string message, int? label, string expiredAt, bool serverDeleteFlag) =>
        await _SaveWith(sections => sk.SendMessageQueuesAndSave(playerIds, message, label, expiredAt, serverDeleteFlag, sections));

    /// <summary>Saves the player's data and deletes messages in the same request. Returns how many messages still wait on the server.</summary>
    public async Routine<int> _SavePlayerDataAndDeleteMessage(IReadOnlyList<int> ids)
    {
        var reply = await _SaveWith(sections => sk.DeleteMessageQueuesAndSave(ids, sections));
        return reply["message_queue_count"].AsInt;
    }
}
