using System.Text.Json.Nodes;
using static Quorlane.Client.Backend.BrennikErrorId;

namespace Quorlane.Client.Backend;

/// <summary>An error that the server returns, or that the client reports itself. The server has changed nothing, except its count of wrong passphrases.</summary>
public sealed class SkError : ToldException
{
    /// <summary>The response code of errors that the client reports itself, without a reply from the server.</summary>
    const int ClientCode = 999;
    /// <summary>The response code that means INTERNAL_CLIENT_ERROR if the reply does not name an error.</summary>
    const int InternalClientErrorCode = 600;
    /// <summary>The response code that means SESSION_NOT_FOUND if the reply does not name an error.</summary>
    const int NoSessionCode = 401;

    static readonly HashSet<BrennikErrorId> retriableIdSet = [INTERNAL_SERVER_ERROR, NETWORK_ERROR, INTERNAL_CLIENT_ERROR, AMAZON_REQUEST_TIME_OUT, SESSION_NOT_FOUND],
        noticeOnlySet = [GCM_NOT_SUPPORTED, OS_SERVICE_DISABLED, DEVICE_TOKEN_NOT_READY, DEVICE_TOKEN_NOT_SET, CREDENTIAL_NOT_FOUND],
        continuableSet =
        [
            UNSUPPORTED_API_CALLED, PURCHASE_DISABLED, EXCEEDED_PRODUCT_QUANTITY_LIMIT, PLAYER_NOT_FOUND,
            PLAYER_ID_NOT_FOUND, INCLUDED_NG_WORDS, NG_WORD_INCLUDED, INVALID_BIRTHDAY, MINIMUM_YOUNG_AGE,
            INVALID_PASSPHRASE, EXPIRED_PASSPHRASE, TRANSFER_LIMIT_EXCEEDED,
            FRIEND_NOT_FOUND, FRIEND_REQUEST_FORBIDDEN, ALREADY_BECOME_FRIEND, ALREADY_RECEIVED_FRIEND_REQUEST, ALREADY_BLOCKED_FRIEND_REQUEST,
            ALREADY_SENT_FRIEND_REQUEST, TARGET_PLAYER_FRIEND_LIMIT_EXCEEDED, FRIEND_REQUEST_NOT_FOUND, FRIEND_LIMIT_EXCEEDED,
            GAME_NOT_FACEBOOK_LINKAGE, INVALID_FACEBOOK_AUTHENTICATION_DATA, INVALID_TWITTER_AUTHENTICATION_DATA, GAME_NOT_TWITTER_LINKAGE,
            GAME_NOT_LINE_LINKAGE, INVALID_LINE_AUTHENTICATION_DATA,
            NOT_GUILD_MEMBER, GUILD_NOT_FOUND, ALREADY_BECOME_GUILD_MEMBER, ALREADY_APPLIED_GUILD_REQUEST, NAME_INVALID, DESCRIPTION_INVALID, POLICY_ID_INVALID,
            NOT_GUILD_MASTER, GUILD_REQUEST_NOT_FOUND, GUILD_MEMBER_LIMIT_EXCEEDED, GUILD_RECRUIT_STATUS_IS_STOPPED, POINT_LIMIT_OVER, INSUFFICIENT_GUILD_POINT,
            NOW_GUILD_MASTER, CAN_NOT_DELETE_SELF, MEMBER_NOT_FOUND, LAST_GUILD_MEMBER, DONATE_GUILD_POINT_LIMIT_EXCEEDED,
        ];

    BrennikErrorId? idOverride;

    public SkError(int responseCode, string body)
    {
        ResponseCode = responseCode;
        ResponseBody = SkJsonNode.Parse(body);
        bool isJsonObject = ResponseBody.AsObject is JsonObject;
        string? sentErrorCode = isJsonObject ? ReadText(ResponseBody.AsIDictionary["error_code"]) : null;
        ErrorCode = sentErrorCode ?? ErrorNameOf(responseCode);
        // Put any other reply, such as plain text, into a new JSON object, as the message of the error.
        if (!isJsonObject) ResponseBody = new(new JsonObject { ["error_code"] = ErrorCode, ["error_detail"] = new JsonObject { ["message"] = body } });
    }

    /// <summary>Creates an error that the client has detected itself.</summary>
    public SkError(BrennikErrorId id) : this(ClientCode, new JsonObject { ["error_code"] = $"{id}", ["error_detail"] = "" }.ToJsonString()) { }

    public int ResponseCode { get; }

    /// <summary>The name of the error. The server sends it, or it is derived from the response code.</summary>
    public string ErrorCode { get; }
    public SkJsonNode ResponseBody { get; }

    /// <summary>Why the server has not sent a message to another player; null for other errors.</summary>
    public string? ReasonNotSent => ReadText(ResponseBody["error_detail"].AsIDictionary["send_message"]);
    public override string Message => $"{ErrorCode} ({ResponseCode})";

    public BrennikErrorId GetErrorId()
    {
        if (idOverride is { } id) return id;
        // Compare the found name with the text, because TryParse also accepts numbers, such as "3".
        bool isKnownName = Enum.TryParse(ErrorCode, out BrennikErrorId found) && $"{found}" == ErrorCode;
        return isKnownName ? found : UNKNOWN;
    }

    public void SetErrorId(BrennikErrorId id) => idOverride = id;

    /// <summary>Whether the failed request can succeed if the game sends it again.</summary>
    public bool IsRetriable => retriableIdSet.Contains(GetErrorId());

    /// <summary>Whether the game only tells the player about the error, and continues as after a normal reply.</summary>
    public bool IsNoticeOnly => noticeOnlySet.Contains(GetErrorId());

    /// <summary>Whether the player can continue playing after the error. If so, the game does not send the failed request again.</summary>
    public bool IsContinuable => continuableSet.Contains(GetErrorId());

    static string? ReadText(JsonNode? node) => node is JsonValue value && value.TryGetValue(out string? text) ? text : null;

    static string ErrorNameOf(int responseCode) => responseCode switch
    {
        InternalClientErrorCode => nameof(INTERNAL_CLIENT_ERROR),
        NoSessionCode => nameof(SESSION_NOT_FOUND),
        _ => nameof(INTERNAL_SERVER_ERROR),
    };
}
