using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Sound;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Client.Ui.Thumbnails;
using Quorlane.Engine;

namespace Quorlane.Client.Items;

/// <summary>Everything about one item. Enhancing and crafting it from here are still to come.</summary>
[Pending]
public class GroundItemDetailCraft : Modal
{
    const string Template = "menu/ItemDetaiAndlCraft";

    public ItemThumbnail Icon { get; set; } = null!;
    public Label Title { get; set; } = null!;
    public Label Explanation { get; set; } = null!;
    public Label Values { get; set; } = null!;
    public SceneObject Gear { get; set; } = null!;
    /// <summary>Whether the item is kept from being sold or used up.</summary>
    public Toggle Lock { get; set; } = null!;

    /// <summary>Shows the detail over everything else.</summary>
    /// <param name="option">The item, and what else the detail needs.</param>
    /// <param name="multiMode">Offers to make several at once.</param>
    /// <returns>Settles when the detail is closed.</returns>
    public static Promise<ScreenLocker.ModalInfo> Open(FrameOption option, bool multiMode = false) => Open<GroundItemDetailCraft>(Template, detail =>
    {
        detail.OnStartFrame(option);
        detail.SetMultiMode(multiMode);
        detail.Run(detail.OnLoadFrame(option));
    });

    public virtual void OnStartFrame(FrameOption option)
    {
        var item = ((Item)((object?[])option.Param!)[0]!).Copy();
        Icon.Item = item;
        Title.Text = item.Name;
        Explanation.Text = item.Desc;
        Gear.Active = item.IsEquipmentItem;
        Lock.Object.Parent!.Active = item.XId != 0 && GameData.Instance is { IsItemSellFlag: false, dungeon: null or { IsResultSequance: true } };
        Lock.SetSilently(item.Lock);
        Values.Text = $"{item.PhysicsAttack}\n{item.SkillAttack}\n{item.Defence}\n{item.SkillDefence}";
    }

    public virtual async Routine OnLoadFrame(FrameOption option) => await Wait.NextFrame;

    public void SetMultiMode(bool isMulti) { }

    public void OnLockChange(bool isOn)
    {
        var item = Icon.Item!;
        GameData.Instance.SetItemCheckStatus(item.XId, isOn);
        item.Lock = isOn;
        Icon.Redraw();
        SoundSystem.Instance.PlaySe(isOn ? "SE_SYS_ITEM_LOCK_ON" : "SE_SYS_ITEM_LOCK_OFF");
        UiaData.Instance.SaveGameDataJSONtoServer();
    }

    public void OnButtonBack() => Close();
}
