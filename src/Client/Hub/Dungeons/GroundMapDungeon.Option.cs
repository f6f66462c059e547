using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Hub;

// What the way to this screen has settled. It travels in the history, so that a visit to the parties or bags loses nothing.
public sealed partial class GroundMapDungeon
{
    public sealed class Option
    {
        /// <summary>The run begins where the last one left through a portal.</summary>
        public bool UsePortal { get; set; }

        /// <summary>The helper who comes along.</summary>
        public UiaOtherPlayer? Guest { get; set; }

        /// <summary>The call for rescue that the run answers; -1 for none.</summary>
        public int RescueIndex { get; set; } = -1;
        public int RescuePlayerId { get; set; }
        public BoostItemInfo[]? SavedBoostItems { get; set; }
    }

    /// <summary>A thing that makes one run more rewarding.</summary>
    public sealed class BoostItemInfo
    {
        public Item? Item { get; init; }
        public int Count { get; init; }

        /// <summary>It can do nothing in this dungeon.</summary>
        public bool Unusable { get; init; }
        public bool Selected { get; set; }

        /// <summary>It was touched last.</summary>
        public bool Active { get; set; }
    }
}
