/*
 * Translates the numbers and names in channel commands into mix groups, effects and effect values.
 * FindChannel gives the client a channel number, which ReadChannel later turns back into the
 * group. The read methods advance the shared command, so they must be called in the order of its
 * arguments.
 */
namespace Quorlane.Client.Framework.Aulo;

public sealed partial class AudioServer
{
    readonly List<MixGroup> channels = [];
    readonly MediaPlayer mediaPlayer = new();

    int FindChannel(string tag)
    {
        var group = Sounds.Group(tag);
        // Asking for the same group again gives the same number, because it is added only once.
        if (!channels.Contains(group)) channels.Add(group);
        answerValues.Write(channels.IndexOf(group));
        return Success;
    }

    /// <summary>
    /// A number outside the list gives null, which callers answer with Failure.
    /// </summary>
    MixGroup? ReadChannel() => channels.ElementAtOrDefault(command.ReadInt32());
    SoundEffect? ReadEffect() => ReadChannel()?.Effects.ElementAtOrDefault(command.ReadInt32());

    SoundEffect[] MakeEffects(string chain)
    {
        // If several projects define the chain, the one opened first wins.
        var effectNames = projects.Select(project => project.EffectChains.GetValueOrDefault(chain)).FirstOrDefault(names => names != null);
        if (effectNames == null) throw new InvalidDataException($"No project has the effect chain \"{chain}\".");
        return [.. effectNames.Select(MakeEffect)];
    }

    static SoundEffect MakeEffect(string name) => name switch
    {
        "Reverb" => new Reverb(),
        "Tremolo" => new Tremolo(),
        _ => throw new InvalidDataException($"There is no sound effect \"{name}\"."),
    };

    /// <summary>Returns the value of an effect that the client wants to change; null if the effect has no such value.</summary>
    static GlidingValue? Parameter(SoundEffect? effect, AudioParamType type) => (type, effect) switch
    {
        (AudioParamType.Amplitude, Tremolo tremolo) => tremolo.Depth,
        (AudioParamType.Frequency, Tremolo tremolo) => tremolo.Frequency,
        (AudioParamType.FreeverbRoomSize, Reverb reverb) => reverb.Size,
        (AudioParamType.FreeverbDamp, Reverb reverb) => reverb.Damp,
        (AudioParamType.FreeverbWidth, Reverb reverb) => reverb.Width,
        (AudioParamType.FreeverbMode, Reverb reverb) => reverb.Frozen,
        (AudioParamType.WetLevel, _) => effect?.Wet,
        _ => null,
    };
}
