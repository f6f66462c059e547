using System.Numerics;

namespace Quorlane.Engine;

/// <summary>A field into which the player writes. Text from an input method arrives in the same way as typed text.</summary>
public class TextInput : Control, IPointerClick, IUpdate
{
    static TextInput? focused;
    string text = "";
    /// <summary>The index in the text before which the text cursor stands.</summary>
    int caret;
    double blinkStart;
    /// <summary>How far a long text has been moved so that the text cursor is visible. Negative is to the left.</summary>
    float textShift;

    public Label Label { get; set; } = null!;

    /// <summary>The object that is visible while the field is empty and has no focus; null if there is none.</summary>
    public SceneObject? Placeholder { get; set; }
    public SceneObject? Caret { get; set; }

    /// <summary>The picture of the field while the player writes into it.</summary>
    public Sprite? FocusedSprite { get; set; }

    /// <summary>The most UTF-16 units that the text may have; 0 for no limit.</summary>
    public int CharacterLimit { get; set; }
    public bool MultiLine { get; set; }
    public UiEvent Changed { get; set; } = new();
    /// <summary>Called with the text when the player stops writing into the field.</summary>
    public UiEvent EndEdit { get; set; } = new();

    /// <summary>Called when the player presses the Enter key in a field with a single line.</summary>
    public UiEvent Entered { get; set; } = new();

    /// <summary>Called with the new text when the player has inserted something. The field then shows the text that it returns.</summary>
    public event Func<string, string>? Filter;

    /// <summary>The field that gets the text that the player types; null if there is none.</summary>
    public static TextInput? Focused => focused;
    public bool IsFocused => focused == this;
    private protected override Sprite? IdleSprite => IsFocused ? FocusedSprite : null;

    public string Text
    {
        get => text;
        set
        {
            value = CharacterLimit > 0 ? Shorten(value ?? "", CharacterLimit) : value ?? "";
            if (value == text) return;
            text = value;
            caret = Math.Min(caret, text.Length);
            if (!IsCreated) return;
            Show();
            Changed.Invoke(text);
        }
    }

    /// <summary>Lets the player write into this field, and no longer into another one.</summary>
    public void Focus()
    {
        if (IsFocused || !IsUsable) return;
        focused?.Leave();
        focused = this;
        caret = text.Length;
        blinkStart = Clock.RealNow;
        // Show the text with the text cursor, and then the picture of a field that has the focus.
        Show();
        ShowState();
    }

    /// <summary>Ends writing into this field.</summary>
    public void Leave()
    {
        if (!IsFocused) return;
        focused = null;
        // Show the text without the text cursor, and then the normal picture of the field.
        Show();
        ShowState();
        EndEdit.Invoke(text);
    }

    /// <summary>The area that the text cursor covers on the canvas.</summary>
    internal ScreenArea WritingArea
    {
        get
        {
            var caretPosition = Vector3.Transform(new(Label.CaretAt(caret), 0), Label.Object.ToWorld);
            return new(new(caretPosition.X, caretPosition.Y), new(2, Label.Size * Label.Object.WorldScale.Y));
        }
    }

    public void OnPointerClick(PointerEvent e) => Focus();

    public void Update()
    {
        if (!IsFocused) return;
        if (Input.Touches.Any(BeginsOutside))
        {
            Leave();
            return;
        }
        while (IsFocused && Input.Now.Strokes.TryDequeue(out var stroke))
        {
            if (stroke.Key == EditKey.None) Insert(stroke.Text);
            else Edit(stroke.Key);
        }
        // Let the text cursor blink. In each second, it is visible for 0.6 seconds.
        if (Caret.IsAlive()) Caret.Active = IsFocused && (Clock.RealNow - blinkStart) % 1 < 0.6;
    }

