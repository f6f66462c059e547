using System.Text.Json.Nodes;
using Quorlane.Rules;
using static Quorlane.Records.SkConst;

namespace Quorlane.BackendService.Town;

/// <summary>What a simulated player does about rescues: calls for help after a defeat, and rescues other players.</summary>
sealed class Rescues(Session session, Resident resident, DateTime visitTime, Random dice)
{
    /// <summary>The section of the saved player data that contains the player's call for help. Other players can read it.</summary>
    public const string CallSection = "rescue_request";
    /// <summary>The value of "state" in an open call for help.</summary>
    public const int OpenState = 1;

    /// <summary>The chance in percent that the simulated player's party is defeated each time he plays.</summary>
    const int DefeatChance = 15;
    /// <summary>The chance in percent that the simulated player succeeds in rescuing another party.</summary>
    const int SuccessChance = 80;
    /// <summary>The parties of simulated players below this level are never defeated, so they never call for help.</summary>
    const int LowestDefeatLevel = 10;
    const int None = -1;

    /// <summary>The dungeons in which simulated players can be defeated. They are open every day, because calls for help last a day.</summary>
    static readonly Lazy<Dungeon[]> places = new(() =>
    {
        var areas = TableReader.ReadByCode<Season>("areas");
        var entrances = TableReader.ReadByCode<Entrance>("dungeon-places");
        return [.. GameTables.Shared.Dungeons.Where(dungeon => dungeon.Rescues != 0 && dungeon.BagLoss > 0 && IsAlwaysOpen(dungeon))];

        bool IsAlwaysOpen(Dungeon dungeon)
        {
            if (!entrances.TryGetValue(dungeon.Code, out var entrance)) return false;
            var area = areas[entrance.AreaId];
            return area.Cycle == "" && area.StartDate == "";
        }
    });

    long VisitTimeInSeconds => new DateTimeOffset(visitTime).ToUnixTimeSeconds();

    /// <summary>The simulated player's level, as other players see it.</summary>
    int Level
    {
        get
        {
            var savedData = session.Ask("LoadPlayerData", new { names = new[] { Visit.PublicSection } })["player"]!;
            return (int?)savedData[Visit.PublicSection]?["home_level"] ?? resident.Level;
        }
    }

    /// <summary>Rescues the party of another player.</summary>
    /// <param name="onlyActivePlayers">Whether to help only players who have just played. Otherwise, the one who has been away longest is helped.</param>
    public void RescuePlayer(bool onlyActivePlayers)
    {
        const int MaxSecondsAway = 15 * 60, MaxCallers = 10;
        var criteria = new PlayerSearchCriteria(SEARCH_KEY_RESCUE_REQUEST_DIFFICULTY, From: 0, To: Level);
        // Sort by the time when each player last played.
        var order = onlyActivePlayers ? PlayerSearchOrder.UPDATED_DESC : PlayerSearchOrder.UPDATED_ASC;
        var callers = session.Ask("SearchForPlayer", new { criteria, names = new[] { CallSection }, order, page = 1, ipp = MaxCallers })["players"]!.AsArray();
        foreach (var player in callers)
        {
            if (!IsOpen(player!["player_data"]![CallSection]!)) continue;
            bool isActive = (long)player["updated_at"]! >= VisitTimeInSeconds - MaxSecondsAway;
            if (onlyActivePlayers && !isActive) continue;
            // The service refuses if another player has already rescued the party. Then try the next one.
            bool hasSetOut = TrySetOut(player);
            if (!hasSetOut) continue;
            TryToRescue(player);
            return;
        }
    }

    /// <summary>Tells a player that a rescuer has set out, and decides by chance whether the rescue succeeds.</summary>
    void TryToRescue(JsonNode player)
    {
        var call = player["player_data"]![CallSection]!;
        int rescueId = (int)call["rescue_id"]!, playerId = (int)player["player_id"]!;
        TellPlayer(playerId, IM_KIND_START_RESCUING, rescueId, $"{call["expired_at"]}");
        bool succeeds = dice.Next(100) < SuccessChance;
        if (!succeeds) return;
        TellPlayer(playerId, IM_KIND_SUCCEED_RESCUING, rescueId);
        // Also mark the call for help on the service as answered, so that no other player sets out for this party.
        session.TryAsk("SendMessage", new { resourceId = rescueId, messageValue = IM_KIND_SUCCEED_RESCUING });
    }

