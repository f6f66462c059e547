namespace Quorlane.Client.PlayerData;

/// <summary>What the server keeps for the player beside the game core's data.</summary>
[Pending]
public sealed class UiaPlayer
{
    public CPlayerItemBag PlayerItemBag { get; } = new();
    public CStamina Stamina { get; } = new();

    /// <summary>The player's premium currency; none until the server has told it.</summary>
    public CVirtualCurrency? GetVestrel() => null;

    public sealed class CPlayerItemBag
    {
        public string GetName(int idx) => $"バッグ{idx + 1}";
    }

    public sealed class CVirtualCurrency
    {
        public int Total => 0;
    }

    /// <summary>What entering a dungeon costs. It comes back with time.</summary>
    public sealed class CStamina
    {
        int current = 50;

        public int Max => 50;
        public int GetCurrent() => current;
        public void ReduceStamina(int amount) => current -= amount;
        public void AddStamina(int amount) => current += amount;

        /// <summary>Seconds until there is one more.</summary>
        public int GetStaminaUpSec() => 0;
    }
}
