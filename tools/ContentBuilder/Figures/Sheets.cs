using System.Numerics;
using Quorlane.ContentBuilder.Core;
using Quorlane.ContentBuilder.Figures.Characters;
using Quorlane.ContentBuilder.Figures.Equipment;
using Quorlane.ContentBuilder.Figures.Monsters;
using Quorlane.ContentBuilder.Figures.Motions;
using Quorlane.ContentBuilder.Figures.Shapes;
using Quorlane.ContentBuilder.Figures.Terrain;
using Quorlane.ContentBuilder.Figures.Things;
using SkiaSharp;

namespace Quorlane.ContentBuilder.Figures;

/// <summary>
/// Draws overviews of all figures and places, for designers who edit their rows. If names are given, only these figures and places are drawn, in a larger
/// size.
/// </summary>
sealed class Sheets(string root, string folder, string[] names)
{
    readonly string looks = Path.Combine(root, "content", "looks");
    readonly int size = names.Length == 0 ? 1 : 2;

    public void Write()
    {
        var wardrobe = new Wardrobe(looks);
        Look[] all = [.. wardrobe.Characters.Where(r => IsWanted(r["code"])).Select(wardrobe.LookOf)];
        DrawSheet("standing", 8 / size, 280 * size, 450 * size, all.Select(look => (Func<SKBitmap>)(() => Portrait.Standing(look, Moods.Normal))));
        DrawSheet("moods", 5, 280, 450, all.Take(3)
            .SelectMany(look => Moods.Standing.Select(mood => (Func<SKBitmap>)(() => Portrait.Standing(look, mood)))));
        DrawSheet("icons", 8, 192, 192, all.Select(look => (Func<SKBitmap>)(() => Portrait.Icon(look))));

        var rig = new Rig(Path.Combine(looks, "rigs", "human.xml"));
        var clips = rig.Clips.ToArray();
        (string Clip, float Part, float Turn)[] poses = [("bd_wait00", 0, 0), ("bd_wait00", 0.5f, 35), ("bd_walk", 0, 50), ("bd_walk", 0.4f, -50),
            ("bd_wait00", 0, 180)];
        DrawSheet("figures", poses.Length * (3 - size), 160 * size, 200 * size, all.SelectMany(look => poses.Select(pose => (Func<SKBitmap>)(() =>
            ModelPainter.Paint(160 * size, 200 * size, new(new(0, 0.62f, 0), 1.45f, new(14, pose.Turn)), 1 + 0.5f * size,
                PoseOf(look, rig, clips.First(c => c.Name == pose.Clip), pose.Part))))));
        const int Moments = 10;
        DrawSheet("clips", Moments, 160, 190, all.Take(1)
            .SelectMany(look => clips.SelectMany(clip => Enumerable.Range(0, Moments).Select(i => (Func<SKBitmap>)(() =>
            ModelPainter.Paint(160, 190, new(new(0, 0.68f, 0), 1.75f, new(14, -50)), 1.4f, PoseOf(look, rig, clip, (float)i / Moments)))))));

        TableRow[] monsters = [.. Table.Read(Path.Combine(looks, "monsters.tsv")).Where(r => IsWanted(r["code"]))];
        DrawSheet("monster-icons", 8, 192, 192, monsters.Select(row => (Func<SKBitmap>)(() => MonsterPicture.Icon(row, looks))));
        (string Clip, float Part, float Turn)[] moments = [("bd_wait00", 0, 20), ("bd_walk", 0.3f, 50), ("bd_attack", 0.45f, -50),
            ("bd_damage", 0.15f, 30)];
        DrawSheet("monsters", moments.Length * (3 - size), 180 * size, 180 * size, monsters.SelectMany(row => moments.Select(moment => (Func<SKBitmap>)(() =>
        {
            var clip = new Rig(MonsterMaker.RigOf(row, looks)).Clips.First(c => c.Name == moment.Clip);
            return ModelPainter.Paint(180 * size, 180 * size, new(new(0, 0.5f, 0), 1.7f, new(16, moment.Turn)), 1 + 0.5f * size,
                new Posed(MonsterMaker.Build(row, looks), Matrix4x4.Identity, clip, clip.Length * moment.Part));
        }))));

        DrawSheet("weapons", 8, 180, 240, Table.Read(EquipmentMaker.TableIn(looks)).Where(r => IsWanted(r["code"])).Select(row => (Func<SKBitmap>)(() =>
            ModelPainter.Paint(180, 240, new(new(0, 0.17f, 0), 1.2f, new(8, -60)), 1.8f, new Posed(EquipmentMaker.Build(row), Matrix4x4.Identity)))));

        DrawSheet("things", 8, 200, 200, Table.Read(ThingMaker.TableIn(looks)).Where(r => IsWanted(r["name"])).Select(row => (Func<SKBitmap>)(() =>
            ModelPainter.Paint(200, 200, new(new(0, 0.2f, 0), 1.2f, new(46, 0)), 1.8f, new Posed(ThingMaker.Build(row), Matrix4x4.Identity)))));

        DrawSheet("posters", 6 / size, 240 * size, 428 * size, Posters.PosterMaker.Posters(Path.Combine(root, "content")).Where(poster => IsWanted(poster.Row["name"]))
            .Select(poster => (Func<SKBitmap>)(() => poster.Paint().Bitmap)));

        var visitor = PoseOf(wardrobe.LookOf(wardrobe.Characters[0]), rig, clips[0],
            0) with { Placed = Matrix4x4.CreateRotationY(2.7f) * Matrix4x4.CreateTranslation(-1, 0, -1) };
        DrawSheet("rooms", 3 / size, 700 * size, 620 * size, Table.Read(Path.Combine(root, "content", "terrain", "terrains.tsv"))
            .Where(r => IsWanted(r["name"])).Select(row => (Func<SKBitmap>)(() =>
            ModelPainter.Paint(700 * size, 620 * size, new(new(0, 0, 0.6f), 10.6f, new(50, 180)), 1.2f * size,
                [.. SampleRoom.Lay(new TerrainSet(row)), visitor]))));
    }

    bool IsWanted(string name) => names.Length == 0 || names.Contains(name);

    static Posed PoseOf(Look look, Rig rig, Engine.ClipFile clip, float part) =>
        new(BodyModel.Build(look, rig.Skeleton).ToModel(look.Measures.Size), Matrix4x4.Identity, clip, clip.Length * part, HeadModel.DrawFaceTexture(look));

    void DrawSheet(string name, int columns, int width, int height, IEnumerable<Func<SKBitmap>> pictures)
    {
        var all = pictures.AsParallel().AsOrdered().Select(draw => draw()).ToArray();
        if (all.Length == 0) return;
        using var sheet = new SKBitmap(width * columns, height * ((all.Length + columns - 1) / columns));
        using var canvas = new SKCanvas(sheet);
        canvas.Clear(new SKColor(0xFFB9C0D8));
        for (int i = 0; i < all.Length; i++)
        {
            canvas.DrawBitmap(all[i], SKRect.Create(i % columns * width, i / columns * height, width, height),
                new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
            all[i].Dispose();
        }
        using var stream = File.Create(Path.Combine(folder, name + ".png"));
        sheet.Encode(stream, SKEncodedImageFormat.Png, 100);
    }
}
