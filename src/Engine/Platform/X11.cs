using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;
using SDL;
using static SDL.SDL3;

namespace Quorlane.Engine;

/// <summary>Handles text input and the clipboard on X11, where SDL drops long Japanese sentences and some copied texts.</summary>
static unsafe class X11
{
    // The types of the X11 events that are handled here.
    const int KeyPress = 2, KeyRelease = 3, SelectionClear = 29, SelectionNotify = 31;

    /// <summary>The modifier flags of the Control and the Alt key. If one of them is down, a letter is a command and not text.</summary>
    const uint CommandKeys = 1 << 2 | 1 << 3;

    /// <summary>The fields of an X11 event that are read here: those of key events and of clipboard events.</summary>
    [StructLayout(LayoutKind.Explicit)]
    struct XEvent
    {
        [FieldOffset(0)] public int Type;
        [FieldOffset(24)] public nint Display;
        [FieldOffset(32)] public nint Window;
        [FieldOffset(40)] public nint Selection;
        [FieldOffset(80)] public uint Modifiers;
    }

    static nint display, window, context;
    /// <summary>Whether a text field has the focus.</summary>
    static bool isWriting;
    /// <summary>Whether the input method currently gets the keys that the player presses.</summary>
    static bool inputMethodGetsKeys;

    /// <summary>Whether no input method was running when the game last looked for one.</summary>
    static bool hasNoInputMethod;

    /// <summary>Whether this class handles text input. Otherwise SDL does.</summary>
    public static bool HandlesText { get; private set; }

    /// <summary>Texts that the player has typed. For each of them there is an event in the queue of SDL, which keeps their order.</summary>
    public static Queue<string> WrittenTexts { get; } = [];

    /// <summary>Whether the clipboard contains a text from the game, and not one from another program, as far as the game knows.</summary>
    public static bool HasCopied { get; set; }

