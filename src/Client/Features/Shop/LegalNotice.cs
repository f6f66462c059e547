using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Features.Shop;

/// <summary>Opens the page with the information that the law requires for sales.</summary>
static class LegalNotice
{
    /// <summary>Opens the page over the current dialog. Touches are blocked while its address is loaded.</summary>
    public static void Open() => UiaData.Instance.GetTokushoHoURL(withLock: false).WithScreenLock().Done(address => DialogWebView.Open(address), _ => { });
}
