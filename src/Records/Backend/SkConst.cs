namespace Quorlane.Records;

/// <summary>Names and numbers that the game shares with the online service. They are stored and sent, and never change.</summary>
public static partial class SkConst
{
    /// <summary>Whether a dungeon that has a limit for each day is open to the player, and maybe for premium currency only.</summary>
    public enum EDungeonRestrictionState { NONE, UNAVAILABLE, AVAILABLE, AVAILABLE_VESTREL }

    public const string BRENNIK_CURRENT_MASTER_REVISION = "BRENNIK_CURRENT_MASTER_REVISION", BRENNIK_CURRENT_DATE_TIME = "BRENNIK_CURRENT_DATE_TIME",
        BRENNIK_CURRENT_ASSET_REVISION = "BRENNIK_CURRENT_ASSET_REVISION";

    /// <summary>Goes before the name of a page that comes with the game.</summary>
    public const string PAGE_ADDRESS = "page:";

    /// <summary>Stays as it is, because games read no other. The version of the game core's sections is what keeps older games away.</summary>
    public const string PLAYER_DATA_VERSION = "5";
    public const string PD_CS_PLAYER_ENQUETE = "player_enquete";

    /// <summary>The sections of the player's data that the game core keeps, and those of the client.</summary>
    public static IReadOnlyList<string> PD_NAMES_NA => SaveSections.All;
    public static readonly IReadOnlyList<string> PD_NAMES_CS =
    [
        "base", "player_main", "rescue_request", "rescue_request_history", "rescue_work_history", "present_received_history", "public_data", "daily_shop",
        "dungeon_guest", "restructure", "mission", "rescue_call", "player_team", "player_item_bag", "friend_dungeon", "template", "special_event",
        "restriction_dungeon",
    ];
    public static readonly IReadOnlyList<string> PD_NAMES_ALL = [.. PD_NAMES_NA, .. PD_NAMES_CS];
    static readonly HashSet<string> sections = [.. PD_NAMES_ALL, PD_CS_PLAYER_ENQUETE];

    /// <summary>The service keeps no others.</summary>
    public static bool IsSection(string name) => sections.Contains(name);

    /// <summary>How many of the last ones the player's record keeps.</summary>
    public const int RESCUE_REQUEST_HISTORY_COUNT = 3, RESCUE_REQUEST_HISTORY_WORKER_COUNT = 3, RESCUE_WORK_HISTORY_COUNT = 3, PRESENT_RECEIVED_HISTORY_COUNT = 30;

    /// <summary>No character of an honest player has more of anything.</summary>
    public const int CHARACTER_PARAMETER_LIMIT = 1999;

    public enum PRESENT_TYPE
    {
        PRESENT_TYPE_NONE, PRESENT_TYPE_ITEM, PRESENT_TYPE_CREATURE, PRESENT_TYPE_RECIPE, PRESENT_TYPE_MAGIC, PRESENT_TYPE_ITEM_WAREHOUSE_INCREASE,
        PRESENT_TYPE_PARTY_WAREHOUSE_INCREASE, PRESENT_TYPE_GUILD_POINT, PRESENT_TYPE_GUILD_EVENT_POINT, PRESENT_TYPE_VIRTUAL_MAGIC_STONE = VIRTUAL_CURRENCY_MAIN,
    }

    /// <summary>By these values other players are found: a section and a member of it.</summary>
    public const string SEARCH_KEY_PUBLIC_DATA_HOME_LEVEL = "public_data_home_level", SEARCH_KEY_PUBLIC_DATA_CHARA_LEVEL = "public_data_chara_level",
        SEARCH_KEY_PUBLIC_DATA_CLEAR_DUNGEON_DIFFICULTY = "public_data_clear_dungeon_difficulty",
        SEARCH_KEY_RESCUE_REQUEST_DIFFICULTY = "rescue_request_difficulty", SEARCH_KEY_RESCUE_REQUEST_STATE = "rescue_request_state";

