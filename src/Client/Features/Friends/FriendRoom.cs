using Quorlane.Client.Backend;
using Quorlane.Client.Native;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Features.Friends;

/// <summary>Room for friends. The server keeps it; it grows with the player's level, and with what the player buys.</summary>
public sealed class FriendRoom(UiaData server)
{
    /// <summary>For how many friends the player buys room at a time.</summary>
    public const int OfExtension = 10;

    const int GoodsOfPage = 30;
    /// <summary>After so many pages the rest waits for the next start.</summary>
    const int PagesOfExtensions = 3;

    public async Routine _Load() => server.Player.Friend.Limit = (await server.sk.GetFriendsLimit())["friend_limit"].AsInt;

    /// <summary>Gives the player all the room that the level and the extensions bring, and receives extensions that wait in the present box.</summary>
    public async Routine _Adjust()
    {
        int deserved = NaData.Instance.ReadUserLevel().friendCount + await _CountBought();
        if (server.Player.Friend.Limit < deserved) await _Set(deserved);
        await UiaData._GetPagedAll(_ReceiveExtensions, PagesOfExtensions);
    }

    /// <param name="byLevel">For how many friends a new level has room.</param>
    public async Routine _Grow(int byLevel) => await _Set(await _CountBought() + byLevel);

    /// <summary>Saves and sets in one request: both happen, or neither.</summary>
    public async Routine _SaveAndSet(int limit) =>
        server.Player.Friend.Limit = (await server._SaveWith(sections => server.sk.SetFriendsLimitAndSave(sections, limit)))["friend_limit"].AsInt;

    /// <summary>A limit that the server does not allow changes nothing.</summary>
    public async Routine _Set(int limit)
    {
        var reply = await server.sk.SetFriendsLimitIgnoreLimitError(limit);
        if (!SkUtil.HasErrorDetail(reply)) server.Player.Friend.Limit = reply["friend_limit"].AsInt;
    }

    /// <summary>For how many friends the player has bought room.</summary>
    public async Routine<int> _CountBought()
    {
        var extensions = await server.sk.GetPaymentProduct(new(SkConst.VIRTUAL_CURRENCY_MAIN, SkConst.EPaymentLabel.FRIEND_EXTENSION), 1, GoodsOfPage);
        return extensions["products"].FirstOrDefault() is { } product ? server.Player.Friend.BoughtCount = product["bought_quantity"].AsInt * OfExtension : 0;
    }

    async Routine<int> _ReceiveExtensions(int page)
    {
        var reply = await server.sk.GetInventories(page, GoodsOfPage, new PresentCriteria(OnlyUnreceived: true, [SkConst.INV_ID_VC_PURCHASED_ITEM]));
        long[] extensions = [.. reply["inventories"].Where(good => good["item_value"].AsInt == SkConst.REWARD_TYPE_FRIEND_LIMIT_UP).Select(good => good["id"].AsLong)];
        if (extensions.Length > 0) await server._SavePlayerData(extensions);
        return reply["next_page"].AsInt;
    }
}
