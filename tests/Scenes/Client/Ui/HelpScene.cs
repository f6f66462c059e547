/*
 * Walks through the help menu with taps and the back key, and then tests the texts behind its
 * pages. The menu is looked up anew in the scenes by Title and Rows, so the steps see the list
 * that is shown at that moment.
 */
using Quorlane.Client;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Opens the help: goes through its lists to a page and back, and then checks that every page has a text.</summary>
sealed class HelpScene : ClientScene
{
    Promise<int> closed = new();

    public HelpScene()
    {
        Do("open it", () => closed = DialogHelpMenu.Open(""));
        Until("it is open", () => Title == "遊び方");
        Check("there is no way back", () => Rows.Length > 2 && !Find("BackButton").Active);
        Look("the first list");
        Do("open a list", () => Player.Tap(Rows[0]));
        Check("it has a title and a way back", () => Title != "遊び方" && Find("BackButton").Active);
        Look("a list");
        // Needs a list with at least four visible rows, the fourth of which opens a page and not
        // another list.
        Do("read a page", () => Player.Tap(Rows[3]));
        Until("it is shown", () => ScreenLocker.IsOpenCommonDialog);
        Wait(0.4f);
        Look("a page");
        Tap("OkButton");
        Until("it has closed", () => !ScreenLocker.IsOpenCommonDialog);
        Wait(0.1f);
        Tap("BackButton");
        Check("the first list is back", () => Title == "遊び方" && !Find("BackButton").Active);
        Do("press back", Player.PressBack);
        // Closing the menu with the back key settles its promise with 1.
        Check("it has closed", () => closed.Value == 1 && !ScreenLocker.IsModaled);

        Do("open it at a list", () => closed = DialogHelpMenu.Open("LIST_THINGS"));
        Until("the list is open", () => Title.StartsWith("道具"));
        // Entries that begin with "LIST_" lead to lists and have no text of their own. For the
        // rest, the name is hashed to a message ID, and a result that begins with "#" counts as a
        // missing text.
        Check("every page has something to tell", () => GameData.Instance.ReadHelp().Select(page => KorvoV8.GetStringByKorvoCharArray(page.script))
            .All(page => page.StartsWith("LIST_") || !new Client.Shell.XString.ID((MESSAGE_MD_SCRIPT)SymbolHash.Of(page)).GetString().StartsWith('#')));
    }

    /// <summary>
    /// Gives an empty string while no menu exists, so Until can ask before it has opened.
    /// </summary>
    static string Title => Scenes.FindComponent<DialogHelpMenu>()?.Title.Text ?? "";
    static SceneObject[] Rows => [.. Scenes.FindComponent<DialogHelpMenu>()!.List.Content.Children.Where(row => row.Active)];
}
