using System.Runtime.CompilerServices;

namespace Quorlane.Client.Backend;

/// <summary>The values that balance the game, from content/tables/school/tuning.tsv. Each property reads the row with the same name.</summary>
public static class SkProbability
{
    public static int PLAYER_NAME_LENGTH_MAX => _GetInt();
    public static int STAMINA_LIMIT => _GetInt();
    public static int STAMINA_RECOV_MINUTE => _GetInt();
    public static int HOSPITALIZATION_MINUTE => _GetInt();

    // Values for helpers, the characters that players lend to each other.
    public static int GUEST_WORKER_POINT => _GetInt();
    public static int GUEST_WORKER_INTERVAL_MINUTE => _GetInt();
    public static int GUEST_LIST_INTERVAL_MINUTE => _GetInt();
    public static int GUEST_LIST_COUNT => _GetInt();
    public static int GUEST_LIST_RELATIVE_COUNT => _GetInt();
    public static int GUEST_LIST_COUNT_A => _GetInt();
    public static int GUEST_LIST_COUNT_B => _GetInt();
    public static int GUEST_LIST_COUNT_C => _GetInt();
    public static int GUEST_LIST_LOWER_LEVEL_RANGE => _GetInt();
    public static int GUEST_LIST_UPPER_LEVEL_RANGE => _GetInt();
    public static float GUEST_LIST_LOWER_LEVEL_COEF => _GetFloat();
    public static float GUEST_LIST_UPPER_LEVEL_COEF => _GetFloat();

    // Values for the rescue of defeated parties, such as how long a call for rescue stays open.
    public static int RESCUE_REQUEST_EFFECTIVE_MINUTE => _GetInt();
    public static int RESCUE_LIST_INTERVAL_MINUTE => _GetInt();
    public static int RESCUE_REWARD_POINT => _GetInt();
    public static int RESCUE_SUCCESS_REWARD_POINT => _GetInt();

    // Values for guilds.
    public static int UNION_PENALITY_PERIOD_LEFT_HOUR => _GetInt();
    public static int UNION_PENALITY_PERIOD_REJECT_HOUR => _GetInt();

    // Values for the dungeons that players discover and share with their friends.
    public static DateTime FD_OPEN_DATE => ABS_UTIL.QelDateTimeToSystem((uint)_GetInt());
    public static int FD_OPEN_LEVEL => _GetInt();
    public static float FD_RATIO => _GetFloat();
    public static float FD_RANDOM => _GetFloat();
    public static int FD_POINT_LOGIN => _GetInt();
    public static float FD_DISCOVER_RATE => _GetFloat();
    public static float FD_ATTENTION_DISCOVER_1 => _GetFloat();
    public static float FD_ATTENTION_DISCOVER_2 => _GetFloat();
    public static float FD_ATTENTION_DISCOVER_3 => _GetFloat();
    public static int FD_ATTENTION_SHARE_1 => _GetInt();
    public static int FD_ATTENTION_SHARE_2 => _GetInt();
    public static int FD_ATTENTION_SHARE_3 => _GetInt();
    public static int FD_LOTTERY_COUNT => _GetInt();
    public static int FD_SHARE_LIST_COUNT_A => _GetInt();
    public static int FD_SHARE_LIST_COUNT_B => _GetInt();
    public static int FD_AVAILABLE_PERIOD_HOUR => _GetInt();
    public static int FD_DISCOVER_MAX => _GetInt();
    public static int FD_ATTENTION_LIST_COUNT => _GetInt();

    static int _GetInt([CallerMemberName] string name = "") => Row(name).intValue[0];
    static float _GetFloat([CallerMemberName] string name = "") => Row(name).floatValue[0];
    static KorvoProbabilityValue Row(string name) => GameData.Instance.GetReadProbabilityValue(Enum.Parse<dg.probability.Index>(name));
}
