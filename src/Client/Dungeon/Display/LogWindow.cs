namespace Quorlane.Client.Dungeon;

/// <summary>Shows what happens in the dungeon, line by line. A new line slides in below the others. If no more lines follow, the window closes.</summary>
public sealed class LogWindow : SingletonComponent<LogWindow>, IUpdate
{
    const int MAX_LINES = 3;
    const float MSG_LINE_FEED_PITCH = 42, SlideTime = 0.3f, StepTime = 0.12f, ShowTime = 2, DimAfter = 1.3f;

    readonly Queue<string> queMessage = [];
    readonly List<SceneObject> listTexts_ = [];
    double nextStep, closes;

    public SceneObject objectLogWindow_ { get; set; } = null!;
    /// <summary>The template for the lines.</summary>
    public SceneObject logTextBase_ { get; set; } = null!;

    public static void Startup()
    {
        if (CheckAlreadyExistInstance()) CreateInstance(false);
    }

    /// <summary>Closes the window if it must not be displayed. Otherwise does nothing, because the next line opens the window.</summary>
    public void RequestDisplay(bool bDisp)
    {
        if (!bDisp) Close();
    }

    public void PrintStringStack(string text, bool bOnlyHistory, int mode)
    {
        foreach (string line in logTextBase_.Get<Label>()!.Break(text)) queMessage.Enqueue(line);
    }

    public void Update()
    {
        if (queMessage.Count > 0 && Clock.Now >= nextStep) Add(queMessage.Dequeue());
        else if (listTexts_.Count > 0 && Clock.Now >= closes) Close();
    }

    void Add(string text)
    {
        objectLogWindow_.Active = true;
        if (listTexts_.Count == MAX_LINES)
        {
            listTexts_[0].Destroy();
            listTexts_.RemoveAt(0);
            foreach (var (at, shown) in listTexts_.Index()) shown.MoveYTo(-at * MSG_LINE_FEED_PITCH, StepTime);
        }
        var line = logTextBase_.Copy(logTextBase_.Parent!);
        line.Get<Label>()!.Text = text;
        line.Active = true;
        line.Position = new(Screen.CanvasSize.X, -listTexts_.Count * MSG_LINE_FEED_PITCH, 0);
        listTexts_.Add(line);
        line.MoveXTo(0, SlideTime);
        line.FadeTo(0.75f, SlideTime).After(DimAfter);
        nextStep = Clock.Now + StepTime;
        closes = Clock.Now + ShowTime;
    }

    void Close()
    {
        foreach (var line in listTexts_) line.Destroy();
        listTexts_.Clear();
        queMessage.Clear();
        objectLogWindow_.Active = false;
    }
}
