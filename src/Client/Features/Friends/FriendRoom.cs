using Quorlane.Client.Backend;
using Quorlane.Client.Native;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Features.Friends;

/// <summary>Manages how many friends the player can have. The limit grows with his level and with bought extensions.</summary>
public sealed class FriendRoom(UiaData server)
{
    /// <summary>The number of friends that one bought extension adds to the limit.</summary>
    public const int FriendsPerExtension = 10;

    const int EntriesPerPage = 30;
    /// <summary>Bought extensions of the friend limit arrive in the present box. This many of its pages, after the first one, are searched for them.</summary>
    const int FurtherPagesToSearch = 3;

    public async Routine _Load() => server.Player.Friend.Limit = (await server.sk.GetFriendsLimit())["friend_limit"].AsInt;

    /// <summary>Raises the limit of friends to what the player's level and the bought extensions allow.</summary>
    public async Routine _Adjust()
    {
        int limitByLevel = NaData.Instance.ReadUserLevel().friendCount;
        int limit = limitByLevel + await _CountBought();
        if (server.Player.Friend.Limit < limit) await _Set(limit);
        await UiaData._GetPagedAll(_ReceiveExtensions, FurtherPagesToSearch);
    }

    /// <summary>Sets the limit of friends after the player has reached a new level.</summary>
    /// <param name="byLevel">The number of friends that the player's new level allows.</param>
    public async Routine _Grow(int byLevel) => await _Set(await _CountBought() + byLevel);

    /// <summary>Saves the game and sets the limit of friends in one request, so that either both happen or neither.</summary>
    public async Routine _SaveAndSet(int limit) =>
        server.Player.Friend.Limit = (await server._SaveWith(sections => server.sk.SetFriendsLimitAndSave(sections, limit)))["friend_limit"].AsInt;

    /// <summary>Sets on the server how many friends the player can have. If the server refuses the number, nothing changes.</summary>
    public async Routine _Set(int limit)
    {
        var reply = await server.sk.SetFriendsLimitIgnoreLimitError(limit);
        if (!SkUtil.HasErrorDetail(reply)) server.Player.Friend.Limit = reply["friend_limit"].AsInt;
    }

    /// <summary>Returns how many friends the bought extensions add to the limit.</summary>
    public async Routine<int> _CountBought()
    {
        var extensions = await server.sk.GetPaymentProduct(new(SkConst.VIRTUAL_CURRENCY_MAIN, SkConst.EPaymentLabel.FRIEND_EXTENSION), page: 1, EntriesPerPage);
        var product = extensions["products"].FirstOrDefault();
        if (product == null) return 0;
        int boughtRoom = product["bought_quantity"].AsInt * FriendsPerExtension;
        server.Player.Friend.BoughtCount = boughtRoom;
        return boughtRoom;
    }

    async Routine<int> _ReceiveExtensions(int page)
    {
        var reply = await server.sk.GetInventories(page, EntriesPerPage, new PresentCriteria(OnlyUnreceived: true, [SkConst.INV_ID_VC_PURCHASED_ITEM]));
        var extensions = reply["inventories"].Where(present => present["item_value"].AsInt == SkConst.REWARD_TYPE_FRIEND_LIMIT_UP);
        long[] extensionIds = [.. extensions.Select(present => present["id"].AsLong)];
        if (extensionIds.Length > 0) await server._SavePlayerData(extensionIds);
        return reply["next_page"].AsInt;
    }
}
