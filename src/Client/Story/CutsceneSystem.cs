using Quorlane.Client.Shell;

namespace Quorlane.Client.Story;

/// <summary>Plays cut-scenes that the game core asks for.</summary>
[Pending]
public sealed class CutsceneSystem : SingletonComponent<CutsceneSystem>
{
    /// <summary>One is loading or playing.</summary>
    public bool IsPlaying() => false;
}
