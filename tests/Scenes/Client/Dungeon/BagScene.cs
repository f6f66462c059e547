/*
 * Drives the bag's dialog through its states: empty, filled, sorted, full, with something
 * underfoot, and with questions about whom or what a thing is for. Steps that change the run's
 * data alternate with taps on the dialog, and checks compare the two. OpenBag and CloseBag frame
 * most parts, because the list is filled and changed while the dialog is closed. Choose opens the
 * bag by itself and leaves a question pending, which the steps after it must answer.
 */
using Quorlane.Client;
using Quorlane.Client.Dungeon;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.Rules;

namespace Quorlane.TestScenes;

/// <summary>Opens the bag during a run: shows all kinds of items in it, and what the player can do with them.</summary>
sealed class BagScene : DungeonScene
{
    /// <summary>
    /// Paths of the dialog's parts; the ones ending in a slash are meant to be continued.
    /// </summary>
    const string Card = "ItemDialog/Card/", Use = Card + "Commands/Use";

    public BagScene()
    {
        OpenBag();
        Check("nothing can be done with nothing", () => !Find(Use).Get<Button>()!.Interactable);
        Look("empty");
        CloseBag();

        // Ten things, with the healing potion and the rice there twice, so that sorting has equal
        // kinds to bring together. The last one is the cursed one.
        Do("fill the bag", () =>
        {
            PutInBag("STONE_PEBBLE", "POTION_HEAL_1", "FOOD_RICE_1", "WAND_FIRE", "SCROLL_MAP", "POTION_HEAL_1", "SCROLL_MERGE", "STONE_FLASH", "STONE_PIN", "FOOD_RICE_1");
            Run.Bag.Items[^1].IsTainted = true;
        });
        OpenBag();
        Look("things");
        Tap(Card + "ItemExplain/Button(Lock)");
        // Relies on the dialog opening with the last thing chosen, since the lock was tapped
        // without choosing a row.
        Check("companions leave it alone", () => Run.Bag.Items[^1].IsKept);
        Look("cursed and locked");
        Tap(Card + "SortButtonBg");
        Look("food and potions");
        Tap(Card + "SortButtonBg");
        Tap(Card + "SortButtonBg");
        Tap(Card + "SortButtonBg");
        Tap(Card + "Button(Sort)");
        // Compares kinds alone, from high to low, so things of the same kind may stand in whatever
        // order. The card must take hits again too, or the next tap would be lost.
        Until("they are in order", () =>
            Main.itemList_.Panel.Card.TakesHits && Run.Bag.Items.Select(item => item.Type.Kind).SequenceEqual(Run.Bag.Items.Select(item => item.Type.Kind).OrderDescending()));
        // Places in the list without a row have no object; the comparison with true counts them as
        // not chosen.
        Check("what is chosen is still in sight", () => Main.itemList_.List.Items.Any(place => place.Obj?.Get<DungeonItemRow>()!.Cursor.Active == true));
        Tap("PanelTopStatus/Status/Plates/Plate1/Button");
        Until("another member leads", () => GameData.Instance.viewData_.currentFaceIndex == 1);
        Wait(0.4f);
        Look("another leader");
        Tap(Card + "Button(Name)");
        Look("without names");
        Tap(Card + "Button(Name)");
        CloseBag();

        // With something on the leader's cell, the bag opens with that thing chosen: the lock and
        // the use below act on it and not on the bag.
        Do("lay something underfoot", () => Run.Place(Run.NewItem(GameTables.Shared.Items["POTION_SP_1"]), Run.Party.Leader.At));
        OpenBag();
        Look("underfoot");
        Tap(Card + "ItemExplain/Button(Lock)");
        Check("companions leave it there", () => Run.Floor.ItemAt(Run.Party.Leader.At)!.IsKept);
        Tap(Use);
        Until("it asks for whom", () => Main is { IsDareni: true, isOpenItemMenu_: true } && !Main.itemList_.Panel.IsMoving);
        // While the dialog asks for whom, a tap on a member's plate chooses the target.
        Tap("PanelTopStatus/Status/Plates/Plate2/Button");
        Look("for whom");
        Tap(Use);
        Until("it is used up", () => Run.Question == null && !EntryPoints.Core.RunScreen.Director.IsBusy);

        // Merging asks twice, first for the thing to keep and then for those that go into it; the
        // same button confirms both answers.
        Choose("SCROLL_MERGE");
        Until("it asks for a thing", () => Main is { IsDoreo: true } && !Main.itemList_.Panel.IsMoving);
        Check("one can look for a kind", () => Find(Card + "SortButtonBg").Get<Button>()!.Interactable);
        Look("which one");
        Tap(Use);
        Until("it asks for others", () => Main is { IsSozai: true } && !Main.itemList_.Panel.IsMoving);
        Look("what into it");
        // Row names end in the thing's id, so the row with id 0 is passed over, while one ending
        // in ":10" is not.
        Do("take the first", () =>
            Main.itemList_.OnItemThumbnailClick(Find(Card + "List").Tree().First(row => row.Get<DungeonItemRow>() != null && !row.Name.EndsWith(":0") && row.ActiveInTree)));
        Wait(0.1f);
        Look("one into it");
        Tap(Use);
        Until("they are one", () => Run.Question == null && !EntryPoints.Core.RunScreen.Director.IsBusy);

        // The loop ends because each round adds one more thing until the size is reached.
        Do("fill the bag to its brim", () =>
        {
            while (Run.Bag.Items.Count < Run.Bag.Size) PutInBag("FOOD_RICE_1");
        });
        OpenBag();
        Look("full");
        CloseBag();

        Do("carry goods of a shop, hurt and hungry", () =>
        {
            Run.Bag.Items[0].IsGoods = true;
            Run.Party.Leader.Hurt(5, null);
            Run.Party.Leader.Feed(-30);
        });
        OpenBag();
        Look("goods of a shop");
        Tap(Card + "SortButtonBg");
        // Uses a potion by its id although another row is chosen, and while the list is narrowed
        // to some kinds.
        Do("use something else", () => Main.ItemUse((uint)Given.Id, KorvoItemMenuParameterConstant.MethodIndex_ItemUse));
        Until("it asks for whom", () => Main is { IsDareni: true, itemList_.Panel.IsMoving: false });
        // Exactly one row may carry the id: none would mean that the list hides the potion, two
        // that it is shown twice.
        Check("that is what one sees", () => Find(Card + "List").Tree().Count(row => row.ActiveInTree && row.Name == $"ItemThumbnail:{Given.Id}") == 1);
        Look("whom something is for");
        Tap(Card + "Commands/Button(Back)");
        // Going back from the question leads to the bag and does not close it, so CloseBag is
        // still needed afterwards.
        Until("the bag is back", () => Main is { IsDareni: false, isOpenItemMenu_: true } && !Main.itemList_.Panel.IsMoving);
        Check("with the same thing", () => EntryPoints.Core.Runs.Play!.OpenMenu != null && Find(Card + "ItemExplain").ActiveInTree);
        CloseBag();
        Do("ask for somebody although nobody fits", () =>
        {
            // Takes back the mark of shop goods set above, then opens the question directly,
            // without going through the use of the thing.
            Run.Bag.Items[0].IsGoods = false;
            Main.OnOpenPartyTargetSelectMenu(new() { useItemXID = (uint)Run.Bag.Items[0].Id }, (uint)Run.Bag.Items[0].Id);
        });
        Wait(0.6f);
        Look("nobody fits");
    }

