using static SDL.SDL3;

namespace Quorlane.Engine;

/// <summary>Keeps the system from switching the screen off while the player touches nothing.</summary>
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
            bool isDone = value ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
            if (!isDone) Log.Warning($"The screen saver cannot be switched on or off: {SDL_GetError()}");
        }
    }
}
