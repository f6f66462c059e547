using Quorlane.Client.Framework.Native;

namespace Quorlane.Client.Framework.Aulo;

/// <summary>The order in which the media player plays its music. <c>NowItem</c> starts the current piece again.</summary>
public enum AudioMediaPlayerPlayType : long { Normal, Shuffle, NowItem, Invalid = uint.MaxValue }

/// <summary>Plays all loaded music, one piece after the other, for players who only want to listen.</summary>
public sealed class AudioMediaPlayer : AudioPart
{
    public void Play(AudioMediaPlayerPlayType type) => Send("PlayMediaPlayer", answer => AuloFunction.PlayMediaPlayer(type, answer));
    public void Pause() => Send("PauseMediaPlayer", AuloFunction.PauseMediaPlayer);
    public void Resume() => Send("ResumeMediaPlayer", AuloFunction.ResumeMediaPlayer);
    public void Stop() => Send("StopMediaPlayer", AuloFunction.StopMediaPlayer);

    void Send(string name, Action<Action<Aulo_EmptyResult>> command)
    {
        if (IsAvailable) AsyncAuloJob.Run(name, command, _ => name);
    }
}
