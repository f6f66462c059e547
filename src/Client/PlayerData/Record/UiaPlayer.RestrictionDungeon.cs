using Quorlane.Client.Backend;

namespace Quorlane.Client.PlayerData;

public sealed partial class UiaPlayer
{
    [Section("restriction_dungeon")] public CRestrictionDungeon RestrictionDungeon { get; private set; } = [];

    /// <summary>How many times the player has entered dungeons with a daily limit. The keys are the ids of the dungeons.</summary>
    public sealed class CRestrictionDungeon : Dictionary<string, CRestrictionDungeon.CEnteringInfo>
    {
        public IReadOnlyDictionary<string, CEnteringInfo> Info => this;

        /// <summary>Returns how often the player entered a dungeon on his last day there. Despite the name, this day may be before today.</summary>
        /// <param name="IsCreate">Whether to add an empty record if there is none.</param>
        public CEnteringInfo? GetTodayEnteringInfo(dg.dungeon.Index dungoenIndex, bool IsCreate)
        {
            if (this.GetValueOrDefault(KeyOf(dungoenIndex)) is { } known) return known;
            if (!IsCreate) return null;
            var created = new CEnteringInfo();
            this[KeyOf(dungoenIndex)] = created;
            return created;
        }

        public int GetTodayCount(dg.dungeon.Index dungoenIndex) =>
            GetTodayEnteringInfo(dungoenIndex, IsCreate: false) is { IsOfToday: true } info ? info.Count : 0;

        public void IncrementEnteringInfo(dg.dungeon.Index dungoenIndex)
        {
            var info = GetTodayEnteringInfo(dungoenIndex, IsCreate: true)!;
            info.Count = info.IsOfToday ? info.Count + 1 : 1;
            info.UpdatedAt = GameData.GetNow();
        }

        /// <summary>Takes back a visit that was already counted, because the party did not enter the dungeon after all.</summary>
        public void DecrementEnteringInfo(dg.dungeon.Index dungoenIndex)
        {
            if (GetTodayEnteringInfo(dungoenIndex, IsCreate: false) is not { } info) return;
            bool hasCountedVisit = info.Count > 0;
            info.Count = Math.Max(0, info.Count - 1);
            // If no visit was counted, set the date of the record to today, so that Renew does not delete the record before tomorrow.
            if (!hasCountedVisit) info.UpdatedAt = GameData.GetNow();
        }

        /// <summary>Forgets how often the player has entered a dungeon today.</summary>
        public void ResetEnteringInfo(dg.dungeon.Index dungoenIndex) => Remove(KeyOf(dungoenIndex));

        /// <summary>Forgets how often the player entered dungeons on earlier days.</summary>
        /// <returns>Whether there was anything to forget.</returns>
        public bool Renew()
        {
            string[] dungeonsOfOtherDays = [.. this.Where(entry => !entry.Value.IsOfToday).Select(entry => entry.Key)];
            foreach (string dungeon in dungeonsOfOtherDays) Remove(dungeon);
            return dungeonsOfOtherDays.Length > 0;
        }

        static string KeyOf(dg.dungeon.Index dungeon) => $"{(uint)dungeon}";

        public sealed class CEnteringInfo
        {
            public int Count { get; set; }
            public DateTime UpdatedAt { get; set; } = GameData.GetNow();

            public bool IsOfToday => SkUtil.IsSameDay(UpdatedAt, GameData.GetNow());
        }
    }
}