    /// <summary>Tells the service that the simulated player sets out. Returns false if the party is already safe.</summary>
    bool TrySetOut(JsonNode caller) => session.TryAsk("SendMessageAndSave",
        // This kind of request also saves player data. There is nothing to save now, so "data" is empty.
        new { resourceId = (int)caller["player_data"]![CallSection]!["rescue_id"]!, messageValue = IM_KIND_START_RESCUING, data = new { } }) != null;

    /// <summary>Sends a rescuer the points with which the game thanks for a rescue.</summary>
    public void Thank(int rescuer) => TellPlayer(rescuer, IM_KIND_RESCUE_REWARD_POINT, Tuning.IntOf(dg.probability.Index.RESCUE_REWARD_POINT));

    /// <summary>Returns the last call for help if it is still open. Otherwise, decides by chance whether there is a new one.</summary>
    /// <param name="lastCall">The last call for help; null if there is none or the party was rescued.</param>
    public JsonNode UpdateCall(JsonNode? lastCall, int level)
    {
        if (lastCall != null && IsOpen(lastCall)) return lastCall.DeepClone();
        var possibleDungeons = Array.FindAll(places.Value, dungeon => dungeon.Level <= level);
        bool canBeDefeated = level >= LowestDefeatLevel && possibleDungeons.Length > 0;
        if (!canBeDefeated || dice.Next(100) >= DefeatChance) return new JsonObject { ["state"] = 0, ["difficulty"] = None, ["rescue_id"] = None };
        return CallFrom(possibleDungeons[dice.Next(possibleDungeons.Length)]);
    }

    /// <summary>Creates a call for help from a random floor of a dungeon, and returns it in the form that other players read.</summary>
    JsonObject CallFrom(Dungeon dungeon)
    {
        int seconds = Tuning.IntOf(dg.probability.Index.RESCUE_REQUEST_EFFECTIVE_MINUTE) * 60;
        var reply = session.Ask("CreateResource", new { type = SR_TYPE_RESCUE, resourceValue = SR_VALUE_OPEN, effectiveSeconds = seconds });
        var resource = reply["shared_resource"]!;
        // KeyOf returns the ID by which the game knows a character or a dungeon.
        uint leaderId = Area.KeyOf(resident.Character), dungeonId = Area.KeyOf(dungeon.Code);
        return new()
        {
            // The party began on the first floor, and was defeated on a later one.
            ["enable_flag"] = 1, ["start_floor_index"] = 1, ["dead_floor_index"] = dice.Next(1, dungeon.Floors) + 1,
            ["leader_creature_index"] = leaderId, ["dungeon_index"] = dungeonId, ["rest_count"] = dungeon.Rescues,
            ["state"] = OpenState, ["created_at"] = VisitTimeInSeconds, ["difficulty"] = dungeon.Level,
            ["rescue_id"] = (int)resource["id"]!, ["expired_at"] = (long)resource["expired_at"]!,
        };
    }

    /// <summary>Returns whether a call for help was open at the time of the simulated visit.</summary>
    bool IsOpen(JsonNode call)
    {
        if ((int?)call["state"] != OpenState) return false;
        return (long)call["created_at"]! <= VisitTimeInSeconds && (long)call["expired_at"]! > VisitTimeInSeconds;
    }

    void TellPlayer(int player, string kind, int value, string expires = "")
    {
        string message = new JsonObject { ["kind"] = kind, ["str_val1"] = null, ["int_val1"] = value, ["int_val2"] = 0, ["long_val1"] = 0 }.ToJsonString();
        session.Ask("SendMessageQueues", new
        {
            playerIds = new[] { player }, message, label = MQ_LABEL_INTERNAL_MESSAGE, expiredAt = expires, serverDeleteFlag = false,
        });
    }

    sealed record Season(string Cycle, string StartDate);
    sealed record Entrance(string AreaId);
}
