using Quorlane.Client.Hub;
using CProduct = Quorlane.Client.Features.Shop.UiaCachePaymentProduct.CProduct;

namespace Quorlane.Client.Features.Gacha;

/// <summary>
/// Draws from one lottery at a time. What all of its parts know of each other is here; the machine with its film, the cards that come out of it, and the
/// characters that it shows while it waits have a file each.
/// </summary>
public sealed partial class GroundGachaLottery2 : FrameBase
{
    /// <summary>Those that the player can turn to.</summary>
    internal List<GroundGachaTop.GachaBannerItem> gachaList_ { get; set; } = [];
    internal GroundGachaTop.GachaBannerItem? gachaSet_ { get; set; }

    /// <summary>Only a lottery of an event has one.</summary>
    internal UiaCacheLotBox.CLotBox? lotBox { get; set; }

    /// <summary>How many draws the player wants at once, and how many it were the last time.</summary>
    internal int numberOfGacha { get; set; } = 1;
    internal int retryNumberOfGacha { get; set; } = 1;
    internal bool IsProdSingle { get; set; }

    /// <summary>The results are shown, and with the other one nothing more can be drawn.</summary>
    internal bool IsThumbnailMode { get; set; }
    internal bool IsToTopMode { get; set; }

    // What is under way.
    internal bool gachaBusy { get; set; }
    internal bool bannerBusy { get; set; }
    internal bool finishingState { get; set; }
    internal bool fail { get; set; }

    /// <summary>The player is asked whether to keep a single draw, not ten.</summary>
    internal bool redrawType { get; set; }

    /// <summary>What the player pays for with a tap. Each sort of lottery knows how it is drawn.</summary>
    internal CProduct? Product(bool single) => gachaSet_ is not { } lottery ? null : single || lottery.IsFree || lottery.IsBox ? lottery.data.Single : lottery.data.TenTimes;

    [Pending] public void OnClickBannerLeftButton() { }
    [Pending] public void OnClickBannerRightButton() { }
    [Pending] public void OnGachaExcute(bool single, bool redraw) { }
    [Pending] public void OnClickReturnButton() { }
    [Pending] public void OnClickRetryButton(bool single) { }
    [Pending] public void OnClickRedrawConfirm(bool yes, bool single) { }
    [Pending] public void GachaButtonVisible(bool visible) { }
    [Pending] public void UpdateGachaExecButton(bool retry, bool single) { }

    public void OpenProvisionPercentageWindow() => Guide(null);

    /// <summary>Of a box, the guide tells what is left.</summary>
    [Pending]
    public void OnOpenCharacterCatalogWindowSingle()
    {
        if (gachaSet_ is { IsBox: true }) Guide(lotBox);
        else GroundMain.SetFrame("gacha/GachaCatalog?type=single", new() { Param = gachaSet_ });
    }

    [Pending] public void OnOpenCharacterCatalogWindowTen() => GroundMain.SetFrame("gacha/GachaCatalog?type=ten", new() { Param = gachaSet_ });
    public void OpenTorihikiWindow() => Shop.LegalNotice.Open();

    void Guide(UiaCacheLotBox.CLotBox? box) => GroundMain.SetFrame("gacha/GachaProvisionGuide", new() { Param = new object?[] { gachaSet_, box } });
}
