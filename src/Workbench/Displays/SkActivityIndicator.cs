using System.Text;

namespace Quorlane.Workbench;

/// <summary>Displays how long each step of a request to the service takes, and a text with a rotating line.</summary>
public sealed class SkActivityIndicator : Component, IUpdate
{
    const float TurnTime = 0.1f;

    static readonly string[] TEXTS = ["(仮)通信中＼", "(仮)通信中｜", "(仮)通信中／", "(仮)通信中−"];

    readonly StringBuilder infoStr = new();
    DateTime beginTime, touchTime;
    float timeElapsed;
    int idx;

    public Label Text { get; set; } = null!;
    public Label TimeInfoText { get; set; } = null!;
    public Label Info1 { get; set; } = null!;
    public Label Info2 { get; set; } = null!;

    public void SetInfo1(string text) => Info1.Text = text;
    public void SetInfo2(string text) => Info2.Text = text;

    /// <summary>Adds the time since the last step to the displayed list.</summary>
    public void Touch(string label)
    {
        var now = GameData.GetNow();
        TimeInfoText.Text = $"{infoStr.Append($"{label}:[{Milliseconds(now - touchTime)}]\n")}";
        touchTime = now;
    }

    public void WriteToLog() => infoStr.Append($"TOTAL:[{Milliseconds(GameData.GetNow() - beginTime)}]");

    public void Update()
    {
        if (timeElapsed >= TurnTime)
        {
            idx = (idx + 1) % TEXTS.Length;
            timeElapsed = 0;
        }
        Text.Text = TEXTS[idx];
        timeElapsed += Clock.Delta;
    }

    protected override void OnCreate() => beginTime = touchTime = GameData.GetNow();

    static double Milliseconds(TimeSpan time) => Math.Round(time.TotalMilliseconds);
}
