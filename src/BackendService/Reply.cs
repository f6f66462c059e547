using System.Text.Json.Nodes;

namespace Quorlane.BackendService;

/// <summary>The reply to a request.</summary>
/// <param name="Code">The HTTP status code; 0 if the service is not open.</param>
readonly record struct Reply(int Code, string Body)
{
    public const int Good = 200, Refusal = 400, Failure = 500;

    public bool IsGood => Code == Good;

    public static Reply Refused(string error, int code = Refusal, JsonNode? detail = null) =>
        new(code, new JsonObject { ["error_code"] = error, ["error_detail"] = detail ?? new JsonObject() }.ToJsonString());
}

/// <summary>The refusal of a request. If it is thrown, all changes of the request are undone. If it is returned, they stay.</summary>
/// <param name="error">The name of the reason in the game, such as "PLAYER_NOT_FOUND".</param>
sealed class RefusedException(string error, JsonNode? detail = null) : Exception(error)
{
    public JsonNode? Detail => detail;
}
