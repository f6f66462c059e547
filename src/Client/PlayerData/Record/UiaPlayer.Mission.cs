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

        /// <returns>Whether this is a new day.</returns>
        public bool Renew()
        {
            if (SkUtil.IsSameDay(LoginCountUpdated, GameData.GetNow())) return false;
            GameData.Instance.MissionProgressLogin(UiaData.Instance.IsFriendDungeonOpen);
            LoginCountUpdated = GameData.GetNow();
            return true;
        }
    }
}
