using Quorlane.Client.Backend;

namespace Quorlane.Client.Features.Gacha;

/// <summary>The box of an event, with a fixed number of lots for each prize. The player draws until the box is empty.</summary>
public sealed class UiaCacheLotBox
{
    public CLotBoxBase? BaseData { get; private set; }
    public CLotBoxForPlayer? PlayerData { get; private set; }
    public CLotBox LotBox { get; private set; } = new();

    public void SetBaseData(SkJsonNode sjn) => BaseData = new(sjn);
    public void SetPlayerData(SkJsonNode sjn) => PlayerData = new(sjn);

    /// <summary>Combines the full box with the number of lots that the player has left. Empty until both are loaded.</summary>
    public CLotBox GetLotBox()
    {
        if (BaseData is not { } fullBox || PlayerData is not { } player) return LotBox = new();
        // A segment is all lots of the box that bring the same prize.
        var lotsLeftBySegment = player.CountLotsLeft();
        var segments = SegmentsOf(fullBox, lotsLeftBySegment.Keys);
        var prizes = segments.Select(segment => PrizeOf(segment, lotsLeftBySegment[segment.Id]));
        LotBox = new()
        {
            Id = fullBox.Id,
            Round = player.Round,
            MaxRound = fullBox.MaxRound,
            ItemList = [.. prizes.OrderBy(prize => prize.SortNo)],
            RestAll = segments.Sum(segment => lotsLeftBySegment[segment.Id]),
            NormAll = segments.Sum(segment => segment.LotsInFullBox),
            CanUpgrade = segments.All(segment => lotsLeftBySegment[segment.Id] == 0),
        };
        return LotBox;
    }

    static LotBoxItem PrizeOf(CLotBoxBase.CSegment segment, int lotsLeft)
    {
        int piecesPerLot = segment.Amount;
        return new(segment.Index, Value: segment.ItemValue, ItemAmount: piecesPerLot, Amount: lotsLeft, MaxAmount: segment.LotsInFullBox, segment.SortNo);
    }

    /// <summary>Returns the segments of a box that have one of these ids. A segment is all lots for one prize.</summary>
    static List<CLotBoxBase.CSegment> SegmentsOf(CLotBoxBase fullBox, ICollection<int> ids)
    {
        var segments = fullBox.Segments.Where(segment => ids.Contains(segment.Id)).ToList();
        if (fullBox.FixedSegment is { } fixedSegment && ids.Contains(fixedSegment.Id)) segments.Add(fixedSegment);
        return segments;
    }

    /// <summary>The content of the box before the first draw.</summary>
    public sealed class CLotBoxBase
    {
        /// <summary>The beginning of the name of the <see cref="FixedSegment"/>. Other names begin with the type and index of a prize.</summary>
        const string FixedSegmentPrefix = "0__0__0__";

        public CLotBoxBase(SkJsonNode sjn)
        {
            Id = sjn["id"].AsInt;
            Round = sjn["round"].AsInt;
            MaxRound = sjn["max_round"].AsInt;
            foreach (var segment in sjn["box_segments"])
            {
                bool isFixed = segment["name"].AsString?.StartsWith(FixedSegmentPrefix, StringComparison.Ordinal) == true;
                if (isFixed) FixedSegment = new(segment);
                else Segments.Add(new(segment));
            }
        }

        public long Id { get; }
        public int Round { get; }
        public int MaxRound { get; }
        public List<CSegment> Segments { get; } = [];
        public CSegment? FixedSegment { get; }

        /// <summary>All lots of the box that bring the same prize.</summary>
        public sealed class CSegment
        {
            const string Separator = "__";
            /// <summary>A table index that belongs to no item and no character.</summary>
            const uint UnknownPrize = 8651633;

