using System.Text.Json.Nodes;
using Quorlane.Client.Backend;
using Quorlane.Client.Backend.Social;
using static Quorlane.Records.SkConst;

namespace Quorlane.Client.PlayerData;

// What players send each other, by itself or in one request with a save.
public sealed partial class UiaData
{
    public const int MessagesAtOnce = 30;

    /// <summary>Does what the games of other players have asked for. A message goes away together with the save that has its effect.</summary>
    public Promise CheckCommandMessage() => _waitUntilUnlock(_CheckCommandMessage);

    public async Routine _CheckCommandMessage()
    {
        while (await _Retry(ObeyMessages) > 0) { }
    }

    /// <returns>How many are left.</returns>
    async Routine<int> ObeyMessages()
    {
        var reply = await sk.GetMessageQueues(new(MQ_LABEL_INTERNAL_MESSAGE), MessagesAtOnce);
        var messages = reply["message_queues"].Select(row => row.As<SkMessageQueue>()).ToList();
        if (messages.Count == 0) return 0;
        // When the save fails they come again, and must not count twice.
        var goBack = Player.Remember();
        try
        {
            foreach (var message in messages) Obey(message);
            return await _SavePlayerDataAndDeleteMessage([.. messages.Select(message => message.Id)]);
        }
        catch
        {
            goBack();
            throw;
        }
    }

    /// <summary>One that makes no sense must not hold up those behind it.</summary>
    void Obey(SkMessageQueue message)
    {
        try { Obey(message, message.GetCommandMessage()); }
        catch (Exception nonsense)
        {
            DebugSystem.PrintError($"Player {message.FromPlayerId} has sent a message that makes no sense: {nonsense.Message}");
        }
    }

    void Obey(SkMessageQueue message, SkMessageQueue.CCommandMessage command)
    {
        switch (command.Kind)
        {
            case IM_KIND_START_RESCUING or IM_KIND_SUCCEED_RESCUING:
                bool succeeded = command.Kind == IM_KIND_SUCCEED_RESCUING;
                Player.RescueRequestHistory.GetRecord(command.IntVal1)?.AddWorker(message, succeeded);
                if (succeeded && Player.RescueRequest is { IsWait: true } own && own.RescueId == command.IntVal1) Player.RescueRequest.Succeed();
                break;
            case IM_KIND_GUEST_WORKER_POINT:
                Player.Restructure.AddGuestPoint(command);
                break;
            case IM_KIND_RESCUE_REWARD_POINT when command.IntVal1 >= 0 && command.IntVal1 <= SkProbability.RESCUE_REWARD_POINT:
                Player.Restructure.AddRescuePoint(command);
                break;
            case IM_KIND_FRIEND_DUNGEON_DISCOVERED:
                FriendDungeons.Take(message.FromPlayerId, command.IntVal1, SkUtil.GetDateTime(command.LongVal1));
                break;
        }
    }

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
