using System.Diagnostics;
using System.Numerics;
using SDL;
using static SDL.SDL3;

namespace Quorlane.Engine;

/// <summary>The game's window, and the loop that runs the frames.</summary>
public static unsafe partial class Window
{
    /// <summary>Seconds between two checks for events while the game waits for the next frame. Short, so that typed text appears at once.</summary>
    const double EventInterval = 0.004;

    /// <summary>Seconds between two checks for events while the window is minimised.</summary>
    const double RestInterval = 0.05;

    static readonly WindowInput input = new();
    static readonly Stopwatch time = Stopwatch.StartNew();
    /// <summary>Whether the window has to come to the front at the next check for events.</summary>
    static volatile bool shouldComeForward;

    /// <summary>When the last frame began, in seconds on the game's stopwatch.</summary>
    static double frameStart;
    /// <summary>When the next frame has to begin, in seconds on the game's stopwatch.</summary>
    static double nextFrameStart;

    /// <summary>The area of the text cursor in the window, as the input method was last told.</summary>
    internal static SDL_Rect WritingArea { get; set; }

    /// <summary>Runs frames until the player closes the window or the game sets <see cref="IsClosing"/>.</summary>
    public static void Run()
    {
        while (Next()) { }
    }

    /// <summary>Runs one frame, and waits until it is time for the next one. Returns false if the game has to end.</summary>
    public static bool Next()
    {
        // The most seconds by which game time moves on in one frame. If a frame takes longer, the game is slower than real time.
        const double MaxSeconds = 0.1;
        double now = time.Elapsed.TotalSeconds;
        double passed = now - frameStart;
        frameStart = now;
        ShowFrame((float)Math.Min(passed, MaxSeconds));
        WaitForFrame();
        ReportChanges();
        while (IsMinimised && !IsClosing)
        {
            Sleep(RestInterval);
            ReportChanges();
        }
        return !IsClosing;
    }

    /// <summary>Calls the handlers if the window has got or lost the focus, or was minimised or opened again.</summary>
    static void ReportChanges()
    {
        bool hasFocus = HasState(SDL_WindowFlags.SDL_WINDOW_INPUT_FOCUS);
        if (hasFocus != HasFocus)
        {
            HasFocus = hasFocus;
            CallHandlers(FocusChanged, hasFocus);
        }
        bool isMinimised = HasState(SDL_WindowFlags.SDL_WINDOW_MINIMIZED);
        if (isMinimised != IsMinimised)
        {
            IsMinimised = isMinimised;
            CallHandlers(MinimisedChanged, isMinimised);
        }
    }

    static bool HasState(SDL_WindowFlags state) => (SDL_GetWindowFlags(handle) & state) != 0;

    static void CallHandlers(Action<bool>? changed, bool newState)
    {
        try { changed?.Invoke(newState); }
        catch (Exception error) { Log.Error("A handler for a change of the window failed", error); }
    }

    static void WaitForFrame()
    {
        // After a frame that took too long, begin the next one at once, but do not try to make up for the lost time.
        nextFrameStart = Math.Max(nextFrameStart + 1.0 / Clock.TargetRate, time.Elapsed.TotalSeconds);
        while (true)
        {
            double secondsLeft = nextFrameStart - time.Elapsed.TotalSeconds;
            if (secondsLeft <= 0) return;
            // Sleep handles the events of the window only at its end. So sleep for short times, to handle the events soon.
            Sleep(Math.Min(secondsLeft, EventInterval));
        }
    }

    static void Sleep(double seconds)
    {
        SDL_DelayNS((ulong)(seconds * 1e9));
        HandleEvents();
    }

    /// <summary>Handles all events that have come since the last check, in their order.</summary>
    internal static void HandleEvents()
    {
        if (Interlocked.Exchange(ref shouldComeForward, false)) RestoreAndRaise();
        // SDL must not handle events while a sound device is being closed. Leave them for the next check.
        if (!SoundDevice.DeviceLock.TryEnter()) return;
        try
        {
            SDL_Event sdlEvent;
            while (SDL_PollEvent(&sdlEvent))
            {
                IsClosing |= sdlEvent.Type == SDL_EventType.SDL_EVENT_QUIT;
                input.HandleEvent(sdlEvent);
            }
        }
        finally { SoundDevice.DeviceLock.Exit(); }
    }

