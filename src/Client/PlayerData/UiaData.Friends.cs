/*
 * Gives screens one place to reach everything about friends, while four helper objects do the
 * work. Each helper is created when first needed and receives this UiaData. The members below pass
 * their arguments on unchanged and return the helper's result, so checks and error handling belong
 * in the helpers.
 */
using Quorlane.Client.Features.Friends;

namespace Quorlane.Client.PlayerData;

// Friends. Screens call these members, which only forward the calls to the classes in Features/Friends.
public sealed partial class UiaData
{
    /// <summary>
    /// The first read creates the helper and later reads return the same one, so what it remembers
    /// lasts as long as this UiaData.
    /// </summary>
    public FriendOffice FriendOffice => field ??= new(this);
    public FriendConnections FriendConnections => field ??= new(this);
    public FriendRoom FriendRoom => field ??= new(this);
    public FriendDungeons FriendDungeons => field ??= new(this);

    /// <summary>
    /// The names differ between the two sides: "Sent" here is Invited or Asked in FriendOffice, and
    /// "Received" is Inviters or Asking.
    /// </summary>
    public UiaCacheOtherPlayerList CacheFriend => FriendOffice.Friends;
    public UiaCacheOtherPlayerList CacheFriendSent => FriendOffice.Invited;
    public UiaCacheOtherPlayerList CacheFriendReceived => FriendOffice.Inviters;
    public Promise GetFriend(int page, int ipp) => FriendOffice.LoadFriends(page, ipp);
    public Promise GetFriendSent(int page, int ipp) => FriendOffice.LoadAsked(page, ipp);
    public Promise GetFriendReceived(int page, int ipp) => FriendOffice.LoadAsking(page, ipp);
    public Promise GetFriendAll() => FriendOffice.LoadAllFriends();
    public Promise GetFriendSentAll() => FriendOffice.LoadAllAsked();
    public Promise GetFriendReceivedAll() => FriendOffice.LoadAllAsking();
    public Promise SendFriendRequest(int targetId) => FriendOffice.Ask(targetId);
    public Promise DeleteFriendRequest(int id) => FriendOffice.Withdraw(id);
    public Promise AcceptFriendRequest(int id) => FriendOffice.Accept(id);
    public Promise RefuseFriendRequest(int id) => FriendOffice.Refuse(id);
    public Promise DeleteFriend(int id) => FriendOffice.Drop(id);
    /// <summary>
    /// This Lock belongs to FriendOffice and takes the favorite value; it is not the Lock of this
    /// class that DeleteLocalCache calls. The resulting player can be null.
    /// </summary>
    public Promise<UiaOtherPlayer?> SetFriendFavorite(int targetId, int favorite) => FriendOffice.Lock(targetId, favorite);
    public Promise CheckFriendInfoForFriendTop() => FriendOffice.Count();
    public Routine _CheckFriendInfo() => FriendOffice._Meet();
    public Routine<List<UiaOtherPlayer>> _CheckFriendConnection(List<UiaOtherPlayer> otherPlayers) => FriendConnections._Mark(otherPlayers);
    public Routine _UpdateCacheFriendAll() => FriendConnections._Load();
    /// <summary>
    /// Despite its name it yields no answer: awaiting it only tells the caller that the count has
    /// finished.
    /// </summary>
    public Routine _HasNewFriendConnectionReceived() => FriendOffice._CountAsking();
    public Routine _CheckFriendLimit() => FriendRoom._Load();
    public Routine _AdjustFriendLimit() => FriendRoom._Adjust();
    public Routine<int> _GetFriendExtensionCount() => FriendRoom._CountBought();
    public Routine _SetFriendsLimitIgnoreLimitError(int newFriendCount) => FriendRoom._Set(newFriendCount);
    public Routine _SavePlayerDataAndSetFriendLimit(int limit) => FriendRoom._SaveAndSet(limit);

    public bool IsFriendDungeonOpen => FriendDungeons.IsOpen;
    public UiaCacheFriendDungeonDiscover? CacheFriendDungeonDiscover => FriendDungeons.LastFind;
    /// <summary>
    /// Can return null, so check the result before passing it to _FriendDungeonShare, which needs a
    /// find.
    /// </summary>
    public UiaCacheFriendDungeonDiscover? TryFriendDungeonDiscover(Const.DungeonResultCode resultCode) => FriendDungeons.TryToFind(resultCode);
    public Routine _FriendDungeonShare(UiaCacheFriendDungeonDiscover find) => FriendDungeons._Share(find);
    /// <summary>
    /// Runs at once and returns a number, unlike the neighbouring calls that must be awaited.
    /// </summary>
    public int _CheckFriendDungeonForHome() => FriendDungeons.ForgetGone();
}
