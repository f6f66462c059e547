using Quorlane.Client.Boot;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>A step of a test scene. It does or checks one thing.</summary>
/// <param name="Picture">The name of the picture that is saved after this step when all scenes are photographed; null for no picture.</param>
public sealed record SceneStep(string Name, Func<Routine> Run, string? Picture = null);

/// <summary>
/// Opens one screen, control or part of the engine alone. The steps go through all its states and check them. In the browser a developer runs the
/// steps one by one; the tests run all of them.
/// </summary>
public abstract class TestScene
{
    const int MaxPatience = 60;

    readonly List<SceneStep> steps = [];

    public string Name => ScenePlayer.NameOf(GetType());
    public IReadOnlyList<SceneStep> Steps => steps;

    /// <summary>Whether the arrow keys control the scene instead of the browser's list.</summary>
    public virtual bool TakesArrows => false;

    /// <summary>The canvas on which the scene creates its interface.</summary>
    protected SceneObject Canvas { get; private set; } = null!;

    /// <summary>Creates the objects that the scene shows. The steps are declared in the constructor.</summary>
    protected abstract void Open();

    public void Begin()
    {
        SetDay.Begin();
        GameLoop.Reset();
        Window.IsClosing = false;
        // Start after the game's opening, because most scenes show what experienced players see.
        Bootstrap.EnableOpening = false;
        Canvas = new SceneObject("Canvas");
        Canvas.Add<Canvas>();
        Open();
    }

    /// <summary>Creates objects from the text of a layout. For layouts that only this scene needs.</summary>
    protected SceneObject Show(string layout) =>
        LayoutReader.Read(layout, Name, $"{GetType().Name}.cs", Layouts.Report).Copy(Canvas);

    protected void Do(string name, Action action) => steps.Add(new(name, async () =>
    {
        action();
        await Engine.Wait.NextFrame;
    }));

    protected void Do(string name, Func<Routine> action) => steps.Add(new(name, action));

    protected void Wait(float seconds) => steps.Add(new($"{seconds} s", async () => await Engine.Wait.Seconds(seconds)));

    /// <summary>Adds a step that waits until the condition holds, and fails after five seconds of game time.</summary>
    protected void Until(string name, Func<bool> holds) => steps.Add(new(name, async () =>
    {
        // Fail only if the processor has also worked for 20 seconds. Without a display, five seconds of game time pass too fast for steps with much
        // work. Time for which the machine does other work does not count.
        var begin = Environment.CpuUsage.TotalTime;
        for (double end = Clock.Now + 5; !holds(); await Engine.Wait.NextFrame)
            if (Clock.Now > end && (Environment.CpuUsage.TotalTime - begin).TotalSeconds > 20) throw new SceneFailure($"\"{name}\" did not come about. {Player.LastTouch}");
    }));

    protected void Check(string name, Func<bool> holds) => steps.Add(new(name, async () =>
    {
        if (!holds()) throw new SceneFailure($"\"{name}\" does not hold.");
        await Engine.Wait.NextFrame;
    }));

    /// <summary>Adds a step that saves a picture of the current state for reviews. The state after the last step always gets a picture.</summary>
    protected void Look(string name) => steps.Add(new($"look: {name}", async () => await Engine.Wait.NextFrame, name));

    /// <summary>Adds a step that taps the middle of an object. If the screen does not accept touches yet, the step waits a moment.</summary>
    protected void Tap(string path) => steps.Add(new($"tap {path}", async () =>
    {
        for (int i = 0; i < MaxPatience && !Pointers.Enabled; i++) await Engine.Wait.NextFrame;
        await Player.Tap(Find(path));
    }));

    /// <summary>
    /// Finds an object by its name, or by a path that begins with its name. Searches the canvas first, then all other objects, and prefers visible
    /// ones.
    /// </summary>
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
