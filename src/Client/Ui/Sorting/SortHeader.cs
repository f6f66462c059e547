namespace Quorlane.Client.Ui.Sorting;

/// <summary>
/// The bar above a list that shows how the list is sorted and filtered. When the player taps it, the screen opens the dialog for these settings.
/// </summary>
public sealed class SortHeader : Component, IPointerDown
{
    bool isFilterMeant;

    public Label SortText { get; set; } = null!;
    public Label OrderText { get; set; } = null!;
    public Label FilterText { get; set; } = null!;
    public SceneObject FilterPart { get; set; } = null!;
    public UiEvent OnClick { get; set; } = new();

    /// <summary>
    /// Returns the player's settings for this list. If the bar is hidden, returns the default settings, because the player could neither see nor change his
    /// own.
    /// </summary>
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

    /// <summary>
    /// Opens the dialog for sorting and filtering. If the player has tapped the part of the bar that shows the filter, the dialog opens with the filters.
    /// </summary>
    public Promise<SortOption> Ask(SortDialog.Option option) => SortDialog.Open(option with { BeginsWithFilter = isFilterMeant });
}
