using Quorlane.Client.Ui.Thumbnails;
using Quorlane.Engine;

namespace Quorlane.Client.Items;

public sealed partial class GroundItemListManager
{
    /// <summary>What a tap on an item does depends on what the list is there for.</summary>
    public void OnItemButtonClick(SceneObject item_obj)
    {
        if (item_obj.Get<ItemThumbnail>()?.Item is not { } item) return;
        switch (viewMode)
        {
            case ViewMode.Equip:
                TryOn(item);
                break;
        }
    }
}
