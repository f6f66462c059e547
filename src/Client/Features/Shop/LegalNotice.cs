using Quorlane.Client.PlayerData;
using Quorlane.Client.Shell;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;

namespace Quorlane.Client.Features.Shop;

/// <summary>What the law wants told about sales, over whatever dialog asks for it.</summary>
static class LegalNotice
{
    static Promise? opening;

    /// <summary>A second touch while the page is on its way does nothing.</summary>
    public static void Open()
    {
        if (opening is { IsSettled: false }) return;
        var address = UiaData.Instance.GetTokushoHoURL(withLock: false);
        opening = address.WithScreenLock();
        address.Done(url => DialogWebView.Open(url), _ => { });
    }
}
