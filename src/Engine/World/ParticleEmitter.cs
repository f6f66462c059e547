using System.Numerics;

namespace Quorlane.Engine;

public enum EmitterShape { Box, Ball, Ring }

/// <summary>Creates small flying pictures that always face the camera. The <see cref="Effect"/> above it starts and stops it.</summary>
public sealed class ParticleEmitter : WorldRenderer, IParticleSource
{
    readonly ParticleFlow flow;
    readonly QuadBatch batch = new();

    public ParticleEmitter() => flow = new(this);

    public Sprite? Sprite { get; set; }
    public Color Color { get; set; } = Color.White;

    /// <summary>The shape in which particles begin: a box or a ball around the object, or a horizontal ring.</summary>
    public EmitterShape Shape { get; set; }
    /// <summary>The width, height and depth of the shape in metres.</summary>
    public Vector3 Size { get; set; }

    /// <summary>The direction in which the particles fly.</summary>
    public Vector3 Direction { get; set; } = Vector3.UnitY;
    /// <summary>The angle in degrees over which the particles spread, with <see cref="Direction"/> in its middle.</summary>
    public float Spread { get; set; } = 360;

    /// <summary>Whether the particles fly away from the centre, and not in <see cref="Direction"/>.</summary>
    public bool Outwards { get; set; }

    /// <summary>Whether existing particles stay where they are when the object moves.</summary>
    public bool StaysBehind { get; set; }

    /// <summary>Moves the particles this many metres towards the camera, so that a body among them does not hide them.</summary>
    public float Nearer { get; set; }

    public float Rate { get; set; } = 20;
    public int Burst { get; set; }
    public float Duration { get; set; }
    public bool Loops { get; set; }
    public Vector2 Life { get; set; } = new(0.8f, 1.2f);
    public Vector2 Speed { get; set; } = new(0.5f, 1);
    public Vector3 Gravity { get; set; }
    public float Drag { get; set; }
    public Vector2 Sizes { get; set; } = new(0.1f, 0.2f);
    public Vector2 Spin { get; set; }
    public Curve? SizeOverLife { get; set; }
    public Curve? AlphaOverLife { get; set; }
    public Color? EndColor { get; set; }
    public bool Glows { get; set; }
    public int Seed { get; set; }

    public int Count => flow.All.Length;
    internal ParticleFlow Flow => flow;

    /// <summary>A colour that the effect multiplies with the colours of all particles.</summary>
    internal Color Tint { get; set; } = Color.White;

    internal override bool IsTransparent => true;

    public override Box Bounds
    {
        get
        {
            var room = new Box(Object.WorldPosition, Object.WorldPosition);
            foreach (ref readonly var particle in flow.All)
            {
                var position = StaysBehind ? particle.Position : Vector3.Transform(particle.Position, Object.ToWorld);
                room += new Box(position - new Vector3(particle.Size), position + new Vector3(particle.Size));
            }
            return room;
        }
    }

    Vector3 IParticleSource.Pull => Gravity;

    (Vector3 Position, Vector3 Direction) IParticleSource.StartOf(Random random)
    {
        var inside = RandomPointInShape(random);
        var position = inside * Size / 2;
        var direction = Outwards && inside != Vector3.Zero ? Vector3.Normalize(inside) : RandomDirectionAround(Direction, random);
        return StaysBehind ? (Vector3.Transform(position, Object.ToWorld), Vector3.TransformNormal(direction, Object.ToWorld)) : (position, direction);
    }

    /// <summary>Returns a random point of the shape. Its coordinates go from -1 to 1.</summary>
    Vector3 RandomPointInShape(Random random)
    {
        if (Shape == EmitterShape.Ring)
        {
            var (z, x) = MathF.SinCos(random.NextSingle() * MathF.Tau);
            return new(x, 0, z);
        }
        while (true)
        {
            // Try points of a box around the ball until one is inside the ball.
            var point = new Vector3(random.NextSingle(), random.NextSingle(), random.NextSingle()) * 2 - Vector3.One;
            if (Shape == EmitterShape.Box || point.LengthSquared() <= 1) return point;
        }
    }

