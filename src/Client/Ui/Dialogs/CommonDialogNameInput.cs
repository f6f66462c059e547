using Quorlane.Client.Backend;

namespace Quorlane.Client.Ui.Dialogs;

/// <summary>What a common dialog needs beside itself to ask for a name: it refuses letters that no name can have, and names that are empty or too long.</summary>
public sealed class CommonDialogNameInput : DialogContent<CommonDialogNameInput.Option>
{
    const string StandardLayout = "System/CommonDialogNameInput";

    Option option = new();

    public TextInput Field { get; set; } = null!;
    /// <summary>How many letters there are, and can be.</summary>
    public Label Counter { get; set; } = null!;
    public SceneObject OkButton { get; set; } = null!;
    public SceneObject YesButton { get; set; } = null!;
    public SceneObject NoButton { get; set; } = null!;

    /// <summary>The last one shows the name once more, to be confirmed.</summary>
    public enum Mode { NOTICE, CONFIRM, INPUT, CUSTOM, INPUT_CONFIRM }

    public sealed class Option
    {
        public string PrefabName { get; set; } = "";
        public ScreenLocker.Option ScreenLockerOption { get; set; } = ScreenLocker.Option.FULL_MODAL;
        public Mode Mode { get; set; }
        public string ButtonOk { get; set; } = "";

        /// <summary>While a name is asked for, buttons without a caption do not show.</summary>
        public string ButtonYes { get; set; } = "";
        public string ButtonCancel { get; set; } = "";
        public IReadOnlyList<string>? ButtonTexts { get; set; }
        public IReadOnlyList<string>? MessageTexts { get; set; }

        /// <summary>The name to begin with, and then the one that the player has chosen.</summary>
        public string InputText { get; set; } = "";

        /// <summary>The dialog stands on its side.</summary>
        public bool Rotate { get; set; }
    }

    static int Longest => SkProbability.PLAYER_NAME_LENGTH_MAX;
    bool HasField => option.Mode is Mode.INPUT or Mode.INPUT_CONFIRM;

    /// <summary>Resolves with 0 when the player has agreed, else with 1. One lock of the tutorial is given back meanwhile.</summary>
    public static Promise<int> Open(Option opt, string message) => Open(opt.PrefabName == "" ? StandardLayout : opt.PrefabName, opt, message, new()
    {
        ScreenLockerOption = opt.ScreenLockerOption,
        // The field and its buttons are arranged here.
        Mode = opt.Mode is Mode.INPUT or Mode.INPUT_CONFIRM ? CommonDialog.Mode.CUSTOM : (CommonDialog.Mode)opt.Mode,
        ButtonOk = opt.ButtonOk, ButtonCancel = opt.ButtonCancel, ButtonTexts = opt.ButtonTexts, MessageTexts = opt.MessageTexts,
        backKeyCloseType = opt.Mode is Mode.NOTICE or Mode.CUSTOM ? 0 : 1, Rotate = opt.Rotate ? -90 : 0, UnlockForTutorial = true,
    });

    protected override void Fill(Option request)
    {
        option = request;
        Field.Object.Active = HasField;
        if (!HasField) return;
        Field.Text = option.InputText;
        Field.Interactable = option.Mode == Mode.INPUT;
        Field.Filter += wanted => GameData.Instance.TestString(wanted) ? wanted : Field.Text;
        Field.Changed.Add(CountLetters);
        Field.Entered.Add(Agree);
        CountLetters();
        bool confirms = option.Mode == Mode.INPUT_CONFIRM;
        Counter.Object.Active = !confirms;
        CommonDialog.ShowButton(OkButton, !confirms && option.ButtonOk != "", option.ButtonOk);
        CommonDialog.ShowButton(YesButton, confirms || option.ButtonYes != "", confirms ? option.ButtonOk : option.ButtonYes);
        CommonDialog.ShowButton(NoButton, confirms || option.ButtonCancel != "", option.ButtonCancel);
    }

    /// <summary>One can write at once.</summary>
    protected override void OnStart() => Field.Focus();

    /// <summary>Enter does what the button does, and no more.</summary>
    void Agree()
    {
        if (Pointers.Enabled) Get<CommonDialog>()!.OnButtonClick(0);
    }

    public override bool OnClosing(int buttonId)
    {
        if (option.Mode != Mode.INPUT) return true;
        if (buttonId == 0 && Objection(Field.Text.Trim()) is { } objection)
        {
            CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, objection).Done(_ => Field.Focus());
            return false;
        }
        option.InputText = buttonId == 0 ? Field.Text : "";
        return true;
    }

    void CountLetters()
    {
        int letters = Field.Text.Trim().Length;
        Counter.Text = $"{letters}/{Longest}";
        Counter.Color = Theme.Color(letters > Longest ? "bad" : "muted");
    }

    static string? Objection(string name)
    {
        if (name == "") return Words.Of(MESSAGE_MD_COMMON.PLAYER_NAME_INPUT__DIALOG_NOTHING);
        if (name.Length > Longest) return Words.Of(MESSAGE_MD_COMMON.PLAYER_NAME_INPUT_SIZE_OVER_DIALOG, ("num", Longest));
        return GameData.Instance.TestString(name) ? null : Words.Of(MESSAGE_MD_BOOTSTRAP.BRENNIK_DIALOG_MSG_INCLUDED_NG_WORDS_BY_KORVO);
    }
}
