using System.Numerics;

namespace Quorlane.Engine;

/// <summary>Many small pictures on the interface that fly out and disappear, such as sparks.</summary>
public sealed class Particles : Graphic, IMotion, IParticleSource
{
    readonly ParticleFlow flow;
    Promise? finished;

    public Particles()
    {
        flow = new(this);
        HitTarget = false;
    }

    public Sprite? Sprite { get; set; }
    public float Rate { get; set; } = 20;
    public int Burst { get; set; }
    public float Duration { get; set; }
    public bool Loops { get; set; }
    public Vector2 Life { get; set; } = new(0.8f, 1.2f);
    public Vector2 Speed { get; set; } = new(60, 120);

    /// <summary>The direction in which the particles fly, in degrees: 0 is to the right, and 90 is up.</summary>
    public float Direction { get; set; } = 90;
    /// <summary>The angle in degrees over which the particles spread, with <see cref="Direction"/> in its middle.</summary>
    public float Spread { get; set; } = 360;
    public Vector2 Gravity { get; set; }
    public float Drag { get; set; }
    public Vector2 Sizes { get; set; } = new(16, 24);
    public Vector2 Spin { get; set; }
    public Curve? SizeOverLife { get; set; }
    public Curve? AlphaOverLife { get; set; }
    public Color? EndColor { get; set; }
    public bool Glows { get; set; }
    public int Seed { get; set; }

    /// <summary>How fast everything goes: 1 is normal, 2 is twice as fast.</summary>
    public float Pace { get; set; } = 1;

    /// <summary>Whether the particles begin when the component is switched on.</summary>
    public bool PlaysAtOnce { get; set; } = true;

    public override Texture Texture => Sprite?.Texture ?? Texture.White;
    public int Count => flow.All.Length;

    /// <summary>Whether all particles have disappeared and no new ones will come.</summary>
    public bool IsFinished => flow.IsFinished;

    /// <summary>Starts from the beginning. The promise is resolved when the last particle has disappeared.</summary>
    public Promise Play()
    {
        Clear();
        // IsRunning tells whether this component is switched on, not whether particles are flying.
        bool isSwitchedOff = !IsRunning;
        if (isSwitchedOff) return Promise.Resolved();
        flow.Start();
        finished = new();
        Motions.Start(this);
        return finished;
    }

    /// <summary>Stops creating particles. Existing particles stay until the end of their lives.</summary>
    public void Stop() => flow.Stop();

    /// <summary>Removes all particles at once.</summary>
    public void Clear()
    {
        Motions.Stop(this);
        flow.Clear();
        MarkDirty();
        var waiting = finished;
        finished = null;
        waiting?.Resolve();
    }

    bool IMotion.Advance()
    {
        flow.Advance(Clock.Delta * Pace);
        if (IsFinished) Clear();
        MarkDirty();
        return !IsFinished;
    }

    protected override void OnEnable()
    {
        if (PlaysAtOnce) Play();
    }

    protected override void OnDisable() => Clear();

    Vector3 IParticleSource.Pull => new(Gravity, 0);

    (Vector3 Position, Vector3 Direction) IParticleSource.StartOf(Random random)
    {
        var (y, x) = MathF.SinCos(float.DegreesToRadians(Direction + (random.NextSingle() - 0.5f) * Spread));
        return (new(Rect.Min + Rect.Size * new Vector2(random.NextSingle(), random.NextSingle()), 0), new(x, y, 0));
    }

    protected override void Populate(UiMesh mesh)
    {
        var (from, to) = Sprite?.Uv ?? (Vector2.Zero, Vector2.One);
        float heightPerWidth = Sprite is { Size: var natural } ? natural.Y / natural.X : 1;
        foreach (ref readonly var particle in flow.All) AddQuad(mesh, particle, from, to, heightPerWidth);
    }

    void AddQuad(UiMesh mesh, in Particle particle, Vector2 uvFrom, Vector2 uvTo, float heightPerWidth)
    {
        var (size, color) = flow.LookOf(particle, Color, Tint);
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(particle.Angle));
        var middle = new Vector2(particle.Position.X, particle.Position.Y);
        var right = new Vector2(cos, sin) * (size / 2);
        var up = new Vector2(-right.Y, right.X) * heightPerWidth;
        var upperLeft = Corner(middle - right + up, uvFrom);
        var lowerLeft = Corner(middle - right - up, new(uvFrom.X, uvTo.Y));
        var lowerRight = Corner(middle + right - up, uvTo);
        var upperRight = Corner(middle + right + up, new(uvTo.X, uvFrom.Y));
        mesh.AddQuad(upperLeft, lowerLeft, lowerRight, upperRight);

        QuadVertex Corner(Vector2 place, Vector2 uv) => new(place.X, place.Y, uv, color);
    }
}
