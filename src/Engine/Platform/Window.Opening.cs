using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;
using SDL;
using static SDL.SDL3;

namespace Quorlane.Engine;

/// <summary>How the window comes and goes.</summary>
public static unsafe partial class Window
{
    static SDL_Window* handle;

    /// <summary>Opens the window, as tall as the monitor comfortably takes. False when there is no display.</summary>
    public static bool Open(string title, int? height = null)
    {
        LargeBlocks.GiveBack();
        Prepare(title);
        if (!X11.Start() || !Create(title, height) || SDL_GL_CreateContext(handle) == null)
        {
            Log.Warning($"No window could be opened: {SDL_GetError()}");
            SDL_Quit();
            return false;
        }
        X11.Begin(handle);
        // The game keeps its own time, so that it never waits for the display.
        SDL_GL_SetSwapInterval(0);
        Raylib.SetTraceLogCallback(&Heard);
        Rlgl.LoadExtensions((delegate* unmanaged[Cdecl]<byte*, nint>)&FindOpenGl);
        Screen.HasDisplay = true;
        FollowSize();
        Rlgl.GlInit((int)Screen.Window.X, (int)Screen.Window.Y);
        Input.Device = input;
        return true;
    }

    static void Prepare(string title)
    {
        SDL_SetAppMetadata(title, null, title);
        // Whoever ends the game from outside talks to the program.
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
        SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
        // A finger is no mouse and a pen no finger, and the click that brings the window forward counts.
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
        SDL_SetHint(SDL_HINT_PEN_TOUCH_EVENTS, "0");
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
        if (OperatingSystem.IsLinux())
        {
            // Without a desktop there is no game; it never takes the whole machine's screen.
            SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "x11,wayland");
            // Many window managers look at a click first, and SDL would hear it from them once more. Fingers come as a mouse then.
            SDL_SetHint("SDL_VIDEO_X11_XINPUT2", "0");
        }
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_ALPHA_SIZE, 8);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 24);
    }

    static bool Create(string title, int? height)
    {
        SDL_Rect room;
        SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &room);
        var shape = Screen.CanvasSize + new Vector2(Screen.SideWidth, 0);
        // The rest is for the title bar.
        int tall = height ?? (int)(room.h * 0.88f), wide = (int)(tall * shape.X / shape.Y);
        handle = SDL_CreateWindow(title, wide, tall, SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE
            | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY | SDL_WindowFlags.SDL_WINDOW_HIDDEN);
        // Nobody could tell anything in a smaller one.
        SDL_SetWindowMinimumSize(handle, (int)shape.X / 4, (int)shape.Y / 4);
        // Wayland refuses, and finds a place itself.
        SDL_SetWindowPosition(handle, room.x + (room.w - wide) / 2, room.y + (room.h - tall) / 2);
        return SDL_ShowWindow(handle);
    }

    /// <summary>Sets the little picture that the system shows for the window.</summary>
    public static void SetIcon(Sprite sprite)
    {
        if (!Screen.HasDisplay) return;
        var image = Raylib.LoadImageFromTexture(sprite.Texture.Gpu);
        var area = sprite.Area * ((float)image.Width / sprite.Texture.Width);
        Raylib.ImageCrop(ref image, new(area.X, area.Y, area.Z, area.W));
        Raylib.ImageResize(ref image, 64, 64);
        var icon = SDL_CreateSurfaceFrom(image.Width, image.Height, SDL_PIXELFORMAT_RGBA32, (nint)image.Data, image.Width * sizeof(uint));
        SDL_SetWindowIcon(handle, icon);
        SDL_DestroySurface(icon);
        Raylib.UnloadImage(image);
    }

    /// <summary>Takes the window away. What else the system keeps for it goes with the program: some of it would wait for other programs.</summary>
    public static void Close()
    {
        if (!Screen.HasDisplay) return;
        Screen.HasDisplay = false;
        // On X11 this would wait for an input method, even for one that hangs.
        if (!X11.Writes) SDL_HideWindow(handle);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static nint FindOpenGl(byte* name) => SDL_GL_GetProcAddress(name);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Heard(int level, sbyte* format, sbyte* arguments)
    {
        if ((TraceLogLevel)level < TraceLogLevel.Warning) return;
        Log.Warning("Raylib: " + Logging.GetLogMessage((nint)format, (nint)arguments));
    }
}
