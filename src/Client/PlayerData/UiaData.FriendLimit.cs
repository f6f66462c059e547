using Quorlane.Client.Backend;
using Quorlane.Client.Native;

namespace Quorlane.Client.PlayerData;

// Room for friends. The server keeps it; it grows with the player's level, and with what the player buys.
public sealed partial class UiaData
{
    public const int FriendsOfExtension = 10;
    const int GoodsOfPage = 30;
    /// <summary>After so many pages the rest waits for the next start.</summary>
    const int PagesOfExtensions = 3;

    async Routine _CheckFriendLimit() => Player.Friend.Limit = (await sk.GetFriendsLimit())["friend_limit"].AsInt;

    /// <summary>A limit that the server does not allow changes nothing.</summary>
    async Routine _SetFriendsLimitIgnoreLimitError(int newFriendCount)
    {
        var reply = await sk.SetFriendsLimitIgnoreLimitError(newFriendCount);
        if (!SkUtil.HasErrorDetail(reply)) Player.Friend.Limit = reply["friend_limit"].AsInt;
    }

    /// <summary>Gives the player all the room that the level and the extensions bring, and receives extensions that wait in the present box.</summary>
    async Routine _AdjustFriendLimit()
    {
        int deserved = NaData.Instance.ReadUserLevel().friendCount + await _GetFriendExtensionCount();
        if (Player.Friend.Limit < deserved) await _SetFriendsLimitIgnoreLimitError(deserved);
        await _GetPagedAll(_FriendLimitInventoryReceive_Func(GoodsOfPage), PagesOfExtensions);
    }

    /// <summary>For how many friends the player has bought room.</summary>
    async Routine<int> _GetFriendExtensionCount() =>
        await _GetFriendExtensionProduct() is { } product ? Player.Friend.BoughtCount = product["bought_quantity"].AsInt * FriendsOfExtension : 0;

    async Routine<SkJsonNode?> _GetFriendExtensionProduct() =>
        (await sk.GetPaymentProduct(new(SkConst.VIRTUAL_CURRENCY_MAIN, SkConst.EPaymentLabel.FRIEND_EXTENSION), 1, GoodsOfPage))["products"].FirstOrDefault();

    Func<int, Routine<int>> _FriendLimitInventoryReceive_Func(int ipp) => async page =>
    {
        var reply = await sk.GetInventories(page, ipp, new PresentCriteria(OnlyUnreceived: true, [SkConst.INV_ID_VC_PURCHASED_ITEM]));
        long[] extensions = [.. reply["inventories"].Where(good => good["item_value"].AsInt == SkConst.REWARD_TYPE_FRIEND_LIMIT_UP).Select(good => good["id"].AsLong)];
        if (extensions.Length > 0) await _SavePlayerData(extensions);
        return reply["next_page"].AsInt;
    };

    /// <summary>Both happen, or neither.</summary>
    async Routine _SavePlayerDataAndSetFriendLimit(int limit) =>
        Player.Friend.Limit = (await _SaveWith(sections => sk.SetFriendsLimitAndSave(sections, limit)))["friend_limit"].AsInt;
}
