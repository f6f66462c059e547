namespace Quorlane.GameCore.Runs;

/// <summary>Keeps the run that is in progress.</summary>
sealed class RunKeeper
{
    public Play? Play { get; set; }
}
