/*
 * Drives the item list through addresses such as other screens use, and reads the result from the
 * list, the player's data or the screen that asked. The constructor enters the hub, gives the
 * player items and opens Asker, a bare screen that keeps what the list hands back. A test then
 * calls Go with an address, taps by way of Screen and Icons, and waits with Settle or Ask. The
 * waiting matters, because transitions and questions take several frames and lock the screen
 * meanwhile.
 */
using Quorlane.Client;
using Quorlane.Client.Assets;
using Quorlane.Client.Hub;
using Quorlane.Client.Items;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Shell;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Client.Ui.Sorting;
using Quorlane.Client.Ui.Thumbnails;
using Quorlane.Client.Ui.Widgets;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.TestScenes;

namespace Quorlane.Tests;

/// <summary>Tests the list of items in the hub, as other screens open it.</summary>
public sealed class ItemListTests : GameTest
{
    /// <summary>A screen that asks the player to choose an item.</summary>
    sealed class Asker : FrameBase
    {
        /// <summary>
        /// Static, because the hub shows the screen by its address and the tests hold no reference
        /// to it.
        /// </summary>
        public static object? Answer { get; private set; }
        public override void OnStartFrame(FrameOption opt) => Answer = opt.BackResult;
    }

    static GameData Data => GameData.Instance;
    static int Hero => Data.GetPartyWarehouse()[0].GetUniqueId();
    static GroundItemListManager Screen => GroundMain.Instance!.CurrentFrame!.Get<GroundItemListManager>()!;
    /// <summary>
    /// Places whose Obj is null are left out by OfType.
    /// </summary>
    static IEnumerable<SceneObject> Icons => Screen.List.Items.Select(place => place.Obj).OfType<SceneObject>();
    /// <summary>
    /// Looks at the first slot of the character's equipment. 0 means that nothing is worn there.
    /// </summary>
    static int WornBy(int character) => (int)Data.GetItemEquipArray(character)[0].xid;

    public ItemListTests()
    {
        EnterHub();
        News.Read();
        Riches.GiveItems(150);
        // The inactive template is preloaded under "menu", so that the address menu/Asker works
        // like that of any other screen.
        var template = new SceneObject("Asker") { Active = false };
        template.Add<Asker>();
        ResourceCache.Instance.PreloadAsset("menu", template);
        Go("menu/Asker");
    }

    [Theory]
    [InlineData("equip_party")]
    [InlineData("equip")]
    public void Who_asks_for_equipment_gets_it(string mode)
    {
        string address = $"menu/GroundItemList?mode={mode}&target=0?uniqueid={Hero}";
        int before = WornBy(Hero);
        Go(address);
        // Take an item that the hero does not wear yet, or a change could not be seen.
        var other = Icons.First(icon => icon.Name != $"ItemThumbnail:{before}");
        Screen.OnItemButtonClick(other);
        Screen.OnEquipDecide();
        Settle();
        var chosen = Assert.IsType<Item>(Asker.Answer);
        Assert.Equal(other.Name, $"ItemThumbnail:{chosen.XId}");
        // In the mode "equip_party", the list only returns the chosen item. The screen that has asked for it equips the character.
        Assert.Equal(mode == "equip" ? (int)chosen.XId : before, WornBy(Hero));

        Go(address);
        Screen.RemoveRquipBtn();
        Settle();
        // Taking equipment off answers with an item whose XId is 0, not with null. Unlike a
        // choice, it changes the character in both modes.
        Assert.Equal(0u, Assert.IsType<Item>(Asker.Answer).XId);
        Assert.Equal(0, WornBy(Hero));
    }

    [Theory]
    [InlineData("equip&target=0", "EquipFooter")]
    [InlineData("homeitem&tab=xtitle", "TitleFooter")]
    public void There_is_nothing_to_decide_before_something_is_chosen(string mode, string footer)
    {
        Go($"menu/GroundItemList?mode={mode}&uniqueid={Hero}");
        // Titles have a footer of their own, so the button is looked up below the footer that
        // belongs to the mode.
        var decide = Screen.Object.FindPath($"{footer}/DecideButton")!.Get<Button>()!;
        Assert.False(decide.Interactable);
        Screen.OnItemButtonClick(Icons.First());
        Assert.True(decide.Interactable);
    }

