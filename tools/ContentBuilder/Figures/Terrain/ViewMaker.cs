/*
 * Turns each row of views.tsv into a part that paints a room in the colours and shapes of one
 * terrain. Plan joins the row with the terrain it names, and Paint runs only when the part is
 * written. There SampleRoom lays out the models, ModelPainter draws them, and the result goes onto
 * a dark background.
 */
using Quorlane.ContentBuilder.Core;
using Quorlane.ContentBuilder.Figures.Shapes;
using Quorlane.ContentBuilder.Pictures;
using SkiaSharp;

namespace Quorlane.ContentBuilder.Figures.Terrain;

/// <summary>Draws pictures of sample rooms, seen from inside, for the rows of views.tsv.</summary>
sealed class ViewMaker : IContentMaker
{
    static readonly SKColor darkness = new(0xFF1B2140);

    public string CodeFolder => "Figures/Terrain";
    public IEnumerable<string> SharedCode => ["Figures/Shapes", "Figures/Drawing"];

    public IEnumerable<Part> Plan(ContentFolder content)
    {
        // A terrain name that occurs twice throws here, and a view of an unknown room throws when
        // its row is read.
        var rooms = Table.Read(Path.Combine(content.Path, "terrain", "terrains.tsv")).ToDictionary(row => row["name"]);
        return Table.Read(Path.Combine(content.Path, "terrain", "views.tsv")).Select(row =>
        {
            string name = row["name"];
            var room = rooms[row["room"]];
            return new Part(row["bundle"], name, [], output => Atlas.Write([new(name, Paint(row, room))], output, name)) { Rows = [row, room] };
        });
    }

    static SKBitmap Paint(TableRow row, TableRow room)
    {
        int[] size = Array.ConvertAll(row["size"].Split(' '), text => (int)(int.Parse(text) * SvgPicture.Density));
        using var view = ModelPainter.Paint(size[0], size[1], new(new(0, 0.5f, 0.4f), 4.4f, new(27, 180 + int.Parse(row["turn"]))), 2,
            SampleRoom.Lay(new TerrainSet(room)));
        // The caller receives this bitmap, so it is not disposed here, unlike the view and the
        // canvas.
        var picture = new SKBitmap(size[0], size[1], SKColorType.Rgba8888, SKAlphaType.Premul);
        using var canvas = new SKCanvas(picture);
        canvas.Clear(darkness);
        canvas.DrawBitmap(view, 0, 0, SKSamplingOptions.Default);
        return picture;
    }
}
