using Quorlane.Client.Boot;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>One thing that a scene does or checks.</summary>
/// <param name="Picture">When pictures of all scenes are made, one of this name is taken after the step.</param>
public sealed record SceneStep(string Name, Func<Routine> Run, string? Picture = null);

/// <summary>
/// Opens one screen, control or part of the engine alone. Its steps bring about every state and check it;
/// a person runs them one by one in the browser, the tests run them all.
/// </summary>
public abstract class TestScene
{
    const int MaxPatience = 60;

    readonly List<SceneStep> steps = [];

    public string Name => ScenePlayer.NameOf(GetType());
    public IReadOnlyList<SceneStep> Steps => steps;

    /// <summary>The arrow keys are for the scene, not for the browser.</summary>
    public virtual bool TakesArrows => false;

    /// <summary>The interface that the scene fills.</summary>
    protected SceneObject Canvas { get; private set; } = null!;

    /// <summary>Makes what the scene shows. Steps are declared in the constructor.</summary>
    protected abstract void Open();

    public void Begin()
    {
        SetDay.Begin();
        GameLoop.Reset();
        Window.IsClosing = false;
        // Who plays a scene has been in the school for long.
        Bootstrap.EnableOpening = false;
        Canvas = new SceneObject("Canvas");
        Canvas.Add<Canvas>();
        Open();
    }

    /// <summary>Adds what a layout text describes, for things that only this scene needs.</summary>
    protected SceneObject Show(string layout) =>
        LayoutReader.Read(layout, Name, $"{GetType().Name}.cs", Layouts.Report).Copy(Canvas);

    protected void Do(string name, Action action) => steps.Add(new(name, async () =>
    {
        action();
        await Engine.Wait.NextFrame;
    }));

    protected void Do(string name, Func<Routine> action) => steps.Add(new(name, action));

    protected void Wait(float seconds) => steps.Add(new($"{seconds} s", async () => await Engine.Wait.Seconds(seconds)));

    /// <summary>Waits until something holds, and fails after five seconds of game time.</summary>
    protected void Until(string name, Func<bool> holds) => steps.Add(new(name, async () =>
    {
        // Without a display frames are far shorter than the time they stand for, but work takes as long as ever. Waiting for a busy machine does not count.
        var begin = Environment.CpuUsage.TotalTime;
        for (double end = Clock.Now + 5; !holds(); await Engine.Wait.NextFrame)
            if (Clock.Now > end && (Environment.CpuUsage.TotalTime - begin).TotalSeconds > 20) throw new SceneFailure($"\"{name}\" did not come about. {Player.LastTouch}");
    }));

    protected void Check(string name, Func<bool> holds) => steps.Add(new(name, async () =>
    {
        if (!holds()) throw new SceneFailure($"\"{name}\" does not hold.");
        await Engine.Wait.NextFrame;
    }));

    /// <summary>A state worth seeing: reviews get a picture of it. The state after the last step is always among them.</summary>
    protected void Look(string name) => steps.Add(new($"look: {name}", async () => await Engine.Wait.NextFrame, name));

    /// <summary>Touches the middle of an object as a player would, who waits a moment when the screen does not answer yet.</summary>
    protected void Tap(string path) => steps.Add(new($"tap {path}", async () =>
    {
        for (int i = 0; i < MaxPatience && !Pointers.Enabled; i++) await Engine.Wait.NextFrame;
        await Player.Tap(Find(path));
    }));

    /// <summary>Something on the canvas or else anywhere, by its name or by a path that begins with it. What is seen comes before what waits to be.</summary>
    protected SceneObject Find(string path)
    {
        string[] parts = path.Split('/', 2);
        return Canvas.FindPath(path) ?? Canvas.Find(path)
            ?? Scenes.AllObjects().Where(at => at.IsAlive && at.Name == parts[0]).OrderByDescending(at => at.ActiveInTree)
                .Select(first => parts.Length > 1 ? first.FindPath(parts[1]) : first).FirstOrDefault(found => found != null)
            ?? throw new SceneFailure($"There is no \"{path}\".");
    }
}

public sealed class SceneFailure(string message) : Exception(message);
