using System.Runtime.InteropServices;
using Quorlane.Engine;
using SDL;

namespace Quorlane.Tests;

/// <summary>Tests input that the window receives during one long frame, and how the game gets it in the frames that follow.</summary>
public sealed class WindowInputTests : EngineTest
{
    readonly WindowInput window = new();

    public WindowInputTests() => Input.Device = window;

    [Theory]
    [InlineData("two clicks", "down:100 up:100 down:200 up:200", "Began100 | Ended100 | Began200 | Ended200")]
    [InlineData("a drag", "down:100 move:150 move:200 up:200", "Began100 | Ended200")]
    [InlineData("two quick looks back", "escape escape", "back |  | back | ")]
    [InlineData("a word and a click elsewhere", "a b enter down:100 up:100", "a b Enter | Began100 | Ended100")]
    [InlineData("a word with a slip", "a b erase c", "a b Erase c")]
    [InlineData("another window comes forward", "down:100 move:150 away up:150", "Began100 | Cancelled100")]
    public void Nothing_is_too_short_to_count(string what, string done, string told)
    {
        foreach (string deed in done.Split(' ')) Do(deed);
        var frames = new List<string>();
        for (int i = 0; i < told.Split('|').Length; i++)
        {
            Frames();
            frames.Add(Describe());
        }
        Assert.Equal((what, told), (what, string.Join(" | ", frames)));
        Frames();
        Assert.Equal("", Describe());
    }

    [Fact]
    public void A_click_lands_where_the_mouse_is_on_a_sharp_screen()
    {
        Screen.Fit(1440, 2560, sharpness: 2);
        try
        {
            Do("down:100");
            Frames();
            Assert.Equal("Began200", Describe());
        }
        finally { Screen.Fit(720, 1280); }
    }

    static string Describe() => string.Join(' ',
    [
        .. Input.BackPressed ? ["back"] : Array.Empty<string>(),
        .. Input.Now.Strokes.Select(stroke => stroke.Key == EditKey.None ? stroke.Text : $"{stroke.Key}"),
        .. Input.Touches.Select(touch => $"{touch.Phase}{touch.Position.X}"),
    ]);

    void Do(string deed)
    {
        switch (deed.Split(':'))
        {
            case ["escape"]: Press(SDL_Keycode.SDLK_ESCAPE); break;
            case ["enter"]: Press(SDL_Keycode.SDLK_RETURN); break;
            case ["erase"]: Press(SDL_Keycode.SDLK_BACKSPACE); break;
            case ["away"]: window.HandleEvent(new() { type = (uint)SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST }); break;
            case ["move", var at]: window.HandleEvent(new() { motion = new() { type = SDL_EventType.SDL_EVENT_MOUSE_MOTION, x = float.Parse(at) } }); break;
            case [var way, var at]:
                bool isDown = way == "down";
                var type = isDown ? SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN : SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP;
                window.HandleEvent(new() { button = new() { type = type, button = (byte)SDLButton.SDL_BUTTON_LEFT, down = isDown, x = float.Parse(at) } });
                break;
            case [var text]: Write(text); break;
        }
    }

    void Press(SDL_Keycode key)
    {
        window.HandleEvent(new() { key = new() { type = SDL_EventType.SDL_EVENT_KEY_DOWN, key = key, down = true } });
        window.HandleEvent(new() { key = new() { type = SDL_EventType.SDL_EVENT_KEY_UP, key = key } });
    }

    unsafe void Write(string text)
    {
        nint sent = Marshal.StringToCoTaskMemUTF8(text);
        window.HandleEvent(new() { text = new() { type = SDL_EventType.SDL_EVENT_TEXT_INPUT, text = (byte*)sent } });
        Marshal.FreeCoTaskMem(sent);
    }
}
