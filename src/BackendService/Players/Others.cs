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
    /// <param name="page">The number of the page, from 1 on.</param>
    /// <param name="ipp">The number of players on each page.</param>
    public object SearchForPlayer(PlayerSearchCriteria criteria, string[] names, PlayerSearchOrder order, int page, int ipp)
    {
        bool isKnownKey = searchKeys.TryGetValue(criteria.Key, out var key);
        if (!isKnownKey || page < 1 || ipp < 1) throw new RefusedException("ILLEGAL_ARGUMENT", new JsonObject { ["key"] = criteria.Key });
        // A condition without a value is always met.
        const string IsInRange = "(?4 IS NULL OR value >= ?4) AND (?5 IS NULL OR value <= ?5)";
        const string IsEqual = "(?6 IS NULL OR CAST(value AS TEXT) = ?6)";
        const string HasPrefix = "(?7 IS NULL OR substr(value, 1, length(?7)) = ?7)";
        const string IsWantedFriend = "(?8 = 0 OR id IN (SELECT friend FROM friends WHERE player = ?3))";
        // Read one player more than the page has, to see whether there is a next page.
        var ids = Data.Read($"""
            SELECT id FROM (SELECT id, updated, json_extract(json, ?2) AS value FROM players JOIN sections ON player = id AND name = ?1 WHERE id <> ?3)
            WHERE value IS NOT NULL AND {IsInRange} AND {IsEqual} AND {HasPrefix} AND {IsWantedFriend}
            ORDER BY {OrderOf(order)} LIMIT ?9 OFFSET ?10
            """, row => row.GetInt32(0), key.Section, key.JsonPath, Player,
            criteria.From, criteria.To, criteria.EqualTo, criteria.Prefix, criteria.OnlyFriends, ipp + 1, (page - 1L) * ipp);
        bool hasNextPage = ids.Count > ipp;
        return new
        {
            players = ReadPlayers([.. ids.Take(ipp)], names), current_page = page, previous_page = page - 1, next_page = hasNextPage ? page + 1 : 0,
        };
    }

    static string OrderOf(PlayerSearchOrder order) => order switch
    {
        PlayerSearchOrder.KEY_ASC => "value, id",
        PlayerSearchOrder.KEY_DESC => "value DESC, id",
        PlayerSearchOrder.UPDATED_ASC => "updated, id",
        PlayerSearchOrder.UPDATED_DESC => "updated DESC, id",
        _ => "id",
    };

    /// <summary>Returns the public sections of players, in the order of the given IDs.</summary>
    List<object> ReadPlayers(int[] ids, string[] names)
    {
        var sections = ReadSections(ids, names.Intersect(publicSections));
        return Data.Read("""
            SELECT players.id, updated, EXISTS (SELECT 1 FROM friends WHERE player = ?2 AND friend = players.id)
            FROM json_each(?1) AS wanted JOIN players ON players.id = wanted.value ORDER BY wanted.key
            """, row => (object)new
            {
                player_id = row.GetInt32(0), value = "", is_friend = row.GetBoolean(2), updated_at = row.GetInt64(1), uid = 0, player_data = sections[row.GetInt32(0)],
            }, JsonSerializer.Serialize(ids), Player);
    }
}
