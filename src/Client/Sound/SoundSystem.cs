using Quorlane.Client.Native;
using Quorlane.Client.Shell;
using Quorlane.Engine;

namespace Quorlane.Client.Sound;

/// <summary>Plays music, effects and voices by their symbols.</summary>
public sealed class SoundSystem : SingletonComponent<SoundSystem>
{
    public enum OptionVolume { BGM, SE, VOICE }

    const float LoudestStep = 5;

    /// <summary>The mix groups in the order of <see cref="OptionVolume"/>.</summary>
    static readonly string[] groups = ["music", "effects", "voices"];
    static readonly string[] banks = ["bank_boot", "bank_se", "bank_bgm", "bank_voice"];

    PlayingSound? music;

    /// <summary>Plays an effect on a free channel.</summary>
    [Pending]
    public bool PlaySe(string key) => Play(key, OptionVolume.SE) != null;

    [Pending]
    public bool PlayVoice(string key) => Play(key, OptionVolume.VOICE) != null;

    /// <summary>Lets one piece of music give way to another.</summary>
    [Pending]
    public bool PlayBgm(string key, float fadeSec)
    {
        music?.Stop(fadeSec);
        music = Play(key, OptionVolume.BGM, fadeSec);
        return music != null;
    }

    [Pending] public bool PlayBgm(string key, int channel, float fVolume, float fadeSec) => PlayBgm(key, fadeSec);
    [Pending] public void StopBgmFromNative(int channel, float fadeSec) => music?.Stop(fadeSec);

    // Banks. The game core waits until they have loaded.
    [Pending] public void RequestLoadBank(string bankName, bool bNative) => ToNativeController.Instance.MakeCommand_SoundLoadFinished(bankName);
    [Pending] public void RequestLoadBankForCharacterVoice(int creatureIndex, bool bNative) { }
    [Pending] public void DestroyBank(string bankName) { }

    [Pending]
    public void AllStop() => music?.Stop();

    [Pending] public bool IsReady() => true;
    [Pending] public void InitializeGameMainMode() { }
    [Pending] public Routine CloseGameMainMode() => Promise.Resolved().Settled();

    /// <param name="value">Steps from 0 to 5.</param>
    public void SetOptionVolume(OptionVolume type, int value) => Sounds.Group(groups[(int)type]).Volume = MathF.Min(value / LoudestStep, 1);

    static PlayingSound? Play(string key, OptionVolume kind, float fadeIn = 0) =>
        banks.Select(bank => Bundles.Find<SoundClip>($"{bank}/{key}")).FirstOrDefault(found => found != null) is { } clip
            ? Sounds.Play(clip, new() { Group = Sounds.Group(groups[(int)kind]), FadeIn = fadeIn }) : null;
}
