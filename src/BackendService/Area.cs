using System.Text.Json.Nodes;
using Quorlane.Records;

namespace Quorlane.BackendService;

/// <summary>
/// Requests that belong together. Each public method is one, by its name. It works on <see cref="Data"/> for <see cref="Player"/>, and throws
/// <see cref="RefusedException"/> for what is not to be: then nothing of it has happened.
/// </summary>
abstract class Area
{
    protected Database Data { get; private set; } = null!;
    protected AssetList Files { get; private set; } = null!;
    protected DateTime Now { get; private set; }
    protected long Time => new DateTimeOffset(Now).ToUnixTimeSeconds();

    /// <summary>This device. One database serves one.</summary>
    protected const string Device = "here";

    /// <summary>Whoever asks.</summary>
    protected int Player => FindPlayer() ?? throw new RefusedException("PLAYER_NOT_FOUND");

    internal void Begin(Database data, AssetList assets, DateTime now) => (Data, Files, Now) = (data, assets, now);

    protected int? FindPlayer() => Data.Find<int?>("SELECT player FROM devices WHERE name = ?1 AND has_moved = 0", Device);

    /// <summary>The answer of all requests after which the game shows its purse anew.</summary>
    protected object Balances(int player) => Data.Read("SELECT currency, free, paid FROM balances WHERE player = ?1", row => new
    {
        id = row.GetInt32(0), name = $"{row.GetInt32(0)}", free = row.GetInt64(1), paid = row.GetInt64(2), total = row.GetInt64(1) + row.GetInt64(2),
    }, player);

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

    protected JsonObject ReadSections(int player, IEnumerable<string> names)
    {
        var found = new JsonObject();
        foreach (string name in names.Distinct())
            if (Data.Find<string>("SELECT json FROM sections WHERE player = ?1 AND name = ?2", player, name) is { } json) found[name] = JsonNode.Parse(json);
        return found;
    }
}
