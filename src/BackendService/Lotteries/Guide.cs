using Quorlane.BackendService.Shop;

namespace Quorlane.BackendService.Lotteries;

/// <summary>Answers requests for lists of prizes: those of a lottery, and those that are left in a player's box. Also opens the next box.</summary>
sealed class Guide : Area
{
    static readonly Lazy<Dictionary<string, Drum>> drums = new(() =>
        Product.All.SelectMany(product => product.Lots?.Drums ?? []).DistinctBy(drum => drum.Name).ToDictionary(drum => drum.Name));

    /// <summary>Returns all prizes in a drum of a lottery, with their chances in percent. The game calls a drum an item set.</summary>
    public object GetItemSetRecord(string itemSetName, int itemProbabilityDisplayDigit, int groupKeyProbabilityDisplayDigit)
    {
        if (!drums.Value.TryGetValue(itemSetName, out var drum)) throw new RefusedException("ILLEGAL_ARGUMENT");
        var lots = drum.Lots;
        // Each entry counts all lots with the same prize. Drum.Percent turns this count into the chance to draw the prize.
        return new
        {
            items = lots.Select(lot => new
            {
                name = NameOf(lot.Gives), value = (int)TypeOf(lot.Gives), quantity = lot.Gives.Count, group_key = $"{lot.Rarity}",
                probability = Drum.Percent(lots: lot.Count, decimals: itemProbabilityDisplayDigit),
            }).ToArray(),
            probability_per_group_key = lots.GroupBy(lot => $"{lot.Rarity}")
                .ToDictionary(rarity => rarity.Key, rarity => Drum.Percent(lots: rarity.Sum(lot => lot.Count), decimals: groupKeyProbabilityDisplayDigit)),
        };
    }

    /// <summary>Returns the prizes that a lottery's box contains before the first draw. Each round has a box of its own.</summary>
    public object GetLotBoxMaster(int boxId, int round) => new
    {
        box_master = new
        {
            id = boxId, round, max_round = BoxOfPlayer(boxId).MaxRound, box_segments = BoxOfPlayer(boxId).SegmentsOf(round).Select(segment => new
            {
                id = segment.Id, name = $"{(int)TypeOf(segment.Gives)}__{KeyOf(segment.Gives.What)}__{segment.Id}", norm = segment.Lots,
                is_strike = false, is_fixed = false, segmented_items = new[] { new { quantity = segment.Gives.Count } },
            }).ToArray(),
        },
    };

    /// <summary>Returns how many lots with each prize are left in the player's current box.</summary>
    public object GetLotBoxForPlayer(int boxId)
    {
        var box = BoxOfPlayer(boxId);
        var segments = box.SegmentsOf(box.Round).Select(segment => new { segment_master_id = segment.Id, rest_count = box.CountLotsLeft(segment) }).ToArray();
        bool isEmpty = segments.All(segment => segment.rest_count == 0);
        return new
        {
            player_box = new
            {
                box_master_id = boxId, round = box.Round, can_upgrade = box.Round < box.MaxRound && isEmpty, player_box_segments = segments,
            },
        };
    }

    public object UpgradeLotBoxForPlayer(int id)
    {
        BoxOfPlayer(id).OpenNext();
        return GetLotBoxForPlayer(id);
    }

    /// <summary>Returns the player's box for a product. Refuses the request if the product is not drawn from a box.</summary>
    LotBox BoxOfPlayer(int productId)
    {
        var product = Product.All.FirstOrDefault(product => product.Id == productId);
        return product?.Lots is BoxLots lots ? lots.BoxOf(Data, Player) : throw new RefusedException("ILLEGAL_ARGUMENT");
    }
}