            public CSegment(SkJsonNode sjn)
            {
                Id = sjn["id"].AsInt;
                // "Norm" is the number of lots in the full box, and "Amount" how many pieces of the prize each lot brings.
                Norm = sjn["norm"].AsInt;
                // The game does not use these two flags.
                IsStrike = sjn["is_strike"].AsBool;
                IsFixed = sjn["is_fixed"].AsBool;
                // All lots of a segment bring the same prize, so the list has a single entry.
                var prizes = sjn["segmented_items"].AsList2;
                Amount = prizes.Count > 0 ? prizes[^1]["quantity"].AsInt : 0;
                // The name contains the type of the prize, its table index, and its sort key, such as "1__250__3". Otherwise, keep the defaults.
                if (sjn["name"].AsString?.Split(Separator) is not [var typeText, var indexText, var sortKeyText, ..]) return;
                _ = int.TryParse(typeText, out int prizeType);
                _ = uint.TryParse(indexText, out uint tableIndex);
                _ = int.TryParse(sortKeyText, out int sortKey);
                // Despite its name, ItemValue is the type of the prize.
                ItemValue = prizeType;
                Index = tableIndex;
                SortNo = sortKey;
            }

            public int Id { get; }
            // A segment is a group of lots with the same prize. Its name, such as "1__250__3", contains the next three values. Other names leave the defaults.
            /// <summary>The type of the prize, as a <see cref="SkConst.PRESENT_TYPE"/>. The default is an item.</summary>
            public int ItemValue { get; } = 1;
            /// <summary>The table index of the prize, which is an item or a character.</summary>
            public uint Index { get; } = UnknownPrize;
            /// <summary>The sort key in the list of prizes. The default is the end of the list.</summary>
            public int SortNo { get; } = 999999;
            // The server sends these two flags, but the game does not use them.
            public bool IsStrike { get; }
            public bool IsFixed { get; }
            /// <summary>The number of lots that this segment has in the full box.</summary>
            public int Norm { get; }
            /// <summary>A clearer name for <see cref="Norm"/>.</summary>
            internal int LotsInFullBox => Norm;
            /// <summary>How many pieces of the prize the player gets for one lot.</summary>
            public int Amount { get; }
        }
    }

    /// <summary>The number of lots that a player has left in the box.</summary>
    public sealed class CLotBoxForPlayer(SkJsonNode sjn)
    {
        public long Id { get; } = sjn["box_master_id"].AsInt;
        public int Round { get; } = sjn["round"].AsInt;
        public bool CanUpgrade { get; } = sjn["can_upgrade"].AsBool;
        public List<BoxSegment> PlayerBoxSegment { get; } =
            [.. sjn["player_box_segments"].Select(segment => new BoxSegment(segment["segment_master_id"].AsInt, segment["rest_count"].AsInt))];

        /// <summary>Returns how many lots remain in each segment of the player's box, by segment id. All lots of a segment have the same prize.</summary>
        internal Dictionary<int, int> CountLotsLeft() =>
            PlayerBoxSegment.DistinctBy(segment => segment.SegmentMasterId).ToDictionary(segment => segment.SegmentMasterId, segment => segment.RestCount);

        public sealed record BoxSegment(int SegmentMasterId, int RestCount);
    }

    public sealed class CLotBox
    {
        public long Id { get; init; }
        public int Round { get; init; }
        public int MaxRound { get; init; }
        public List<LotBoxItem> ItemList { get; init; } = [];
        public int RestAll { get; init; }
        public int NormAll { get; init; }

        /// <summary>Whether the box is empty, so that the next box can replace it. Also true for an empty last box, which has no next one.</summary>
        public bool CanUpgrade { get; init; }
        public bool IsLastRound => MaxRound == Round;
    }

    /// <param name="Value">The type of the prize, as a <see cref="SkConst.PRESENT_TYPE"/>.</param>
    /// <param name="ItemAmount">How many pieces of the prize the player gets for one lot.</param>
    /// <param name="Amount">The number of lots that are left, of <paramref name="MaxAmount"/>.</param>
    public sealed record LotBoxItem(uint Index, int Value, int ItemAmount, int Amount, int MaxAmount, int SortNo);
}
