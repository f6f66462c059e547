using Quorlane.Client.Backend;
using Quorlane.Client.Native;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Features.Friends;

/// <summary>
/// Manages how many friends the player can have. The server keeps this limit. It grows with the player's level, and with extensions that the player
/// buys.
/// </summary>
public sealed class FriendRoom(UiaData server)
{
    /// <summary>The number of friends that one bought extension adds to the limit.</summary>
    public const int OfExtension = 10;

    const int GoodsOfPage = 30;
    /// <summary>The number of pages of the present box that are searched for extensions at a time. Extensions on later pages are received the next time.</summary>
    const int PagesOfExtensions = 3;

    public async Routine _Load() => server.Player.Friend.Limit = (await server.sk.GetFriendsLimit())["friend_limit"].AsInt;

    /// <summary>Raises the limit to what the player's level and extensions allow. Then receives the extensions that are waiting in the present box.</summary>
    public async Routine _Adjust()
    {
        int deserved = NaData.Instance.ReadUserLevel().friendCount + await _CountBought();
        if (server.Player.Friend.Limit < deserved) await _Set(deserved);
        await UiaData._GetPagedAll(_ReceiveExtensions, PagesOfExtensions);
    }

    /// <param name="byLevel">The number of friends that the player's new level allows.</param>
    public async Routine _Grow(int byLevel) => await _Set(await _CountBought() + byLevel);

    /// <summary>Saves the game and sets the limit in one request, so that either both happen or neither.</summary>
    public async Routine _SaveAndSet(int limit) =>
        server.Player.Friend.Limit = (await server._SaveWith(sections => server.sk.SetFriendsLimitAndSave(sections, limit)))["friend_limit"].AsInt;

    /// <summary>Sets the limit on the server. If the server refuses it, nothing changes.</summary>
    public async Routine _Set(int limit)
    {
        var reply = await server.sk.SetFriendsLimitIgnoreLimitError(limit);
        if (!SkUtil.HasErrorDetail(reply)) server.Player.Friend.Limit = reply["friend_limit"].AsInt;
    }

    /// <summary>Returns how many friends the bought extensions add to the limit.</summary>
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
