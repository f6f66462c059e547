namespace Quorlane.Engine;

/// <summary>The movements that an object tree knows, by name. An <see cref="Animator"/> begins with the first.</summary>
public sealed class MotionSet(string name, IReadOnlyList<MotionState> states)
{
    public string Name { get; } = name;
    public IReadOnlyList<MotionState> States { get; } = states;
    public MotionState? Find(string state) => States.FirstOrDefault(s => s.Name == state);
}

/// <summary>One movement.</summary>
/// <param name="Length">In seconds.</param>
/// <param name="Next">The state that follows when this one has ended.</param>
public sealed record MotionState(string Name, float Length, bool Loops, string? Next)
{
    internal List<MotionTrack> Tracks { get; } = [];
    internal List<MotionCall> Calls { get; } = [];

    /// <summary>The state comes by a moment on its way from one time to a later one, in any round.</summary>
    internal bool Passes(float moment, float from, float to)
    {
        if (!Loops) return from < moment && moment <= to;
        return MathF.Floor((from - moment) / Length) < MathF.Floor((to - moment) / Length);
    }
}

/// <summary>How one property of one part changes.</summary>
/// <param name="Path">Names of children from the animator's object down; empty for itself.</param>
sealed record MotionTrack(string Path, MotionProperty Property, Curve Curve);

/// <summary>A method that is called on the way, written as layouts write their handlers.</summary>
sealed record MotionCall(float Time, string Method);
