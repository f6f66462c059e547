using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Gacha;

// The buttons for drawing from the lottery, with their prices.
public sealed partial class GroundGachaLottery2
{
    const int MaxAtOnce = 10;

    // The buttons for one draw and for several draws. The first two cost jewels, the next two support points, and the last two event points.
    public GachaDrawButton singleButton_ { get; set; } = null!;
    public GachaDrawButton multiButton_ { get; set; } = null!;
    public GachaDrawButton singleFreeButton_ { get; set; } = null!;
    public GachaDrawButton multiFreeButton_ { get; set; } = null!;
    public GachaDrawButton singleBoxButton_ { get; set; } = null!;
    public GachaDrawButton multiBoxButton_ { get; set; } = null!;

    /// <summary>Tells how many of ten draws are guaranteed to be rare.</summary>
    public SceneObject multiConfirm_ { get; set; } = null!;
    public Label multiConfirmRarity_ { get; set; } = null!;
    public Label multiConfirmText_ { get; set; } = null!;

    public SceneObject provisionPercentageButton_ { get; set; } = null!;
    public SceneObject provisionCatalogButton_ { get; set; } = null!;
    public Label catalogText { get; set; } = null!;
    public SceneObject ActOnSpecifiedCommercialTransactionsButton_1_ { get; set; } = null!;
    public SceneObject eventPoint { get; set; } = null!;
    public Label point { get; set; } = null!;
    public Image eventIcon { get; set; } = null!;

    /// <summary>
    /// How many times the last tap bought the lottery's product. Ten draws for jewels are one product and count as 1. Set back to 1 when the results are
    /// closed.
    /// </summary>
    internal int numberOfGacha { get; private set; } = 1;

    GachaDrawButton[] DrawButtons => field ??= [singleButton_, multiButton_, singleFreeButton_, multiFreeButton_, singleBoxButton_, multiBoxButton_];

    public void GachaButtonVisible(bool visible)
    {
        foreach (var button in DrawButtons) button.Object.Active = visible;
    }

    /// <param name="retry">Whether the results of a draw are visible. If so, the buttons offer the same draw once more.</param>
    public void UpdateGachaExecButton(bool retry, bool single)
    {
        if (gachaSet_ is not { } lottery) return;
        if (retry && lottery.data.IsRedraw)
        {
            ShowHub(false);
            SetBackKeyAction(OnHardReturnButton_null);
            RedrawConfirmDialog_.Active = true;
            return;
        }
        if (!retry) numberOfGacha = 1;
        GachaButtonVisible(false);
        if (lottery.IsFree) OfferForPoints(singleFreeButton_, multiFreeButton_, GameData.Instance.GetRestructurePoint(), lottery.data.Single!.Price, MaxAtOnce, retry);
        else if (lottery.IsBox) OfferForPoints(singleBoxButton_, multiBoxButton_, EventPoints, lottery.data.GachaCtrl.SinglePrice, lotBox?.RestAll ?? 0, retry);
        else OfferForJewels(lottery.data, retry, single);
        if (retry) OfferReturn();
        ShowSideButtons(lottery);
        ShowHub(true);
        GroundMain.Instance?.SetFooterVisible(!retry);
        if (!retry && reviewCount > 0 && !lottery.data.IsRedraw)
        {
            reviewCount = 0;
            ReviewRequest.RequestReview(false, true);
        }
    }

    int EventPoints => UiaData.Instance.GetEventPoint(gachaSet_!.data.GachaCtrl.Id);

    void OfferForJewels(UiaCachePaymentProductGacha.CGachaSet lottery, bool retry, bool single)
    {
        if (lottery.Single is { IsSingleGacha: true } one && (single || !retry)) Offer(singleButton_, 1, one.Price, true, retry);
        if (lottery.TenTimes is { IsTenTimesGacha: true } ten && !(single && retry)) Offer(multiButton_, 1, ten.Price, false, retry);
        if (singleButton_.Object.Active != multiButton_.Object.Active) Center(singleButton_, multiButton_);
        ShowPromise(lottery.GachaCtrl);
    }

    /// <summary>Offers one draw, and as many draws at once as the player's points are enough for. One draw is offered even if the points are not enough.</summary>
    void OfferForPoints(GachaDrawButton one, GachaDrawButton several, int points, int price, int left, bool retry)
    {
        if (price <= 0) return;
        int draws = Math.Min(Math.Clamp(points / price, 1, MaxAtOnce), left);
        if (draws >= 1 && !(retry && numberOfGacha > 1)) Offer(one, 1, price, true, retry);
        if (draws > 1 && !(retry && numberOfGacha == 1)) Offer(several, draws, price, true, retry);
        if (one.Object.Active != several.Object.Active) Center(one, several);
        multiConfirm_.Active = false;
    }

    void Offer(GachaDrawButton button, int draws, int price, bool single, bool retry) => button.Offer(draws, price, () =>
    {
        if (bannerBusy || gachaBusy) return;
        numberOfGacha = draws;
        if (retry) OnClickRetryButton(single);
        else OnGachaExcute(single);
    });

    static void Center(params GachaDrawButton[] buttons) => Array.Find(buttons, button => button.Object.Active)!.Center();

    void ShowPromise(Backend.SkMasterData.CMstGachaCtrl lottery)
    {
        multiConfirm_.Active = lottery.FixedCount > 0 && multiButton_.Object.Active;
        multiConfirmRarity_.Text = lottery.FixedRarity == 4 ? Words.Of(GACHA_BUTTON_CONFIRM_4OVER) : $"{lottery.FixedRarity}";
        multiConfirmText_.Text = Words.Of(GACHA_BUTTON_CONFIRM_TEXT, ("n0", $"{lottery.FixedCount}"));
    }

    void ShowSideButtons(GroundGachaTop.GachaBannerItem lottery)
    {
        ActOnSpecifiedCommercialTransactionsButton_1_.Active = !lottery.IsBox;
        provisionPercentageButton_.Active = lottery is { IsFree: false, IsBox: false }
            && (lottery.data.GetProbabilityAll()?.ProbabilityPerGroupKey.Count > 0 || lottery.data.GetProbabilityFixed()?.ProbabilityPerGroupKey.Count > 0);
        provisionCatalogButton_.Active = lottery.IsBox ? lotBox is { IsLastRound: false } : !lottery.IsFree && FeaturesAnybody(lottery.data);
        catalogText.Text = Words.Of(lottery.IsBox ? GACHA_BOXGACHA_BUTTON_TEXT : GACHA_MAIN_VESTREL__BUTTON_PICKUP);
        eventPoint.Active = lottery.IsBox;
        if (!lottery.IsBox) return;
        point.Text = $"{EventPoints:#,0}";
        var icon = IconManager.GetIcon("icon", GameData.Instance.GetEventIconName((world.area.Index)UiaData.Instance.GetEventAreaIndex(lottery.data.GachaCtrl.Id)));
        foreach (var picture in new[] { eventIcon, singleBoxButton_.Object.Find("SupportImage")!.Get<Image>()!, multiBoxButton_.Object.Find("SupportImage")!.Get<Image>()! })
            picture.Sprite = icon;
    }

    /// <summary>Returns whether the lottery can give at least one of the characters that it features.</summary>
    static bool FeaturesAnybody(UiaCachePaymentProductGacha.CGachaSet lottery) =>
        lottery.GetProbabilityAll()?.Items.Any(item => lottery.GachaCtrl.PickupCreatures.Contains(item.GetIndex())) == true;
}
