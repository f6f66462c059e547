using Quorlane.Client.Ui.Lists;

namespace Quorlane.Client.Boot;

/// <summary>A dialog that shows several warnings, each in its own row.</summary>
public sealed class BootstrapCautionDialog : BootstrapDialog
{
    public SceneObject m_objectYesButton { get; set; } = null!;
    public SceneObject m_objectOkButton { get; set; } = null!;
    public SceneObject m_objectNoButton { get; set; } = null!;
    public Label m_textTitleText { get; set; } = null!;

    /// <summary>Creates the rows. Each row has a child "Text".</summary>
    public PoolBehaviour CautionBodyTextPool { get; set; } = null!;
    public SceneObject Body { get; set; } = null!;

    public enum Mode { NOTICE, CONFIRM }

    public sealed class Option
    {
        public Mode Mode { get; set; }

        /// <summary>The text of the OK button; empty for the text in the layout.</summary>
        public string ButtonOk { get; set; } = "";

        public static Option NOTICE => new();
        public static Option CONFIRM => new() { Mode = Mode.CONFIRM };
    }

    /// <param name="message">The title in the first line, and then one warning per line.</param>
    public static Promise<int> Open(Option opt, string message) => Open<BootstrapCautionDialog>("CautionDialog", dialog => dialog.DoOpen(opt, message));

    /// <summary>The id of the button that the back key presses: "no" in a question, or the only button of a notice.</summary>
    protected override int BackAnswer => m_objectOkButton.Active ? 0 : 1;

    void DoOpen(Option opt, string message)
    {
        m_objectOkButton.Active = opt.Mode == Mode.NOTICE;
        m_objectYesButton.Active = opt.Mode == Mode.CONFIRM;
        m_objectNoButton.Active = opt.Mode == Mode.CONFIRM;
        SetCaption(m_objectOkButton, opt.ButtonOk);
        string[] lines = message.ReplaceLineEndings("\n").TrimEnd('\n').Split('\n');
        m_textTitleText.Text = lines[0];
        foreach (string line in lines.Skip(1)) CautionBodyTextPool.Create(Body, active: true).Part<Label>("Text").Text = line;
    }
}
