using Quorlane.Client.Assets;
using Quorlane.Client.Hub;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Client.Ui.Thumbnails;
using Quorlane.Engine;

namespace Quorlane.Client.Items;

/// <summary>Everything about one item. Enhancing and crafting it from here are still to come.</summary>
[Pending]
public class GroundItemDetailCraft : Component, ScreenLocker.IModalEventHandler
{
    const string Template = "menu/ItemDetaiAndlCraft";

    public ItemThumbnail? Icon { get; set; }
    public Label? Title { get; set; }
    public Label? Explanation { get; set; }
    public Label? Values { get; set; }
    public SceneObject? Gear { get; set; }

    /// <summary>Shows the detail over everything else.</summary>
    /// <param name="option">The item, and what else the detail needs.</param>
    /// <param name="multiMode">Offers to make several at once.</param>
    /// <returns>Settles when the detail is closed.</returns>
    public static Promise<ScreenLocker.ModalInfo> Open(FrameOption option, bool multiMode = false)
    {
        if (ResourceCache.LoadSync<SceneObject>(Template)?.Copy() is not { } copy || copy.Get<GroundItemDetailCraft>() is not { } detail)
            return Promise.Rejected<ScreenLocker.ModalInfo>(new InvalidDataException($"There is no layout \"{Template}\"."));
        detail.OnStartFrame(option);
        detail.SetMultiMode(multiMode);
        detail.Run(detail.OnLoadFrame(option));
        return ScreenLocker.Modal(copy);
    }

    public virtual void OnStartFrame(FrameOption option)
    {
        var item = ((Item)option.Param[0]!).Copy();
        Icon!.Item = item;
        Title!.Text = item.Name;
        Explanation!.Text = item.Desc;
        Gear!.Active = item.IsEquipmentItem;
        Values!.Text = $"{item.PhysicsAttack}\n{item.SkillAttack}\n{item.Defence}\n{item.SkillDefence}";
    }

    public virtual async Routine OnLoadFrame(FrameOption option) => await Wait.NextFrame;

    public void SetMultiMode(bool isMulti) { }

    public void OnButtonBack() => ScreenLocker.Unmodal();

    void ScreenLocker.IModalEventHandler.OnModalOpen() { }
    void ScreenLocker.IModalEventHandler.OnModalClose() => Object.Destroy();
    void ScreenLocker.IModalEventHandler.OnModalBackKeyPushed() => OnButtonBack();
}
