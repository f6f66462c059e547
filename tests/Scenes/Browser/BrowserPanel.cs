/*
 * Builds the browser's side panel from a layout and keeps its rows in step with the SceneBrowser.
 * Create fills both lists once; Show then copies results, step states and the failure into the
 * existing rows. Clicks go the other way, to the browser's Open and PlayTo. The scroll offset is
 * kept in the browser, so a new panel continues where the last one stood.
 */
using System.Numerics;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>The panel beside the open test scene, with the list of all scenes and the steps of the open one.</summary>
public sealed class BrowserPanel : Component
{
    readonly Dictionary<Type, BrowserRow> scenes = [];
    /// <summary>
    /// In the order of the scene's steps, so that an index here is also the index for StateOf.
    /// </summary>
    readonly List<BrowserRow> steps = [];

    public SceneObject SceneList { get; set; } = null!;
    public SceneObject StepList { get; set; } = null!;
    public Label Title { get; set; } = null!;
    public Label Failure { get; set; } = null!;
    [NotAuthored] public SceneBrowser Browser { get; private set; } = null!;

    public static BrowserPanel Create(SceneBrowser browser)
    {
        var canvas = new SceneObject("Browser").Add<Canvas>();
        canvas.Beside = true;
        canvas.Order = int.MaxValue;
        canvas.Object.KeepAcrossScenes();
        var panel = Layouts.Create("scenes/Browser", canvas.Object).Get<BrowserPanel>()!;
        // The order matters: Fill reads Browser, Arrange needs the filled rows, and Reveal needs
        // the positions that Arrange has set. The old offset is restored before Reveal, so the
        // list moves only if the current scene would be out of sight.
        panel.Browser = browser;
        panel.Fill();
        canvas.Arrange();
        panel.SceneList.Rect!.AnchoredPosition += new Vector2(0, browser.ListOffset);
        Reveal(panel.scenes[browser.Current].Object);
        return panel;
    }

    public void PlayAll() => Browser.PlayTo(int.MaxValue);
    /// <summary>
    /// PlayTo takes a number of steps, not an index: with 2 steps done, this asks for 3.
    /// </summary>
    public void PlayNext() => Browser.PlayTo(Browser.Play.StepsDone + 1);
    public void Reopen() => Browser.Open(Browser.Current);

    public void Show()
    {
        Browser.ListOffset = SceneList.Rect!.AnchoredPosition.Y;
        foreach (var (scene, row) in scenes) row.Show(Browser.ResultOf(scene));
        Failure.Text = Browser.Play.Failure ?? "";
        Failure.Object.Parent!.Active = Browser.Play.Failure != null;
        for (int i = 0; i < steps.Count; i++)
        {
            // An unchanged row is skipped, so the list scrolls only when a step changes its state
            // and otherwise stays where the user has scrolled it.
            if (!steps[i].Show(Browser.Play.StateOf(i))) continue;
            Object.GetAbove<Canvas>()!.Arrange();
            Reveal(steps[i].Object);
        }
    }

    /// <summary>Scrolls a list only as far as needed to show one of its rows.</summary>
    static void Reveal(SceneObject row)
    {
        var list = row.Parent!.Rect!;
        float height = row.Rect!.Size.Y, view = row.Parent.Parent!.Rect!.Size.Y;
        float above = -row.Position.Y - height, below = -row.Position.Y + height - view;
        // For a row at -600 with height 40 in a view of 400, the offset is held between 240 and
        // 560: 0 becomes 240, and 300 stays. The view must be at least two rows high, or the lower
        // bound can exceed the upper one and Math.Clamp throws.
        list.AnchoredPosition = new(list.AnchoredPosition.X, Math.Clamp(list.AnchoredPosition.Y, Math.Max(0, below), Math.Max(0, above)));
    }

    void Fill()
    {
        Title.Text = Browser.Play.Scene.Name;
        foreach (var group in Browser.Groups)
        {
            Layouts.Create("scenes/GroupRow", SceneList).Find("Name")!.Get<Label>()!.Text = group.Key;
            foreach (var scene in group)
            {
                var row = scenes[scene] = BrowserRow.Create("scenes/SceneRow", SceneList, ScenePlayer.NameOf(scene), () => Browser.Open(scene));
                row.Object.Find("Chosen")!.Active = scene == Browser.Current;
            }
        }
        foreach (var step in Browser.Play.Scene.Steps)
        {
            // Copied into a local because the action runs later, when steps.Count has grown. The
            // third row keeps 3 and plays up to and including its own step.
            int upTo = steps.Count + 1;
            steps.Add(BrowserRow.Create("scenes/StepRow", StepList, step.Name, () => Browser.PlayTo(upTo)));
        }
    }
}
