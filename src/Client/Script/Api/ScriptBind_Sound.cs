using Quorlane.Client.Script.Values;

namespace Quorlane.Client.Script.Api;

/// <summary>Music, sounds and voices. A 2 at the end means a second one beside the first.</summary>
[Pending]
public sealed class ScriptBind_Sound
{
    public void Stop() { }
    public void FadeOut(TimeSec sec) { }
    public Routine LoadData_(SymSound sym) => ToCome.Nothing();
    public void PlayBgm(SymSound sym) { }
    public void PlayBgm(SymSound sym, Volume vol) { }
    public void FadeInBgm(SymSound sym, TimeSec sec) { }
    public void FadeInBgm(SymSound sym, TimeSec sec, Volume vol) { }
    public void StopBgm() { }
    public void FadeOutBgm(TimeSec sec) { }
    public Routine WaitBgm_() => ToCome.Nothing();
    public void PlayBgm2(SymSound sym) { }
    public void FadeInBgm2(SymSound sym, TimeSec sec) { }
    public void FadeInBgm2(SymSound sym, TimeSec sec, Volume vol) { }
    public void StopBgm2() { }
    public void FadeOutBgm2(TimeSec sec) { }
    public Routine WaitBgm2_() => ToCome.Nothing();
    public Routine AllWaitBgm_() => ToCome.Nothing();
    public void VolumeBgm(Volume vol, TimeSec sec) { }
    public void PlayEnv(SymSound sym) { }
    public void PlayEnv(SymSound sym, Volume vol) { }
    public void FadeInEnv(SymSound sym, TimeSec sec) { }
    public void FadeInEnv(SymSound sym, TimeSec sec, Volume vol) { }
    public void StopEnv() { }
    public void FadeOutEnv(TimeSec sec) { }
    public Routine WaitEnv_() => ToCome.Nothing();
    public void PlayEnv2(SymSound sym) { }
    public void PlayEnv2(SymSound sym, Volume vol) { }
    public void FadeInEnv2(SymSound sym, TimeSec sec) { }
    public void FadeInEnv2(SymSound sym, TimeSec sec, Volume vol) { }
    public void StopEnv2() { }
    public void FadeOutEnv2(TimeSec sec) { }
    public Routine WaitEnv2_() => ToCome.Nothing();
    public Routine AllWaitEnv_() => ToCome.Nothing();
    public void VolumeEnv(Volume vol, TimeSec sec) { }
    public void PlayMe(SymSound sym) { }
    public void PlayMe(SymSound sym, Volume vol) { }
    public void StopMe() { }
    public Routine WaitMe_() => ToCome.Nothing();
    public void PlaySe(SymSound sym) { }
    public void PlaySe(SymSound sym, Volume vol) { }
    public void StopSe(SymSound sym) { }
    public void FadeOutSe(SymSound sym, TimeSec sec) { }
    public Routine WaitSe_(SymSound sym) => ToCome.Nothing();
    public bool IsPlaySe(SymSound sym) => default;
    public void PlayVoice(SymSound sym) { }
    public void PlayVoice(SymSound sym, Volume vol) { }
    public Routine WaitVoice_(SymSound sym) => ToCome.Nothing();
    public void TalkVoice(int msgId) { }
    public void TalkVoice(SymSound sym) { }
    public Routine LoadVoiceBank_(string bankName) => ToCome.Nothing();
    public void UnloadVoiceBank(string bankName) { }
}
