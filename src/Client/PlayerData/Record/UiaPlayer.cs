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
        [.. typeof(UiaPlayer).GetProperties().Where(place => place.IsDefined(typeof(SectionAttribute))).Select(place => (place.GetCustomAttribute<SectionAttribute>()!.Name, place))];

    /// <summary>What the server surely has, by sections.</summary>
    readonly Dictionary<string, string> uploaded = [];

    /// <summary>Sections that this game cannot read. The server keeps them as they are.</summary>
    readonly HashSet<string> refused = [];

    public enum PlayerDataStatus
    {
        UNKNOWN,
        /// <summary>The server has nothing of this player.</summary>
        EMPTY,
        REGISTERD,
    }

    public PlayerDataStatus DataStatus { get; private set; }
    public bool IsRegisterd => DataStatus == PlayerDataStatus.REGISTERD;
    public int PlayerId => playerId;

    /// <summary>Takes over what the server has. Of data in another version nothing is read, and the status stays unknown.</summary>
    /// <param name="sjn">The sections by their names.</param>
    public void SetPlayer(SkJsonNode sjn)
    {
        string version = SkUtil.GetPlayerDataVersion(sjn);
        DataStatus = version switch { "" => PlayerDataStatus.EMPTY, SkConst.PLAYER_DATA_VERSION => PlayerDataStatus.REGISTERD, _ => PlayerDataStatus.UNKNOWN };
        if (!IsRegisterd)
        {
            if (version != "") DebugSystem.PrintError($"The player's data has version {version}, which this game cannot read.");
            return;
        }
        uploaded.Clear();
        refused.Clear();
        foreach (var (name, place) in sections) Take(name, place, sjn[name].AsObject);
    }

    /// <summary>The sections that the server does not surely have, by their names.</summary>
    public Dictionary<string, JsonNode> ToKeyValueDict()
    {
        Renew();
        return sections.Where(section => !refused.Contains(section.Name)).Select(section => (section.Name, Json: SkJson.Write(section.Place.GetValue(this)!)))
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

    void Take(string name, PropertyInfo place, JsonNode? json)
    {
        try { place.SetValue(this, SkJson.Read(json, place.PropertyType)); }
        catch (Exception damage) when (damage is JsonException or InvalidOperationException or FormatException or ArgumentException)
        {
            DebugSystem.PrintError($"The player's section \"{name}\" is damaged and stays as it is: {damage.Message}");
            place.SetValue(this, Activator.CreateInstance(place.PropertyType));
            refused.Add(name);
            return;
        }
        if (json != null) uploaded[name] = SkJson.Write(place.GetValue(this)!).ToJsonString();
    }
}
