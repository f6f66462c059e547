namespace Quorlane.Records;

/// <summary>Constants that the game and the online service share. They are saved and sent, so they must never change.</summary>
public static partial class SkConst
{
    /// <summary>Whether the player can enter a dungeon with a daily limit. AVAILABLE_VESTREL means that he must first buy new entries with premium currency.</summary>
    public enum EDungeonRestrictionState { NONE, UNAVAILABLE, AVAILABLE, AVAILABLE_VESTREL }

    public const string BRENNIK_CURRENT_MASTER_REVISION = "BRENNIK_CURRENT_MASTER_REVISION", BRENNIK_CURRENT_DATE_TIME = "BRENNIK_CURRENT_DATE_TIME",
        BRENNIK_CURRENT_ASSET_REVISION = "BRENNIK_CURRENT_ASSET_REVISION";

    /// <summary>The beginning of the URL of a page that is part of the game.</summary>
    public const string PAGE_ADDRESS = "page:";

    /// <summary>The version of the player's data. Do not change it, because the game reads no other version.</summary>
    public const string PLAYER_DATA_VERSION = "5";
    public const string PD_CS_PLAYER_ENQUETE = "player_enquete";

    // The names of all parts of the player's data: first those that the game core saves, then those of the client.
    public static IReadOnlyList<string> PD_NAMES_NA => SaveSections.All;
    public static readonly IReadOnlyList<string> PD_NAMES_CS =
    [
        "base", "player_main", "rescue_request", "rescue_request_history", "rescue_work_history", "present_received_history", "public_data", "daily_shop",
        "dungeon_guest", "restructure", "mission", "rescue_call", "player_team", "player_item_bag", "friend_dungeon", "template", "special_event",
        "restriction_dungeon",
    ];
    public static readonly IReadOnlyList<string> PD_NAMES_ALL = [.. PD_NAMES_NA, .. PD_NAMES_CS];
    static readonly HashSet<string> sections = [.. PD_NAMES_ALL, PD_CS_PLAYER_ENQUETE];

    /// <summary>Returns whether the service saves a part of the player's data with this name.</summary>
    public static bool IsSection(string name) => sections.Contains(name);

    // The highest number of entries in each history of the player's data.
    public const int RESCUE_REQUEST_HISTORY_COUNT = 3, RESCUE_REQUEST_HISTORY_WORKER_COUNT = 3, RESCUE_WORK_HISTORY_COUNT = 3,
        PRESENT_RECEIVED_HISTORY_COUNT = 30;

    /// <summary>The highest number that each of a character's values, such as attack, can reach without cheating.</summary>
    public const int CHARACTER_PARAMETER_LIMIT = 1999;

    public enum PRESENT_TYPE
    {
        PRESENT_TYPE_NONE, PRESENT_TYPE_ITEM, PRESENT_TYPE_CREATURE, PRESENT_TYPE_RECIPE, PRESENT_TYPE_MAGIC, PRESENT_TYPE_ITEM_WAREHOUSE_INCREASE,
        PRESENT_TYPE_PARTY_WAREHOUSE_INCREASE, PRESENT_TYPE_GUILD_POINT, PRESENT_TYPE_GUILD_EVENT_POINT,
        PRESENT_TYPE_VIRTUAL_MAGIC_STONE = VIRTUAL_CURRENCY_MAIN,
    }

    // The keys under which players can be found. Each consists of a part of the player's data and the name of a value in it.
    public const string SEARCH_KEY_PUBLIC_DATA_HOME_LEVEL = "public_data_home_level", SEARCH_KEY_PUBLIC_DATA_CHARA_LEVEL = "public_data_chara_level",
        SEARCH_KEY_PUBLIC_DATA_CLEAR_DUNGEON_DIFFICULTY = "public_data_clear_dungeon_difficulty",
        SEARCH_KEY_RESCUE_REQUEST_DIFFICULTY = "rescue_request_difficulty", SEARCH_KEY_RESCUE_REQUEST_STATE = "rescue_request_state";

