using System.Reflection;
using System.Text.Json;
using System.Text.Json.Nodes;
using Quorlane.Client.Backend;

namespace Quorlane.Client.PlayerData;

/// <summary>
/// The player's record: the data that the server saves for the client, besides the game core's data. Each section has a property and a class in
/// one of the other files here. Code that changes a section need not report it, because each save finds the sections that have changed.
/// </summary>
public sealed partial class UiaPlayer(int playerId = 0)
{
    static readonly (string Name, PropertyInfo Place)[] sections =
        [.. typeof(UiaPlayer).GetProperties().Where(place => place.IsDefined(typeof(SectionAttribute)))
            .Select(place => (place.GetCustomAttribute<SectionAttribute>()!.Name, place))];

    /// <summary>The sections that the server has for certain, as JSON texts by their names.</summary>
    readonly Dictionary<string, string> uploaded = [];

    public enum PlayerDataStatus
    {
        /// <summary>The server's data was not read yet, or comes from a newer game. A record with this status is never saved.</summary>
        UNKNOWN,
        /// <summary>The server has no data of this player.</summary>
        EMPTY,
        REGISTERD,
    }

    public PlayerDataStatus DataStatus { get; private set; }
    public bool IsRegisterd => DataStatus == PlayerDataStatus.REGISTERD;
    public int PlayerId => playerId;

    /// <summary>
    /// Replaces the record with the server's data. Data of another version is not read, and the status stays unknown. If the data is damaged, throws
    /// a <see cref="JsonException"/> and changes nothing.
    /// </summary>
    /// <param name="sjn">The sections by their names.</param>
    public void SetPlayer(SkJsonNode sjn)
    {
        string version = SkUtil.GetPlayerDataVersion(sjn);
        if (version == "")
        {
            if (SkConst.PD_NAMES_NA.Any(sjn.Contains)) throw new JsonException("The player's data has no version.");
            DataStatus = PlayerDataStatus.EMPTY;
            return;
        }
        if (version != SkConst.PLAYER_DATA_VERSION)
        {
            DataStatus = PlayerDataStatus.UNKNOWN;
            return;
        }

        // Read all sections before the record changes, because any of them can be damaged.
        object[] values = Array.ConvertAll(sections, section => Read(section.Place, section.Name, sjn[section.Name].AsObject));
        DataStatus = PlayerDataStatus.REGISTERD;
        uploaded.Clear();
        foreach (var ((name, place), value) in sections.Zip(values))
        {
            place.SetValue(this, value);
            if (sjn.Contains(name)) uploaded[name] = SkJson.Write(value).ToJsonString();
        }
    }

    /// <summary>
    /// Prepares the conversion of all sections to JSON, which takes longer than the conversion itself. Can be called from any thread.
    /// </summary>
    public static void Prepare() => SkJson.Prepare(sections.Select(section => section.Place.PropertyType));

    /// <summary>Returns the sections that have changed since the last successful save, by their names.</summary>
    public Dictionary<string, JsonNode> ToKeyValueDict()
    {
        Renew();
        var changed = new Dictionary<string, JsonNode>();
        foreach (var (name, place) in sections)
        {
            var json = SkJson.Write(place.GetValue(this)!);
            if (uploaded.GetValueOrDefault(name) != json.ToJsonString()) changed.Add(name, json);
        }
        return changed;
    }

    /// <summary>Notes that the server now has these sections. Changes that were made in the meantime are sent with the next save.</summary>
    public void MarkUploaded(IReadOnlyDictionary<string, JsonNode> sent)
    {
        foreach (var (name, json) in sent) uploaded[name] = json.ToJsonString();
        if (uploaded.Count > 0) DataStatus = PlayerDataStatus.REGISTERD;
    }

    /// <summary>Remembers the present state of all sections.</summary>
    /// <returns>An action that restores this state.</returns>
    public Action Remember()
    {
        var remembered = Array.ConvertAll(sections, section => SkJson.Write(section.Place.GetValue(this)!));
        return () =>
        {
            foreach (var ((_, place), json) in sections.Zip(remembered))
            {
                bool isUnchanged = JsonNode.DeepEquals(json, SkJson.Write(place.GetValue(this)!));
                if (!isUnchanged) place.SetValue(this, SkJson.Read(json, place.PropertyType));
            }
        };
    }

    /// <summary>Updates the values that come from the game core.</summary>
    void Renew()
    {
        // Skip the update in the last save before the program ends, because the game data no longer exists.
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
