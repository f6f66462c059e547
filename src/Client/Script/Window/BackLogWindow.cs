using Quorlane.Client.Ui.Dialogs;

namespace Quorlane.Client.Script;

/// <summary>Stores the last 150 messages of a run, so that the player can read them again.</summary>
public sealed class BackLogWindow : SingletonComponent<BackLogWindow>
{
    const int LineLimitCount = 150;

    readonly Queue<string> lines = [];

    public void Add(string text)
    {
        lines.Enqueue(text);
        if (lines.Count > LineLimitCount) lines.Dequeue();
    }

    public void Clear() => lines.Clear();

    public void Open() => BackLogPage.Open(lines.Count == 0 ? Words.Of(MESSAGE_MD_DUNGEON.BACKLOG__EMPTY) : string.Join('\n', lines));
}

/// <summary>The page with the earlier messages of a run. It opens at the bottom, where the newest message is.</summary>
public sealed class BackLogPage : Modal, IUpdate
{
    float textHeight;

    public ScrollView Scroll { get; set; } = null!;
    public Label LogText { get; set; } = null!;

    internal static void Open(string log) => Open<BackLogPage>("dungeon/BackLog", page => page.LogText.Text = log);

    public void Update()
    {
        float newHeight = Scroll.Content.Rect!.Size.Y;
        if (newHeight == textHeight) return;
        textHeight = newHeight;
        Scroll.NormalizedPosition = default;
    }
}
