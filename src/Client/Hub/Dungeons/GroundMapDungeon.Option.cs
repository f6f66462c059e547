using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Hub;

// The player's choices on the way to this screen. The history keeps them while he changes a party or bag.
public sealed partial class GroundMapDungeon
{
    public sealed class Option
    {
        /// <summary>Whether the run begins at the floor with the dungeon's open portal, instead of the first floor.</summary>
        public bool UsePortal { get; set; }

        /// <summary>The helper who goes into the dungeon with the party; null for none.</summary>
        public UiaOtherPlayer? Guest { get; set; }

        /// <summary>The id of the call for rescue that the run answers; -1 for none.</summary>
        public int RescueIndex { get; set; } = -1;
        public int RescuePlayerId { get; set; }
        public BoostItemInfo[]? SavedBoostItems { get; set; }
    }

    /// <summary>An item that makes one run more rewarding, and whether the player wants to use it.</summary>
    public sealed class BoostItemInfo
    {
        public Item? Item { get; init; }
        public int Count { get; init; }

        /// <summary>Whether the item cannot be used in this run.</summary>
        public bool Unusable { get; init; }
        /// <summary>Whether the run will use the item.</summary>
        public bool Selected { get; set; }

        /// <summary>Whether the item is highlighted, because it is the one that the player has selected last.</summary>
        public bool Active { get; set; }
    }
}
