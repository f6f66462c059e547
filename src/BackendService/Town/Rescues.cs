using System.Text.Json.Nodes;
using Quorlane.Rules;
using static Quorlane.Records.SkConst;

namespace Quorlane.BackendService.Town;

/// <summary>
/// What a simulated player does about rescues: sometimes the resident's own party falls and calls for help, and sometimes the resident rescues a party of
/// another player.
/// </summary>
sealed class Rescues(Session game, Resident resident, DateTime at, Random chance)
{
    /// <summary>The section with a player's call for help, which other players can read.</summary>
    public const string Call = "rescue_request";
    /// <summary>The state of a call for help that is open.</summary>
    public const int Waits = 1;

    /// <summary>The chances in percent: that the party falls during a visit, and that a rescue succeeds.</summary>
    const int Falls = 15, ComesThrough = 80;
    /// <summary>
    /// The lowest level at which parties fall. Residents with lower levels never call for help, so that new players find helpers of their own level.
    /// </summary>
    const int DaringLevel = 10;
    const int Nobody = -1;

    /// <summary>
    /// The dungeons in which parties of residents can fall. A call for help lasts for a day, so only dungeons that are open every day are in the list.
    /// </summary>
    static readonly Lazy<Dungeon[]> places = new(() =>
    {
        var areas = TableReader.ReadByCode<Season>("areas");
        var entrances = TableReader.ReadByCode<Entrance>("dungeon-places");
        return [.. GameTables.Shared.Dungeons.Where(dungeon => dungeon is { Rescues: not 0, BagLoss: > 0 }
            && entrances.TryGetValue(dungeon.Code, out var entrance) && areas[entrance.AreaId] is { Cycle: "", StartDate: "" })];
    });

    long Time => new DateTimeOffset(at).ToUnixTimeSeconds();

    /// <summary>The resident's level, as other players see it.</summary>
    int Level => (int?)game.Ask("LoadPlayerData", new { names = new[] { Visit.Shown } })["player"]![Visit.Shown]?["home_level"] ?? resident.Level;

    /// <summary>Rescues the party of another player.</summary>
    /// <param name="isPatient">
    /// Whether to choose the player who has been away for longest. Otherwise only players who have played in the last minutes are chosen.
    /// </param>
    public void Help(bool isPatient)
    {
        const int Now = 15 * 60, Few = 10;
        var criteria = new PlayerSearchCriteria(SEARCH_KEY_RESCUE_REQUEST_DIFFICULTY, From: 0, To: Level);
        var order = isPatient ? PlayerSearchOrder.UPDATED_ASC : PlayerSearchOrder.UPDATED_DESC;
        var callers = game.Ask("SearchForPlayer", new { criteria, names = new[] { Call }, order, page = 1, ipp = Few })["players"]!.AsArray();
        // Take the first call that the service accepts, because another player may already have rescued the party.
        var caller = callers.FirstOrDefault(player => IsOpen(player!["player_data"]![Call]!) && (isPatient || (long)player["updated_at"]! >= Time - Now) && SetsOut(player));
        if (caller == null) return;
        var call = caller["player_data"]![Call]!;
        int rescue = (int)call["rescue_id"]!, player = (int)caller["player_id"]!;
        Tell(player, IM_KIND_START_RESCUING, rescue, $"{call["expired_at"]}");
        if (chance.Next(100) >= ComesThrough) return;
        Tell(player, IM_KIND_SUCCEED_RESCUING, rescue);
        game.TryAsk("SendMessage", new { resourceId = rescue, messageValue = IM_KIND_SUCCEED_RESCUING });
    }

    /// <summary>
    /// Sets out to rescue a party. Returns false if the service refuses, for example because the party is already safe. The request also saves empty data, so
    /// that the rescued player sees that the rescuer has just played.
    /// </summary>
    bool SetsOut(JsonNode caller) => game.TryAsk("SendMessageAndSave",
        new { resourceId = (int)caller["player_data"]![Call]!["rescue_id"]!, messageValue = IM_KIND_START_RESCUING, data = new { } }) != null;

    public void Thank(int rescuer) => Tell(rescuer, IM_KIND_RESCUE_REWARD_POINT, Tuning.Find(dg.probability.Index.RESCUE_REWARD_POINT));

    /// <summary>Decides by chance whether the resident's party falls, and then calls for help. A call that is still open continues instead.</summary>
    /// <param name="last">The last call for help; null if there is none or the party was rescued.</param>
    /// <returns>The call that other players see from now on.</returns>
    public JsonNode Fall(JsonNode? last, int level)
    {
        if (last != null && IsOpen(last)) return last.DeepClone();
        var none = new JsonObject { ["state"] = 0, ["difficulty"] = Nobody, ["rescue_id"] = Nobody };
        var known = Array.FindAll(places.Value, dungeon => dungeon.Level <= level);
        if (level < DaringLevel || known.Length == 0 || chance.Next(100) >= Falls) return none;
        var fatal = known[chance.Next(known.Length)];
        int seconds = Tuning.Find(dg.probability.Index.RESCUE_REQUEST_EFFECTIVE_MINUTE) * 60;
        var open = game.Ask("CreateResource", new { type = SR_TYPE_RESCUE, resourceValue = SR_VALUE_OPEN, effectiveSeconds = seconds })["shared_resource"]!;
        return new JsonObject
        {
            ["enable_flag"] = 1, ["start_floor_index"] = 1, ["dead_floor_index"] = chance.Next(1, fatal.Floors) + 1, ["leader_creature_index"] = Area.KeyOf(resident.Character),
            ["dungeon_index"] = Area.KeyOf(fatal.Code), ["rest_count"] = fatal.Rescues, ["state"] = Waits, ["created_at"] = Time, ["difficulty"] = fatal.Level,
            ["rescue_id"] = (int)open["id"]!, ["expired_at"] = (long)open["expired_at"]!,
        };
    }

    /// <summary>Returns whether a call for help is open at the time of this visit. Visits can lie in the past, so calls that were made later are ignored.</summary>
    bool IsOpen(JsonNode call) => (int?)call["state"] == Waits && (long)call["created_at"]! <= Time && (long)call["expired_at"]! > Time;

    void Tell(int player, string kind, int value, string expires = "")
    {
        string message = new JsonObject { ["kind"] = kind, ["str_val1"] = null, ["int_val1"] = value, ["int_val2"] = 0, ["long_val1"] = 0 }.ToJsonString();
        game.Ask("SendMessageQueues", new { playerIds = new[] { player }, message, label = MQ_LABEL_INTERNAL_MESSAGE, expiredAt = expires, serverDeleteFlag = false });
    }

    sealed record Season(string Cycle, string StartDate);
    sealed record Entrance(string AreaId);
}
