using System.Text.Json.Nodes;

namespace Quorlane.BackendService.Social;

/// <summary>Answers requests about shared resources: calls for help and guild missions. A message from a player can change the state of a resource.</summary>
sealed class SharedResources : Area
{
    const string OpenCall = SkConst.SR_VALUE_OPEN, AnsweredCall = "1";

    /// <summary>Seconds until an expired call for help is deleted. Until then, the rescued player can still thank the rescuer.</summary>
    const int SecondsKeptAfterExpiry = 7 * 24 * 60 * 60;

    const string SelectUnexpired = "SELECT id, player, type, unique_key, value, created, updated, expires FROM shared_resources WHERE expires > ?1 AND ";

    public object CreateResource(int type, string resourceValue, int effectiveSeconds) => Create(type, null, resourceValue, effectiveSeconds);

    public object CreateResourceWithUniqueKey(int type, string uniqueKey, string resourceValue, int effectiveSeconds) => Create(type, uniqueKey, resourceValue, effectiveSeconds);

    public object GetResourcesByIds(int[] resourceIds) => FindEach(resourceIds, FindById);
    public object GetResourcesByPlayerIds(int[] playerIds) => FindEach(playerIds, player => Find("player = ?2", player));
    public object GetResourcesByUniqueKeys(int type, string[] uniqueKeys) => FindEach(uniqueKeys, key => FindByKey(type, key));

    public object GetMessages(int resourceId, int searchOrder, int page, int ipp)
    {
        // Refuse the request if the resource has expired.
        _ = ReadResource(resourceId);
        int count = Data.Find<int>("SELECT count(*) FROM shared_messages WHERE resource = ?1", resourceId);
        int messagesPerPage = ipp;
        var messages = Data.Read("SELECT id, player, value, created FROM shared_messages WHERE resource = ?1 ORDER BY id LIMIT ?2 OFFSET ?3",
            row => (object)new { id = row.GetInt32(0), player_id = row.GetInt32(1), value = row.GetString(2), created_at = row.GetInt64(3) },
            resourceId, messagesPerPage, OffsetOf(page, messagesPerPage));
        return Page("messages", count, page, messagesPerPage, messages);
    }

    public object SendMessage(int resourceId, string messageValue)
    {
        int player = Player;
        var (type, value) = ReadResource(resourceId);
        string newValue = type switch
        {
            SkConst.SR_TYPE_RESCUE => AnswerCall(resourceId, player, value, messageValue),
            SkConst.SR_TYPE_GUILD_MISSION => SubtractEarnedPoints(value, messageValue),
            _ => value,
        };
        Data.Run("INSERT INTO shared_messages (resource, player, value, created) VALUES (?1, ?2, ?3, ?4)", resourceId, player, messageValue, Time);
        Data.Run("UPDATE shared_resources SET value = ?2, updated = ?3 WHERE id = ?1", resourceId, newValue, Time);
        return new { shared_resource = FindById(resourceId)[0] };
    }

    public object SendMessageAndSave(int resourceId, string messageValue, JsonObject data)
    {
        SendMessage(resourceId, messageValue);
        SaveSections(Player, data);
        return new { shared_resource = FindById(resourceId)[0], balances = Balances(Player) };
    }

    /// <summary>Returns the new state of a call for help, open or answered, after a player's message. Refuses a message that comes too late.</summary>
    string AnswerCall(int callId, int player, string state, string message)
    {
        bool isOpen = state == OpenCall;
        if (message == SkConst.IM_KIND_START_RESCUING && !isOpen) throw Refusal("CANNOT_START_RESCUING");
        if (message != SkConst.IM_KIND_SUCCEED_RESCUING) return state;
        bool canRescue = isOpen && HasSetOut(Data, callId, player);
        return canRescue ? AnsweredCall : throw Refusal("CANNOT_SUCCEED_RESCUING");
    }

    /// <summary>Returns whether a player has set out to answer a call for rescue.</summary>
    public static bool HasSetOut(Database data, int callId, int player) => data.Find<int>(
        "SELECT count(*) FROM shared_messages WHERE resource = ?1 AND player = ?2 AND value = ?3", callId, player, SkConst.IM_KIND_START_RESCUING) > 0;

    /// <summary>Returns whether a player has set out to rescue the party for which the owner has called for help.</summary>
    public static bool IsRescuer(Database data, int callId, int owner, int player) => data.Find<int>(
        "SELECT count(*) FROM shared_resources WHERE id = ?1 AND player = ?2 AND type = ?3", callId, owner, SkConst.SR_TYPE_RESCUE) > 0
        && HasSetOut(data, callId, player);

