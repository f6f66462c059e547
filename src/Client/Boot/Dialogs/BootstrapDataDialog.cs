using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Boot;

/// <summary>Tells what is the matter with the player's data, and asks what to do. Where nothing can be written, one can still play for a while.</summary>
public sealed class BootstrapDataDialog : BootstrapDialog
{
    public const int Quit = 0, LookAgain = 1, BeginAnew = 2;

    public Label m_textTitleText { get; set; } = null!;
    public Label m_textMainText { get; set; } = null!;
    public SceneObject[] Buttons { get; set; } = [];

    /// <summary>Whoever presses the back key has not decided anything.</summary>
    protected override int BackAnswer => LookAgain;

    public static Promise<int> Open(MESSAGE_MD_COMMON problem) => Open<BootstrapDataDialog>("DataDialog", dialog =>
    {
        Write(Words.Of(problem), dialog.m_textTitleText, dialog.m_textMainText);
        SetCaption(dialog.Buttons[Quit], Words.Of(SAVE_UNREADABLE_QUIT));
        SetCaption(dialog.Buttons[LookAgain], Words.Of(SAVE_UNREADABLE_AGAIN));
        SetCaption(dialog.Buttons[BeginAnew], Words.Of(problem == SAVE_READ_ONLY ? SAVE_READ_ONLY_PLAY : SAVE_UNREADABLE_NEW));
    });
}
