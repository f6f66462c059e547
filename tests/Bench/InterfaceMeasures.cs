/*
 * Measures frames of a crowded interface against Raylib alone drawing the same kind of quads. Rows
 * and MovingTexts each fill a fresh canvas and return an action that shows one frame, paired with
 * the action from PlainQuads. PlainQuads shows a frame itself and copies what was drawn, so the
 * scene must be built before it is called.
 */
using Quorlane.Engine;
using Raylib_cs;

namespace Quorlane.Bench;

static class InterfaceMeasures
{
    public static (Action, Action) Rows()
    {
        var canvas = NewCanvas();
        for (int i = 0; i < 60; i++)
        {
            var row = Layouts.Create("ground/GuideRow", canvas);
            row.Rect!.Size = new(660, 108);
            row.Scale = new(0.34f, 0.34f, 1);
            // Fills 3 columns and 20 lines: row 0 lies at (-234, 590) and row 59 at (234, -588).
            row.Position = new(i % 3 * 234 - 234, 590 - i / 3 * 62, 0);
            row.Find("Name")!.Get<Label>()!.Text = $"鉄の剣 {i}";
            row.Find("Detail")!.Get<Label>()!.Text = "灯のともる杖と番兵の盾";
            row.Find("Number")!.Get<Label>()!.Text = $"+{i}";
        }
        return (() => Window.ShowFrame(1 / 60f), PlainQuads());
    }

    public static (Action, Action) MovingTexts()
    {
        var canvas = NewCanvas();
        var texts = new List<SceneObject>();
        for (int i = 0; i < 200; i++)
        {
            var label = new SceneObject("text", canvas).Add<Label>();
            label.Text = "地下への門 " + i;
            label.Size = 20;
            label.Color = Theme.Color("paper");
            label.Rect.Size = new(160, 30);
            texts.Add(label.Object);
        }
        int frame = 0;
        return (() =>
        {
            frame++;
            // The texts shift right by 0 to 19 units, then jump back, so their positions change in
            // each frame.
            for (int i = 0; i < texts.Count; i++) texts[i].Position = new(i % 4 * 170 - 255 + frame % 20, i / 4 * 25 - 620, 0);
            Window.ShowFrame(1 / 60f);
        }, PlainQuads());
    }

    static SceneObject NewCanvas()
    {
        GameLoop.Reset();
        return new SceneObject("Canvas").Add<Canvas>().Object;
    }

    /// <summary>Returns an action that draws the same quads as the last frame of the interface, one after another with Raylib alone.</summary>
    /// <param name="canvases">The canvases to draw; if none is given, the canvas that was drawn last.</param>
    public static Action PlainQuads(params SceneObject[] canvases)
    {
        Window.ShowFrame(1 / 60f);
        // All canvases share one batcher, so each one's batches are copied before the next is
        // painted.
        var batches = canvases.Length == 0 ? Drawn() : [.. canvases.SelectMany(canvas =>
        {
            canvas.Get<Canvas>()!.Paint();
            return Drawn();
        })];
        return () => PlainFrame.Show(() =>
        {
            Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
            foreach (var (texture, vertices) in batches)
            {
                Rlgl.SetTexture(texture);
                Rlgl.Begin(DrawMode.Quads);
                foreach (var vertex in vertices)
                {
                    var at = vertex.Position;
                    uint color = vertex.Color;
                    // Red is in the lowest byte: 0x80FF4020 gives red 0x20, green 0x40, blue 0xFF
                    // and alpha 0x80.
                    Rlgl.Color4ub((byte)color, (byte)(color >> 8), (byte)(color >> 16), (byte)(color >> 24));
                    Rlgl.TexCoord2f(vertex.Uv.X, vertex.Uv.Y);
                    // Moves the origin from the centre to a corner and flips y: (-360, 640)
                    // becomes (0, 0).
                    Rlgl.Vertex2f(at.X + 360, 640 - at.Y);
                }
                Rlgl.End();
            }
            Rlgl.SetTexture(0);
        });

        // The range copies just the used vertices into a new array, so later frames cannot change
        // them.
        static (uint Texture, QuadVertex[] Vertices)[] Drawn() => [.. UiBatcher.Shared.Drawn.ToArray().Select(batch => (batch.Texture.Id, batch.Vertices[..batch.Count]))];
    }
}
