using Quorlane.ContentBuilder.Figures.Drawing;
using Quorlane.ContentBuilder.Figures.Shapes;
using SkiaSharp;

namespace Quorlane.ContentBuilder.Figures.Characters.Garments.Hats;

/// <summary>Something worn on the head. It is drawn around the head's middle: the hair ends at y -134, the brows lie at -20.</summary>
abstract class Hat : Garment
{
    /// <summary>Nothing stands up from the hair below it.</summary>
    public virtual bool CoversHair => false;

    /// <summary>At this height it lies so close that the hair below it is flat.</summary>
    public virtual bool Presses(float y) => CoversHair && y < -68;

    protected abstract void Draw(Sketch sketch, Worn worn);
    protected abstract Solid Build(Worn worn);

    /// <summary>What of it is painted on the 3D figure's face.</summary>
    public virtual void Paint(Sketch face, Worn worn) { }

    /// <summary>What of it is seen behind the head.</summary>
    protected virtual void DrawBack(Sketch sketch, Worn worn) { }

    public sealed override void Draw(Doll doll, Worn worn)
    {
        doll.AtHead(Depth.Behind, () => DrawBack(doll.Sketch, worn));
        doll.AtHead(Depth.Over, () => Draw(doll.Sketch, worn));
    }

    public sealed override void Build(Mannequin body, Worn worn) => body.OnHead(Build(worn));

    protected static void Lay(Sketch sketch, SKPath path, Tone tone, float shade = 9)
    {
        sketch.Cast(path, 10).Shape(path, tone, shade);
        path.Dispose();
    }

    /// <summary>A level of a round hat, in the measures of the drawing.</summary>
    protected static Level Level(float y, float half, float back = 8) =>
        new(HeadModel.Up(y), half * Mannequin.Unit, half * Mannequin.Unit * 0.97f, -back * Mannequin.Unit);
}