    /// <summary>Starts SDL without an input method. If the program of the input method has ended, SDL would wait for it forever.</summary>
    public static bool StartSdl()
    {
        string? method = SDL_getenv_unsafe("XMODIFIERS");
        SDL_setenv_unsafe("XMODIFIERS", "@im=none", 1);
        bool hasStarted = SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO);
        SDL_setenv_unsafe("XMODIFIERS", method ?? "", 1);
        return hasStarted;
    }

    /// <summary>Takes over text input and the clipboard if the window runs on X11.</summary>
    public static void TakeOverInput(SDL_Window* handle)
    {
        if (SDL_GetCurrentVideoDriver() != "x11") return;
        var properties = SDL_GetWindowProperties(handle);
        display = SDL_GetPointerProperty(properties, SDL_PROP_WINDOW_X11_DISPLAY_POINTER, 0);
        window = (nint)SDL_GetNumberProperty(properties, SDL_PROP_WINDOW_X11_WINDOW_NUMBER, 0);
        HandlesText = true;
        // Ignore errors of X11. Otherwise the game would end if the input method ends while the game runs.
        XSetErrorHandler(&IgnoreError);
        SDL_SetX11EventHook(&FilterEvent, 0);
    }

    /// <summary>While the player writes into a text field and the window has the focus, sends all keys to the input method first.</summary>
    public static void UpdateTextInput(bool isFieldFocused, bool isWindowFocused)
    {
        // Connect the input method if none is connected, or if the player may have started one in the meantime.
        if (isFieldFocused && MustConnectInputMethod(isWindowFocused)) ConnectInputMethod();
        bool hasLeftField = isWriting && !isFieldFocused;
        if (hasLeftField) FinishText();
        isWriting = isFieldFocused;
        if (isFieldFocused && isWindowFocused) StartSendingKeysToInputMethod();
        else StopSendingKeysToInputMethod();
    }

    static bool MustConnectInputMethod(bool isWindowFocused)
    {
        bool isConnected = context != 0;
        // The player may have started an input method while the window did not have the focus.
        bool looksAgain = hasNoInputMethod && isWindowFocused && !inputMethodGetsKeys;
        return !isConnected || looksAgain;
    }

    /// <summary>Ends the text that the input method is composing, because the player has left the text field.</summary>
    static void FinishText()
    {
        if (context == 0) return;
        XFree(Xutf8ResetIC(context));
        // Handle the key events that the input method has sent back because of the reset. Otherwise the next text field would get them.
        Window.HandleEvents();
    }

    /// <summary>From now on, sends all keys to the input method first.</summary>
    static void StartSendingKeysToInputMethod()
    {
        if (inputMethodGetsKeys || context == 0) return;
        XSetICFocus(context);
        inputMethodGetsKeys = true;
    }

    /// <summary>
    /// Stops sending keys to the input method. Must also be called when the window loses the focus: SDL disconnects the input method when
    /// the focus returns, and <see cref="StartSendingKeysToInputMethod"/> only connects it again after a stop.
    /// </summary>
    public static void StopSendingKeysToInputMethod()
    {
        if (inputMethodGetsKeys) XUnsetICFocus(context);
        inputMethodGetsKeys = false;
    }

    /// <summary>Connects the game with the input method, or with the simple text input of X11 if there is none.</summary>
    static void ConnectInputMethod()
    {
        const string InputMethodOfSystem = "", SimpleInput = "@im=none";
        ChooseLocale();
        nint method = OpenInputMethod(InputMethodOfSystem);
        hasNoInputMethod = method == 0;
        // If there is a context, but no input method, an earlier call has already switched to the simple text input of X11.
        bool alreadyUsesSimpleInput = hasNoInputMethod && context != 0;
        if (alreadyUsesSimpleInput) return;
        if (hasNoInputMethod) method = OpenInputMethod(SimpleInput);
        if (method != 0) context = CreateContext(method);
        // Without a context, SDL handles the text input.
        HandlesText = context != 0;
        if (HandlesText) BeginToUse(method);
    }

    /// <summary>Sets the locale of the system for text. X11 needs it to pass on letters that are not Latin.</summary>
    static void ChooseLocale()
    {
        const int LC_CTYPE = 0;
        const string LocaleOfSystem = "";
        string? locale = Marshal.PtrToStringUTF8(setlocale(LC_CTYPE, LocaleOfSystem));
        // If the language of the system is not installed, X11 only passes on Latin letters. So use UTF-8, which contains all letters.
        bool isLanguageMissing = locale is null or "C";
        if (isLanguageMissing) setlocale(LC_CTYPE, "C.UTF-8");
    }

    /// <summary>Connects the window with its text input. Returns 0 if that fails.</summary>
    static nint CreateContext(nint method)
    {
        // With this style, the input method itself shows the text that is being composed.
        const nint ComposesElsewhere = 0x408;
        return XCreateIC(method, "inputStyle", ComposesElsewhere, "clientWindow", window, end: 0);
    }

    static void BeginToUse(nint method)
    {
        // Forget the last position of the text cursor, so that the new input method is told where it is.
        Window.WritingArea = default;
        // X11 needs two values: data for the callback, which are not used, and the function.
        nint* callback = stackalloc[] { 0, (nint)(delegate* unmanaged[Cdecl]<nint, nint, nint, void>)&OnInputMethodEnded };
        XSetIMValues(method, "destroyCallback", callback, 0);
    }

    static nint OpenInputMethod(string modifiers)
    {
        XSetLocaleModifiers(modifiers);
        return XOpenIM(display, 0, 0, 0);
    }

    /// <summary>Called by X11 when the input method has ended. The game looks for another one when the player next writes.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void OnInputMethodEnded(nint method, nint user, nint nothing)
    {
        context = 0;
        inputMethodGetsKeys = false;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int IgnoreError(nint display, nint error) => 0;

    /// <summary>Tells the input method where to show its suggestions.</summary>
    public static void PlaceSuggestions(int x, int y)
    {
        short* spot = stackalloc[] { (short)x, (short)y };
        // The list of attributes only stores a pointer to this name. So keep the name at a fixed place in memory.
        fixed (byte* name = "spotLocation"u8)
        {
            nint attributes = XVaCreateNestedList(0, name, spot, 0);
            XSetICValues(context, "preeditAttributes", attributes, 0);
            XFree(attributes);
        }
    }

    /// <summary>Called by SDL for each X11 event. If the result is false, SDL ignores the event.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool FilterEvent(nint user, nint eventAddress)
    {
        var xEvent = (XEvent*)eventAddress;
        // Return true to let SDL handle the event too, and false to hide it from SDL.
        switch (xEvent->Type)
        {
            case SelectionClear:
                // Another program has copied something. But the game may have copied again since then, so ask X11.
                HasCopied = XGetSelectionOwner(xEvent->Display, xEvent->Selection) == xEvent->Window;
                return !HasCopied;
            case SelectionNotify:
                // This event gives SDL a text from another program. Hide the event if the game has copied a newer text, because SDL would forget the newer one.
                return !HasCopied;
            case KeyPress or KeyRelease when isWriting && context != 0:
                bool isForInputMethod = XFilterEvent(xEvent, 0) != 0;
                if (!isForInputMethod && xEvent->Type == KeyPress) QueueText(xEvent);
                return !isForInputMethod;
            default:
                return true;
        }
    }

    /// <summary>Adds the text of a pressed key to <see cref="WrittenTexts"/>, if it has one.</summary>
    static void QueueText(XEvent* key)
    {
        const byte Delete = 127;
        byte[] text = new byte[64];
        int length = Xutf8LookupString(context, key, text, text.Length, out _, out _);
        while (length > text.Length)
        {
            text = new byte[length];
            length = Xutf8LookupString(context, key, text, text.Length, out _, out _);
        }
        if (length == 0 || text[0] is < (byte)' ' or Delete) return;
        bool isCommand = (key->Modifiers & CommandKeys) != 0;
        if (isCommand) return;
        // This event only marks the place of the text among the other events. The text itself waits in WrittenTexts.
        var textEvent = new SDL_Event { type = (uint)SDL_EventType.SDL_EVENT_USER };
        if (SDL_PushEvent(&textEvent)) WrittenTexts.Enqueue(Encoding.UTF8.GetString(text, 0, length));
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
    [DllImport("libX11.so.6")] static extern int XFilterEvent(XEvent* heard, nint window);
    [DllImport("libX11.so.6")] static extern int Xutf8LookupString(nint context, XEvent* key, byte[] text, int room, out nint symbol, out int status);
    [DllImport("libX11.so.6")] static extern int XFree(nint memory);
}
