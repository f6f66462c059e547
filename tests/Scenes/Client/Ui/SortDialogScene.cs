/*
 * Takes the sort dialog through cancelling, confirming, reloading and a warning, and compares the
 * list with the saved options. Equip stocks the warehouse, and Open clears the store and draws the
 * list. A tap on the header opens the dialog, and its promise leads to Fill, which redraws the
 * header and the icons from the current options. The steps depend on their order, because each
 * dialog starts from the choices left by the one before.
 */
using Quorlane.Client;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Client.Ui.Sorting;
using Quorlane.Client.Ui.Thumbnails;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Sorts and filters a warehouse with the sort dialog. Checks that the choices are still there after a restart.</summary>
sealed class SortDialogScene : PlayerScene
{
    const SortOption.Mode List = SortOption.Mode.ItemSelect;

    /// <summary>
    /// The kind of items that the dialog is asked about. It is read at each click on the header, so
    /// a step can change it before the next opening.
    /// </summary>
    SortOption.ItemMode shown;

    private protected override void Equip()
    {
        string[] codes =
            ["FIGHTER_ARMS_02_00", "GUNNER_ARMS_01_00", "WIZARD_ARMS_02_00", "RING_COUNTER_1", "COOK_ARMS_01_00", "ARMOR_03_00", "SCROLL_MAP"];
        // Product and remainder are taken from left to right, so the levels run 1, 4, 2, 5, 3, 1,
        // 4. They are out of order on purpose of the sort check, and two pairs are equal.
        for (int i = 0; i < codes.Length; i++) NewPlayer.Items.Add(new() { Id = 3000 + i, Code = codes[i], Level = 1 + i * 3 % 5 });
    }

    protected override void Open()
    {
        // Clears saved choices before anything reads them, so that a run does not start with the
        // sorting of an earlier one.
        KeyValueStore.Shared.Clear();
        shown = SortOption.ItemMode.None;
        base.Open();
        Show("""
            <layout anchor="fill">
              <use layout="ground/Backdrop"/>
              <image style="header"><text style="header-title" text="[M:IC45]倉庫"/></image>
              <use name="Header" layout="menu/SortHeader" anchor="top wide" margin="16 0" at="0 -108"/>
              <image style="panel" anchor="fill" margin="16 188 16 24">
                <grid name="Grid" anchor="fill" margin="20 32 18 0" cell="122 122" spacing="9 28"/>
              </image>
            </layout>
            """);
        var header = Canvas.Find("Header")!.Get<SortHeader>()!;
        header.OnClick.Add(() => header.Ask(new(List, shown)).Done(_ => Fill()));
        Fill();
    }

    public SortDialogScene()
    {
        Look("list");
        OpenDialog();
        Look("keys");
        Tap("Button:2");
        Tap("Card/Sort/Order");
        Tap("Tab2/Disable");
        Look("filters");
        Tap("Class:FIGHTER");
        Tap("Class:WIZARD");
        Look("chosen");
        Tap("CloseButton");
        // The sort key, the order and the filter were all changed above, but CloseButton must drop
        // them.
        Check("nothing has changed", () => Option is { ItemSortKey: ItemSortKey.Category, FilterEnabled: false });
        OpenDialog("Header/FilterPart");
        Check("whoever means the filter has it in front", () => Scenes.FindComponent<SortDialog>()!.FilterPanel.Active);
        Tap("CloseButton");

        OpenDialog();
        Tap("Button:3");
        Tap("Card/Sort/Order");
        Tap("Tab2/Disable");
        Tap("Class:FIGHTER");
        Tap("Class:WIZARD");
        Tap("OkButton");
        // The list is redrawn only after the dialog's promise has resolved, hence the wait.
        Until("the list shows the choice", () => Shown.Count(item => item.IsWeapon) == 3);
        // Empties the settings held in memory but not the store, so the next read has to bring
        // back what was saved.
        Do("start again", () => SortOption.SavedSortSettings.Clear());
        Do("read it", Fill);
        Check("the device remembers", () => Option is { ItemSortKey: ItemSortKey.Level, SortOrder: SortOrder.Desc, ClassFilter.Count: 2 });
        // Compares levels only, so items of equal level may stand in either order: 2, 1, 1 passes
        // and 1, 2, 1 does not.
        Check("it is in order", () => Shown.Where(item => item.IsWeapon).Select(item => item.Level).Order().Reverse()
            .SequenceEqual(Shown.Where(item => item.IsWeapon).Select(item => item.Level)));

        Do("show tools only", () => shown = SortOption.ItemMode.ConsumeItem);
        OpenDialog();
        Tap("OkButton");
        Until("it warns that tools have no level", () => ScreenLocker.IsOpenCommonDialog);
        Wait(0.4f);
        Look("warning");
        Tap("NoButton");
        // Refusing the warning must lead back to the sort dialog and not close it as well.
        Until("the dialog is still open", () => !ScreenLocker.IsOpenCommonDialog && Scenes.FindComponent<SortDialog>() != null);
    }

    static SortOption Option => SortOption.GetSortOptionByMode(List);
    /// <summary>
    /// Reads the items from the icons on the screen, in their order in the grid, so the checks see
    /// what the player sees.
    /// </summary>
    Item[] Shown => [.. Canvas.Find("Grid")!.GetBelow<ItemThumbnail>().Where(icon => icon.IsAlive).Select(icon => icon.Item!)];

    /// <summary>
    /// Taps the header, or the part of it that is named, and waits until the dialog exists.
    /// </summary>
    void OpenDialog(string by = "Header")
    {
        Tap(by);
        Until("the dialog is open", () => Scenes.FindComponent<SortDialog>() != null);
        Wait(0.1f);
    }

    void Fill()
    {
        Canvas.Find("Header")!.Get<SortHeader>()!.Redraw(Option);
        var grid = Canvas.Find("Grid")!;
        // Works on a copy of the children, since destroying an icon changes the list being walked.
        foreach (var old in grid.Children.ToArray()) old.DestroyNow();
        foreach (var item in Sorting.SortAndFilterItem(GameData.Instance.GetItemWarehouse(), Option))
            new SceneObject("Icon", grid).Add<ItemThumbnail>().Item = item;
    }
}
