namespace Quorlane.Client.Items;

/// <summary>Shows once more what is valuable among the things to be sold.</summary>
public sealed class DialogSellRareConfirm : DialogContent<DialogSellRareConfirm.Param>
{
    public sealed record Param(IReadOnlyList<Item> listItems_);

    public ItemGrid Content { get; set; } = null!;

    protected override void Fill(Param param) => Content.Show(param.listItems_);
}
