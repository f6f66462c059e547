using Quorlane.Client.Hub;

namespace Quorlane.Client.Items;

/// <summary>Opens the detail window of the item that a button shows, after a long tap on the button.</summary>
public sealed class GroundItemIconButton : Component
{
    [NotAuthored] public Item? item_ { get; set; }

    public void OpenDetail()
    {
        if (item_ != null) GroundMain.Instance?.OnOpenItemDetail(item_, [item_]);
    }
}
