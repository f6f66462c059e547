/*
 * Allows one page request at a time: a shared flag rejects further clicks, and the closing buttons
 * are disabled meanwhile.
 */
namespace Quorlane.Client.Boot;

/// <summary>The base class of dialogs with buttons that open web pages.</summary>
public abstract class BootstrapPageDialog : BootstrapDialog
{
    bool _WebViewFlag;

    public Label m_textTitleText { get; set; } = null!;
    public Label m_textMainText1 { get; set; } = null!;

    /// <summary>The buttons that close the dialog.</summary>
    protected abstract SceneObject[] ClosingButtons { get; }

    /// <summary>
    /// Setting the flag here makes OpenPage ignore clicks during the closing animation.
    /// </summary>
    protected override void OnClosing(int buttonId) => _WebViewFlag = true;

    protected void OpenPage(Func<Promise<string>> getUrl)
    {
        if (_WebViewFlag) return;
        SetPageOpen(true);
        Boot.PlaySe_SE_SYS_DECIDE();
        // Finally also runs if getting the address fails, so the buttons become usable again.
        getUrl().Then(address => Boot.TitleWebView.Open(address)).Finally(() => SetPageOpen(false));
    }

    void SetPageOpen(bool isBlocked)
    {
        _WebViewFlag = isBlocked;
        foreach (var answer in ClosingButtons) answer.Get<Button>()!.Interactable = !isBlocked;
    }
}
