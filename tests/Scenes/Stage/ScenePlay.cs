using Quorlane.Engine;
using Quorlane.GameCore;

namespace Quorlane.TestScenes;

public enum StepState { Open, Running, Good, Failed }

/// <summary>
/// One scene being played: its steps begin and end between frames that somebody else shows.
/// A step that fails, or during which the engine reports an error, ends the play.
/// </summary>
public sealed class ScenePlay : IDisposable
{
    /// <summary>No step takes longer than this many frames, and as many seconds of work: without a display frames fly by, but work takes as long as ever.</summary>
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
        Player.Join();
        try { scene.Begin(); }
        catch (Exception error) { Failure = $"The scene cannot be opened: {error}"; }
    }

    public TestScene Scene { get; }

    /// <summary>What went wrong, if anything.</summary>
    public string? Failure { get; private set; }
    public bool IsPlaying => Failure == null && (running != null || next < end);
    public int StepsDone => next;
    public bool IsDone => next == Scene.Steps.Count;

    /// <summary>Told after each step that went well.</summary>
    public event Action<SceneStep>? StepDone;

    public StepState StateOf(int step)
    {
        if (step != next) return step < next ? StepState.Good : StepState.Open;
        return Failure != null ? StepState.Failed : running != null ? StepState.Running : StepState.Open;
    }

    /// <summary>Lets the next steps run, up to a number of all.</summary>
    public void PlayTo(int count) => end = Math.Min(count, Scene.Steps.Count);

    /// <summary>Ends a step that is done and begins the next. Called between two frames.</summary>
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
        if (!run.IsSettled && (++frames < MaxFrames || (Environment.CpuUsage.TotalTime - begun).TotalSeconds < MaxSeconds)) return;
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