    /// <summary>Returns whether a touch has just begun outside of this field.</summary>
    bool BeginsOutside(Touch touch)
    {
        if (touch.Phase != TouchPhase.Began) return false;
        var touched = Canvas.Hit(Screen.ToCanvas(touch.Position));
        return Pointers.FindHandler<TextInput>(touched) != Object;
    }

    protected override void OnCreate() => Show();

    protected override void OnDisable()
    {
        base.OnDisable();
        if (IsFocused) focused = null;
    }

    /// <summary>Returns the beginning of a text, with at most the given number of UTF-16 units, and no half emoji at its end.</summary>
    static string Shorten(string text, int most)
    {
        if (text.Length <= most) return text;
        bool splitsEmoji = most > 0 && char.IsHighSurrogate(text[most - 1]);
        return text[..(splitsEmoji ? most - 1 : most)];
    }

    /// <summary>Inserts text at the text cursor. If there is not enough room, the end of the new text is cut off.</summary>
    void Insert(string inserted)
    {
        if (CharacterLimit > 0) inserted = Shorten(inserted, Math.Max(0, CharacterLimit - text.Length));
        string wanted = text.Insert(caret, inserted);
        string accepted = Filter?.Invoke(wanted) ?? wanted;
        bool isCaretAtEnd = caret == text.Length;
        // int.MaxValue stands for the end of the text, however long the text is by then.
        int newCaret = isCaretAtEnd ? int.MaxValue : caret + accepted.Length - text.Length;
        Text = accepted;
        // Place the text cursor last, because a listener may have changed the text again, for example its line breaks.
        caret = Math.Clamp(newCaret, 0, text.Length);
        Show();
    }

    void Edit(EditKey key)
    {
        switch (key)
        {
            case EditKey.Erase when caret > 0: Remove(Step(-1), caret); break;
            case EditKey.Delete when caret < text.Length: Remove(caret, Step(1)); break;
            case EditKey.Left: caret = Step(-1); break;
            case EditKey.Right: caret = Step(1); break;
            case EditKey.Home: caret = 0; break;
            case EditKey.End: caret = text.Length; break;
            case EditKey.Enter when MultiLine: Insert("\n"); break;
            case EditKey.Enter:
                Leave();
                Entered.Invoke();
                return;
            case EditKey.Copy: Clipboard.Text = text; break;
            case EditKey.Paste: Insert(Clipboard.Text.ReplaceLineEndings(MultiLine ? "\n" : " ")); break;
        }
        blinkStart = Clock.RealNow;
        Show();
    }

    void Remove(int from, int to)
    {
        caret = from;
        Text = text.Remove(from, to - from);
    }

    /// <summary>Returns the index one character to the left (-1) or right (1) of the text cursor, and never one inside an emoji.</summary>
    int Step(int direction)
    {
        int index = Math.Clamp(caret + direction, 0, text.Length);
        bool isInEmoji = index > 0 && index < text.Length && char.IsLowSurrogate(text[index]);
        return isInEmoji ? index + direction : index;
    }

    /// <summary>Shows the text, the text cursor and the placeholder as they are now.</summary>
    void Show()
    {
        Label.Rich = false;
        Label.Text = text;
        var caretPlace = Label.CaretAt(caret);
        if (!MultiLine) KeepInView(caretPlace.X);
        if (Caret.IsAlive())
        {
            Caret.Active = IsFocused;
            Caret.Position = new(caretPlace.X, caretPlace.Y, 0);
        }
        if (Placeholder.IsAlive()) Placeholder.Active = text == "" && !IsFocused;
    }

    /// <summary>Moves a long text to the left, until the text cursor is visible. Without focus, its beginning is visible.</summary>
    void KeepInView(float caretX)
    {
        var rect = Label.Rect;
        float right = rect.Min.X + rect.Size.X;
        float shift = IsFocused ? MathF.Min(0, right - caretX) : 0;
        rect.AnchoredPosition += new Vector2(shift - textShift, 0);
        textShift = shift;
    }
}
