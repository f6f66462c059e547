namespace Quorlane.Client.Boot;

/// <summary>The dialog that lists the player's achievements at the title.</summary>
public sealed class BootstrapAchievementDialog : BootstrapDialog
{
    public Label m_textTitleText { get; set; } = null!;
    public Label m_textMainText { get; set; } = null!;

    public static Promise<int> Open(string message) =>
        Open<BootstrapAchievementDialog>("Achievements", dialog => ShowMessage(message, dialog.m_textTitleText, dialog.m_textMainText));
}
