using System.Globalization;
using Quorlane.Client.Backend;
using Quorlane.Client.Backend.Social;

namespace Quorlane.Client.PlayerData;

public sealed partial class UiaPlayer
{
    [Section("restructure")] public CRestructure Restructure { get; private set; } = new();

    /// <summary>Support points that the player earns by helping other players. Once a day, he gets the points that he has earned since the last time.</summary>
    public sealed class CRestructure
    {
        /// <summary>The time when the player last got support points.</summary>
        public DateTime LastPointDate { get; private set; } = GameData.GetNow();

        // Support points that were earned, but not received yet: "Guest" for lending a character, "Rescue" for rescuing a party.
        public int GuestPoint { get; private set; }
        public int GuestCount { get; private set; }
        public int RescuePoint { get; private set; }
        public int RescueCount { get; private set; }

        // The latest payout of support points: the points for lending a character ("guest") and for rescues, and how often the player did each.
        public int TodayGuestPoint { get; private set; }
        public int TodayGuestCount { get; private set; }
        public int TodayRescuePoint { get; private set; }
        public int TodayRescueCount { get; private set; }
        public int TodayPoint => TodayGuestPoint + TodayRescuePoint;

        /// <summary>How often others reached a dungeon's goal with the player's character since he last got points. The keys are dungeon ids.</summary>
        public Dictionary<string, int> BabelGuestCount { get; private set; } = [];

        public void AddGuestPoint(SkMessageQueue.CCommandMessage cmd)
        {
            int points = cmd.IntVal1;
            GuestPoint += points;
            GuestCount++;
            // IntVal2 is the id of the dungeon into which another player took the character; 0 if the party did not reach its goal there.
            int dungeon = cmd.IntVal2;
            if (dungeon != 0) BabelGuestCount[$"{dungeon}"] = BabelGuestCount.GetValueOrDefault($"{dungeon}") + 1;
        }

        public void AddRescuePoint(SkMessageQueue.CCommandMessage cmd)
        {
            int points = cmd.IntVal1;
            RescuePoint += points;
            RescueCount++;
        }

        /// <summary>Gives the player the support points that he has earned by helping others, once a day.</summary>
        /// <returns>False if the player already got points today.</returns>
        public bool Renew()
        {
            bool hasAlreadyGotPoints = SkUtil.IsSameDay(LastPointDate, GameData.GetNow());
            if (hasAlreadyGotPoints) return false;
            MovePointsToToday();
            // Missions can count how often other players have chosen this player's character as a helper.
            if (TodayGuestCount > 0) GameData.Instance.MissionProgressAddChosenGuestCounter(TodayGuestCount);
            // Give the player his support points, which the game core calls "restructure points".
            if (TodayPoint > 0) GameData.Instance.AddRestructurePoint(TodayPoint);
            ReportHelpForMissions();
            LastPointDate = GameData.GetNow();
            return true;
        }

        /// <summary>Moves the earned points, and how often the player has helped, into the properties that the home screen shows.</summary>
        void MovePointsToToday()
        {
            // The values without "Today" were earned since the last payout. If there are no points, the help does not count.
            TodayGuestPoint = Math.Max(0, GuestPoint);
            TodayGuestCount = GuestPoint > 0 ? GuestCount : 0;
            TodayRescuePoint = Math.Max(0, RescuePoint);
            TodayRescueCount = RescuePoint > 0 ? RescueCount : 0;
            GuestPoint = 0;
            GuestCount = 0;
            RescuePoint = 0;
            RescueCount = 0;
        }

        /// <summary>Tells the game core how often the player's character has helped in each dungeon, and resets these counts.</summary>
        void ReportHelpForMissions()
        {
            // BabelGuestCount counts how often others reached a dungeon's goal with the player's character. The keys are dungeon ids as texts.
            foreach (var (key, helpCount) in BabelGuestCount)
            {
                if (int.TryParse(key, CultureInfo.InvariantCulture, out int dungeon))
                    GameData.Instance.MissionProgressAddDungeonChosenGuestCounter((dg.dungeon.Index)dungeon, helpCount);
                else DebugSystem.PrintError($"\"{key}\" is not the id of a dungeon.");
            }
            BabelGuestCount.Clear();
        }

        /// <summary>Makes the next call of <see cref="Renew"/> give the player his points, even if he already got points today.</summary>
        public void ResetLastPointDate() => LastPointDate = SkUtil.GetDateTimeLongAgo();
    }
}
