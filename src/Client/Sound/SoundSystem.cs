using Quorlane.Client.Shell;

namespace Quorlane.Client.Sound;

/// <summary>Plays music, effects and voices by their symbols.</summary>
public sealed class SoundSystem : SingletonComponent<SoundSystem>
{
    /// <summary>Plays an effect on a free channel.</summary>
    [Pending]
    public bool PlaySe(string key) => true;
}
