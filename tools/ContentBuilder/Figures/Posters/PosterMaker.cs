using System.Globalization;
using System.Numerics;
using Quorlane.ContentBuilder.Core;
using Quorlane.ContentBuilder.Figures.Characters;
using Quorlane.ContentBuilder.Figures.Monsters;
using Quorlane.ContentBuilder.Figures.Motions;
using Quorlane.ContentBuilder.Figures.Shapes;
using Quorlane.ContentBuilder.Pictures;
using SkiaSharp;

namespace Quorlane.ContentBuilder.Figures.Posters;

/// <summary>
/// Makes large pictures, such as banners: a scenery from an SVG file, with characters, monsters and items in front of it. Each gets a texture of its own, so
/// that only visible pictures take memory.
/// </summary>
sealed class PosterMaker : IContentMaker
{
    public string CodeFolder => "Figures/Posters";
    public IEnumerable<string> SharedCode => ["Figures/Characters", "Figures/Monsters", "Figures/Shapes", "Figures/Drawing", "Pictures"];

    public IEnumerable<Part> Plan(ContentFolder content)
    {
        foreach (var (row, scenery, actors, font, paint) in Posters(content.Path))
        {
            yield return new(row["bundle"], row["name"], [scenery.File, font, .. actors.SelectMany(actor => actor.Files).Distinct()], output =>
                Atlas.Write([paint()], output, row["name"])) { Rows = [row, .. actors.SelectMany(actor => actor.Rows).Distinct()] };
        }
    }

    public static IEnumerable<(TableRow Row, Scenery Scenery, Actor[] Actors, string Font, Func<Picture> Paint)> Posters(string content)
    {
        var cast = new Cast(content);
        var lettering = new Lettering(Path.Combine(content, "fonts"));
        foreach (var row in Table.Read(Path.Combine(content, "looks", "posters.tsv")))
        {
            var scenery = Scenery.Find(content, row["scenery"]);
            var actors = row["figures"].Split(';', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries).Select(text => cast.Find(text, row)).ToArray();
            yield return (row, scenery, actors, lettering.Font, () => Paint(row, scenery, actors, lettering));
        }
    }

    /// <summary>Draws a poster. Figures are cut off at the edge of the scenery.</summary>
    static Picture Paint(TableRow row, Scenery scenery, IEnumerable<Actor> actors, Lettering lettering)
    {
        var picture = scenery.Draw(row["name"]);
        using var canvas = new SKCanvas(picture.Bitmap);
        canvas.Scale(SvgPicture.Density);
        using var paint = new SKPaint { BlendMode = SKBlendMode.SrcATop };
        foreach (var actor in actors)
        {
            using var figure = actor.Paint();
            using var image = SKImage.FromBitmap(figure);
            canvas.DrawImage(image, actor.Place(figure), new SKSamplingOptions(SKCubicResampler.Mitchell), paint);
        }
        lettering.Write(canvas, row["title"], picture.Bitmap.Height / SvgPicture.Density);
        return picture;
    }
}

/// <summary>
/// The background of a poster. "Shop" is the whole picture. "Shop 420" is a strip for a banner, which begins 420 units below the upper edge of the picture.
/// "Shop 420 wide" is a strip as wide as the screen.
/// </summary>
sealed record Scenery(string File, float? Top, bool IsWide)
{
    public static Scenery Find(string content, string text)
    {
        string[] words = text.Split(' ');
        float? top = words.Length > 1 ? float.Parse(words[1], CultureInfo.InvariantCulture) : null;
        return new(Path.Combine(content, "pictures", "scenery", words[0] + ".svg"), top, IsWide: words is [.., "wide"]);
    }

    public Picture Draw(string name)
    {
        var drawing = SvgPicture.Read(File);
        if (Top is not { } top) return drawing.Draw(name);
        var (width, height, corner) = IsWide ? (720f, 300f, 0f) : (552f, 240f, 22f);
        using var whole = drawing.Draw(name, width: width).Bitmap;
        var strip = new SKBitmap((int)(width * SvgPicture.Density), (int)(height * SvgPicture.Density), SKColorType.Rgba8888, SKAlphaType.Premul);
        using var canvas = new SKCanvas(strip);
        canvas.ClipRoundRect(new(SKRect.Create(strip.Width, strip.Height), corner * SvgPicture.Density), antialias: true);
        canvas.DrawBitmap(whole, 0, -top * SvgPicture.Density, SKSamplingOptions.Default);
        return new(name, strip);
    }
}

