using static SDL.SDL3;

namespace Quorlane.Engine;

/// <summary>Whether the system may turn the screen off while nobody touches anything. Whatever happens, it may again when the program ends.</summary>
public static class ScreenSleep
{
    public static bool IsPrevented
    {
        get;
        set
        {
            if (value == field) return;
            field = value;
            if (!Screen.HasDisplay) return;
            if (!(value ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver())) Log.Warning($"The screen saver cannot be switched on or off: {SDL_GetError()}");
        }
    }
}
