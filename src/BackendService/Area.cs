using System.Text.Json;
using System.Text.Json.Nodes;

namespace Quorlane.BackendService;

/// <summary>
/// Requests that belong together. Each public method is one, by its name. It works on <see cref="Data"/> for <see cref="Player"/>, and throws
/// <see cref="RefusedException"/> for what is not to be: then nothing of it has happened.
/// </summary>
abstract partial class Area
{
    protected static readonly TimeSpan Japan = TimeSpan.FromHours(9);

    protected Database Data { get; private set; } = null!;
    protected AssetList Files { get; private set; } = null!;
    protected DateTime Now { get; private set; }

    /// <summary>What a calendar in Japan shows.</summary>
    protected DateTime Today => (Now + Japan).Date;
    protected long Time => new DateTimeOffset(Now).ToUnixTimeSeconds();

    /// <summary>Only what was over by then is deleted: the clock of one start alone may be wrong.</summary>
    protected long LongAgo => Math.Min(Time, Starts.First(Data));

    /// <summary>Where the request comes from.</summary>
    protected string Device { get; private set; } = "";

    /// <summary>Whoever asks. An account can go elsewhere while its game is open here.</summary>
    protected int Player => FindPlayer()
        ?? throw new RefusedException(Data.Find<int>("SELECT count(*) FROM devices WHERE name = ?1", Device) > 0 ? "PLAYER_HAS_MOVED" : "PLAYER_NOT_FOUND");

    internal void Begin(Database data, AssetList assets, string device, DateTime now)
    {
        Data = data;
        Files = assets;
        Device = device;
        Now = now;
    }

    protected int? FindPlayer() => Data.Find<int?>("SELECT player FROM devices WHERE name = ?1 AND has_moved = 0", Device);

    /// <summary>Has this device play as somebody. Whatever other device did so before has lost its player.</summary>
    protected object TakeOver(int player)
    {
        Data.Run("UPDATE devices SET has_moved = 1 WHERE player = ?1", player);
        Data.Run("INSERT INTO devices (name, player) VALUES (?1, ?2) ON CONFLICT DO UPDATE SET player = excluded.player, has_moved = 0", Device, player);
        return new { player_id = player };
    }

    /// <summary>The number by which the game knows an item or a character, of which tables tell the code. Some characters are known by another one.</summary>
    protected internal static uint KeyOf(string code) => profiles.Value.TryGetValue(code, out var profile) && profile.Key != 0 ? (uint)profile.Key : Crc32.Of(code) & 0xFFFFFF;

    static readonly Lazy<Dictionary<string, Profile>> profiles = new(() => TableReader.ReadByCode<Profile>("profiles"));

    sealed record Profile(int Key);

    /// <summary>Refuses to speak of somebody who does not exist.</summary>
    protected void Know(int player)
    {
        if (Data.Find<int>("SELECT count(*) FROM players WHERE id = ?1", player) == 0) throw new RefusedException("PLAYER_ID_NOT_FOUND");
    }

    /// <summary>The answer of all requests after which the game shows its purse anew.</summary>
    protected object Balances(int player) => Data.Read("""
        SELECT value, ifnull(free, 0), ifnull(paid, 0) FROM json_each(?2) LEFT JOIN balances ON player = ?1 AND currency = value
        """, row => new
        {
            id = row.GetInt32(0), name = $"{row.GetInt32(0)}", free = row.GetInt64(1), paid = row.GetInt64(2), total = row.GetInt64(1) + row.GetInt64(2),
        }, player, JsonSerializer.Serialize(SkConst.VIRTUAL_CURRENCY_IDS));

    /// <summary>Puts sections in the place of those with the same names.</summary>
    protected void SaveSections(int player, IEnumerable<KeyValuePair<string, JsonNode?>> sections)
    {
        foreach (var (name, section) in sections)
        {
            if (!SkConst.IsSection(name)) throw new RefusedException("ILLEGAL_ARGUMENT", new JsonObject { ["name"] = name });
            Data.Run("INSERT INTO sections VALUES (?1, ?2, ?3) ON CONFLICT DO UPDATE SET json = excluded.json", player, name, (section ?? new JsonObject()).ToJsonString());
        }
        Data.Run("UPDATE players SET updated = ?2 WHERE id = ?1", player, Time);
    }

    /// <summary>How many come before a page, which counts from 1.</summary>
    protected static long Skipped(int page, int ipp) => page >= 1 && ipp >= 1 ? (page - 1L) * ipp : throw new RefusedException("ILLEGAL_ARGUMENT");

    /// <summary>A page of a list, with the way to the others. 0 where there is none.</summary>
    /// <param name="name">The member that the rows become.</param>
    /// <param name="count">How many there are on all pages.</param>
    protected static object Page(string name, int count, int page, int ipp, List<object> rows) => new Dictionary<string, object>
    {
        [name] = rows, ["count"] = count, ["current_page"] = page, ["previous_page"] = page - 1, ["next_page"] = (long)page * ipp < count ? page + 1 : 0,
    };

    /// <summary>What does not parse is a text, which nobody takes for a section.</summary>
    internal static JsonNode? Parse(string json)
    {
        try { return JsonNode.Parse(json); }
        catch (JsonException) { return json; }
    }

    protected JsonObject ReadSections(int player, IEnumerable<string> names) => ReadSections([player], names)[player];

    protected Dictionary<int, JsonObject> ReadSections(int[] players, IEnumerable<string> names)
    {
        var found = players.Distinct().ToDictionary(player => player, _ => new JsonObject());
        foreach (var (player, name, json) in Data.Read(
            "SELECT player, name, json FROM sections WHERE player IN (SELECT value FROM json_each(?1)) AND name IN (SELECT value FROM json_each(?2))",
            row => (row.GetInt32(0), row.GetString(1), row.GetString(2)), JsonSerializer.Serialize(players), JsonSerializer.Serialize(names)))
            found[player][name] = Parse(json);
        return found;
    }
}
