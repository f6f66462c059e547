using System.Numerics;
using Quorlane.ContentBuilder.Figures.Characters;
using Quorlane.ContentBuilder.Figures.Motions;
using Quorlane.ContentBuilder.Figures.Shapes;
using Quorlane.Engine;
using SkiaSharp;

namespace Quorlane.ContentBuilder.Figures;

static class Sheets
{
    public static void Write(string root, string folder)
    {
        Faces(root, folder);
        var rig = new Rig(Path.Combine(root, "content/looks/rigs/human.xml"));
        var figure = new Sculpture(rig.Skeleton);
        Body.Build(figure, SKColor.Parse("#FFE0C8"), SKColor.Parse("#FFB547"), SKColor.Parse("#25336B"), SKColor.Parse("#3B4A6B"));
        var model = figure.ToModel();
        var clips = rig.Clips.ToList();
        var poses = new List<Posed>();
        for (int c = 0; c < clips.Count; c++)
            for (int i = 0; i < 8; i++)
                poses.Add(new(model, Matrix4x4.CreateRotationY(c * 0.9f + 0.3f) * Matrix4x4.CreateTranslation(i * 0.8f, -c * 1.4f, 0), clips[c], clips[c].Length * i / 8));
        using var picture = ModelPainter.Paint(1600, 300 * clips.Count, new(new(2.8f, 0.6f - 0.7f * (clips.Count - 1), 0), 1.4f * clips.Count, new(12, 0)), 1.5f, poses);
        Save(picture, Path.Combine(folder, "figures.png"));
    }

    static void Faces(string root, string folder)
    {
        var hair = Hair.Read(Path.Combine(root, "content/looks/hair/short.xml"));
        using var bitmap = new SKBitmap(560 * 3, 900);
        using var canvas = new SKCanvas(bitmap);
        var sketch = new Drawing.Sketch(canvas);
        string[] stances = ["hip/down", "down/hip", "fist/down"];
        for (int i = 0; i < 3; i++)
        {
            canvas.Save();
            canvas.Translate(280 + i * 560, 876 - Doll.SoleY * 1.1f);
            canvas.Scale(1.1f);
            var doll = new Doll(sketch, Build.Of(i == 1 ? "girl" : "boy"), Stance.Of(stances[i]));
            Drawing.Tone skin = "#FFE2CC", color = new[] { "#4A5A86", "#E8B04A", "#C8553D", "#8A6BC8", "#6B4A3A" }[i];
            BodyDrawing.Draw(doll, skin);
            Drawing.Tone ColorOf(string name) => name switch { "main" => "#25336B", "second" => "#FFB547", _ => name };
            foreach (var element in System.Xml.Linq.XDocument.Load(Path.Combine(root, "content/looks/outfits", i == 1 ? "fighter.xml" : "quellan.xml")).Root!.Elements())
                Characters.Garments.Garment.Of(element).Draw(doll, new(element, ColorOf));
            void Head(Action draw)
            {
                canvas.Save();
                canvas.Translate(0, 190);
                canvas.RotateDegrees(doll.Stance.HeadTilt, 0, 100);
                draw();
                canvas.Restore();
            }
            doll.At(Depth.Behind, () => Head(() => new HairDrawing(sketch, hair, color).DrawBack()));
            doll.At(Depth.Head, () => Head(() => HeadDrawing.Draw(sketch, skin, "#2F9F9A", EyeCut.Of("round"), hair, color, Moods.Standing[i])));
            doll.Finish();
            canvas.Restore();
        }
        Save(bitmap, Path.Combine(folder, "faces.png"));
    }

    static void Save(SKBitmap bitmap, string file)
    {
        using var stream = File.Create(file);
        using var back = new SKBitmap(bitmap.Width, bitmap.Height);
        using var canvas = new SKCanvas(back);
        canvas.Clear(new SKColor(0xFFB9C0D8));
        canvas.DrawBitmap(bitmap, 0, 0, SKSamplingOptions.Default);
        back.Encode(stream, SKEncodedImageFormat.Png, 100);
    }
}
