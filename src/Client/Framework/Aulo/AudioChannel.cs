using Quorlane.Client.Framework.Native;

namespace Quorlane.Client.Framework.Aulo;

/// <summary>The parameters of sound effects, such as reverb, that can be changed.</summary>
public enum AudioParamType : long
{
    Amplitude, Frequency, FreeverbRoomSize, FreeverbDamp, FreeverbWidth, FreeverbMode, WetLevel, Invalid = uint.MaxValue,
}

/// <summary>All sounds of one kind, such as music or voices. They share a volume, and effects such as reverb.</summary>
public sealed class AudioChannel(string channelName) : AudioPart
{
    int channelId = -1;

    public string ChannelName => channelName;

    /// <summary>The volume of the channel; -1 until the audio server has reported it.</summary>
    public float Volume { get; private set; } = -1;

    public void SetVolume(float volume)
    {
        if (!IsAvailable) return;
        Send("SetChannelVolume", answer => AuloFunction.SetChannelVolume(channelId, volume, 0, answer));
        Volume = volume;
    }

    public void SetEffectParameter(int effectChainIndex, AudioParamType audioParamType, float value) =>
        Send("SetEffectParameter", answer => AuloFunction.SetEffectParameter(channelId, effectChainIndex, audioParamType, value, 0, answer));

    public void EnableEffect(int effectChainIndex, bool isEnabled) =>
        Send("EnableEffect", answer => AuloFunction.EnableEffect(channelId, isEnabled, effectChainIndex, answer));

    /// <param name="effectChainTag">The name of a chain of sound effects. The audio server's project file defines these chains.</param>
    public void CreateEffectChainAndConnectToMixgroup(string effectChainTag) =>
        Send("CreateEffectChainAndConnectToMixgroup", answer => AuloFunction.CreateEffectChainAndConnectToMixgroup(channelId, effectChainTag, answer));

    protected override void AddInitializeJob(SerializeJob chain)
    {
        chain.AddJob(AsyncAuloJob.Of<Aulo_GetMixGroupWithTagResult>("GetChannelWithTag", ReadId, result => $"{channelName},{result.ChannelId}"), isForcedJob: false);
        chain.AddJob(AsyncAuloJob.Of<Aulo_GetChannelVolumeResult>("GetChannelVolume", ReadVolume, result => $"{channelId},{result.volume}"), isForcedJob: false);
    }

    void ReadId(Action<Aulo_GetMixGroupWithTagResult> answer) => AuloFunction.GetChannelWithTag(channelName, result =>
    {
        channelId = result.ChannelId;
        answer(result);
    });

    void ReadVolume(Action<Aulo_GetChannelVolumeResult> answer) => AuloFunction.GetChannelVolume(channelId, result =>
    {
        Volume = result.volume;
        answer(result);
    });

    void Send(string name, Action<Action<Aulo_EmptyResult>> command)
    {
        if (IsAvailable) AsyncAuloJob.Run(name, command, _ => $"{channelId}");
    }
}
