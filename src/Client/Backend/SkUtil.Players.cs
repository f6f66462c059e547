using System.Text.Json.Nodes;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Backend;

// Other players, and those whom the game makes up.
public static partial class SkUtil
{
    /// <param name="sjn">A reply with players; those who cannot be shown are left out.</param>
    public static List<UiaOtherPlayer> CreateOtherPlayerList(SkJsonNode sjn) =>
        sjn.Contains("players") ? [.. sjn["players"].Select(row => new UiaOtherPlayer(row)).Where(player => player.IsValid)] : [];

    /// <summary>Somebody whom the game makes up, as the server would send them.</summary>
    /// <param name="defequ">What the character wears; without it, what its kind usually does.</param>
    public static SkJsonNode CreateNpcJson(int playerId, string name, int homeLevel, dg.creature.Index creatureIndex, int level, IReadOnlyList<uint>? defequ = null)
    {
        var items = (defequ ?? GameData.Instance.ReadCreatureDataInfo(creatureIndex).NormalDropItem)
            .Select(item => new KorvoCreateItemParameter { index = item, level = 1, count = 1 });
        string data = GameData.Instance.CreateTemporaryPartyToPcJSON(new() { index = (uint)creatureIndex, level = level }, [.. items]);
        return new(new JsonObject
        {
            ["player_id"] = playerId, ["value"] = "", ["is_friend"] = false,
            ["player_data"] = new JsonObject { ["public_data"] = new JsonObject { ["name"] = name, ["home_level"] = homeLevel, ["data"] = JsonNode.Parse(data) } },
        });
    }

    public static UiaOtherPlayer CreateNpc(int playerId, string name, int homeLevel, dg.creature.Index creatureIndex, int level, IReadOnlyList<uint>? defequ = null) =>
        new(CreateNpcJson(playerId, name, homeLevel, creatureIndex, level, defequ)) { IsNPC = true, UpdatedAt = GameData.GetNow().AddMinutes(-5) };
}
