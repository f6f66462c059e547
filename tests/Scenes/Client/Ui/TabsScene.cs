/*
 * Sets up tab strips with different features and checks that the tabs of the first one change the
 * card around it. The strip calls methods of IconPages by the names in the layout, and those
 * methods refill the grid. The steps tap tabs, count the icons, wait for late pictures and then
 * change the full strip.
 */
using Quorlane.Client.Ui.Widgets;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>
/// Shows rows of tabs: one that changes the contents of a card, one with sorting and filtering, one in the colours of a difficulty, and one with
/// pictures.
/// </summary>
sealed class TabsScene : ClientScene
{
    protected override void Open()
    {
        base.Open();
        // The names in onclickarray belong to tabs 1 to 3 in order and must match the public
        // methods of IconPages. Renaming a method there would break the link without an error from
        // the compiler.
        Show("""
            <layout anchor="fill">
              <image style="header"><text style="header-title" text="見出し"/></image>
              <image name="Icons" component="IconPages" style="card" anchor="top wide" margin="24 0" height="304" at="0 -190">
                <grid name="Grid" anchor="fill" margin="32 32" cell="64 64" spacing="13 16"/>
                <node name="Pages" anchor="top wide" height="72" at="0 70" component="CommonTab UITextTabExtension" showtabline="no"
                  tab_message_1="MISSION_SELECT_SYSTEM__LIST_TAB_TEXT_CATEGORY_MASTER" tab_message_2="MISSION_SELECT_SYSTEM__LIST_TAB_TEXT_CATEGORY_BOOK"
                  tab_message_3="MISSION_SELECT_SYSTEM__LIST_TAB_TEXT_CATEGORY_FRIEND" onclickarray="ShowClasses, ShowTerrains, ShowPeople"/>
              </image>
              <node name="Sorted" anchor="top wide" margin="24 0" height="76" at="0 -560" component="CommonTab UITextTabExtension"
                  showgradationimage="yes" showsortbutton="yes" showrefinebutton="yes"
                sortname="昇順" tab_sort_message="SORT_DIALOG__BUTTON_SORT_LEVEL" tab_refine_message="SORT_DIALOG__TAB_FILTER"
                tab_message_1="MISSION_SELECT_SYSTEM__LIST_TAB_TEXT_CATEGORY_DAILY" tab_message_2="MISSION_SELECT_SYSTEM__LIST_TAB_TEXT_CATEGORY_SCENARIO"/>
              <node name="Full" anchor="top wide" margin="24 0" height="76" at="0 -690" component="CommonTab UITextTabExtension" showbg="yes"
                tab_message_1="MISSION_SELECT_SYSTEM__LIST_TAB_TEXT_CATEGORY_DAILY" tab_message_2="MISSION_SELECT_SYSTEM__LIST_TAB_TEXT_CATEGORY_SCENARIO"
                tab_message_3="MISSION_SELECT_SYSTEM__LIST_TAB_TEXT_CATEGORY_BOOK" tab_message_4="MISSION_SELECT_SYSTEM__LIST_TAB_TEXT_CATEGORY_CRAFT"
                tab_message_5="MISSION_SELECT_SYSTEM__LIST_TAB_TEXT_CATEGORY_FRIEND" tab_message_6="MISSION_SELECT_SYSTEM__LIST_TAB_TEXT_CATEGORY_MASTER"/>
              <node name="Pictures" anchor="top wide" margin="24 0" height="76" at="0 -820" component="TabBase" showrefinebutton="yes"
                highlightimagearray="UI_ClassIcon_FIGHTER, UI_ClassIcon_WIZARD, UI_ClassIcon_COOK"
                disableimagearray="UI_ClassIcon_FIGHTER, UI_ClassIcon_WIZARD, UI_ClassIcon_COOK"/>
            </layout>
            """);
    }

    public TabsScene()
    {
        Wait(0.1f);
        // Positions count from 0, so 1 is the second tab. A tab that is not selected shows its
        // disabled object, and that is what gets the tap.
        Do("choose the second tab", () => Player.Tap(Tabs("Pages").impl!.tabDisableObject[1].Object));
        // Seven is the number of terrains without the first and the last value of their enum. A
        // new terrain changes this number.
        Check("it is selected, and the card shows its icons", () => Tabs("Pages").currentTab == 1 && Canvas.Find("Grid")!.Children.Count == 7);
        Do("choose the third", () => Player.Tap(Tabs("Pages").impl!.tabDisableObject[2].Object));
        // The four places exist at once, but their pictures arrive later, so this waits until none
        // is empty.
        Until("pictures have come", () => Canvas.Find("Grid")!.GetBelow<Image>().All(image => image.Sprite != null));
        Do("tint the full strip", () => Tabs("Full").SetDifficulty(CommonTab.Difficulty.HARD));
        // Hides the fourth tab of six, one from the middle, so that the strip has to deal with a
        // gap.
        Do("hide a tab", () => Tabs("Full").SetTabVisible(3, false));
    }

    CommonTab Tabs(string name) => Canvas.Find(name)!.Get<CommonTab>()!;
}

/// <summary>Fills a grid with the icons of a kind of item, or with characters.</summary>
sealed class IconPages : Component
{
    /// <summary>
    /// The range leaves out the first and the last value of the enum: of nine values, those at
    /// positions 1 to 7 remain.
    /// </summary>
    public void ShowClasses() => Show(64, 64, Enum.GetValues<dg.xclass.Index>()[1..^1].Select(IconManager.GetClassIcon));
    public void ShowTerrains() => Show(64, 64, Enum.GetValues<dg.terrain.Index>()[1..^1].Select(IconManager.GetTerrainIcon));

    public void ShowPeople()
    {
        // Four empty sprites create four places with no picture yet. Each load then fills its own
        // place, so the pictures may arrive in any order.
        var places = Show(141, 240, new Sprite?[4]);
        foreach (var (image, name) in places.Zip(["st_akari", "st_minato", "st_ririka", "st_kuroe"]))
            IconManager.GetLargeImage(name, image.Object).Done(picture => image.Sprite = picture);
    }

    /// <summary>
    /// Shows what the first tab stands for, so the card is filled before any tap.
    /// </summary>
    protected override void OnStart() => ShowClasses();

    /// <summary>
    /// Replaces the grid's contents with one image per icon and returns the images in the same
    /// order, so a caller can fill them later. A null icon still gets its place.
    /// </summary>
    Image[] Show(float width, float height, IEnumerable<Sprite?> icons)
    {
        var grid = Object.Find("Grid")!;
        grid.Get<Grid>()!.Cell = new(width, height);
        // The old icons go at once, so the grid holds only new ones when the count is checked. The
        // copy is needed because destroying changes the children.
        foreach (var old in grid.Children.ToArray()) old.DestroyNow();
        // The spread runs the query once and keeps the images. Returned as a plain query, it would
        // create new objects each time it was walked.
        return [.. icons.Select(icon =>
        {
            var image = new SceneObject("Icon", grid).Add<Image>();
            image.Sprite = icon;
            image.KeepAspect = true;
            return image;
        })];
    }
}
