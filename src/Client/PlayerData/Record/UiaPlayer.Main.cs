namespace Quorlane.Client.PlayerData;

public sealed partial class UiaPlayer
{
    [Section("player_main")] public CPlayerMain PlayerMain { get; private set; } = new();

    public CStamina Stamina => PlayerMain.Stamina;

    /// <summary>Starts the record of a new player, with full stamina.</summary>
    /// <param name="staminaMax">The largest stamina at the player's first level.</param>
    public void Begin(int staminaMax, int homeLevel = 1, string userName = "", string profileText = "")
    {
        PlayerMain = new() { Stamina = new(staminaMax) };
        PublicData = new(userName, homeLevel, profileText);
    }

    public sealed class CPlayerMain
    {
        /// <summary>The version of the saved data. The game compares it with its own version to see whether it can read the data.</summary>
        public string DataVersion { get; private set; } = SkConst.PLAYER_DATA_VERSION;
        public CStamina Stamina { get; set; } = new();
    }
}
