using System.Numerics;

namespace Quorlane.Engine;

/// <summary>A field that the player writes into. What an input method composes arrives like typed text.</summary>
public class TextInput : Control, IPointerClick, IUpdate
{
    static TextInput? focused;
    string text = "";
    int caret;
    double blinkStart;
    float textShift;

    public Label Label { get; set; } = null!;

    /// <summary>Shown while the field is empty.</summary>
    public SceneObject? Placeholder { get; set; }
    public SceneObject? Caret { get; set; }

    /// <summary>The field's picture while it is written into.</summary>
    public Sprite? FocusedSprite { get; set; }

    /// <summary>Most UTF-16 units; 0 for no limit.</summary>
    public int CharacterLimit { get; set; }
    public bool MultiLine { get; set; }
    public UiEvent Changed { get; set; } = new();
    public UiEvent EndEdit { get; set; } = new();

    /// <summary>The player has ended a line of text with Enter.</summary>
    public UiEvent Entered { get; set; } = new();

    /// <summary>May change or refuse what is about to be taken over.</summary>
    public event Func<string, string>? Filter;

    /// <summary>The field that typed text goes to.</summary>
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

    public void Focus()
    {
        if (IsFocused || !IsUsable) return;
        focused?.Leave();
        focused = this;
        caret = text.Length;
        blinkStart = Clock.RealNow;
        Show();
        ShowState();
    }

    public void Leave()
    {
        if (!IsFocused) return;
        focused = null;
        Show();
        ShowState();
        EndEdit.Invoke(text);
    }

    /// <summary>Where the next letter goes, on the canvas.</summary>
    internal ScreenArea WritingArea
    {
        get
        {
            var at = Vector3.Transform(new(Label.CaretAt(caret), 0), Label.Object.ToWorld);
            return new(new(at.X, at.Y), new(2, Label.Size * Label.Object.WorldScale.Y));
        }
    }

    public void OnPointerClick(PointerEvent e) => Focus();

    public void Update()
    {
        if (!IsFocused) return;
        if (Input.Touches.Any(t => t.Phase == TouchPhase.Began && Pointers.HandlerAt<TextInput>(Canvas.Hit(Screen.ToCanvas(t.Position))) != Object))
        {
            Leave();
            return;
        }
        while (IsFocused && Input.Now.Strokes.TryDequeue(out var stroke))
        {
            if (stroke.Key == EditKey.None) Insert(stroke.Text);
            else Edit(stroke.Key);
        }
        if (Caret.IsAlive()) Caret.Active = IsFocused && (Clock.RealNow - blinkStart) % 1 < 0.6;
    }

    protected override void OnCreate() => Show();

    protected override void OnDisable()
    {
        base.OnDisable();
        if (IsFocused) focused = null;
    }

    /// <summary>Half of an emoji is no text.</summary>
    static string Shorten(string text, int most) => text.Length <= most ? text : text[..(most > 0 && char.IsHighSurrogate(text[most - 1]) ? most - 1 : most)];

    /// <summary>A full field takes nothing more, rather than lose its end.</summary>
    void Insert(string more)
    {
        if (CharacterLimit > 0) more = Shorten(more, Math.Max(0, CharacterLimit - text.Length));
        string wanted = text.Insert(caret, more), taken = Filter?.Invoke(wanted) ?? wanted;
        int after = caret == text.Length ? int.MaxValue : caret + taken.Length - text.Length;
        // Whoever hears of the change may break the lines anew.
        Text = taken;
        caret = Math.Clamp(after, 0, text.Length);
        Show();
    }

    void Edit(EditKey key)
    {
        switch (key)
        {
            case EditKey.Erase when caret > 0: Cut(Step(-1), caret); break;
            case EditKey.Delete when caret < text.Length: Cut(caret, Step(1)); break;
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

    void Cut(int from, int to)
    {
        caret = from;
        Text = text.Remove(from, to - from);
    }

    /// <summary>The next place left or right of the caret; pairs of units stay together.</summary>
    int Step(int way)
    {
        int at = Math.Clamp(caret + way, 0, text.Length);
        return at > 0 && at < text.Length && char.IsLowSurrogate(text[at]) ? at + way : at;
    }

    void Show()
    {
        Label.Rich = false;
        Label.Text = text;
        var at = Label.CaretAt(caret);
        if (!MultiLine) KeepInView(at.X);
        if (Caret.IsAlive())
        {
            Caret.Active = IsFocused;
            Caret.Position = new(at.X, at.Y, 0);
        }
        if (Placeholder.IsAlive()) Placeholder.Active = text == "" && !IsFocused;
    }

    /// <summary>A text that is longer than the field moves left until the caret shows. While nobody writes, it shows its beginning.</summary>
    void KeepInView(float caretX)
    {
        var rect = Label.Rect;
        float right = rect.Min.X + rect.Size.X, shift = IsFocused ? MathF.Min(0, right - caretX) : 0;
        rect.Anchored += new Vector2(shift - textShift, 0);
        textShift = shift;
    }
}
