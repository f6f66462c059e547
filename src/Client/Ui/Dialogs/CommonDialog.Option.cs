using System.Numerics;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;

namespace Quorlane.Client.Ui.Dialogs;

public sealed partial class CommonDialog
{
    public enum Mode
    {
        /// <summary>A message with one button.</summary>
        NOTICE,

        /// <summary>A question with two buttons.</summary>
        CONFIRM,

        /// <summary>A text field with two buttons.</summary>
        INPUT,

        /// <summary>Any number of buttons and texts, if the layout has room for them.</summary>
        CUSTOM,
    }

    /// <summary>A component that fills the content that a dialog shows besides its message and its buttons, such as a list of items.</summary>
    public interface ICustomCommonDialog
    {
        /// <summary>Called before the dialog is visible. <see cref="Option.CustomParam"/> contains the data that this component shows.</summary>
        void OnOpen(Option opt);

        /// <summary>Returns whether this button may close the dialog.</summary>
        bool OnClosing(int buttonId) => true;
    }

    /// <summary>The settings of a dialog. Each preset, such as <see cref="NOTICE_YES"/>, returns a new object that the caller may change.</summary>
    public sealed class Option
    {
        /// <summary>The path of the layout; empty for the standard dialog.</summary>
        public string PrefabName { get; set; } = "";
        public ScreenLocker.Option ScreenLockerOption { get; set; } = ScreenLocker.Option.FULL_MODAL;
        public Mode Mode { get; set; }

        /// <summary>The caption of the positive button; empty to keep the caption of the layout.</summary>
        public string ButtonOk { get; set; } = "";
        /// <summary>The caption of the negative button; empty to keep the caption of the layout.</summary>
        public string ButtonCancel { get; set; } = "";
        public IReadOnlyList<string>? ButtonTexts { get; set; }
        public IReadOnlyList<string>? MessageTexts { get; set; }

        /// <summary>The text that the player has entered; empty if the player cancelled the dialog.</summary>
        public string InputText { get; set; } = "";
        public object? CustomParam { get; set; }

        /// <summary>The rotation of the dialog in degrees.</summary>
        public float Rotate { get; set; }
        public Vector2 Location { get; set; }

        /// <summary>Whether the player can use the dialog although its caller has locked the screen.</summary>
        public bool Unlock { get; set; }
        /// <summary>Whether the player can use the dialog although the tutorial has locked the screen.</summary>
        public bool UnlockForTutorial { get; set; }
        /// <summary>Whether to release all screen locks while the dialog is open.</summary>
        public bool UnlockForErrorDialog { get; set; }

        /// <summary>The id of the button that the back key presses; -1 for the usual one, which is the negative button of a question.</summary>
        public int backKeyCloseType { get; set; } = -1;

        /// <summary>Called when the player presses the back key; null if the back key presses a button.</summary>
        public Action? BackKeyCallback { get; set; }

        /// <summary>Whether the dialog opens without a tap. It ignores touches at first, as they may be meant for the screen behind it.</summary>
        public bool ComesUnasked { get; set; }

        public static Option NOTICE_YES => new() { ButtonOk = Words.Of(BUTTON_YES) };
        public static Option NOTICE_CLOSE => new() { ButtonOk = Words.Of(BUTTON_CLOSE) };
        public static Option NEWS => NOTICE_CLOSE.Unasked();
        public static Option SYSTEM_NOTICE_CLOSE => new() { ButtonOk = Words.Of(BUTTON_CLOSE), ScreenLockerOption = ScreenLocker.Option.SYSTEM_MODAL };
        public static Option CONFIRM_YES_NO => new() { Mode = Mode.CONFIRM, ButtonOk = Words.Of(BUTTON_YES), ButtonCancel = Words.Of(BUTTON_NO) };
        public static Option CONFIRM_OK_CANCEL => CONFIRM_YES_NO;
        /// <summary>A question before something that the player cannot undo.</summary>
        public static Option CONFIRM_FOR_GOOD => new()
        {
            PrefabName = LayoutForGood, Mode = Mode.CONFIRM, ButtonOk = Words.Of(BUTTON_YES), ButtonCancel = Words.Of(BUTTON_NO),
        };
        public static Option INPUT_FIELD => new() { Mode = Mode.INPUT, ButtonOk = "OK", ButtonCancel = "Cancel" };
        public static Option CAUTION => new() { PrefabName = CautionLayout, ScreenLockerOption = ScreenLocker.Option.NONE };

        public Option WithUnlock()
        {
            Unlock = true;
            return this;
        }

        /// <summary>Marks the dialog as one that opens by itself, and not because of a tap. Returns this object.</summary>
        public Option Unasked()
        {
            ComesUnasked = true;
            return this;
        }
    }
}
