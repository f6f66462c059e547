using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client;

// Dates that the device remembers, whoever plays on it: whole seconds since 1970, or 0 for never.
public sealed partial class GameData
{
    public const string SHOP_VESTREL_PACK_RENEWAL_DATE = "SHOP_VESTREL_PACK_RENEWAL_DATE", LINKAGE_POPUP_RESTRICTED = "LINKAGE_POPUP_RESTRICTED",
        PUSH_NOTIFICATION_RESET_DATE = "PUSH_NOTIFICATION_RESET_DATE";

    static int LatestPackDate => (int)Math.Max(0, SkUtil.ToUnixTime(UiaData.Instance.PaymentProducts.GetLatestProductDate()));

    /// <summary>There are packs in the shop that the player has not seen yet.</summary>
    public bool IsLatestPackList() => LatestPackDate > KeyValueStore.Shared.GetInt(SHOP_VESTREL_PACK_RENEWAL_DATE);
    public void SaveLatestPackListDate() => Remember(SHOP_VESTREL_PACK_RENEWAL_DATE, LatestPackDate);
    public void ResetLatestPackListDate() => Remember(SHOP_VESTREL_PACK_RENEWAL_DATE, 0);

    /// <summary>It is time again to ask the player to link the account. The first call only begins the count of days.</summary>
    public bool IsLinkagePopupRestricted(int day)
    {
        if (KeyValueStore.Shared.GetInt(LINKAGE_POPUP_RESTRICTED) != 0) return IsOver(LINKAGE_POPUP_RESTRICTED, day);
        SaveLinkagePopupLastConfirmDate();
        return false;
    }

    public void SaveLinkagePopupLastConfirmDate() => RememberNow(LINKAGE_POPUP_RESTRICTED);

    /// <summary>It is time to set the notifications again. The first time always is.</summary>
    public bool IsPushNotificationResetDate(int day)
    {
        bool over = IsOver(PUSH_NOTIFICATION_RESET_DATE, day);
        if (KeyValueStore.Shared.GetInt(PUSH_NOTIFICATION_RESET_DATE) == 0) SavePushNotificationResetDate();
        return over;
    }

    public void SavePushNotificationResetDate() => RememberNow(PUSH_NOTIFICATION_RESET_DATE);

    /// <summary>So many days have gone by, or the clock was as far ahead then.</summary>
    static bool IsOver(string key, int days) => (SkUtil.GetDateTime(KeyValueStore.Shared.GetInt(key)) - GetNow()).Duration() > TimeSpan.FromDays(days);
    static void RememberNow(string key) => Remember(key, (int)SkUtil.ToUnixTime(GetNow()));

    static void Remember(string key, int seconds)
    {
        KeyValueStore.Shared.Set(key, seconds);
        KeyValueStore.Shared.Save();
    }
}
