using System.Numerics;
using System.Runtime.InteropServices;

namespace Quorlane.Engine;

/// <summary>The settings of particles. Where one has two numbers, each particle gets a random value between them.</summary>
interface IParticleSource
{
    /// <summary>New particles per second.</summary>
    float Rate { get; }
    /// <summary>The number of particles that appear all at once at the beginning.</summary>
    int Burst { get; }

    /// <summary>Seconds during which new particles appear; 0 for no limit.</summary>
    float Duration { get; }

    /// <summary>Whether the particles start again after <see cref="Duration"/>, with another burst.</summary>
    bool Loops { get; }

    /// <summary>The shortest and the longest life of a particle, in seconds.</summary>
    Vector2 Life { get; }
    Vector2 Speed { get; }

    /// <summary>The share of its speed that a particle loses per second.</summary>
    float Drag { get; }
    Vector2 Sizes { get; }
    /// <summary>The lowest and the highest speed at which a particle turns, in degrees per second.</summary>
    Vector2 Spin { get; }

    /// <summary>A factor for the size of a particle from the beginning (time 0) to the end (time 1) of its life; null for no change.</summary>
    Curve? SizeOverLife { get; }
    /// <summary>A factor for the opacity of a particle from the beginning (time 0) to the end (time 1) of its life; null for no change.</summary>
    Curve? AlphaOverLife { get; }

    /// <summary>The colour of a particle at the end of its life; null if the colour does not change.</summary>
    Color? EndColor { get; }

    /// <summary>Whether the particles add light to what is behind them, and do not cover it.</summary>
    bool Glows { get; }
    /// <summary>The seed of the random numbers. With the same seed, the particles always move in the same way.</summary>
    int Seed { get; }

    /// <summary>The acceleration of all particles, such as gravity.</summary>
    Vector3 Pull { get; }

    /// <summary>Returns the position at which a new particle begins, and the direction in which it flies.</summary>
    (Vector3 Position, Vector3 Direction) StartOf(Random random);
}

struct Particle
{
    public Vector3 Position, Velocity;
    public float Age, Life, Size, Angle, Spin;
}

/// <summary>Creates, moves and removes the particles of a source.</summary>
sealed class ParticleFlow(IParticleSource source)
{
    /// <summary>The most particles at the same time. Only wrong settings would need more.</summary>
    const int MaxParticles = 2000;

    readonly List<Particle> particles = [];
    Random random = new(0);
    bool isEmitting;
    /// <summary>Seconds since the particles began, or began again in a loop.</summary>
    float time;
    /// <summary>How many new particles are due. A fraction is kept for the next frame.</summary>
    float dueCount;

    public ReadOnlySpan<Particle> All => CollectionsMarshal.AsSpan(particles);

    /// <summary>Whether all particles have disappeared and no new ones will come.</summary>
    public bool IsFinished => !isEmitting && particles.Count == 0;

    public void Start()
    {
        particles.Clear();
        random = new(source.Seed);
        time = 0;
        dueCount = source.Burst;
        isEmitting = true;
    }

    /// <summary>Stops creating particles. Existing particles stay until the end of their lives.</summary>
    public void Stop() => isEmitting = false;

    public void Clear()
    {
        isEmitting = false;
        particles.Clear();
    }

    public void Advance(float seconds)
    {
        float speedKept = MathF.Pow(1 - Math.Clamp(source.Drag, 0, 0.999f), seconds);
        var pull = source.Pull * seconds;
        foreach (ref var particle in CollectionsMarshal.AsSpan(particles))
        {
            particle.Age += seconds;
            particle.Velocity = particle.Velocity * speedKept + pull;
            particle.Position += particle.Velocity * seconds;
            particle.Angle += particle.Spin * seconds;
        }
        particles.RemoveAll(static particle => particle.Age >= particle.Life);
        if (isEmitting) Emit(seconds);
    }

    /// <summary>Returns the current size and the packed colour of a particle.</summary>
    public (float Size, uint Color) LookOf(in Particle particle, Color color, Color tint)
    {
        // 0 at the beginning of the particle's life, 1 at its end.
        float age = particle.Age / particle.Life;
        if (source.EndColor is { } end) color = Color.Lerp(color, end, age);
        if (source.AlphaOverLife != null) color = color.WithAlpha(color.A * source.AlphaOverLife.At(age));
        uint packed = (color * tint).Packed;
        // Packed colours are multiplied by their opacity. So an alpha of 0 adds them to what is behind the particle.
        if (source.Glows) packed &= 0x00FFFFFF;
        return (particle.Size * (source.SizeOverLife?.At(age) ?? 1), packed);
    }

    /// <summary>Creates the particles that are due.</summary>
    void Emit(float seconds)
    {
        time += seconds;
        dueCount += source.Rate * seconds;
        for (; dueCount >= 1 && particles.Count < MaxParticles; dueCount--) particles.Add(Create());
        bool isOver = source.Duration > 0 && time >= source.Duration;
        if (isOver && source.Loops)
        {
            // Begin again, with another burst.
            time -= source.Duration;
            dueCount += source.Burst;
            return;
        }
        bool hasOnlyBurst = source.Rate <= 0 && !source.Loops;
        if (isOver || hasOnlyBurst) isEmitting = false;
    }

    Particle Create()
    {
        var (position, direction) = source.StartOf(random);
        return new()
        {
            Position = position,
            Velocity = direction * Between(source.Speed),
            Life = MathF.Max(Between(source.Life), 0.01f),
            Size = Between(source.Sizes),
            // Particles that do not spin stay upright.
            Angle = source.Spin == default ? 0 : random.NextSingle() * 360,
            Spin = Between(source.Spin),
        };
    }

    /// <summary>Returns a random number in a range.</summary>
    float Between(Vector2 range) => range.X + (range.Y - range.X) * random.NextSingle();
}