    static DungeonMain Main => GameData.Instance.dungeon!;

    /// <summary>
    /// Searched anew at each use, and fails if no healing potion is left in the bag.
    /// </summary>
    static Rules.Item Given => Run.Bag.Items.Last(item => item.Type.Code == "POTION_HEAL_1");

    void OpenBag()
    {
        // A list that is still closing would cover the buttons, so it has to be gone before the
        // tap.
        Until("the buttons are back", () => !Main.itemList_.Object.Active);
        Wait(0.1f);
        Tap("UIFooter/ManualButtons/Item/Button");
        Until("the bag is open", () => Main.isOpenItemMenu_ && !Main.itemList_.Panel.IsMoving);
    }

    void CloseBag()
    {
        Tap(Card + "Commands/Button(Back)");
        // Both the run's menu and the list on the screen must be gone, as the next steps depend on
        // either.
        Until("the bag is closed", () => EntryPoints.Core.Runs.Play!.OpenMenu == null && !Main.itemList_.Object.Active);
    }

    void Choose(string code)
    {
        OpenBag();
        Do($"use {code}", () =>
        {
            var item = Run.Bag.Items.First(one => one.Type.Code == code);
            Main.ItemUse((uint)item.Id, KorvoItemMenuParameterConstant.MethodIndex_ItemUse);
        });
    }

    /// <summary>
    /// Works at once and adds no step, so it has to be called from within one, when the run exists.
    /// A code given twice makes two separate things.
    /// </summary>
    static void PutInBag(params string[] codes)
    {
        foreach (string code in codes) Run.Bag.Add(Run.NewItem(GameTables.Shared.Items[code]));
    }
}
