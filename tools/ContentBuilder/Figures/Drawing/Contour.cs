using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Quorlane.ContentBuilder.Figures.Drawing;

/// <summary>Draws one dark line around a whole figure, so that it stands out from any background.</summary>
static class Contour
{
    static readonly SKColor ink = new(0xFF1B1A38);

    /// <param name="width">The width of the line in pixels.</param>
    public static void Add(SKBitmap figure, float width)
    {
        int w = figure.Width, h = figure.Height;
        var pixels = MemoryMarshal.Cast<byte, uint>(figure.GetPixelSpan());
        var shape = new byte[w * h];
        for (int i = 0; i < shape.Length; i++) shape[i] = (byte)(pixels[i] >> 24);
        // Clear the left and right edges. Otherwise the line of a figure that touches one edge would also appear at the opposite edge.
        int reach = (int)width;
        for (int y = 0; y < h; y++)
        {
            shape.AsSpan(y * w, reach).Clear();
            shape.AsSpan((y + 1) * w - reach, reach).Clear();
        }
        var wide = Widen(shape, w, h, width);
        for (int i = 0; i < shape.Length; i++)
        {
            // The bitmap has premultiplied colours. So simply add the line where the figure is transparent.
            uint line = (uint)(wide[i] * (255 - shape[i]) / 255);
            if (line > 0) pixels[i] += line * ink.Red / 255 | (line * ink.Green / 255) << 8 | (line * ink.Blue / 255) << 16 | line << 24;
        }
    }

    /// <summary>Returns for each pixel the highest opacity within a radius. It handles many pixels at once.</summary>
    static byte[] Widen(byte[] shape, int w, int h, float radius)
    {
        var wide = (byte[])shape.Clone();
        int reach = (int)radius;
        for (int dy = -reach; dy <= reach; dy++)
        {
            int across = (int)MathF.Sqrt(radius * radius - dy * dy);
            for (int dx = -across; dx <= across; dx++)
            {
                int offset = dy * w + dx, from = Math.Max(0, -offset), count = w * h - Math.Abs(offset);
                var target = MemoryMarshal.Cast<byte, Vector<byte>>(wide.AsSpan(from, count));
                var source = MemoryMarshal.Cast<byte, Vector<byte>>(shape.AsSpan(from + offset, count));
                for (int i = 0; i < target.Length; i++) target[i] = Vector.Max(target[i], source[i]);
            }
        }
        return wide;
    }
}
