using System.Text.Json.Nodes;
using Quorlane.Rules;
using static Quorlane.Records.dg.probability.Index;

namespace Quorlane.BackendService.Town;

/// <summary>What a simulated player does about secret places: looks for some, and tells others when he discovers one.</summary>
sealed class SecretPlaces(Session session, Resident resident, DateTime visitTime, Random dice)
{
    /// <summary>The section of the saved player data with the secret places that the player wants to find.</summary>
    public const string WantedSection = "friend_dungeon";

    /// <summary>The chance in percent that the simulated player discovers a secret place during a visit.</summary>
    const int FindChance = 4;

    static readonly Lazy<Place[]> places = new(() => [.. TableReader.ReadByCode<Place>("areas").Values.Where(place => place.Flags.Contains("friend-dungeon"))]);
    /// <summary>The keys of the items that are treasures in each area, by the code of the area.</summary>
    static readonly Lazy<ILookup<string, uint>> treasures = new(() =>
    {
        var areas = TableReader.ReadByCode<Entrance>("dungeon-places");
        return GameTables.Shared.Stages.SelectMany(stage => stage.Treasures.Select(item => (areas.GetValueOrDefault(stage.Dungeon!.Code)?.AreaId, Item: Area.KeyOf(item))))
            .ToLookup(found => found.AreaId ?? "", found => found.Item);
    });

    /// <summary>Returns the secret places that the simulated player looks for, each with an item that he wants from there.</summary>
    public JsonObject ListWantedPlaces()
    {
        // The seed depends only on the simulated player, so the list never changes.
        var randomOfResident = new Random((int)Crc32.Of(resident.Code));
        var placesWithTreasure = places.Value.Where(place => treasures.Value.Contains(place.Code)).ToArray();
        randomOfResident.Shuffle(placesWithTreasure);
        int wantedPlaces = randomOfResident.Next(placesWithTreasure.Length + 1);
        return new() { ["attention_list"] = new JsonArray([.. placesWithTreasure.Take(wantedPlaces).Select(Describe)]) };

        static JsonObject Describe(Place place) => new()
        {
            ["area_index"] = Area.KeyOf(place.Code), ["item_index"] = treasures.Value[place.Code].First(),
        };
    }

    /// <summary>Decides by chance whether the simulated player discovers a secret place, and tells other players about it.</summary>
    public void MaybeDiscoverAndShare(int residentLevel)
    {
        // The tuning values whose names begin with FD are about secret places.
        bool isLevelTooLow = residentLevel < Tuning.IntOf(FD_OPEN_LEVEL);
        if (isLevelTooLow || dice.Next(100) >= FindChance) return;
        var discoveredPlace = places.Value[dice.Next(places.Value.Length)];
        // The game's word for a place on the map is "area". KeyOf returns its ID.
        long area = Area.KeyOf(discoveredPlace.Code);
        long until = new DateTimeOffset(visitTime.AddHours(Tuning.IntOf(FD_AVAILABLE_PERIOD_HOUR))).ToUnixTimeSeconds();
        int[] receivers = ChooseReceivers(area);
        string message = new JsonObject
        {
            // This kind of message only needs the place and the time until which it is open.
            ["kind"] = SkConst.IM_KIND_FRIEND_DUNGEON_DISCOVERED, ["str_val1"] = null, ["int_val1"] = area, ["int_val2"] = 0, ["long_val1"] = until,
        }.ToJsonString();
        session.Ask("SendMessageQueues", new
        {
            playerIds = receivers, message, label = SkConst.MQ_LABEL_INTERNAL_MESSAGE, expiredAt = $"{until}", serverDeleteFlag = false,
        });
    }

    /// <summary>Draws the players who get a message about a place. Those who look for this place are drawn more often.</summary>
    int[] ChooseReceivers(long area)
    {
        // The tuning values whose names begin with FD are about secret places.
        int lowestLevel = Tuning.IntOf(FD_OPEN_LEVEL);
        var friends = Search(new(SkConst.SEARCH_KEY_PUBLIC_DATA_HOME_LEVEL, From: lowestLevel, OnlyFriends: true), Tuning.IntOf(FD_SHARE_LIST_COUNT_A));
        var allPlayers = Search(new(SkConst.SEARCH_KEY_PUBLIC_DATA_HOME_LEVEL, From: lowestLevel), Tuning.IntOf(FD_SHARE_LIST_COUNT_B));
        var candidates = friends.Concat(allPlayers).DistinctBy(player => (int)player["player_id"]!);
        // Draw by weight: a random number to the power of 1/weight is usually larger for larger weights, so take the largest ones.
        var byWeightedChance = candidates.OrderByDescending(player => Math.Pow(dice.NextDouble(), 1.0 / WeightOf(player, area)));
        return [.. byWeightedChance.Take(Tuning.IntOf(FD_LOTTERY_COUNT)).Select(player => (int)player["player_id"]!)];
    }

    IEnumerable<JsonNode> Search(PlayerSearchCriteria criteria, int count)
    {
        var request = new { criteria, names = new[] { WantedSection }, order = PlayerSearchOrder.UPDATED_DESC, page = 1, ipp = count };
        return session.Ask("SearchForPlayer", request)["players"]!.AsArray()!;
    }

    /// <summary>Returns the weight of a player in the draw. It is highest if he wants this area most.</summary>
    static int WeightOf(JsonNode player, long area)
    {
        int[] weights = [Tuning.IntOf(FD_ATTENTION_SHARE_1), Tuning.IntOf(FD_ATTENTION_SHARE_2), Tuning.IntOf(FD_ATTENTION_SHARE_3)];
        var wantedPlaces = player["player_data"]![WantedSection]?["attention_list"]?.AsArray() ?? [];
        int rank = wantedPlaces.ToList().FindIndex(place => (long?)place?["area_index"] == area);
        return rank >= 0 && rank < weights.Length ? weights[rank] : 1;
    }

    sealed record Place(string Code, string Flags);
    sealed record Entrance(string AreaId);
}
