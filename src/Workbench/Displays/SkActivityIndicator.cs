using System.Text;

namespace Quorlane.Workbench;

/// <summary>Displays how long each step of a request to the service takes, and an animated text while the request is running.</summary>
public sealed class SkActivityIndicator : Component, IUpdate
{
    const float SecondsPerText = 0.1f;

    static readonly string[] TEXTS = ["(仮)通信中＼", "(仮)通信中｜", "(仮)通信中／", "(仮)通信中−"];

    readonly StringBuilder infoStr = new();
    DateTime beginTime, lastStepTime;
    float textSeconds;
    int textIndex;

    public Label Text { get; set; } = null!;
    public Label TimeInfoText { get; set; } = null!;
    public Label Info1 { get; set; } = null!;
    public Label Info2 { get; set; } = null!;

    public void SetInfo1(string text) => Info1.Text = text;
    public void SetInfo2(string text) => Info2.Text = text;

    /// <summary>Called when a step of the request is finished. Adds the name of the step and its duration to the displayed list.</summary>
    public void Touch(string label)
    {
        var now = GameData.GetNow();
        TimeInfoText.Text = $"{infoStr.Append($"{label}:[{Milliseconds(now - lastStepTime)}]\n")}";
        lastStepTime = now;
    }

    public void WriteToLog() => infoStr.Append($"TOTAL:[{Milliseconds(GameData.GetNow() - beginTime)}]");

    public void Update()
    {
        if (textSeconds >= SecondsPerText)
        {
            textIndex = (textIndex + 1) % TEXTS.Length;
            textSeconds = 0;
        }
        Text.Text = TEXTS[textIndex];
        textSeconds += Clock.Delta;
    }

    protected override void OnCreate()
    {
        beginTime = GameData.GetNow();
        lastStepTime = beginTime;
    }

    static double Milliseconds(TimeSpan time) => Math.Round(time.TotalMilliseconds);
}
