using System.Text.Json.Nodes;

namespace Quorlane.BackendService.Social;

/// <summary>Messages that the clients of players send to each other, for example to thank for help.</summary>
sealed class Messages : Area
{
    public object GetMessageQueues(MessageCriteria criteria, int ipp)
    {
        int player = Player;
        // The computer's clock may be ahead, so only delete messages that have certainly expired.
        Data.Run("DELETE FROM messages WHERE receiver = ?1 AND expires <= ?2", player, CertainlyPastTime);
        // Note the time, so that rescuers see that a player who waits for rescue is still there.
        Data.Run("UPDATE players SET updated = ?2 WHERE id = ?1 AND updated < ?2", player, Time);
        return new { message_queues = ReadMessages(player, criteria.Label, maxCount: ipp) };
    }

    List<object> ReadMessages(int player, int? label, int maxCount) => Data.Read("""
        SELECT id, sender, message, created, server_delete, label FROM messages
        WHERE receiver = ?1 AND (?2 IS NULL OR label = ?2) AND (expires IS NULL OR expires > ?3) ORDER BY id LIMIT ?4
        """, row => (object)new
        {
            id = row.GetInt32(0), from_player_id = row.GetInt32(1), message = JsonNode.Parse(row.GetString(2)), created_at = row.GetInt64(3),
            server_delete_flag = row.GetBoolean(4), label = row.IsDBNull(5) ? 0 : row.GetInt32(5),
        }, player, label, Time, maxCount);

    /// <summary>Sends a message to several players.</summary>
    /// <param name="expiredAt">In Unix seconds; empty if the message stays until it is read.</param>
    public void SendMessageQueues(int[] playerIds, string message, int? label, string expiredAt, bool serverDeleteFlag)
    {
        int player = Player;
        if (ParseJson(message) is not JsonObject command) throw new RefusedException("ILLEGAL_ARGUMENT");
        if (label == SkConst.MQ_LABEL_INTERNAL_MESSAGE) Commands.Check(command);
        long? expires = ParseTime(expiredAt);
        foreach (int receiver in playerIds)
        {
            CheckPlayerExists(receiver);
            // Drop a false claim without an error, so that the sender's data is still saved.
            if (ClaimsFalseRescue(command, player, receiver)) continue;
            Data.Run("INSERT INTO messages (receiver, sender, message, label, created, expires, server_delete) VALUES (?1, ?2, ?3, ?4, ?5, ?6, ?7)",
                receiver, player, command.ToJsonString(), label, Time, expires, serverDeleteFlag);
        }
    }

    static long? ParseTime(string seconds)
    {
        if (seconds == "") return null;
        return long.TryParse(seconds, out long time) ? time : throw new RefusedException("ILLEGAL_ARGUMENT");
    }

    public object SendMessageQueuesAndSave(int[] playerIds, string message, int? label, string expiredAt, bool serverDeleteFlag, JsonObject data)
    {
        SendMessageQueues(playerIds, message, label, expiredAt, serverDeleteFlag);
        SaveSections(Player, data);
        return new { balances = Balances(Player) };
    }

    /// <summary>Deletes messages. Ignores those that are already deleted.</summary>
    public object DeleteMessageQueues(int[] ids)
    {
        int player = Player;
        foreach (int id in ids) Data.Run("DELETE FROM messages WHERE receiver = ?1 AND id = ?2", player, id);
        return new { message_queue_count = WaitingMessages };
    }

    public object DeleteMessageQueuesAndSave(int[] ids, JsonObject data)
    {
        DeleteMessageQueues(ids);
        SaveSections(Player, data);
        return new { message_queue_count = WaitingMessages, balances = Balances(Player) };
    }

    /// <summary>Returns whether a message claims a rescue that has not happened, or thanks twice for the same rescue.</summary>
    bool ClaimsFalseRescue(JsonObject command, int sender, int receiver) => (string?)command["kind"] switch
    {
        SkConst.IM_KIND_START_RESCUING or SkConst.IM_KIND_SUCCEED_RESCUING => !SharedResources.IsRescuer(Data, (int)command["int_val1"]!, receiver, sender),
        SkConst.IM_KIND_RESCUE_REWARD_POINT => !SharedResources.Thank(Data, sender, receiver, Time),
        _ => false,
    };

    /// <summary>The number of messages that wait for the player.</summary>
    int WaitingMessages => Data.Find<int>("SELECT count(*) FROM messages WHERE receiver = ?1 AND (expires IS NULL OR expires > ?2)", Player, Time);
}
