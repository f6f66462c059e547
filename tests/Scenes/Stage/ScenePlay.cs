using Quorlane.Engine;
using Quorlane.GameCore;

namespace Quorlane.TestScenes;

public enum StepState { Open, Running, Good, Failed }

/// <summary>
/// Runs the steps of one test scene. The caller shows the frames and calls `Advance` between them. Stops when a step fails, or when the engine
/// reports an error.
/// </summary>
public sealed class ScenePlay : IDisposable
{
    /// <summary>
    /// A step that does not end fails when both this many frames and this many seconds of processor time have passed. Without a display, frames
    /// alone would pass too fast for steps with much work.
    /// </summary>
    const int MaxFrames = 60 * 60, MaxSeconds = 30;

    readonly List<string> errors = [];
    Promise? running;
    int next, end, frames;
    TimeSpan begun;

    /// <summary>Opens the scene in an empty world.</summary>
    public ScenePlay(TestScene scene)
    {
        Scene = scene;
        Log.Written += Hear;
        Trouble.Told += Log.Error;
        Player.TakeOverInput();
        try { scene.Begin(); }
        catch (Exception error) { Failure = $"The scene cannot be opened: {error}"; }
    }

    public TestScene Scene { get; }

    /// <summary>Why the scene failed; null if it did not.</summary>
    public string? Failure { get; private set; }
    public bool IsPlaying => Failure == null && (running != null || next < end);
    public int StepsDone => next;
    public bool IsDone => next == Scene.Steps.Count;

    /// <summary>Called after each step that succeeded.</summary>
    public event Action<SceneStep>? StepDone;

    public StepState StateOf(int step)
    {
        if (step != next) return step < next ? StepState.Good : StepState.Open;
        if (Failure != null) return StepState.Failed;
        return running != null ? StepState.Running : StepState.Open;
    }

    /// <summary>Lets the scene continue until the given number of its steps has run.</summary>
    public void PlayTo(int count) => end = Math.Min(count, Scene.Steps.Count);

    /// <summary>Ends the current step if it is finished, and begins the next. Called between two frames.</summary>
    public void Advance()
    {
        if (running != null) Follow(Scene.Steps[next], running);
        else Failure ??= Reported;
        if (Failure != null || running != null || next >= end) return;
        frames = 0;
        begun = Environment.CpuUsage.TotalTime;
        running = Scene.Steps[next].Run().AsPromise();
    }

    public void Dispose()
    {
        Trouble.Told -= Log.Error;
        Log.Written -= Hear;
    }

    void Follow(SceneStep step, Promise run)
    {
        if (!run.IsSettled)
        {
            frames++;
            bool isTooLong = frames >= MaxFrames && (Environment.CpuUsage.TotalTime - begun).TotalSeconds >= MaxSeconds;
            if (!isTooLong) return;
        }
        running = null;
        Failure = run switch
        {
            { IsSettled: false } => $"The step \"{step.Name}\" does not end.",
            { Error: SceneFailure known } => known.Message,
            { Error: { } error } => $"The step \"{step.Name}\" failed: {error}",
            _ => Reported,
        };
        if (Failure != null) return;
        next++;
        StepDone?.Invoke(step);
    }

    string? Reported => errors.Count > 0 ? string.Join('\n', errors) : null;

    void Hear(LogLevel level, string text)
    {
        if (level == LogLevel.Error) errors.Add(text);
    }
}
