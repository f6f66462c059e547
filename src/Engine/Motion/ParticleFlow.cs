using System.Numerics;
using System.Runtime.InteropServices;

namespace Quorlane.Engine;

/// <summary>What somebody decided about particles, on the interface or in the world. Where two numbers stand for one value, each particle gets its own between them.</summary>
interface IParticleSource
{
    /// <summary>Particles a second, and those that come all at once at the beginning.</summary>
    float Rate { get; }
    int Burst { get; }

    /// <summary>Seconds in which particles come; 0 for as long as nobody stops it.</summary>
    float Duration { get; }

    /// <summary>Begins again after its duration.</summary>
    bool Loops { get; }

    Vector2 Life { get; }
    Vector2 Speed { get; }

    /// <summary>The part of its speed that a particle loses in a second.</summary>
    float Drag { get; }
    Vector2 Sizes { get; }
    Vector2 Spin { get; }

    /// <summary>Shares of size and opacity over a particle's life, which counts from 0 to 1.</summary>
    Curve? SizeOverLife { get; }
    Curve? AlphaOverLife { get; }

    /// <summary>The colour at the end of a particle's life, when it is to change.</summary>
    Color? EndColor { get; }

    /// <summary>Adds light to what lies below instead of covering it.</summary>
    bool Glows { get; }
    int Seed { get; }

    /// <summary>How particles are drawn to somewhere.</summary>
    Vector3 Pull { get; }

    /// <summary>Where a new particle begins, and which way it flies.</summary>
    (Vector3 At, Vector3 Way) Place(Random random);
}

struct Particle
{
    public Vector3 At, Speed;
    public float Age, Life, Size, Turn, Spin;
}

/// <summary>Lets the particles of a source come, move and go. The same seed gives the same course.</summary>
sealed class ParticleFlow(IParticleSource source)
{
    /// <summary>More than this many at once are a mistake in the settings.</summary>
    const int Most = 2000;

    readonly List<Particle> all = [];
    Random random = new(0);
    bool emits;
    float time, due;

    public ReadOnlySpan<Particle> All => CollectionsMarshal.AsSpan(all);

    /// <summary>Nothing comes any more, and nothing is left.</summary>
    public bool IsFinished => !emits && all.Count == 0;

    public void Start()
    {
        all.Clear();
        random = new(source.Seed);
        time = 0;
        due = source.Burst;
        emits = true;
    }

    /// <summary>No new particles come; those that live run out.</summary>
    public void Stop() => emits = false;

    public void Clear()
    {
        emits = false;
        all.Clear();
    }

    public void Advance(float seconds)
    {
        float drag = MathF.Pow(1 - Math.Clamp(source.Drag, 0, 0.999f), seconds);
        var pull = source.Pull * seconds;
        foreach (ref var particle in CollectionsMarshal.AsSpan(all))
        {
            particle.Age += seconds;
            particle.Speed = particle.Speed * drag + pull;
            particle.At += particle.Speed * seconds;
            particle.Turn += particle.Spin * seconds;
        }
        all.RemoveAll(static particle => particle.Age >= particle.Life);
        if (emits) Emit(seconds);
    }

    /// <summary>The size and the packed colour of a particle now.</summary>
    public (float Size, uint Color) LookOf(in Particle particle, Color color, Color tint)
    {
        float age = particle.Age / particle.Life;
        if (source.EndColor is { } end) color = Color.Lerp(color, end, age);
        if (source.AlphaOverLife != null) color = color.WithAlpha(color.A * source.AlphaOverLife.At(age));
        uint packed = (color * tint).Packed;
        // Colours are weakened by their opacity already, so that without it they only add.
        return (particle.Size * (source.SizeOverLife?.At(age) ?? 1), source.Glows ? packed & 0x00FFFFFF : packed);
    }

    void Emit(float seconds)
    {
        time += seconds;
        for (due += source.Rate * seconds; due >= 1 && all.Count < Most; due--) all.Add(Create());
        bool over = source.Duration > 0 && time >= source.Duration;
        if (over && source.Loops)
        {
            time -= source.Duration;
            due += source.Burst;
        }
        else if (over || source.Rate <= 0 && !source.Loops) emits = false;
    }

    Particle Create()
    {
        var (at, way) = source.Place(random);
        return new()
        {
            At = at,
            Speed = way * Between(source.Speed),
            Life = MathF.Max(Between(source.Life), 0.01f),
            Size = Between(source.Sizes),
            Turn = source.Spin == default ? 0 : random.NextSingle() * 360,
            Spin = Between(source.Spin),
        };
    }

    float Between(Vector2 range) => range.X + (range.Y - range.X) * random.NextSingle();
}