    static void RestoreAndRaise()
    {
        if (HasState(SDL_WindowFlags.SDL_WINDOW_MINIMIZED)) SDL_RestoreWindow(handle);
        SDL_RaiseWindow(handle);
    }

    /// <summary>Brings the window to the front at the next check for events. Any thread can call this.</summary>
    public static void ComeForward() => shouldComeForward = true;

    /// <summary>Whether the game ends after this frame. Set it to true to end the game.</summary>
    public static bool IsClosing { get; set; }
    public static bool HasFocus { get; private set; } = true;

    /// <summary>Called with true when the window gets the focus, and with false when it loses the focus.</summary>
    public static event Action<bool>? FocusChanged;

    public static bool IsMinimised { get; private set; }

    /// <summary>Called with true when the player minimises the window, and with false when it is open again.</summary>
    public static event Action<bool>? MinimisedChanged;

    /// <summary>How many pictures per second the monitor can show.</summary>
    public static int RefreshRate
    {
        get
        {
            const int UsualRate = 60;
            if (!Screen.HasDisplay) return UsualRate;
            var mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(handle));
            return mode == null ? UsualRate : (int)MathF.Round(mode->refresh_rate);
        }
    }

    /// <summary>Runs one whole frame, draws it and shows it.</summary>
    /// <param name="realDelta">Seconds of real time since the last frame.</param>
    public static void ShowFrame(float realDelta)
    {
        if (Screen.HasDisplay)
        {
            HandleEvents();
            UpdateSize();
        }
        GameLoop.Update(realDelta);
        if (Screen.HasDisplay)
        {
            Painter.Paint();
            if (!Painter.SkipsScreen) Present();
            UpdateTextInput(TextInput.Focused);
        }
        else Painter.PaintUnseen();
        GameLoop.RemoveDestroyedObjects();
    }

    static void UpdateSize()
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

    /// <summary>While the player writes into a text field, lets the input method handle the keys, and tells it where the text cursor is.</summary>
    static void UpdateTextInput(TextInput? field)
    {
        if (X11.HandlesText) X11.UpdateTextInput(field != null, HasState(SDL_WindowFlags.SDL_WINDOW_INPUT_FOCUS));
        else if (SDL_TextInputActive(handle) != (field != null))
        {
            if (field != null) SDL_StartTextInput(handle);
            else SDL_StopTextInput(handle);
        }
        if (field == null) return;
        // On the canvas, y points up, but in the window it points down. So Min gets the larger y in the window.
        var from = Screen.ToWindow(Screen.FromCanvas(field.WritingArea.Min));
        var to = Screen.ToWindow(Screen.FromCanvas(field.WritingArea.Max));
        var area = new SDL_Rect { x = (int)from.X, y = (int)to.Y, w = (int)(to.X - from.X), h = (int)(from.Y - to.Y) };
        // Only tell the input method about changes. A message in each frame would keep other programs busy.
        if (area.Equals(WritingArea)) return;
        WritingArea = area;
        if (X11.HandlesText) X11.PlaceSuggestions(area.x, area.y + area.h);
        else SDL_SetTextInputArea(handle, &area, 0);
    }

    /// <summary>Draws the current frame again without advancing the game, and returns it as a screenshot.</summary>
    public static Texture TakeScreenshot()
    {
        if (!Screen.HasDisplay) throw new InvalidOperationException("Without a display there is no picture to take.");
        // Switch on drawing on the screen for this screenshot, because it may be switched off.
        bool skippedScreen = Painter.SkipsScreen;
        Painter.SkipsScreen = false;
        Painter.Paint();
        var picture = Painter.TakeScreenshot();
        Present();
        Painter.SkipsScreen = skippedScreen;
        return picture;
    }
}
