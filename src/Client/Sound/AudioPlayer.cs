using Quorlane.Client.Framework.Aulo;

namespace Quorlane.Client.Sound;

/// <summary>Plays one sound at a time. All players of a kind share a channel, so the volume set last applies to all of them.</summary>
public sealed class AudioPlayer(AudioPlayer.Type eType)
{
    /// <summary>The kinds of sounds: music, ambient sounds, jingles, effects and voices. Each kind has a channel with the same name.</summary>
    public enum Type { BGM, ENV, ME, SE, VOICE }

    public const float DEFAULT_VOLUME = 0.5f, DEFAULT_SE_VOLUME = 0.8f;

    /// <summary>The sounds of the title. They have a separate bank, because the title appears before the game's other banks are loaded.</summary>
    static readonly string[] boot_resource = ["BGM_TITLE", "BGM_OPENING", "ENV_SYS_TITLE_FIRE_LP", "SE_SYS_START", "SE_SYS_DECIDE", "SE_SYS_CANCEL"];

    readonly MoveFloat baseVolume = new(DEFAULT_VOLUME);
    AudioChannel? channel;
    AudioEvent? audioEvent;
    bool isFadingOut;

    public bool IsPlaying { get; private set; }

    /// <summary>The name of the sound that was started last. Kept after its end, but empty after <see cref="Stop"/>.</summary>
    public string Symbol { get; private set; } = "";

    /// <summary>Returns whether the sound with this name is playing and not fading out.</summary>
    public bool IsPlayingSound(string symbol) => IsPlayingAndNotFading && Symbol == symbol;
    public bool IsPlayingAndNotFading => IsPlaying && !isFadingOut;
    /// <summary>The volume that was set for this sound. The player's settings or a jingle can make it quieter.</summary>
    public float Volume => baseVolume.Get();

    /// <summary>Plays a sound, and stops the previous one. Does nothing if the bank with the sound is not loaded.</summary>
    public void Play(string symbol, float fVolume, float fadeIn = 0, Action<PlayStartAudioNotice>? startCallback = null)
    {
        if (SoundAulo.Instance.GetAudioBank(BankOf(symbol)) is not { } bank) return;
        Stop();
        channel = SoundAulo.Instance.GetAudioChannel($"{eType}");
        Symbol = symbol;
        baseVolume.Set(fVolume);
        ApplyVolume();
        // The handlers below need the event that PlayEvent returns, so the variable must exist before the call.
        AudioEvent? started = null;
        started = bank.PlayEvent(symbol, startCallback, _ => End(started), errorCallback: () => End(started), fadeTime: fadeIn);
        audioEvent = started;
        IsPlaying = audioEvent != null;
        if (IsPlaying) SoundSystem.Instance.AddLog($"Sound Play. {symbol}");
    }

    public void Stop()
    {
        audioEvent?.Stop(0);
        audioEvent = null;
        IsPlaying = false;
        isFadingOut = false;
        Symbol = "";
    }

    public void StopFadeOut(float fSec)
    {
        if (!IsPlaying) return;
        SoundSystem.Instance.AddLog($"Sound Stop. {Symbol}");
        audioEvent!.Stop(fSec);
        isFadingOut = true;
    }

    public void ChangeVolume(float fVolume, float fSec) => baseVolume.Linear(fVolume, fSec);

    public void Update()
    {
        if (audioEvent == null) return;
        baseVolume.Tick();
        if (IsPlaying) ApplyVolume();
    }

    void ApplyVolume()
    {
        var sounds = SoundSystem.Instance;
        float volume = sounds.GetAdjustVolume(eType) * sounds.GetAllVolume(eType) * baseVolume.Get();
        if (channel!.Volume != volume) channel.SetVolume(volume);
    }

    /// <summary>Called when a sound has ended or has failed. Does nothing if a newer sound is already playing.</summary>
    void End(AudioEvent? ended)
    {
        if (ended == audioEvent) IsPlaying = false;
    }

    string BankOf(string symbol) => boot_resource.Contains(symbol) ? "bank_boot" : eType switch
    {
        Type.SE => "bank_se",
        Type.VOICE => SoundSystem.Instance.GetBankFromSoundData(symbol),
        _ => "bank_bgm",
    };
}
