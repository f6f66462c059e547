using Quorlane.Client.Assets;
using Quorlane.Client.Sound;

namespace Quorlane.Client.Ui.Dialogs;

/// <summary>The game's standard dialog: a message with buttons or a text field, or content by an <see cref="ICustomCommonDialog"/>.</summary>
public sealed partial class CommonDialog : Component, ScreenLocker.IModalEventHandler
{
    public const string StandardLayout = "System/CommonDialog", LayoutForGood = "System/DialogForGood";
    const string CautionLayout = "System/DialogCaution";

    /// <summary>The text of the title label if the message has no title. It is never visible, because the title is hidden in this case.</summary>
    const string NoTitle = "CommonDialog";

    /// <summary>Seconds for the closing animation.</summary>
    const float ClosingTime = 0.3f;
    /// <summary>Seconds for which a dialog ignores touches if <see cref="Option.ComesUnasked"/> is set.</summary>
    const float TimeToNotice = 0.6f;
    /// <summary>If the tutorial has locked the screen, the player can touch the dialog this many seconds after it has opened.</summary>
    const float TutorialUnlockDelay = 0.2f;
    /// <summary>The answer of a dialog when the player agrees, with the button "OK" or "Yes".</summary>
    internal const int PositiveButton = 0;
    const int NegativeButton = 1;

    readonly Promise<int> m_deferredClose = new();
    Animator? animator_;
    /// <summary>How many screen locks of each kind to restore when the dialog closes; null without <see cref="Option.UnlockForErrorDialog"/>.</summary>
    (int Normal, int Tutorial)? releasedLocks;
    bool isClosing;

    /// <summary>The object that is animated when the dialog opens and closes.</summary>
    public SceneObject m_objectCtrl { get; set; } = null!;
    public SceneObject? m_objectYesButton { get; set; }
    public SceneObject? m_objectOkButton { get; set; }
    public SceneObject? m_objectNoButton { get; set; }
    public Label m_textMainText { get; set; } = null!;
    public Label m_textTitleText { get; set; } = null!;

    /// <summary>The frame around the title.</summary>
    public SceneObject? m_objectTitle { get; set; }
    public TextInput? m_inputField { get; set; }

    /// <summary>The buttons for <see cref="Mode.CUSTOM"/>. The dialog shows as many as there are captions.</summary>
    public SceneObject[] MultiButtons { get; set; } = [];
    /// <summary>The texts for <see cref="Mode.CUSTOM"/>.</summary>
    public SceneObject[] MultiTexts { get; set; } = [];

    [NotAuthored] public Option m_Option { get; private set; } = new();

    /// <summary>Opens a dialog. The first line of a longer message is its title. Resolves with the pressed button, such as 0 for yes.</summary>
    public static Promise<int> Open(Option opt, string message)
    {
        if (opt.PrefabName == CautionLayout) SoundSystem.Current?.PlaySe("SE_SYS_NG");
        return Create(opt).WithScreenLock().Then(dialog => dialog.DoOpen(opt, message));
    }

    public void OnButtonClick(int buttonId) => Close(buttonId);

    public void Close(int buttonId)
    {
        if (isClosing) return;
        bool isRefused = Get<ICustomCommonDialog>()?.OnClosing(buttonId) == false;
        if (isRefused) return;
        isClosing = true;
        if (m_Option.Mode == Mode.INPUT) TakeInput(isAccepted: buttonId == PositiveButton);
        RestoreLocks();
        if (animator_ == null)
        {
            Finish(buttonId);
            return;
        }
        animator_.Play("Close_DialogCtrl");
        PromiseFactory.StartDelay(ClosingTime).WithScreenLock().Done(() => Finish(buttonId));
    }

    void TakeInput(bool isAccepted)
    {
        string enteredText = m_inputField?.Text ?? "";
        m_Option.InputText = isAccepted ? enteredText : "";
    }

    void ScreenLocker.IModalEventHandler.OnModalBackKeyPushed()
    {
        if (m_Option.BackKeyCallback != null) m_Option.BackKeyCallback();
        else if (m_Option.backKeyCloseType >= 0) Close(m_Option.backKeyCloseType);
        else Close(m_Option.Mode == Mode.CONFIRM ? NegativeButton : PositiveButton);
    }

    static Promise<CommonDialog> Create(Option opt)
    {
        if (opt.PrefabName == "") opt.PrefabName = StandardLayout;
        return ResourceCache.CreateAsComponent<CommonDialog>(opt.PrefabName);
    }

