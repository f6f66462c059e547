namespace Quorlane.Client.Ui.Sorting;

/// <summary>The strip over a list that tells how it is sorted and filtered. A tap is to open the dialog, with what was tapped in front.</summary>
public sealed class SortHeader : Component, IPointerDown
{
    bool isFilterMeant;

    public Label SortText { get; set; } = null!;
    public Label OrderText { get; set; } = null!;
    public Label FilterText { get; set; } = null!;
    public SceneObject FilterPart { get; set; } = null!;
    public UiEvent OnClick { get; set; } = new();

    /// <summary>What the player wants of a list. Where this strip does not show, nobody could see or end what was chosen for another list.</summary>
    public SortOption ReadOption(SortOption.Mode mode) => Object.Active ? SortOption.GetSortOptionByMode(mode) : SortOption.MakeDefault(mode);

    /// <summary>Titles cannot be filtered.</summary>
    public void Redraw(SortOption opt)
    {
        FilterText.Object.Active = !opt.XTitle;
        if (Object.FindPath("Caption/Filter") is { } caption) caption.Active = !opt.XTitle;
        SortText.Text = opt.SortType == SortOption.Type.Item ? opt.GetItemSortKeyName() : opt.GetCaharacterSortKeyName();
        OrderText.Text = opt.GetSortOrderName();
        FilterText.Text = opt.GetFilterEnableMessage();
    }

    public void OnPointerDown(PointerEvent e) => isFilterMeant = e.Over == FilterPart;
    public void OnClickButton() => OnClick.Invoke();

    /// <summary>Opens the dialog for whoever owns the list.</summary>
    public Promise<SortOption> Ask(SortDialog.Option option) => SortDialog.Open(option with { BeginsWithFilter = isFilterMeant });
}
