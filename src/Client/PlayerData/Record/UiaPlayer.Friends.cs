namespace Quorlane.Client.PlayerData;

// Data that the server manages and sends after each start of the game.
public sealed partial class UiaPlayer
{
    public CFriend Friend { get; } = new();
    public CAgeZone AgeZone { get; set; } = new();

    public sealed class CFriend
    {
        /// <summary>The largest number of friends that the player can have. The game core must know it, because some missions depend on it.</summary>
        public int Limit
        {
            get;
            set => GameData.Instance.MissionProgressWriteMaxFriendCount(field = value);
        }

        /// <summary>The number of the player's friends. The game core must know it, because some missions depend on it.</summary>
        public int FriendCount
        {
            get;
            set => GameData.Instance.MissionProgressWriteFriendCount(field = value);
        }

        /// <summary>The number of sent friend requests that the other players have not answered yet.</summary>
        public int SentCount { get; set; }
        /// <summary>The number of received friend requests that the player has not answered yet.</summary>
        public int ReceivedCount { get; set; }

        /// <summary>The number of additional places for friends that the player has bought.</summary>
        public int BoughtCount { get; set; }

        public bool IsFull => FriendCount >= Limit;
        public int TotalCount => SentCount + ReceivedCount + FriendCount;

        public int GetFriendMaxByLevel() => GameData.Instance.GetUserLevelParameter().friendCount;
    }

    /// <summary>The range of the player's age. Both limits are 0 while the server does not know the player's birthday.</summary>
    public sealed class CAgeZone
    {
        public int AgeGe { get; private set; }
        public int AgeLe { get; private set; }
        public string? ZoneName { get; private set; }

        public bool IsRegistered => AgeLe > 0 || AgeGe > 0;
    }
}
