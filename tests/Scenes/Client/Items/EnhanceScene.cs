/*
 * A single sword is led through the workshop by taps on the real screens: strengthened, taken
 * beyond its limit and awakened, and then compared again after a restart of the application.
 * GiveMaterials provides the sword and what the work costs, and Blade reads its state from the
 * core player for the checks. The steps form one chain, in which each stage needs the level,
 * limit, money and open screen that the stage before left behind. Choose, Press, Told and Skip
 * hold the taps and waits that the stages share.
 */
using Quorlane.Client;
using Quorlane.Client.Hub;
using Quorlane.Client.Items;
using Quorlane.Client.Shell;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Data;
using Quorlane.Rules;

namespace Quorlane.TestScenes;

/// <summary>
/// Raises a sword by one level, and then to its highest level. A crystal raises this limit, and the sword awakens for forests. Checks that all
/// changes are saved.
/// </summary>
sealed class EnhanceScene : GameScene
{
    const string Sword = "FIGHTER_ARMS_02_00";

    static GameCore.Player Owner => EntryPoints.Core.Player;
    /// <summary>
    /// Looked up on each use, because the current frame changes during the scene. A step must
    /// therefore wait for its screen before it uses this.
    /// </summary>
    static SceneObject Screen => GroundMain.Instance!.CurrentFrame!;
    /// <summary>
    /// Single throws if there is no such sword or more than one, so the scene must give exactly
    /// one. Reading it anew shows the state after each change.
    /// </summary>
    static OwnedItem Blade => Owner.Items.Single(item => item.Code == Sword);

    static int Money => Owner.Purse.Money[(int)MoneySlot.Money];

