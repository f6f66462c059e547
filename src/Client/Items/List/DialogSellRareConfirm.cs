namespace Quorlane.Client.Items;

/// <summary>The part of a dialog that shows the valuable ones among the items to sell.</summary>
public sealed class DialogSellRareConfirm : DialogContent<DialogSellRareConfirm.Param>
{
    public sealed record Param(IReadOnlyList<Item> listItems_);

    public ItemGrid Content { get; set; } = null!;

    protected override void Fill(Param param) => Content.Show(param.listItems_);
}
