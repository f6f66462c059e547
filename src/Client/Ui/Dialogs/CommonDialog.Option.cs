using System.Numerics;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;

namespace Quorlane.Client.Ui.Dialogs;

public sealed partial class CommonDialog
{
    public enum Mode
    {
        /// <summary>One button.</summary>
        NOTICE,

        /// <summary>Two buttons.</summary>
        CONFIRM,

        /// <summary>A text field with two buttons.</summary>
        INPUT,

        /// <summary>A row of buttons, and texts if the layout has any.</summary>
        CUSTOM,
    }

    /// <summary>What a layout has beside the message and the buttons.</summary>
    public interface ICustomCommonDialog
    {
        /// <summary>Comes before the dialog shows; the content's own request is <see cref="Option.CustomParam"/>.</summary>
        void OnOpen(Option opt);

        /// <summary>Whether the button may close the dialog.</summary>
        bool OnClosing(int buttonId) => true;
    }

    /// <summary>A request for a dialog. Each preset is a new record that the caller may change.</summary>
    public sealed class Option
    {
        /// <summary>The layout; empty for the standard one.</summary>
        public string PrefabName { get; set; } = "";
        public ScreenLocker.Option ScreenLockerOption { get; set; } = ScreenLocker.Option.FULL_MODAL;
        public Mode Mode { get; set; }

        /// <summary>Captions of the positive and the negative button; empty for those of the layout.</summary>
        public string ButtonOk { get; set; } = "";
        public string ButtonCancel { get; set; } = "";
        public IReadOnlyList<string>? ButtonTexts { get; set; }
        public IReadOnlyList<string>? MessageTexts { get; set; }

        /// <summary>What the player wrote, when the positive button closed the dialog.</summary>
        public string InputText { get; set; } = "";
        public object? CustomParam { get; set; }

        /// <summary>Degrees.</summary>
        public float Rotate { get; set; }
        public Vector2 Location { get; set; }

        /// <summary>While the dialog is open, one lock, one lock of the tutorial, or all locks are given back.</summary>
        public bool Unlock { get; set; }
        public bool UnlockForTutorial { get; set; }
        public bool UnlockForErrorDialog { get; set; }

        /// <summary>The button that the back key stands for; below 0 for the usual one.</summary>
        public int backKeyCloseType { get; set; } = -1;

        /// <summary>Called by the back key instead of closing.</summary>
        public Action? BackKeyCallback { get; set; }

        /// <summary>Opens by itself. Whoever still taps at what was there before has not seen it yet, so it takes no touches in its first moment.</summary>
        public bool ComesUnasked { get; set; }

        public static Option NOTICE_YES => new() { ButtonOk = Words.Of(BUTTON_YES) };
        public static Option NOTICE_CLOSE => new() { ButtonOk = Words.Of(BUTTON_CLOSE) };
        public static Option NEWS => NOTICE_CLOSE.Unasked();
        public static Option SYSTEM_NOTICE_CLOSE => new() { ButtonOk = Words.Of(BUTTON_CLOSE), ScreenLockerOption = ScreenLocker.Option.SYSTEM_MODAL };
        public static Option CONFIRM_YES_NO => new() { Mode = Mode.CONFIRM, ButtonOk = Words.Of(BUTTON_YES), ButtonCancel = Words.Of(BUTTON_NO) };
        public static Option CONFIRM_OK_CANCEL => CONFIRM_YES_NO;
        /// <summary>For what cannot be undone.</summary>
        public static Option CONFIRM_FOR_GOOD => new() { PrefabName = LayoutForGood, Mode = Mode.CONFIRM, ButtonOk = Words.Of(BUTTON_YES), ButtonCancel = Words.Of(BUTTON_NO) };
        public static Option INPUT_FIELD => new() { Mode = Mode.INPUT, ButtonOk = "OK", ButtonCancel = "Cancel" };
        public static Option CAUTION => new() { PrefabName = CautionLayout, ScreenLockerOption = ScreenLocker.Option.NONE };

        public Option WithUnlock()
        {
            Unlock = true;
            return this;
        }

        /// <inheritdoc cref="ComesUnasked"/>
        public Option Unasked()
        {
            ComesUnasked = true;
            return this;
        }
    }
}
