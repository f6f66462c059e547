/*
 * Writes PNG contact sheets, each a grid of equal cells with one picture per cell. Write loads the
 * looks, the rig and its clips once, then passes them to the Draw methods, which pair each subject
 * with poses, moods or moments and give DrawSheet a function that paints one pair. Tables of
 * monsters, weapons, things, posters and terrains are read only when their sheets are drawn. The
 * list of names filters the rows, and whether it is empty also sets the scale of several sheets.
 */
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
    /// <summary>
    /// Multiplies the cell size and divides the number of columns on the sheets that use it. With
    /// names, "standing" goes from 8 columns of 280 pixels to 4 of 560, so the sheet stays 2240
    /// pixels wide.
    /// </summary>
    readonly int size = names.Length == 0 ? 1 : 2;

    public void Write()
    {
        var wardrobe = new Wardrobe(looks);
        var rig = new Rig(Path.Combine(looks, "rigs", "human.xml"));
        var clips = rig.Clips.ToArray();
        Look[] characters = [.. wardrobe.Characters.Where(row => IsWanted(row["code"])).Select(wardrobe.LookOf)];
        DrawPortraits(characters);
        DrawFigures(characters, rig, clips);
        DrawMonsters();
        DrawObjects();
        // The visitor is the first character of the table even if the names leave it out, so rooms
        // can be drawn when no character is wanted. The table and the clips must therefore not be
        // empty.
        DrawPlaces(visitor: PoseOf(wardrobe.LookOf(wardrobe.Characters[0]), rig, clips[0], 0));
    }

    void DrawPortraits(Look[] characters)
    {
        DrawSheet("standing", 8 / size, 280 * size, 450 * size, characters, look => Portrait.Standing(look, Moods.Normal));
        // Looks come before moods in the pairs, so all moods of one character follow each other.
        // Three characters at most keep the sheet short.
        var moods = characters.Take(3).SelectMany(look => Moods.Standing.Select(mood => (Look: look, Mood: mood)));
        DrawSheet("moods", 5, 280, 450, moods, picture => Portrait.Standing(picture.Look, picture.Mood));
        DrawSheet("icons", 8, 192, 192, characters, Portrait.Icon);
    }

    void DrawFigures(Look[] characters, Rig rig, Engine.ClipFile[] clips)
    {
        (string Clip, float Part, float Turn)[] poses =
            [("bd_wait00", 0, 0), ("bd_wait00", 0.5f, 35), ("bd_walk", 0, 50), ("bd_walk", 0.4f, -50), ("bd_wait00", 0, 180)];
        var figures = characters.SelectMany(look => poses.Select(pose => (Look: look, Pose: pose)));
        // Five poses give 10 columns at size 1, which is two characters per row, and 5 columns at
        // size 2, which is one. A pose added to the list widens the sheet by itself.
        DrawSheet("figures", poses.Length * (3 - size), 160 * size, 200 * size, figures, figure =>
        {
            // First throws if the rig has no clip of this name, so the names in "poses" must match
            // the rig file.
            var clip = clips.First(c => c.Name == figure.Pose.Clip);
            var view = new View(new(0, 0.62f, 0), 1.45f, new(14, figure.Pose.Turn));
            return ModelPainter.Paint(160 * size, 200 * size, view, 1 + 0.5f * size, PoseOf(figure.Look, rig, clip, figure.Pose.Part));
        });

        const int MomentsPerClip = 10;
        // Each clip fills exactly one row, because the columns equal the moments per clip. The
        // moments lie at 0, 0.1 and so on up to 0.9 of the length; the very end is not drawn.
        var moments = characters.Take(1).SelectMany(look => clips.SelectMany(clip => Enumerable.Range(0, MomentsPerClip).Select(i => (Look: look, Clip: clip, Index: i))));
        DrawSheet("clips", MomentsPerClip, 160, 190, moments, moment => ModelPainter.Paint(160, 190, new(new(0, 0.68f, 0), 1.75f, new(14, -50)), 1.4f,
            PoseOf(moment.Look, rig, moment.Clip, (float)moment.Index / MomentsPerClip)));
    }

    void DrawMonsters()
    {
        TableRow[] monsters = [.. Table.Read(Path.Combine(looks, "monsters.tsv")).Where(row => IsWanted(row["code"]))];
        DrawSheet("monster-icons", 8, 192, 192, monsters, row => MonsterPicture.Icon(row, looks));
        (string Clip, float Part, float Turn)[] poses = [("bd_wait00", 0, 20), ("bd_walk", 0.3f, 50), ("bd_attack", 0.45f, -50), ("bd_damage", 0.15f, 30)];
        var figures = monsters.SelectMany(row => poses.Select(pose => (Row: row, Pose: pose)));
        DrawSheet("monsters", poses.Length * (3 - size), 180 * size, 180 * size, figures, figure =>
        {
            // The rig depends on the monster's row, so it is loaded for each picture instead of
            // being shared as for the characters. Each of these rigs must have all four clips
            // named above.
            var clip = new Rig(MonsterMaker.RigOf(figure.Row, looks)).Clips.First(c => c.Name == figure.Pose.Clip);
            var view = new View(new(0, 0.5f, 0), 1.7f, new(16, figure.Pose.Turn));
            return ModelPainter.Paint(180 * size, 180 * size, view, 1 + 0.5f * size,
                new Posed(MonsterMaker.Build(figure.Row, looks), Matrix4x4.Identity, clip, clip.Length * figure.Pose.Part));
        });
    }

    void DrawObjects()
    {
        var weapons = Table.Read(EquipmentMaker.TableIn(looks)).Where(row => IsWanted(row["code"]));
        DrawSheet("weapons", 8, 180, 240, weapons, row =>
            ModelPainter.Paint(180, 240, new(new(0, 0.17f, 0), 1.2f, new(8, -60)), 1.8f, new Posed(EquipmentMaker.Build(row), Matrix4x4.Identity)));
        var things = Table.Read(ThingMaker.TableIn(looks)).Where(row => IsWanted(row["name"]));
        DrawSheet("things", 8, 200, 200, things, row =>
            ModelPainter.Paint(200, 200, new(new(0, 0.2f, 0), 1.2f, new(46, 0)), 1.8f, new Posed(ThingMaker.Build(row), Matrix4x4.Identity)));
    }

    /// <param name="visitor">A figure to place in each room, so that its size is visible.</param>
    void DrawPlaces(Posed visitor)
    {
        var posters = Posters.PosterMaker.Posters(Path.Combine(root, "content")).Where(poster => IsWanted(poster.Row["name"]));
        DrawSheet("posters", 6 / size, 240 * size, 428 * size, posters, poster => poster.Paint().Bitmap);

        // The order matters: the figure turns around its own axis first and is then moved. The
        // other way round, the turn would swing it around the origin to another place in the room.
        visitor = visitor with { Placed = Matrix4x4.CreateRotationY(2.7f) * Matrix4x4.CreateTranslation(-1, 0, -1) };
        var terrains = Table.Read(Path.Combine(root, "content", "terrain", "terrains.tsv")).Where(row => IsWanted(row["name"]));
        DrawSheet("rooms", 3 / size, 700 * size, 620 * size, terrains, row => ModelPainter.Paint(700 * size, 620 * size,
            new(new(0, 0, 0.6f), 10.6f, new(50, 180)), 1.2f * size, [.. SampleRoom.Lay(new TerrainSet(row)), visitor]));
    }

    /// <summary>
    /// Names must match exactly, including upper and lower case. Characters, monsters and weapons
    /// are compared by "code", but things, posters and terrains by "name".
    /// </summary>
    bool IsWanted(string name) => names.Length == 0 || names.Contains(name);

    /// <summary>
    /// "part" is a share of the clip's length, so 0.5 shows the middle of a clip however long it
    /// is.
    /// </summary>
    static Posed PoseOf(Look look, Rig rig, Engine.ClipFile clip, float part) =>
        new(BodyModel.Build(look, rig.Skeleton).ToModel(look.Measures.Size), Matrix4x4.Identity, clip, clip.Length * part, HeadModel.DrawFaceTexture(look));

    void DrawSheet<T>(string name, int columns, int width, int height, IEnumerable<T> subjects, Func<T, SKBitmap> draw)
    {
        // Pictures are painted on several threads, so "draw" must not change anything that its
        // calls share. AsOrdered keeps the order of the subjects, without which poses and moments
        // would land in the wrong columns.
        var pictures = subjects.AsParallel().AsOrdered().Select(draw).ToArray();
        // Without pictures the sheet would have no height. No file is written then, and one from
        // an earlier run stays as it is.
        if (pictures.Length == 0) return;
        // Rounds the number of rows up: 9 pictures in 8 columns give (9 + 7) / 8 = 2 rows.
        using var sheet = new SKBitmap(width * columns, height * ((pictures.Length + columns - 1) / columns));
        using var canvas = new SKCanvas(sheet);
        canvas.Clear(new SKColor(0xFFB9C0D8));
        for (int i = 0; i < pictures.Length; i++)
        {
            canvas.DrawBitmap(pictures[i], SKRect.Create(i % columns * width, i / columns * height, width, height),
                new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
            // The sheet owns the pictures and frees each one once it is copied, so "draw" must
            // return a new bitmap on each call.
            pictures[i].Dispose();
        }
        // Replaces an existing file of the same name, but does not create the folder, which must
        // exist.
        using var stream = File.Create(Path.Combine(folder, name + ".png"));
        sheet.Encode(stream, SKEncodedImageFormat.Png, 100);
    }
}
