using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Sorting;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Friends;

/// <summary>Lists the player's friends, or the friend requests that he has received or sent.</summary>
public sealed class GroundFriendList : PlayerListFrame
{
    public enum Mode { List, Allow, Sending }

    const int RequestsShown = 30, Locked = 1, Free = 0;

    static readonly Color lockedColor = new(0.02f, 0.33f, 0.66f, 0.6f);

    Mode mode;

    public SceneObject Counts { get; set; } = null!;
    /// <summary>Explains the two numbers above the received requests: the number of requests, and the limit for friends.</summary>
    public Label FriendLimitText { get; set; } = null!;

    static UiaData Data => UiaData.Instance;

    protected override SortOption.Mode Sorting => SortOption.Mode.CharacterFriendList;
    protected override MESSAGE_MD_COMMON TextWhenEmpty => mode == Mode.Allow ? FRIEND_APPROVAL__TEXT_NO_REQUEST : FRIEND_LIST__TEXT_NO_FRIEND;

    public override void OnStartFrame(FrameOption opt)
    {
        bool isKnown = Enum.TryParse(opt.GetStringParam("Mode", ""), true, out Mode requestedMode) && Enum.IsDefined(requestedMode);
        mode = isKnown ? requestedMode : Mode.List;
        var caption = mode switch { Mode.Allow => FRIEND_APPROVAL__CAPTION, Mode.Sending => FRIEND_APPLICATION__CAPTION, _ => FRIEND_LIST__CAPTION };
        opt.Caption = new XString.ID(caption).Get();
        opt.InfoButtonEntry = "talkhelp_friend";
        EmptyListSubText!.Text = Words.Of(mode == Mode.Allow ? FRIEND_APPROVAL__TEXT_NO_REQUEST_EN : FRIEND_LIST__TEXT_NO_FRIEND_EN);
        Counts.Active = mode != Mode.Sending;
        FriendLimitText.Object.Active = mode == Mode.Allow;
        base.OnStartFrame(opt);
    }

    protected override async Routine<IReadOnlyList<UiaOtherPlayer>> Load()
    {
        var (load, players) = mode switch
        {
            Mode.Allow => (Data.GetFriendReceived(1, RequestsShown), Data.CacheFriendReceived),
            Mode.Sending => (Data.GetFriendSent(1, RequestsShown), Data.CacheFriendSent),
            _ => (Data.GetFriendAll(), Data.CacheFriend),
        };
        await load.Settled();
        return [.. players.Records];
    }

    protected override (int Now, int Most) Count() => (Players.Count, Data.Player.Friend.Limit);
    protected override DateTime DateAddedOf(UiaOtherPlayer player) => player.FriendDate;
    protected override Color ColorOf(UiaOtherPlayer player) => mode == Mode.List && player.IsLocked ? lockedColor : base.ColorOf(player);

    protected override (FriendRow.Deed? Join, FriendRow.Deed? Leave) DeedsFor(UiaOtherPlayer player) => mode switch
    {
        Mode.Allow => (new(FRIEND_APPROVAL__BUTTON_APPROVAL, () => Run(ReloadAfter(Data.AcceptFriendRequest(player.PlayerId)))),
            new(FRIEND_APPROVAL__BUTTON_REFUSE, () => Run(ReloadAfter(Data.RefuseFriendRequest(player.PlayerId))))),
        Mode.Sending => (null, new(FRIEND_APPLICATION__BUTTON_WITHDRAW, () => Run(ReloadAfter(Data.DeleteFriendRequest(player.PlayerId))))),
        // A locked friend only has a button for unlocking him, so that the player does not remove him by mistake.
        _ when player.IsLocked => (new(FRIEND_LIST__BUTTON_UNLOCK, () => Lock(player, Free)), null),
        _ => (new(FRIEND_LIST__BUTTON_LOCK, () => Lock(player, Locked)), new(FRIEND_LIST__BUTTON_RELEASE, () => Run(Release(player)))),
    };

    void Lock(UiaOtherPlayer friend, int favorite) => Run(ReloadAfter(Data.SetFriendFavorite(friend.PlayerId, favorite)));

    async Routine Release(UiaOtherPlayer friend)
    {
        string name = friend.PublicData.Name;
        bool agrees = await CommonDialog.Open(CommonDialog.Option.CONFIRM_YES_NO, Words.Of(FRIEND_LIST__DIALOG_RELEASE_WARNING, ("name", name))) == 0;
        if (!agrees) return;
        if (await ReloadAfter(Data.DeleteFriend(friend.PlayerId)))
            await CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(FRIEND_LIST__DIALOG_RELEASE_COMPLETE, ("name", name)));
    }
}
