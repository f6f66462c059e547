using System.Diagnostics;
using System.Numerics;
using SDL;
using static SDL.SDL3;

namespace Quorlane.Engine;

/// <summary>The game's window and the loop that drives it.</summary>
public static unsafe partial class Window
{
    /// <summary>Seconds between two looks at what the system has to say. Input methods answer in between.</summary>
    const double ListenInterval = 0.004;

    /// <summary>Seconds between two looks at a window that has been put away.</summary>
    const double RestInterval = 0.05;

    static readonly WindowInput input = new();
    static readonly Stopwatch time = Stopwatch.StartNew();
    static volatile bool isCalled;

    /// <summary>When the last frame began, and when the next one does.</summary>
    static double began, due;

    /// <summary>Where text is written, as the input method was told last.</summary>
    internal static SDL_Rect WritingArea { get; set; }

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
        double now = time.Elapsed.TotalSeconds, passed = now - began;
        began = now;
        ShowFrame((float)Math.Min(passed, 0.1));
        WaitForFrame();
        TellChanges();
        while (IsMinimised && !IsClosing)
        {
            Rest(RestInterval);
            TellChanges();
        }
        return !IsClosing;
    }

    static void TellChanges()
    {
        if (Is(SDL_WindowFlags.SDL_WINDOW_INPUT_FOCUS) != HasFocus) Tell(FocusChanged, HasFocus = !HasFocus);
        if (Is(SDL_WindowFlags.SDL_WINDOW_MINIMIZED) != IsMinimised) Tell(MinimisedChanged, IsMinimised = !IsMinimised);
    }

    static bool Is(SDL_WindowFlags state) => (SDL_GetWindowFlags(handle) & state) != 0;

    static void Tell(Action<bool>? changed, bool now)
    {
        try { changed?.Invoke(now); }
        catch (Exception error) { Log.Error("A handler for a change of the window failed", error); }
    }

    static void WaitForFrame()
    {
        due = Math.Max(due + 1.0 / Clock.TargetRate, time.Elapsed.TotalSeconds);
        while (due - time.Elapsed.TotalSeconds is > 0 and var left) Rest(Math.Min(left, ListenInterval));
    }

    static void Rest(double seconds)
    {
        SDL_DelayNS((ulong)(seconds * 1e9));
        Listen();
    }

    /// <summary>Hears all that has happened, in its order.</summary>
    internal static void Listen()
    {
        if (Interlocked.Exchange(ref isCalled, false))
        {
            if (Is(SDL_WindowFlags.SDL_WINDOW_MINIMIZED)) SDL_RestoreWindow(handle);
            SDL_RaiseWindow(handle);
        }
        // What has happened waits for the next look.
        if (!SoundDevice.Ending.TryEnter()) return;
        try
        {
            SDL_Event heard;
            while (SDL_PollEvent(&heard))
            {
                IsClosing |= heard.Type == SDL_EventType.SDL_EVENT_QUIT;
                input.Hear(heard);
            }
        }
        finally { SoundDevice.Ending.Exit(); }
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
    public static int RefreshRate => Screen.HasDisplay && SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(handle)) is var mode && mode != null
        ? (int)MathF.Round(mode->refresh_rate) : 60;

    /// <summary>One whole frame: everything moves by a time, is drawn and shown.</summary>
    public static void ShowFrame(float realDelta)
    {
        if (Screen.HasDisplay)
        {
            Listen();
            FollowSize();
        }
        GameLoop.Update(realDelta);
        if (Screen.HasDisplay)
        {
            Painter.Paint();
            if (!Painter.IsGlimpse) Present();
            FollowWriting(TextInput.Focused);
        }
        else Painter.PaintUnseen();
        GameLoop.Finish();
    }

    static void FollowSize()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(handle, &width, &height);
        Screen.Fit(width, height, SDL_GetWindowPixelDensity(handle));
    }

    internal static void Present()
    {
        Painter.FlushRaylib();
        SDL_GL_SwapWindow(handle);
    }

    /// <summary>While a field is written into, keys belong to the system's input method first, and what it proposes stands at the text.</summary>
    static void FollowWriting(TextInput? field)
    {
        if (X11.Writes) X11.FollowWriting(field != null, Is(SDL_WindowFlags.SDL_WINDOW_INPUT_FOCUS));
        else if (SDL_TextInputActive(handle) != (field != null))
        {
            if (field != null) SDL_StartTextInput(handle);
            else SDL_StopTextInput(handle);
        }
        if (field == null) return;
        var (from, to) = (Screen.ToWindow(Screen.FromCanvas(field.WritingArea.Min)), Screen.ToWindow(Screen.FromCanvas(field.WritingArea.Max)));
        var area = new SDL_Rect { x = (int)from.X, y = (int)to.Y, w = (int)(to.X - from.X), h = (int)(from.Y - to.Y) };
        // Telling it anew in each frame would keep other programs busy.
        if (area.Equals(WritingArea)) return;
        WritingArea = area;
        if (X11.Writes) X11.ShowProposals(area.x, area.y + area.h);
        else SDL_SetTextInputArea(handle, &area, 0);
    }

    /// <summary>Draws once more, without time going on, and gives what the game shows.</summary>
    public static Texture TakePicture()
    {
        if (!Screen.HasDisplay) throw new InvalidOperationException("Without a display there is no picture to take.");
        bool wasGlimpse = Painter.IsGlimpse;
        Painter.IsGlimpse = false;
        Painter.Paint();
        var picture = Painter.TakePicture();
        Present();
        Painter.IsGlimpse = wasGlimpse;
        return picture;
    }
}
