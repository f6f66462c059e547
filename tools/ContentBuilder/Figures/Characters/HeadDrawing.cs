using Quorlane.ContentBuilder.Figures.Drawing;
using static Quorlane.ContentBuilder.Figures.Drawing.Outline;

namespace Quorlane.ContentBuilder.Figures.Characters;

/// <summary>Draws head, face and hair. The origin is the middle of the head.</summary>
sealed class HeadDrawing(Sketch sketch, Look look)
{
    /// <summary>The right half of the outline of a head, from its top to the chin.</summary>
    public static readonly Dot[] Skull = [(0, -118), (60, -104), (98, -50), (101, 10), (90, 54), (60, 88), (22, 104), (0, 106)];

    readonly HairDrawing hair = new(sketch, look.Hair, look.ColorOf);

    public void DrawBack() => hair.DrawBack();

    public void DrawFront(Mood mood)
    {
        using var head = SymmetricPath(Skull);
        sketch.DrawShadow(head, 16).DrawShape(head, look.Skin, 8);
        using var shadow = hair.ShadowOnFace();
        sketch.DrawInside(head, () => sketch.Fill(shadow, look.Skin.Dark));
        var face = new Face(sketch, look.Skin, look.EyeColor, look.HairColor, look.Eyes);
        face.Draw(mood);
        hair.DrawFront();
        face.DrawBrows(mood);
    }
}
