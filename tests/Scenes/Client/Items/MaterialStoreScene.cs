/*
 * Walks from the item menu through the table of materials and the store to the exchange screen,
 * and trades there in both directions. The counts given at the start are made for the cases that
 * follow: too few, enough for one, and no room for the result. Choose and Exchange do the repeated
 * taps, and Store reads the core player's counts for the checks. Mode switches the direction and
 * stays as it is, so the steps must switch it back before they trade upwards again.
 */
using Quorlane.Client.Hub;
using Quorlane.Client.Items;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;

namespace Quorlane.TestScenes;

/// <summary>Exchanges five pieces of a material for one of the next grade, and back again.</summary>
sealed class MaterialStoreScene : GameScene
{
    const string Buttons = "CommonDialogStairCtrl/Content/Buttons";

    static SceneObject Screen => GroundMain.Instance!.CurrentFrame!;
    static Dictionary<string, int> Store => EntryPoints.Core.Player.Purse.Materials;

    public MaterialStoreScene()
    {
        Do("read all news", News.Read);
        Do("get materials", () =>
        {
            // Five pieces make one of the next grade. So 2 of METAL_LEAD_1 are too few, 7 of
            // METAL_CLOCK_1 are enough for one exchange, and GRAIN_RED has plenty while the shelf
            // of its result, CRYSTAL_RED, is full.
            foreach (var (code, count) in ((string, int)[])
                    [("ELEMENT_GEAR", 12), ("ELEMENT_STEEL", 2), ("METAL_LEAD_1", 2), ("METAL_CLOCK_1", 7), ("GRAIN_RED", 9999), ("CRYSTAL_RED", 9999), ("ELEMENT_CLOTH", 4)])
                EntryPoints.Core.Player.Receive(new(Rules.RewardSort.Item, code, count));
        });
        Do("open the menu", () => GroundMain.Instance!.OnOpenItemMenu());
        Arrive("GroundItemTopMenu");
        Look("the menu");
        Press("Card/List/Materials/Table");
        Arrive("SozaiWindowBase");
        Look("the table");
        Press("Choose");
        Look("what can be exchanged");
        Do("choose one", () => Player.Tap(Screen.FindPath("Card/Table/Grade1/Cells/Line1/Select")!));
        Until("it is open", () => ScreenLocker.IsModaled && !ScreenLocker.IsLocked);
        Wait(0.5f);
        Look("its exchange");
        Do("close it", Player.PressBack);
        Wait(0.5f);
        Press("Back");
        Press("Tabs/CommonTab/Strip/Tab3/Disable");
        Look("the table of others");
        Do("go back", Player.PressBack);
        Arrive("GroundItemTopMenu");
        Press("Card/List/Materials/Store");
        Arrive("SozaiWindowList");
        Look("metals");
        Choose("ELEMENT_GEAR");
        Until("it tells of it", () => ScreenLocker.IsModaled && !ScreenLocker.IsLocked);
        Wait(0.5f);
        Look("one of them");
        Do("close it", Player.PressBack);
        Wait(0.5f);
        Press("Tabs/CommonTab/Strip/Tab3/Disable");
        Look("others");
        Press("Buttons/Exchange");
        Arrive("SozaiWindowFusion0323");
        Press("Tabs/CommonTab/Strip/Tab1/Disable");
        Look("nothing chosen");
        Choose("METAL_LEAD_1");
        Until("two are not enough", () => Scenes.FindComponent<CommonDialog>() != null);
        Wait(0.5f);
        Look("too few");
        Do("close it", Player.PressBack);
        Wait(0.5f);
        // Moves the list to its lower end, to bring METAL_CLOCK_1 into reach before it is chosen.
        Do("look further down", () => Screen.FindPath("Card/Metals")!.Get<ScrollView>()!.NormalizedPosition = new(0, 0));
        Choose("METAL_CLOCK_1");
        Look("five make one");
        Exchange("one more grade");
        // 7 - 5 leaves 2 of the lower grade, and 0 + 1 makes 1 of the higher.
        Check("five have become one", () => (Store["METAL_CLOCK_1"], Store["METAL_CLOCK_2"]) == (2, 1));
        Press("Exchange/Buttons/Mode");
        Choose("METAL_CLOCK_2");
        Look("one is broken up");
        Exchange("back again");
        // Breaking up is not the reverse at the same rate: one piece gives back one, not five. So
        // 2 + 1 makes 3, and 1 - 1 leaves 0.
        Check("it has become one of the grade before", () => (Store["METAL_CLOCK_1"], Store["METAL_CLOCK_2"]) == (3, 0));
        Press("Exchange/Buttons/Mode");
        Press("Tabs/CommonTab/Strip/Tab2/Disable");
        Choose("GRAIN_RED");
        // The quantity begins at 1, so two taps make it 3.
        Press("Exchange/Card/Quantity/More");
        Press("Exchange/Card/Quantity/More");
        Look("three for a full shelf");
        Press("Exchange/Buttons/Decide");
        AnswerQuestion("all three?");
        Until("it warns", () => ScreenLocker.IsOpenCommonDialog && !ScreenLocker.IsLocked);
        Wait(0.5f);
        Look("the shelf is full");
        Do("leave it", Player.PressBack);
        Wait(0.5f);
        // Both counts matter: the material must not be taken, and the full shelf must not go
        // beyond 9999.
        Check("nothing is lost", () => (Store["GRAIN_RED"], Store["CRYSTAL_RED"]) == (9999, 9999));
        Do("go back", Player.PressBack);
        Arrive("SozaiWindowList");
        Look("back on the same tab");
    }

    /// <summary>
    /// Looks through the objects of the screen for a place that shows this material. Objects
    /// without a MaterialPlace give null, and unknown places are passed over before their code is
    /// asked for. First throws if the material is not on the open tab.
    /// </summary>
    void Choose(string code)
    {
        Do($"choose {code}", () =>
            Player.Tap(Screen.Tree(false).Select(at => at.Get<MaterialPlace>()).First(place => place?.IsKnown == true && CodeOf(place) == code)!.Thumbnail.Object));
        Wait(0.3f);
    }

    static string CodeOf(MaterialPlace place) => GameCore.Data.MasterTables.Shared.Of<Records.dg.item.DataInfo>().CodeOf(place.Material.itemIndex)!;

    /// <summary>
    /// Needs a material chosen beforehand, and fits just exchanges that succeed. The look after 0.4
    /// seconds catches the exchange under way, and the dialog that ends it is closed, so that the
    /// next step finds the screen free.
    /// </summary>
    void Exchange(string name)
    {
        Press("Exchange/Buttons/Decide");
        AnswerQuestion($"{name}?");
        Wait(0.4f);
        Look($"{name}, under way");
        Until("it is done", () => ScreenLocker.IsOpenCommonDialog && !ScreenLocker.IsLocked);
        Wait(0.5f);
        Look(name);
        Do("close it", Player.PressBack);
        Wait(0.5f);
    }

    void Press(string path) => Do($"tap {path}", () => Player.Tap(Screen.FindPath(path)!));
}
