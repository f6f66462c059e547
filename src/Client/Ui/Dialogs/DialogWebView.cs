using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Pages;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;

namespace Quorlane.Client.Ui.Dialogs;

/// <summary>Shows pages from content/pages over a screen. For pages on the web, offers to open the browser.</summary>
public sealed class DialogWebView : Modal<int>
{
    public PageView Page { get; set; } = null!;

    protected override int BackAnswer => 0;

    /// <summary>Shows a page of the game, or offers to open a web page in the browser. Resolves with 0 if it was opened, or else 1.</summary>
    public static Promise<int> Open(string url)
    {
        if (url.StartsWith(SkConst.PAGE_ADDRESS, StringComparison.Ordinal)) return Open<DialogWebView>("System/DialogWebView", dialog => dialog.DoOpen(url));
        if (!WebAddress.IsAllowed(url)) return Refuse();
        var option = CommonDialog.Option.CONFIRM_YES_NO;
        option.ButtonOk = Words.Of(BUTTON_OPEN);
        option.ButtonCancel = Words.Of(BUTTON_CLOSE);
        var site = ("site", new Uri(url).IdnHost);
        return CommonDialog.Open(option, Words.Of(WEB_PAGE__DIALOG, site)).Then(answer =>
        {
            if (answer != CommonDialog.PositiveButton) return Promise.Resolved(answer);
            bool isOpened = WebAddress.Open(url);
            return isOpened ? Promise.Resolved(answer) : Refuse();
        });
    }

    public void OnClickButtonBack() => Page.GoBack();
    public void OnClickButtonClose() => Close();

    /// <summary>Goes back to the previous page. On the first page, closes the dialog.</summary>
    public override void OnModalBackKeyPushed()
    {
        if (Page.CanGoBack) Page.GoBack();
        else Close();
    }

    void DoOpen(string url)
    {
        Page.LinkOpened += address =>
        {
            if (WebAddress.IsAllowed(address))
            {
                Open(address);
                return;
            }
            // All other links can open a screen of the hub. In this case, close the page, because it would cover the screen.
            bool isScreenOpening = UiaData.Instance.OpenFromWebViewMessage(address, allowSetFrame: true);
            if (isScreenOpening) Close();
        };
        Page.Open(url);
    }

    static Promise<int> Refuse() =>
        CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(WEB_PAGE_REFUSED__DIALOG)).Then(_ => Promise.Resolved(1));
}
