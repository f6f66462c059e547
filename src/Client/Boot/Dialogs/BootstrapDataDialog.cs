using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Boot;

/// <summary>Tells the player why the data cannot be opened, and asks how to continue.</summary>
public sealed class BootstrapDataDialog : BootstrapDialog
{
    public const int Quit = 0, LookAgain = 1, BeginAnew = 2;

    public Label m_textTitleText { get; set; } = null!;
    public Label m_textMainText { get; set; } = null!;
    public SceneObject[] Buttons { get; set; } = [];

    /// <summary>The back key must not delete or skip anything, so it tries to open the data again.</summary>
    protected override int BackAnswer => LookAgain;

    public static Promise<int> Open(MESSAGE_MD_COMMON problem) => Open<BootstrapDataDialog>("DataDialog", dialog =>
    {
        ShowMessage(Words.Of(problem), dialog.m_textTitleText, dialog.m_textMainText);
        SetCaption(dialog.Buttons[Quit], Words.Of(SAVE_UNREADABLE_QUIT));
        SetCaption(dialog.Buttons[LookAgain], Words.Of(SAVE_UNREADABLE_AGAIN));
        SetCaption(dialog.Buttons[BeginAnew], Words.Of(problem == SAVE_READ_ONLY ? SAVE_READ_ONLY_PLAY : SAVE_UNREADABLE_NEW));
    });
}
