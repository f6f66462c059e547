using System.Globalization;
using Quorlane.Client.Backend;
using Quorlane.Client.Backend.Social;

namespace Quorlane.Client.PlayerData;

public sealed partial class UiaPlayer
{
    [Section("restructure")] public CRestructure Restructure { get; private set; } = new();

    /// <summary>Points for having helped other players. Their games tell of it during the day, and the next day pays.</summary>
    public sealed class CRestructure
    {
        /// <summary>When points were last paid.</summary>
        public DateTime LastPointDate { get; private set; } = GameData.GetNow();

        // What has come together since then: points, and how often somebody was helped.
        public int GuestPoint { get; private set; }
        public int GuestCount { get; private set; }
        public int RescuePoint { get; private set; }
        public int RescueCount { get; private set; }

        // What was paid last.
        public int TodayGuestPoint { get; private set; }
        public int TodayGuestCount { get; private set; }
        public int TodayRescuePoint { get; private set; }
        public int TodayRescueCount { get; private set; }
        public int TodayPoint => TodayGuestPoint + TodayRescuePoint;

        /// <summary>How often the player's character helped in dungeons that count it, by the dungeon's number.</summary>
        public Dictionary<string, int> BabelGuestCount { get; private set; } = [];

        public void AddGuestPoint(SkMessageQueue.CCommandMessage cmd)
        {
            GuestPoint += cmd.IntVal1;
            GuestCount++;
            if (cmd.IntVal2 != 0) BabelGuestCount[$"{cmd.IntVal2}"] = BabelGuestCount.GetValueOrDefault($"{cmd.IntVal2}") + 1;
        }

        public void AddRescuePoint(SkMessageQueue.CCommandMessage cmd)
        {
            RescuePoint += cmd.IntVal1;
            RescueCount++;
        }

        /// <summary>Pays what has come together, once a day.</summary>
        /// <returns>Whether a new day has begun.</returns>
        public bool Renew()
        {
            if (SkUtil.IsSameDay(LastPointDate, GameData.GetNow())) return false;
            // Without points, the help before does not count either.
            (TodayGuestPoint, TodayGuestCount) = GuestPoint > 0 ? (GuestPoint, GuestCount) : (0, 0);
            (TodayRescuePoint, TodayRescueCount) = RescuePoint > 0 ? (RescuePoint, RescueCount) : (0, 0);
            GuestPoint = 0;
            GuestCount = 0;
            RescuePoint = 0;
            RescueCount = 0;
            if (TodayGuestCount > 0) GameData.Instance.MissionProgressAddChosenGuestCounter(TodayGuestCount);
            if (TodayPoint > 0) GameData.Instance.AddRestructurePoint(TodayPoint);
            foreach (var (dungeon, count) in BabelGuestCount)
            {
                if (int.TryParse(dungeon, CultureInfo.InvariantCulture, out int index))
                    GameData.Instance.MissionProgressAddDungeonChosenGuestCounter((dg.dungeon.Index)index, count);
                else DebugSystem.PrintError($"Nobody can have helped in dungeon \"{dungeon}\".");
            }
            BabelGuestCount.Clear();
            LastPointDate = GameData.GetNow();
            return true;
        }

        /// <summary>The next renewal pays, whatever the day.</summary>
        public void ResetLastPointDate() => LastPointDate = SkUtil.GetDateTimeLongAgo();
    }
}
