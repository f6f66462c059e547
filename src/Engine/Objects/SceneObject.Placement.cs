using System.Numerics;

namespace Quorlane.Engine;

/// <summary>Position, rotation and scale together.</summary>
public record struct Place(Vector3 Position, Quaternion Rotation, Vector3 Scale)
{
    public static readonly Place Identity = new(Vector3.Zero, Quaternion.Identity, Vector3.One);
}

/// <summary>Where an object is. World values are worked out when somebody asks, and kept until something above moves.</summary>
public sealed partial class SceneObject
{
    Place local = Place.Identity;
    Matrix4x4 toWorld = Matrix4x4.Identity;
    bool moved = true;

    /// <summary>The object's rectangle on the interface; none for objects of the 3D world.</summary>
    public UiRect? Rect { get; private set; }

    internal UiRect NeedRect() => Rect ??= new UiRect(this);

    public Vector3 Position
    {
        get { Settle(); return local.Position; }
        set
        {
            local.Position = value;
            Rect?.SetPosition(new(value.X, value.Y));
            MarkMoved();
        }
    }

    public Quaternion Rotation
    {
        get => local.Rotation;
        set { local.Rotation = value; MarkMoved(); }
    }

    /// <summary>Rotation in degrees about x, y and z, applied as z, then x, then y.</summary>
    public Vector3 Angles
    {
        get => Turn.ToDegrees(local.Rotation);
        set => Rotation = Turn.Degrees(value);
    }

    public Vector3 Scale
    {
        get => local.Scale;
        set { local.Scale = value; MarkMoved(); }
    }

    /// <summary>Position, rotation and scale below the parent.</summary>
    public Place Place
    {
        get { Settle(); return local; }
        set
        {
            local = value;
            Rect?.SetPosition(new(value.Position.X, value.Position.Y));
            MarkMoved();
        }
    }

    public Vector3 WorldPosition
    {
        get => ToWorld.Translation;
        set => Position = Parent == null ? value : Parent.FromWorld(value);
    }

    public Quaternion WorldRotation
    {
        get => Parent == null ? Rotation : Parent.WorldRotation * Rotation;
        set => Rotation = Parent == null ? value : Quaternion.Inverse(Parent.WorldRotation) * value;
    }

    public Vector3 WorldScale => Parent == null ? Scale : Parent.WorldScale * Scale;

    public Place WorldPlace
    {
        get => new(WorldPosition, WorldRotation, WorldScale);
        set
        {
            WorldPosition = value.Position;
            WorldRotation = value.Rotation;
            Scale = Parent == null ? value.Scale : Divide(value.Scale, Parent.WorldScale);
        }
    }

    public Matrix4x4 ToWorld { get { Settle(); return toWorld; } }

    public Vector3 FromWorld(Vector3 point)
    {
        // Interface objects are often flattened with a z scale of 0; the two directions that matter still have an inverse.
        var matrix = ToWorld;
        if (MathF.Abs(WorldScale.Z) < 1e-6f)
        {
            matrix.M31 = 0;
            matrix.M32 = 0;
            matrix.M33 = 1;
        }
        return Matrix4x4.Invert(matrix, out var inverse) ? Vector3.Transform(point, inverse) : Vector3.Zero;
    }

    internal void MarkMoved()
    {
        if (moved) return;
        moved = true;
        foreach (var child in children) child.MarkMoved();
    }

    void Settle()
    {
        if (!moved) return;
        Parent?.Settle();
        if (Rect != null)
        {
            var at = Rect.Settle(Parent?.Rect);
            local.Position = new(at.X, at.Y, local.Position.Z);
        }
        toWorld = Matrix4x4.CreateScale(local.Scale) * Matrix4x4.CreateFromQuaternion(local.Rotation) * Matrix4x4.CreateTranslation(local.Position);
        if (Parent != null) toWorld *= Parent.toWorld;
        moved = false;
    }

    static Vector3 Divide(Vector3 a, Vector3 b) =>
        new(b.X == 0 ? 0 : a.X / b.X, b.Y == 0 ? 0 : a.Y / b.Y, b.Z == 0 ? 0 : a.Z / b.Z);
}
