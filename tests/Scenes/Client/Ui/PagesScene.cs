/*
 * Opens each page by its name under the "page:" scheme, takes its picture and closes it with the
 * back key. The last page stays open, and the steps after the loop follow one of its links and
 * come back.
 */
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Opens the game's own web pages, and follows the links between them.</summary>
sealed class PagesScene : ClientScene
{
    static DialogWebView? Dialog => Scenes.FindComponent<DialogWebView>();

    public PagesScene()
    {
        foreach (string page in (string[])["welcome", "bingo", "wanted", "new_year", "market_day", "news"])
        {
            Do($"open {page}", () => DialogWebView.Open($"page:{page}"));
            Wait(0.5f);
            Look(page);
            // The news page is kept, because the link to follow is on it.
            if (page != "news") Do("close it", Player.PressBack);
            Wait(0.5f);
        }
        Do("follow a link", () => Player.Tap(Dialog!.Page.Lines.Content.Children.Last(row => row.Name == "Link")));
        Check("there is a way back", () => Dialog!.Page.CanGoBack);
        // The same key does two things: with a page to return to it goes back, and only on the
        // first page does it close the dialog.
        Do("go back", Player.PressBack);
        Check("the first page is there again", () => Dialog is { Page.CanGoBack: false });
        Do("close it", Player.PressBack);
        Until("it is closed", () => Dialog == null);
    }
}
