using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;
using SDL;
using static SDL.SDL3;

namespace Quorlane.Engine;

/// <summary>
/// What the game does by itself on X11. When an input method confirms a sentence, SDL has room for 21 Japanese letters and drops a longer one.
/// And it gives up what was copied here when another program copies at the same moment.
/// </summary>
static unsafe class X11
{
    const int KeyPress = 2, KeyRelease = 3, SelectionClear = 29, SelectionNotify = 31;

    /// <summary>Control and Alt make commands of letters.</summary>
    const uint Commands = 1 << 2 | 1 << 3;

    /// <summary>What X11 tells of a key, or of who has what was copied last.</summary>
    [StructLayout(LayoutKind.Explicit)]
    struct Happening
    {
        [FieldOffset(0)] public int Type;
        [FieldOffset(24)] public nint Display;
        [FieldOffset(32)] public nint Window;
        [FieldOffset(40)] public nint Selection;
        [FieldOffset(80)] public uint Modifiers;
    }

    static nint display, window, context;
    static bool isWriting, isFocused;

    /// <summary>No input method ran when the game looked for one.</summary>
    static bool isAlone;

    /// <summary>Whether text is written through here, and not through SDL.</summary>
    public static bool Writes { get; private set; }

    /// <summary>What was written and waits for its turn among the keys.</summary>
    public static Queue<string> Written { get; } = [];

    /// <summary>Whether what was copied last was copied here, as far as the game has heard.</summary>
    public static bool HasCopied { get; set; }

