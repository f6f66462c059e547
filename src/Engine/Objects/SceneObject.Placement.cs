using System.Numerics;

namespace Quorlane.Engine;

/// <summary>A position, a rotation and a scale.</summary>
public record struct Transform(Vector3 Position, Quaternion Rotation, Vector3 Scale)
{
    public static readonly Transform Identity = new(Vector3.Zero, Quaternion.Identity, Vector3.One);
}

/// <summary>The position, rotation and scale of an object. Those relative to the world are calculated when they are read.</summary>
public sealed partial class SceneObject
{
    Transform local = Transform.Identity;
    Matrix4x4 toWorld = Matrix4x4.Identity;
    /// <summary>Whether the object or one above it has moved since <see cref="toWorld"/> was calculated.</summary>
    bool hasMoved = true;

    /// <summary>The object's rectangle on the interface; null for objects of the 3D world.</summary>
    public UiRect? Rect { get; private set; }

    /// <summary>Returns the object's rectangle. Creates it if the object has none.</summary>
    internal UiRect GetOrAddRect() => Rect ??= new UiRect(this);

    public Vector3 Position
    {
        get { UpdateTransform(); return local.Position; }
        set
        {
            local.Position = value;
            Rect?.SetPosition(new(value.X, value.Y));
            MarkAsMoved();
        }
    }

    public Quaternion Rotation
    {
        get => local.Rotation;
        set { local.Rotation = value; MarkAsMoved(); }
    }

    /// <summary>The rotation in degrees about the x, y and z axis. The object turns about z first, then about x, then about y.</summary>
    public Vector3 Angles
    {
        get => Turn.ToDegrees(local.Rotation);
        set => Rotation = Turn.Degrees(value);
    }

    public Vector3 Scale
    {
        get => local.Scale;
        set { local.Scale = value; MarkAsMoved(); }
    }

    /// <summary>The position, rotation and scale relative to the parent.</summary>
    public Transform LocalTransform
    {
        get { UpdateTransform(); return local; }
        set
        {
            local = value;
            Rect?.SetPosition(new(value.Position.X, value.Position.Y));
            MarkAsMoved();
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

    public Transform WorldTransform
    {
        get => new(WorldPosition, WorldRotation, WorldScale);
        set
        {
            WorldPosition = value.Position;
            WorldRotation = value.Rotation;
            Scale = Parent == null ? value.Scale : Divide(value.Scale, Parent.WorldScale);
        }
    }

    /// <summary>The matrix that converts points from the object's own space into the world.</summary>
    public Matrix4x4 ToWorld { get { UpdateTransform(); return toWorld; } }

    /// <summary>Converts a point of the world into the object's own space.</summary>
    public Vector3 FromWorld(Vector3 point)
    {
        // Objects of the interface often have a z scale of 0, which has no inverse. They only need x and y.
        var matrix = ToWorld;
        if (MathF.Abs(WorldScale.Z) < 1e-6f)
        {
            matrix.M31 = 0;
            matrix.M32 = 0;
            matrix.M33 = 1;
        }
        return Matrix4x4.Invert(matrix, out var inverse) ? Vector3.Transform(point, inverse) : Vector3.Zero;
    }

    /// <summary>Notes that the world transforms of this object and of all objects below it have to be calculated again.</summary>
    internal void MarkAsMoved()
    {
        if (hasMoved) return;
        hasMoved = true;
        foreach (var child in children) child.MarkAsMoved();
    }

    /// <summary>Calculates the object's world transform again, if it has moved.</summary>
    void UpdateTransform()
    {
        if (!hasMoved) return;
        Parent?.UpdateTransform();
        if (Rect != null)
        {
            Rect.UpdateSize(Parent?.Rect);
            var position = Rect.PositionIn(Parent?.Rect);
            local.Position = new(position.X, position.Y, local.Position.Z);
        }
        toWorld = Matrix4x4.CreateScale(local.Scale) * Matrix4x4.CreateFromQuaternion(local.Rotation) * Matrix4x4.CreateTranslation(local.Position);
        if (Parent != null) toWorld *= Parent.toWorld;
        hasMoved = false;
    }

    static Vector3 Divide(Vector3 a, Vector3 b) =>
        new(b.X == 0 ? 0 : a.X / b.X, b.Y == 0 ? 0 : a.Y / b.Y, b.Z == 0 ? 0 : a.Z / b.Z);
}
