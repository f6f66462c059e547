using System.Text.Json.Serialization;
using Quorlane.Client.Backend;

namespace Quorlane.Client.PlayerData;

public sealed partial class UiaPlayer
{
    [Section("dungeon_guest")] public CDungeonGuest DungeonGuest { get; private set; } = new();

    /// <summary>The characters of other players that help the player's parties, or have helped recently.</summary>
    public sealed class CDungeonGuest
    {
        public DateTime LastUpdated { get; private set; } = SkUtil.GetDateTimeLongAgo();
        /// <summary>The ids of the players whose characters were last offered as helpers. Not used at present: the list is always empty.</summary>
        public List<int> PlayerIds { get; private set; } = [];
        /// <summary>The players whose characters have helped recently, the oldest entry first.</summary>
        public List<CHistoryRecord> History { get; private set; } = [];
        /// <summary>The helpers in the current runs. The keys are the ids of the dungeons.</summary>
        public Dictionary<string, CLastUsedGuest> LastUsedGuest { get; private set; } = [];

        public bool IsExpired => IsOver(LastUpdated, SkProbability.GUEST_WORKER_INTERVAL_MINUTE);

        /// <summary>Marks the list of offered helpers as expired.</summary>
        public void DoExpire() => LastUpdated = SkUtil.GetDateTimeLongAgo();
        public void ResetLastUpdated() => DoExpire();

        /// <summary>Sets the list of offered helpers.</summary>
        /// <param name="newList">The ids of the players whose characters are offered now.</param>
        public void Renew(IEnumerable<int> newList)
        {
            PlayerIds = [.. newList];
            LastUpdated = GameData.GetNow();
        }

        /// <summary>Adds a player whose character has just joined a party, and removes old entries.</summary>
        public void AddHistory(int playerId)
        {
            History.RemoveAll(record => record.IsExpired);
            History.Add(new(playerId));
            int excess = History.Count - SkProbability.GUEST_LIST_COUNT;
            // The history may have one entry more than the limit. If there are even more, remove the oldest entries down to the limit.
            if (excess > 1) History.RemoveRange(0, excess);
        }

        public List<int> GetHistoryPlayerIds() => [.. History.Where(record => !record.IsExpired).Select(record => record.PlayerId)];

        /// <summary>Sets the helper for the run in a dungeon.</summary>
        /// <param name="op">The helper; null if the party goes without one.</param>
        public void SetLastUsedGuest(dg.dungeon.Index dungeonIndex, UiaOtherPlayer? op)
        {
            if (op != null) LastUsedGuest[$"{(uint)dungeonIndex}"] = new(op);
            else LastUsedGuest.Remove($"{(uint)dungeonIndex}");
        }

        /// <summary>Returns the helper of the run in a dungeon, and removes the helper from the record. Returns null if there was no helper.</summary>
        public UiaOtherPlayer? GetLastUsedGuest(dg.dungeon.Index dungeonIndex) =>
            LastUsedGuest.Remove($"{(uint)dungeonIndex}", out var guest) ? guest.ToOtherPlayer() : null;

        public void Clear()
        {
            DoExpire();
            PlayerIds.Clear();
            History.Clear();
            LastUsedGuest.Clear();
        }

        static bool IsOver(DateTime since, int minutes) => GameData.GetNow() - since > TimeSpan.FromMinutes(minutes);

        [JsonNumberHandling(SectionAttribute.AsTexts)]
        public sealed class CHistoryRecord(int playerId)
        {
            /// <summary>Creates an empty record, which is then filled with saved data.</summary>
            public CHistoryRecord() : this(0) { }

            /// <summary>The id of the player whose character has joined a party as a helper.</summary>
            public int PlayerId { get; private set; } = playerId;
            /// <summary>The time when the character joined the party.</summary>
            public DateTime LastUpdated { get; private set; } = GameData.GetNow();

            /// <summary>Whether the character joined the party so long ago that it can be offered as a helper again.</summary>
            public bool IsExpired => IsOver(LastUpdated, SkProbability.GUEST_LIST_INTERVAL_MINUTE);
        }
    }

    public enum EPlayerKind
    {
        /// <summary>A character that the game has created itself.</summary>
        BUILTIN_NPC,
        /// <summary>A guest that the game provides for certain dungeons.</summary>
        ADMIN_NPC,
        /// <summary>The character of a real player.</summary>
        PC,
    }

    [JsonNumberHandling(SectionAttribute.AsTexts)]
    public sealed class CLastUsedGuest
    {
        public CLastUsedGuest() { }

        public CLastUsedGuest(UiaOtherPlayer op)
        {
            PlayerId = op.PlayerId;
            UpdatedAt = op.UpdatedAt;
            PublicData = op.PublicData;
            PlayerKind = (int)KindOf(op);
        }

        public int PlayerId { get; private set; }
        /// <summary>The time when the helper's player last played.</summary>
        public DateTime UpdatedAt { get; private set; } = SkUtil.GetDateTimeLongAgo();
        public CPublicData PublicData { get; private set; } = new();
        public int PlayerKind { get; private set; }

        static EPlayerKind KindOf(UiaOtherPlayer player)
        {
            if (player.IsAdministerNPC) return EPlayerKind.ADMIN_NPC;
            return player.IsNPC ? EPlayerKind.BUILTIN_NPC : EPlayerKind.PC;
        }

        public UiaOtherPlayer ToOtherPlayer()
        {
            var player = UiaOtherPlayer.Of(PlayerId, UpdatedAt, PublicData);
            player.IsAdministerNPC = PlayerKind == (int)EPlayerKind.ADMIN_NPC;
            player.IsNPC = PlayerKind != (int)EPlayerKind.PC;
            return player;
        }
    }
}
