using Raylib_cs;

namespace Quorlane.Engine;

/// <summary>What was copied last, here or in another program. Without a display the game has one of its own.</summary>
public static class Clipboard
{
    static string own = "";

    public static string Text
    {
        get => Screen.HasDisplay ? Raylib.GetClipboardText_() : own;
        set
        {
            if (Screen.HasDisplay) Raylib.SetClipboardText(value);
            else own = value;
        }
    }
}
