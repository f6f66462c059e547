using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;

namespace Quorlane.Client.Boot;

/// <summary>A dialog with a message and buttons. It can also contain a text field, or a list to choose from.</summary>
public sealed class BootstrapCommonDialog : BootstrapDialog
{
    Option m_Option = new();

    protected override int BackAnswer => m_Option.BackAnswer;

    public SceneObject m_objectYesButton { get; set; } = null!;
    public SceneObject m_objectOkButton { get; set; } = null!;
    public SceneObject m_objectNoButton { get; set; } = null!;

    /// <summary>The "yes" button for risky questions. It stands where "no" usually stands, so that the player does not press it by habit.</summary>
    public SceneObject m_objectYesButton_r { get; set; } = null!;
    public SceneObject m_objectNoButton_r { get; set; } = null!;
    public Label m_textMainText { get; set; } = null!;
    public Label m_textTitleText { get; set; } = null!;
    public SceneObject m_objectTitle { get; set; } = null!;
    public TextInput m_inputField { get; set; } = null!;

    /// <summary>Contains the rows of the list.</summary>
    public SceneObject m_objectScroll { get; set; } = null!;
    /// <summary>The hidden row that is copied for each entry of the list.</summary>
    public SceneObject m_objectScrollBar { get; set; } = null!;

    public enum Mode { NOTICE, CONFIRM, INPUT, CONFIRM_REVERSE, SCROLL }

    /// <summary>Settings for a dialog. Each preset returns a new object, which the caller may change.</summary>
    public sealed class Option
    {
        public Mode Mode { get; set; }
        public string ButtonOk { get; set; } = "";
        public string ButtonCancel { get; set; } = "";
        public int BackAnswer { get; set; } = 1;

        /// <summary>Before the dialog: the initial text of the text field. Afterwards: what the player entered or chose; empty after "no".</summary>
        public string InputText { get; set; } = "";
        public int InputTextLimit { get; set; } = 20;

        /// <summary>The entries of the list, each with an explanation.</summary>
        public IReadOnlyList<(string Value, string About)> StringList { get; set; } = [];

        /// <summary>Converts the settings of a <see cref="CommonDialog"/> into settings for this dialog.</summary>
        public static Option Like(CommonDialog.Option option) =>
            new() { Mode = option.Mode == CommonDialog.Mode.CONFIRM ? Mode.CONFIRM : Mode.NOTICE, ButtonOk = option.ButtonOk, ButtonCancel = option.ButtonCancel };

        public static Option NOTICE_YES => new() { ButtonOk = Words.Of(BUTTON_YES) };
        public static Option NOTICE_CLOSE => new() { ButtonOk = Words.Of(BUTTON_CLOSE) };
        public static Option CONFIRM_YES_NO => new() { Mode = Mode.CONFIRM, ButtonOk = Words.Of(BUTTON_YES), ButtonCancel = Words.Of(BUTTON_NO) };
        public static Option REVERSE_CONFIRM_NO_YES => new() { Mode = Mode.CONFIRM_REVERSE, ButtonOk = Words.Of(BUTTON_YES), ButtonCancel = Words.Of(BUTTON_NO) };
    }

    /// <param name="message">The text. If it has several lines, the first line is the title.</param>
    public static Promise<int> Open(Option opt, string message) => Open<BootstrapCommonDialog>("CommonDialog", dialog => dialog.DoOpen(opt, message));

    /// <summary>Puts the cursor into the text field, so that the player can write immediately.</summary>
    protected override void OnStart()
    {
        if (m_Option.Mode == Mode.INPUT) m_inputField.Focus();
    }

    protected override void OnClosing(int buttonId)
    {
        if (m_Option.Mode == Mode.SCROLL && buttonId != 0) m_Option.InputText = "";
        if (m_Option.Mode == Mode.INPUT) m_Option.InputText = buttonId == 0 ? m_inputField.Text : "";
    }

    void DoOpen(Option opt, string message)
    {
        m_Option = opt;
        bool hasYesAndNo = opt.Mode is Mode.CONFIRM or Mode.INPUT;
        ShowButton(m_objectOkButton, opt.Mode == Mode.NOTICE, opt.ButtonOk);
        ShowButton(m_objectYesButton, hasYesAndNo, opt.ButtonOk);
        ShowButton(m_objectNoButton, hasYesAndNo, opt.ButtonCancel);
        ShowButton(m_objectYesButton_r, opt.Mode == Mode.CONFIRM_REVERSE, opt.ButtonOk);
        ShowButton(m_objectNoButton_r, opt.Mode == Mode.CONFIRM_REVERSE, opt.ButtonCancel);
        m_inputField.Object.Active = opt.Mode == Mode.INPUT;
        m_objectScroll.Active = opt.Mode == Mode.SCROLL;
        foreach (var (value, about) in opt.StringList) AddChoice(value, about);
        m_objectScrollBar.Active = false;
        m_inputField.Text = opt.InputText;
        m_inputField.CharacterLimit = opt.InputTextLimit;
        ShowMessage(message, m_textTitleText, m_textMainText);
        m_objectTitle.Active = m_textTitleText.Text != "";
    }

    void AddChoice(string value, string about)
    {
        // Despite its name, m_objectScrollBar is the template for the rows of the list.
        var rowTemplate = m_objectScrollBar;
        var row = rowTemplate.Copy(rowTemplate.Parent);
        row.Name = value;
        SetCaption(row, $"{value}:{about}");
        row.Get<Button>()!.Click.Add(() =>
        {
            m_Option.InputText = value;
            OnButtonClick(buttonId: 0);
        });
    }

    static void ShowButton(SceneObject button, bool isShown, string caption)
    {
        button.Active = isShown;
        SetCaption(button, caption);
    }
}
