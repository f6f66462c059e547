using static SDL.SDL3;

namespace Quorlane.Engine;

/// <summary>The text that was copied last, in the game or in another program.</summary>
public static class Clipboard
{
    static string ownText = "";

    public static string Text
    {
        get => Screen.HasDisplay ? SDL_GetClipboardText() ?? "" : ownText;
        set
        {
            if (Screen.HasDisplay) X11.HasCopied = SDL_SetClipboardText(value);
            else ownText = value;
        }
    }
}
