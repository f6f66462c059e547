using Quorlane.Client.Framework.Aulo;

namespace Quorlane.Client.Sound;

/// <summary>Plays one sound of its kind at a time. All players of a kind share a channel, and so the volume that one of them last set.</summary>
public sealed class AudioPlayer(AudioPlayer.Type eType)
{
    /// <summary>Music, the sounds of a place, jingles, effects and voices; each has the channel of its name.</summary>
    public enum Type { BGM, ENV, ME, SE, VOICE }

    enum Fade { None, In, Out }

    public const float DEFAULT_VOLUME = 0.5f, DEFAULT_SE_VOLUME = 0.8f;

    /// <summary>What the title needs, before the game's banks are there.</summary>
    static readonly string[] boot_resource = ["BGM_TITLE", "BGM_OPENING", "ENV_SYS_TITLE_FIRE_LP", "SE_SYS_START", "SE_SYS_DECIDE", "SE_SYS_CANCEL"];

    readonly MoveFloat baseVolume = new(DEFAULT_VOLUME);
    AudioChannel? channel;
    AudioEvent? audioEvent;
    Fade fade;
    float fadeSeconds, fadeTime;

    public bool IsPlaying { get; private set; }

    /// <summary>Empty when stopped; a sound that ended by itself is still told.</summary>
    public string Symbol { get; private set; } = "";

    /// <summary>It plays that, and will go on.</summary>
    public bool GoesOnWith(string symbol) => GoesOn && Symbol == symbol;
    public bool GoesOn => IsPlaying && fade != Fade.Out;
    /// <summary>As loud as it was told to be, whatever lowers it meanwhile.</summary>
    public float Volume => baseVolume.Get();

    /// <summary>Without a bank that has the sound, all stays as it is.</summary>
    public void Play(string symbol, float fVolume, float fadeIn = 0, Action<PlayStartAudioNotice>? startCallback = null)
    {
        if (SoundAulo.Instance.GetAudioBank(BankOf(symbol)) is not { } bank) return;
        Stop();
        channel = SoundAulo.Instance.GetAudioChannel($"{eType}");
        Symbol = symbol;
        baseVolume.Set(fVolume);
        if (fadeIn > 0) Begin(Fade.In, fadeIn);
        ApplyVolume();
        audioEvent = bank.PlayEvent(symbol, startCallback, PlayCompleteCallback, errorCallback: () => IsPlaying = false);
        IsPlaying = audioEvent != null;
        if (IsPlaying) SoundSystem.Instance.AddLog($"Sound Play. {symbol}");
    }

    public void Stop()
    {
        audioEvent?.Stop(0);
        (audioEvent, IsPlaying, Symbol, fade) = (null, false, "", Fade.None);
    }

    public void StopFadeOut(float fSec)
    {
        if (!IsPlaying) return;
        SoundSystem.Instance.AddLog($"Sound Stop. {Symbol}");
        // Also from the middle of another fade.
        baseVolume.Set(baseVolume.Get() * FadeFactor);
        Begin(Fade.Out, fSec);
    }

    public void ChangeVolume(float fVolume, float fSec) => baseVolume.Linear(fVolume, fSec);

    public void Update()
    {
        if (audioEvent == null) return;
        baseVolume.Tick();
        fadeTime += Clock.Delta;
        if (fade != Fade.None && fadeTime >= fadeSeconds)
        {
            if (fade == Fade.Out) Stop();
            fade = Fade.None;
        }
        if (IsPlaying) ApplyVolume();
    }

    float FadeFactor => fade switch
    {
        Fade.In => fadeTime / fadeSeconds,
        Fade.Out => 1 - fadeTime / fadeSeconds,
        _ => 1,
    };

    void Begin(Fade fade, float seconds) => (this.fade, fadeSeconds, fadeTime) = (fade, seconds, 0);

    void ApplyVolume()
    {
        var system = SoundSystem.Instance;
        float volume = system.GetAdjustVolume(eType) * system.GetAllVolume(eType) * baseVolume.Get() * FadeFactor;
        if (channel!.Volume != volume) channel.SetVolume(volume);
    }

    void PlayCompleteCallback(PlayCompletedAudioNotice notice)
    {
        if (audioEvent?.EventId == notice.EventId) IsPlaying = false;
    }

    string BankOf(string symbol) => boot_resource.Contains(symbol) ? "bank_boot" : eType switch
    {
        Type.SE => "bank_se",
        Type.VOICE => SoundSystem.Instance.GetBankFromSoundData(symbol),
        _ => "bank_bgm",
    };
}
