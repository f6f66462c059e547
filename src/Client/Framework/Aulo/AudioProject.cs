using Quorlane.Client.Framework.Native;

namespace Quorlane.Client.Framework.Aulo;

/// <summary>The running audio server with its channels, its banks and what plays.</summary>
public sealed class AudioProject : AudioPart
{
    readonly Dictionary<string, AudioChannel> channels = [];
    readonly Dictionary<string, AudioBank> banks = [];
    readonly Dictionary<int, AudioEvent> events = [];

    /// <summary>The channel of that name, which is set up when somebody first asks for it.</summary>
    public AudioChannel GetChannel(string channelName) => Get(channels, channelName, () => new(channelName));

    /// <summary>The bank of that name, which loads when somebody first asks for it, or asks again after it has gone.</summary>
    public AudioBank GetBank(string bankName) => Get(banks, bankName, () => new(this, bankName));

    internal void Register(AudioEvent played) => events[played.EventId] = played;

    protected override void AddInitializeJob(SerializeJob chain)
    {
        AddStep(chain, "StartEngine", answer =>
        {
            AuloFunction.SetPlayStartCallback((result, id) => events.GetValueOrDefault(id)?.OnPlayStart(result));
            AuloFunction.SetPlayCompletedCallback((result, id) =>
            {
                if (events.Remove(id, out var over)) over.OnPlayCompleted(result);
            });
            AuloFunction.StartEngine(answer);
        });
    }

    /// <summary>The audio server lets all banks go when it stops.</summary>
    protected override void AddFinalizeJob(SerializeJob chain) => AddStep(chain, "StopEngine", AuloFunction.StopEngine);

    static T Get<T>(Dictionary<string, T> parts, string name, Func<T> make) where T : AudioPart
    {
        if (parts.TryGetValue(name, out var known) && !known.IsEternalStatus) return known;
        var made = parts[name] = make();
        made.Initialized();
        return made;
    }
}