/// <summary>A figure or an item on a poster: where its feet are, how high it is, and how to draw it.</summary>
sealed record Actor(IReadOnlyList<string> Files, IReadOnlyList<TableRow> Rows, float X, float Y, float Height, Func<SKBitmap> Paint)
{
    public SKRect Place(SKBitmap figure)
    {
        float width = Height * figure.Width / figure.Height;
        return SKRect.Create(X - width / 2, Y - Height, width, Height);
    }
}

/// <summary>
/// Finds the figures and items that a row of posters.tsv names. "akari FINE 120 260 300" is a character in a mood, "slime attack 400 230 120" a monster in a
/// movement, and "Potion jade 400 230 200" an item in a colour of the theme. The numbers are the position of the feet and the height.
/// </summary>
sealed class Cast(string content)
{
    const int MonsterSize = 480;

    readonly string looks = Path.Combine(content, "looks");
    readonly Wardrobe wardrobe = new(Path.Combine(content, "looks"));
    readonly IReadOnlyList<TableRow> monsters = Table.Read(Path.Combine(content, "looks", "monsters.tsv"));
    readonly PictureParts parts = new(new(content));

    public Actor Find(string text, TableRow poster)
    {
        string[] words = text.Split(' ');
        if (words.Length != 5)
            throw new InvalidDataException($"{poster.Place}: \"{text}\" needs five words: a figure or item, its mood, movement or colour, x and y of its feet, and its height.");
        var (files, rows, paint) = FindPicture(words, poster);
        return new(files, rows, Number(words[2]), Number(words[3]), Number(words[4]), paint);
    }

    (string[] Files, TableRow[] Rows, Func<SKBitmap> Paint) FindPicture(string[] words, TableRow poster)
    {
        string name = words[0];
        if (wardrobe.Characters.FirstOrDefault(row => row["code"] == name) is { } character) return PictureOfCharacter(character, words[1]);
        if (monsters.FirstOrDefault(row => row["code"] == name) is { } monster) return PictureOfMonster(monster, words[1]);
        string itemFile = Path.Combine(content, PictureParts.Shapes, "items", name + ".svg");
        if (File.Exists(itemFile)) return PictureOfItem(itemFile, words[1], Number(words[4]));
        throw new InvalidDataException($"{poster.Place}: there is no character, monster or item \"{name}\".");
    }

    static float Number(string word) => float.Parse(word, CultureInfo.InvariantCulture);

    (string[], TableRow[], Func<SKBitmap>) PictureOfItem(string file, string color, float height) =>
        ([file, Path.Combine(content, "theme.xml")], [], () => SvgPicture.Read(file).Draw("", parts.Color(color), height).Bitmap);

    (string[], TableRow[], Func<SKBitmap>) PictureOfCharacter(TableRow row, string mood)
    {
        var (files, rows) = wardrobe.SourcesOf(row);
        return (files, rows, () => Portrait.Standing(wardrobe.LookOf(row), Moods.Standing.Append(Moods.Asleep).FirstOrDefault(known => known.Name == mood) ?? Moods.Normal));
    }

    (string[], TableRow[], Func<SKBitmap>) PictureOfMonster(TableRow row, string movement)
    {
        string rig = MonsterMaker.RigOf(row, looks);
        return ([rig], [row], () =>
        {
            var model = MonsterMaker.Build(row, looks);
            var clip = new Rig(rig).Clips.FirstOrDefault(known => known.Name == "bd_" + movement);
            var view = View.Around(model, new(8, 24));
            return ModelPainter.Paint(MonsterSize, MonsterSize, view with { Height = view.Height * 1.25f }, 3,
                new Posed(model, Matrix4x4.Identity, clip, (clip?.Length ?? 0) * 0.4f));
        });
    }
}
