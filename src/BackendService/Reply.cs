using System.Text.Json.Nodes;

namespace Quorlane.BackendService;

/// <param name="Code">200, or a status code that says who is to blame.</param>
readonly record struct Reply(int Code, string Body)
{
    public const int Good = 200, Refusal = 400, Failure = 500;

    public bool IsGood => Code == Good;

    public static Reply Refused(string error, int code = Refusal, JsonNode? detail = null) =>
        new(code, new JsonObject { ["error_code"] = error, ["error_detail"] = detail ?? new JsonObject() }.ToJsonString());
}

/// <summary>The service cannot or will not do what it is asked for. Nothing of the request remains, unless this is returned instead of thrown.</summary>
/// <param name="error">The name that the game knows it by, such as "PLAYER_NOT_FOUND".</param>
sealed class RefusedException(string error, JsonNode? detail = null) : Exception(error)
{
    public JsonNode? Detail => detail;
}
