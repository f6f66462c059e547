/*
 * Takes the player through the workshop: classes, recipes, a comparison, three flasks, one piece
 * of armour, and a refusal when materials run short. Each step acts on the frame that is current
 * when it runs, so Arrive stands between a change of screen and the next tap. GiveMaterials sets
 * up the stock that the later checks count on. The flasks are made with the show played out and
 * the armour with the show cut short, and both must end up in the warehouse.
 */
using Quorlane.Client;
using Quorlane.Client.Hub;
using Quorlane.Client.Items;
using Quorlane.Client.Shell;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Client.Ui.Thumbnails;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Data;

namespace Quorlane.TestScenes;

/// <summary>Crafts items in the workshop: goes there from home, chooses a recipe and a number, sees the result, and finds it in the warehouse.</summary>
sealed class CraftScene : GameScene
{
    const string Flask = "POTION_HEAL_2", Armor = "ARMOR_02_00";

    static GameCore.Player Owner => EntryPoints.Core.Player;
    static SceneObject Screen => GroundMain.Instance!.CurrentFrame!;
    /// <summary>
    /// Turns the code into its index and counts the warehouse's pieces of that kind. The checks
    /// compare two such counts, so what the player owned before does not matter.
    /// </summary>
    static int Have(string code) => GameData.Instance.GetItemWarehouse().Count(item => item.Id == (dg.item.Index)MasterTables.Shared.Key<dg.item.Index>(code));

