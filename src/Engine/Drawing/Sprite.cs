using System.Numerics;
using Raylib_cs;

namespace Quorlane.Engine;

/// <summary>The widths of four edges, such as those of a border.</summary>
public readonly record struct Edges(float Left, float Top, float Right, float Bottom)
{
    public static Edges operator *(Edges e, float rate) => new(e.Left * rate, e.Top * rate, e.Right * rate, e.Bottom * rate);
    public bool IsEmpty => this == default;
    public float Width => Left + Right;
    public float Height => Top + Bottom;
}

/// <summary>A picture for the interface or the world, usually a part of a larger texture.</summary>
/// <param name="Area">The left edge, the upper edge, the width and the height in pixels of the texture.</param>
/// <param name="Density">Pixels of the texture for each virtual unit.</param>
/// <param name="Border">Edges that keep their width when the picture is stretched, in virtual units.</param>
/// <param name="Overhang">How far the picture goes beyond the rectangle of its object, as a shadow does, in virtual units.</param>
public sealed record Sprite(string Name, Texture Texture, Vector4 Area, float Density = 1, Edges Border = default, Edges Overhang = default)
{
    public Sprite(Texture texture) : this(texture.Name, texture, new(0, 0, texture.Width, texture.Height)) { }

    /// <summary>A bright checkerboard that is shown in place of a missing sprite.</summary>
    public static Sprite Missing { get; } = new(new Texture("missing", 32, 32, () => Raylib.GenImageChecked(32, 32, 8, 8, new(255, 43, 214), new(27, 33, 64)), smooth: false));

    /// <summary>The size in virtual units, without the parts beyond the rectangle of the object, such as a shadow.</summary>
    public Vector2 Size => new Vector2(Area.Z, Area.W) / Density - new Vector2(Overhang.Width, Overhang.Height);

    /// <summary>The texture coordinates of the upper left and the lower right corner.</summary>
    public (Vector2 From, Vector2 To) Uv => (new Vector2(Area.X, Area.Y) / Texture.Size, new Vector2(Area.X + Area.Z, Area.Y + Area.W) / Texture.Size);
}
