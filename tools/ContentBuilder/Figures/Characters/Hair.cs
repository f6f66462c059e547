using System.Numerics;
using System.Xml.Linq;
using Quorlane.ContentBuilder.Figures.Motions;

namespace Quorlane.ContentBuilder.Figures.Characters;

/// <summary>A lock of hair on the "front" or the "back" of the head. Its coordinates are those of the drawn head, seen from the front.</summary>
/// <param name="Spine">The points from the root to the tip. A single point is the middle of a round tuft.</param>
/// <param name="Color">The name of a colour; empty for the colour of the hair.</param>
sealed record Lock(string On, Vector2[] Spine, float Width, string Color = "")
{
    public bool IsRound => Spine.Length == 1;

    public Lock Mirrored => this with { Spine = Array.ConvertAll(Spine, p => p with { X = -p.X }) };

    /// <summary>Returns the thickness at a part of the lock, from 0 for its root to 1 for its tip. The lock is thickest shortly before its middle.</summary>
    public static float Thickness(float along) => along < 0.4f ? 0.75f + 0.625f * along : 1 - MathF.Pow((along - 0.4f) / 0.6f, 1.45f);
}

/// <summary>A hair style. Both the pictures and the 3D figure are made from it.</summary>
sealed record Hair(Lock[] Locks)
{
    public static Hair Read(IEnumerable<string> files) => new([.. files.SelectMany(file => XDocument.Load(file).Root!.Elements().SelectMany(Read))]);

    static IEnumerable<Lock> Read(XElement element)
    {
        Vector2[] spine = [.. Rig.Numbers(element, "at").Chunk(2).Select(p => new Vector2(p[0], p[1]))];
        var read = new Lock(Rig.Text(element, "on"), spine, Rig.Numbers(element, element.Name == "ball" ? "size" : "width")[0],
            element.Attribute("color")?.Value ?? "");
        return element.Attribute("both") == null ? [read] : [read, read.Mirrored];
    }

    /// <summary>The hair style without the locks that would stick out of a hat.</summary>
    public Hair Covered => new([.. Locks.Where(l => l.Spine[^1].Y > -100)]);

    public IEnumerable<Lock> On(string layer) => Locks.Where(l => l.On == layer);
}