    [Theory]
    [InlineData("?mode=nonsense")]
    [InlineData("?mode=equip_party&target=0&uniqueid=999999")]
    [InlineData("?mode=equip&target=7&uniqueid=1")]
    public void An_address_without_sense_shows_the_warehouse(string query)
    {
        Go("menu/GroundItemList" + query);
        // An unknown mode, or arguments that fit nothing, must end in the usual list and not in an
        // empty screen.
        Assert.True(Screen.commonTab_.Object.Active);
        Assert.NotEmpty(Icons);
    }

    /// <summary>Each mode of the list shows other items. No mode may fail.</summary>
    [Theory]
    [InlineData("sell")]
    [InlineData("disassemble")]
    [InlineData("bag&bag_no=3")]
    [InlineData("homeitem")]
    [InlineData("homeitem&tab=xtitle")]
    [InlineData("recipe&type=weapon&index=1")]
    [InlineData("recipe&type=armor")]
    [InlineData("recipe&type=jewelry")]
    [InlineData("recipe&type=expendables")]
    [InlineData("craft&item_idx=1")]
    [InlineData("craft_one")]
    [InlineData("craft_strengthening?type=arms")]
    [InlineData("craft_awake")]
    [InlineData("craft_skill")]
    [InlineData("craft_limitbreak")]
    [InlineData("craft_limitbreak_crystal&xid=99999")]
    public void Every_mode_opens(string mode)
    {
        Go("menu/GroundItemList?mode=" + mode);
        Assert.NotNull(Screen);
    }

    [Fact]
    public void What_friends_wear_takes_no_room()
    {
        Go("menu/GroundItemList?mode=default");
        var player = EntryPoints.Core.Player;
        var room = Data.GetItemWarehouseUsefulSize();
        // Worn items do not count towards the room, and a 0 in Gear is an empty slot. With 160
        // items of which 6 are worn, the screen has to show 154 as used.
        Assert.Equal(player.Items.Count - player.Characters.Sum(friend => friend.Gear.Count(item => item != 0)), room.incount[0]);
        Assert.Equal($"{room.incount[0]}/{room.nowsize}", Screen.textItemNumber.Text);
    }

    /// <param name="hindrance">Why the list is empty.</param>
    [Theory]
    [InlineData("default", "a filter", "絞り込みで")]
    [InlineData("default", "nothing there", "まだなにも")]
    [InlineData("craft_skill", "nothing there", "技は、装備が覚醒すると")]
    [InlineData("craft_limitbreak_crystal", "a lock", "Lv10以上の結晶")]
    public void An_empty_list_says_why(string mode, string hindrance, string expected)
    {
        var player = EntryPoints.Core.Player;
        // With HasAllRarityFileter off and no rarity in the filter, not a single item passes.
        if (hindrance == "a filter")
            SortOption.SaveSortOption(SortOption.Mode.ItemSelect, new() { SortType = SortOption.Type.Item, HasAllRarityFileter = false, RarityFilter = [], FilterEnabled = true });
        // The address needs this id, so it has to be read before the items are removed.
        int sword = player.Items.First(item => item.Code.Contains("_ARMS_")).Id;
        // No character may still point to an item that the loop below removes.
        foreach (var friend in player.Characters) Array.Clear(friend.Gear);
        // Loop over a copy, because items are removed on the way.
        foreach (var item in player.Items.ToArray())
        {
            item.IsLocked = hindrance == "a lock";
            if (hindrance == "nothing there") player.Items.Remove(item);
        }
        Go($"menu/GroundItemList?mode={mode}&xid={sword}");
        Assert.Empty(Icons);
        Assert.Contains(expected, Screen.List.EmptyText!.Part<Label>("Text").Text);
    }

    /// <summary>Another screen lists all recipes, with a filter. This filter is not visible here, so it must not hide recipes.</summary>
    [Fact]
    public void Nobody_misses_a_recipe_because_of_a_filter_that_does_not_show()
    {
        EntryPoints.Core.Player.Purse.Recipes.UnionWith(["ARMOR_02_00", "ARMOR_03_00"]);
        SortOption.SaveSortOption(SortOption.Mode.ItemCraft_Armor, new() { SortType = SortOption.Type.Item, HasAllRarityFileter = false, RarityFilter = [6] });
        Go("menu/CraftSelectSystem?mode=ARMOR");
        // First make sure that the filter does hide both recipes on the other screen. Otherwise
        // the count of 2 below would prove nothing.
        Assert.Empty(GroundMain.Instance!.CurrentFrame!.Get<GroundCraftSelectSystem>()!.listController_.Items);
        Go("menu/GroundItemList?mode=recipe&type=armor");
        Assert.Equal(2, Screen.List.Items.Count);
        Assert.True(Screen.craftRecipeHeader_.Content.Active);
    }

