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

    /// <summary>How often the state has come by a moment until a time.</summary>
    internal int Passes(float moment, float time) => time < moment ? 0 : Loops ? 1 + (int)((time - moment) / Length) : 1;
}

/// <summary>How one property of one part changes.</summary>
/// <param name="Path">Names of children from the animator's object down; empty for itself.</param>
sealed record MotionTrack(string Path, MotionProperty Property, Curve Curve);

/// <summary>A method that is called on the way, written as layouts write their handlers.</summary>
sealed record MotionCall(float Time, string Method);
