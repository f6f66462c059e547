namespace Quorlane.Client.Characters.Widgets;

/// <summary>A gauge that shows how much of the experience for the next level a character has gained.</summary>
public sealed class BaseExpUI : Component
{
    public Image gradationImg_ { get; set; } = null!;
    /// <summary>The gauge for the experience after a planned change. While it is visible, the other gauge is hidden.</summary>
    public Image gradationNextImg_ { get; set; } = null!;
    public Label nextLevelPercent_ { get; set; } = null!;
    public Label expNum_ { get; set; } = null!;
    public SceneObject normalCaption_ { get; set; } = null!;
    public SceneObject maxCaption_ { get; set; } = null!;

    public static BaseExpUI? CreateUI(SceneObject parentObj, string uiName) => MenuTemplate.Replace<BaseExpUI>(parentObj, uiName);

    /// <param name="baseExp">The experience at which the present level began.</param>
    /// <param name="nextExp">The experience at which the next level begins; 0 if there is none.</param>
    public void SetExp(int nowExp, int baseExp, int nextExp, bool isMaxLevel)
    {
        expNum_.Text = $"{nowExp}";
        var (fill, percent) = nowExp < 1 ? (0, 0) : ProgressOf(nowExp, baseExp, nextExp);
        // Show at least 1% if the character has gained any experience on this level.
        if (fill > 0) percent = Math.Max(1, percent);
        Show(gradationImg_, isMaxLevel ? 1 : fill, percent, isMaxLevel);
    }

    public void SetExpNext(int nowExp, int baseExp, int nextExp, bool isMaxLevel)
    {
        var (fill, percent) = ProgressOf(nowExp, baseExp, nextExp);
        Show(gradationNextImg_, fill, percent, isMaxLevel);
    }

    public void CloseExUiImage() => gradationImg_.Object.Active = false;

    static (float Fill, int Percent) ProgressOf(int nowExp, int baseExp, int nextExp)
    {
        if (nextExp <= baseExp) return (1, 100);
        int gained = Math.Clamp(nowExp, baseExp, nextExp) - baseExp;
        int needed = nextExp - baseExp;
        return ((float)gained / needed, (int)(gained * 100L / needed));
    }

    void Show(Image gauge, float fill, int percent, bool isMaxLevel)
    {
        var presentGauge = gradationImg_;
        var gaugeAfterChange = gradationNextImg_;
        presentGauge.Object.Active = gauge == presentGauge;
        gaugeAfterChange.Object.Active = gauge == gaugeAfterChange;
        gauge.Fill = fill;
        nextLevelPercent_.Text = $"{percent}%";
        normalCaption_.Active = !isMaxLevel;
        nextLevelPercent_.Object.Active = !isMaxLevel;
        maxCaption_.Active = isMaxLevel;
    }
}
