using Quorlane.Client.Characters.Widgets;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Lists;
using Quorlane.Client.Ui.Sorting;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Friends;

/// <summary>The player's friends, those who would like to be one, or those whom the player has asked.</summary>
public sealed partial class GroundFriendList : FrameBase, ScrollListBehaviour.IScrollListOwner
{
    public enum Mode { List, Allow, Sending }

    const int RequestsShown = 30;

    static readonly Color usualColor = PresentationUtil.ColorFromString("1F526099"), lockedColor = new(0.02f, 0.33f, 0.66f, 0.6f);

    Mode mode;
    List<UiaOtherPlayer> friends_ = [];
    SortOption sortOpt_ = new();

    public PoolBehaviour FriendListItemPool { get; set; } = null!;
    public ScrollListBehaviour ListController { get; set; } = null!;
    public SortHeader SortHeader { get; set; } = null!;
    /// <summary>How many there are, and for how many friends there is room.</summary>
    public SceneObject Counts { get; set; } = null!;
    public Label PossessionText { get; set; } = null!;
    public Label MaxText { get; set; } = null!;
    /// <summary>Explains the second number where the first one does not count friends.</summary>
    public Label FriendLimitText { get; set; } = null!;
    public Label EmptyListText { get; set; } = null!;
    public Label EmptyListSubText { get; set; } = null!;

    static UiaData Data => UiaData.Instance;

    public override void OnStartFrame(FrameOption opt)
    {
        mode = Enum.TryParse(opt.GetStringParam("Mode", ""), true, out Mode wanted) && Enum.IsDefined(wanted) ? wanted : Mode.List;
        opt.Caption = new XString.ID(mode switch { Mode.Allow => FRIEND_APPROVAL__CAPTION, Mode.Sending => FRIEND_APPLICATION__CAPTION, _ => FRIEND_LIST__CAPTION }).Get();
        (opt.InfoButtonEntry, opt.Particle) = ("talkhelp_friend", FrameParticleType.Ash);
        EmptyListText.Text = Words.Of(mode == Mode.Allow ? FRIEND_APPROVAL__TEXT_NO_REQUEST : FRIEND_LIST__TEXT_NO_FRIEND);
        EmptyListSubText.Text = Words.Of(mode == Mode.Allow ? FRIEND_APPROVAL__TEXT_NO_REQUEST_EN : FRIEND_LIST__TEXT_NO_FRIEND_EN);
        sortOpt_ = SortOption.GetSortOptionByMode(SortOption.Mode.CharacterFriendList);
        friends_ = [];
        Redraw();
        if (!opt.IsBack) ListController.ScrollView.NormalizedPosition = new(0, 1);
    }

    public override async Routine OnLoadFrame(FrameOption opt)
    {
        await GetFriendList();
        Redraw();
    }

    public SceneObject CreateItem(ScrollListBehaviour.ScrollItem item)
    {
        var friend = (UiaOtherPlayer)item.Data!;
        var row = FriendListItemPool.Create(ListController.ScrollView.Content, true).Get<FriendRow>()!;
        var (join, leave) = DeedsFor(friend);
        row.Show(friend, mode == Mode.List && friend.IsLocked ? lockedColor : usualColor, join, leave);
        return row.Object;
    }

    public void DeleteItem(ScrollListBehaviour.ScrollItem item) => FriendListItemPool.Release(item.Obj!);

    public void OnFilterButtonClick() => SortDialog.Open(new(SortOption.Mode.CharacterFriendList)).Done(choice =>
    {
        if (!choice.Ok) return;
        sortOpt_ = choice;
        Redraw();
    });

    /// <summary>The player hears of what goes wrong, and the list is empty then.</summary>
    async Routine GetFriendList()
    {
        var (load, players) = mode switch
        {
            Mode.Allow => (Data.GetFriendReceived(1, RequestsShown), Data.CacheFriendReceived),
            Mode.Sending => (Data.GetFriendSent(1, RequestsShown), Data.CacheFriendSent),
            _ => (Data.GetFriendAll(), Data.CacheFriend),
        };
        await load.Settled();
        friends_ = [.. players.Records];
    }

    public void Redraw()
    {
        ListController.SetItems(OtherPlayerSorting.SortFilterOtherPlayer(friends_, sortOpt_, friend => friend.FriendDate));
        ListController.RedrawAll();
        (Counts.Active, FriendLimitText.Object.Active) = (mode != Mode.Sending, mode == Mode.Allow);
        (PossessionText.Text, MaxText.Text) = ($"{friends_.Count}", $"{Data.Player.Friend.Limit}");
        SortHeader.Redraw(sortOpt_);
    }
}
