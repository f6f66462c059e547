using Quorlane.Client.Framework.Native;

namespace Quorlane.Client.Framework.Aulo;

/// <summary>Tells the audio server the sample rate. This must be the first command.</summary>
public sealed class SetSampleRate(int sampleRate) : AudioPart
{
    public int SampleRate { get; set; } = sampleRate;

    protected override void AddInitializeJob(SerializeJob chain) =>
        chain.AddJob(new AsyncAuloJob("SetSampleRate", waiter => AuloFunction.SetSampleRate(SampleRate, answer =>
        {
            if (answer.Result != 0) AuloLogger.LogWarning($"AuloFunction.SetSampleRate failed. Result: {answer.Result}");
            waiter.Finalized(answer.Result);
        })), isForcedJob: false);
}
