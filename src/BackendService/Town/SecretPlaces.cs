using System.Text.Json.Nodes;
using Quorlane.Rules;
using static Quorlane.Records.dg.probability.Index;

namespace Quorlane.BackendService.Town;

/// <summary>A resident's part in secret places: they look for some, now and then they find one, and they tell others of it.</summary>
sealed class SecretPlaces(Session game, Resident resident, DateTime at, Random chance)
{
    /// <summary>What others see of it.</summary>
    public const string Wishes = "friend_dungeon";

    /// <summary>Of a hundred visits.</summary>
    const int Finds = 4;

    static readonly Lazy<Place[]> places = new(() => [.. TableReader.ReadByCode<Place>("areas").Values.Where(place => place.Flags.Contains("friend-dungeon"))]);
    static readonly Lazy<ILookup<string, uint>> treasures = new(() =>
    {
        var areas = TableReader.ReadByCode<Entrance>("dungeon-places");
        return GameTables.Shared.Stages.SelectMany(stage => stage.Treasures.Select(item => (areas.GetValueOrDefault(stage.Dungeon!.Code)?.AreaId, Item: Area.KeyOf(item))))
            .ToLookup(found => found.AreaId ?? "", found => found.Item);
    });

    /// <summary>Everybody has their own, and keeps them.</summary>
    public JsonObject Wish()
    {
        var taste = new Random((int)Crc32.Of(resident.Code));
        var wanted = places.Value.Where(place => treasures.Value.Contains(place.Code)).ToArray();
        taste.Shuffle(wanted);
        return new()
        {
            ["attention_list"] = new JsonArray([.. wanted.Take(taste.Next(wanted.Length + 1)).Select(place =>
                new JsonObject { ["area_index"] = Area.KeyOf(place.Code), ["item_index"] = treasures.Value[place.Code].First() })]),
        };
    }

    /// <summary>Friends hear of a find, and some of those who play now. Whoever looks for the place is likelier to.</summary>
    public void Share(int level)
    {
        int open = Tuning.Find(FD_OPEN_LEVEL);
        if (level < open || chance.Next(100) >= Finds) return;
        long area = Area.KeyOf(places.Value[chance.Next(places.Value.Length)].Code);
        long until = new DateTimeOffset(at.AddHours(Tuning.Find(FD_AVAILABLE_PERIOD_HOUR))).ToUnixTimeSeconds();
        var others = Search(new(SkConst.SEARCH_KEY_PUBLIC_DATA_HOME_LEVEL, From: open, OnlyFriends: true), Tuning.Find(FD_SHARE_LIST_COUNT_A))
            .Concat(Search(new(SkConst.SEARCH_KEY_PUBLIC_DATA_HOME_LEVEL, From: open), Tuning.Find(FD_SHARE_LIST_COUNT_B))).DistinctBy(player => (int)player["player_id"]!);
        int[] told = [.. others.OrderByDescending(player => Math.Pow(chance.NextDouble(), 1.0 / Weigh(player, area)))
            .Take(Tuning.Find(FD_LOTTERY_COUNT)).Select(player => (int)player["player_id"]!)];
        string message = new JsonObject
        {
            ["kind"] = SkConst.IM_KIND_FRIEND_DUNGEON_DISCOVERED, ["str_val1"] = null, ["int_val1"] = area, ["int_val2"] = 0, ["long_val1"] = until,
        }.ToJsonString();
        game.Ask("SendMessageQueues", new { playerIds = told, message, label = SkConst.MQ_LABEL_INTERNAL_MESSAGE, expiredAt = $"{until}", serverDeleteFlag = false });
    }

    IEnumerable<JsonNode> Search(PlayerSearchCriteria criteria, int count) =>
        game.Ask("SearchForPlayer", new { criteria, names = new[] { Wishes }, order = PlayerSearchOrder.UPDATED_DESC, page = 1, ipp = count })["players"]!.AsArray()!;

    /// <summary>By the place of the area among somebody's wishes.</summary>
    static int Weigh(JsonNode player, long area)
    {
        int[] weights = [Tuning.Find(FD_ATTENTION_SHARE_1), Tuning.Find(FD_ATTENTION_SHARE_2), Tuning.Find(FD_ATTENTION_SHARE_3)];
        var wishes = player["player_data"]![Wishes]?["attention_list"]?.AsArray() ?? [];
        int place = wishes.ToList().FindIndex(wish => (long?)wish?["area_index"] == area);
        return place >= 0 && place < weights.Length ? weights[place] : 1;
    }

    sealed record Place(string Code, string Flags);
    sealed record Entrance(string AreaId);
}
