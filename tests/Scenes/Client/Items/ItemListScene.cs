/*
 * One long chain of steps takes the item list through its modes, which are chosen by the address
 * that OpenMode builds. Icon and Press work on the list that is current, while Tap reaches the
 * dialogs that lie over it. Most taps go by an icon's position, so they depend on the number of
 * things given at the start and on what earlier steps locked, sold or took apart. Checks read
 * GameData or the core player to confirm what the screen shows.
 */
using Quorlane.Client;
using Quorlane.Client.Characters;
using Quorlane.Client.Features.Dispatch;
using Quorlane.Client.Hub;
using Quorlane.Client.Items;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Client.Ui.Thumbnails;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Data;
using Quorlane.Rules;

namespace Quorlane.TestScenes;

/// <summary>Uses the item list in each of its modes: to look, sort, lock, equip, sell and take apart items, and to pack a bag.</summary>
sealed class ItemListScene : GameScene
{
    const string Buttons = "CommonDialogStairCtrl/Content/Buttons";

    /// <summary>
    /// Noted when the item is tried on and compared after the list has closed, when its icon can no
    /// longer be asked.
    /// </summary>
    uint weapon;

    static GameData Data => GameData.Instance;
    static int Hero => Data.GetPartyWarehouse()[0].GetUniqueId();
    static GroundItemListManager Screen => GroundMain.Instance!.CurrentFrame!.Get<GroundItemListManager>()!;

