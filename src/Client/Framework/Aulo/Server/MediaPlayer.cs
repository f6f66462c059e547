namespace Quorlane.Client.Framework.Aulo;

/// <summary>Plays pieces of music one after the other, and starts again after the last one.</summary>
sealed class MediaPlayer
{
    /// <summary>Seconds for fading out a piece that repeats without end, after it has played once.</summary>
    const float Farewell = 3;

    SoundClip[] pieces = [];
    PlayingSound? sound;
    int at;

    public bool IsPlaying => sound is { Paused: false };

    /// <summary>Starts the music in the given order. Returns false if there is no music, or if the order is unknown.</summary>
    public bool Play(AudioMediaPlayerPlayType type, IEnumerable<SoundClip> music)
    {
        switch (type)
        {
            case AudioMediaPlayerPlayType.Normal: pieces = [.. music]; at = 0; break;
            case AudioMediaPlayerPlayType.Shuffle: pieces = [.. music.Shuffle()]; at = 0; break;
            case AudioMediaPlayerPlayType.NowItem: break;
            default: return false;
        }
        Stop();
        if (pieces.Length == 0) return false;
        Begin();
        return true;
    }

    public bool Pause(bool paused)
    {
        if (sound == null) return false;
        sound.Paused = paused;
        return true;
    }

    public bool Stop()
    {
        if (sound == null) return false;
        sound.Stop();
        sound = null;
        return true;
    }

    public void Update()
    {
        if (sound == null || !sound.IsOver && sound.Rounds == 0) return;
        sound.Stop(Farewell);
        at = (at + 1) % pieces.Length;
        Begin();
    }

    void Begin() => sound = Sounds.Play(pieces[at], new() { Group = Sounds.Group("MEDIA") });
}
