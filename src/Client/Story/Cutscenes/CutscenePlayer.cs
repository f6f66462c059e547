using static Quorlane.Client.Story.CutsceneSystem;

namespace Quorlane.Client.Story;

/// <summary>One cut-scene, from the request until everything is as it was.</summary>
abstract class CutscenePlayer(string controlSymbol, string dataPath, bool isAtPlayer, CutsceneType type)
{
    protected string Symbol => controlSymbol;
    protected string Path => dataPath;

    /// <summary>Everybody takes his place around the first of the party instead of acting where he stands.</summary>
    protected bool IsAtPlayer => isAtPlayer;
    public CutsceneType Type => type;

    public bool IsFinished { get; protected set; }

    /// <summary>The player did not want to see it to its end.</summary>
    public bool IsTappedAway { get; set; }

    public abstract float CurrentTime { get; }
    public abstract float Duration { get; }
    public bool IsAtLastPicture => !IsFinished && CurrentTime + 1f / Clock.TargetRate >= Duration;

    public abstract Routine SetupCutscenePlayer();
    protected abstract void SettingBeforePlay();
    protected abstract void Play();
    public abstract void Skip();
    public abstract void Terminate();

    /// <summary>A cut-scene that fails is over.</summary>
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
