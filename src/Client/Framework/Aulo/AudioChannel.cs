using Quorlane.Client.Framework.Native;

namespace Quorlane.Client.Framework.Aulo;

/// <summary>All sounds of one kind, which get louder and softer together.</summary>
public sealed class AudioChannel(string channelName) : AudioPart
{
    int channelId;

    public string ChannelName => channelName;

    /// <summary>-1 until it is known.</summary>
    public float Volume { get; private set; } = -1;

    public void SetVolume(float volume)
    {
        if (!IsAvailable) return;
        AuloFunction.SetChannelVolume(channelId, volume, 0);
        Volume = volume;
    }

    protected override void AddInitializeJob(SerializeJob chain)
    {
        AddStep(chain, "GetChannelWithTag", answer => AuloFunction.GetChannelWithTag(channelName, (result, id) =>
        {
            channelId = id;
            answer(result);
        }));
        AddStep(chain, "GetChannelVolume", answer => AuloFunction.GetChannelVolume(channelId, (result, volume) =>
        {
            Volume = volume;
            answer(result);
        }));
    }
}
