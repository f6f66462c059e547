using System.Collections.Concurrent;
using System.Numerics;

namespace Quorlane.Engine;

/// <summary>
/// Mixes all sounds into one stream. The game's thread starts and steers sounds, another may call <see cref="Mix"/>. Neither waits for the other:
/// new sounds and reports go through queues, and everything else is a wish that the mixer reads anew for each block.
/// </summary>
public sealed class Mixer
{
    /// <summary>Volumes change within a block of about five milliseconds.</summary>
    internal const int BlockLength = 256;

    /// <summary>Above this the sum of all sounds bends instead of breaking off at 1.</summary>
    const float Knee = 0.8f;

    readonly ConcurrentDictionary<string, MixGroup> groups = new();
    readonly ConcurrentQueue<Voice[]> arrivals = new();
    readonly ConcurrentQueue<Action> reports = new();
    readonly List<Voice> voices = [];
    readonly Vector2[] block = new Vector2[BlockLength];
    int given = BlockLength;
    float level = 1;

    /// <summary>The most sounds at a time. For one more the quietest is dropped.</summary>
    public int MaxVoices { get; init; } = 32;

    /// <summary>All sounds stand still.</summary>
    public bool Paused { get; set; }

    /// <summary>Of all sounds together.</summary>
    public GlidingValue Volume { get; } = new(1);

    /// <summary>How high the waves went lately, left and right, from 0 to 1.</summary>
    public Vector2 Level { get; private set; }

    /// <summary>Frames mixed since the beginning.</summary>
    public long Time { get; private set; }

    /// <summary>The group of that name; it is there as soon as somebody asks for it.</summary>
    public MixGroup Group(string name) => groups.GetOrAdd(name, static name => new(name));

    public PlayingSound Play(SoundClip clip, SoundSettings? settings = null) => Play([(clip, settings ?? new())])[0];

    /// <summary>Starts several sounds with the same frame, as the tracks of one.</summary>
    public PlayingSound[] Play(IEnumerable<(SoundClip Clip, SoundSettings Settings)> together)
    {
        PlayingSound[] sounds = [.. together.Select(s => new PlayingSound(s.Clip, s.Settings, s.Settings.Group ?? Group("effects")))];
        arrivals.Enqueue([.. sounds.Select(sound => new Voice(sound, reports.Enqueue))]);
        return sounds;
    }

    /// <summary>Settles what has started and ended since the last call. For the game's thread.</summary>
    public void Report()
    {
        for (int count = reports.Count; count > 0 && reports.TryDequeue(out var report); count--) report();
    }

    public void Mix(Span<Vector2> output)
    {
        foreach (ref var frame in output)
        {
            if (given == BlockLength) MixBlock();
            frame = block[given++];
        }
        Time += output.Length;
    }

    void MixBlock()
    {
        given = 0;
        Array.Clear(block);
        while (arrivals.TryDequeue(out var together)) Array.ForEach(together, Add);
        foreach (var group in groups) group.Value.Begin();
        for (int i = 0; i < voices.Count; i++)
            if (!Mix(voices[i])) voices.RemoveAt(i--);
        foreach (var group in groups) group.Value.End(block);
        Finish();
    }

    bool Mix(Voice voice)
    {
        try { return voice.Mix(voice.Group.Bus(block), Paused); }
        catch (Exception error)
        {
            reports.Enqueue(() => Log.Error($"The sound \"{voice.Name}\" was stopped by an error: {error.Message}"));
            return voice.End();
        }
    }

    void Add(Voice voice)
    {
        voices.Add(voice);
        int count = 0;
        // What loops is never dropped, since nobody would start it again.
        Voice? quietest = null;
        foreach (var each in voices)
        {
            if (each.IsStopping) continue;
            count++;
            if (!each.Loops && !(quietest?.Loudness <= each.Loudness)) quietest = each;
        }
        if (count > MaxVoices) quietest?.Stop();
    }

    void Finish()
    {
        var highest = Vector2.Zero;
        Volume.Advance(BlockLength);
        float step = (Volume.Value - level) / BlockLength;
        foreach (ref var frame in block.AsSpan())
        {
            frame *= level += step;
            if (MathF.Abs(frame.X) > Knee || MathF.Abs(frame.Y) > Knee) frame = new(Bend(frame.X), Bend(frame.Y));
            highest = Vector2.Max(highest, Vector2.Abs(frame));
        }
        level = Volume.Value;
        Level = Vector2.Max(highest, Level * 0.97f);
    }

    static float Bend(float value)
    {
        float over = MathF.Abs(value) - Knee;
        return over <= 0 ? value : MathF.CopySign(Knee + (1 - Knee) * MathF.Tanh(over / (1 - Knee)), value);
    }
}
