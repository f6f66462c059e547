namespace Quorlane.Client.Ui.Sorting;

/// <summary>The strip over a list that tells how it is sorted and filtered. A tap is to open the dialog.</summary>
public sealed class SortHeader : Component
{
    public Label SortText { get; set; } = null!;
    public Label OrderText { get; set; } = null!;
    public Label FilterText { get; set; } = null!;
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

    public void OnClickButton() => OnClick.Invoke();
}