    /// <summary>Returns a random direction that differs from the given one by at most half of <see cref="Spread"/>.</summary>
    Vector3 RandomDirectionAround(Vector3 direction, Random random)
    {
        direction = Vector3.Normalize(direction);
        // Choose any vector at right angles to the direction.
        var side = Vector3.Normalize(Vector3.Cross(direction, MathF.Abs(direction.Y) < 0.9f ? Vector3.UnitY : Vector3.UnitX));
        // Choose a random cosine instead of a random angle. This spreads the directions evenly over the surface of a ball.
        float cosine = float.Lerp(1, MathF.Cos(float.DegreesToRadians(Spread / 2)), random.NextSingle());
        float sine = MathF.Sqrt(1 - cosine * cosine);
        // Turn the vector at the side around the direction by a random angle. Then tilt the direction towards it.
        var (y, x) = MathF.SinCos(random.NextSingle() * MathF.Tau);
        var sideways = side * x + Vector3.Cross(direction, side) * y;
        return direction * cosine + sideways * sine;
    }

    internal override void Draw(WorldPass pass)
    {
        batch.Count = 0;
        batch.Texture = Sprite?.Texture ?? Texture.White;
        batch.Material = Material;
        if (batch.Vertices.Length < Count * 4) batch.Vertices = new QuadVertex[Count * 4];
        foreach (ref readonly var particle in flow.All)
        {
            var (size, color) = flow.LookOf(particle, Color, Tint);
            bool isInvisible = color == 0;
            if (!isInvisible) AddQuad(particle, size, color, pass);
        }
        pass.DrawQuads(batch);
    }

    /// <summary>Adds the quad of a particle to the batch. The quad faces the camera.</summary>
    void AddQuad(in Particle particle, float size, uint color, WorldPass pass)
    {
        // If particles stay behind when the object moves, their positions are already those in the world.
        var position = StaysBehind ? particle.Position : Vector3.Transform(particle.Position, Object.ToWorld);
        if (Nearer != 0)
        {
            // Move the particle in front of a character, or behind him if Nearer is negative. Change its size, so that it looks as large as before.
            float distance = Vector3.Distance(position, pass.Eye);
            float share = MathF.Max(1 - Nearer / distance, 0.1f);
            position = Vector3.Lerp(pass.Eye, position, share);
            size *= share;
        }
        float heightPerWidth = Sprite is { Size: var natural } ? natural.Y / natural.X : 1;
        float halfWidth = size * Object.WorldScale.X / 2;
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(particle.Angle));
        var right = (pass.Right * cos + pass.Up * sin) * halfWidth;
        var up = (pass.Up * cos - pass.Right * sin) * (halfWidth * heightPerWidth);
        AddCorners(position, right, up, color, pass);
    }

    void AddCorners(Vector3 position, Vector3 right, Vector3 up, uint color, WorldPass pass)
    {
        // A negative value of "Nearer" moves the particles away from the camera. Effects use it to appear behind a character.
        bool isBehindCharacter = Nearer < 0;
        // Lift corners of the particle that are below the ground. Lifting moves them towards the camera, so particles behind a character must not be lifted.
        bool staysAboveGround = !isBehindCharacter && position.Y > pass.GroundHeight;
        var (uvFrom, uvTo) = Sprite?.Uv ?? (Vector2.Zero, Vector2.One);
        AddCorner(position - right + up, uvFrom);
        AddCorner(position - right - up, new(uvFrom.X, uvTo.Y));
        AddCorner(position + right - up, uvTo);
        AddCorner(position + right + up, new(uvTo.X, uvFrom.Y));

        void AddCorner(Vector3 corner, Vector2 uv)
        {
            if (staysAboveGround) corner = pass.LiftAboveGround(corner);
            batch.Vertices[batch.Count++] = new(corner, uv, color);
        }
    }
}
