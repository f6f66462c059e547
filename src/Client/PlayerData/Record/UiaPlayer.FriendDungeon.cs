using System.Text.Json.Serialization;
using Quorlane.Client.Backend;

namespace Quorlane.Client.PlayerData;

public sealed partial class UiaPlayer
{
    [Section("friend_dungeon")] public CFriendDungeon FriendDungeon { get; private set; } = new();

    /// <summary>Areas that are open for a short time to whoever has found them, and to friends.</summary>
    public sealed class CFriendDungeon
    {
        /// <summary>Areas that the player would like to find, for the sake of an item.</summary>
        public List<CAttention> AttentionList { get; private set => field = value.FindAll(entry => entry.IsValid); } = [];

        /// <summary>The oldest first.</summary>
        [JsonPropertyName("discovered_dungeon_list")]
        public List<CDiscoveredArea> DiscoveredAreaList { get; private set => field = value.FindAll(entry => entry.IsValid); } = [];

        public void SetAttentionList(List<CAttention> list) => AttentionList = list;

        /// <summary>Those that the player can go to.</summary>
        public List<CDiscoveredArea> OpenAreas => DiscoveredAreaList.FindAll(entry => entry.ExpiredAt >= GameData.GetNow());

        public bool HasRoom => OpenAreas.Count < SkProbability.FD_DISCOVER_MAX;

        /// <summary>Whoever found an area first stays its finder. There is room for a few. Closed ones only make way for others: perhaps the clock is wrong today.</summary>
        public void AddDiscoveredArea(int playerId, int areaIndex, DateTime expiredAt)
        {
            if (!HasRoom || OpenAreas.Exists(entry => entry.AreaIndex == areaIndex)) return;
            DeleteDiscoveredArea(areaIndex);
            if (DiscoveredAreaList.Count >= SkProbability.FD_DISCOVER_MAX) DiscoveredAreaList.Remove(DiscoveredAreaList.Except(OpenAreas).First());
            DiscoveredAreaList.Add(new(playerId, areaIndex, expiredAt));
        }

        public void AddDiscoveredArea(CDiscoveredArea dArea) => AddDiscoveredArea(dArea.PlayerId, dArea.AreaIndex, dArea.ExpiredAt);
        public void DeleteDiscoveredArea(int areaIndex) => DiscoveredAreaList.RemoveAll(entry => entry.AreaIndex == areaIndex);

        /// <returns>How many there were.</returns>
        public int DeleteExpiredDiscoveredArea(DateTime now) => DiscoveredAreaList.RemoveAll(entry => entry.ExpiredAt < now);

        /// <summary>False for an area that the player has found, but too long ago.</summary>
        public bool IsDungeonEnter(dg.dungeon.DataInfo ddi)
        {
            var now = GameData.GetNow();
            return DiscoveredAreaList.Find(entry => entry.AreaIndex == ddi.AreaId) is not { } found || found.Area.IsValidFriendDungeon(now) && found.ExpiredAt >= now;
        }

        /// <summary>For logs.</summary>
        public string GetDiscoveredAreaStr() => string.Concat(DiscoveredAreaList.Select(entry => $"{entry.PlayerId},{entry.AreaIndex},{entry.Area.Name},{entry.ExpiredAt}\n"));

        static world.area.DataInfo Row(int areaIndex) => GameData.Instance.GetWorldAreaDataInfo((world.area.Index)areaIndex);

        public sealed class CAttention(int areaIndex, int itemIndex)
        {
            public CAttention() : this(0, 0) { }

            public int AreaIndex { get; private set; } = areaIndex;
            public int ItemIndex { get; private set; } = itemIndex;

            public bool IsValid => AreaIndex > 0 && ItemIndex > 0;
            [JsonIgnore] public world.area.DataInfo Area => Row(AreaIndex);
        }

        public sealed class CDiscoveredArea(int playerId, int areaIndex, DateTime expiredAt)
        {
            public CDiscoveredArea() : this(0, 0, default) { }

            /// <summary>Who found it.</summary>
            public int PlayerId { get; private set; } = playerId;
            public int AreaIndex { get; private set; } = areaIndex;
            public DateTime ExpiredAt { get; private set; } = expiredAt;

            public bool IsValid => PlayerId > 0 && AreaIndex > 0;
            [JsonIgnore] public world.area.DataInfo Area => Row(AreaIndex);
        }
    }
}
