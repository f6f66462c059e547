using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Gacha;

// The buttons for drawing from the lottery, with their prices.
public sealed partial class GroundGachaLottery2
{
    const int MaxAtOnce = 10;

    // The buttons for one draw and for several draws: two for jewels, two for support points, and two for event points.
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

    /// <summary>How many products the player buys with one tap on a button. A pack of ten draws for jewels counts as one product.</summary>
    internal int numberOfGacha { get; private set; } = 1;

    GachaDrawButton[] DrawButtons => field ??= [singleButton_, multiButton_, singleFreeButton_, multiFreeButton_, singleBoxButton_, multiBoxButton_];

    public void GachaButtonVisible(bool visible)
    {
        foreach (var button in DrawButtons) button.Object.Active = visible;
    }

    /// <param name="hasResults">Whether the results of a draw are visible. If so, the buttons offer the same draw once more.</param>
    public void UpdateGachaExecButton(bool hasResults, bool isSingle)
    {
        if (gachaSet_ is not { } lottery) return;
        bool paysAfterDraw = lottery.data.IsRedraw;
        if (hasResults && paysAfterDraw)
        {
            AskToKeepResults();
            return;
        }
        // Start again with a quantity of 1 if the screen does not show the results of a draw.
        if (!hasResults) numberOfGacha = 1;
        GachaButtonVisible(false);
        OfferDraws(lottery, hasResults, isSingle);
        if (hasResults) OfferReturn();
        ShowSideButtons(lottery);
        ShowHeaderAndFooter(true);
        GroundMain.Instance?.SetFooterVisible(!hasResults);
        // Ask for a review only after the player has closed the results of his draw. After a trial draw, do not ask.
        if (!hasResults && !paysAfterDraw) AskForReviewAfterRareDraw();
    }

    void AskToKeepResults()
    {
        ShowHeaderAndFooter(false);
        // Until the player has decided, the back key only tells him that he cannot go back.
        SetBackKeyAction(OnHardReturnButton_null);
        RedrawConfirmDialog_.Active = true;
    }

    void OfferDraws(GroundGachaTop.GachaBannerItem lottery, bool showsResults, bool wasSingleDraw)
    {
        if (lottery.CostsSupportPoints)
        {
            int supportPoints = GameData.Instance.GetRestructurePoint();
            // The buttons for support points have "Free" in their names.
            OfferForPoints(singleFreeButton_, multiFreeButton_, supportPoints, lottery.data.Single!.Price, lotsLeft: int.MaxValue, showsResults);
        }
        else if (lottery.IsBox)
        {
            int lotsLeft = lotBox?.RestAll ?? 0;
            OfferForPoints(singleBoxButton_, multiBoxButton_, EventPoints, lottery.data.GachaCtrl.SinglePrice, lotsLeft, showsResults);
        }
        // Below the results of a draw for jewels, only the same kind of draw is offered again: a single one or ten.
        else OfferForJewels(lottery.data, showsResults, wasSingleDraw);
    }

    /// <summary>Asks the player for a review of the game if his last draw gave him rare characters.</summary>
    void AskForReviewAfterRareDraw()
    {
        if (RareCharactersDrawn <= 0) return;
        RareCharactersDrawn = 0;
        // "force" has no effect. "forceUnlock" allows touches while the dialog is open, even during a lesson.
        ReviewRequest.RequestReview(force: false, forceUnlock: true);
    }

    int EventPoints => UiaData.Instance.GetEventPoint(gachaSet_!.data.GachaCtrl.Id);

    void OfferForJewels(UiaCachePaymentProductGacha.CGachaSet lottery, bool showsResults, bool wasSingleDraw)
    {
        // Below the results of a draw, offer only the same kind of draw again.
        bool offersSingle = !showsResults || wasSingleDraw;
        bool offersTen = !showsResults || !wasSingleDraw;
        if (offersSingle && lottery.Single is { IsSingleGacha: true } oneDraw) Offer(singleButton_, quantity: 1, oneDraw.Price, isSingle: true, showsResults);
        // This product contains all ten draws, so the player buys it only once.
        if (offersTen && lottery.TenTimes is { IsTenTimesGacha: true } tenDraws)
            Offer(multiButton_, quantity: 1, tenDraws.Price, isSingle: false, showsResults);
        CenterIfAlone(singleButton_, multiButton_);
        ShowGuaranteedRarity(lottery.GachaCtrl);
    }

