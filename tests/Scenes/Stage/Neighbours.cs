using System.Text.Json;
using System.Text.Json.Nodes;
using Quorlane.BackendService;
using Quorlane.BackendService.Town;
using Quorlane.Client.Backend;

namespace Quorlane.TestScenes;

/// <summary>Simulates other players, who send requests to the service.</summary>
public static class Neighbours
{
    static readonly Resident caller = TableReader.Read<Resident>("server/residents")[5];

    /// <summary>Sends a request to the service as the game of another player would. Returns the reply.</summary>
    public static JsonNode SendAs(string device, string request, object? arguments = null)
    {
        var reply = Requests.Idle.Answer(request, JsonSerializer.Serialize(arguments ?? new { }), device);
        return reply.IsGood ? JsonNode.Parse(reply.Body)! : throw new InvalidOperationException($"{request}: {reply.Body}");
    }

    /// <summary>Lets the party of another player fall in the first dungeon and call for rescue. Returns the number of the call.</summary>
    /// <param name="floor">The floor on which the party has fallen.</param>
    public static int CallForRescue(int floor)
    {
        // Delete the caller's old messages, because they may still ask him to thank earlier rescuers.
        var messages = SendAs(caller.Device, "GetMessageQueues", new { criteria = new MessageCriteria(), ipp = 100 })["message_queues"]!.AsArray();
        SendAs(caller.Device, "DeleteMessageQueues", new { ids = messages.Select(message => (int)message!["id"]!) });
        var open = SendAs(caller.Device, "CreateResource", new { type = SkConst.SR_TYPE_RESCUE, resourceValue = "0", effectiveSeconds = 3600 })["shared_resource"]!;
        SendAs(caller.Device, "SavePlayerData", new
        {
            data = new
            {
                rescue_request = new
                {
                    state = 1, rescue_id = (int)open["id"]!, expired_at = (long)open["expired_at"]!, created_at = (long)open["created_at"]!, difficulty = 1, start_floor_index = 1,
                    dead_floor_index = floor, dungeon_index = Const.DungeonIndex.D11001, rest_count = 3, enable_flag = 1,
                },
            },
            inventoryIds = Array.Empty<long>(),
        });
        return (int)open["id"]!;
    }

    /// <summary>Gives the player the given number of friends. They are copies of the players that the service simulates.</summary>
    public static void AddFriends(int count)
    {
        SkData.LetOthersCatchUp();
        var data = Requests.Idle.Data;
        int me = (int)SendAs(Service.Here, "GetPlayerStatus")["player_id"]!;
        int[] models = [.. data.Read("SELECT id FROM players WHERE id <> ?1 ORDER BY updated", row => row.GetInt32(0), me)];
        data.InTransaction(() =>
        {
            data.Run("UPDATE players SET friend_limit = ?1", count);
            for (int id = 1; id <= count; id++)
            {
                data.Run("INSERT INTO players (id, created, updated) SELECT ?2, created, updated - ?2 FROM players WHERE id = ?1", models[id % models.Length], id);
                data.Run("INSERT INTO sections SELECT ?2, name, json FROM sections WHERE player = ?1", models[id % models.Length], id);
                data.Run("INSERT INTO friends (player, friend, since) VALUES (?1, ?2, ?2), (?2, ?1, ?2)", me, id);
            }
            return count;
        });
    }
}
