using Quorlane.Client.Shell;
using Quorlane.Engine;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;

namespace Quorlane.Client.Ui.Dialogs;

/// <summary>Offers to open a page of the web in the player's browser.</summary>
public static class DialogWebView
{
    /// <summary>Resolves with 0 when the player has opened the page. Whatever is no page of the web stays closed.</summary>
    public static Promise<int> Open(string url)
    {
        if (!WebAddress.IsAllowed(url)) return Refuse();
        var option = CommonDialog.Option.CONFIRM_YES_NO;
        (option.ButtonOk, option.ButtonCancel) = (Words.Of(BUTTON_OPEN), Words.Of(BUTTON_CLOSE));
        var site = ("site", new Uri(url).IdnHost);
        return CommonDialog.Open(option, Words.Of(WEB_PAGE__DIALOG, site))
            .Then(answer => answer == 0 && !WebAddress.Open(url) ? Refuse() : Promise.Resolved(answer));
    }

    static Promise<int> Refuse() =>
        CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(WEB_PAGE_REFUSED__DIALOG)).Then(_ => Promise.Resolved(1));
}
