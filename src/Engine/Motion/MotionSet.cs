namespace Quorlane.Engine;

/// <summary>The motions of an object tree, by their names. An <see cref="Animator"/> begins with the first one.</summary>
public sealed class MotionSet(string name, IReadOnlyList<MotionState> states)
{
    public string Name { get; } = name;
    public IReadOnlyList<MotionState> States { get; } = states;
    public MotionState? Find(string state) => States.FirstOrDefault(s => s.Name == state);
}

/// <summary>A motion with a name, such as "Open".</summary>
/// <param name="Length">The length in seconds.</param>
/// <param name="Next">The state that begins when this one has ended; null if there is none.</param>
public sealed record MotionState(string Name, float Length, bool Loops, string? Next)
{
    internal List<MotionTrack> Tracks { get; } = [];
    internal List<MotionCall> Calls { get; } = [];

    /// <summary>Returns how often the state has passed a moment up to a certain time. A loop passes the moment once in each round.</summary>
    internal int CountPasses(float moment, float time)
    {
        if (time < moment) return 0;
        return Loops ? 1 + (int)((time - moment) / Length) : 1;
    }
}

/// <summary>How one property of one part changes during a state.</summary>
/// <param name="Path">The names of the objects down to the part; empty for the animator's object itself.</param>
sealed record MotionTrack(string Path, MotionProperty Property, Curve Curve);

/// <summary>A method that is called while a motion plays. If the motion loops, the method is called once in each round.</summary>
/// <param name="Time">The time of the call, in seconds after the start of the motion or round.</param>
/// <param name="Method">The name of the method, and its argument in brackets if it has one, such as "Method(argument)".</param>
sealed record MotionCall(float Time, string Method);
