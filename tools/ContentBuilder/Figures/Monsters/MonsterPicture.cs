using System.Numerics;
using Quorlane.ContentBuilder.Core;
using Quorlane.ContentBuilder.Figures.Characters;
using Quorlane.ContentBuilder.Figures.Drawing;
using Quorlane.ContentBuilder.Figures.Shapes;
using Quorlane.ContentBuilder.Pictures;
using SkiaSharp;

namespace Quorlane.ContentBuilder.Figures.Monsters;

/// <summary>Pictures of monsters, taken of their very figures.</summary>
static class MonsterPicture
{
    public static SKBitmap Icon(TableRow row, string folder) => Tile.Paint(row["main"], canvas =>
    {
        var model = MonsterMaker.Build(row, folder);
        var view = View.Around(model, new(10, 22));
        int pixels = (int)(Tile.Size * SvgPicture.Density);
        using var figure = ModelPainter.Paint(pixels, pixels, view with { Height = view.Height * 1.1f }, 3, new Posed(model, Matrix4x4.Identity));
        canvas.DrawBitmap(figure, SKRect.Create(0, 0, Tile.Size, Tile.Size), new SKSamplingOptions(SKFilterMode.Linear));
    });
}
