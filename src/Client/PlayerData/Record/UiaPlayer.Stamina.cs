using Quorlane.Client.Backend;

namespace Quorlane.Client.PlayerData;

public sealed partial class UiaPlayer
{
    /// <summary>The player's stamina. It recovers with time, so the record contains the time when it will be full, and not the current value.</summary>
    /// <param name="staminaMax">The maximum up to which stamina recovers with time. Only refills can exceed it.</param>
    public sealed class CStamina(int staminaMax)
    {
        public CStamina() : this(0) { }

        public int Max { get; private set; } = staminaMax;
        /// <summary>The time when the stamina is full again, in the time of Japan.</summary>
        public DateTime FullDate { get; private set; } = GameData.GetNow();
        /// <summary>The points above the maximum, which the player can get by a refill. Always 0 while the stamina is below the maximum.</summary>
        public int Excess { get; private set; }

        public bool IsFull => GetCurrent() >= Max;

        /// <summary>The highest stamina that a refill can lead to.</summary>
        public static int Limit => SkProbability.STAMINA_LIMIT;

        /// <summary>Returns the number of seconds in which one point recovers.</summary>
        public static int _RecvSec() => SkProbability.STAMINA_RECOV_MINUTE * 60;

        /// <summary>Returns the current stamina, including the fraction of the next point.</summary>
        public double GetStamina()
        {
            var timeLeft = TimeLeft();
            if (timeLeft <= TimeSpan.Zero) return Max + Excess;
            double missingPoints = timeLeft.TotalSeconds / _RecvSec();
            return Math.Max(0, Max - missingPoints);
        }

        public int GetCurrent() => (int)GetStamina();

        /// <summary>Returns the number of seconds until the stamina is full.</summary>
        public int GetStaminaFullSec() => Math.Max(0, (int)Math.Ceiling(TimeLeft().TotalSeconds));

        /// <summary>Returns the number of seconds until the next point has recovered; 0 if the stamina is full.</summary>
        public int GetStaminaUpSec()
        {
            int secondsUntilFull = GetStaminaFullSec();
            return secondsUntilFull > 0 ? (secondsUntilFull - 1) % _RecvSec() + 1 : 0;
        }

        /// <summary>Takes this many points of stamina from the player, or all whole points if he has fewer.</summary>
        public void ReduceStamina(int amount)
        {
            int cost = Math.Min(Math.Abs(amount), GetCurrent());
            int costFromExcess = Math.Min(cost, Excess);
            int costFromBar = cost - costFromExcess;
            Excess -= costFromExcess;
            if (costFromBar > 0) FullDate = Later(GameData.GetNow(), FullDate).AddSeconds(costFromBar * _RecvSec());
        }

        public void AddStamina(int amount) => _AddStamina(Math.Abs(amount), GetCurrent());

        void _AddStamina(int amount, int before)
        {
            int after = before + amount;
            Excess = Math.Max(0, after - Max);
            FullDate = after < Max ? FullDate.AddSeconds(-amount * _RecvSec()) : GameData.GetNow();
        }

        /// <summary>Sets the new maximum after a level-up, and adds it to the current stamina, unless that would exceed <see cref="Limit"/>.</summary>
        public void SetStaminaForLevelUp(int newMax)
        {
            int staminaBefore = GetCurrent();
            int increase = newMax - Max;
            // The current stamina is calculated from Max, so it rises by the same number of points.
            Max = newMax;
            // A level-up refills the stamina: the player gets newMax points in addition to those that he had before.
            bool hasRoomForRefill = staminaBefore + newMax <= Limit;
            if (hasRoomForRefill) _AddStamina(amount: newMax, staminaBefore);
            // Without a refill, subtract the points that the higher maximum has added, so that the player keeps the stamina that he had before.
            else if (increase > 0) ReduceStamina(increase);
        }

        public void Recover()
        {
            if (!IsFull) FullDate = GameData.GetNow();
        }

        public void Reset()
        {
            Excess = 0;
            FullDate = GameData.GetNow();
        }

        /// <summary>Returns the time until the stamina is full. If the clock was set back, returns at most the time of a full recovery.</summary>
        TimeSpan TimeLeft()
        {
            var now = GameData.GetNow();
            var longest = TimeSpan.FromSeconds(Max * _RecvSec());
            if (FullDate - now > longest) FullDate = now + longest;
            return FullDate - now;
        }

        static DateTime Later(DateTime one, DateTime other) => one > other ? one : other;
    }
}
