using Quorlane.Client.Ui.Thumbnails;

namespace Quorlane.Client.Items;

/// <summary>The part of a dialog that shows how many pieces of an item the player has before and after he uses one.</summary>
public sealed class CommonDialogHomeItem : DialogContent<CommonDialogHomeItem.Param>
{
    public sealed class Param
    {
        public string effectText { get; init; } = "";
        public string beforeItemText { get; init; } = "";
        public string afterItemText { get; init; } = "";
        public required Item item { get; init; }
    }

    public Label effectText { get; set; } = null!;
    public Label beforeItemNum { get; set; } = null!;
    public Label afterItemNum { get; set; } = null!;
    public ItemThumbnail itemThumbNail { get; set; } = null!;

    protected override void Fill(Param param)
    {
        effectText.Text = param.effectText;
        beforeItemNum.Text = param.beforeItemText;
        afterItemNum.Text = param.afterItemText;
        itemThumbNail.Item = param.item;
        itemThumbNail.Object.Active = true;
    }
}
