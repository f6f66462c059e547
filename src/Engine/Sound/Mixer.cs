using System.Collections.Concurrent;
using System.Numerics;

namespace Quorlane.Engine;

/// <summary>Mixes all sounds into one stream. The game's thread and the mixing thread never wait for each other.</summary>
public sealed class Mixer
{
    /// <summary>The number of audio frames that are mixed at once: about five milliseconds of sound.</summary>
    internal const int BlockLength = 256;

    /// <summary>Above this level, the sum of all sounds is compressed, because values above 1 would distort the sound.</summary>
    const float CompressionStart = 0.8f;

    readonly ConcurrentDictionary<string, MixGroup> groups = new();
    readonly ConcurrentQueue<Voice[]> newVoices = new();
    readonly ConcurrentQueue<Action> reports = new();
    readonly List<Voice> voices = [];
    readonly Vector2[] block = new Vector2[BlockLength];
    /// <summary>How many audio frames of the block have been copied to the output.</summary>
    int framesCopied = BlockLength;
    /// <summary>The master volume at the end of the last block.</summary>
    float lastVolume = 1;

    /// <summary>The most sounds at the same time. When there is one more, the quietest one without a loop is stopped.</summary>
    public int MaxVoices { get; init; } = 32;

    /// <summary>Whether all sounds are paused.</summary>
    public bool Paused { get; set; }

    /// <summary>The master volume, which applies to all sounds.</summary>
    public GlidingValue Volume { get; } = new(1);

    /// <summary>The peak level for the left and for the right ear, from 0 to 1. After a loud moment, it falls slowly.</summary>
    public Vector2 Level { get; private set; }

    /// <summary>The number of audio frames that have been mixed since the beginning.</summary>
    public long Time { get; private set; }

    /// <summary>Returns the group of that name. Creates it if there is none.</summary>
    public MixGroup Group(string name) => groups.GetOrAdd(name, static name => new(name));

    public PlayingSound Play(SoundClip clip, SoundSettings? settings = null) => Play([(clip, settings ?? new())])[0];

    /// <summary>Starts several sounds at exactly the same time, such as the tracks of a piece of music.</summary>
    public PlayingSound[] Play(IEnumerable<(SoundClip Clip, SoundSettings Settings)> together)
    {
        PlayingSound[] sounds = [.. together.Select(s => new PlayingSound(s.Clip, s.Settings, s.Settings.Group ?? Group("effects")))];
        newVoices.Enqueue([.. sounds.Select(sound => new Voice(sound, reports.Enqueue))]);
        return sounds;
    }

    /// <summary>Settles the promises of sounds that have started or ended since the last call. Only the game's thread calls this.</summary>
    public void Report()
    {
        for (int count = reports.Count; count > 0 && reports.TryDequeue(out var report); count--) report();
    }

    /// <summary>Mixes the next audio frames of all sounds into the output.</summary>
    public void Mix(Span<Vector2> output)
    {
        foreach (ref var frame in output)
        {
            if (framesCopied == BlockLength) MixBlock();
            frame = block[framesCopied];
            framesCopied++;
        }
        Time += output.Length;
    }

    void MixBlock()
    {
        framesCopied = 0;
        Array.Clear(block);
        while (newVoices.TryDequeue(out var startedTogether))
            foreach (var voice in startedTogether) AddVoice(voice);
        foreach (var group in groups) group.Value.Begin();
        int index = 0;
        while (index < voices.Count)
        {
            var voice = voices[index];
            MixVoice(voice);
            if (voice.HasEnded) voices.RemoveAt(index);
            else index++;
        }
        foreach (var group in groups) group.Value.End(block);
        FinishBlock();
    }

    /// <summary>Adds the next part of a sound to the block. Ends the sound if there is an error.</summary>
    void MixVoice(Voice voice)
    {
        // Bus returns the buffer in which the sounds of the group are mixed.
        try { voice.Mix(voice.Group.Bus(block), Paused); }
        catch (Exception error)
        {
            reports.Enqueue(() => Log.Error($"The sound \"{voice.Name}\" was stopped by an error: {error.Message}"));
            voice.End();
        }
    }

    /// <summary>Adds a new sound. If there are too many, the quietest one without a loop is stopped.</summary>
    void AddVoice(Voice voice)
    {
        voices.Add(voice);
        int count = 0;
        // Never stop a sound that loops, because no code would start it again.
        Voice? quietest = null;
        foreach (var each in voices)
        {
            if (each.IsStopping) continue;
            count++;
            if (each.Loops) continue;
            if (quietest == null || each.Loudness < quietest.Loudness) quietest = each;
        }
        if (count > MaxVoices) quietest?.Stop();
    }

    /// <summary>Applies the master volume to the block, and compresses what is too loud.</summary>
    void FinishBlock()
    {
        var highest = Vector2.Zero;
        Volume.Advance(BlockLength);
        float step = (Volume.Value - lastVolume) / BlockLength;
        foreach (ref var frame in block.AsSpan())
        {
            lastVolume += step;
            frame *= lastVolume;
            bool isTooLoud = MathF.Abs(frame.X) > CompressionStart || MathF.Abs(frame.Y) > CompressionStart;
            if (isTooLoud) frame = new(Compress(frame.X), Compress(frame.Y));
            highest = Vector2.Max(highest, Vector2.Abs(frame));
        }
        lastVolume = Volume.Value;
        // Level tells how loud the block is. After a loud moment, it falls slowly.
        const float FallPerBlock = 0.97f;
        Level = Vector2.Max(highest, Level * FallPerBlock);
    }

    /// <summary>Compresses a value whose level is above <see cref="CompressionStart"/>, so that the level stays below 1.</summary>
    static float Compress(float value)
    {
        float excess = MathF.Abs(value) - CompressionStart;
        return excess <= 0 ? value : MathF.CopySign(CompressionStart + (1 - CompressionStart) * MathF.Tanh(excess / (1 - CompressionStart)), value);
    }
}
