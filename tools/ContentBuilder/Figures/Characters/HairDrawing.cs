/*
 * Joins a head shape and the locks of one layer into a silhouette, paints it, draws the strands
 * inside it and outlines it again. DrawBack and DrawFront do this for the two layers through
 * DrawLocks, and ShadowOnFace reuses the front silhouette. Paths returned by the helpers belong to
 * their caller, who disposes them.
 */
using System.Numerics;
using Quorlane.ContentBuilder.Figures.Drawing;
using SkiaSharp;
using static Quorlane.ContentBuilder.Figures.Drawing.Outline;

namespace Quorlane.ContentBuilder.Figures.Characters;

/// <summary>Draws a hair style as a single silhouette, in which each lock grows out of the one before it.</summary>
sealed class HairDrawing(Sketch sketch, Hair hair, Func<string, Tone> colorOf)
{
    readonly Tone tone = colorOf("hair");

    public void DrawBack()
    {
        using var skull = SymmetricPath((0, -128), (70, -112), (108, -46), (108, 20), (92, 70), (50, 92), (0, 98));
        // The dark tone and no shade let the back hair recede behind the front.
        DrawLocks(skull, hair.On("back"), tone.Dark, 0);
    }

    public void DrawFront()
    {
        using var cap = Cap;
        DrawLocks(cap, hair.On("front"), tone, 9);
        using var silhouette = JoinedWith(cap, hair.On("front"));
        sketch.DrawInside(silhouette, DrawHighlight);
    }

    /// <summary>Returns the shape of the shadow that the hair throws on the face.</summary>
    public SKPath ShadowOnFace()
    {
        // Joins the same shapes as the silhouette in DrawFront, so the shadow keeps the outline of
        // the front hair. The caller must dispose the returned path.
        using var cap = Cap;
        using var silhouette = JoinedWith(cap, hair.On("front"));
        return Sketch.Moved(silhouette, 3, 11);
    }

    /// <summary>
    /// Creates a new path on each access, so read it once and dispose it.
    /// </summary>
    static SKPath Cap => SymmetricPath((0, -134), (66, -118), (108, -56), (113, 0), (100, -6), (84, -52), (0, -76));

    void DrawLocks(SKPath ground, IEnumerable<Lock> locks, Tone color, float shade)
    {
        // Locks without a colour of their own merge into the hair. The others, such as ties, stay
        // out of the silhouette and are drawn whole on top at the end.
        using var silhouette = JoinedWith(ground, locks.Where(l => l.Color == ""));
        sketch.DrawShape(silhouette, color, shade, 3.2f);
        sketch.DrawInside(silhouette, () => { foreach (var strand in locks.Where(l => l.Color == "")) DrawLock(strand, color); });
        // The outline is repeated because the strands have painted over its inner half.
        sketch.DrawOutline(silhouette, color.Line, 3.2f);
        foreach (var tie in locks.Where(l => l.Color != ""))
        {
            using var path = PathOf(tie);
            sketch.DrawShape(path, colorOf(tie.Color), 5);
        }
    }

    /// <summary>Draws a single lock. Only its tip is outlined, and its root merges with the rest of the hair.</summary>
    void DrawLock(Lock strand, Tone color)
    {
        using var path = PathOf(strand);
        if (strand.IsRound)
        {
            sketch.DrawShape(path, color, 8, 2.4f);
            return;
        }
        // The lock's colour grows in over the first 60% of the straight line from root to tip. A
        // tuft has only one point and so no such direction, which is why it returns earlier.
        var (from, to) = (strand.Spine[0], Vector2.Lerp(strand.Spine[0], strand.Spine[^1], 0.6f));
        sketch.DrawGrowing(path, color, new(from.X, from.Y), new(to.X, to.Y));
    }

    /// <summary>Draws a curved highlight around the top of the head, with gaps between the strands.</summary>
    void DrawHighlight()
    {
        static float Arc(float x) => -99 + x * x / 115;
        Vector2[] arc = [.. Enumerable.Range(0, 13).Select(i => -74 + i * 11.5f).Select(x => new Vector2(x, Arc(x)))];
        // The half width is 0 at both ends and 7.5 in the middle, so the highlight tapers off.
        var ring = Band(arc, t => 7.5f * MathF.Pow(4 * t * (1 - t), 0.6f));
        foreach (float x in new[] { -47f, -31, 33, 45 })
        {
            // Each gap leans outwards and widens from 2.5 to 6: at x = 45 its lower edge starts at
            // 51.2.
            using var part = ClosedPath(Tip(x, Arc(x) - 16), Tip(x + 2.5f, Arc(x) - 16), Tip(x * 1.16f + 5, Arc(x) + 14), Tip(x * 1.16f - 1, Arc(x) + 14));
            ring = ring.Op(part, SKPathOp.Difference);
        }
        sketch.Fill(ring, tone.Light.WithAlpha(200));
        ring.Dispose();
    }

    static SKPath JoinedWith(SKPath ground, IEnumerable<Lock> locks)
    {
        // Works on a copy, so the ground stays usable for the caller. Without locks the result is
        // just that copy.
        var silhouette = new SKPath(ground);
        foreach (var strand in locks)
        {
            using var path = PathOf(strand);
            var joined = silhouette.Op(path, SKPathOp.Union);
            silhouette.Dispose();
            silhouette = joined;
        }
        return silhouette;
    }

    /// <summary>
    /// Width means different things: a tuft passes it to the oval in full, while a strand halves it
    /// for each side of its spine. A strand of width 20 has 7.5 per side at the root and 10 at 0.4
    /// of its length.
    /// </summary>
    static SKPath PathOf(Lock strand) => strand.IsRound ? Oval(strand.Spine[0].X, strand.Spine[0].Y, strand.Width, strand.Width * 0.92f)
        : Band(SmoothCurve(strand.Spine), t => strand.Width / 2 * Lock.Thickness(t));
}