    /// <summary>Notes that a player has thanked a rescuer.</summary>
    /// <returns>False if the rescuer has not rescued a party of this player, or was already thanked.</returns>
    public static bool Thank(Database data, int owner, int rescuer, long time) => data.Run("""
        INSERT INTO shared_messages (resource, player, value, created)
        SELECT id, ?1, ?4, ?6 FROM shared_resources WHERE player = ?1 AND type = ?3
            AND EXISTS (SELECT 1 FROM shared_messages WHERE resource = shared_resources.id AND player = ?2 AND value = ?5)
            AND NOT EXISTS (SELECT 1 FROM shared_messages WHERE resource = shared_resources.id AND player = ?1 AND value = ?4)
        LIMIT 1
        """, owner, rescuer, SkConst.SR_TYPE_RESCUE, SkConst.IM_KIND_RESCUE_REWARD_POINT, SkConst.IM_KIND_SUCCEED_RESCUING, time) > 0;

    /// <summary>Counts a guild mission down by the points in a member's message. Returns the new count.</summary>
    static string SubtractEarnedPoints(string value, string message)
    {
        if (message.Split(',') is not [SkConst.SR_MSG_VALUE_GUILD_MISSION, var count]) throw Refusal("CANNOT_SEND_COUNT");
        if (!int.TryParse(count, out int earnedPoints) || earnedPoints < 0) throw Refusal("CANNOT_SEND_COUNT");
        int newValue = int.Parse(value) - earnedPoints;
        return newValue >= 0 ? $"{newValue}" : throw Refusal("CANNOT_SEND_COUNT");
    }

    static RefusedException Refusal(string reason) => new("SEND_MESSAGE_FAILED", new JsonObject { ["send_message"] = reason });

    object Create(int type, string? key, string value, int seconds)
    {
        int player = Player;
        if (seconds <= 0) throw new RefusedException("ILLEGAL_ARGUMENT");
        DeleteOldResources();
        if (key != null && FindByKey(type, key).Count > 0) throw new RefusedException("ALREADY_CREATED_SHARED_RESOURCE");
        int ownerGuild = OwnerGuildOf(type);
        int id = Data.Find<int>("""
            INSERT INTO shared_resources (player, type, unique_key, value, created, updated, expires, guild) VALUES (?1, ?2, ?3, ?4, ?5, ?5, ?6, ?7) RETURNING id
            """, player, type, key, value, Time, Time + seconds, ownerGuild);
        return new { shared_resource = FindById(id)[0] };
    }

    /// <summary>Deletes calls for help and guild missions a week after their end. Until then, a rescued player can thank the rescuer.</summary>
    void DeleteOldResources()
    {
        long deletedUntil = CertainlyPastTime - SecondsKeptAfterExpiry;
        Data.Run("DELETE FROM shared_messages WHERE resource IN (SELECT id FROM shared_resources WHERE expires <= ?1)", deletedUntil);
        Data.Run("DELETE FROM shared_resources WHERE expires <= ?1", deletedUntil);
    }

    /// <summary>Returns the type and value of a resource. Refuses the request if the resource has expired or belongs to another guild.</summary>
    (int Type, string Value) ReadResource(int id)
    {
        var resources = Data.Read("SELECT type, value, guild FROM shared_resources WHERE id = ?1 AND expires > ?2",
            row => (Type: row.GetInt32(0), Value: row.GetString(1), Guild: row.GetInt32(2)), id, Time);
        bool isFound = resources.Count > 0 && resources[0].Guild == OwnerGuildOf(resources[0].Type);
        return isFound ? (resources[0].Type, resources[0].Value) : throw new RefusedException("SHARED_RESOURCE_NOT_FOUND");
    }

    /// <summary>Returns the ID of the guild that owns new resources of this type; 0 if they belong to no guild.</summary>
    int OwnerGuildOf(int type)
    {
        if (type != SkConst.SR_TYPE_GUILD_MISSION) return 0;
        int guild = GuildArea.GuildOf(Data, Player);
        return guild > 0 ? guild : throw new RefusedException("NOT_GUILD_MEMBER");
    }

    List<object> FindById(int id) => Find("id = ?2", id);
    List<object> FindByKey(int type, string key) => Find("type = ?2 AND unique_key = ?3 AND guild = ?4", type, key, OwnerGuildOf(type));

    /// <summary>Returns resources that have not expired yet.</summary>
    /// <param name="condition">A condition in SQL. Its first parameter is ?2, because ?1 is the current time.</param>
    List<object> Find(string condition, params ReadOnlySpan<object?> values) => Data.Read(SelectUnexpired + condition + " ORDER BY id", row => (object)new
    {
        id = row.GetInt32(0), player_id = row.GetInt32(1), type = row.GetInt32(2), unique_key = row.IsDBNull(3) ? null : row.GetString(3), value = row.GetString(4),
        created_at = row.GetInt64(5), updated_at = row.GetInt64(6), expired_at = row.GetInt64(7),
    }, [Time, .. values]);

    static object FindEach<T>(T[] keys, Func<T, List<object>> find) => new { shared_resources = keys.SelectMany(find).ToArray() };
}