    [Theory]
    [InlineData("expendables", GameOption.UiUnlock.CraftOther, true)]
    [InlineData("weapon", GameOption.UiUnlock.CraftOther, false)]
    [InlineData("weapon&index=1", GameOption.UiUnlock.CraftArms, true)]
    [InlineData("armor", GameOption.UiUnlock.CraftArms, false)]
    [InlineData("armor", GameOption.UiUnlock.CraftArmor, true)]
    [InlineData("jewelry", GameOption.UiUnlock.CraftRing, true)]
    public void The_workshop_makes_what_it_has_learnt(string type, GameOption.UiUnlock learnt, bool opens)
    {
        // Start with everything locked, so that just the one flag under test decides.
        GameOption.Instance.UiUnlockFlag = 0;
        GameOption.Instance.SetUiUnlock(learnt, true);
        Go("menu/GroundItemList?mode=recipe&type=" + type);
        // Without the right flag the list does not open, and the screen from the constructor
        // stays. Weapons need CraftArms, for example, so CraftOther leaves the player at Asker.
        Assert.Equal(opens ? "GroundItemList" : "Asker", GroundMain.Instance!.CurrentFrame!.Name);
    }

    /// <summary>
    /// Items that are worn or locked must not be sold, even if they were locked after the player had chosen them. The player must get money only for
    /// what was sold.
    /// </summary>
    [Fact]
    public void Only_what_may_go_is_sold()
    {
        Go("menu/GroundItemList?mode=sell");
        // The list for sales opens with the tab that was used last.
        Screen.OnClickFilterTabButton(1);
        Frames(2);
        var things = Icons.Take(12).ToArray();
        var items = Array.ConvertAll(things, icon => icon.Get<ItemThumbnail>()!.Item!);
        // The first item is locked before the taps, and the forced update tells the list about it.
        EntryPoints.Core.Player.Items.Find((int)items[0].XId)!.IsLocked = true;
        GroundItemListManager.SetForceUpdate((int)items[0].XId);
        Frames(2);
        // Read the icons again, because the update may have replaced them. The taps also hit
        // locked and worn items, which must survive the sale.
        foreach (var icon in Icons.Take(12).ToArray()) Screen.OnItemButtonClick(icon);
        // These are the items that may be sold at this moment: not the locked first one, and none
        // that a character wears.
        var free = items.Where((item, i) => i > 0 && item.OwnerXid == 0).ToArray();
        // This lock comes after the choice, and the list is not told. The sale itself has to leave
        // the item out.
        EntryPoints.Core.Player.Items.Find((int)free[0].XId)!.IsLocked = true;
        int before = Data.GetMoneyForLog();
        Screen.OnItemSell();
        // Answer whatever dialog appears until the money changes, so the test does not depend on
        // how many there are.
        FramesUntil(() =>
        {
            if (!ScreenLocker.IsLocked && Scenes.FindComponent<CommonDialog>() is { } question) question.OnButtonClick(2);
            return Data.GetMoneyForLog() != before;
        });
        // If 2 of the 12 items are worn, not counting the first, 9 are free. One of these is
        // locked late, so 8 are sold and 4 remain. Except keeps the order, so both sides can be
        // compared as sequences.
        Assert.Equal(items.Except(free[1..]).Select(item => item.XId), items.Where(item => Data.GetItemWarehouse().GetItem(item.XId) != null).Select(item => item.XId));
        Assert.Equal(free[1..].Sum(item => item.Price), Data.GetMoneyForLog() - before);
    }

    [Fact]
    public void Of_a_stack_the_player_chooses_how_many_and_never_more_than_allowed()
    {
        Go("menu/GroundItemList?mode=disassemble");
        Screen.OnClickFilterTabButton(2);
        Frames(2);
        int chosen = 0;
        // Accept the quantity that each dialog offers, and go on to the next stack until ten are
        // chosen. If the first offer is 7, the next may be 3 at most; a larger one would make the
        // sum miss 10 below.
        for (int i = 0; chosen < 10; i++)
        {
            Screen.OnItemButtonClick(Icons.ElementAt(i));
            FramesUntil(() => Scenes.FindComponent<DialogConsumableItemQuantity>() != null && !ScreenLocker.IsLocked);
            var dialog = Scenes.FindComponent<DialogConsumableItemQuantity>()!;
            chosen += int.Parse(dialog.itemQuantity_.Text);
            dialog.OnButtonClick(0);
            Frames(3);
        }
        // Ten is the largest number that can be taken apart at once.
        Assert.Equal((10, "10/10"), (chosen, Screen.DisassemblePanel.Count.Text));
    }

