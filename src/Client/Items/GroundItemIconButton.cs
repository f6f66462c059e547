using Quorlane.Client.Hub;

namespace Quorlane.Client.Items;

/// <summary>The item that a button stands for. Whoever holds it sees the detail.</summary>
public sealed class GroundItemIconButton : Component
{
    [NotAuthored] public Item? item_ { get; set; }

    public void OpenDetail()
    {
        if (item_ != null) GroundMain.Instance?.OnOpenItemDetail(item_, [item_]);
    }
}