    /// <summary>Messages with this label tell the receiver's game what to change in the player's record. Their kinds:</summary>
    public const int MQ_LABEL_INTERNAL_MESSAGE = 1;
    public const string IM_KIND_START_RESCUING = "start_rescuing", IM_KIND_SUCCEED_RESCUING = "succeed_rescuing", IM_KIND_RECEIVE_PRIZE = "receive_prize",
        IM_KIND_GUEST_WORKER_POINT = "guest_worker_point", IM_KIND_RESCUE_REWARD_POINT = "rescue_reward_point",
        IM_KIND_FRIEND_DUNGEON_DISCOVERED = "friend_dungeon_discovered";

    /// <summary>What players share at the server: calls for help, and points that a guild collects.</summary>
    public const int SR_TYPE_RESCUE = 1001, SR_TYPE_GUILD_MISSION = 1002;

    /// <summary>The value of a call for help that nobody has answered.</summary>
    public const string SR_VALUE_OPEN = "0";
    /// <summary>Takes points from the common number: this word, a comma, and how many.</summary>
    public const string SR_MSG_VALUE_GUILD_MISSION = "send_count";
    /// <summary>A season of guild events begins with as many points as a guild can take from it, and lasts four weeks.</summary>
    public const string SR_GUILD_MISSION_STORE = "2000000000";
    public const int SR_GUILD_MISSION_SECONDS = 2_419_200;

    /// <summary>After so many seconds the home screen's data counts as old.</summary>
    public const int CHECK_INTERVAL_HOME = 300;

    public const int VIRTUAL_CURRENCY_MAIN = 101, VIRTUAL_CURRENCY_RESTRUCTURE_POINT = 201, VIRTUAL_CURRENCY_EVENT_POINT_01 = 301, VIRTUAL_CURRENCY_EVENT_POINT_02 = 302;
    public static readonly int[] VIRTUAL_CURRENCY_IDS = [VIRTUAL_CURRENCY_MAIN, VIRTUAL_CURRENCY_EVENT_POINT_01, VIRTUAL_CURRENCY_EVENT_POINT_02];

    public static readonly string[] MASTER_DATA_NAMES =
        ["config", "shop_daily_ctrl", "shop_daily", "shop_event", "gacha_ctrl", "home_banner", "shop_banner", "shop_support", "shop_pay_ctrl"];

    /// <summary>Kinds of goods that are bought with jewels or points.</summary>
    public enum EPaymentLabel
    {
        STONE_GACHA = 3, STONE_ITEM, FREE_GACHA, REDRAW_GACHA, EVENT_POINT_BOX_GACHA, STAMINA = 10, CHARA_EXTENSION, ITEM_EXTENSION, FRIEND_EXTENSION,
        RESCUE_LIST_UPDATE, GUEST_LIST_UPDATE, ITEM_LIST_UPDATE, CONTINUE, QUEST_RETURN, DUNGEON_ENTER,
    }

    /// <summary>What goods are paid with at the game core, beside the points of an area.</summary>
    public enum EMoneyType { None = -1, Gold = 0, RestructurePoint = 19 }

    /// <summary>The tabs of the shop.</summary>
    public enum EShopBannerLabel { VESTREL = 1, PACK, KOZENI, EXTENSION, POINT, SHOP_WANTED }

    /// <summary>The bonus for every day, among those of feasts.</summary>
    public const string LB_KEY_FOR_NORMAL = "NORMAL_LOGIN_BONUS";

    /// <summary>Stands for a dungeon when the game asks for guests where too few players are found. They look like players themselves.</summary>
    public const int FILLING_NPC_GUEST_DUNGEON_ID = 1856880367;

    /// <summary>A present with this value is room for friends.</summary>
    public const int REWARD_TYPE_FRIEND_LIMIT_UP = 9;

    /// <summary>Where presents come from: the school, the bonus of a day, a purchase with jewels, and something that the player has achieved.</summary>
    public const int INV_ID_DEFAULT_ITEM = 0, INV_ID_LOGIN_BONUS = 105, INV_ID_VC_PURCHASED_ITEM = 108, INV_ID_ACHIEVEMENT = 109;
    public static readonly int[] INV_ID_ALL = [0, 100, 101, 105, 106, 107, 108, 109, 110, 111, 112, 113, 199], INV_ID_FOR_PRESENT = INV_ID_ALL[..^1];
}
