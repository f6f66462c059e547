namespace Quorlane.Client.Ui.Sorting;

/// <summary>The bar above a list that shows how it is sorted and filtered. A tap opens the dialog for these settings.</summary>
public sealed class SortHeader : Component, IPointerDown
{
    bool isFilterMeant;

    public Label SortText { get; set; } = null!;
    public Label OrderText { get; set; } = null!;
    public Label FilterText { get; set; } = null!;
    public SceneObject FilterPart { get; set; } = null!;
    public UiEvent OnClick { get; set; } = new();

    /// <summary>Returns the player's settings for this list. While the bar is hidden, he cannot change them, so the defaults apply.</summary>
    public SortOption ReadOption(SortOption.Mode mode) => Object.Active ? SortOption.GetSortOptionByMode(mode) : SortOption.MakeDefault(mode);

    /// <summary>Shows the sort key, the order and the filter. Lists of titles have no filter.</summary>
    public void Redraw(SortOption opt)
    {
        FilterText.Object.Active = !opt.XTitle;
        if (Object.FindPath("Caption/Filter") is { } caption) caption.Active = !opt.XTitle;
        SortText.Text = opt.SortType == SortOption.Type.Item ? opt.GetItemSortKeyName() : opt.GetCaharacterSortKeyName();
        OrderText.Text = opt.GetSortOrderName();
        FilterText.Text = opt.GetFilterEnableMessage();
    }

    public void OnPointerDown(PointerEvent e) => isFilterMeant = e.ObjectUnderFinger == FilterPart;
    public void OnClickButton() => OnClick.Invoke();

    /// <summary>Opens the dialog for sorting and filtering. After a tap on the filter, it begins with the filters.</summary>
    public Promise<SortOption> Ask(SortDialog.Option option) => SortDialog.Open(option with { BeginsWithFilter = isFilterMeant });
}
