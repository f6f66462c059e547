using System.Globalization;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Lists;

namespace Quorlane.Client.Features.Books;

/// <summary>The base of the picture books. New entries have a mark until the player opens them.</summary>
public abstract class GroundPictureBook : FrameBase, ScrollListBehaviour.IScrollListOwner
{
    const string Scroll = "scroll";

    int sortMode_;
    bool needSave;

    public PoolBehaviour Pool { get; set; } = null!;
    public ScrollListBehaviour ScrollList { get; set; } = null!;
    public Label SortText { get; set; } = null!;
    /// <summary>The number of characters owned or monsters defeated so far, and the number of all entries.</summary>
    public Label CountText { get; set; } = null!;

    /// <summary>A sort order of the book: its name for the sort button, and the function that returns the sort key of an entry.</summary>
    private protected sealed record Order(MESSAGE_MD_COMMON Name, Func<PictureBookEntry, int> Key);

    private protected abstract IReadOnlyList<Order> Orders { get; }
    private protected abstract MESSAGE_MD_COMMON Caption { get; }
    private protected List<PictureBookEntry> Entries { get; private set; } = [];
    /// <summary>The entries in the list, filtered and sorted.</summary>
    private protected List<PictureBookEntry> Shown { get; private set; } = [];

    string SortModeKey => $"{GetType().Name}.SortMode";

    public override void OnStartFrame(FrameOption opt)
    {
        opt.Caption = new XString.ID(Caption).Get();
        opt.InfoButtonEntry = "LIST_PLAYER_INFO";
        opt.Particle = FrameParticleType.Fire;
        sortMode_ = KeyValueStore.Shared.GetInt(SortModeKey);
        Entries = ReadEntries();
        // The states after "Encount" stand for beaten monsters and for characters that the player has had.
        int ownedOrDefeated = Entries.Count(entry => entry.State > GroundPictureBookMonsterDetail.Mode.Encount);
        CountText.Text = $"{ownedOrDefeated} / {Entries.Count}";
        Redraw();
        ScrollList.ScrollView.NormalizedPosition = new(0, 1);
    }

    public override void OnSaveState(FrameOption opt) => opt.UriParam[Scroll] = ScrollList.ScrollView.Content.Rect!.AnchoredPosition.Y.ToString(CultureInfo.InvariantCulture);

    public override void OnChangeState(FrameOption opt)
    {
        // Create the rows before scrolling to the saved position. Without them, the content does not have its full height yet.
        ScrollList.Update();
        var content = ScrollList.ScrollView.Content.Rect!;
        content.AnchoredPosition = content.AnchoredPosition with { Y = opt.GetFloatParam(Scroll, content.AnchoredPosition.Y) };
    }

    public override async Routine OnFinishFrame()
    {
        ScrollList.clearAllItems();
        if (!needSave) return;
        needSave = false;
        await UiaData.Instance.SaveGameDataJSONtoServer().Settled();
    }

    public void OnClickSortButton()
    {
        sortMode_ = (sortMode_ + 1) % Orders.Count;
        KeyValueStore.Shared.Set(SortModeKey, sortMode_);
        Redraw();
    }

    public abstract SceneObject CreateItem(ScrollListBehaviour.ScrollItem item);
    public void DeleteItem(ScrollListBehaviour.ScrollItem item) => Pool.Release(item.Obj!);

    private protected abstract List<PictureBookEntry> ReadEntries();
    private protected virtual bool IsListed(PictureBookEntry entry) => true;
    private protected abstract void ClearNew(dg.creature.Index creature);

    private protected void Redraw()
    {
        // Use the first sort order if the saved index is out of range. Another version of the game may have saved it.
        var order = Orders.ElementAtOrDefault(sortMode_) ?? Orders[0];
        Shown = [.. Entries.Where(IsListed).OrderBy(order.Key)];
        ScrollList.SetItems(Shown);
        ScrollList.ResetScrollBar(false);
        SortText.Text = Words.Of(order.Name);
    }

    private protected void MarkAsSeen(PictureBookEntry entry)
    {
        if (!entry.IsNew) return;
        ClearNew(entry.Creature.CreatureIndex);
        entry.MarkAsSeen();
        needSave = true;
        ScrollList.Items[Shown.IndexOf(entry)].Obj?.Part("New").Active = false;
    }
}
