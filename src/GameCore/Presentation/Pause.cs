namespace Quorlane.GameCore.Presentation;

/// <summary>A pause while a run is shown. It ends after some seconds, or earlier if the condition Until becomes true.</summary>
readonly record struct Pause(float Seconds, Func<bool>? Until = null)
{
    /// <summary>Returns a pause without a time limit, which ends when the condition becomes true.</summary>
    public static Pause WaitFor(Func<bool> condition) => new(float.PositiveInfinity, condition);
}
