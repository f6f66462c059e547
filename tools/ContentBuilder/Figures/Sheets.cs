using System.Numerics;
using Quorlane.ContentBuilder.Core;
using Quorlane.ContentBuilder.Figures.Characters;
using Quorlane.ContentBuilder.Figures.Motions;
using Quorlane.ContentBuilder.Figures.Shapes;
using Quorlane.ContentBuilder.Figures.Terrain;
using Quorlane.ContentBuilder.Pictures;
using SkiaSharp;

namespace Quorlane.ContentBuilder.Figures;

/// <summary>Overviews of all figures on one picture each, for whoever edits their rows.</summary>
static class Sheets
{
    static readonly SKColor back = new(0xFFB9C0D8);

    /// <param name="codes">Only these, and larger; none for all.</param>
    public static void Write(string root, string folder, string[] codes)
    {
        string looks = Path.Combine(root, "content", "looks");
        var all = Table.Read(Path.Combine(looks, "characters.tsv")).Where(row => codes.Length == 0 || codes.Contains(row["code"])).Select(row => new Look(row, looks)).ToArray();
        int size = codes.Length == 0 ? 1 : 2;
        Grid(Path.Combine(folder, "standing.png"), 8 / size, 280 * size, 450 * size, all.AsParallel().AsOrdered().Select(look => Portrait.Standing(look, Moods.Normal)));
        Grid(Path.Combine(folder, "moods.png"), 5, 280, 450, all.Take(3).SelectMany(look => Moods.Standing.Select(mood => Portrait.Standing(look, mood))));
        Grid(Path.Combine(folder, "icons.png"), 8, 192, 192, all.Select(Portrait.Icon));
        var rig = new Rig(Path.Combine(looks, "rigs", "human.xml"));
        var (model, face) = (BodyModel.Build(all[0], rig.Skeleton).ToModel(), HeadModel.Face(all[0]));
        Rooms(Path.Combine(folder, "rooms.png"), [.. Table.Read(Path.Combine(root, "content", "terrain", "terrains.tsv")).Select(row => new TerrainSet(row))], new(model, default, Face: face));
        Clips(Path.Combine(folder, "clips.png"), all[0], rig);
        Poses(Path.Combine(folder, "figures.png"), all, rig, size);
    }

    /// <summary>Each clip in a row of moments, from the side for a good view of its weight.</summary>
    static void Clips(string file, Look look, Rig rig)
    {
        const int Moments = 10;
        var (model, face) = (BodyModel.Build(look, rig.Skeleton).ToModel(look.Measures.Size), HeadModel.Face(look));
        Grid(file, Moments, 160, 190, rig.Clips.AsParallel().AsOrdered().SelectMany(clip => Enumerable.Range(0, Moments).Select(i =>
            ModelPainter.Paint(160, 190, new(new(0, 0.68f, 0), 1.75f, new(14, -50)), 1.4f, new Posed(model, Matrix4x4.Identity, clip, clip.Length * i / Moments, face)))));
    }

    static void Poses(string file, Look[] looks, Rig rig, int size)
    {
        var clips = rig.Clips.ToDictionary(c => c.Name);
        (string Clip, float Part, float Turn)[] shown = [("bd_wait00", 0, 0), ("bd_wait00", 0.5f, 35), ("bd_walk", 0, 50), ("bd_walk", 0.4f, -50), ("bd_wait00", 0, 180)];
        Grid(file, shown.Length * (3 - size), 160 * size, 200 * size, looks.AsParallel().AsOrdered().SelectMany(look =>
        {
            var model = BodyModel.Build(look, rig.Skeleton).ToModel(look.Measures.Size);
            var face = HeadModel.Face(look);
            return shown.Select(s => ModelPainter.Paint(160 * size, 200 * size, new(new(0, 0.62f, 0), 1.45f, new(14, s.Turn)), 1 + 0.5f * size, new Posed(model, Matrix4x4.Identity, clips[s.Clip], clips[s.Clip].Length * s.Part, face)));
        }));
    }

    static void Rooms(string file, TerrainSet[] places, Posed visitor) => Grid(file, 3, 700, 620, places.AsParallel().AsOrdered().Select(place =>
        ModelPainter.Paint(700, 620, new(new(0, 0, 0.6f), 10.6f, new(50, 180)), 1.2f, [.. SampleRoom.Lay(place), visitor with { Placed = Matrix4x4.CreateRotationY(2.7f) * Matrix4x4.CreateTranslation(-1, 0, -1) }])));

    static void Grid(string file, int columns, int width, int height, IEnumerable<SKBitmap> pictures)
    {
        var all = pictures.ToArray();
        using var sheet = new SKBitmap(width * columns, height * ((all.Length + columns - 1) / columns));
        using var canvas = new SKCanvas(sheet);
        canvas.Clear(back);
        for (int i = 0; i < all.Length; i++)
        {
            canvas.DrawBitmap(all[i], SKRect.Create(i % columns * width, i / columns * height, width, height), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
            all[i].Dispose();
        }
        using var stream = File.Create(file);
        sheet.Encode(stream, SKEncodedImageFormat.Png, 100);
    }
}