    /// <summary>
    /// Starts SDL without an input method. It has an input context of its own for the window, and would wait for good for a method that has ended.
    /// </summary>
    public static bool Start()
    {
        string? method = SDL_getenv_unsafe("XMODIFIERS");
        SDL_setenv_unsafe("XMODIFIERS", "@im=none", 1);
        bool hasStarted = SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO);
        SDL_setenv_unsafe("XMODIFIERS", method ?? "", 1);
        return hasStarted;
    }

    public static void Begin(SDL_Window* handle)
    {
        if (SDL_GetCurrentVideoDriver() != "x11") return;
        var properties = SDL_GetWindowProperties(handle);
        display = SDL_GetPointerProperty(properties, SDL_PROP_WINDOW_X11_DISPLAY_POINTER, 0);
        window = (nint)SDL_GetNumberProperty(properties, SDL_PROP_WINDOW_X11_WINDOW_NUMBER, 0);
        Writes = true;
        // The game would end with an input method that ends before it.
        XSetErrorHandler(&Survive);
        SDL_SetX11EventHook(&Look, 0);
    }

    /// <summary>While a field is written into and the window is in front, keys belong to the input method first.</summary>
    public static void FollowWriting(bool writes, bool hasFocus)
    {
        // Whoever cannot write like this starts an input method, and comes back to the field.
        if (writes && (context == 0 || isAlone && hasFocus && !isFocused)) Join();
        if (isWriting && !writes && context != 0)
        {
            XFree(Xutf8ResetIC(context));
            // A key that the input method gives back later would pass for the first one of the next field.
            Window.Listen();
        }
        isWriting = writes;
        if (!writes || !hasFocus) LetGo();
        else if (!isFocused && context != 0)
        {
            XSetICFocus(context);
            isFocused = true;
        }
    }

    /// <summary>
    /// Leaves the keys to others. SDL takes them for its own context whenever the window comes forward, and the one that joins last has them.
    /// </summary>
    public static void LetGo()
    {
        if (isFocused) XUnsetICFocus(context);
        isFocused = false;
    }

    /// <summary>Finds the input method, or what X11 does without one.</summary>
    static void Join()
    {
        // Where the player's language is not installed, X11 would pass on nothing but Latin letters.
        if (Marshal.PtrToStringUTF8(setlocale(0, "")) is null or "C") setlocale(0, "C.UTF-8");
        nint method = Open("");
        isAlone = method == 0;
        if (isAlone && context != 0) return;
        // The input method that the player's settings name does not run.
        if (isAlone) method = Open("@im=none");
        // The input method itself shows what is composed.
        if (method != 0) context = XCreateIC(method, "inputStyle", 0x408, "clientWindow", window, 0);
        Writes = context != 0;
        if (!Writes) return;
        // The new one has to hear where the text is.
        Window.WritingArea = default;
        nint* leave = stackalloc[] { 0, (nint)(delegate* unmanaged[Cdecl]<nint, nint, nint, void>)&Leave };
        XSetIMValues(method, "destroyCallback", leave, 0);
    }

    static nint Open(string modifiers)
    {
        XSetLocaleModifiers(modifiers);
        return XOpenIM(display, 0, 0, 0);
    }

    /// <summary>The input method has ended. The next one is asked as soon as there is something to write.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Leave(nint method, nint user, nint nothing)
    {
        context = 0;
        isFocused = false;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int Survive(nint display, nint error) => 0;

    /// <summary>Where the input method shows what it proposes.</summary>
    public static void ShowProposals(int x, int y)
    {
        short* spot = stackalloc[] { (short)x, (short)y };
        // The list keeps the name itself, no copy.
        fixed (byte* name = "spotLocation"u8)
        {
            nint place = XVaCreateNestedList(0, name, spot, 0);
            XSetICValues(context, "preeditAttributes", place, 0);
            XFree(place);
        }
    }

    /// <summary>Sees everything before SDL, which hears no more of what is answered with false.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool Look(nint user, nint heard) => (Happening*)heard is var now && now->Type switch
    {
        // The game may have copied anew meanwhile.
        SelectionClear => !(HasCopied = XGetSelectionOwner(now->Display, now->Selection) == now->Window),
        // What another program had to offer before is old, and SDL would give up the game's own for it.
        SelectionNotify => !HasCopied,
        KeyPress or KeyRelease when isWriting && context != 0 => XFilterEvent(now, 0) == 0 && Write(now),
        _ => true,
    };

    static bool Write(Happening* key)
    {
        if (key->Type == KeyRelease) return true;
        byte[] text = new byte[64];
        int length;
        while ((length = Xutf8LookupString(context, key, text, text.Length, out _, out _)) > text.Length) text = new byte[length];
        if (length == 0 || text[0] is < (byte)' ' or 127 || (key->Modifiers & Commands) != 0) return true;
        var turn = new SDL_Event { type = (uint)SDL_EventType.SDL_EVENT_USER };
        if (SDL_PushEvent(&turn)) Written.Enqueue(Encoding.UTF8.GetString(text, 0, length));
        return true;
    }

    [DllImport("libc")] static extern nint setlocale(int category, string locale);
    [DllImport("libX11.so.6")] static extern nint XGetSelectionOwner(nint display, nint selection);
    [DllImport("libX11.so.6")] static extern nint XSetErrorHandler(delegate* unmanaged[Cdecl]<nint, nint, int> handler);
    [DllImport("libX11.so.6")] static extern nint XSetLocaleModifiers(string modifiers);
    [DllImport("libX11.so.6")] static extern nint XOpenIM(nint display, nint database, nint name, nint kind);
    [DllImport("libX11.so.6")] static extern nint XSetIMValues(nint method, string name, nint* callback, nint end);
    [DllImport("libX11.so.6")] static extern nint XCreateIC(nint method, string a, nint style, string b, nint window, nint end);
    [DllImport("libX11.so.6")] static extern void XSetICFocus(nint context);
    [DllImport("libX11.so.6")] static extern void XUnsetICFocus(nint context);
    [DllImport("libX11.so.6")] static extern nint XVaCreateNestedList(int unused, byte* name, short* spot, nint end);
    [DllImport("libX11.so.6")] static extern nint XSetICValues(nint context, string name, nint list, nint end);
    [DllImport("libX11.so.6")] static extern nint Xutf8ResetIC(nint context);
    [DllImport("libX11.so.6")] static extern int XFilterEvent(Happening* heard, nint window);
    [DllImport("libX11.so.6")] static extern int Xutf8LookupString(nint context, Happening* key, byte[] text, int room, out nint symbol, out int status);
    [DllImport("libX11.so.6")] static extern int XFree(nint memory);
}
