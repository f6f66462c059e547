using System.Reflection;
using System.Text.Json;
using System.Text.Json.Nodes;
using Quorlane.Client.Backend;

namespace Quorlane.Client.PlayerData;

/// <summary>
/// What the server keeps for the player beside the game core's data. Each section is a file here, with its property and its class. Whoever changes one
/// need not tell anybody: the server gets each section that differs from what it surely has.
/// </summary>
public sealed partial class UiaPlayer(int playerId = 0)
{
    static readonly (string Name, PropertyInfo Place)[] sections =
        [.. typeof(UiaPlayer).GetProperties().Where(place => place.IsDefined(typeof(SectionAttribute)))
            .Select(place => (place.GetCustomAttribute<SectionAttribute>()!.Name, place))];

    /// <summary>What the server surely has, by sections.</summary>
    readonly Dictionary<string, string> uploaded = [];

    public enum PlayerDataStatus
    {
        /// <summary>Nobody has looked yet, or a newer game wrote it. The server gets nothing of such a record.</summary>
        UNKNOWN,
        /// <summary>The server has nothing of this player.</summary>
        EMPTY,
        REGISTERD,
    }

    public PlayerDataStatus DataStatus { get; private set; }
    public bool IsRegisterd => DataStatus == PlayerDataStatus.REGISTERD;
    public int PlayerId => playerId;

    /// <summary>
    /// Takes over what the server has. Of data in another version nothing is read, and the status stays unknown. What does not fit is a
    /// <see cref="JsonException"/>, and changes nothing.
    /// </summary>
    /// <param name="sjn">The sections by their names.</param>
    public void SetPlayer(SkJsonNode sjn)
    {
        string version = SkUtil.GetPlayerDataVersion(sjn);
        if (version == "" && SkConst.PD_NAMES_NA.Any(sjn.Contains)) throw new JsonException("The player's data has no version.");
        var read = version == SkConst.PLAYER_DATA_VERSION ? Array.ConvertAll(sections, section => Read(section.Place, section.Name, sjn[section.Name].AsObject)) : [];
        DataStatus = version switch { "" => PlayerDataStatus.EMPTY, SkConst.PLAYER_DATA_VERSION => PlayerDataStatus.REGISTERD, _ => PlayerDataStatus.UNKNOWN };
        if (!IsRegisterd) return;
        uploaded.Clear();
        foreach (var ((name, place), value) in sections.Zip(read))
        {
            place.SetValue(this, value);
            if (sjn.Contains(name)) uploaded[name] = SkJson.Write(value).ToJsonString();
        }
    }

    /// <summary>Finds out how the sections are read and written, which takes longer than doing so. Any thread can do it.</summary>
    public static void Prepare() => SkJson.Prepare(sections.Select(section => section.Place.PropertyType));

    /// <summary>The sections that the server does not surely have, by their names.</summary>
    public Dictionary<string, JsonNode> ToKeyValueDict()
    {
        Renew();
        return sections.Select(section => (section.Name, Json: SkJson.Write(section.Place.GetValue(this)!)))
            .Where(section => uploaded.GetValueOrDefault(section.Name) != section.Json.ToJsonString()).ToDictionary(section => section.Name, section => section.Json);
    }

    /// <summary>The server has these now. What has changed since they were read goes with the next save.</summary>
    public void MarkUploaded(IReadOnlyDictionary<string, JsonNode> sent)
    {
        foreach (var (name, json) in sent) uploaded[name] = json.ToJsonString();
        if (uploaded.Count > 0) DataStatus = PlayerDataStatus.REGISTERD;
    }

    /// <summary>Remembers how everything is now.</summary>
    /// <returns>Brings back what has changed since, because that does not count.</returns>
    public Action Remember()
    {
        var then = Array.ConvertAll(sections, section => SkJson.Write(section.Place.GetValue(this)!));
        return () =>
        {
            foreach (var (json, place) in then.Zip(sections, (json, section) => (json, section.Place)))
                if (!JsonNode.DeepEquals(json, SkJson.Write(place.GetValue(this)!))) place.SetValue(this, SkJson.Read(json, place.PropertyType));
        };
    }

    /// <summary>Brings sections up to date that show what the game core knows.</summary>
    void Renew()
    {
        // The last save comes when the rest of the game has gone.
        if (GameData.Current != null) PublicData.Renew(GuildRank);
    }

    static object Read(PropertyInfo place, string name, JsonNode? json)
    {
        try { return SkJson.Read(json, place.PropertyType); }
        catch (Exception damage) when (damage is JsonException or InvalidOperationException or FormatException or ArgumentException)
        {
            throw new JsonException($"{name}: {damage.Message}", damage);
        }
    }
}
