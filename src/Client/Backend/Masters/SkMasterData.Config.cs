/*
 * Looks up settings that the server keeps as text in the "config" table, one row per key.
 * GetConfig finds the row, and the number, flag and list getters parse its text anew on each call.
 * Text that cannot be parsed gives a default instead of an exception, so callers cannot tell a
 * missing number from a real 0.
 */
using System.Globalization;

namespace Quorlane.Client.Backend;

// The table of the settings that the server provides for all players.
public sealed partial class SkMasterData
{
    public static class CONFIG_KEYS
    {
        /// <summary>
        /// With nameof, the value of each constant is its own identifier. Renaming a constant
        /// therefore also changes the key that is searched for, and the lookup then finds no row
        /// and reports no error.
        /// </summary>
        public const string GIFT_SHOP_SIGNATURE = nameof(GIFT_SHOP_SIGNATURE), URL_APP_DL_PAGE_ANDROID = nameof(URL_APP_DL_PAGE_ANDROID),
            URL_APP_DL_PAGE_IOS = nameof(URL_APP_DL_PAGE_IOS), URL_OFFICIAL_WEBSITE = nameof(URL_OFFICIAL_WEBSITE),
            URL_OFFICIAL_TWITTER = nameof(URL_OFFICIAL_TWITTER), URL_OFFICIAL_WIKI = nameof(URL_OFFICIAL_WIKI),
            RESTRICT_DEVICE_HASH_CALC_THREAD = nameof(RESTRICT_DEVICE_HASH_CALC_THREAD),
            STORAGE_SIZE_WARNING_MB_FOR_TAR = nameof(STORAGE_SIZE_WARNING_MB_FOR_TAR), URL_MIRRATIV_VIEW_LINK = nameof(URL_MIRRATIV_VIEW_LINK),
            URL_MIRRATIV_LINK = nameof(URL_MIRRATIV_LINK), UNABLE_TO_MIRRATIV_VERSION_IOS = nameof(UNABLE_TO_MIRRATIV_VERSION_IOS),
            UNABLE_TO_MIRRATIV_VERSION_ANDROID = nameof(UNABLE_TO_MIRRATIV_VERSION_ANDROID), CBT_ENQUETE_URL = nameof(CBT_ENQUETE_URL),
            CBT_STATE = nameof(CBT_STATE), CBT_STATE_MESSAGE = nameof(CBT_STATE_MESSAGE), CBT_STATE_MESSAGE2 = nameof(CBT_STATE_MESSAGE2),
            CUSTOM_SCHEMA_REGEX = nameof(CUSTOM_SCHEMA_REGEX), CBT_STATE_MESSAGE3 = nameof(CBT_STATE_MESSAGE3),
            CBT_SERVICE_END_DATE = nameof(CBT_SERVICE_END_DATE), TERMS_OF_SERVICE_AGREEMENT_KEY = nameof(TERMS_OF_SERVICE_AGREEMENT_KEY),
            SNS_RESCUE_LAUNCH_URL = nameof(SNS_RESCUE_LAUNCH_URL), BOOT_LOADING_ERROR_RETRY_COUNT = nameof(BOOT_LOADING_ERROR_RETRY_COUNT),
            NEWEST_COMIC_LINK = nameof(NEWEST_COMIC_LINK), PUSH_NOTIFICATION_DEFAULT_CHANNEL_ID = nameof(PUSH_NOTIFICATION_DEFAULT_CHANNEL_ID),
            EXPIRE_LINKAGE_POPUP_RESTRICTE = nameof(EXPIRE_LINKAGE_POPUP_RESTRICTE),
            EXPIRE_PUSH_NOTIFICATION_RESET_DAY = nameof(EXPIRE_PUSH_NOTIFICATION_RESET_DAY), CACHE_EXPIRE_GACHA_LIST = nameof(CACHE_EXPIRE_GACHA_LIST),
            RESCUE_LIST_SEARCH_COUNT_FRIEND = nameof(RESCUE_LIST_SEARCH_COUNT_FRIEND),
            RESCUE_LIST_SEARCH_COUNT_OTHER = nameof(RESCUE_LIST_SEARCH_COUNT_OTHER),
            RESCUE_REQUEST_PUSH_SEARCH_COUNT_FRIEND = nameof(RESCUE_REQUEST_PUSH_SEARCH_COUNT_FRIEND), RESCUE_LIST_COUNT = nameof(RESCUE_LIST_COUNT),
            STAMINA_RECOVER_VESTREL_PRICE = nameof(STAMINA_RECOVER_VESTREL_PRICE);
    }

    /// <summary>Returns the value of a setting; empty if the server does not provide the setting.</summary>
    public string? GetConfig(string key)
    {
        // The comparison is case-sensitive, and the first matching row wins if a key occurs twice.
        // Its value is returned as it is, even if null.
        foreach (var row in _GetMaster("config")["data"])
            if (row["key"].AsString == key) return row["value"].AsString;
        return "";
    }

    /// <summary>Returns a setting as a number; 0 if its value is not a whole number.</summary>
    public int GetConfigInt(string key) => int.TryParse(GetConfig(key), CultureInfo.InvariantCulture, out int number) ? number : 0;
    /// <summary>
    /// Only "true" and "false" are understood, in any letter case. A value such as "1" gives false,
    /// just like a missing setting.
    /// </summary>
    public bool GetConfigBool(string key) => bool.TryParse(GetConfig(key), out bool flag) && flag;
    /// <summary>
    /// "a, b" gives "a" and "b". Empty entries are kept, so a missing setting, which arrives as "",
    /// gives a list with one empty string. Only a null value gives an empty list.
    /// </summary>
    public List<string> GetConfigList(string key) => GetConfig(key) is { } list ? [.. list.Split(',', StringSplitOptions.TrimEntries)] : [];

    /// <summary>Whether this device is on the server's list of devices that can only check one file at a time.</summary>
    public bool IsRestrictDeviceHashCalcThread =>
        GetConfigList(CONFIG_KEYS.RESTRICT_DEVICE_HASH_CALC_THREAD).Contains(Environment.MachineName, StringComparer.InvariantCultureIgnoreCase);
}
