using Quorlane.Client.Sound;
using Quorlane.Client.Ui.Gestures;

namespace Quorlane.Client.Characters.Widgets;

/// <summary>A small window that explains a skill beside the icons of skills. A touch anywhere closes it, and does what it is for.</summary>
public sealed class SkillExplanationSkillWindowUI : Component
{
    /// <summary>From a touch to the window, so that the row that was touched is still seen.</summary>
    const float Aside = 92;

    bool chaseTocuhPointEnable_;

    public SceneObject RootLayout { get; set; } = null!;
    /// <summary>Covers the whole screen. Screens add what else they put back.</summary>
    public TouchAway CloseButton { get; set; } = null!;
    public Label NameCap { get; set; } = null!;
    public Label SpExplanation { get; set; } = null!;
    public Label Explanation { get; set; } = null!;

    /// <param name="chaseTocuhPointEnable">The window opens beside the last touch: below it, or above it where there is more room.</param>
    public static SkillExplanationSkillWindowUI? CreateUI(SceneObject parentObj, string uiName, bool chaseTocuhPointEnable)
    {
        var window = MenuTemplate.Replace<SkillExplanationSkillWindowUI>(parentObj, uiName);
        window?.Init(chaseTocuhPointEnable);
        return window;
    }

    public void Init(bool chaseTocuhPointEnable) => chaseTocuhPointEnable_ = chaseTocuhPointEnable;

    public void Open(DetailSkillIconAllUI.DetailSkillParam skill) => Open(skill.SkillExplanation, skill.SkillName, skill.SkillSpOrEfficacy);

    /// <summary>A text that is not given leaves no room.</summary>
    public void Open(string? skillExplanation, string? skillName, string? spExplanation)
    {
        SoundSystem.Current?.PlaySe("SE_SYS_DECIDE");
        Write(Explanation, skillExplanation);
        Write(NameCap, skillName);
        Write(SpExplanation, spExplanation);
        // The ground that takes touches covers the whole screen, wherever the window stands.
        CloseButton.Object.Position = Object.FromWorld(default);
        RootLayout.Position = default;
        if (chaseTocuhPointEnable_) StandAside();
        RootLayout.Active = CloseButton.Object.Active = true;
    }

    public void Close() => RootLayout.Active = CloseButton.Object.Active = false;

    /// <summary>Whoever leaves with the back key finds nothing explained when the screen is used again.</summary>
    protected override void OnDisable() => Close();

    void StandAside()
    {
        var touch = InputSystem.Instance.LastTouchPosition;
        float height = Screen.ToCanvas(new(touch.X, touch.Y)).Y;
        bool isBelow = height > 0;
        RootLayout.Rect!.Pivot = new(0.5f, isBelow ? 1 : 0);
        RootLayout.Position = new(0, Object.FromWorld(new(0, height + (isBelow ? -Aside : Aside), 0)).Y, 0);
    }

    static void Write(Label label, string? words)
    {
        label.Object.Active = words != null;
        label.Text = words ?? "";
    }
}
