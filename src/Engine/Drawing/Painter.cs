using System.Numerics;
using Raylib_cs;

namespace Quorlane.Engine;

/// <summary>Something that draws in each frame: a camera or a canvas.</summary>
public interface IPainted
{
    /// <summary>Lower numbers are drawn first. Cameras begin at 0, canvases at 1000.</summary>
    int Order { get; }

    /// <summary>Where it draws; none for the screen.</summary>
    RenderTarget? Target { get; }

    /// <summary>Nobody sees what lies below it, so that it is not drawn.</summary>
    bool CoversScreen => false;
    void Paint();
}

/// <summary>Draws everything visible, in order, on the screen or into targets.</summary>
public static class Painter
{
    static readonly List<IPainted> all = [], order = [];
    static readonly List<(int UpTo, Promise<Texture> Picture)> captures = [];

    public static Color Background { get; set; } = Color.Black;

    /// <summary>A picture of the screen with all that is drawn up to an order, ready within the next drawing.</summary>
    public static Promise<Texture> Capture(int upTo = int.MaxValue)
    {
        var picture = new Promise<Texture>();
        captures.Add((upTo, picture));
        return picture;
    }

    /// <summary>Nobody waits for pictures any more.</summary>
    internal static void Reset() => captures.Clear();

    internal static void Add(IPainted painted) => all.Add(painted);
    internal static void Remove(IPainted painted) => all.Remove(painted);
    internal static IReadOnlyList<IPainted> All => all;

    internal static void Paint()
    {
        Sort();
        // Targets first, so that the screen shows this frame's pictures of them.
        for (int i = 0; i < order.Count; i++)
            if (order[i].Target is { } target && order.FindIndex(other => other.Target == target) == i) PaintInto(target);
        Use(null);
        // A capture may want what nobody sees.
        int seen = captures.Count > 0 ? 0 : IsGlimpse ? order.Count : order.FindLastIndex(painted => painted is { CoversScreen: true, Target: null });
        if (seen < order.Count) Fill(Background.WithAlpha(1));
        for (int i = 0; i < order.Count; i++)
        {
            if (order[i].Target != null) continue;
            TakeCaptures(below: order[i].Order);
            Draws = i >= seen;
            Paint(order[i]);
        }
        Draws = true;
        TakeCaptures(below: null);
    }

    /// <summary>Nobody looks at the screen for now, as when a scene is played for the picture at its end. Only what is drawn into targets is drawn then.</summary>
    public static bool IsGlimpse { get; set; }

    /// <summary>What is painted now becomes a picture.</summary>
    internal static bool Draws { get => field && Screen.HasDisplay; private set; } = true;

    /// <summary>Without a display interfaces still take their places, so that touches find them, cameras make their calls, and captures are answered.</summary>
    internal static void PaintUnseen()
    {
        Sort();
        foreach (var painted in order) Paint(painted);
        TakeCaptures(below: null);
    }

    /// <summary>Among equals the older comes first. What comes and goes while others draw counts from the next frame on.</summary>
    static void Sort()
    {
        order.Clear();
        foreach (var painted in all)
        {
            int at = order.Count;
            while (at > 0 && order[at - 1].Order > painted.Order) at--;
            order.Insert(at, painted);
        }
    }

    /// <summary>Sends what Raylib has gathered, so that drawing of our own comes after it.</summary>
    internal static void FlushRaylib() => Rlgl.DrawRenderBatchActive();

    /// <summary>What is being drawn into; none for the screen.</summary>
    internal static RenderTarget? Target { get; private set; }

    /// <summary>Sends all that follows into a target, or to the game's part of the window.</summary>
    /// <param name="colorOnly">Leaves its depths alone, so that they can be read.</param>
    internal static void Use(RenderTarget? target, bool colorOnly = false)
    {
        FlushRaylib();
        Target = target;
        if (target != null)
        {
            Rlgl.EnableFramebuffer(colorOnly ? target.ColorBuffer : target.FrameBuffer);
            Rlgl.Viewport(0, 0, target.Width, target.Height);
            return;
        }
        Rlgl.DisableFramebuffer();
        var corner = Screen.Corner;
        var size = Screen.Pixels;
        Rlgl.Viewport((int)corner.X, (int)corner.Y, (int)size.X, (int)size.Y);
    }

    /// <summary>Decides how all that follows mixes with what is there. Colours come weakened by their opacity.</summary>
    internal static void Use(Blend blend)
    {
        if (blend == Blend.Replace) Rlgl.DisableColorBlend();
        else Rlgl.EnableColorBlend();
        Rlgl.SetBlendMode(blend switch
        {
            Blend.Add => BlendMode.AddColors,
            Blend.Multiply => BlendMode.Multiplied,
            _ => BlendMode.AlphaPremultiply,
        });
    }

    internal static void UseRaylibsBlend()
    {
        Rlgl.EnableColorBlend();
        Rlgl.SetBlendMode(BlendMode.Alpha);
    }

    /// <summary>A failure costs this one its picture, never the others theirs.</summary>
    static void Paint(IPainted painted)
    {
        try { painted.Paint(); }
        catch (Exception error) { Log.Error($"{painted.GetType().Name} could not be painted", error); }
    }

    static void PaintInto(RenderTarget target)
    {
        if (target.FrameBuffer == 0) return;
        Use(target);
        Fill(Color.Clear);
        foreach (var painted in order)
            if (painted.Target == target) Paint(painted);
        Use(null);
    }

    /// <summary>Empties the target in use, in one colour.</summary>
    internal static void Fill(Color color)
    {
        Rlgl.ClearColor((byte)(color.R * 255), (byte)(color.G * 255), (byte)(color.B * 255), (byte)(color.A * 255));
        Rlgl.ClearScreenBuffers();
    }

    static void TakeCaptures(int? below)
    {
        if (captures.Count == 0) return;
        foreach (var capture in captures.ToArray())
        {
            if (below <= capture.UpTo) continue;
            captures.Remove(capture);
            capture.Picture.Resolve(TakePicture());
        }
    }

    internal static Texture TakePicture()
    {
        int width = (int)Screen.Pixels.X, height = (int)Screen.Pixels.Y;
        if (!Screen.HasDisplay) return Texture.Paintable("capture", width, height);
        var image = ReadScreen();
        // The pixels are given away once. Whoever still draws a capture after its end shows nothing.
        bool isGiven = false;
        var texture = new Texture("capture", width, height, () =>
        {
            if (isGiven) return Raylib.GenImageColor(1, 1, Raylib_cs.Color.Blank);
            isGiven = true;
            return image;
        });
        _ = texture.Id;
        return texture;
    }

    /// <summary>The pixels of the game's part of the window, as drawn so far.</summary>
    internal static unsafe Raylib_cs.Image ReadScreen()
    {
        FlushRaylib();
        int width = (int)Screen.Window.X, height = (int)Screen.Window.Y;
        var image = new Raylib_cs.Image { Data = Rlgl.ReadScreenPixels(width, height), Width = width, Height = height, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 };
        Raylib.ImageCrop(ref image, new(Screen.Offset.X, Screen.Offset.Y, Screen.Pixels.X, Screen.Pixels.Y));
        return image;
    }
}