    /// <summary>Sets up the two buttons of a lottery for points: one for a single draw, and one for as many as possible.</summary>
    /// <param name="lotsLeft">How many lots are left in the box. A lottery without a box has no such limit.</param>
    void OfferForPoints(GachaDrawButton singleButton, GachaDrawButton multiButton, int points, int price, int lotsLeft, bool hasResults)
    {
        if (price <= 0) return;
        // Offer at least one draw, even if the player has too few points for it.
        int affordableDraws = Math.Clamp(points / price, 1, MaxAtOnce);
        int draws = Math.Min(affordableDraws, lotsLeft);
        bool wasSingleDraw = numberOfGacha == 1;
        bool offersSingle = !hasResults || wasSingleDraw;
        bool offersSeveral = !hasResults || !wasSingleDraw;
        if (offersSingle && draws >= 1) Offer(singleButton, quantity: 1, price, isSingle: true, hasResults);
        // Lotteries for points have only the product for single draws. Several draws at once buy it several times.
        if (offersSeveral && draws > 1) Offer(multiButton, draws, price, isSingle: true, hasResults);
        CenterIfAlone(singleButton, multiButton);
        multiConfirm_.Active = false;
    }

    void Offer(GachaDrawButton button, int quantity, int price, bool isSingle, bool hasResults) => button.Offer(quantity, price, () =>
    {
        if (bannerBusy || gachaBusy) return;
        numberOfGacha = quantity;
        if (hasResults) OnClickRetryButton(isSingle);
        else OnGachaExcute(isSingle);
    });

    static void CenterIfAlone(GachaDrawButton singleButton, GachaDrawButton multiButton)
    {
        bool isOnlyOneVisible = singleButton.Object.Active != multiButton.Object.Active;
        if (!isOnlyOneVisible) return;
        var visibleButton = singleButton.Object.Active ? singleButton : multiButton;
        visibleButton.Center();
    }

    void ShowGuaranteedRarity(Backend.SkMasterData.CMstGachaCtrl lottery)
    {
        multiConfirm_.Active = lottery.FixedCount > 0 && multiButton_.Object.Active;
        multiConfirmRarity_.Text = lottery.FixedRarity == 4 ? Words.Of(GACHA_BUTTON_CONFIRM_4OVER) : $"{lottery.FixedRarity}";
        multiConfirmText_.Text = Words.Of(GACHA_BUTTON_CONFIRM_TEXT, ("n0", $"{lottery.FixedCount}"));
    }

    void ShowSideButtons(GroundGachaTop.GachaBannerItem lottery)
    {
        // This button opens the legal notice about sales.
        ActOnSpecifiedCommercialTransactionsButton_1_.Active = !lottery.IsBox;
        bool costsJewels = !lottery.CostsSupportPoints && !lottery.IsBox;
        // This button lists how likely each prize is.
        provisionPercentageButton_.Active = costsJewels && HasProbabilities(lottery.data);
        bool showsBox = lottery.IsBox && lotBox is { IsLastRound: false };
        bool showsFeatured = costsJewels && CanGiveFeatured(lottery.data);
        // This button lists the prizes that are left in the box, or the characters that the lottery features.
        provisionCatalogButton_.Active = showsBox || showsFeatured;
        catalogText.Text = Words.Of(lottery.IsBox ? GACHA_BOXGACHA_BUTTON_TEXT : GACHA_MAIN_VESTREL__BUTTON_PICKUP);
        eventPoint.Active = lottery.IsBox;
        if (lottery.IsBox) ShowEventPoints(lottery.data.GachaCtrl);
    }

    void ShowEventPoints(Backend.SkMasterData.CMstGachaCtrl lottery)
    {
        point.Text = $"{EventPoints:#,0}";
        var area = (world.area.Index)UiaData.Instance.GetEventAreaIndex(lottery.Id);
        var icon = IconManager.GetIcon("icon", GameData.Instance.GetEventIconName(area));
        eventIcon.Sprite = icon;
        singleBoxButton_.Object.Find("SupportImage")!.Get<Image>()!.Sprite = icon;
        multiBoxButton_.Object.Find("SupportImage")!.Get<Image>()!.Sprite = icon;
    }

    static bool HasProbabilities(UiaCachePaymentProductGacha.CGachaSet lottery) =>
        lottery.GetProbabilityAll()?.ProbabilityPerGroupKey.Count > 0 || lottery.GetProbabilityFixed()?.ProbabilityPerGroupKey.Count > 0;

    /// <summary>Returns whether the lottery can give at least one of the characters that it features.</summary>
    static bool CanGiveFeatured(UiaCachePaymentProductGacha.CGachaSet lottery) =>
        lottery.GetProbabilityAll()?.Items.Any(item => lottery.GachaCtrl.PickupCreatures.Contains(item.GetIndex())) == true;
}
