using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client;

// Dates that are saved on this device for all of its players, in Unix seconds; 0 means never.
public sealed partial class GameData
{
    public const string SHOP_VESTREL_PACK_RENEWAL_DATE = "SHOP_VESTREL_PACK_RENEWAL_DATE", LINKAGE_POPUP_RESTRICTED = "LINKAGE_POPUP_RESTRICTED",
        PUSH_NOTIFICATION_RESET_DATE = "PUSH_NOTIFICATION_RESET_DATE";

    static int LatestPackDate => (int)Math.Max(0, SkUtil.ToUnixTime(UiaData.Instance.PaymentProducts.GetLatestProductDate()));

    /// <summary>Returns whether the shop has product packs that are newer than the last ones that were shown.</summary>
    public bool IsLatestPackList() => LatestPackDate > KeyValueStore.Shared.GetInt(SHOP_VESTREL_PACK_RENEWAL_DATE);
    public void SaveLatestPackListDate() => Remember(SHOP_VESTREL_PACK_RENEWAL_DATE, LatestPackDate);
    public void ResetLatestPackListDate() => Remember(SHOP_VESTREL_PACK_RENEWAL_DATE, 0);

    /// <summary>Despite its name, returns whether enough days have passed to ask the player again to link the account.</summary>
    public bool IsLinkagePopupRestricted(int day)
    {
        if (KeyValueStore.Shared.GetInt(LINKAGE_POPUP_RESTRICTED) != 0) return IsOver(LINKAGE_POPUP_RESTRICTED, day);
        SaveLinkagePopupLastConfirmDate();
        return false;
    }

    public void SaveLinkagePopupLastConfirmDate() => RememberNow(LINKAGE_POPUP_RESTRICTED);

    /// <summary>Returns whether enough days have passed to register for push notifications again.</summary>
    public bool IsPushNotificationResetDate(int day)
    {
        bool isOver = IsOver(PUSH_NOTIFICATION_RESET_DATE, day);
        if (KeyValueStore.Shared.GetInt(PUSH_NOTIFICATION_RESET_DATE) == 0) SavePushNotificationResetDate();
        return isOver;
    }

    public void SavePushNotificationResetDate() => RememberNow(PUSH_NOTIFICATION_RESET_DATE);

    /// <summary>Returns whether the saved date is more than this number of days away. It can be in the future, if the clock was wrong.</summary>
    static bool IsOver(string key, int days)
    {
        var savedDate = SkUtil.GetDateTime(KeyValueStore.Shared.GetInt(key));
        return (savedDate - GetNow()).Duration() > TimeSpan.FromDays(days);
    }

    static void RememberNow(string key) => Remember(key, (int)SkUtil.ToUnixTime(GetNow()));

    static void Remember(string key, int seconds)
    {
        KeyValueStore.Shared.Set(key, seconds);
        KeyValueStore.Shared.Save();
    }
}
