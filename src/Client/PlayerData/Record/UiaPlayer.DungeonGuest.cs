using System.Text.Json.Serialization;
using Quorlane.Client.Backend;

namespace Quorlane.Client.PlayerData;

public sealed partial class UiaPlayer
{
    [Section("dungeon_guest")] public CDungeonGuest DungeonGuest { get; private set; } = new();

    /// <summary>Helpers of other players: who was offered, who has come along lately and so is not offered again, and who is with a party now.</summary>
    public sealed class CDungeonGuest
    {
        public DateTime LastUpdated { get; private set; } = SkUtil.GetDateTimeLongAgo();
        /// <summary>The players whose characters were offered last.</summary>
        public List<int> PlayerIds { get; private set; } = [];
        /// <summary>The oldest first.</summary>
        public List<CHistoryRecord> History { get; private set; } = [];
        /// <summary>The helpers of the present runs, by the numbers of their dungeons.</summary>
        public Dictionary<string, CLastUsedGuest> LastUsedGuest { get; private set; } = [];

        public bool IsExpired => IsOver(LastUpdated, SkProbability.GUEST_WORKER_INTERVAL_MINUTE);

        /// <summary>The next list is a new one.</summary>
        public void DoExpire() => LastUpdated = SkUtil.GetDateTimeLongAgo();
        public void ResetLastUpdated() => DoExpire();

        /// <param name="newList">Players whose characters are offered now.</param>
        public void Renew(IEnumerable<int> newList)
        {
            PlayerIds = [.. newList];
            LastUpdated = GameData.GetNow();
        }

        /// <summary>Somebody's character comes along.</summary>
        public void AddHistory(int playerId)
        {
            History.RemoveAll(record => record.IsExpired);
            History.Add(new(playerId));
            // One too many may stay until the next comes.
            int more = History.Count - SkProbability.GUEST_LIST_COUNT;
            if (more > 1) History.RemoveRange(0, more);
        }

        public List<int> GetHistoryPlayerIds() => [.. History.Where(record => !record.IsExpired).Select(record => record.PlayerId)];

        /// <param name="op">None when the party goes without a helper.</param>
        public void SetLastUsedGuest(dg.dungeon.Index dungeonIndex, UiaOtherPlayer? op)
        {
            if (op != null) LastUsedGuest[$"{(uint)dungeonIndex}"] = new(op);
            else LastUsedGuest.Remove($"{(uint)dungeonIndex}");
        }

        /// <summary>Takes leave of the helper.</summary>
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
            public CHistoryRecord() : this(0) { }

            public int PlayerId { get; private set; } = playerId;
            public DateTime LastUpdated { get; private set; } = GameData.GetNow();

            public bool IsExpired => IsOver(LastUpdated, SkProbability.GUEST_LIST_INTERVAL_MINUTE);
        }
    }

    public enum EPlayerKind
    {
        /// <summary>Made by the game itself.</summary>
        BUILTIN_NPC,
        /// <summary>A guest that the game lends.</summary>
        ADMIN_NPC,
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
            PlayerKind = (int)(op.IsAdministerNPC ? EPlayerKind.ADMIN_NPC : op.IsNPC ? EPlayerKind.BUILTIN_NPC : EPlayerKind.PC);
        }

        public int PlayerId { get; private set; }
        /// <summary>When its player last played.</summary>
        public DateTime UpdatedAt { get; private set; } = SkUtil.GetDateTimeLongAgo();
        public CPublicData PublicData { get; private set; } = new();
        public int PlayerKind { get; private set; }

        public UiaOtherPlayer ToOtherPlayer()
        {
            var player = UiaOtherPlayer.Of(PlayerId, UpdatedAt, PublicData);
            player.IsAdministerNPC = PlayerKind == (int)EPlayerKind.ADMIN_NPC;
            player.IsNPC = PlayerKind != (int)EPlayerKind.PC;
            return player;
        }
    }
}
