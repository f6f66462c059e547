using System.Globalization;
using System.Numerics;

namespace Quorlane.Client.Ui.Widgets;

/// <summary>A gradient between two colours.</summary>
/// <param name="Center">Where the first colour begins, as seen from the image's pivot.</param>
/// <param name="Spread">How far away from there the second colour is reached.</param>
/// <param name="Rotate">Degrees by which the way to it is turned with the clock; it leads to the right without.</param>
/// <param name="Alpha">How much of the gradient shows, in percent.</param>
public sealed record GradationImageParam(Color Color1, Color Color2, Vector2 Center, float Spread, float Rotate, float Alpha)
{
    /// <summary>Reads a row of the table of gradients: its name and then the values in their order.</summary>
    /// <exception cref="FormatException">Says what is wrong.</exception>
    public static GradationImageParam Read(string text)
    {
        if (text.Split('\t') is not [_, var from, var to, var x, var y, var spread, var rotate, var alpha])
            throw new FormatException("A gradient has a name, two colours and five numbers.");
        return new(Color.Parse(from), Color.Parse(to), new(Number(x), Number(y)), Number(spread), Number(rotate), Number(alpha));
    }

    static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    /// <summary>What a point of the image, as seen from its pivot, is coloured with.</summary>
    public Color At(Vector2 point)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(Rotate));
        var way = (point - Center) / Spread;
        var color = Color.Lerp(Color1, Color2, Math.Clamp(way.X * cos - way.Y * sin, 0, 1));
        return Color.Lerp(Color.White, color, Alpha / 100);
    }
}
