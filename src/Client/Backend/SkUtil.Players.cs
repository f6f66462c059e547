using System.Text.Json.Nodes;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Backend;

// Methods for the data of other players, including fictitious players that the game creates.
public static partial class SkUtil
{
    /// <summary>Returns the players in a reply of the server. Skips players with incomplete data.</summary>
    /// <param name="sjn">The reply of the server.</param>
    public static List<UiaOtherPlayer> CreateOtherPlayerList(SkJsonNode sjn) =>
        sjn.Contains("players") ? [.. sjn["players"].Select(row => new UiaOtherPlayer(row)).Where(player => player.IsValid)] : [];

    /// <summary>Returns a fictitious player in the format in which the server sends real players.</summary>
    /// <param name="defequ">The ids of the items that the character wears; null for the usual items of this character.</param>
    public static SkJsonNode CreateNpcJson(int playerId, string name, int homeLevel, dg.creature.Index creatureIndex, int level, IReadOnlyList<uint>? defequ = null)
    {
        var equipment = defequ ?? GameData.Instance.ReadCreatureDataInfo(creatureIndex).NormalDropItem;
        var wornItems = equipment.Select(item => new KorvoCreateItemParameter { index = item, level = 1, count = 1 });
        // In spite of its name, CreateTemporaryPartyToPcJSON describes a single character.
        string character = GameData.Instance.CreateTemporaryPartyToPcJSON(new() { index = (uint)creatureIndex, level = level }, [.. wornItems]);
        return new(new JsonObject
        {
            ["player_id"] = playerId, ["value"] = "", ["is_friend"] = false,
            ["player_data"] = new JsonObject { ["public_data"] = new JsonObject { ["name"] = name, ["home_level"] = homeLevel, ["data"] = JsonNode.Parse(character) } },
        });
    }

    public static UiaOtherPlayer CreateNpc(int playerId, string name, int homeLevel, dg.creature.Index creatureIndex, int level, IReadOnlyList<uint>? defequ = null) =>
        new(CreateNpcJson(playerId, name, homeLevel, creatureIndex, level, defequ)) { IsNPC = true, UpdatedAt = GameData.GetNow().AddMinutes(-5) };
}
