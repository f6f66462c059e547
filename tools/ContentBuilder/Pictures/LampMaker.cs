using Quorlane.ContentBuilder.Core;
using SkiaSharp;

namespace Quorlane.ContentBuilder.Pictures;

/// <summary>Draws the game's mascot, a lamp, for stories: its body with a face for each mood. It has the same pictures as every character in stories.</summary>
sealed class LampMaker : IContentMaker
{
    const string Code = "divu", Folder = "mascot", Body = "Body", Plain = "Calm";
    /// <summary>
    /// Sizes in pixels: of the standing picture, of the lamp in it, of the space above the lamp, and of the icon. The lamp is as high up as the head of a
    /// child.
    /// </summary>
    const int Width = 560, Height = 900, Lamp = 380, Below = 300, FaceSize = 192;

    public string CodeFolder => "Pictures";

    public IEnumerable<Part> Plan(ContentFolder content)
    {
        string body = Path.Combine(content.Path, "pictures", Folder, Body + ".svg");
        foreach (string face in content.Files("pictures/" + Folder, "*.svg").Where(file => file != body))
        {
            string mood = Path.GetFileNameWithoutExtension(face);
            yield return Picture($"st_{Code}_{mood}", face, Width, Height, new(90, Below, 90 + Lamp, Below + Lamp));
            if (mood != Plain) continue;
            yield return Picture($"st_{Code}", face, Width, Height, new(90, Below, 90 + Lamp, Below + Lamp));
            yield return Picture($"Drama_Chara_KomaB_{Code}", face, 720, 220, new(110, -190, 610, 310));
            yield return Picture($"UI_Face_{Code}", face, FaceSize, FaceSize, new(8, 8, FaceSize - 8, FaceSize - 8)) with { Bundle = "ui" };
        }

        Part Picture(string name, string face, int width, int height, SKRect at) => new(name.ToLowerInvariant(), name, [body, face], output =>
        {
            var picture = new SKBitmap(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
            using var canvas = new SKCanvas(picture);
            foreach (string layer in (string[])[body, face])
            {
                using var drawn = SvgPicture.Read(layer).Draw(name, width: at.Width / SvgPicture.Density).Bitmap;
                canvas.DrawBitmap(drawn, at, new SKSamplingOptions(SKFilterMode.Linear));
            }
            Atlas.Write([new(name, picture)], output, name);
        });
    }
}
