using System.Numerics;
using System.Xml.Linq;
using Quorlane.ContentBuilder.Figures.Motions;

namespace Quorlane.ContentBuilder.Figures.Characters;

/// <summary>A strand with a pointed end. Points are in the head's own measure, seen from the front.</summary>
sealed record Lock(string On, Vector2[] Spine, float Width)
{
    /// <summary>Fullest before its middle, then running out into the tip.</summary>
    public static float Thickness(float along) => along < 0.4f ? 0.75f + 0.625f * along : 1 - MathF.Pow((along - 0.4f) / 0.6f, 1.7f);
}

/// <summary>A hair style: locks behind the head and before it, from which the pictures and the 3D figure are made alike.</summary>
sealed record Hair(Lock[] Locks)
{
    public static Hair Read(string file) => new([.. XDocument.Load(file).Root!.Elements("lock").Select(Read)]);

    static Lock Read(XElement element)
    {
        var numbers = Rig.Numbers(element, "at");
        return new(Rig.Text(element, "on"), [.. numbers.Chunk(2).Select(p => new Vector2(p[0], p[1]))], Rig.Numbers(element, "width")[0]);
    }

    public IEnumerable<Lock> On(string layer) => Locks.Where(l => l.On == layer);
}