    public EnhanceScene()
    {
        // These two carry values between steps: one step writes them when it runs, and a later one
        // compares with them.
        int price = 0;
        string position = "";
        Do("read all news", News.Read);
        Do("get what it takes", GiveMaterials);
        Do("look at what somebody wears", () => GroundMain.Instance!.OnOpenItemDetail(Worn[0], Worn));
        Arrive("ItemDetaiAndlCraft");
        Wait(1);
        Look("a worn thing");
        Press("Right");
        // The detail was opened on the first of the worn things, so one tap to the right must show
        // the second, for example "2/6" with six worn. At least two things must be worn.
        Until("the next comes", () => Screen.Find("Position")!.Get<Label>()!.Text == $"2/{Worn.Count}" && !ScreenLocker.IsLockedOrModal);
        Wait(1);
        Look("the next");
        Do("go to the workshop", () => GroundMain.Instance!.OnOpenItemStrMenuTop());
        Arrive("CraftStrTop");
        Look("the workshop");
        Press("All");
        Arrive("GroundItemList");
        // Paying the whole balance leaves exactly 0. The later payment of -500,000 then makes it
        // exactly 500,000, which the check of the price relies on.
        Do("have no money", () => Pay(Money));
        Do("choose the sword", Choose);
        Arrive("ItemDetailStr");
        Look("no money");
        Check("nothing can be done without", () => !Screen.Find("Decide")!.Get<Button>()!.Interactable);
        Do("go back", Player.PressBack);
        Arrive("GroundItemList");
        Do("have some again", () => Pay(-500_000));
        Do("choose the sword", Choose);
        Arrive("ItemDetailStr");
        Look("one level");
        // The price is read before the tap on Decide, while the screen still shows the cost of
        // this one level.
        Do("note what it costs", () => price = GearPrice());
        Press("Decide");
        AnswerQuestion("one level?");
        Until("it is shown", () => Scenes.FindComponent<Production>() != null);
        Skip();
        Look("stronger");
        Tap("WaitForTap/Anywhere");
        Until("it goes on", () => !ScreenLocker.IsLockedOrModal);
        // The balance was exactly 500,000 before, so what is missing now must equal the price
        // noted from the screen.
        Check("it has grown by one, for its price", () => Blade.Level == 2 && Money == 500_000 - price);
        Press("Pane/Content/Way/Buttons/Most");
        Wait(0.3f);
        Look("all levels");
        Press("Decide");
        AnswerQuestion("all levels?");
        Until("it is shown", () => Scenes.FindComponent<Production>() != null);
        Skip();
        Tap("WaitForTap/Anywhere");
        // A dialog is expected here, so the wait asks for an open one that is no longer locked.
        // Waiting for no modal, as after the first level, would never end while it is open.
        Until("it says that there are no more", () => ScreenLocker.IsOpenCommonDialog && !ScreenLocker.IsLocked);
        Wait(0.5f);
        // Level 5 is the limit before a crystal is used. One crystal raises it to 10, as checked
        // further down.
        Check("it has grown as far as it can", () => Blade.Level == 5);
        Look("no more levels");
        Do("close it", Player.PressBack);
        Arrive("GroundItemList");
        Do("break its limit", () => GroundMain.Instance!.OnOpenEquipmentLimitBreakWindow());
        // The old and the new list are both called GroundItemList, so Arrive alone could be
        // satisfied by the old one. The end of the transition tells them apart.
        Until("the list has changed", () => GroundMain.Instance!.GetTransitionInfo() == null);
        Arrive("GroundItemList");
        Do("choose the sword", Choose);
        // Choosing the sword leads to a list of the same name, now with crystals. The pause gives
        // it time to change before its first icon is tapped.
        Wait(1);
        Arrive("GroundItemList");
        Do("choose a crystal", () => Player.Tap(List.List.Items[0].Obj!));
        Press("LimitBreakFooter/Decide");
        Arrive("ItemDetailStr");
        Look("beyond the limit");
        Press("Decide");
        AnswerQuestion("break it?");
        Until("it is shown", () => Scenes.FindComponent<Production>() != null);
        Wait(1.1f);
        Look("the crystal");
        Skip();
        Look("beyond it");
        Tap("WaitForTap/Anywhere");
        Told<CommonDialogItemLimitBreak>();
        Look("the new limit");
        Check("it can reach more", () => Blade.Limit == 10);
        Do("close it", Player.PressBack);
        Arrive("GroundItemList");
        Look("back at the list");
        Do("go to the workshop", () => GroundMain.SetFrame("menu/CraftStrTop", new() { ClearHistory = true }));
        Arrive("CraftStrTop");
        Press("Awake");
        Arrive("GroundItemList");
        Do("choose the sword", Choose);
        Arrive("ItemDetailAwake");
        Do("note which it is", () => position = Screen.Find("Position")!.Get<Label>()!.Text);
        Press("Right");
        // The sword's place in this list is not fixed, so the text is compared with the one noted
        // before and not with a number.
        Until("the next comes", () => Screen.Find("Position")!.Get<Label>()!.Text != position && !ScreenLocker.IsLockedOrModal);
        Wait(0.5f);
        Look("on somebody");
        // The tap to the right moved on to another item, so the scene goes back and chooses the
        // sword again before anything is awakened.
        Do("go back", Player.PressBack);
        Arrive("GroundItemList");
        Do("choose the sword", Choose);
        Arrive("ItemDetailAwake");
        Press("FOREST");
        Wait(0.3f);
        Look("to the forest");
        Press("Pane/Content/Way/Buttons/Needs");
        Told<DialogItemAwakeMaterialList>();
        Look("the materials of all terrains");
        Do("close it", Player.PressBack);
        Until("it is closed", () => !ScreenLocker.IsLockedOrModal);
        Wait(0.5f);
        Press("Pane/Content/Way/Buttons/Skills");
        Told<GroundItemDetailAwakeSkillWindow>();
        Look("what it may learn");
        Do("close it", Player.PressBack);
        Until("it is closed", () => !ScreenLocker.IsLockedOrModal);
        Wait(0.5f);
        Press("Choose");
        Arrive("ItemDetailAwake");
        Look("what the forest takes");
        // Choosing the terrain and confirming the materials are two stages with the same screen
        // name. Going back from the second must return to the first with the choice kept.
        Do("choose again", Player.PressBack);
        Arrive("ItemDetailAwake");
        Check("the forest is still chosen", () => Screen.Find("FOREST")!.Find("Chosen")!.ActiveInTree);
        Press("Choose");
        Arrive("ItemDetailAwake");
        Press("Decide");
        AnswerQuestion("wake it?");
        Until("it is shown", () => Scenes.FindComponent<Production>() != null);
        // This production is not skipped. The pauses add up, so the looks come about 1.2, 2.2 and
        // 4 seconds after it appears, and they must be adapted if its timing changes.
        Wait(1.2f);
        Look("it trembles");
        Wait(1);
        Look("it wakes");
        Wait(1.8f);
        Look("it shines");
        Until("it waits", () => Scenes.FindComponent<WaitForTap>() != null && ScreenLocker.IsEventSystemEnabled);
        Wait(1);
        Look("awake");
        Tap("WaitForTap/Anywhere");
        Told<DialogItemAwakeResult>();
        Wait(1);
        Look("its skill");
        Do("ask what it does", () => Player.Tap(Scenes.FindComponent<DialogItemAwakeResult>()!.skillThumbnail_.Object));
        Wait(0.3f);
        Look("what it does");
        Check("it belongs to the forest", () => Blade is { AwakeTerrain: "forest", AwakeSkill.Length: > 0 });
        Do("close it", Player.PressBack);
        Arrive("GroundItemList");
        Do("begin the game anew", () => GameSceneManager.Instance.RestartApplication(false));
        Wait(1);
        EnterGame();
        // After the restart Blade is looked up in the player as loaded again, so this holds only
        // if the level, limit and awakening were saved.
        Check("it is as it was", () => Blade is { Level: 5, Limit: 10, AwakeTerrain: "forest", AwakeSkill.Length: > 0 });
    }

