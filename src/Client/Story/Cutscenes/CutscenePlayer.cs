using static Quorlane.Client.Story.CutsceneSystem;

namespace Quorlane.Client.Story;

/// <summary>Plays one cut-scene, and restores everything afterwards.</summary>
abstract class CutscenePlayer(string controlSymbol, string dataPath, bool isAtPlayer, CutsceneType type)
{
    protected string Symbol => controlSymbol;
    protected string Path => dataPath;

    /// <summary>Whether all actors start at the position of the first party member, instead of where they stand.</summary>
    protected bool IsAtPlayer => isAtPlayer;
    public CutsceneType Type => type;

    public bool IsFinished { get; protected set; }

    /// <summary>Whether the player has skipped the cut-scene.</summary>
    public bool IsSkippedByPlayer { get; set; }

    public abstract float CurrentTime { get; }
    public abstract float Duration { get; }
    public bool IsAtLastFrame => !IsFinished && CurrentTime + 1f / Clock.TargetRate >= Duration;

    public abstract Routine SetupCutscenePlayer();
    protected abstract void SettingBeforePlay();
    protected abstract void Play();
    public abstract void Skip();
    public abstract void Terminate();

    /// <summary>Starts the cut-scene. If it cannot be played, it ends at once.</summary>
    public void Start()
    {
        try
        {
            SettingBeforePlay();
            Play();
        }
        catch (Exception error)
        {
            Log.Error($"The cut-scene \"{dataPath}\" cannot be played", error);
            Skip();
        }
    }
}
