using Quorlane.BackendService.Shop;

namespace Quorlane.BackendService.Lotteries;

/// <summary>Requests about the prizes that players can draw and about their boxes.</summary>
sealed class Guide : Area
{
    static readonly Lazy<Dictionary<string, Drum>> drums = new(() =>
        Product.All.SelectMany(product => product.Lots?.Drums ?? []).DistinctBy(drum => drum.Name).ToDictionary(drum => drum.Name));

    /// <summary>Returns all prizes in a drum, with their chances in percent.</summary>
    public object GetItemSetRecord(string itemSetName, int itemProbabilityDisplayDigit, int groupKeyProbabilityDisplayDigit)
    {
        var lots = (drums.Value.GetValueOrDefault(itemSetName) ?? throw new RefusedException("ILLEGAL_ARGUMENT")).Lots;
        return new
        {
            items = lots.Select(lot => new
            {
                name = NameOf(lot.Gives), value = (int)TypeOf(lot.Gives), quantity = lot.Gives.Count, group_key = $"{lot.Rarity}",
                probability = Drum.Percent(lot.Count, itemProbabilityDisplayDigit),
            }).ToArray(),
            probability_per_group_key = lots.GroupBy(lot => $"{lot.Rarity}")
                .ToDictionary(group => group.Key, group => Drum.Percent(group.Sum(lot => lot.Count), groupKeyProbabilityDisplayDigit)),
        };
    }

    /// <summary>Returns the content of a full box.</summary>
    public object GetLotBoxMaster(int boxId, int round) => new
    {
        box_master = new
        {
            id = boxId, round, max_round = Open(boxId).MaxRound, box_segments = Open(boxId).SegmentsOf(round).Select(segment => new
            {
                id = segment.Id, name = $"{(int)TypeOf(segment.Gives)}__{KeyOf(segment.Gives.What)}__{segment.Id}", norm = segment.Lots,
                is_strike = false, is_fixed = false, segmented_items = new[] { new { quantity = segment.Gives.Count } },
            }).ToArray(),
        },
    };

    /// <summary>Returns what is left in the player's own box.</summary>
    public object GetLotBoxForPlayer(int boxId)
    {
        var box = Open(boxId);
        var segments = box.SegmentsOf(box.Round).Select(segment => new { segment_master_id = segment.Id, rest_count = box.LeftOf(segment) }).ToArray();
        return new
        {
            player_box = new
            {
                box_master_id = boxId, round = box.Round, can_upgrade = box.Round < box.MaxRound && segments.All(segment => segment.rest_count == 0),
                player_box_segments = segments,
            },
        };
    }

    public object UpgradeLotBoxForPlayer(int id)
    {
        Open(id).Renew();
        return GetLotBoxForPlayer(id);
    }

    LotBox Open(int id) =>
        Product.All.FirstOrDefault(product => product.Id == id)?.Lots is BoxLots lots ? lots.BoxOf(Data, Player) : throw new RefusedException("ILLEGAL_ARGUMENT");
}
