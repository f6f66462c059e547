using System.Text.Json;
using System.Text.Json.Nodes;

namespace Quorlane.BackendService.Players;

/// <summary>Requests for the data of other players.</summary>
sealed class Others : Area
{
    /// <summary>The sections that other players may read.</summary>
    static readonly string[] publicSections = ["public_data", "rescue_request", "friend_dungeon"];

    /// <summary>For each search key, the section and the JSON path of the value that is compared.</summary>
    static readonly Dictionary<string, (string Section, string JsonPath)> searchKeys = new()
    {
        [SkConst.SEARCH_KEY_PUBLIC_DATA_HOME_LEVEL] = ("public_data", "$.home_level"),
        [SkConst.SEARCH_KEY_PUBLIC_DATA_CHARA_LEVEL] = ("public_data", "$.data.Level"),
        [SkConst.SEARCH_KEY_PUBLIC_DATA_CLEAR_DUNGEON_DIFFICULTY] = ("public_data", "$.clear_dungeon_difficulty"),
        [SkConst.SEARCH_KEY_RESCUE_REQUEST_DIFFICULTY] = ("rescue_request", "$.difficulty"),
        [SkConst.SEARCH_KEY_RESCUE_REQUEST_STATE] = ("rescue_request", "$.state"),
    };

    /// <summary>Returns the public data of players. Unknown players are left out.</summary>
    public object GetPlayerData(int[] ids, string[] names) => new { players = ReadPlayers(ids, names) };

    /// <summary>Searches for other players. The player who sends the request is never in the result.</summary>
    /// <param name="names">The sections of saved data to return for each player.</param>
    /// <param name="ipp">Items per page.</param>
    public object SearchForPlayer(PlayerSearchCriteria criteria, string[] names, PlayerSearchOrder order, int page, int ipp)
    {
        bool isKnownKey = searchKeys.TryGetValue(criteria.Key, out var key);
        if (!isKnownKey || page < 1 || ipp < 1) throw new RefusedException("ILLEGAL_ARGUMENT", new JsonObject { ["key"] = criteria.Key });
        // Search for one player more than the page shows, to see whether there is a next page.
        var ids = FindPlayers(criteria, key.Section, key.JsonPath, order, firstIndex: (page - 1L) * ipp, maxCount: ipp + 1);
        bool hasNextPage = ids.Count > ipp;
        var players = ReadPlayers([.. ids.Take(ipp)], sectionNames: names);
        return new
        {
            players, current_page = page, previous_page = page - 1, next_page = hasNextPage ? page + 1 : 0,
        };
    }

    /// <summary>Returns the IDs of the players who meet the criteria. A criterion without a value is always met.</summary>
    List<int> FindPlayers(PlayerSearchCriteria criteria, string section, string jsonPath, PlayerSearchOrder order, long firstIndex, int maxCount)
    {
        // The names of the query's parameters. The values below have the same order.
        const string Section = "?1", JsonPath = "?2", Sender = "?3";
        const string From = "?4", To = "?5", EqualTo = "?6", Prefix = "?7", OnlyFriends = "?8";
        const string Limit = "?9", Offset = "?10";
        string query = $"""
            SELECT id
            FROM (
                SELECT id, updated, json_extract(json, {JsonPath}) AS value
                FROM players JOIN sections ON player = id AND name = {Section}
                WHERE id <> {Sender})
            WHERE value IS NOT NULL
                AND ({From} IS NULL OR value >= {From}) AND ({To} IS NULL OR value <= {To})
                AND ({EqualTo} IS NULL OR CAST(value AS TEXT) = {EqualTo})
                AND ({Prefix} IS NULL OR substr(value, 1, length({Prefix})) = {Prefix})
                AND ({OnlyFriends} = 0 OR id IN (SELECT friend FROM friends WHERE player = {Sender}))
            ORDER BY {OrderOf(order)} LIMIT {Limit} OFFSET {Offset}
            """;
        return Data.Read(query, row => row.GetInt32(0),
            section, jsonPath, Player,
            criteria.From, criteria.To, criteria.EqualTo, criteria.Prefix, criteria.OnlyFriends,
            maxCount, firstIndex);
    }

    static string OrderOf(PlayerSearchOrder order) => order switch
    {
        PlayerSearchOrder.KEY_ASC => "value, id",
        PlayerSearchOrder.KEY_DESC => "value DESC, id",
        PlayerSearchOrder.UPDATED_ASC => "updated, id",
        PlayerSearchOrder.UPDATED_DESC => "updated DESC, id",
        _ => "id",
    };

    /// <summary>Returns players in the order of the IDs, each with those of the named sections that are public.</summary>
    List<object> ReadPlayers(int[] ids, string[] sectionNames)
    {
        var sections = ReadSections(ids, sectionNames.Intersect(publicSections));
        const string WantedIds = "?1", Sender = "?2";
        return Data.Read($"""
            SELECT players.id, EXISTS (SELECT 1 FROM friends WHERE player = {Sender} AND friend = players.id), updated
            FROM json_each({WantedIds}) AS wanted JOIN players ON players.id = wanted.value ORDER BY wanted.key
            """, row => Describe(id: row.GetInt32(0), isFriend: row.GetBoolean(1), updatedAt: row.GetInt64(2)), JsonSerializer.Serialize(ids), Player);

        // The game expects "value" and "uid" for each player, but this service has no such data.
        object Describe(int id, bool isFriend, long updatedAt) =>
            new { player_id = id, value = "", is_friend = isFriend, updated_at = updatedAt, uid = 0, player_data = sections[id] };
    }
}
