using System.Text.Json;
using System.Text.Json.Nodes;
using Quorlane.Client.Backend.Access;

namespace Quorlane.Client.Backend;

/// <summary>Answers requests without a service, for test runs of the game. Nothing is saved, so the player is new at each start.</summary>
public sealed class SkDummy : SkIF
{
    /// <summary>A date in the past, in Unix seconds, for replies that must contain one.</summary>
    const int LongAgo = 1392957248;
    /// <summary>The date at which the login bonus ends, in seconds since 1970. The game does not use it.</summary>
    const int LoginBonusEnd = 1708490229;

    static readonly object[] emptyList = [];

    /// <summary>Delivers the reply in the next frame.</summary>
    protected override void Send(string request, object arguments, SkAccessBase access)
    {
        string reply = JsonSerializer.Serialize(ReplyTo(request, JsonSerializer.SerializeToNode(arguments)!.AsObject()));
        PromiseFactory.StartNew(() => access.Success(reply));
    }

    /// <summary>Returns the reply to a request. Requests that are not listed here get an empty reply.</summary>
    static object ReplyTo(string request, JsonObject arguments) => request switch
    {
        "GetPlayerStatus" => new { is_created = 1, player_id = 0, player_account_status = 0 },
        "GetRemainingForCurrencyIds" =>
            new { balances = new[] { new { id = SkConst.VIRTUAL_CURRENCY_MAIN, name = "name", description = "description", free = 0, paid = 0, total = 0 } } },
        "GetLoginBonuses" => new { login_bonuses = emptyList, next_page = 0, current_page = 1, previous_page = 0 },
        "GetLoginBonusRecord" when !arguments.ContainsKey("allPrizes") => new
        {
            id = (int)arguments["id"]!, name_for_apis = "normal_login_bonus", name = Words.Of(MESSAGE_MD_COMMON.LOGIN_BONUS_OFFLINE__NAME),
            description = Words.Of(MESSAGE_MD_COMMON.LOGIN_BONUS_OFFLINE__DESCRIPTION), max_count = 3, max_period = (int?)null, repeat_with_count = true,
            repeat_with_period = false, reset_at = LongAgo, opened_at = LongAgo, closed_at = LoginBonusEnd, login_bonus_prizes = emptyList,
            next_page = 0, current_page = 1, previous_page = 0,
        },
        "GetLoginBonusStatuses" => new { login_bonuses = emptyList },
        "IncrementLoginCount" => new { login_bonuses = emptyList, last_played_at = LongAgo },
        "CreateResource" => new { shared_resource = new { id = 0, player_id = 0, type = 1001, value = "0", created_at = 0, updated_at = 0, expired_at = 0 } },
        _ => new { },
    };
}
