/*
 * Tests which mesh an Image builds and when it is drawn, and how a Button passes its state on.
 * TestImage exposes the result of Populate, so geometry can be checked without a screen. The
 * pictures are cut from one texture of 100 × 100, which makes a texture coordinate times 100 a
 * pixel. Bounds turns points into a short text to compare with the expected one.
 */
using System.Numerics;
using Quorlane.Engine;

namespace Quorlane.Tests;

public class ImageTests : EngineTest
{
    static readonly Texture texture = Texture.CreateWritable("test", 100, 100);

    sealed class TestImage : Image
    {
        public UiMesh Build()
        {
            var mesh = new UiMesh();
            Populate(mesh);
            return mesh;
        }
    }

    /// <summary>
    /// The cut is 20 × 20 pixels from (10, 10), so it reaches to 30 both ways. One border width
    /// serves for all four edges.
    /// </summary>
    static Sprite Picture(float border = 0, Edges overhang = default) => new("test", texture, new(10, 10, 20, 20), 1, new(border, border, border, border), overhang);

    /// <summary>
    /// Draws an image on a rectangle of 100 × 40. `area` is the covered part (left, bottom, right, top). `cut` is the part of the texture in
    /// hundredths (left, top, right, bottom).
    /// </summary>
    [Theory]
    [InlineData(0, 0, FillWay.None, 0, "-50 -20 50 20", "10 10 30 30")]
    [InlineData(0, 0, FillWay.FromLeft, 0.25, "-50 -20 -25 20", "10 10 15 30")]
    [InlineData(0, 0, FillWay.FromTop, 0.5, "-50 0 50 20", "10 10 30 20")]
    [InlineData(0, 0, FillWay.FromBottom, 0, "", "")]
    [InlineData(8, 0, FillWay.FromRight, 0.5, "0 -20 50 20", "10 10 30 30")]
    [InlineData(8, 0, FillWay.FromLeft, 0.01, "-50 -20 -49 20", "10 10 30 30")]
    [InlineData(8, 5, FillWay.None, 1, "-50 -25 50 20", "10 10 30 30")]
    [InlineData(0, 10, FillWay.None, 1, "-50 -60 50 20", "10 10 30 30")]
    public void Covers_its_rectangle(float border, float below, FillWay way, float fill, string area, string cut)
    {
        // Without a border, filling crops the picture: a quarter from the left covers 25 of 100
        // and shows pixels 10 to 15. With a border, the whole picture is laid out in the smaller
        // area, so the cut stays 10 to 30 even at a width of 1. The overhang reaches below the
        // rectangle: 5 pixels add 5 with a border, but a borderless picture is stretched. There
        // the other 10 pixels cover the height of 40, so 10 pixels of overhang add 40.
        // FillWay.None ignores the fill amount.
        var image = (TestImage)new SceneObject("Image").Add(new TestImage { Sprite = Picture(border, new(0, 0, 0, below)), FillWay = way, Fill = fill });
        image.Rect.Size = new(100, 40);
        var vertices = image.Build().Vertices.ToArray();
        Assert.Equal(area, Bounds(vertices.Select(v => new Vector2(v.Position.X, v.Position.Y))));
        Assert.Equal(cut, Bounds(vertices.Select(v => v.Uv * 100)));
    }

    /// <summary>
    /// If an image is drawn smaller than its texture, the graphics card uses a coarser version of the texture. This would blur the fixed edges of the
    /// image.
    /// </summary>
    [Theory]
    [InlineData(100, 17)]
    [InlineData(18, 40)]
    public void Squeezes_nothing_between_fixed_edges(float width, float height)
    {
        var image = (TestImage)new SceneObject("Image").Add(new TestImage { Sprite = Picture(8) });
        image.Rect.Size = new(width, height);
        // Vertices come in groups of four per part, with numbers 0 and 2 at opposite corners. The
        // borders take 16 of the 20 pixels, so at a height of 17 just 1 is left for a middle of 4
        // pixels. The part must then show less of the texture instead of squeezing it. The 0.01
        // allows for rounding.
        foreach (var part in image.Build().Vertices.ToArray().Chunk(4))
        {
            var drawn = part[2].Position - part[0].Position;
            var cut = (part[2].Uv - part[0].Uv) * 100;
            Assert.True(MathF.Abs(cut.X) <= MathF.Abs(drawn.X) + 0.01f && MathF.Abs(cut.Y) <= MathF.Abs(drawn.Y) + 0.01f);
        }
    }

    /// <summary>An image without a picture is drawn as a plain rectangle. But while its picture is still loading, nothing may be drawn.</summary>
    [Fact]
    public void Draws_nothing_until_the_last_picture_asked_for_has_loaded()
    {
        var image = new SceneObject("Image").Add<Image>();
        Assert.True(IsDrawn());
        var first = new Promise<Sprite?>();
        var last = new Promise<Sprite?>();
        var missing = new Promise<Sprite?>();
        image.Show(first);
        image.Show(last);
        // The first picture arrives after another was asked for. It must not appear, and the image
        // keeps waiting for the last.
        first.Resolve(Picture());
        Assert.False(IsDrawn());
        last.Resolve(Picture(1));
        Assert.Same(last.Value, image.Sprite);
        image.Show(missing);
        // A picture that loads as null leaves the image empty. Setting Sprite to null by hand
        // means a plain rectangle instead.
        missing.Resolve(null);
        Assert.False(IsDrawn());
        image.Sprite = null;
        Assert.True(IsDrawn());

        bool IsDrawn() => !image.Mesh.Vertices.IsEmpty;
    }

    [Fact]
    public void A_control_shows_its_state_on_itself_and_its_content()
    {
        var pressed = Picture();
        var disabled = Picture(1);
        var at = new SceneObject("Button");
        var image = at.Add<Image>();
        var label = new SceneObject("Label", at).Add<Label>();
        var button = (Button)at.Add(new Button { PressedSprite = pressed, DisabledSprite = disabled, PressDepth = 6 });
        // The label's resting height, measured before the press. Pressing lowers the content by
        // PressDepth, and letting go must bring it back exactly.
        float rest = label.Object.WorldPosition.Y;

        button.OnPointerDown(new() { Id = 0 });
        Assert.Same(pressed, image.StateSprite);
        Assert.Equal(rest - 6, label.Object.WorldPosition.Y);
        button.OnPointerUp(new() { Id = 0 });
        Assert.Null(image.StateSprite);
        Assert.Equal(rest, label.Object.WorldPosition.Y);

        button.Interactable = false;
        Assert.Same(disabled, image.StateSprite);
        // A disabled button also fades its content, and enabling it restores the full tint.
        Assert.True(label.Tint.A < 1);
        button.Interactable = true;
        Assert.Equal(Color.White, label.Tint);
    }

    /// <summary>
    /// Gives the smallest x and y, then the largest. No points give an empty text, because Min and
    /// Max would throw on an empty sequence. Values are rounded to one decimal.
    /// </summary>
    static string Bounds(IEnumerable<Vector2> points) => points.Any()
        ? string.Join(' ', new[] { points.Min(p => p.X), points.Min(p => p.Y), points.Max(p => p.X), points.Max(p => p.Y) }.Select(v => $"{v:0.#}")) : "";
}
