using System.Text.Json.Serialization;
using Quorlane.Client.Backend;

namespace Quorlane.Client.PlayerData;

public sealed partial class UiaPlayer
{
    [Section("mission")] public CMission Mission { get; private set; } = new();

    public sealed class CMission
    {
        /// <summary>The last time when a login was reported to the game core.</summary>
        public DateTime LoginCountUpdated { get; private set; } = SkUtil.GetDateTimeLongAgo();

        /// <summary>Points for the guild event that were not sent to the server yet.</summary>
        public int GuildEventPoints { get; internal set; }

        // The counts that the home screen shows on its buttons for missions and bingo cards.
        [JsonIgnore] public int HomeBadgeCount { get; set; }
        [JsonIgnore] public int HomeBadgeBingoCount { get; set; }

        /// <summary>Reports a login to the game core. The game core itself checks whether this is the first login of the day.</summary>
        public void Renew()
        {
            GameData.Instance.MissionProgressLogin(UiaData.Instance.IsFriendDungeonOpen);
            LoginCountUpdated = GameData.GetNow();
        }
    }
}
