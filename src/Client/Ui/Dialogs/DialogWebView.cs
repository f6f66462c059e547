using Quorlane.Client.Backend;
using Quorlane.Client.Shell;
using Quorlane.Engine;

namespace Quorlane.Client.Ui.Dialogs;

/// <summary>Offers to open a page of the web in the player's browser.</summary>
public static class DialogWebView
{
    /// <summary>Resolves with 0 when the player has opened the page. Whatever is no page of the web stays closed.</summary>
    public static Promise<int> Open(string url)
    {
        if (!WebAddress.IsAllowed(url)) return Refuse();
        var option = CommonDialog.Option.CONFIRM_YES_NO;
        (option.ButtonOk, option.ButtonCancel) = ("開く", "閉じる");
        var site = new KorvoXStringTag("site", new Uri(url).IdnHost);
        return CommonDialog.Open(option, SkMessage.GetXString(MESSAGE_MD_BOOTSTRAP.WEB_PAGE__DIALOG, site))
            .Then(answer => answer == 0 && !WebAddress.Open(url) ? Refuse() : Promise.Resolved(answer));
    }

    static Promise<int> Refuse() =>
        CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, SkMessage.GetXString(MESSAGE_MD_BOOTSTRAP.WEB_PAGE_REFUSED__DIALOG)).Then(_ => Promise.Resolved(1));
}
