namespace Quorlane.Client.PlayerData;

public sealed partial class UiaPlayer
{
    [Section("player_main")] public CPlayerMain PlayerMain { get; private set; } = new();

    public CStamina Stamina => PlayerMain.Stamina;

    /// <summary>A new player has the stamina of the first level.</summary>
    public void Begin(int staminaMax, int homeLevel = 1, string userName = "", string profileText = "")
    {
        PlayerMain = new() { Stamina = new(staminaMax) };
        PublicData = new(userName, homeLevel, profileText);
    }

    public sealed class CPlayerMain
    {
        /// <summary>By this a game sees whether it can read the player's data.</summary>
        public string DataVersion { get; private set; } = SkConst.PLAYER_DATA_VERSION;
        public CStamina Stamina { get; set; } = new();
    }
}
