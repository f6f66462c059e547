using Quorlane.Client.Script.Values;
using Quorlane.Client.Sound;
using Quorlane.Client.Story;

namespace Quorlane.Client.Script.Api;

/// <summary>Plays sounds. Methods with a 2 in their names control a second sound, which plays together with the first.</summary>
public sealed class ScriptBind_Sound
{
    static SoundSystem Sounds => SoundSystem.Instance;
    static DramaLogManager Player => DramaLogManager.Instance;

    public void Stop() => Sounds.AllStop();
    public void FadeOut(TimeSec sec) => Sounds.AllFadeout(sec.GetSec());

    /// <summary>Loads nothing, because the game itself loads a scene's sounds. Waits one frame, unless the sound is an effect.</summary>
    public async Routine LoadData_(SymSound sym)
    {
        if (!SoundSystem.IsSeSymbol(sym.Get())) await Wait.NextFrame;
    }

    public void PlayBgm(SymSound sym, Volume? vol = null) => PlayFromStart(sym, 0, vol);
    public void FadeInBgm(SymSound sym, TimeSec sec, Volume? vol = null) => FadeIn(sym, 0, sec, vol);
    public void StopBgm() => Sounds.StopBgm(0, 0);
    public void FadeOutBgm(TimeSec sec) => Sounds.StopBgm(0, sec.GetSec());
    public Routine WaitBgm_() => WaitWhile(() => Sounds.IsPlayBgm(0));
    /// <param name="_">Has no effect. The second music always starts with the default volume.</param>
    public void PlayBgm2(SymSound sym, Volume? _ = null) => PlayFromStart(sym, 1, null);
    public void FadeInBgm2(SymSound sym, TimeSec sec, Volume? vol = null) => FadeIn(sym, 1, sec, vol);
    public void StopBgm2() => Sounds.StopBgm(1, 0);
    public void FadeOutBgm2(TimeSec sec) => Sounds.StopBgm(1, sec.GetSec());
    public Routine WaitBgm2_() => WaitWhile(() => Sounds.IsPlayBgm(1));
    public Routine AllWaitBgm_() => WaitWhile(Sounds.IsAllPlayBgm);
    public void VolumeBgm(Volume vol, TimeSec sec) => Sounds.ChangeAllBgmVolume(vol.GetRate(), sec.GetSec());

    public void PlayEnv(SymSound sym, Volume? vol = null) => Sounds.PlayEnv(sym.Get(), 0, Rate(vol), 0);
    public void FadeInEnv(SymSound sym, TimeSec sec, Volume? vol = null) => Sounds.PlayEnv(sym.Get(), 0, Rate(vol), sec.GetSec());
    public void StopEnv() => Sounds.StopEnv(0, 0);
    public void FadeOutEnv(TimeSec sec) => Sounds.StopEnv(0, sec.GetSec());
    public Routine WaitEnv_() => WaitWhile(() => Sounds.IsPlayEnv(0));
    public void PlayEnv2(SymSound sym, Volume? vol = null) => Sounds.PlayEnv(sym.Get(), 1, Rate(vol), 0);
    public void FadeInEnv2(SymSound sym, TimeSec sec, Volume? vol = null) => Sounds.PlayEnv(sym.Get(), 1, Rate(vol), sec.GetSec());
    public void StopEnv2() => Sounds.StopEnv(1, 0);
    public void FadeOutEnv2(TimeSec sec) => Sounds.StopEnv(1, sec.GetSec());
    public Routine WaitEnv2_() => WaitWhile(() => Sounds.IsPlayEnv(1));
    public Routine AllWaitEnv_() => WaitWhile(Sounds.IsAllPlayEnv);
    public void VolumeEnv(Volume vol, TimeSec sec) => Sounds.ChangeAllEnvVolume(vol.GetRate(), sec.GetSec());

    public void PlayMe(SymSound sym, Volume? vol = null) => Sounds.PlayMe(sym.Get(), Rate(vol));
    public void StopMe() => Sounds.StopMe();
    public Routine WaitMe_() => WaitWhile(Sounds.IsAllPlayMe);

    public void PlaySe(SymSound sym, Volume? vol = null) => Sounds.PlaySe(sym.Get(), Rate(vol));
    public void StopSe(SymSound sym) => Sounds.StopSe(sym.Get(), 0);
    public void FadeOutSe(SymSound sym, TimeSec sec) => Sounds.StopSe(sym.Get(), sec.GetSec());
    public Routine WaitSe_(SymSound sym) => WaitWhile(() => IsPlaySe(sym));
    public bool IsPlaySe(SymSound sym) => Sounds.IsPlaySe(sym.Get());

    public void PlayVoice(SymSound sym, Volume? vol = null) => Sounds.PlayVoice(sym.Get(), Rate(vol));
    public Routine WaitVoice_(SymSound sym) => WaitWhile(() => Sounds.IsPlayVoice(sym.Get()));

    /// <summary>Sets the voice that is played with the next text of a speaker.</summary>
    public void TalkVoice(int msgId) => Player.SetTalkVoice(Player.GetVoiceNameText(msgId));
    public void TalkVoice(SymSound sym) => Player.SetTalkVoice(sym.Get());

    /// <param name="bankName">The name of the scene that the voices belong to.</param>
    public Routine LoadVoiceBank_(string bankName) => Player.LoadVoiceBank(bankName);
    public void UnloadVoiceBank(string bankName) => Player.UnloadVoiceBank(bankName);

    static float Rate(Volume? volume) => volume?.GetRate() ?? AudioPlayer.DEFAULT_VOLUME;

    static void PlayFromStart(SymSound music, int channel, Volume? volume)
    {
        Sounds.StopBgm(channel, 0);
        Sounds.PlayBgm(music.Get(), channel, Rate(volume), 0);
    }

    /// <summary>Fades music in, unless it is already playing. With a time of 0, the music always starts from the beginning.</summary>
    static void FadeIn(SymSound music, int channel, TimeSec time, Volume? volume)
    {
        if (time.GetSec() > 0) Sounds.PlayBgm(music.Get(), channel, Rate(volume), time.GetSec());
        else PlayFromStart(music, channel, volume);
    }

    static async Routine WaitWhile(Func<bool> isPlaying)
    {
        while (isPlaying()) await ScriptFunc_Task.Sleep(0);
    }
}
