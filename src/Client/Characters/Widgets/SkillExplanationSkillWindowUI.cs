using Quorlane.Client.Sound;
using Quorlane.Client.Ui.Gestures;

namespace Quorlane.Client.Characters.Widgets;

/// <summary>A small window that explains a skill. Any touch closes the window, and also works on the control under the finger.</summary>
public sealed class SkillExplanationSkillWindowUI : Component
{
    /// <summary>The distance between the touch and the window, so that the window does not cover the row that was touched.</summary>
    const float DistanceToTouch = 92;

    bool opensBesideTouch;

    public SceneObject RootLayout { get; set; } = null!;
    /// <summary>Covers the whole screen, so that any touch closes the window. A screen can add its own actions to the click.</summary>
    public TouchAway CloseButton { get; set; } = null!;
    public Label NameCap { get; set; } = null!;
    public Label SpExplanation { get; set; } = null!;
    public Label Explanation { get; set; } = null!;

    /// <summary>Creates the window. It replaces the object <paramref name="uiName"/> in the layout.</summary>
    /// <param name="chaseTocuhPointEnable">Whether the window opens beside the last touch.</param>
    public static SkillExplanationSkillWindowUI? CreateUI(SceneObject parentObj, string uiName, bool chaseTocuhPointEnable)
    {
        var window = MenuTemplate.Replace<SkillExplanationSkillWindowUI>(parentObj, uiName);
        window?.Init(chaseTocuhPointEnable);
        return window;
    }

    public void Init(bool chaseTocuhPointEnable) => opensBesideTouch = chaseTocuhPointEnable;

    public void Open(DetailSkillIconAllUI.DetailSkillParam skill) => Open(skill.SkillExplanation, skill.SkillName, skill.SkillSpOrEfficacy);

    /// <summary>Opens the window with these texts. Texts that are null take no space.</summary>
    public void Open(string? skillExplanation, string? skillName, string? spExplanation)
    {
        SoundSystem.Current?.PlaySe("SE_SYS_DECIDE");
        SetText(Explanation, skillExplanation);
        SetText(NameCap, skillName);
        SetText(SpExplanation, spExplanation);
        // Place the button so that it covers the whole screen, and not only the window.
        CloseButton.Object.Position = Object.FromWorld(default);
        RootLayout.Position = default;
        if (opensBesideTouch) MoveBesideTouch();
        SetVisible(true);
    }

    public void Close() => SetVisible(false);

    /// <summary>Closes the window when its screen is hidden. Otherwise it would still be open when the player comes back to the screen.</summary>
    protected override void OnDisable() => Close();

    void MoveBesideTouch()
    {
        var touch = InputSystem.Instance.LastTouchPosition;
        float touchY = Screen.ToCanvas(new(touch.X, touch.Y)).Y;
        // Positions are relative to the middle of the screen.
        bool isInUpperHalf = touchY > 0;
        float edgeNearTouch = isInUpperHalf ? 1 : 0;
        RootLayout.Rect!.Pivot = new(0.5f, edgeNearTouch);
        float yOnCanvas = isInUpperHalf ? touchY - DistanceToTouch : touchY + DistanceToTouch;
        float yInParent = Object.FromWorld(new(0, yOnCanvas, 0)).Y;
        RootLayout.Position = new(0, yInParent, 0);
    }

    void SetVisible(bool isVisible)
    {
        CloseButton.Object.Active = isVisible;
        RootLayout.Active = isVisible;
    }

    /// <summary>Shows a text in a label. The label is hidden if the text is null.</summary>
    static void SetText(Label label, string? text)
    {
        label.Object.Active = text != null;
        label.Text = text ?? "";
    }
}
