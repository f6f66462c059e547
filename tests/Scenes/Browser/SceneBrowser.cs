using Quorlane.Engine;
using Quorlane.GameCore.Stories;

namespace Quorlane.TestScenes;

/// <summary>
/// Lets a developer look through the test scenes. Shows the open scene, with a list of all scenes and of its steps beside it. Keys: Up and Down
/// change the scene, Enter runs the next step, End runs all steps, and Home opens the scene again.
/// </summary>
public sealed class SceneBrowser
{
    public const float Width = 744;

    readonly Dictionary<Type, StepState> results = [];
    readonly Type[] order;
    (Type Scene, int Steps)? wanted;
    BrowserPanel panel = null!;

    public SceneBrowser(Type first)
    {
        Groups = [.. ScenePlayer.All.GroupBy(GroupOf).OrderBy(g => g.Key, StringComparer.Ordinal)];
        order = [.. Groups.SelectMany(g => g)];
        OpenNow(first);
    }

    /// <summary>The types of all scenes, grouped by the folder of their files.</summary>
    public IReadOnlyList<IGrouping<string, Type>> Groups { get; }
    public Type Current { get; private set; } = null!;
    public ScenePlay Play { get; private set; } = null!;

    /// <summary>How far the list of scenes is scrolled down.</summary>
    public float ListOffset { get; set; }

    public StepState ResultOf(Type scene) => results.GetValueOrDefault(scene);

    /// <summary>Opens a scene after this frame, in place of the current one, and runs its first steps.</summary>
    public void Open(Type scene, int steps = 0) => wanted = (scene, steps);

    /// <summary>
    /// Runs the steps up to the given number. If this many have already run, or a step has failed, opens the scene again and starts with the first
    /// step.
    /// </summary>
    public void PlayTo(int count)
    {
        if (Play.StepsDone >= Math.Min(count, Play.Scene.Steps.Count) || Play.Failure != null) Open(Current, count);
        else Play.PlayTo(count);
    }

    public void Run()
    {
        LiveContent.Watch();
        while (Window.Next())
        {
            ReadKeys();
            if (LiveContent.Refresh())
            {
                Scripts.Reload(Path.Combine(Repository.Folder!, "content", "stories"));
                Open(Current, Play.StepsDone);
            }
            if (wanted is var (scene, steps))
            {
                OpenNow(scene);
                Play.PlayTo(steps);
            }
            Play.Advance();
            if (Play.Failure != null) results[Current] = StepState.Failed;
            else results[Current] = Play.IsDone ? StepState.Good : StepState.Open;
            panel.Show();
        }
    }

    void OpenNow(Type scene)
    {
        wanted = null;
        Play?.Dispose();
        Current = scene;
        Play = new(ScenePlayer.Create(scene));
        panel = BrowserPanel.Create(this);
    }

    void ReadKeys()
    {
        if (TextInput.Focused != null) return;
        foreach (var (_, key) in Input.Now.Strokes)
            switch (key)
            {
                case EditKey.Up or EditKey.Down when Play.Scene.TakesArrows: break;
                case EditKey.Up: Open(order[Math.Max(Array.IndexOf(order, Current) - 1, 0)]); break;
                case EditKey.Down: Open(order[Math.Min(Array.IndexOf(order, Current) + 1, order.Length - 1)]); break;
                case EditKey.Enter: PlayTo(Play.StepsDone + 1); break;
                case EditKey.End: PlayTo(int.MaxValue); break;
                case EditKey.Home: Open(Current); break;
            }
    }

    static string GroupOf(Type scene)
    {
        string folder = Path.Combine(Repository.Folder ?? "", "tests", "Scenes");
        var options = new EnumerationOptions { RecurseSubdirectories = true };
        string? file = Directory.Exists(folder) ? Directory.EnumerateFiles(folder, scene.Name + ".cs", options).FirstOrDefault() : null;
        string group = Path.GetRelativePath(folder, Path.GetDirectoryName(file) ?? folder);
        return group == "." ? "General" : group;
    }
}
