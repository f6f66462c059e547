using System.Text.Json.Serialization;
using Quorlane.Client.Backend;

namespace Quorlane.Client.PlayerData;

public sealed partial class UiaPlayer
{
    public CSNSLinkage SNSLinkage { get; } = new();

    public bool HasLinkedSNS() => SNSLinkage.Facebook.Linkage || SNSLinkage.Twitter.Linkage || SNSLinkage.Line.Linkage;

    /// <summary>Despite its name, returns true if it is time to remind the player to link the account with another service.</summary>
    public bool IsLinkagePopupRestricted() =>
        GameData.Instance.IsLinkagePopupRestricted(SkMasterData.Instance.GetConfigInt(SkMasterData.CONFIG_KEYS.EXPIRE_LINKAGE_POPUP_RESTRICTE)) && !HasLinkedSNS();

    public void UpdateLastConfirmDate() => GameData.Instance.SaveLinkagePopupLastConfirmDate();

    /// <summary>The accounts on other services from which this account can be restored. The server sends them at each start of the game.</summary>
    public sealed class CSNSLinkage
    {
        public CFacebook Facebook { get; set; } = new();
        public CTwitter Twitter { get; set; } = new();
        public CLine Line { get; set; } = new();

        public sealed class CFacebook
        {
            [JsonPropertyName("facebook_linkage")] public bool Linkage { get; private set; }
            [JsonPropertyName("facebook_uid")] public long Uid { get; private set; }
        }

        public sealed class CTwitter
        {
            [JsonPropertyName("twitter_linkage")] public bool Linkage { get; private set; }
            [JsonPropertyName("twitter_screen_name")] public string? ScreenName { get; private set; }
        }

        public sealed class CLine
        {
            [JsonPropertyName("line_linkage")] public bool Linkage { get; private set; }
            [JsonPropertyName("line_display_name")] public string? DisplayName { get; private set; }
        }
    }
}
