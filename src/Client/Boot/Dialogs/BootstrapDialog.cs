using System.Numerics;

namespace Quorlane.Client.Boot;

/// <summary>
/// What is asked before the game's own dialogs exist. Each showing is an object of its own over all that the boot scene shows, and ends with the number of
/// a button: 0 for the positive one, 1 for the negative one.
/// </summary>
public abstract class BootstrapDialog : Component
{
    const float Time = 0.3f;
    const int No = 1;

    static readonly Vector3 opening = new(1.2f, 1.2f, 1), closed = new(3, 0.1f, 1);

    bool isClosing;

    /// <summary>The card, which pops up and flies apart.</summary>
    public SceneObject m_objectCtrl { get; set; } = null!;

    public Promise<int> DeferredClose { get; } = new();

    /// <summary>What the back key answers.</summary>
    protected virtual int BackAnswer => No;

    protected static Bootstrap Boot => (Bootstrap)BootstrapBase.Instance!;

    protected static Promise<int> Open<T>(string layout, Action<T> fill) where T : BootstrapDialog
    {
        var dialog = Layouts.Create($"boot/{layout}", Boot.Object).Get<T>()!;
        fill(dialog);
        dialog.Show();
        return dialog.DeferredClose;
    }

    /// <summary>Only the first call counts.</summary>
    public void OnButtonClick(int buttonId)
    {
        if (isClosing) return;
        isClosing = true;
        OnClosing(buttonId);
        Boot.RemoveBackKeyListener(AnswerBackKey);
        PlayClosing(buttonId);
        m_objectCtrl.ScaleTo(closed, Time);
        m_objectCtrl.FadeTo(0, Time);
        Object.FadeTo(0, Time);
        Run(Finish(buttonId));
    }

    protected virtual void OnClosing(int buttonId) { }

    protected virtual void PlayClosing(int buttonId)
    {
        if (buttonId == No) Boot.PlaySe_SE_SYS_CANCEL();
        else Boot.PlaySe_SE_SYS_DECIDE();
    }

    /// <summary>The first line of a message is its title.</summary>
    protected static void Write(string message, Label title, Label body)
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
        m_objectCtrl.Scale = opening;
        m_objectCtrl.GetOrAdd<AlphaGroup>().Alpha = 0;
        m_objectCtrl.ScaleTo(Vector3.One, Time);
        m_objectCtrl.FadeTo(1, Time);
    }

    async Routine Finish(int buttonId)
    {
        await Wait.Seconds(Time);
        DeferredClose.Resolve(buttonId);
        Object.Destroy();
    }

    void AnswerBackKey() => OnButtonClick(BackAnswer);
}
