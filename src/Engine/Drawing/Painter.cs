using System.Numerics;
using Raylib_cs;

namespace Quorlane.Engine;

/// <summary>A component that draws in each frame: a camera or a canvas.</summary>
public interface IPainted
{
    /// <summary>The drawing order: components with lower numbers are drawn first. Cameras normally have 0, and canvases 1000.</summary>
    int Order { get; }

    /// <summary>The render target into which the component draws; null for the screen.</summary>
    RenderTarget? Target { get; }

    /// <summary>Whether the component hides everything that is drawn before it. The game then skips what is hidden.</summary>
    bool CoversScreen => false;
    void Paint();
}

/// <summary>Draws all cameras and canvases in their order, on the screen or into render targets.</summary>
public static class Painter
{
    static readonly List<IPainted> all = [], sorted = [];
    /// <summary>The requested screenshots, each with the highest drawing order that it shows.</summary>
    static readonly List<(int UpTo, Promise<Texture> Picture)> requestedScreenshots = [];

    public static Color Background { get; set; } = Color.Black;

    /// <summary>Takes a screenshot when the screen is next drawn.</summary>
    /// <param name="upTo">The highest drawing order that the screenshot shows.</param>
    public static Promise<Texture> Capture(int upTo = int.MaxValue)
    {
        var picture = new Promise<Texture>();
        requestedScreenshots.Add((upTo, picture));
        return picture;
    }

    /// <summary>Drops all requests for screenshots.</summary>
    internal static void Reset() => requestedScreenshots.Clear();

    internal static void Add(IPainted painted) => all.Add(painted);
    internal static void Remove(IPainted painted) => all.Remove(painted);
    internal static IReadOnlyList<IPainted> All => all;

    /// <summary>Draws the current frame: first what goes into render targets, then the screen.</summary>
    internal static void Paint()
    {
        Sort();
        // Draw into the targets first, so that the screen shows what they contain in this frame.
        PaintTargets();
        SetTarget(null);
        PaintScreen();
        TakeRemainingScreenshots();
    }

    static void PaintTargets()
    {
        for (int i = 0; i < sorted.Count; i++)
        {
            if (sorted[i].Target is not { } target) continue;
            // Several cameras and canvases can share a target. PaintInto draws all of them at once.
            bool isFirstWithTarget = sorted.FindIndex(other => other.Target == target) == i;
            if (isFirstWithTarget) PaintInto(target);
        }
    }

    static void PaintScreen()
    {
        // A camera or canvas that fills the screen hides everything before it in the order.
        int firstVisible = FindFirstVisible();
        bool isAnyVisible = firstVisible < sorted.Count;
        if (isAnyVisible) Fill(Background.WithAlpha(1));
        for (int i = 0; i < sorted.Count; i++)
        {
            if (sorted[i].Target != null) continue;
            // Take the screenshots that must not show the next camera or canvas.
            TakeDueScreenshots(nextOrder: sorted[i].Order);
            // Turn off drawing for hidden cameras and canvases. Still call Paint for them, because their event handlers also do other work.
            Draws = i >= firstVisible;
            Paint(sorted[i]);
        }
        Draws = true;
    }

    /// <summary>Returns the index in <see cref="sorted"/> of the first camera or canvas to draw; -1 if none fills the screen, so that all are drawn.</summary>
    static int FindFirstVisible()
    {
        // A screenshot may show cameras and canvases that are hidden on the screen. So draw all of them, from index 0 on.
        if (requestedScreenshots.Count > 0) return 0;
        if (SkipsScreen) return sorted.Count;
        return sorted.FindLastIndex(painted => painted is { CoversScreen: true, Target: null });
    }

    /// <summary>Whether the screen is not drawn for now. Cameras and canvases with a target of their own still draw.</summary>
    public static bool SkipsScreen { get; set; }

    /// <summary>Whether calls to draw have an effect now. False for hidden cameras and canvases, and without a display.</summary>
    internal static bool Draws { get => field && Screen.HasDisplay; private set; } = true;

    /// <summary>Runs all Paint methods without a display. Nothing is drawn, but event handlers run and interfaces are prepared.</summary>
    internal static void PaintUnseen()
    {
        Sort();
        foreach (var painted in sorted) Paint(painted);
        TakeRemainingScreenshots();
    }

    /// <summary>Sorts all cameras and canvases by their drawing order. Of two with the same order, the older one comes first.</summary>
    static void Sort()
    {
        sorted.Clear();
        foreach (var painted in all)
        {
            int index = sorted.Count;
            while (index > 0 && sorted[index - 1].Order > painted.Order) index--;
            sorted.Insert(index, painted);
        }
    }

