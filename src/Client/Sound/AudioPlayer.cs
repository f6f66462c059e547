using Quorlane.Client.Framework.Aulo;

namespace Quorlane.Client.Sound;

/// <summary>
/// Plays one sound of its kind at a time. All players of a kind share a channel, and so the volume that one of them last set; but each sound comes
/// and goes by itself.
/// </summary>
public sealed class AudioPlayer(AudioPlayer.Type eType)
{
    /// <summary>Music, the sounds of a place, jingles, effects and voices; each has the channel of its name.</summary>
    public enum Type { BGM, ENV, ME, SE, VOICE }

    public const float DEFAULT_VOLUME = 0.5f, DEFAULT_SE_VOLUME = 0.8f;

    /// <summary>What the title needs, before the game's banks are there.</summary>
    static readonly string[] boot_resource = ["BGM_TITLE", "BGM_OPENING", "ENV_SYS_TITLE_FIRE_LP", "SE_SYS_START", "SE_SYS_DECIDE", "SE_SYS_CANCEL"];

    readonly MoveFloat baseVolume = new(DEFAULT_VOLUME);
    AudioChannel? channel;
    AudioEvent? audioEvent;
    bool isFadingOut;

    public bool IsPlaying { get; private set; }

    /// <summary>Empty when stopped at once; a sound that has ended is still told.</summary>
    public string Symbol { get; private set; } = "";

    /// <summary>It plays that, and will go on.</summary>
    public bool GoesOnWith(string symbol) => GoesOn && Symbol == symbol;
    public bool GoesOn => IsPlaying && !isFadingOut;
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
        ApplyVolume();
        AudioEvent? played = null;
        played = audioEvent = bank.PlayEvent(symbol, startCallback, _ => End(played), errorCallback: () => End(played), fadeTime: fadeIn);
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
        var system = SoundSystem.Instance;
        float volume = system.GetAdjustVolume(eType) * system.GetAllVolume(eType) * baseVolume.Get();
        if (channel!.Volume != volume) channel.SetVolume(volume);
    }

    /// <summary>The player may have begun something else meanwhile.</summary>
    void End(AudioEvent? played)
    {
        if (played == audioEvent) IsPlaying = false;
    }

    string BankOf(string symbol) => boot_resource.Contains(symbol) ? "bank_boot" : eType switch
    {
        Type.SE => "bank_se",
        Type.VOICE => SoundSystem.Instance.GetBankFromSoundData(symbol),
        _ => "bank_bgm",
    };
}
