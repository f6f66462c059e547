using Quorlane.Client.Ui.Dialogs;

namespace Quorlane.Client.Script;

/// <summary>The last lines of what has happened in a run, for whoever wants to read them again.</summary>
public sealed class BackLogWindow : SingletonComponent<BackLogWindow>
{
    const int LineLimitCount = 150;

    readonly Queue<string> lineBuffer_ = [];

    public void Add(string text)
    {
        lineBuffer_.Enqueue(text);
        if (lineBuffer_.Count > LineLimitCount) lineBuffer_.Dequeue();
    }

    public void Clear() => lineBuffer_.Clear();

    public void Open() => BackLogPage.Open(lineBuffer_.Count == 0 ? Words.Of(MESSAGE_MD_DUNGEON.BACKLOG__EMPTY) : string.Join('\n', lineBuffer_));
}

/// <summary>Shows what has happened. The newest stands at the bottom, where reading begins.</summary>
public sealed class BackLogPage : Modal, IUpdate
{
    float now_height;

    public ScrollView Scroll { get; set; } = null!;
    public Label LogText { get; set; } = null!;

    internal static void Open(string told) => Open<BackLogPage>("dungeon/BackLog", page => page.LogText.Text = told);

    public void Update()
    {
        if (Scroll.Content.Rect!.Size.Y is var height && height == now_height) return;
        now_height = height;
        Scroll.NormalizedPosition = default;
    }
}
