using System.Numerics;
using Raylib_cs;

namespace Quorlane.Engine;

/// <summary>The game's window and the loop that drives it.</summary>
public static unsafe class Window
{
    /// <summary>Seconds. A tap can be shorter than a frame, so the devices are looked at in between.</summary>
    const double InputInterval = 0.004;

    /// <summary>Seconds between two looks at a window that has been put away.</summary>
    const double RestInterval = 0.05;

    static readonly WindowInput input = new();

    static volatile bool isCalled;

    /// <summary>When the next frame begins, in seconds since the window was opened.</summary>
    static double due;

    /// <summary>Opens the window, as tall as the monitor comfortably takes. False when there is no display.</summary>
    public static bool Open(string title, int? height = null)
    {
        if (!DisplayProbe.CanOpenWindow()) return false;
        LargeBlocks.GiveBack();
        Raylib.SetTraceLogCallback(&Heard);
        // Raylib would hold the program back while its window is minimised, so that nobody could hear of it or end the game.
        Raylib.SetConfigFlags(ConfigFlags.ResizableWindow | ConfigFlags.AlwaysRunWindow);
        Raylib.InitWindow(1, 1, title);
        if (!Raylib.IsWindowReady()) return false;
        int monitor = Raylib.GetCurrentMonitor();
        var room = new Vector2(Raylib.GetMonitorWidth(monitor), Raylib.GetMonitorHeight(monitor));
        int tall = height ?? Math.Max(640, (int)(room.Y * 0.88f)), wide = (int)(tall * (Screen.CanvasSize.X + Screen.SideWidth) / Screen.CanvasSize.Y);
        var corner = Raylib.GetMonitorPosition(monitor) + (room - new Vector2(wide, tall)) / 2;
        Raylib.SetWindowSize(wide, tall);
        Raylib.SetWindowPosition((int)corner.X, (int)corner.Y);
        Raylib.SetExitKey(KeyboardKey.Null);
        // What is drawn has the window's new size only from the next frame on.
        Raylib.BeginDrawing();
        Raylib.EndDrawing();
        Screen.HasDisplay = true;
        Screen.FollowWindow();
        Input.Device = input;
        return true;
    }

    /// <summary>Sets the little picture that the system shows for the window.</summary>
    public static void SetIcon(Sprite sprite)
    {
        if (!Screen.HasDisplay) return;
        var image = Raylib.LoadImageFromTexture(sprite.Texture.Gpu);
        var area = sprite.Area * ((float)image.Width / sprite.Texture.Width);
        Raylib.ImageCrop(ref image, new(area.X, area.Y, area.Z, area.W));
        Raylib.ImageResize(ref image, 64, 64);
        Raylib.SetWindowIcon(image);
        Raylib.UnloadImage(image);
    }

    public static void Close()
    {
        if (!Screen.HasDisplay) return;
        Screen.HasDisplay = false;
        Raylib.CloseWindow();
    }

    /// <summary>Runs frames until the player closes the window or the game asks to end.</summary>
    public static void Run()
    {
        while (Next()) { }
    }

    /// <summary>
    /// Shows the next frame when its time has come. The display's own rate has no say, so the game never runs faster or slower on another one.
    /// While the window is minimised the game stands still.
    /// </summary>
    public static bool Next()
    {
        ShowFrame(Math.Min(Raylib.GetFrameTime(), 0.1f));
        WaitForFrame();
        TellChanges();
        while (IsMinimised && !IsClosing)
        {
            Listen(RestInterval);
            TellChanges();
        }
        return !IsClosing;
    }

    static void TellChanges()
    {
        if (Raylib.IsWindowFocused() != HasFocus) Tell(FocusChanged, HasFocus = !HasFocus);
        if (Raylib.IsWindowMinimized() != IsMinimised) Tell(MinimisedChanged, IsMinimised = !IsMinimised);
    }

    static void Tell(Action<bool>? changed, bool now)
    {
        try { changed?.Invoke(now); }
        catch (Exception error) { Log.Error("A change of the window could not be followed", error); }
    }

    static void WaitForFrame()
    {
        due = Math.Max(due + 1.0 / Clock.TargetRate, Raylib.GetTime());
        while (due - Raylib.GetTime() is > 0 and var left) Listen(Math.Min(left, InputInterval));
    }

    static void Listen(double seconds)
    {
        Raylib.WaitTime(seconds);
        Raylib.PollInputEvents();
        Heed();
    }

    /// <summary>Raylib forgets what it has heard whenever it listens again.</summary>
    static void Heed()
    {
        if (Interlocked.Exchange(ref isCalled, false))
        {
            if (Raylib.IsWindowMinimized()) Raylib.RestoreWindow();
            Raylib.SetWindowFocused();
        }
        input.Look();
        IsClosing |= Raylib.WindowShouldClose();
    }

    static void Present()
    {
        Raylib.EndDrawing();
        Heed();
    }

    /// <summary>Brings the window before the others, as soon as it looks around. Any thread may ask.</summary>
    public static void ComeForward() => isCalled = true;

    /// <summary>Set it to end the game after this frame.</summary>
    public static bool IsClosing { get; set; }
    public static bool HasFocus { get; private set; } = true;

    /// <summary>The player has turned to another window, or back to this one.</summary>
    public static event Action<bool>? FocusChanged;

    public static bool IsMinimised { get; private set; }

    /// <summary>The player has put the window away, after which the game stands still, or has taken it up again.</summary>
    public static event Action<bool>? MinimisedChanged;

    /// <summary>Pictures a second that the monitor can show.</summary>
    public static int RefreshRate => Screen.HasDisplay ? Raylib.GetMonitorRefreshRate(Raylib.GetCurrentMonitor()) : 60;

    /// <summary>One whole frame: everything moves by a time, is drawn and shown.</summary>
    public static void ShowFrame(float realDelta)
    {
        Screen.FollowWindow();
        GameLoop.Update(realDelta);
        if (Screen.HasDisplay)
        {
            // A whole click can fit into a long frame.
            Listen(0);
            Raylib.BeginDrawing();
            Painter.Paint();
            if (!Painter.IsGlimpse) Present();
        }
        else Painter.PaintUnseen();
        GameLoop.Finish();
    }

    /// <summary>Draws once more, without time going on, and gives what the game shows.</summary>
    public static Texture TakePicture()
    {
        if (!Screen.HasDisplay) throw new InvalidOperationException("Without a display there is no picture to take.");
        bool wasGlimpse = Painter.IsGlimpse;
        Painter.IsGlimpse = false;
        Raylib.BeginDrawing();
        Painter.Paint();
        var picture = Painter.TakePicture();
        Present();
        Painter.IsGlimpse = wasGlimpse;
        return picture;
    }

    [System.Runtime.InteropServices.UnmanagedCallersOnly(CallConvs = [typeof(System.Runtime.CompilerServices.CallConvCdecl)])]
    static void Heard(int level, sbyte* format, sbyte* arguments)
    {
        if ((TraceLogLevel)level < TraceLogLevel.Warning) return;
        Log.Warning("Raylib: " + Logging.GetLogMessage((nint)format, (nint)arguments));
    }
}
