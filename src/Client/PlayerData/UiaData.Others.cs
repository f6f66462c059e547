using Quorlane.Client.Backend;
using Quorlane.Client.Features.Accounts;

namespace Quorlane.Client.PlayerData;

// Other players, as they show themselves.
public sealed partial class UiaData
{
    /// <summary>The server tells of so many at a time.</summary>
    const int PlayersAtOnce = 50;

    static readonly string[] shown = ["public_data"];

    /// <summary>Rejects when there is nobody with this number, of which the player hears.</summary>
    public Promise<UiaOtherPlayer> GetPlayerData(int targetId) => _WithRetry(async () =>
    {
        if (await _GetOtherPlayerList([targetId]) is not [var player])
        {
            var unknown = new SkError(BrennikErrorId.PLAYER_ID_NOT_FOUND);
            DialogNotice(unknown);
            throw unknown;
        }
        return (await _CheckFriendConnection([player]))[0];
    });

    /// <summary>Any number of players, in the order of their numbers. Those who are unknown are left out.</summary>
    public async Routine<List<UiaOtherPlayer>> _GetPlayerDataByIdList(IReadOnlyList<int> playerIds)
    {
        var players = new List<UiaOtherPlayer>();
        foreach (int[] some in playerIds.Chunk(PlayersAtOnce)) players.AddRange(await _Retry(() => _GetOtherPlayerList(some)));
        return players;
    }

    public async Routine<List<UiaOtherPlayer>> _GetOtherPlayerList(IReadOnlyList<int> playerIds) =>
        playerIds.Count == 0 ? [] : SkUtil.CreateOtherPlayerList(await sk.GetPlayerData(playerIds, shown));

    /// <summary>The other members of the player's guild. Without an answer there are none.</summary>
    public async Routine<List<UiaOtherPlayer>> _GetGuildMembersIgnoreError(string[] sections)
    {
        if (!Player.Guild.IsMember || await sk.GetMyGuildMembersIgnoreError() is var reply && !reply.Contains("members")) return [];
        int[] ids = [.. reply["members"].Select(member => member["player_id"].AsInt).Where(id => id != Player.PlayerId)];
        return ids.Length == 0 ? [] : SkUtil.CreateOtherPlayerList(await sk.GetPlayerDataIngnoreError(ids, sections));
    }

    /// <summary>Whose account it is that the player is about to link or to take over; none when nobody has the number.</summary>
    public Promise<SNSDataLinkage.LinkagePlayer?> GetPlayerDataForDataLinkage(int targetId) => sk.GetPlayerData([targetId], shown).Then(reply =>
        reply["players"].Select(player =>
            new SNSDataLinkage.LinkagePlayer(player["player_id"].AsInt, player["player_data"]["public_data"].As<UiaPlayer.CPublicData>().Name)).FirstOrDefault());

    /// <summary>Lists grow old at full minutes, and those that keep for an hour or more at full hours, so that several are fetched together.</summary>
    /// <param name="expire">After so many seconds.</param>
    public static bool IsExpired(DateTime lastUpdateDate, int expire)
    {
        var end = lastUpdateDate.AddSeconds(expire);
        end = end.AddSeconds(-end.Second);
        if (end.Minute < expire / 60) end = end.AddMinutes(-end.Minute);
        return end < GameData.GetNow();
    }
}
