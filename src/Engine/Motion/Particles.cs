using System.Numerics;
using System.Runtime.InteropServices;

namespace Quorlane.Engine;

/// <summary>
/// Many small pictures that are thrown out and fade away, drawn as one mesh. They are born anywhere in the object's rectangle and move along with it.
/// The same seed gives the same picture. Where two numbers stand for one value, each particle gets its own between them.
/// </summary>
public sealed class Particles : Graphic, IMotion
{
    /// <summary>More than this many at once are a mistake in the settings.</summary>
    const int Most = 2000;

    struct Particle
    {
        public Vector2 At, Speed;
        public float Age, Life, Size, Turn, Spin;
    }

    readonly List<Particle> all = [];
    Random random = new(0);
    Promise? finished;
    bool emits;
    float time, due;

    public Particles() => HitTarget = false;

    public Sprite? Sprite { get; set; }

    /// <summary>Particles a second, and those that come all at once at the beginning.</summary>
    public float Rate { get; set; } = 20;
    public int Burst { get; set; }

    /// <summary>Seconds in which particles come; 0 for as long as nobody stops it.</summary>
    public float Duration { get; set; }

    public Vector2 Life { get; set; } = new(0.8f, 1.2f);
    public Vector2 Speed { get; set; } = new(60, 120);

    /// <summary>Degrees against the clock from the right, and the angle that the particles spread over.</summary>
    public float Direction { get; set; } = 90;
    public float Spread { get; set; } = 360;
    public Vector2 Gravity { get; set; }

    /// <summary>The part of its speed that a particle loses in a second.</summary>
    public float Drag { get; set; }

    public Vector2 Sizes { get; set; } = new(16, 24);
    public Vector2 Spin { get; set; }

    /// <summary>Shares of size and opacity over a particle's life, which counts from 0 to 1.</summary>
    public Curve? SizeOverLife { get; set; }
    public Curve? AlphaOverLife { get; set; }

    /// <summary>The colour at the end of a particle's life, when it is to change.</summary>
    public Color? EndColor { get; set; }

    /// <summary>Adds light to what lies below instead of covering it.</summary>
    public bool Glows { get; set; }

    public int Seed { get; set; }

    /// <summary>How fast everything goes.</summary>
    public float Pace { get; set; } = 1;

    /// <summary>Begins when it is switched on.</summary>
    public bool PlaysAtOnce { get; set; } = true;

    public override Texture Texture => Sprite?.Texture ?? Texture.White;
    public int Count => all.Count;

    /// <summary>Nothing comes any more, and nothing is left.</summary>
    public bool IsFinished => !emits && all.Count == 0;

    /// <summary>Begins anew. Resolves when the last particle has gone, or the object.</summary>
    public Promise Play()
    {
        Clear();
        if (!IsRunning) return Promise.Resolved();
        random = new(Seed);
        (time, due, emits) = (0, Burst, true);
        finished = new();
        Motions.Start(this);
        return finished;
    }

    /// <summary>No new particles come; those that live run out.</summary>
    public void Stop() => emits = false;

    /// <summary>Ends everything at once.</summary>
    public void Clear()
    {
        Motions.Stop(this);
        emits = false;
        all.Clear();
        MarkDirty();
        var waiting = finished;
        finished = null;
        waiting?.Resolve();
    }

    bool IMotion.Advance()
    {
        float delta = Clock.Delta * Pace;
        foreach (ref var particle in CollectionsMarshal.AsSpan(all)) Move(ref particle, delta);
        all.RemoveAll(static particle => particle.Age >= particle.Life);
        if (emits) Emit(delta);
        if (IsFinished) Clear();
        MarkDirty();
        return !IsFinished;
    }

    protected override void OnEnable()
    {
        if (PlaysAtOnce) Play();
    }

    protected override void OnDisable() => Clear();

    void Move(ref Particle particle, float delta)
    {
        particle.Age += delta;
        particle.Speed = particle.Speed * MathF.Pow(1 - Math.Clamp(Drag, 0, 0.999f), delta) + Gravity * delta;
        particle.At += particle.Speed * delta;
        particle.Turn += particle.Spin * delta;
    }

    void Emit(float delta)
    {
        time += delta;
        for (due += Rate * delta; due >= 1 && all.Count < Most; due--) all.Add(Create());
        if (Duration > 0 && time >= Duration || Rate <= 0) emits = false;
    }

    Particle Create()
    {
        float direction = float.DegreesToRadians(Direction + (random.NextSingle() - 0.5f) * Spread);
        return new()
        {
            At = Rect.Min + Rect.Size * new Vector2(random.NextSingle(), random.NextSingle()),
            Speed = new Vector2(MathF.Cos(direction), MathF.Sin(direction)) * Between(Speed),
            Life = MathF.Max(Between(Life), 0.01f),
            Size = Between(Sizes),
            Turn = Spin == default ? 0 : random.NextSingle() * 360,
            Spin = Between(Spin),
        };
    }

    float Between(Vector2 range) => range.X + (range.Y - range.X) * random.NextSingle();

    protected override void Populate(UiMesh mesh)
    {
        var (from, to) = Sprite?.Uv ?? (Vector2.Zero, Vector2.One);
        float height = Sprite is { Size: var natural } ? natural.Y / natural.X : 1;
        foreach (ref readonly var particle in CollectionsMarshal.AsSpan(all))
        {
            float age = particle.Age / particle.Life;
            var (y, x) = MathF.SinCos(float.DegreesToRadians(particle.Turn));
            var right = new Vector2(x, y) * (particle.Size / 2 * (SizeOverLife?.At(age) ?? 1));
            var up = new Vector2(-right.Y, right.X) * height;
            uint color = ColorAt(age);
            mesh.AddQuad(Corner(particle.At - right + up, from), Corner(particle.At - right - up, new(from.X, to.Y)),
                Corner(particle.At + right - up, to), Corner(particle.At + right + up, new(to.X, from.Y)));

            UiVertex Corner(Vector2 at, Vector2 uv) => new(at.X, at.Y, uv, color);
        }
    }

    uint ColorAt(float age)
    {
        var color = EndColor is { } end ? Color.Lerp(ShownColor, end * Tint, age) : ShownColor;
        if (AlphaOverLife != null) color = color.WithAlpha(color.A * AlphaOverLife.At(age));
        // Colours are weakened by their opacity already, so that without it they only add.
        return Glows ? color.Packed & 0x00FFFFFF : color.Packed;
    }
}
