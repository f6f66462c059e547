using System.Globalization;
using System.Numerics;

namespace Quorlane.Engine;

/// <summary>A colour with red, green, blue and opacity, each from 0 to 1.</summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1);
    public static readonly Color Black = new(0, 0, 0);
    public static readonly Color Clear = new(0, 0, 0, 0);

    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);
    public static Color operator *(Color a, float rate) => new(a.R * rate, a.G * rate, a.B * rate, a.A * rate);
    public static Color Lerp(Color a, Color b, float t) => FromVector(Vector4.Lerp(a.Vector, b.Vector, t));
    public static Color FromVector(Vector4 v) => new(v.X, v.Y, v.Z, v.W);

    public Vector4 Vector => new(R, G, B, A);
    public Color WithAlpha(float alpha) => new(R, G, B, alpha);

    /// <summary>The colour in four bytes, as vertices store it. Red, green and blue are already multiplied by the opacity.</summary>
    public uint Packed => Pack(R * A, G * A, B * A, A);

    /// <summary>Reads a colour that is written as "#rrggbb" or "#rrggbbaa". Returns false if the text is not a colour.</summary>
    public static bool TryParse(string? text, out Color color)
    {
        color = White;
        if (text is not ['#', ..] || text.Length is not (7 or 9)) return false;
        if (!uint.TryParse(text.AsSpan(1), NumberStyles.HexNumber, CultureInfo.InvariantCulture, out uint value)) return false;
        // A colour such as #rrggbb has no opacity of its own, so it is opaque.
        if (text.Length == 7) value = (value << 8) | 0xFF;
        color = new((value >> 24) / 255f, ((value >> 16) & 0xFF) / 255f, ((value >> 8) & 0xFF) / 255f, (value & 0xFF) / 255f);
        return true;
    }

    public static Color Parse(string text) => TryParse(text, out var color) ? color : throw new FormatException($"\"{text}\" is not a colour; write #rrggbb or #rrggbbaa.");

    public override string ToString()
    {
        uint value = Pack(A, B, G, R);
        return $"#{value:x8}";
    }

    /// <summary>Puts four numbers from 0 to 1 into the bytes of one number, the first one into the lowest byte.</summary>
    static uint Pack(float r, float g, float b, float a) => Byte(r) | (Byte(g) << 8) | (Byte(b) << 16) | (Byte(a) << 24);
    static uint Byte(float part) => (uint)(Math.Clamp(part, 0, 1) * 255 + 0.5f);
}
