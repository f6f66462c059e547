/*
 * Shows a dialog with one row for each choice and answers the number of the row that was picked.
 * Ask builds the dialog, lets Add fill the rows, and then waits until a click has set the shared
 * answer or the player goes back. The dialog is destroyed on every way out, also when the wait
 * fails.
 */
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>One line of a list to choose from.</summary>
sealed record Choice(string Text, Sprite? Picture = null, string Detail = "", bool IsUsable = true, string Info = "");

/// <summary>Lets the player pick one thing of a list.</summary>
sealed class ChoiceList(SceneObject canvas)
{
    /// <summary>
    /// Two choices give a list 176 high, none still gives 88, and ten stop at 572.
    /// </summary>
    const float RowHeight = 88, MostHeight = 6.5f * RowHeight;

    /// <summary>The number of the chosen line, or -1 for none.</summary>
    public async Routine<int> Ask(string title, IEnumerable<Choice> choices, string message = "", string decline = "やめる")
    {
        var dialog = Layouts.Create("ground/DungeonChoices", canvas);
        try
        {
            // Null means not answered yet, which differs from -1 for declining. Going back leaves
            // it null and so ends as -1 too.
            int? answer = null;
            dialog.Find("Title")!.Get<Label>()!.Text = title;
            var text = dialog.Find("Message")!;
            (text.Get<Label>()!.Text, text.Active) = (message, message != "");
            dialog.Find("Decline")!.Get<Button>()!.Click.Add(() => answer = -1);
            dialog.Find("Decline")!.Find("Text")!.Get<Label>()!.Text = decline;
            int count = 0;
            foreach (var choice in choices) Add(dialog.Find("Choices")!, choice, count++, at => answer = at);
            // The card is as high as the list, up to a limit.
            dialog.Find("List")!.Rect!.Size = new(0, Math.Clamp(count * RowHeight, RowHeight, MostHeight));
            dialog.Find("Card")!.ScaleTo(1, 0.15f, Ease.OutBack).From(0.9f);
            await Wait.For(() => answer != null || Input.BackPressed);
            return answer ?? -1;
        }
        finally { dialog.Destroy(); }
    }

    static void Add(SceneObject list, Choice choice, int at, Action<int> choose)
    {
        var row = Layouts.Create("ground/DungeonChoice", list);
        // The number makes the row findable by name, as in a tap on "Choice0".
        row.Name = $"Choice{at}";
        row.Find("Icon")!.Active = choice.Picture != null;
        row.Find("Icon")!.Get<Image>()!.Sprite = choice.Picture;
        row.Find("Text")!.Get<Label>()!.Text = choice.Text;
        row.Find("Info")!.Get<Label>()!.Text = choice.Info;
        row.Find("Info")!.Active = choice.Info != "";
        row.Find("Detail")!.Get<Label>()!.Text = choice.Detail;
        var button = row.Get<Button>()!;
        // An unusable row stays in the list and keeps its number, so the answer still matches the
        // caller's order.
        button.Interactable = choice.IsUsable;
        button.Click.Add(() => choose(at));
    }
}
