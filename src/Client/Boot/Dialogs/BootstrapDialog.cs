using System.Numerics;

namespace Quorlane.Client.Boot;

/// <summary>The base class of the boot scene's dialogs. They return the id of the pressed button, usually 0 for "yes".</summary>
public abstract class BootstrapDialog : Component
{
    const float AnimationSeconds = 0.3f;
    const int NoButton = 1;

    static readonly Vector3 openingScale = new(1.2f, 1.2f, 1), closedScale = new(3, 0.1f, 1);

    bool isClosing;

    /// <summary>The visible card of the dialog, which is animated when the dialog opens and closes.</summary>
    public SceneObject m_objectCtrl { get; set; } = null!;

    public Promise<int> DeferredClose { get; } = new();

    /// <summary>The id of the button that the back key presses.</summary>
    protected virtual int BackAnswer => NoButton;

    protected static Bootstrap Boot => (Bootstrap)BootstrapBase.Instance!;

    protected static Promise<int> Open<T>(string layout, Action<T> fill) where T : BootstrapDialog
    {
        var dialog = Layouts.Create($"boot/{layout}", Boot.Object).Get<T>()!;
        fill(dialog);
        dialog.Show();
        return dialog.DeferredClose;
    }

    /// <summary>Closes the dialog. Further calls have no effect.</summary>
    public void OnButtonClick(int buttonId)
    {
        if (isClosing) return;
        isClosing = true;
        OnClosing(buttonId);
        Boot.RemoveBackKeyListener(AnswerBackKey);
        PlayClosingSound(buttonId);
        m_objectCtrl.ScaleTo(closedScale, AnimationSeconds);
        m_objectCtrl.FadeTo(0, AnimationSeconds);
        Object.FadeTo(0, AnimationSeconds);
        Run(ResolveAfterAnimation(buttonId));
    }

    protected virtual void OnClosing(int buttonId) { }

    protected virtual void PlayClosingSound(int buttonId)
    {
        if (buttonId == NoButton) Boot.PlaySe_SE_SYS_CANCEL();
        else Boot.PlaySe_SE_SYS_DECIDE();
    }

    /// <summary>Displays a message. If it has several lines, the first line is the title.</summary>
    protected static void ShowMessage(string message, Label title, Label body)
    {
        string[] parts = message.Replace("\r", "").Split('\n', 2);
        title.Text = parts.Length > 1 ? parts[0] : "";
        body.Text = parts[^1];
    }

    protected static void SetCaption(SceneObject button, string caption)
    {
        if (caption != "") button.Part<Label>("Text").Text = caption;
    }

    void Show()
    {
        Boot.AddBackKeyListener(AnswerBackKey);
        m_objectCtrl.Scale = openingScale;
        m_objectCtrl.GetOrAdd<AlphaGroup>().Alpha = 0;
        m_objectCtrl.ScaleTo(Vector3.One, AnimationSeconds);
        m_objectCtrl.FadeTo(1, AnimationSeconds);
    }

    async Routine ResolveAfterAnimation(int buttonId)
    {
        await Wait.Seconds(AnimationSeconds);
        DeferredClose.Resolve(buttonId);
        Object.Destroy();
    }

    void AnswerBackKey() => OnButtonClick(BackAnswer);
}
