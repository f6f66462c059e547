namespace Quorlane.Client.Items;

/// <summary>Shows once more what is valuable among the things to be sold.</summary>
public sealed class DialogSellRareConfirm : Component, CommonDialog.ICustomCommonDialog
{
    public sealed record Param(IReadOnlyList<Item> listItems_);

    public ItemGrid Content { get; set; } = null!;

    void CommonDialog.ICustomCommonDialog.OnOpen(CommonDialog.Option opt) => Content.Show(((Param)opt.CustomParam!).listItems_);
}
