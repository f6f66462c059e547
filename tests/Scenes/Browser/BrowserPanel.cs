using Quorlane.Engine;

namespace Quorlane.Scenes;

/// <summary>What the browser shows beside a scene.</summary>
public sealed class BrowserPanel : Component
{
    readonly Dictionary<Type, BrowserRow> scenes = [];
    readonly List<BrowserRow> steps = [];

    public SceneObject? SceneList { get; set; }
    public SceneObject? StepList { get; set; }
    public Label? Title { get; set; }
    public Label? Failure { get; set; }
    [NotAuthored] public SceneBrowser Browser { get; private set; } = null!;

    public static BrowserPanel Create(SceneBrowser browser)
    {
        var canvas = new SceneObject("Browser").Add<Canvas>();
        (canvas.Beside, canvas.Order) = (true, int.MaxValue);
        canvas.Object.KeepAcrossScenes();
        var panel = Layouts.Create("scenes/Browser", canvas.Object).Get<BrowserPanel>()!;
        panel.Browser = browser;
        panel.Fill();
        return panel;
    }

    public void PlayAll() => Browser.PlayTo(int.MaxValue);
    public void PlayNext() => Browser.PlayTo(Browser.Play.StepsDone + 1);
    public void Reopen() => Browser.Open(Browser.Current);

    public void Show()
    {
        foreach (var (scene, row) in scenes) row.Show(Browser.ResultOf(scene));
        for (int i = 0; i < steps.Count; i++) steps[i].Show(Browser.Play.StateOf(i));
        Failure!.Text = Browser.Play.Failure ?? "";
        Failure.Object.Parent!.Active = Browser.Play.Failure != null;
    }

    void Fill()
    {
        Title!.Text = Browser.Play.Scene.Name;
        foreach (var group in Browser.Groups)
        {
            Layouts.Create("scenes/GroupRow", SceneList).Find("Name")!.Get<Label>()!.Text = group.Key;
            foreach (var scene in group)
            {
                var row = scenes[scene] = BrowserRow.Create("scenes/SceneRow", SceneList!, ScenePlayer.NameOf(scene), () => Browser.Open(scene));
                row.Object.Find("Chosen")!.Active = scene == Browser.Current;
            }
        }
        foreach (var step in Browser.Play.Scene.Steps)
        {
            int upTo = steps.Count + 1;
            steps.Add(BrowserRow.Create("scenes/StepRow", StepList!, step.Name, () => Browser.PlayTo(upTo)));
        }
    }
}