    [Fact]
    public void A_bag_is_kept_when_the_player_has_decided()
    {
        // The size of the stored bag. It must stay the same until the player decides, whatever the
        // screen shows meanwhile.
        int before = Data.GetCurrentItemBagSet().Count;
        Go("menu/GroundItemList?mode=bag");
        Screen.OnBagClear();
        int places = Screen.List.Items.Count;
        // Nine taps for eight places: the last one must not pack anything.
        for (int i = 0; i < 9; i++) Screen.OnItemButtonClick(InSight());
        // When the last item of a kind is packed, its icon must stay. Otherwise the next fast tap would pack another item.
        Assert.Equal(places, Screen.List.Items.Count);
        // Lock an item meanwhile. This saves the player's data, and must not change the bag.
        Data.SetItemCheckStatus(Data.GetItemWarehouse()[0].XId, true);
        UiaData.Instance.SaveGameDataJSONtoServer();
        Settle();
        Assert.Equal("8/8", Screen.BagPanel.textItemBagNumber.Text);
        Assert.Equal(before, Data.GetCurrentItemBagSet().Count);
        // The player can leave in two ways. The back key must close the question and lead back to the bag.
        foreach (var leave in new Action[] { () => GroundMain.Back(), () => GroundMain.SetFrame("menu/Asker") })
        {
            leave();
            ((ScreenLocker.IModalEventHandler)Ask()!).OnModalBackKeyPushed();
            Settle();
            Assert.Equal("8/8", Screen.BagPanel.textItemBagNumber.Text);
        }
        GroundMain.SetFrame("menu/Asker");
        // This answer gives up the changes: the player leaves, and the stored bag is as before.
        Ask()!.OnButtonClick(1);
        Settle();
        Assert.Equal(before, Data.GetCurrentItemBagSet().Count);

        Go("menu/GroundItemList?mode=bag");
        Screen.OnBagClear();
        for (int i = 0; i < 3; i++) Screen.OnItemButtonClick(InSight());
        Screen.OnBagAILockMode();
        // In this mode, a tap on a packed item sets its NoUse mark. Marking the second of three
        // shows below that the mark stays with its item through the save, the decision and the
        // change of bags.
        Screen.OnItemButtonClick(Screen.BagPanel.mybagItemThumbnails[1].Object);
        UiaData.Instance.SaveGameDataJSONtoServer();
        Settle();
        Screen.OnBagDecide();
        Screen.OnSetBagLeft();
        // To the left of bag 0 comes bag 7, so one step left and one step right lead back to bag
        // 0.
        Assert.Equal(7, Data.currentBagNo);
        Screen.OnSetBagRight();
        Go("menu/Asker");
        Data.UpdateItemBagSet();
        Assert.Equal([0, 1, 0], Data.GetItemBagSet(0)!.Select(packed => (int)packed.NoUse));

        static SceneObject InSight()
        {
            // Give the list time to react to the previous tap, or an icon that has just been used
            // up could still count as ready.
            Frames(2);
            return Icons.First(icon => icon.Get<AppButton>()!.Interactable);
        }
    }

    /// <summary>Waits until the game has asked, and the question can be answered. Returns its dialog.</summary>
    static CommonDialog? Ask()
    {
        // The question appears some frames after the action. Without this pause, the wait below
        // could end before the screen is locked at all.
        Frames(40);
        FramesUntil(() => !ScreenLocker.IsLocked);
        return Scenes.FindComponent<CommonDialog>();
    }

    static void Go(string address)
    {
        GroundMain.SetFrame(address);
        Settle();
    }

    static void Settle()
    {
        // The transition may not have begun yet, and then the condition below would hold at once.
        // Ten frames give it time to start.
        Frames(10);
        FramesUntil(() => GroundMain.Instance!.GetTransitionInfo() == null && !ScreenLocker.IsLocked);
    }
}
