using Quorlane.Engine;
using Quorlane.TestScenes;

namespace Quorlane.Tests;

/// <summary>A test that begins with an empty engine. It fails if the engine reports an error that the test does not expect.</summary>
public abstract class EngineTest : IDisposable
{
    protected const float FrameTime = 1 / 60f;

    readonly List<string> errors = [];
    readonly List<string> notes = [];

    protected EngineTest()
    {
        SetDay.Begin();
        GameLoop.Reset();
        // Remove the input device of the previous test, because it may still hold a finger on the screen.
        Input.Device = null;
        Log.Written += Hear;
    }

    public virtual void Dispose()
    {
        Log.Written -= Hear;
        Input.Device = null;
        GameLoop.Reset();
        Assert.True(errors.Count == 0, string.Join('\n', errors));
    }

    protected static void Frames(int count = 1, float seconds = FrameTime)
    {
        for (int i = 0; i < count; i++) Window.ShowFrame(seconds);
    }

    /// <summary>Records that something has happened.</summary>
    protected void AddNote(string what) => notes.Add(what);

    /// <summary>Returns everything that was recorded since the last call, in order.</summary>
    protected string TakeNotes()
    {
        string all = string.Join(' ', notes);
        notes.Clear();
        return all;
    }

    /// <summary>Returns the errors that the engine has reported so far. The test then counts them as expected.</summary>
    protected string[] TakeErrors()
    {
        string[] all = [.. errors];
        errors.Clear();
        return all;
    }

    void Hear(LogLevel level, string text)
    {
        if (level == LogLevel.Error) errors.Add(text);
    }
}
