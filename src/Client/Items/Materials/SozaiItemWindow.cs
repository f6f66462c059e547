using Quorlane.Engine;

namespace Quorlane.Client.Items;

/// <summary>The materials that can be exchanged, by their grades.</summary>
[Pending]
public sealed class SozaiItemWindow
{
    /// <summary>One material, with those of the grades above and below.</summary>
    public sealed class ItemViewListDataInfo
    {
        /// <summary>Called when the exchange has been closed.</summary>
        public Action? finishCallback_ { get; init; }
        public KorvoHomeItemViewListResult? upKorvo_ { get; init; }
        public required KorvoHomeItemViewListResult korvo_ { get; init; }
        public KorvoHomeItemViewListResult? lowKorvo_ { get; init; }
        public int count_ => korvo_.count;
        /// <summary>How many of it make one of the grade above, and how many of the grade below one gives.</summary>
        public int upperCount_ { get; init; }
        public int lowerCount_ { get; init; }
    }
}
