namespace Quorlane.Client.PlayerData;

// What the server knows of the player. It tells it after each start.
public sealed partial class UiaPlayer
{
    public CFriend Friend { get; } = new();
    public CAgeZone AgeZone { get; set; } = new();

    public sealed class CFriend
    {
        /// <summary>For how many the player has room. Missions count it.</summary>
        public int Limit
        {
            get;
            set => GameData.Instance.MissionProgressWriteMaxFriendCount(field = value);
        }

        public int FriendCount
        {
            get;
            set => GameData.Instance.MissionProgressWriteFriendCount(field = value);
        }

        // Requests that nobody has answered yet.
        public int SentCount { get; set; }
        public int ReceivedCount { get; set; }

        /// <summary>How much more room the player has bought.</summary>
        public int BoughtCount { get; set; }

        public bool IsFull => FriendCount >= Limit;
        public int TotalCount => SentCount + ReceivedCount + FriendCount;

        public int GetFriendMaxByLevel() => GameData.Instance.GetUserLevelParameter().friendCount;
    }

    /// <summary>How old the player is, roughly. Some things in the shop ask for it.</summary>
    public sealed class CAgeZone
    {
        public int AgeGe { get; private set; }
        public int AgeLe { get; private set; }
        public string? ZoneName { get; private set; }

        public bool IsRegistered => AgeLe > 0 || AgeGe > 0;
    }
}
