namespace Quorlane.Client.PlayerData;

/// <summary>What the server keeps for the player beside the game core's data.</summary>
[Pending]
public sealed partial class UiaPlayer
{
    public CPlayerItemBag PlayerItemBag { get; } = new();
    public CStamina Stamina { get; private set; } = new(0);

    /// <summary>A new player has the stamina of the first level.</summary>
    public void Begin(int staminaMax) => Stamina = new(staminaMax);

    /// <summary>The player's premium currency; none until the server has told it.</summary>
    public CVirtualCurrency? GetVestrel() => null;

    public sealed class CPlayerItemBag
    {
        public string GetName(int idx) => Words.Of(MESSAGE_MD_COMMON.BAG_NAME, ("n", idx + 1));
    }

    public sealed class CVirtualCurrency
    {
        public int Total => 0;
    }
}
