using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Features.Shop;

/// <summary>What the law wants told about sales, over whatever dialog asks for it.</summary>
static class LegalNotice
{
    /// <summary>Nothing can be touched while the page is on its way.</summary>
    public static void Open() => UiaData.Instance.GetTokushoHoURL(withLock: false).WithScreenLock().Done(address => DialogWebView.Open(address), _ => { });
}
