using System.Text.Json.Nodes;

namespace Quorlane.BackendService.Social;

/// <summary>What the games of players leave for each other. A message stays until its receiver has dealt with it, and deletes it together with the result.</summary>
sealed class Messages : Area
{
    public object GetMessageQueues(MessageCriteria criteria, int ipp)
    {
        int player = Player;
        Data.Run("DELETE FROM messages WHERE receiver = ?1 AND expires <= ?2", player, LongAgo);
        // Whoever waits for rescue looks again and again, and others see that they are still there.
        Data.Run("UPDATE players SET updated = ?2 WHERE id = ?1 AND updated < ?2", player, Time);
        return new
        {
            message_queues = Data.Read("""
                SELECT id, sender, message, created, server_delete, label FROM messages
                WHERE receiver = ?1 AND (?2 IS NULL OR label = ?2) AND (expires IS NULL OR expires > ?4) ORDER BY id LIMIT ?3
                """, row => new
                {
                    id = row.GetInt32(0), from_player_id = row.GetInt32(1), message = JsonNode.Parse(row.GetString(2)), created_at = row.GetInt64(3),
                    server_delete_flag = row.GetBoolean(4), label = row.IsDBNull(5) ? 0 : row.GetInt32(5),
                }, player, criteria.Label, ipp, Time),
        };
    }

    /// <param name="message">A JSON object.</param>
    /// <param name="expiredAt">Seconds since 1970, or empty when it stays until it is read.</param>
    public void SendMessageQueues(int[] playerIds, string message, int? label, string expiredAt, bool serverDeleteFlag)
    {
        int player = Player;
        if (Parse(message) is not JsonObject command) throw new RefusedException("ILLEGAL_ARGUMENT");
        if (label == SkConst.MQ_LABEL_INTERNAL_MESSAGE) Commands.Check(command);
        long? expires = expiredAt == "" ? null : long.TryParse(expiredAt, out long time) ? time : throw new RefusedException("ILLEGAL_ARGUMENT");
        foreach (int receiver in playerIds)
        {
            Know(receiver);
            if (IsFalseClaim(command, player, receiver)) continue;
            Data.Run("INSERT INTO messages (receiver, sender, message, label, created, expires, server_delete) VALUES (?1, ?2, ?3, ?4, ?5, ?6, ?7)",
                receiver, player, command.ToJsonString(), label, Time, expires, serverDeleteFlag);
        }
    }

    public object SendMessageQueuesAndSave(int[] playerIds, string message, int? label, string expiredAt, bool serverDeleteFlag, JsonObject data)
    {
        SendMessageQueues(playerIds, message, label, expiredAt, serverDeleteFlag);
        SaveSections(Player, data);
        return new { balances = Balances(Player) };
    }

    /// <summary>Those that are gone already do not matter.</summary>
    public object DeleteMessageQueues(int[] ids)
    {
        int player = Player;
        foreach (int id in ids) Data.Run("DELETE FROM messages WHERE receiver = ?1 AND id = ?2", player, id);
        return new { message_queue_count = Waiting };
    }

    public object DeleteMessageQueuesAndSave(int[] ids, JsonObject data)
    {
        DeleteMessageQueues(ids);
        SaveSections(Player, data);
        return new { message_queue_count = Waiting, balances = Balances(Player) };
    }

    /// <summary>Only who has set out for a party can bring it back, and each rescue is thanked for once. The sender's save must not fail for it.</summary>
    bool IsFalseClaim(JsonObject command, int sender, int receiver) => (string?)command["kind"] switch
    {
        SkConst.IM_KIND_START_RESCUING or SkConst.IM_KIND_SUCCEED_RESCUING => !SharedResources.IsRescuer(Data, (int)command["int_val1"]!, receiver, sender),
        SkConst.IM_KIND_RESCUE_REWARD_POINT => !SharedResources.Thank(Data, sender, receiver, Time),
        _ => false,
    };

    int Waiting => Data.Find<int>("SELECT count(*) FROM messages WHERE receiver = ?1 AND (expires IS NULL OR expires > ?2)", Player, Time);
}
