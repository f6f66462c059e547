using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Lists;
using Quorlane.Client.Ui.Sorting;

namespace Quorlane.Client.Features.Friends;

/// <summary>The base of the screens that list other players, which the player can sort and filter.</summary>
public abstract class PlayerListFrame : FrameBase, ScrollListBehaviour.IScrollListOwner
{
    const string Scroll = "Scroll";

    static readonly Color usualColor = PresentationUtil.ColorFromString("1F526099");

    SortOption sortOpt_ = new();

    public PoolBehaviour FriendListItemPool { get; set; } = null!;
    public ScrollListBehaviour ListController { get; set; } = null!;
    public SortHeader SortHeader { get; set; } = null!;
    /// <summary>A hint that is shown below an empty list; null if the screen has none.</summary>
    public Label? EmptyListSubText { get; set; }
    // The number of players in the list, and the largest number that is possible.
    public Label PossessionText { get; set; } = null!;
    public Label MaxText { get; set; } = null!;

    /// <summary>All players that the server has sent, also those that the filter hides.</summary>
    protected IReadOnlyList<UiaOtherPlayer> Players { get; private set; } = [];

    /// <summary>The kind of this list. For each kind, the device saves how the player has sorted it.</summary>
    protected abstract SortOption.Mode Sorting { get; }

    /// <summary>Loads the players from the server. If this fails, the player is told why.</summary>
    protected abstract Routine<IReadOnlyList<UiaOtherPlayer>> Load();

    protected abstract (FriendRow.Deed? Join, FriendRow.Deed? Leave) DeedsFor(UiaOtherPlayer player);

    /// <summary>Returns the date since which a player has been in the list.</summary>
    protected abstract DateTime DateAddedOf(UiaOtherPlayer player);
    protected virtual Color ColorOf(UiaOtherPlayer player) => usualColor;
    protected abstract (int Now, int Most) Count();
    /// <summary>The text that an empty list shows.</summary>
    protected abstract MESSAGE_MD_COMMON TextWhenEmpty { get; }

    public override void OnStartFrame(FrameOption opt)
    {
        opt.Particle = FrameParticleType.Ash;
        sortOpt_ = SortHeader.ReadOption(Sorting);
        Players = [];
        Redraw();
    }

    public override async Routine OnLoadFrame(FrameOption opt)
    {
        Players = await Load();
        Redraw();
        ListController.ScrollView.NormalizedPosition = new(0, opt.GetFloatParam(Scroll, 1));
    }

    /// <summary>Saves how far the list is scrolled, so that it is the same when the player comes back from the details of a character.</summary>
    public override void OnSaveState(FrameOption opt) => opt.UriParam[Scroll] = FormattableString.Invariant($"{ListController.ScrollView.NormalizedPosition.Y}");

    public SceneObject CreateItem(ScrollListBehaviour.ScrollItem item)
    {
        var player = (UiaOtherPlayer)item.Data!;
        var row = FriendListItemPool.Create(ListController.ScrollView.Content, active: true).Get<FriendRow>()!;
        var (join, leave) = DeedsFor(player);
        row.Show(player, ColorOf(player), join, leave, ListController.ItemHeight);
        return row.Object;
    }

    public void DeleteItem(ScrollListBehaviour.ScrollItem item) => FriendListItemPool.Release(item.Obj!);

    public void OnFilterButtonClick() => SortHeader.Ask(new(Sorting)).Done(choice =>
    {
        if (!choice.Ok) return;
        sortOpt_ = choice;
        Redraw();
    });

    public void Redraw()
    {
        ListController.SetItems(OtherPlayerSorting.SortFilterOtherPlayer(Players, sortOpt_, DateAddedOf));
        ListController.RedrawAll();
        ListController.WhyEmpty = Words.Of(Players.Count > 0 ? MESSAGE_MD_COMMON.SORT_DIALOG__TEXT_ALL_HIDDEN : TextWhenEmpty);
        EmptyListSubText?.Object.Active = Players.Count == 0;
        var (count, limit) = Count();
        PossessionText.Text = $"{count}";
        MaxText.Text = $"{limit}";
        SortHeader.Redraw(sortOpt_);
    }

    /// <summary>Waits for a change on the server, and loads the list again, even if the change has failed.</summary>
    /// <returns>Whether the change was successful.</returns>
    protected async Routine<bool> ReloadAfter(Promise change, Action? onSuccess = null)
    {
        var unlock = ScreenLocker.Hold();
        try
        {
            await change.Settled();
            if (change.IsResolved) onSuccess?.Invoke();
            Players = await Load();
            Redraw();
        }
        finally { unlock(); }
        return change.IsResolved;
    }
}