    Promise<int> DoOpen(Option opt, string message)
    {
        m_Option = opt;
        Object.Position = new(opt.Location, 0);
        Object.Angles = new(0, 0, opt.Rotate);
        FillCustomContent(opt);
        ArrangeButtonsAndTexts(opt);
        ShowMessage(message);
        Appear();
        DebugSystem.Print($"CommonDialog Open LockCount:{ScreenLocker.Instance.lockCount_}");
        ScreenLocker.Modal(Object, opt.ScreenLockerOption).Catch(EndWithoutAnswer);
        // Release the screen locks that the options name. Otherwise, the player could not use the dialog.
        ReleaseLocks();
        // Ignore touches for a moment, because they may be meant for the screen behind the dialog.
        if (opt.ComesUnasked) PromiseFactory.StartDelay(TimeToNotice).WithScreenLock();
        // This promise resolves with the pressed button when the dialog closes.
        return m_deferredClose;
    }

    /// <summary>Fills the custom content of the dialog. If that fails, destroys the dialog and throws the error.</summary>
    void FillCustomContent(Option opt)
    {
        try { Get<ICustomCommonDialog>()?.OnOpen(opt); }
        catch
        {
            Object.Destroy();
            throw;
        }
    }

    void Appear()
    {
        m_objectCtrl.Active = true;
        animator_ = m_objectCtrl.Get<Animator>();
        animator_?.Play("Open_DialogCtrl");
    }

    void Finish(int buttonId)
    {
        // Do nothing if ScreenLocker.UnlockAll has closed the dialog during its closing animation.
        if (m_deferredClose.IsSettled) return;
        ScreenLocker.Close(this);
        m_objectCtrl.Active = false;
        m_deferredClose.Resolve(buttonId);
        Object.Destroy();
    }

    void EndWithoutAnswer(Exception reason)
    {
        if (!isClosing) RestoreLocks();
        m_deferredClose.Reject(reason);
    }

    /// <summary>Releases the screen locks that the options name, because the player could not touch the dialog otherwise.</summary>
    void ReleaseLocks()
    {
        if (m_Option.UnlockForTutorial) ScreenLocker.UnlockForTutorial(TutorialUnlockDelay);
        if (m_Option.Unlock) ScreenLocker.Unlock();
        if (m_Option.UnlockForErrorDialog) releasedLocks = ScreenLocker.Instance.ForceUnlock();
    }

    void RestoreLocks()
    {
        if (m_Option.UnlockForTutorial) ScreenLocker.LockForTutorial();
        if (m_Option.Unlock) ScreenLocker.Lock();
        if (releasedLocks is { } counts) ScreenLocker.Instance.RestoreForceUnlock(counts);
    }

    void ArrangeButtonsAndTexts(Option opt)
    {
        if (opt.Mode == Mode.CUSTOM)
        {
            FillRow(MultiButtons, opt.ButtonTexts, SetCaption);
            FillRow(MultiTexts, opt.MessageTexts, SetLabel);
            return;
        }
        bool hasOneButton = opt.Mode == Mode.NOTICE;
        ShowButton(m_objectOkButton, hasOneButton, opt.ButtonOk);
        ShowButton(m_objectYesButton, !hasOneButton, opt.ButtonOk);
        ShowButton(m_objectNoButton, !hasOneButton, opt.ButtonCancel);
        if (m_inputField == null) return;
        m_inputField.Object.Active = opt.Mode == Mode.INPUT;
        m_inputField.Text = "";
    }

    /// <summary>Shows as many objects of the row as there are texts, and hides the others. If the texts are null, changes nothing.</summary>
    static void FillRow(SceneObject[] row, IReadOnlyList<string>? texts, Action<SceneObject, string> setText)
    {
        if (texts == null) return;
        for (int i = 0; i < row.Length; i++)
        {
            bool isShown = i < texts.Count;
            row[i].Active = isShown;
            if (isShown) setText(row[i], texts[i]);
        }
    }

    internal static void ShowButton(SceneObject? button, bool isShown, string caption)
    {
        if (button == null) return;
        button.Active = isShown;
        if (isShown && caption != "") SetCaption(button, caption);
    }

    static void SetLabel(SceneObject textObject, string text)
    {
        if (textObject.Get<Label>() is { } label) label.Text = text;
    }

    static void SetCaption(SceneObject button, string caption)
    {
        foreach (string name in (string[])["Text", "TextOn", "TextOff"])
            if (UIUtility.FindRecursive<Label>(button, name) is { } label) label.Text = caption;
    }

    void ShowMessage(string message)
    {
        string[] titleAndText = message.Replace('\r', '\n').Split('\n', 2);
        bool hasTitle = titleAndText.Length > 1;
        if (m_objectTitle != null) m_objectTitle.Active = hasTitle;
        m_textTitleText.Text = hasTitle ? titleAndText[0] : NoTitle;
        m_textMainText.Text = titleAndText[^1];
    }
}
