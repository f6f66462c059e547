using Quorlane.Client.Backend;
using Quorlane.Client.Native;
using Quorlane.Engine;

namespace Quorlane.Client.PlayerData;

// What is kept when a party goes into a dungeon, and when it comes out again.
public sealed partial class UiaData
{
    /// <summary>The run has begun in the game core, and is now paid for and known to the server. Nothing is paid twice, however often the save is tried.</summary>
    /// <param name="rescueRequest">The call that the run answers; its player hears of it.</param>
    public Promise SaveGameDataJSONtoServerForDungeonEnter(int staminaCost, UiaOtherPlayer? helper, UiaCacheRescueCall.CRescueCall? rescueRequest)
    {
        Player.Stamina.ReduceStamina(staminaCost);
        if (helper is { IsNPC: false }) Player.DungeonGuest.AddHistory(helper.PlayerId);
        return _WithRetry(async () =>
        {
            await _ClaimGuildPoint();
            await (rescueRequest != null ? _SaveGameDataJSONtoServerForDungeonEnterRescue(rescueRequest) : _SavePlayerData());
        }).Finally(ResetLastDataUpdateForHome);
    }

    /// <summary>Everything is as the server last knew it. Only for runs that ended without a result: all others have gains to lose.</summary>
    public Promise LoadPlayerDataForDungeonExit() => _WithRetry(async () =>
    {
        var player = (await sk.GetPlayerDataAll())["player"];
        await NaData.Instance.WriteGameDataJSONString(player.AsIDictionary);
        Player.SetPlayer(player);
    });

    async Routine _ClaimGuildPoint()
    {
        if (!Player.Guild.IsMember) return;
        var reply = await sk.ClaimGuildPointIgnoreErrorPointLimitOver();
        if (!SkUtil.HasErrorDetail(reply)) Player.Guild.SetPointByClaimResult(reply);
    }
}
