using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Lists;
using Quorlane.Client.Ui.Sorting;

namespace Quorlane.Client.Features.Friends;

/// <summary>A screen with a list of other players, which the player can sort and filter. What can be done about them follows from who they are.</summary>
public abstract class PlayerListFrame : FrameBase, ScrollListBehaviour.IScrollListOwner
{
    const string Scroll = "Scroll";

    static readonly Color usualColor = PresentationUtil.ColorFromString("1F526099");

    SortOption sortOpt_ = new();

    public PoolBehaviour FriendListItemPool { get; set; } = null!;
    public ScrollListBehaviour ListController { get; set; } = null!;
    public SortHeader SortHeader { get; set; } = null!;
    /// <summary>What can be done when there is nobody.</summary>
    public Label? EmptyListSubText { get; set; }
    /// <summary>How many there are, and how many there can be.</summary>
    public Label PossessionText { get; set; } = null!;
    public Label MaxText { get; set; } = null!;

    /// <summary>All whom the server has told, whatever the filter leaves out.</summary>
    protected IReadOnlyList<UiaOtherPlayer> Players { get; private set; } = [];

    /// <summary>The list of which the device remembers how it is sorted.</summary>
    protected abstract SortOption.Mode Sorting { get; }

    /// <summary>Fetches them from the server. The player hears of what goes wrong, and then there is nobody.</summary>
    protected abstract Routine<IReadOnlyList<UiaOtherPlayer>> Load();

    protected abstract (FriendRow.Deed? Join, FriendRow.Deed? Leave) DeedsFor(UiaOtherPlayer player);

    /// <summary>Since when somebody is in the list.</summary>
    protected abstract DateTime SinceWhen(UiaOtherPlayer player);
    protected virtual Color ColorOf(UiaOtherPlayer player) => usualColor;
    protected abstract (int Now, int Most) Count();
    /// <summary>What the list says then.</summary>
    protected abstract MESSAGE_MD_COMMON Nobody { get; }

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

    /// <summary>Whoever looks at somebody's character finds the list again where it was.</summary>
    public override void OnSaveState(FrameOption opt) => opt.UriParam[Scroll] = FormattableString.Invariant($"{ListController.ScrollView.NormalizedPosition.Y}");

    public SceneObject CreateItem(ScrollListBehaviour.ScrollItem item)
    {
        var player = (UiaOtherPlayer)item.Data!;
        var row = FriendListItemPool.Create(ListController.ScrollView.Content, true).Get<FriendRow>()!;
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
        ListController.SetItems(OtherPlayerSorting.SortFilterOtherPlayer(Players, sortOpt_, SinceWhen));
        ListController.RedrawAll();
        ListController.WhyEmpty = Words.Of(Players.Count > 0 ? MESSAGE_MD_COMMON.SORT_DIALOG__TEXT_ALL_HIDDEN : Nobody);
        EmptyListSubText?.Object.Active = Players.Count == 0;
        var (now, most) = Count();
        PossessionText.Text = $"{now}";
        MaxText.Text = $"{most}";
        SortHeader.Redraw(sortOpt_);
    }

    /// <summary>Whatever comes of it, the list then shows what the server has. Nothing can be touched before.</summary>
    /// <returns>Whether it is done.</returns>
    protected async Routine<bool> Change(Promise change, Action? whenDone = null)
    {
        var unlock = ScreenLocker.Hold();
        try
        {
            await change.Settled();
            if (change.IsResolved) whenDone?.Invoke();
            Players = await Load();
            Redraw();
        }
        finally { unlock(); }
        return change.IsResolved;
    }
}
