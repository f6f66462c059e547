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
    /// <summary>With at most this many lots left in a box, its banner does not show more draws than lots.</summary>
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
        await bannerImage_.Show(IconManager.GetEventBannerIcon(description.EventBanner ?? "", Object));
        string categoryPicture = description.BannerImg is { } category ? $"uigacha/{category}" : "";
        await CategoryIcon.Show(IconManager.GetLargeImage(categoryPicture, Object));
        titleText_.Text = description.BannerText ?? "";
        bool isLocked = lottery.IsDungeonClearRestricted;
        MaskImage.Active = isLocked;
        var product = lottery.Products.FirstOrDefault();
        bool hasLastDay = !lottery.IsNormal && product != null;
        durationText_.Text = hasLastDay ? Words.Of(GACHA_TOP__TEXT_DURATION, SkUtil.ToXStringTag(product!.ClosedAt)) : "";
        // A badge (here called "batch") shows for how many draws the player has enough points.
        int draws = isLocked ? 0 : CountDraws(gachaData);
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
        // All other lotteries cost jewels, which the player may want to spend on other things.
        if (!item.IsBox || priceInEventPoints <= 0) return 0;
        int eventPoints = UiaData.Instance.GetEventPoint(item.data.GachaCtrl.Id);
        int draws = eventPoints / priceInEventPoints;
        int lotsLeft = UiaData.Instance.LotBoxes.Find(product.Id).RestAll;
        // The player can make at most ten draws at once, so only a smaller number of lots limits him.
        bool isNearlyEmpty = lotsLeft <= LotsInNearlyEmptyBox;
        return isNearlyEmpty ? Math.Min(draws, lotsLeft) : draws;
    }
}
