using System.Text.Json;
using System.Text.Json.Nodes;

namespace Quorlane.BackendService;

/// <summary>The base class for groups of requests. Each public method answers the request of the same name.</summary>
abstract partial class Area
{
    protected static readonly TimeSpan Japan = TimeSpan.FromHours(9);

    protected Database Data { get; private set; } = null!;
    protected AssetList Files { get; private set; } = null!;
    protected DateTime Now { get; private set; }

    /// <summary>Today's date in Japan.</summary>
    protected DateTime Today => (Now + Japan).Date;
    protected long Time => new DateTimeOffset(Now).ToUnixTimeSeconds();

    /// <summary>The current time or, if earlier, the earliest saved start of the game. Used to delete expired data, because the clock may be ahead.</summary>
    protected long CertainlyPastTime => Math.Min(Time, Starts.EarliestSavedStart(Data));

    /// <summary>The device from which the request comes.</summary>
    protected string Device { get; private set; } = "";

    /// <summary>The ID of the player who sends the request. Refuses the request if this device has no player.</summary>
    protected int Player
    {
        get
        {
            if (FindPlayer() is { } player) return player;
            bool hasMoved = Data.Find<int>("SELECT count(*) FROM devices WHERE name = ?1", Device) > 0;
            throw new RefusedException(hasMoved ? "PLAYER_HAS_MOVED" : "PLAYER_NOT_FOUND");
        }
    }

    internal void Begin(Database data, AssetList assets, string device, DateTime now)
    {
        Data = data;
        Files = assets;
        Device = device;
        Now = now;
    }

    protected int? FindPlayer() => Data.Find<int?>("SELECT player FROM devices WHERE name = ?1 AND has_moved = 0", Device);

    /// <summary>Connects this device with a player's account. All other devices lose the account.</summary>
    protected object LinkToThisDevice(int player)
    {
        Data.Run("UPDATE devices SET has_moved = 1 WHERE player = ?1", player);
        Data.Run("INSERT INTO devices (name, player) VALUES (?1, ?2) ON CONFLICT DO UPDATE SET player = excluded.player, has_moved = 0", Device, player);
        return new { player_id = player };
    }

    /// <summary>Returns the ID by which the game knows an item or a character.</summary>
    protected internal static uint KeyOf(string code)
    {
        // The table "profiles" gives special keys to some characters. All other keys are the lower 24 bits of the CRC-32.
        int specialKey = profiles.Value.GetValueOrDefault(code)?.Key ?? 0;
        return specialKey != 0 ? (uint)specialKey : Crc32.Of(code) & 0xFFFFFF;
    }

    static readonly Lazy<Dictionary<string, Profile>> profiles = new(() => TableReader.ReadByCode<Profile>("profiles"));

    sealed record Profile(int Key);

    /// <summary>Refuses the request if there is no player with this ID.</summary>
    protected void CheckPlayerExists(int player)
    {
        if (Data.Find<int>("SELECT count(*) FROM players WHERE id = ?1", player) == 0) throw new RefusedException("PLAYER_ID_NOT_FOUND");
    }

    /// <summary>Returns the player's balance in each currency. Requests that change a balance include it in their reply.</summary>
    protected object Balances(int player) => Data.Read("""
        SELECT value, ifnull(free, 0), ifnull(paid, 0) FROM json_each(?2) LEFT JOIN balances ON player = ?1 AND currency = value
        """, row => new
        {
            id = row.GetInt32(0), name = $"{row.GetInt32(0)}", free = row.GetInt64(1), paid = row.GetInt64(2), total = row.GetInt64(1) + row.GetInt64(2),
        }, player, JsonSerializer.Serialize(SkConst.VIRTUAL_CURRENCY_IDS));

    /// <summary>Saves sections of the player's data, each of them a JSON object. Replaces those with the same names.</summary>
    protected void SaveSections(int player, IEnumerable<KeyValuePair<string, JsonNode?>> sections)
    {
        foreach (var (name, section) in sections)
        {
            if (!SkConst.IsSection(name)) throw new RefusedException("ILLEGAL_ARGUMENT", new JsonObject { ["name"] = name });
            string json = (section ?? new JsonObject()).ToJsonString();
            Data.Run("INSERT INTO sections VALUES (?1, ?2, ?3) ON CONFLICT DO UPDATE SET json = excluded.json", player, name, json);
        }
        Data.Run("UPDATE players SET updated = ?2 WHERE id = ?1", player, Time);
    }

    /// <summary>Returns how many rows lie before a page.</summary>
    /// <param name="page">The number of the page, from 1 on.</param>
    /// <param name="ipp">The number of rows on each page.</param>
    protected static long OffsetOf(int page, int ipp) => page >= 1 && ipp >= 1 ? (page - 1L) * ipp : throw new RefusedException("ILLEGAL_ARGUMENT");

    /// <summary>Returns one page of a list for a reply, with the numbers of the previous and the next page; 0 if there is no such page.</summary>
    /// <param name="name">The name under which the reply contains the rows.</param>
    /// <param name="count">The number of rows on all pages.</param>
    protected static object Page(string name, int count, int page, int ipp, List<object> rows) => new Dictionary<string, object>
    {
        [name] = rows, ["count"] = count, ["current_page"] = page, ["previous_page"] = page - 1, ["next_page"] = (long)page * ipp < count ? page + 1 : 0,
    };

    /// <summary>Parses a JSON text. If it is damaged, returns it as a plain string value instead of an object, so that the game notices the damage.</summary>
    internal static JsonNode? ParseJson(string json)
    {
        try { return JsonNode.Parse(json); }
        catch (JsonException) { return json; }
    }

    protected JsonObject ReadSections(int player, IEnumerable<string> names) => ReadSections([player], names)[player];

    /// <summary>Returns the sections with these names from the saved data of several players: one JSON object for each player ID.</summary>
    protected Dictionary<int, JsonObject> ReadSections(int[] players, IEnumerable<string> names)
    {
        var sectionsOf = players.Distinct().ToDictionary(player => player, _ => new JsonObject());
        var rows = Data.Read(
            "SELECT player, name, json FROM sections WHERE player IN (SELECT value FROM json_each(?1)) AND name IN (SELECT value FROM json_each(?2))",
            row => (Player: row.GetInt32(0), Name: row.GetString(1), Json: row.GetString(2)), JsonSerializer.Serialize(players), JsonSerializer.Serialize(names));
        foreach (var (player, name, json) in rows) sectionsOf[player][name] = ParseJson(json);
        return sectionsOf;
    }
}