    public ItemListScene()
    {
        Do("read all news", News.Read);
        // Later steps tap fixed positions, up to the 22nd icon (index 21), so a smaller number
        // could leave them without an icon.
        Do("get more things", () => Riches.GiveItems(160));
        OpenMode("default");
        Look("equipment");
        Do("look at a thing", () => Player.Tap(Icon(0)));
        Asked();
        // The detail window lies outside the list's own object, so its path goes to Tap and not to
        // Press.
        Tap("ItemDetaiAndlCraft/Pane/Content/Lock/Switch");
        Wait(0.3f);
        Look("locked");
        Tap("ItemDetaiAndlCraft/Switch/Right");
        Wait(0.3f);
        Look("the next one");
        Do("close it", Player.PressBack);
        Wait(0.5f);
        // The first item was locked before the window moved on to the second, so just the first
        // may carry the lock.
        Check("the list knows", () => Icon(0).Get<ItemThumbnail>()!.Item!.Lock && !Icon(1).Get<ItemThumbnail>()!.Item!.Lock);
        Press("Card/Sort");
        Asked();
        Look("another order");
        Do("close it", Player.PressBack);
        Wait(0.5f);
        Press("Tabs/CommonTab/Strip/Tab2/Disable");
        Wait(0.3f);
        Look("consumables");
        Press("ListFooter/Sell");
        Wait(0.3f);
        Do("choose from a stack", () => Player.Tap(Icon(0)));
        Asked();
        Tap("DialogConsumableItemQuantity/Card/Less");
        Wait(0.3f);
        Look("how many");
        Tap("DialogConsumableItemQuantity/Card/OkButton");
        Wait(0.3f);
        Do("choose from the lowest stack", () => Player.Tap(Icon(21)));
        Asked();
        Look("how many of the lowest");
        Do("leave it", Player.PressBack);
        Wait(0.3f);
        Press("Card/Names");
        Look("how many, with names");
        Press("Tabs/CommonTab/Strip/Tab1/Disable");
        Wait(0.3f);
        // Icons 3 to 6 are chosen for sale, and then icon 0, which was locked above. That last tap
        // must bring up the reason for refusing it.
        Do("choose equipment", async () => { for (int i = 3; i < 7; i++) await Player.Tap(Icon(i)); await Player.Tap(Icon(0)); });
        Until("it says why one must stay", () => Scenes.FindComponent<CommonDialog>() != null && !ScreenLocker.IsLocked);
        Wait(0.5f);
        Look("what must stay");
        Tap("CommonDialogStairCtrl/Content/OkButton");
        Wait(0.5f);
        Look("chosen, with names");
        Press("Card/Names");
        Look("chosen");
        Press("SellFooter/Buttons/Decide");
        Asked();
        Look("sell these?");
        Tap($"{Buttons}/YesButton");
        // Both questions have their YesButton at the same path. Waiting for the type of the second
        // dialog keeps the next tap from hitting the first one.
        Until("it asks again", () => Scenes.FindComponent<DialogSellRareConfirm>() != null && !ScreenLocker.IsLocked);
        Wait(0.5f);
        Look("really?");
        Tap($"{Buttons}/YesButton");
        Until("they are sold", () => ScreenLocker.IsOpenCommonDialog && !ScreenLocker.IsLocked);
        Wait(0.5f);
        Look("sold");
        Do("close it", Player.PressBack);
        Wait(0.5f);
        OpenMode("disassemble");
        Do("choose some", async () => { for (int i = 5; i < 9; i++) await Player.Tap(Icon(i)); });
        Press("DisassembleFooter/Buttons/Decide");
        Asked();
        Look("take these apart?");
        Tap("DialogDisassembleConfirm/Card/Buttons/YesButton");
        Until("it is done", () => Scenes.FindComponent<DialogDisassembleResult>() != null && !ScreenLocker.IsLocked);
        Wait(0.5f);
        Look("taken apart");
        Do("close it", Player.PressBack);
        Wait(0.5f);
        OpenMode("bag");
        Look("a bag");
        // The bag is cleared first, so that it holds just the five things tapped next.
        Press("BagFooter/Clear");
        Do("pack it", async () => { for (int i = 0; i < 5; i++) await Player.Tap(Icon(i)); });
        Look("packed");
        Press("BagFooter/AILockMode");
        // The switch acts on things already in the bag, so the tap goes to the bag panel's second
        // thumbnail and not to the list.
        Do("keep one from companions", () => Player.Tap(Screen.BagPanel.mybagItemThumbnails[1].Object));
        Wait(0.3f);
        Look("for the player alone");
        Press("BagFooter/Decide");
        Wait(0.5f);
        // Bags are counted from 0, so this goes from bag 0 to bag 1, whose name and contents are
        // checked below.
        Press("BagPanel/Head/Right");
        Wait(0.5f);
        Look("the next bag");
        Press("BagPanel/Head/Edit");
        Until("it asks for a name", () => Scenes.FindComponent<CommonDialogNameInput>() != null && !ScreenLocker.IsLocked);
        Wait(0.5f);
        Do("write one", () => Scenes.FindComponent<CommonDialogNameInput>()!.Field.Text = "星めぐり");
        Do("agree", () => Player.Tap(Scenes.FindComponent<CommonDialogNameInput>()!.YesButton));
        Until("it is kept", () => !ScreenLocker.IsLockedOrModal);
        // The name must have reached both the label and the stored names, since the label alone
        // would not show that it was kept.
        Until("the bag has its name", () => Screen.BagPanel.textItemBagName.Text == "星めぐり" && Data.presetBagName[1] == "星めぐり");
        Do("pack it", () => Player.Tap(Icon(0)));
        // Going back with a change that was not confirmed must bring up a question. Answering yes
        // keeps the one item, so bag 1 has a count of 1.
        Do("go back", Player.PressBack);
        Asked();
        Look("keep what is packed?");
        Tap($"{Buttons}/YesButton");
        Until("it is packed", () => Data.GetItemBagSet(1)!.Count == 1 && !ScreenLocker.IsLockedOrModal);
        Do("go to the parties", () => GroundMain.SetFrame("menu/CharcterPartyEdit"));
        Arrive("CharcterPartyEdit");
        // Slot 0 is the weapon, and the check after the choice reads the same slot of the same
        // person.
        Do("choose a weapon for somebody", () => Scenes.FindComponent<GroundCharcterPartyEdit>()!.OpenItemSelectWindow(0, Hero));
        Arrive("GroundItemList");
        Do("try something on", () =>
        {
            // The id is read before the tap, while the icon still shows this item.
            weapon = Icon(3).Get<ItemThumbnail>()!.Item!.XId;
            return Player.Tap(Icon(3));
        });
        Look("what somebody could wear");
        Press("EquipFooter/DecideButton");
        Arrive("CharcterPartyEdit");
        Check("it is worn", () => Data.GetItemEquipArray(Hero)[0].xid == weapon);
        Look("back with a weapon");
        Do("fall ill", () =>
        {
            EntryPoints.Core.Player.Receive(new(RewardSort.Item, "DISCHARGE_ALL", 2));
            // The greatest possible time, so that the stay cannot end by itself during the scene.
            // The party warehouse is updated afterwards to bring the change to the client.
            EntryPoints.Core.Player.Characters.First().HospitalUntil = int.MaxValue;
            Data.UpdatePartyWarehouse(false);
        });
        OpenMode("homeitem");
        Do("use what brings everybody home", () =>
            Player.Tap(Screen.List.Items.First(icon => (int)icon.Obj!.Get<ItemThumbnail>()!.Item!.Id == Const.ItemIndex.DISCHARGE_ALL).Obj!));
        Asked();
        Look("home from hospital?");
        Tap($"{Buttons}/YesButton");
        // The dialog alone would not prove the effect, so the wait also asks that the core
        // player's time in hospital is back to 0.
        Until("it is done", () => EntryPoints.Core.Player.Characters.First().HospitalUntil == 0 && ScreenLocker.IsOpenCommonDialog && !ScreenLocker.IsLocked);
        Wait(0.5f);
        Look("home from hospital");
        Do("close it", Player.PressBack);
        Wait(0.5f);
        foreach (string mode in (string[])["homeitem", "homeitem&tab=xtitle", "recipe&type=expendables", "recipe&type=armor", "craft_strengthening", "craft_limitbreak"])
        {
            OpenMode(mode);
            // The signs of the address are replaced to give a plain name: "homeitem&tab=xtitle"
            // becomes "homeitem tab xtitle".
            Look(mode.Replace('&', ' ').Replace('=', ' '));
        }
        // The loop ended in craft_limitbreak, so this icon is the item to improve. The same list
        // then offers crystals, and the pause lets it change before icon 0 is tapped again.
        Do("choose a base", () => Player.Tap(Icon(0)));
        Wait(1.5f);
        Do("choose a crystal", () => Player.Tap(Icon(0)));
        Look("a crystal for it");
        Do("send the party on an errand", () =>
        {
            EntryPoints.Core.Player.Progress.RecordOf("D11001").Clears = 1;
            GroundDispatchUtil.EnterDungeon((dg.dungeon.Index)MasterTables.Shared.Key<dg.dungeon.Index>("D11001"), (world.area.Index)MasterTables.Shared.Key<world.area.Index>("SCHOOL"), 0);
        });
        OpenMode("craft_strengthening");
        Look("gear that is away");
        // An icon with a Reason stands for something that cannot be used now. Tapping it must open
        // a dialog that explains this.
        Do("choose some of it", () => Player.Tap(Screen.List.Items.First(icon => icon.Obj?.Get<ItemThumbnail>()?.Reason != null).Obj!));
        Asked();
        Look("why it must wait");
    }

    /// <summary>
    /// The position counts in the current tab, order and filter, and is looked up anew on each
    /// call. The same index can mean another item after a sale or a change of tab.
    /// </summary>
    static SceneObject Icon(int index) => Screen.List.Items[index].Obj!;

    /// <summary>Taps an object in the open list. Another list, which is closed but kept for later, may have objects of the same names.</summary>
    void Press(string path) => Do($"tap {path}", () => Player.Tap(Screen.Object.FindPath(path)!));

    /// <summary>
    /// The mode goes into the address unchanged, so it may bring further parameters with it, as in
    /// "recipe&amp;type=armor".
    /// </summary>
    void OpenMode(string mode)
    {
        // Wait for the new screen, because the old one may be a list of the same name.
        Do($"open {mode}", async () => await GroundMain.SetFrameAndWait($"menu/GroundItemList?mode={mode}"));
        Arrive("GroundItemList");
    }

    /// <summary>
    /// Waits until some modal is open and its opening is over. It does not tell which one, so where
    /// one dialog follows another the steps wait for a type instead.
    /// </summary>
    void Asked()
    {
        Until("it asks", () => ScreenLocker.IsModaled && !ScreenLocker.IsLocked);
        Wait(0.5f);
    }
}