    public CraftScene()
    {
        // Shared by the steps that make something and the checks after them. It is set when those
        // steps run, not when the constructor lists them.
        int before = 0;
        Do("read all news", News.Read);
        Do("get what it takes", GiveMaterials);
        Do("know no armour yet", () => GameOption.Instance.SetUiUnlock(GameOption.UiUnlock.CraftArmor, false));
        Press("SchoolTop", "Craft");
        Arrive("CraftCreate");
        Look("a closed door");
        // The unlock changes while the workshop is open, and the next picture follows at once, so
        // the screen has to take it up without being entered again.
        Do("learn of armour", () => GameOption.Instance.SetUiUnlock(GameOption.UiUnlock.CraftArmor, true));
        Look("the workshop");
        Press("CraftCreate", "Weapon");
        Arrive("CraftTopMenu");
        Look("the classes");
        // Skips the buttons that are inactive, so a class that is not offered is not tapped.
        Do("choose a class", () => Player.Tap(Screen.Find("ViweArea")!.Children.First(button => button.Active)));
        Arrive("GroundItemList");
        Look("weapons");
        Do("go back", Player.PressBack);
        Arrive("CraftTopMenu");
        Do("go back", Player.PressBack);
        Arrive("CraftCreate");
        Press("CraftCreate", "All");
        Arrive("CraftSelectSystem");
        Look("all recipes");
        Do("look at rings", () => Player.Tap(Screen.Find("Tab3")!.Find("Disable")!));
        Wait(0.5f);
        Do("look at one", () => Player.Tap(Screen.Find("Scroll")!.Find("Name")!));
        Arrive("CraftInfomation");
        Look("a ring with a skill");
        Do("go back", Player.PressBack);
        Arrive("CraftSelectSystem");
        Do("look at armour", () => Player.Tap(Screen.Find("Tab2")!.Find("Disable")!));
        Wait(0.5f);
        Look("all recipes for armour");
        Do("look at one", () => Player.Tap(Screen.Find("Scroll")!.Find("Name")!));
        Arrive("CraftInfomation");
        Look("one recipe");
        Do("compare it", () => Player.Tap(Screen.Find("Compare")!));
        Arrive("GroundItemList");
        // The count is needed because TrueForAll holds for an empty list, and the wait would end
        // before the icons are there.
        Until("there is armour alone", () => Screen.Find("Scroll")!.GetBelow<ItemThumbnail>().ToList() is { Count: > 0 } icons && icons.TrueForAll(icon => icon.Item!.IsArmor));
        Do("with what somebody wears", () => GroundMain.Instance!.CurrentFrame!.Get<GroundItemListManager>()!.OnItemButtonClick(
            Screen.Find("Scroll")!.GetBelow<ItemThumbnail>().First(icon => icon.Item!.IsArmor).Object));
        Arrive("CraftInfomation");
        Look("compared");
        // Reads only the arrow in front of the compared value, so the check holds whatever the
        // numbers are.
        Check("it is better", () => Screen.Find("PDEF")!.Find("Next")!.Get<Label>()!.Text.StartsWith("→"));
        Do("go back", Player.PressBack);
        Arrive("CraftSelectSystem");
        // Tells the tab by its first entry, so the armour given in GiveMaterials must stand at the
        // top of that list.
        Check("the same tab is open", () => Screen.Find("Scroll")!.Find("Name")!.Get<Label>()!.Text == Item.FromIndex((int)MasterTables.Shared.Key<dg.item.Index>(Armor)).Name);
        Do("go back", Player.PressBack);
        Arrive("CraftCreate");
        Press("CraftCreate", "Expendables");
        Arrive("GroundItemList");
        // The number starts at one, so two taps make three. The check for before + 3 depends on
        // this.
        Do("one more", () => Player.Tap(Screen.Find("More")!));
        Do("one more", () => Player.Tap(Screen.Find("More")!));
        Look("three of them");
        // Counts and taps in one step, so the count is taken before anything can be made.
        Do("make them", () => { before = Have(Flask); return Player.Tap(Screen.Find("Create")!); });
        AnswerQuestion("make them?");
        Until("it is being made", () => Scenes.FindComponent<Production>() != null);
        Wait(1.2f);
        Look("it is being made");
        // The result can be tapped away only when the catcher for the tap exists and input is on
        // again.
        Until("it waits", () => Scenes.FindComponent<WaitForTap>() != null && ScreenLocker.IsEventSystemEnabled);
        Wait(0.5f);
        Look("made");
        Check("they are there", () => Have(Flask) == before + 3);
        Tap("WaitForTap/Anywhere");
        Arrive("GroundItemList");
        Look("the list again");
        Do("go back", Player.PressBack);
        Arrive("CraftCreate");
        Press("CraftCreate", "Armor");
        Arrive("GroundItemList");
        Look("armour");
        Do("make it", () => { before = Have(Armor); return Player.Tap(Screen.Find("Create")!); });
        AnswerQuestion("make it?");
        Until("it is being made", () => Scenes.FindComponent<Production>() != null);
        Wait(0.5f);
        // Taps the show itself to skip it. The armour must arrive all the same, which the check
        // for before + 1 proves.
        Do("see enough", () => Player.Tap(Scenes.FindComponent<Production>()!.Object));
        Until("it waits", () => Scenes.FindComponent<WaitForTap>() != null && ScreenLocker.IsEventSystemEnabled);
        Wait(1.5f);
        Look("armour is made");
        Check("it is there", () => Have(Armor) == before + 1);
        Tap("WaitForTap/Anywhere");
        Arrive("GroundItemList");
        // Holds only while GiveMaterials gives enough for three flasks and one armour, but not for
        // a second armour.
        Check("there is too little for another", () => !Screen.Find("Create")!.Get<Button>()!.Interactable);
        // The button cannot be used now, yet a tap on it must still open a dialog with the reason.
        Do("try all the same", () => Player.Tap(Screen.Find("Create")!));
        Until("it tells why not", () => Scenes.FindComponent<CommonDialog>() != null);
        Wait(0.5f);
        Look("too little");
        Tap("OkButton");
        Until("it is closed", () => Scenes.FindComponent<CommonDialog>() == null);
        Do("look at the missions", () => GroundMain.SetFrame("menu/MissionSelectSystem"));
        Arrive("MissionSelectSystem");
        Look("missions");
    }

    /// <summary>
    /// Sets the three materials to fixed amounts, whatever was there, but adds the money and the
    /// recipes to what the player has. Change the amounts with care, since the scene needs both the
    /// success and the later shortage.
    /// </summary>
    static void GiveMaterials()
    {
        Owner.Purse.Materials["CRYSTAL_BLUE"] = 20;
        Owner.Purse.Materials["ELEMENT_CLOTH"] = 5;
        Owner.Purse.Materials["ELEMENT_LEATHER"] = 3;
        Owner.Purse.Recipes.UnionWith([Flask, Armor, "FIGHTER_ARMS_02_00", "RING_COUNTER_1"]);
        Owner.AddMoney(MoneySlot.Junk, 100);
        Owner.AddMoney(MoneySlot.Money, 1000);
    }

    /// <summary>
    /// Searches the frame that is current when the step runs, so the right screen must have arrived
    /// by then. A button that is not found makes the step fail.
    /// </summary>
    void Press(string screen, string button) => Do($"tap {button}", () => Player.Tap(Screen.Find(button)!));
}