    static GroundItemListManager List => Screen.Get<GroundItemListManager>()!;

    /// <summary>
    /// An OwnerXid of 0 means that nobody wears the item. The list is built anew on each call.
    /// </summary>
    static List<Client.Item> Worn => [.. GameData.Instance.GetItemWarehouse().Where(item => item.OwnerXid != 0)];

    /// <summary>
    /// The label may contain group separators, which NumberStyles.Number accepts. Any other text
    /// makes Parse throw.
    /// </summary>
    static int GearPrice() => int.Parse(Screen.Get<GroundItemDetailStr>()!.baseSelectMaterial_.kozeni_.Text, System.Globalization.NumberStyles.Number);

    /// <summary>
    /// Takes money away, so a negative amount adds it: Pay(-500_000) gives 500,000.
    /// </summary>
    static void Pay(int money)
    {
        Owner.AddMoney(MoneySlot.Money, -money);
        GameData.Instance.GetMoneyForLog();
    }

    /// <summary>
    /// Gives straight to the core player, so the warehouse on the client's side has to be refreshed
    /// at the end before its lists can show the things.
    /// </summary>
    static void GiveMaterials()
    {
        Owner.Receive(new(RewardSort.Item, Sword));
        Owner.Receive(new(RewardSort.Item, "CRYSTAL_OF_ALL", 20));
        // Rows whose index has no item code are passed over. The count is set to 200, not added to
        // what is there.
        foreach (var material in MasterTables.Shared.Rows<xd.HomeItem.DataInfo>())
            if (MasterTables.Shared.Of<dg.item.DataInfo>().CodeOf(material.index) is { } code) Owner.Purse.Materials[code] = 200;
        Owner.AddMoney(MoneySlot.Money, 500_000);
        Owner.AddMoney(MoneySlot.Junk, 5_000);
        GameData.Instance.RefreshWarehouse();
    }

    /// <summary>
    /// Finds the icon by the sword's id and not by its position, which depends on sorting. Entries
    /// without an object, thumbnail or item are passed over, and First throws if the sword is not
    /// in the open list.
    /// </summary>
    static Routine Choose() => Player.Tap(List.List.Items.First(item => item.Obj?.Get<Client.Ui.Thumbnails.ItemThumbnail>()?.Item?.XId == Blade.Id).Obj!);

    /// <summary>
    /// The text is tried as a path from the screen first and then as the name of an object further
    /// inside, so both "Pane/Content/Way/Buttons/Most" and "Right" work.
    /// </summary>
    void Press(string button) => Do($"tap {button}", () => Player.Tap(Screen.FindPath(button) ?? Screen.Find(button)!));

    /// <summary>
    /// Asks only that nothing is locked, not that nothing is modal, because the awaited dialog may
    /// itself be modal.
    /// </summary>
    void Told<T>() where T : Component
    {
        Until($"{typeof(T).Name} is there", () => Scenes.FindComponent<T>() != null && !ScreenLocker.IsLocked);
        Wait(0.5f);
    }

    /// <summary>
    /// The caller must have waited for the Production, or there is nothing to tap. It ends when
    /// WaitForTap is there and input is enabled, and leaves that last tap to the caller, who may
    /// want to look first.
    /// </summary>
    void Skip()
    {
        Wait(0.5f);
        Do("see enough", () => Player.Tap(Scenes.FindComponent<Production>()!.Object));
        Until("it waits", () => Scenes.FindComponent<WaitForTap>() != null && ScreenLocker.IsEventSystemEnabled);
        Wait(1.5f);
    }
}
