using System.Text.Json.Serialization;
using Quorlane.Client.Backend;

namespace Quorlane.Client.PlayerData;

public sealed partial class UiaPlayer
{
    [Section("friend_dungeon")] public CFriendDungeon FriendDungeon { get; private set; } = new();

    /// <summary>Hidden areas. They open for a short time when the player discovers them, or when another player tells him about them.</summary>
    public sealed class CFriendDungeon
    {
        /// <summary>The areas that the player would like to find, each with the item that the player wants from there.</summary>
        public List<CAttention> AttentionList { get; private set => field = value.FindAll(entry => entry.IsValid); } = [];

        /// <summary>The areas that were found, the oldest first. Areas that have closed again can still be in the list.</summary>
        [JsonPropertyName("discovered_dungeon_list")]
        public List<CDiscoveredArea> DiscoveredAreaList { get; private set => field = value.FindAll(entry => entry.IsValid); } = [];

        public void SetAttentionList(List<CAttention> list) => AttentionList = list;

        /// <summary>The found areas that the player can enter now.</summary>
        public List<CDiscoveredArea> OpenAreas => DiscoveredAreaList.FindAll(entry => entry.ExpiredAt >= GameData.GetNow());

        /// <summary>Whether one more area can be open now. Only a limited number of areas can be open at a time.</summary>
        public bool HasRoomForOpenArea => OpenAreas.Count < SkProbability.FD_DISCOVER_MAX;

        /// <summary>Adds an area that was found. Does nothing if the area is already open, or if too many other areas are open.</summary>
        public void AddDiscoveredArea(int playerId, int areaIndex, DateTime expiredAt)
        {
            bool isAlreadyOpen = OpenAreas.Exists(entry => entry.AreaIndex == areaIndex);
            if (!HasRoomForOpenArea || isAlreadyOpen) return;
            // Remove an earlier discovery of this area, which has expired.
            DeleteDiscoveredArea(areaIndex);
            // If the list is full, remove one closed area. The others stay, because a wrong clock can make an open area seem closed.
            bool isListFull = DiscoveredAreaList.Count >= SkProbability.FD_DISCOVER_MAX;
            if (isListFull)
            {
                var oldestClosedArea = DiscoveredAreaList.Except(OpenAreas).First();
                DiscoveredAreaList.Remove(oldestClosedArea);
            }
            DiscoveredAreaList.Add(new(playerId, areaIndex, expiredAt));
        }

        public void AddDiscoveredArea(CDiscoveredArea dArea) => AddDiscoveredArea(dArea.PlayerId, dArea.AreaIndex, dArea.ExpiredAt);
        public void DeleteDiscoveredArea(int areaIndex) => DiscoveredAreaList.RemoveAll(entry => entry.AreaIndex == areaIndex);

        /// <summary>Removes the areas that have closed again. Returns the number of removed areas.</summary>
        public int DeleteExpiredDiscoveredArea(DateTime now) => DiscoveredAreaList.RemoveAll(entry => entry.ExpiredAt < now);

        /// <summary>Returns false if the dungeon's area was discovered, but has closed again. Returns true for all other areas.</summary>
        public bool IsDungeonEnter(dg.dungeon.DataInfo ddi)
        {
            var now = GameData.GetNow();
            var found = DiscoveredAreaList.Find(entry => entry.AreaIndex == ddi.AreaId);
            if (found == null) return true;
            return found.Area.IsValidFriendDungeon(now) && found.ExpiredAt >= now;
        }

        /// <summary>Returns the found areas as a text for logs.</summary>
        public string GetDiscoveredAreaStr() => string.Concat(DiscoveredAreaList.Select(entry => $"{entry.PlayerId},{entry.AreaIndex},{entry.Area.Name},{entry.ExpiredAt}\n"));

        static world.area.DataInfo Row(int areaIndex) => GameData.Instance.GetWorldAreaDataInfo((world.area.Index)areaIndex);

        /// <summary>A hidden area that the player would like to find, and the item that he wants from there.</summary>
        public sealed class CAttention(int areaIndex, int itemIndex)
        {
            public CAttention() : this(0, 0) { }

            /// <summary>The hidden area that the player would like to find.</summary>
            public int AreaIndex { get; private set; } = areaIndex;
            /// <summary>The item that the player wants from this area.</summary>
            public int ItemIndex { get; private set; } = itemIndex;

            public bool IsValid => AreaIndex > 0 && ItemIndex > 0;
            [JsonIgnore] public world.area.DataInfo Area => Row(AreaIndex);
        }

        public sealed class CDiscoveredArea(int playerId, int areaIndex, DateTime expiredAt)
        {
            public CDiscoveredArea() : this(0, 0, default) { }

            /// <summary>The id of the player who found the area.</summary>
            public int PlayerId { get; private set; } = playerId;
            public int AreaIndex { get; private set; } = areaIndex;
            public DateTime ExpiredAt { get; private set; } = expiredAt;

            public bool IsValid => PlayerId > 0 && AreaIndex > 0;
            [JsonIgnore] public world.area.DataInfo Area => Row(AreaIndex);
        }
    }
}
