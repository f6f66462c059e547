using Quorlane.Client.Backend;
using Quorlane.Client.Features.Accounts;

namespace Quorlane.Client.PlayerData;

// Loading the data of other players.
public sealed partial class UiaData
{
    /// <summary>The largest number of players that one request can ask for.</summary>
    const int PlayersAtOnce = 50;

    static readonly string[] shown = ["public_data"];

    /// <summary>Loads another player. If there is no player with this id, a dialog says so, and the promise is rejected.</summary>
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

    /// <summary>Loads any number of players. Unknown players are left out.</summary>
    public async Routine<List<UiaOtherPlayer>> _GetPlayerDataByIdList(IReadOnlyList<int> playerIds)
    {
        var players = new List<UiaOtherPlayer>();
        foreach (int[] ids in playerIds.Chunk(PlayersAtOnce)) players.AddRange(await _Retry(() => _GetOtherPlayerList(ids)));
        return players;
    }

    public async Routine<List<UiaOtherPlayer>> _GetOtherPlayerList(IReadOnlyList<int> playerIds) =>
        playerIds.Count == 0 ? [] : SkUtil.CreateOtherPlayerList(await sk.GetPlayerData(playerIds, shown));

    /// <summary>Loads the other members of the player's guild. Returns an empty list if the server does not answer.</summary>
    public async Routine<List<UiaOtherPlayer>> _GetGuildMembersIgnoreError(string[] sections)
    {
        if (!Player.Guild.IsMember) return [];
        var reply = await sk.GetMyGuildMembersIgnoreError();
        if (!reply.Contains("members")) return [];
        int[] ids = [.. reply["members"].Select(member => member["player_id"].AsInt).Where(id => id != Player.PlayerId)];
        return ids.Length == 0 ? [] : SkUtil.CreateOtherPlayerList(await sk.GetPlayerDataIngnoreError(ids, sections));
    }

    /// <summary>Returns the player whose account is about to be linked or taken over; null if there is no player with this id.</summary>
    public Promise<SNSDataLinkage.LinkagePlayer?> GetPlayerDataForDataLinkage(int targetId) => sk.GetPlayerData([targetId], shown).Then(reply =>
        reply["players"].Select(player =>
            new SNSDataLinkage.LinkagePlayer(player["player_id"].AsInt, player["player_data"]["public_data"].As<UiaPlayer.CPublicData>().Name)).FirstOrDefault());

    /// <summary>Returns whether a list has expired. If a new hour begins before its time is over, the list already expires at the start of that hour.</summary>
    /// <param name="expire">How long the list can be used, in seconds.</param>
    public static bool IsExpired(DateTime lastUpdateDate, int expire)
    {
        var end = lastUpdateDate.AddSeconds(expire);
        end = end.AddSeconds(-end.Second);
        if (end.Minute < expire / 60) end = end.AddMinutes(-end.Minute);
        return end < GameData.GetNow();
    }
}
