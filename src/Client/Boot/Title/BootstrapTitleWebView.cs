using Quorlane.Client.Ui.Pages;

namespace Quorlane.Client.Boot;

/// <summary>Displays the pages of the game above the boot scene. Other pages open in the player's web browser.</summary>
public sealed class BootstrapTitleWebView : Component
{
    Promise<int> m_deferredClose = Promise.Resolved(0);

    public PageView m_WebView { get; set; } = null!;

    static Bootstrap Boot => (Bootstrap)BootstrapBase.Instance!;

    /// <summary>Opens a page. The promise resolves when the player has closed it.</summary>
    public Promise<int> Open(string url)
    {
        if (!url.StartsWith(SkConst.PAGE_ADDRESS, StringComparison.Ordinal))
        {
            WebAddress.Open(url);
            return Promise.Resolved(0);
        }
        if (!m_deferredClose.IsSettled) return m_deferredClose;
        m_deferredClose = new();
        Object.MoveToFront();
        Object.Active = true;
        Boot.AddBackKeyListener(AnswerBackKey);
        m_WebView.Open(url);
        return m_deferredClose;
    }

    public void Back()
    {
        Boot.PlaySe_SE_SYS_CANCEL();
        m_WebView.GoBack();
    }

    public void Close()
    {
        if (m_deferredClose.IsSettled) return;
        Boot.PlaySe_SE_SYS_CANCEL();
        Boot.RemoveBackKeyListener(AnswerBackKey);
        Object.Active = false;
        m_deferredClose.Resolve(0);
    }

    protected override void OnCreate() => m_WebView.LinkOpened += Boot.OnWebViewReceivedMessage;

    void AnswerBackKey()
    {
        if (m_WebView.CanGoBack) Back();
        else Close();
    }
}
