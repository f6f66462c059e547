using System.Globalization;
using System.Numerics;

namespace Quorlane.Client.Ui.Widgets;

/// <summary>A gradient between two colours.</summary>
/// <param name="Center">The point where the gradient starts, relative to the pivot of the image.</param>
/// <param name="Spread">The distance from there to the second colour.</param>
/// <param name="Rotate">The direction in degrees. 0 is to the right, and larger angles turn it clockwise.</param>
/// <param name="Alpha">The strength in percent.</param>
public sealed record GradationImageParam(Color Color1, Color Color2, Vector2 Center, float Spread, float Rotate, float Alpha)
{
    /// <summary>Reads a gradient from a row of a table: the name, two colours and five numbers.</summary>
    /// <exception cref="FormatException">Thrown if the row is not valid.</exception>
    public static GradationImageParam Read(string text)
    {
        if (text.Split('\t') is not [_, var from, var to, var x, var y, var spread, var rotate, var alpha])
            throw new FormatException("A gradient has a name, two colours and five numbers.");
        return new(Color.Parse(from), Color.Parse(to), new(Number(x), Number(y)), Number(spread), Number(rotate), Number(alpha));
    }

    static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    /// <summary>Returns the colour at a point of the image. The point is relative to the pivot.</summary>
    public Color At(Vector2 point)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(Rotate));
        var fromCenter = (point - Center) / Spread;
        float distanceAlongGradient = fromCenter.X * cos - fromCenter.Y * sin;
        var color = Color.Lerp(Color1, Color2, Math.Clamp(distanceAlongGradient, 0, 1));
        return Color.Lerp(Color.White, color, Alpha / 100);
    }
}
