using Quorlane.Client.Backend;
using Quorlane.Client.Hub;

namespace Quorlane.Client.PlayerData;

public sealed partial class UiaPlayer
{
    [Section("rescue_call")] public CRescueCall RescueCall { get; private set; } = new();

    /// <summary>The players whose requests for rescue were last shown. The game shows the same ones until this list has expired.</summary>
    public sealed class CRescueCall
    {
        public DateTime LastUpdated { get; private set; } = SkUtil.GetDateTimeLongAgo();

        // The ids of the players who ask for rescue, in three groups.
        public List<int> FriendOrGuildList { get; private set; } = [];
        public List<int> GeneralList { get; private set; } = [];
        public List<int> EventList { get; private set; } = [];

        public bool IsExpired => LastUpdated.AddMinutes(SkProbability.RESCUE_LIST_INTERVAL_MINUTE) < GameData.GetNow();

        public HashSet<int> GetRescueCallPlayerIdSet() => [.. FriendOrGuildList, .. GeneralList, .. EventList];

        public void SetCalls(UiaCacheRescueCall friendOrGuild, UiaCacheRescueCall general, UiaCacheRescueCall events)
        {
            FriendOrGuildList = PlayersOf(friendOrGuild);
            GeneralList = PlayersOf(general);
            EventList = PlayersOf(events);
            TouchLastUpdated();

            static List<int> PlayersOf(UiaCacheRescueCall calls) => calls.ConvertAll(call => call.PlayerId);
        }

        public void TouchLastUpdated() => LastUpdated = GameData.GetNow();
        public void ExpireLastUpdated() => LastUpdated = SkUtil.GetDateTimeLongAgo();
    }
}
