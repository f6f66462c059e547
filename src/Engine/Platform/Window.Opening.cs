using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;
using SDL;
using static SDL.SDL3;

namespace Quorlane.Engine;

/// <summary>Opens and closes the game's window.</summary>
public static unsafe partial class Window
{
    static SDL_Window* handle;

    /// <summary>Opens the window. Returns false if there is no display.</summary>
    /// <param name="height">The height of the window; null for a height that fits the monitor.</param>
    public static bool Open(string title, int? height = null)
    {
        FreedMemory.GiveBackToSystem();
        Prepare(title);
        bool isOpen = X11.StartSdl() && Create(title, height) && SDL_GL_CreateContext(handle) != null;
        if (!isOpen)
        {
            Log.Warning($"No window could be opened: {SDL_GetError()}");
            SDL_Quit();
            return false;
        }
        // On X11, the class X11 handles text input and the clipboard, and not SDL.
        X11.TakeOverInput(handle);
        StartDrawing();
        Input.Device = input;
        return true;
    }

    static void StartDrawing()
    {
        // Do not wait for the display's refresh, because the game times its frames itself.
        SDL_GL_SetSwapInterval(0);
        Raylib.SetTraceLogCallback(&LogRaylibMessage);
        Rlgl.LoadExtensions((delegate* unmanaged[Cdecl]<byte*, nint>)&FindOpenGl);
        Screen.HasDisplay = true;
        UpdateSize();
        Rlgl.GlInit((int)Screen.Window.X, (int)Screen.Window.Y);
    }

    static void Prepare(string title)
    {
        SDL_SetAppMetadata(title, null, title);
        // The program handles the signals that end it. Without this hint, SDL would take them over.
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
        SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
        SetInputHints();
        if (OperatingSystem.IsLinux()) SetLinuxHints();
        ChooseOpenGl();
    }

    static void SetInputHints()
    {
        // Report a finger only as a finger, and a pen only as a mouse.
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
        SDL_SetHint(SDL_HINT_PEN_TOUCH_EVENTS, "0");
        // A click that brings the window to the front also counts in the game.
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
    }

    static void SetLinuxHints()
    {
        // Only open windows on a desktop. On a computer without one, SDL would take over the whole screen.
        SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "x11,wayland");
        // With XInput 2, SDL reports clicks twice under many window managers. Without it, a touch screen works like a mouse.
        SDL_SetHint("SDL_VIDEO_X11_XINPUT2", "0");
    }

    static void ChooseOpenGl()
    {
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_ALPHA_SIZE, 8);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 24);
    }

    static bool Create(string title, int? height)
    {
        const float ShareOfMonitor = 0.88f;
        SDL_Rect desktop;
        SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &desktop);
        var canvasSize = Screen.CanvasSize + new Vector2(Screen.SideWidth, 0);
        // Leave room for the title bar of the window.
        int windowHeight = height ?? (int)(desktop.h * ShareOfMonitor);
        int windowWidth = (int)(windowHeight * canvasSize.X / canvasSize.Y);
        handle = SDL_CreateWindow(title, windowWidth, windowHeight, SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE
            | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY | SDL_WindowFlags.SDL_WINDOW_HIDDEN);
        // Do not allow a smaller window, because the game could not be read in it.
        SDL_SetWindowMinimumSize(handle, (int)canvasSize.X / 4, (int)canvasSize.Y / 4);
        // Wayland ignores this, and places the window itself.
        SDL_SetWindowPosition(handle, desktop.x + (desktop.w - windowWidth) / 2, desktop.y + (desktop.h - windowHeight) / 2);
        return SDL_ShowWindow(handle);
    }

    /// <summary>Sets the icon that the system shows for the window.</summary>
    public static void SetIcon(Sprite sprite)
    {
        if (!Screen.HasDisplay) return;
        var image = Raylib.LoadImageFromTexture(sprite.Texture.Gpu);
        // The texture may have been loaded at half its size. The sprite's area counts in pixels of the full size.
        float loadedSize = (float)image.Width / sprite.Texture.Width;
        var area = sprite.Area * loadedSize;
        Raylib.ImageCrop(ref image, new(area.X, area.Y, area.Z, area.W));
        Raylib.ImageResize(ref image, 64, 64);
        var icon = SDL_CreateSurfaceFrom(image.Width, image.Height, SDL_PIXELFORMAT_RGBA32, (nint)image.Data, image.Width * sizeof(uint));
        SDL_SetWindowIcon(handle, icon);
        SDL_DestroySurface(icon);
        Raylib.UnloadImage(image);
    }

    /// <summary>Hides the window. Does not free its resources, because that could wait forever for an input method that hangs.</summary>
    public static void Close()
    {
        if (!Screen.HasDisplay) return;
        Screen.HasDisplay = false;
        // On X11, hiding the window would wait for the input method, which may hang.
        if (!X11.HandlesText) SDL_HideWindow(handle);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static nint FindOpenGl(byte* name) => SDL_GL_GetProcAddress(name);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void LogRaylibMessage(int level, sbyte* format, sbyte* arguments)
    {
        if ((TraceLogLevel)level < TraceLogLevel.Warning) return;
        Log.Warning("Raylib: " + Logging.GetLogMessage((nint)format, (nint)arguments));
    }
}
