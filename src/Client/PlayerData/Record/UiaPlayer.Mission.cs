using System.Text.Json.Serialization;
using Quorlane.Client.Backend;

namespace Quorlane.Client.PlayerData;

public sealed partial class UiaPlayer
{
    [Section("mission")] public CMission Mission { get; private set; } = new();

    public sealed class CMission
    {
        /// <summary>When missions last counted a day on which the player came.</summary>
        public DateTime LoginCountUpdated { get; private set; } = SkUtil.GetDateTimeLongAgo();

        /// <summary>Points for the guild's event that the server does not have yet.</summary>
        public int GuildEventPoints { get; internal set; }

        // How many missions and bingo cards the home screen points at.
        [JsonIgnore] public int HomeBadgeCount { get; set; }
        [JsonIgnore] public int HomeBadgeBingoCount { get; set; }

        /// <summary>The game core counts each day once. The date here can have moved with a clock that was wrong.</summary>
        public void Renew()
        {
            GameData.Instance.MissionProgressLogin(UiaData.Instance.IsFriendDungeonOpen);
            LoginCountUpdated = GameData.GetNow();
        }
    }
}
