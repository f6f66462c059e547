using Quorlane.Client.Backend;

namespace Quorlane.Client.PlayerData;

public sealed partial class UiaPlayer
{
    /// <summary>
    /// What entering a dungeon costs. It comes back with time, also while the game is closed, because all that is kept is the moment at which the bar
    /// is full.
    /// </summary>
    /// <param name="staminaMax">The length of the bar, which is full at first.</param>
    public sealed class CStamina(int staminaMax)
    {
        public CStamina() : this(0) { }

        public int Max { get; private set; } = staminaMax;
        /// <summary>In the time of Japan.</summary>
        public DateTime FullDate { get; private set; } = GameData.GetNow();
        /// <summary>Points beyond the bar. There are none while it fills.</summary>
        public int Excess { get; private set; }

        public bool IsFull => GetCurrent() >= Max;

        /// <summary>The most that anybody may have after a refill.</summary>
        public static int Limit => SkProbability.STAMINA_LIMIT;

        /// <summary>The seconds in which one point comes back.</summary>
        public static int _RecvSec() => SkProbability.STAMINA_RECOV_MINUTE * 60;

        /// <summary>With the part of the next point that has come back already.</summary>
        public double GetStamina()
        {
            var left = TimeLeft();
            return left <= TimeSpan.Zero ? Max + Excess : Math.Max(0, Max - left.TotalSeconds / _RecvSec());
        }

        public int GetCurrent() => (int)GetStamina();

        /// <summary>Seconds until the bar is full.</summary>
        public int GetStaminaFullSec() => Math.Max(0, (int)Math.Ceiling(TimeLeft().TotalSeconds));

        /// <summary>Seconds until there is one more.</summary>
        public int GetStaminaUpSec() => GetStaminaFullSec() is var all and > 0 ? (all - 1) % _RecvSec() + 1 : 0;

        /// <summary>Whoever has less pays all whole points.</summary>
        public void ReduceStamina(int amount)
        {
            int cost = Math.Min(Math.Abs(amount), GetCurrent()), fromExcess = Math.Min(cost, Excess);
            Excess -= fromExcess;
            if (cost > fromExcess) FullDate = Later(GameData.GetNow(), FullDate).AddSeconds((cost - fromExcess) * _RecvSec());
        }

        public void AddStamina(int amount) => _AddStamina(Math.Abs(amount), GetCurrent());

        void _AddStamina(int amount, int before)
        {
            Excess = Math.Max(0, before + amount - Max);
            FullDate = before + amount < Max ? FullDate.AddSeconds(-amount * _RecvSec()) : GameData.GetNow();
        }

        /// <summary>A longer bar comes full, on top of what there was, unless that is more than anybody may have.</summary>
        public void SetStaminaForLevelUp(int newMax)
        {
            int before = GetCurrent(), more = newMax - Max;
            Max = newMax;
            if (newMax + before <= Limit) _AddStamina(newMax, before);
            else if (more > 0) ReduceStamina(more);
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

        /// <summary>A clock that was set back costs no more than the whole bar.</summary>
        TimeSpan TimeLeft()
        {
            var now = GameData.GetNow();
            var most = TimeSpan.FromSeconds(Max * _RecvSec());
            if (FullDate - now > most) FullDate = now + most;
            return FullDate - now;
        }

        static DateTime Later(DateTime one, DateTime other) => one > other ? one : other;
    }
}
