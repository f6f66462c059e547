using System.Numerics;
using Raylib_cs;

namespace Quorlane.Engine;

/// <summary>Widths of the four edges of something.</summary>
public readonly record struct Edges(float Left, float Top, float Right, float Bottom)
{
    public static Edges operator *(Edges e, float rate) => new(e.Left * rate, e.Top * rate, e.Right * rate, e.Bottom * rate);
    public bool IsEmpty => this == default;
    public float Width => Left + Right;
    public float Height => Top + Bottom;
}

/// <summary>A picture, most often a part of an atlas. Texture coordinates run from the upper left corner.</summary>
/// <param name="Area">Left, top, width and height in texture pixels.</param>
/// <param name="Density">Texture pixels for one virtual unit.</param>
/// <param name="Border">Edges that keep their width when the picture is stretched, in virtual units.</param>
/// <param name="Overhang">How far the picture reaches beyond the rectangle it is put into, as a shadow does, in virtual units.</param>
public sealed record Sprite(string Name, Texture Texture, Vector4 Area, float Density = 1, Edges Border = default, Edges Overhang = default)
{
    public Sprite(Texture texture) : this(texture.Name, texture, new(0, 0, texture.Width, texture.Height)) { }

    /// <summary>What shows where a picture should be that does not exist.</summary>
    public static Sprite Missing { get; } = new(new Texture("missing", 32, 32, () => Raylib.GenImageChecked(32, 32, 8, 8, new(255, 43, 214), new(27, 33, 64)), smooth: false));

    /// <summary>Natural size in virtual units, without what hangs over.</summary>
    public Vector2 Size => new Vector2(Area.Z, Area.W) / Density - new Vector2(Overhang.Width, Overhang.Height);

    /// <summary>Texture coordinates of the upper left and the lower right corner.</summary>
    public (Vector2 From, Vector2 To) Uv => (new Vector2(Area.X, Area.Y) / Texture.Size, new Vector2(Area.X + Area.Z, Area.Y + Area.W) / Texture.Size);
}
