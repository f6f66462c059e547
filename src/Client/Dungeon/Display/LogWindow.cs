namespace Quorlane.Client.Dungeon;

/// <summary>Shows what happens in the dungeon, line by line. If no more lines follow, the window closes.</summary>
public sealed class LogWindow : SingletonComponent<LogWindow>, IUpdate
{
    const int MAX_LINES = 3;
    const float MSG_LINE_FEED_PITCH = 42, SlideTime = 0.3f, StepTime = 0.12f, ShowTime = 2, DimAfter = 1.3f;

    readonly Queue<string> waitingLines = [];
    readonly List<SceneObject> visibleLines = [];
    double nextLineTime, closeTime;

    public SceneObject objectLogWindow_ { get; set; } = null!;
    /// <summary>The template for the lines.</summary>
    public SceneObject logTextBase_ { get; set; } = null!;

    public static void Startup()
    {
        if (CheckAlreadyExistInstance()) CreateInstance(false);
    }

    /// <summary>Closes the window if bDisp is false. Otherwise does nothing, because the window opens when the next message arrives.</summary>
    public void RequestDisplay(bool bDisp)
    {
        if (!bDisp) Close();
    }

    public void PrintStringStack(string text, bool bOnlyHistory, int mode)
    {
        foreach (string line in logTextBase_.Get<Label>()!.Break(text)) waitingLines.Enqueue(line);
    }

    public void Update()
    {
        if (waitingLines.Count > 0 && Clock.Now >= nextLineTime) ShowLine(waitingLines.Dequeue());
        else if (visibleLines.Count > 0 && Clock.Now >= closeTime) Close();
    }

    void ShowLine(string text)
    {
        objectLogWindow_.Active = true;
        if (visibleLines.Count == MAX_LINES)
        {
            visibleLines[0].Destroy();
            visibleLines.RemoveAt(0);
            foreach (var (index, older) in visibleLines.Index()) older.MoveYTo(-index * MSG_LINE_FEED_PITCH, StepTime);
        }
        var line = logTextBase_.Copy(logTextBase_.Parent!);
        line.Get<Label>()!.Text = text;
        line.Active = true;
        line.Position = new(Screen.CanvasSize.X, -visibleLines.Count * MSG_LINE_FEED_PITCH, 0);
        visibleLines.Add(line);
        line.MoveXTo(0, SlideTime);
        line.FadeTo(0.75f, SlideTime).After(DimAfter);
        nextLineTime = Clock.Now + StepTime;
        closeTime = Clock.Now + ShowTime;
    }

    void Close()
    {
        foreach (var line in visibleLines) line.Destroy();
        visibleLines.Clear();
        waitingLines.Clear();
        objectLogWindow_.Active = false;
    }
}
