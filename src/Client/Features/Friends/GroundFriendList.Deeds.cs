using Quorlane.Client.PlayerData;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Friends;

// What the player can do about somebody in the list.
public sealed partial class GroundFriendList
{
    const int Locked = 1, Free = 0;

    (FriendRow.Deed? Join, FriendRow.Deed? Leave) DeedsFor(UiaOtherPlayer friend) => mode switch
    {
        Mode.Allow => (new(FRIEND_APPROVAL__BUTTON_APPROVAL, () => Run(Change(Data.AcceptFriendRequest(friend.PlayerId)))),
            new(FRIEND_APPROVAL__BUTTON_REFUSE, () => Run(Change(Data.RefuseFriendRequest(friend.PlayerId))))),
        Mode.Sending => (null, new(FRIEND_APPLICATION__BUTTON_WITHDRAW, () => Run(Change(Data.DeleteFriendRequest(friend.PlayerId))))),
        // Whoever is locked cannot be released by mistake.
        _ when friend.IsLocked => (new(FRIEND_LIST__BUTTON_UNLOCK, () => Lock(friend, Free)), null),
        _ => (new(FRIEND_LIST__BUTTON_LOCK, () => Lock(friend, Locked)), new(FRIEND_LIST__BUTTON_RELEASE, () => Run(Release(friend)))),
    };

    void Lock(UiaOtherPlayer friend, int favorite) => Data.SetFriendFavorite(friend.PlayerId, favorite).Done(_ => Redraw(), _ => { });

    async Routine Release(UiaOtherPlayer friend)
    {
        if (await CommonDialog.Open(CommonDialog.Option.CONFIRM_YES_NO, Words.Of(FRIEND_LIST__DIALOG_RELEASE_WARNING, ("name", friend.PublicData.Name))) != 0) return;
        if (await Change(Data.DeleteFriend(friend.PlayerId)))
            await CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(FRIEND_LIST__DIALOG_RELEASE_COMPLETE, ("name", friend.PublicData.Name)));
    }

    /// <summary>Whatever has come of it, the list then shows what the server has. Nothing can be touched before.</summary>
    /// <returns>Whether it is done.</returns>
    async Routine<bool> Change(Promise change)
    {
        var unlock = ScreenLocker.Hold();
        try
        {
            await change.Settled();
            await GetFriendList();
            Redraw();
        }
        finally { unlock(); }
        return change.IsResolved;
    }
}