    /// <summary>Draws what Raylib has collected so far, so that what the engine draws next is on top.</summary>
    internal static void FlushRaylib() => Rlgl.DrawRenderBatchActive();

    /// <summary>The target that is being drawn into; null for the screen.</summary>
    internal static RenderTarget? Target { get; private set; }

    /// <summary>Sets where everything that follows is drawn: into a target, or into the game's part of the window if it is null.</summary>
    /// <param name="colorOnly">Whether to draw without the target's depth buffer, so that shaders can read it meanwhile.</param>
    internal static void SetTarget(RenderTarget? target, bool colorOnly = false)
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

    /// <summary>Sets the blend mode for everything that follows. The new colours must already be multiplied by their opacity.</summary>
    internal static void SetBlend(Blend blend)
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

    /// <summary>Sets the blend mode that Raylib expects.</summary>
    internal static void UseRaylibsBlend()
    {
        Rlgl.EnableColorBlend();
        Rlgl.SetBlendMode(BlendMode.Alpha);
    }

    /// <summary>Draws a camera or a canvas. An error in it is logged, and the others are still drawn.</summary>
    static void Paint(IPainted painted)
    {
        try { painted.Paint(); }
        catch (Exception error) { Log.Error($"{painted.GetType().Name} could not be painted", error); }
    }

    /// <summary>Draws all cameras and canvases that have the given render target.</summary>
    static void PaintInto(RenderTarget target)
    {
        bool isDisposed = target.FrameBuffer == 0;
        if (isDisposed) return;
        SetTarget(target);
        Fill(Color.Clear);
        foreach (var painted in sorted)
            if (painted.Target == target) Paint(painted);
        SetTarget(null);
    }

    /// <summary>Fills the current render target with a colour, and clears its depth buffer.</summary>
    internal static void Fill(Color color)
    {
        Rlgl.ClearColor((byte)(color.R * 255), (byte)(color.G * 255), (byte)(color.B * 255), (byte)(color.A * 255));
        Rlgl.ClearScreenBuffers();
    }

    /// <summary>Takes all requested screenshots that were not taken yet, because everything has been drawn.</summary>
    static void TakeRemainingScreenshots() => TakeDueScreenshots(nextOrder: null);

    /// <summary>Takes the requested screenshots for which everything has been drawn.</summary>
    /// <param name="nextOrder">The drawing order of the next camera or canvas; null if all have been drawn.</param>
    static void TakeDueScreenshots(int? nextOrder)
    {
        if (requestedScreenshots.Count == 0) return;
        foreach (var capture in requestedScreenshots.ToArray())
        {
            // The screenshot is incomplete if the next camera or canvas belongs on it. After the last one, nextOrder is null.
            bool isIncomplete = nextOrder <= capture.UpTo;
            if (isIncomplete) continue;
            requestedScreenshots.Remove(capture);
            capture.Picture.Resolve(TakeScreenshot());
        }
    }

    /// <summary>Returns a screenshot of what has been drawn so far in this frame.</summary>
    internal static Texture TakeScreenshot()
    {
        int width = (int)Screen.Pixels.X, height = (int)Screen.Pixels.Y;
        if (!Screen.HasDisplay) return Texture.CreateWritable("capture", width, height);
        var image = ReadScreen();
        // The texture frees the pixels after their use. If it asks for them again, it gets a transparent picture.
        bool isUsed = false;
        var texture = new Texture("capture", width, height, () =>
        {
            if (isUsed) return Raylib.GenImageColor(1, 1, Raylib_cs.Color.Blank);
            isUsed = true;
            return image;
        });
        // Reading the id sends the pixels to the graphics card now.
        _ = texture.Id;
        return texture;
    }

    /// <summary>Returns the pixels of the game's part of the window, as it has been drawn so far.</summary>
    internal static unsafe Raylib_cs.Image ReadScreen()
    {
        FlushRaylib();
        int width = (int)Screen.Window.X, height = (int)Screen.Window.Y;
        var image = new Raylib_cs.Image
        {
            Data = Rlgl.ReadScreenPixels(width, height), Width = width, Height = height, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8,
        };
        Raylib.ImageCrop(ref image, new(Screen.Offset.X, Screen.Offset.Y, Screen.Pixels.X, Screen.Pixels.Y));
        return image;
    }
}
