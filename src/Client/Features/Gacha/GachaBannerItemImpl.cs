using Quorlane.Client.Assets;
using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Gacha;

/// <summary>A lottery in a list. Also shows how many draws the player can pay for at the moment.</summary>
public sealed class GachaBannerItemImpl : Component
{
    const int maxBatchNum = 99;
    /// <summary>A box with at most this many lots counts as nearly empty. Its badge never shows more draws than the number of lots in the box.</summary>
    const int LotsInNearlyEmptyBox = 9;

    public Image bannerImage_ { get; set; } = null!;
    public Image CategoryIcon { get; set; } = null!;
    public Label titleText_ { get; set; } = null!;
    public Label durationText_ { get; set; } = null!;
    public SceneObject numberBatch_ { get; set; } = null!;
    public Label Number { get; set; } = null!;
    public SceneObject MaskImage { get; set; } = null!;

    /// <summary>Shows a lottery. Ends when all of its pictures are loaded.</summary>
    public async Routine Set(GroundGachaTop.GachaBannerItem gachaData)
    {
        var lottery = gachaData.data;
        var description = lottery.GachaCtrl;
        string bannerPicture = description.EventBanner ?? "";
        await bannerImage_.Show(IconManager.GetEventBannerIcon(bannerPicture, Object));
        // Despite its name, BannerImg is the picture of the lottery's category.
        string? category = description.BannerImg;
        string categoryPicture = category != null ? $"uigacha/{category}" : "";
        await CategoryIcon.Show(IconManager.GetLargeImage(categoryPicture, Object));
        titleText_.Text = description.BannerText ?? "";
        // The mask darkens a lottery that is still locked.
        MaskImage.Active = lottery.IsDungeonClearRestricted;
        ShowLastDay(lottery);
        ShowBadge(gachaData);
    }

    void ShowLastDay(UiaCachePaymentProductGacha.CGachaSet lottery)
    {
        var product = lottery.Products.FirstOrDefault();
        // Normal lotteries are always open.
        bool hasLastDay = !lottery.IsNormal && product != null;
        durationText_.Text = hasLastDay ? Words.Of(GACHA_TOP__TEXT_DURATION, SkUtil.ToXStringTag(product!.ClosedAt)) : "";
    }

    /// <summary>Shows for how many draws the player has enough points, in a badge on the banner.</summary>
    void ShowBadge(GroundGachaTop.GachaBannerItem item)
    {
        bool isLocked = item.data.IsDungeonClearRestricted;
        int draws = isLocked ? 0 : CountDraws(item);
        // The layout calls the badge "batch".
        numberBatch_.Active = draws > 0;
        if (draws > 0) Number.Text = UIUtility.GetBatchText(draws, maxBatchNum);
    }

    /// <summary>Returns for how many draws the player has enough points; 0 for lotteries that cost jewels.</summary>
    static int CountDraws(GroundGachaTop.GachaBannerItem item)
    {
        if (item.data.Single is not { Price: > 0 } product) return 0;
        if (item.CostsSupportPoints)
        {
            int supportPoints = GameData.Instance.GetRestructurePoint();
            return supportPoints / product.Price;
        }
        int priceInEventPoints = item.data.GachaCtrl.SinglePrice;
        // Return 0 for lotteries that cost jewels. Only boxes cost event points.
        if (!item.IsBox || priceInEventPoints <= 0) return 0;
        int eventPoints = UiaData.Instance.GetEventPoint(item.data.GachaCtrl.Id);
        int affordableDraws = eventPoints / priceInEventPoints;
        int lotsLeft = UiaData.Instance.LotBoxes.Find(product.Id).RestAll;
        // The badge shows how far the player's points reach. Only for a nearly empty box, it also considers how many lots are left.
        bool isNearlyEmpty = lotsLeft <= LotsInNearlyEmptyBox;
        return isNearlyEmpty ? Math.Min(affordableDraws, lotsLeft) : affordableDraws;
    }
}
