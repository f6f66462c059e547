using Quorlane.Client.Backend;

namespace Quorlane.Client.Ui.Dialogs;

/// <summary>The part of a dialog where the player enters a name. It refuses names that are empty, too long or forbidden.</summary>
public sealed class CommonDialogNameInput : DialogContent<CommonDialogNameInput.Option>
{
    const string StandardLayout = "System/CommonDialogNameInput";
    const int AcceptButton = 0, CancelButton = 1;

    Option option = new();

    public TextInput Field { get; set; } = null!;
    /// <summary>Shows the number of characters in the name, and the highest number that is allowed.</summary>
    public Label Counter { get; set; } = null!;
    public SceneObject OkButton { get; set; } = null!;
    public SceneObject YesButton { get; set; } = null!;
    public SceneObject NoButton { get; set; } = null!;

    /// <summary>
    /// The kinds of this dialog. <c>INPUT_CONFIRM</c> shows a name that the player has entered before, and asks whether it is right.
    /// </summary>
    public enum Mode { NOTICE, CONFIRM, INPUT, CUSTOM, INPUT_CONFIRM }

    public sealed class Option
    {
        public string PrefabName { get; set; } = "";
        public ScreenLocker.Option ScreenLockerOption { get; set; } = ScreenLocker.Option.FULL_MODAL;
        public Mode Mode { get; set; }
        public string ButtonOk { get; set; } = "";

        /// <summary>The caption of the Yes button in the mode <c>INPUT</c>; empty to hide the button. It does the same as the OK button.</summary>
        public string ButtonYes { get; set; } = "";
        public string ButtonCancel { get; set; } = "";
        public IReadOnlyList<string>? ButtonTexts { get; set; }
        public IReadOnlyList<string>? MessageTexts { get; set; }

        /// <summary>The name that the text field shows. When the mode <c>INPUT</c> ends, this is the entered name, or "" if the player has cancelled.</summary>
        public string InputText { get; set; } = "";

        /// <summary>Whether the dialog is turned by 90 degrees.</summary>
        public bool Rotate { get; set; }
    }

    static int MaxLength => SkProbability.PLAYER_NAME_LENGTH_MAX;
    bool HasField => option.Mode is Mode.INPUT or Mode.INPUT_CONFIRM;

    /// <summary>Opens the dialog, even over a lock of the tutorial. Resolves with the pressed button: 0 to accept, 1 to cancel.</summary>
    public static Promise<int> Open(Option opt, string message)
    {
        string layout = opt.PrefabName == "" ? StandardLayout : opt.PrefabName;
        bool hasTextField = opt.Mode is Mode.INPUT or Mode.INPUT_CONFIRM;
        bool canCancel = opt.Mode is not (Mode.NOTICE or Mode.CUSTOM);
        return Open(layout, opt, message, new()
        {
            // Use CUSTOM for a dialog with a text field. CommonDialog then leaves the buttons alone, and Fill arranges them.
            Mode = hasTextField ? CommonDialog.Mode.CUSTOM : (CommonDialog.Mode)opt.Mode,
            ButtonOk = opt.ButtonOk, ButtonCancel = opt.ButtonCancel, ButtonTexts = opt.ButtonTexts, MessageTexts = opt.MessageTexts,
            backKeyCloseType = canCancel ? CancelButton : AcceptButton,
            Rotate = opt.Rotate ? -90 : 0,
            ScreenLockerOption = opt.ScreenLockerOption,
            UnlockForTutorial = true,
        });
    }

    protected override void Fill(Option request)
    {
        option = request;
        Field.Object.Active = HasField;
        if (!HasField) return;
        PrepareField();
        bool isConfirmation = option.Mode == Mode.INPUT_CONFIRM;
        Counter.Object.Active = !isConfirmation;
        if (isConfirmation) ShowYesAndNo();
        else ShowButtonsWithCaption();
    }

    void PrepareField()
    {
        Field.Text = option.InputText;
        Field.Interactable = option.Mode == Mode.INPUT;
        Field.Filter += newText => GameData.Instance.TestString(newText) ? newText : Field.Text;
        Field.Changed.Add(CountLetters);
        Field.Entered.Add(Agree);
        CountLetters();
    }

    void ShowYesAndNo()
    {
        CommonDialog.ShowButton(OkButton, isShown: false, option.ButtonOk);
        CommonDialog.ShowButton(YesButton, isShown: true, option.ButtonOk);
        CommonDialog.ShowButton(NoButton, isShown: true, option.ButtonCancel);
    }

    void ShowButtonsWithCaption()
    {
        CommonDialog.ShowButton(OkButton, option.ButtonOk != "", option.ButtonOk);
        CommonDialog.ShowButton(YesButton, option.ButtonYes != "", option.ButtonYes);
        CommonDialog.ShowButton(NoButton, option.ButtonCancel != "", option.ButtonCancel);
    }

    /// <summary>Moves the keyboard focus to the text field, so that the player can write at once.</summary>
    protected override void OnStart() => Field.Focus();

    /// <summary>Called when the player presses the Enter key. Presses the positive button, unless touches are blocked.</summary>
    void Agree()
    {
        if (Pointers.Enabled) Get<CommonDialog>()!.OnButtonClick(AcceptButton);
    }

    public override bool OnClosing(int buttonId)
    {
        if (option.Mode != Mode.INPUT) return true;
        bool isAccepted = buttonId == AcceptButton;
        string? error = isAccepted ? FindError(Field.Text.Trim()) : null;
        if (error != null)
        {
            CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, error).Done(_ => Field.Focus());
            return false;
        }
        option.InputText = isAccepted ? Field.Text : "";
        return true;
    }

    void CountLetters()
    {
        int letters = Field.Text.Trim().Length;
        Counter.Text = $"{letters}/{MaxLength}";
        Counter.Color = Theme.Color(letters > MaxLength ? "bad" : "muted");
    }

    /// <summary>Returns a message that says why this name is not allowed; null if it is allowed.</summary>
    static string? FindError(string name)
    {
        if (name == "") return Words.Of(MESSAGE_MD_COMMON.PLAYER_NAME_INPUT__DIALOG_NOTHING);
        if (name.Length > MaxLength) return Words.Of(MESSAGE_MD_COMMON.PLAYER_NAME_INPUT_SIZE_OVER_DIALOG, ("num", MaxLength));
        return GameData.Instance.TestString(name) ? null : Words.Of(MESSAGE_MD_BOOTSTRAP.BRENNIK_DIALOG_MSG_INCLUDED_NG_WORDS_BY_KORVO);
    }
}
