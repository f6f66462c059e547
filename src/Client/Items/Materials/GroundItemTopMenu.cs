/*
 * Handles the entries of this menu by passing each one to GroundMain, either through a method of
 * its current instance or by naming a frame path directly.
 */
using Quorlane.Client.Hub;

namespace Quorlane.Client.Items;

/// <summary>The menu that leads to all screens about items and materials, and to the workshop.</summary>
public sealed class GroundItemTopMenu : FrameBase
{
    /// <summary>
    /// Looked up again on each use, so no old instance is kept; the handlers that use it need an
    /// existing GroundMain.
    /// </summary>
    static GroundMain Hub => GroundMain.Instance!;

    protected override bool TakesLinks => true;

    public override void OnStartFrame(FrameOption opt) => opt.Caption = new XString.ID(MESSAGE_MD_COMMON.GAME_MENU_ITEM_TOP).Get();

    public void OnOpenItemList() => Hub.OnOpenItemList();
    public void OnOpenItemBagList() => Hub.OnOpenItemBagList();
    public void OnOpenItemSell() => Hub.OnOpenItemSell();
    /// <summary>
    /// Static call, so unlike OnOpenSozaiWindow it does not go through Hub.
    /// </summary>
    public void OnOpenSozaiItemWindow() => GroundMain.SetFrame("menu/SozaiWindowBase");
    public void OnOpenSozaiWindow() => Hub.OnOpenSozaiWindow();
    public void OnOpenHomeItems() => GroundMain.SetFrame("menu/GroundItemList?mode=homeitem");
    public void OnOpenItemStrMenuTop() => Hub.OnOpenItemStrMenuTop();
    public void OnOpenItemCraftMenuTop() => Hub.OnOpenItemCraftMenuTop();
}
