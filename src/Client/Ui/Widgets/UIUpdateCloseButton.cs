namespace Quorlane.Client.Ui.Widgets;

/// <summary>Disables the button of a feature that is not available at present. A tap on the button can show a message that says so.</summary>
public sealed class UIUpdateCloseButton : Component, IUpdate
{
    AppButton? myButton;
    bool isCovered;

    /// <summary>Whether a tap on the disabled button shows a message.</summary>
    public bool openDialog { get; set; }
    public bool Visible { get; set; } = true;

    public void Update()
    {
        if (myButton == null) return;
        // Disable the button, because its feature is not available. Its animation must be loaded to show the disabled look.
        bool isAnimationLoaded = myButton.IsAnimeInitialization;
        if (myButton.Interactable && isAnimationLoaded)
        {
            myButton.Interactable = false;
            bool showsMessageOnTap = openDialog;
            if (showsMessageOnTap && !isCovered) CoverWithMessageButton(Object);
        }
        if (!Visible) Object.Active = false;
    }

    protected override void OnCreate() => myButton = Get<AppButton>();

    /// <summary>Puts an invisible button over the disabled one. A tap on it shows the message that the feature is not available.</summary>
    void CoverWithMessageButton(SceneObject button)
    {
        isCovered = true;
        var cover = new SceneObject("CBT_DIALOG_BUTTON", button);
        cover.Add<UINoop>().Rect.Fill();
        cover.Add<AppButton>().Click.Add(() =>
            CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(MESSAGE_MD_BOOTSTRAP.BRENNIK__DIALOG_MSG_RC)));
    }
}
