using System.Reflection;
using System.Text.Json;
using System.Text.Json.Nodes;
using Quorlane.Client.Backend;

namespace Quorlane.Client.PlayerData;

/// <summary>The player's data that the server saves for the client. Each save compares all sections with their last saved state.</summary>
public sealed partial class UiaPlayer(int playerId = 0)
{
    static readonly (string Name, PropertyInfo Property)[] sections =
        [.. typeof(UiaPlayer).GetProperties().Where(property => property.IsDefined(typeof(SectionAttribute)))
            .Select(property => (property.GetCustomAttribute<SectionAttribute>()!.Name, property))];

    /// <summary>The sections as the server last confirmed them, as JSON strings, by their names.</summary>
    readonly Dictionary<string, string> uploaded = [];

    public enum PlayerDataStatus
    {
        /// <summary>The server's data has not been read yet, or has another format version. A record with this status is never saved.</summary>
        UNKNOWN,
        /// <summary>The server has no data of this player.</summary>
        EMPTY,
        REGISTERD,
    }

    public PlayerDataStatus DataStatus { get; private set; }
    public bool IsRegisterd => DataStatus == PlayerDataStatus.REGISTERD;
    public int PlayerId => playerId;

    /// <summary>Replaces the record with the server's data. Throws a <see cref="JsonException"/> if this is damaged.</summary>
    /// <param name="sjn">The sections by their names.</param>
    public void SetPlayer(SkJsonNode sjn)
    {
        var serverData = sjn;
        string version = SkUtil.GetPlayerDataVersion(serverData);
        if (version == "")
        {
            // Check whether the game core has saved data for this player. If so, he is not new, and his data must have a version.
            bool hasGameCoreSections = SkConst.PD_NAMES_NA.Any(serverData.Contains);
            if (hasGameCoreSections) throw new JsonException("The player's data has no version.");
            DataStatus = PlayerDataStatus.EMPTY;
            return;
        }
        if (version != SkConst.PLAYER_DATA_VERSION)
        {
            DataStatus = PlayerDataStatus.UNKNOWN;
            return;
        }

        ReadSections(serverData);
    }

    void ReadSections(SkJsonNode serverData)
    {
        // Read all sections before the record changes, because any of them can be damaged.
        object[] values = Array.ConvertAll(sections, section => Read(section.Property, section.Name, serverData[section.Name].AsObject));
        DataStatus = PlayerDataStatus.REGISTERD;
        uploaded.Clear();
        foreach (var ((name, property), value) in sections.Zip(values))
        {
            property.SetValue(this, value);
            // Remember the section as it is on the server, so that it is only sent again after a change.
            if (serverData.Contains(name)) uploaded[name] = SkJson.Write(value).ToJsonString();
        }
    }

    /// <summary>Prepares the serializer for all sections early, because this takes long. Can be called from any thread.</summary>
    public static void Prepare() => SkJson.Prepare(sections.Select(section => section.Property.PropertyType));

    /// <summary>Returns the sections that have changed since the last successful save, by their names.</summary>
    public Dictionary<string, JsonNode> ToKeyValueDict()
    {
        Renew();
        var changed = new Dictionary<string, JsonNode>();
        foreach (var (name, property) in sections)
        {
            var json = SkJson.Write(property.GetValue(this)!);
            if (uploaded.GetValueOrDefault(name) != json.ToJsonString()) changed.Add(name, json);
        }
        return changed;
    }

    /// <summary>Remembers that the server now has these sections in this state.</summary>
    public void MarkUploaded(IReadOnlyDictionary<string, JsonNode> sent)
    {
        foreach (var (name, json) in sent) uploaded[name] = json.ToJsonString();
        if (uploaded.Count > 0) DataStatus = PlayerDataStatus.REGISTERD;
    }

    /// <summary>Remembers the current state of all sections.</summary>
    /// <returns>An action that restores this state.</returns>
    public Action Remember()
    {
        var remembered = Array.ConvertAll(sections, section => SkJson.Write(section.Property.GetValue(this)!));
        return () =>
        {
            foreach (var ((_, property), json) in sections.Zip(remembered))
            {
                bool isUnchanged = JsonNode.DeepEquals(json, SkJson.Write(property.GetValue(this)!));
                if (!isUnchanged) property.SetValue(this, SkJson.Read(json, property.PropertyType));
            }
        };
    }

    /// <summary>Updates the values that come from the game core.</summary>
    void Renew()
    {
        // Skip the update in the last save before the program ends, because the game data no longer exists.
        if (GameData.Current != null) PublicData.Renew(GuildRank);
    }

    static object Read(PropertyInfo property, string name, JsonNode? json)
    {
        try { return SkJson.Read(json, property.PropertyType); }
        catch (Exception damage) when (damage is JsonException or InvalidOperationException or FormatException or ArgumentException)
        {
            throw new JsonException($"{name}: {damage.Message}", damage);
        }
    }
}