    /// <summary>The label of messages that the receiver's game reads, and not the player himself. They change the receiver's data.</summary>
    public const int MQ_LABEL_INTERNAL_MESSAGE = 1;
    // The kinds of messages with this label.
    public const string IM_KIND_START_RESCUING = "start_rescuing", IM_KIND_SUCCEED_RESCUING = "succeed_rescuing", IM_KIND_RECEIVE_PRIZE = "receive_prize",
        IM_KIND_GUEST_WORKER_POINT = "guest_worker_point", IM_KIND_RESCUE_REWARD_POINT = "rescue_reward_point",
        IM_KIND_FRIEND_DUNGEON_DISCOVERED = "friend_dungeon_discovered";

    // The types of resources that players share on the server: calls for rescue, and missions of guilds.
    public const int SR_TYPE_RESCUE = 1001, SR_TYPE_GUILD_MISSION = 1002;

    /// <summary>The state of a call for rescue as long as the party has not been rescued.</summary>
    public const string SR_VALUE_OPEN = "0";
    /// <summary>The first word of the message that adds points for a guild's mission. Then come a comma and the number of points.</summary>
    public const string SR_MSG_VALUE_GUILD_MISSION = "send_count";
    /// <summary>The start value of a guild's mission, as a text. Each point that the guild collects lowers the value by 1.</summary>
    public const string SR_GUILD_MISSION_STORE = "2000000000";
    /// <summary>The length of a season of guild missions in seconds: four weeks.</summary>
    public const int SR_GUILD_MISSION_SECONDS = 2_419_200;

    /// <summary>The number of seconds after which the data of the home screen is loaded again.</summary>
    public const int CHECK_INTERVAL_HOME = 300;

    public const int VIRTUAL_CURRENCY_MAIN = 101, VIRTUAL_CURRENCY_RESTRUCTURE_POINT = 201,
        VIRTUAL_CURRENCY_EVENT_POINT_01 = 301, VIRTUAL_CURRENCY_EVENT_POINT_02 = 302;
    public static readonly int[] VIRTUAL_CURRENCY_IDS = [VIRTUAL_CURRENCY_MAIN, VIRTUAL_CURRENCY_EVENT_POINT_01, VIRTUAL_CURRENCY_EVENT_POINT_02];

    public static readonly string[] MASTER_DATA_NAMES =
        ["config", "shop_daily_ctrl", "shop_daily", "shop_event", "gacha_ctrl", "home_banner", "shop_banner", "shop_support", "shop_pay_ctrl"];

    /// <summary>The kinds of goods that are paid with premium currency or points.</summary>
    public enum EPaymentLabel
    {
        STONE_GACHA = 3, STONE_ITEM, FREE_GACHA, REDRAW_GACHA, EVENT_POINT_BOX_GACHA, STAMINA = 10, CHARA_EXTENSION, ITEM_EXTENSION, FRIEND_EXTENSION,
        RESCUE_LIST_UPDATE, GUEST_LIST_UPDATE, ITEM_LIST_UPDATE, CONTINUE, QUEST_RETURN, DUNGEON_ENTER,
    }

    /// <summary>The currencies of the game core. The points of areas are not listed here.</summary>
    public enum EMoneyType { None = -1, Gold = 0, RestructurePoint = 19 }

    /// <summary>The tabs of the shop.</summary>
    public enum EShopBannerLabel { VESTREL = 1, PACK, KOZENI, EXTENSION, POINT, SHOP_WANTED }

    /// <summary>The name of the usual daily login bonus. Bonuses of special events have other names.</summary>
    public const string LB_KEY_FOR_NORMAL = "NORMAL_LOGIN_BONUS";

    /// <summary>Sent in place of a dungeon's id to request guests for any dungeon. The client shows these guests like characters of other players.</summary>
    public const int FILLING_NPC_GUEST_DUNGEON_ID = 1856880367;

    /// <summary>The type of a present that raises the maximum number of friends. <see cref="PRESENT_TYPE"/> contains the types of all other presents.</summary>
    public const int REWARD_TYPE_FRIEND_LIMIT_UP = 9;

    // The origins of presents: INV_ID_DEFAULT_ITEM for gifts from the school, and the others for login bonuses, purchases and achievements.
    public const int INV_ID_DEFAULT_ITEM = 0, INV_ID_LOGIN_BONUS = 105, INV_ID_VC_PURCHASED_ITEM = 108, INV_ID_ACHIEVEMENT = 109;
    public static readonly int[] INV_ID_ALL = [0, 100, 101, 105, 106, 107, 108, 109, 110, 111, 112, 113, 199], INV_ID_FOR_PRESENT = INV_ID_ALL[..^1];
}
