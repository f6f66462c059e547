using Quorlane.ContentBuilder.Figures.Drawing;
using Quorlane.ContentBuilder.Figures.Shapes;
using SkiaSharp;

namespace Quorlane.ContentBuilder.Figures.Characters.Garments.Hats;

/// <summary>
/// Something that is worn on the head. It is drawn around the middle of the head: the hair ends at y = -134, and the eyebrows are at y = -20.
/// </summary>
abstract class Hat : Garment
{
    /// <summary>Whether the hat covers the top of the head. Locks of hair that stand up are then left out.</summary>
    public virtual bool CoversHair => false;

    /// <summary>Returns whether the hat lies so close to the head at a height that the hair below must be flat.</summary>
    public virtual bool Presses(float y) => CoversHair && y < -68;

    protected abstract void Draw(Sketch sketch, Worn worn);
    protected abstract Solid Build(Worn worn);

    /// <summary>Draws the parts that belong on the face of the 3D figure, such as a beard.</summary>
    public virtual void Paint(Sketch face, Worn worn) { }

    /// <summary>Draws the parts that are visible behind the head.</summary>
    protected virtual void DrawBack(Sketch sketch, Worn worn) { }

    public sealed override void Draw(Doll doll, Worn worn)
    {
        doll.AddHeadDrawing(Depth.Behind, () => DrawBack(doll.Sketch, worn));
        doll.AddHeadDrawing(Depth.Over, () => Draw(doll.Sketch, worn));
    }

    public sealed override void Build(Mannequin body, Worn worn) => body.AddToHead(Build(worn));

    protected static void DrawShape(Sketch sketch, SKPath path, Tone tone, float shade = 9)
    {
        sketch.DrawShadow(path, 10).DrawShape(path, tone, shade);
        path.Dispose();
    }

    /// <summary>Returns one level of a round hat, for stacking. The numbers are in units of the picture.</summary>
    protected static Level Level(float y, float half, float back = 8) =>
        new(HeadModel.HeightOf(y), half * Mannequin.Unit, half * Mannequin.Unit * 0.97f, -back * Mannequin.Unit);
}
