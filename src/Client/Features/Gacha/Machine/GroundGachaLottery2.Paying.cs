using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Script;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Gacha;

// The steps of a draw, from the tap on a button to the results and the next draw.
public sealed partial class GroundGachaLottery2
{
    Action? currentBackKeyAction;

    /// <summary>The dialog after a free trial draw. The player either pays and keeps the results, or discards them.</summary>
    public SceneObject RedrawConfirmDialog_ { get; set; } = null!;
    public SceneObject returnButton_ { get; set; } = null!;

    /// <summary>Whether a draw is running.</summary>
    public bool gachaBusy { get; private set; }

    /// <summary>Whether the last draw used the product for single draws. Ten draws for jewels are a separate product.</summary>
    internal bool IsProdSingle { get; private set; }

    /// <summary>Whether the results of the last draw are visible.</summary>
    public bool IsThumbnailMode { get; private set; }
    /// <summary>True if the player can only go back from the results, because he has reached the lottery's limit or emptied its box.</summary>
    public bool IsToTopMode { get; private set; }

    // Clearer names for properties of this screen.
    bool ShowsResults { get => IsThumbnailMode; set => IsThumbnailMode = value; }
    bool CanOnlyGoBack { get => IsToTopMode; set => IsToTopMode = value; }
    bool WasSingleDraw { get => IsProdSingle; set => IsProdSingle = value; }
    int RareResultsDrawn { get => rarity5Count; set => rarity5Count = value; }
    int RareCharactersDrawn { get => reviewCount; set => reviewCount = value; }

    public void OnGachaExcute(bool isSingle)
    {
        if (bannerBusy || gachaBusy) return;
        gachaBusy = true;
        Run(Draw(isSingle));
    }

    public void OnClickReturnButton()
    {
        GachaExecClose();
        StartGachaDisplay();
        UpdateGachaExecButton(hasResults: false, isSingle: true);
    }

    public void OnClickRetryButton(bool isSingle)
    {
        if (bannerBusy || gachaBusy) return;
        GachaExecClose();
        OnGachaExcute(isSingle);
    }

    public void OnClickRedrawConfirm(bool yes)
    {
        RedrawConfirmDialog_.Active = false;
        Run(yes ? Keep() : Discard());
    }

    async Routine Draw(bool isSingle)
    {
        PrepareDraw(isSingle);
        var product = Product(isSingle)!;
        bool hasDrawn = await TryToDraw(product);
        if (!hasDrawn)
        {
            CancelDraw();
            return;
        }
        await GachaExcute(UiaData.Instance.CachePurchaseResult);
        // Usually, the player pays for each draw. In a trial lottery (IsRedraw), he only pays if he keeps the results.
        bool isPaidDraw = gachaSet_ is { data.IsRedraw: false };
        if (isPaidDraw && IsLimitReachedNow(product)) await EndFurtherDraws();
        if (ScenarioScriptManager.Instance.IsTaskExecution) ForgetResultsOfLesson();
        // Tell the tutorial that the draw is over, because a lesson may be waiting for it.
        GroundMain.Instance?.SendMaskEvent("GachaFinished");
        gachaBusy = false;
        OfferNextStep(isSingle);
    }

    void PrepareDraw(bool isSingle)
    {
        WasSingleDraw = isSingle;
        CanOnlyGoBack = false;
        RareResultsDrawn = 0;
        RareCharactersDrawn = 0;
        // Until the draw is over, the back key only tells the player that he cannot go back.
        SetBackKeyAction(OnHardReturnButton_null);
    }

    /// <summary>Returns whether the player has drawn. False if he has declined or cannot draw.</summary>
    async Routine<bool> TryToDraw(Shop.UiaCachePaymentProduct.CProduct product)
    {
        var banner = gachaBannerRotateView.GetCurrentBannerCloneObject();
        var draw = AskAndDraw(product, banner);
        await draw.Settled();
        banner?.Destroy();
        return draw.IsResolved;
    }

    void CancelDraw()
    {
        ResetBackKeyAction();
        gachaBusy = false;
        bool isScreenClosing = finishingState;
        if (!isScreenClosing) PurchaseFail();
    }

    /// <summary>Called when the player has reached the limit of the lottery.</summary>
    async Routine EndFurtherDraws()
    {
        await UiaData.Instance.LoadGachaProductListClearCache().Settled();
        CanOnlyGoBack = true;
    }

    /// <summary>Marks the results as closed, although they are visible, so that they do not appear again after the lesson.</summary>
    void ForgetResultsOfLesson()
    {
        ShowsResults = false;
        CanOnlyGoBack = false;
    }

    /// <summary>Returns whether the player has just bought a product for the last time that its limit allows.</summary>
    static bool IsLimitReachedNow(Shop.UiaCachePaymentProduct.CProduct product)
    {
        // Add 1 for the draw that the player has just bought, because BoughtQuantity was loaded before this draw.
        return product.BuyLimit >= 1 && product.BoughtQuantity + 1 >= product.BuyLimit;
    }

    /// <summary>Asks the player to confirm the price, and has the server draw. The results are then in CachePurchaseResult.</summary>
    Promise AskAndDraw(Shop.UiaCachePaymentProduct.CProduct product, SceneObject? banner) => gachaSet_ switch
    {
        { data.IsRedraw: true } => UiaData.Instance.LotteryRedrawGacha(product, numberOfGacha, banner),
        { IsBox: true } => UiaData.Instance.PurchaseBoxGacha(product, numberOfGacha, banner),
        _ => UiaData.Instance.PaymentPurchaseAtGacha(product, numberOfGacha, banner),
    };

    /// <summary>Shows the lottery again after a draw that was not paid. The player has declined or has already been told the reason.</summary>
    void PurchaseFail()
    {
        StartGachaDisplay();
        UpdateGachaExecButton(hasResults: false, isSingle: true);
    }

    void ShowResultsAgain(bool isSingle, bool canOnlyGoBack)
    {
        WasSingleDraw = isSingle;
        ShowsResults = true;
        CanOnlyGoBack = canOnlyGoBack;
        Run(gachaThumbnailFrame_.SetGachaResult(isClosed: false, rarityUpFlag: 0, isNewDraw: false));
        OfferNextStep(isSingle);
    }

    /// <summary>Shows the buttons for what the player can do after a draw.</summary>
    void OfferNextStep(bool isSingle)
    {
        if (!CanOnlyGoBack)
        {
            UpdateGachaExecButton(hasResults: true, isSingle);
            return;
        }
        GachaButtonVisible(false);
        OfferReturn();
        GroundMain.Instance?.SetFooterVisible(true);
    }

    void OfferReturn()
    {
        SetBackKeyAction(OnClickReturnButton);
        returnButton_.Active = true;
    }

    async Routine Keep()
    {
        int answer = await CommonDialog.Open(CommonDialog.Option.CONFIRM_OK_CANCEL, Words.Of(GACHA_REDRAW_CONFIRM2_TEXT));
        bool keeps = answer == CommonDialog.PositiveButton;
        if (!keeps)
        {
            RedrawConfirmDialog_.Active = true;
            return;
        }
        // The player only pays now, for the product with which he has drawn.
        var drawnProduct = Product(isSingle: WasSingleDraw)!;
        var keeping = UiaData.Instance.SaveRedrawGacha(drawnProduct, numberOfGacha);
        await keeping.Settled();
        if (keeping.IsResolved)
        {
            GachaExecClose();
            GroundMain.SetFrame("gacha/GachaTop", new() { ClearHistory = true });
        }
        // Tell the player why he cannot keep the results. After any other error, the game has already returned to the title.
        else if (keeping.Error is InvalidOperationException refusal) await TellRefusal(refusal.Message);
    }

    async Routine TellRefusal(string reason)
    {
        await CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, reason);
        RedrawConfirmDialog_.Active = true;
    }

    /// <summary>Discards the results of a free trial draw.</summary>
    async Routine Discard()
    {
        var lottery = gachaSet_!.data.GachaCtrl;
        int guaranteedCount = lottery.FixedRarity >= RareFrom ? lottery.FixedCount : 0;
        // Ask the player to confirm if he would lose more rare results than each draw guarantees.
        if (RareResultsDrawn > guaranteedCount)
        {
            int answer = await CommonDialog.Open(CommonDialog.Option.CONFIRM_YES_NO, Words.Of(GACHA_REDRAW_LOSES_TEXT, ("n0", RareResultsDrawn)));
            bool discards = answer == CommonDialog.PositiveButton;
            if (!discards)
            {
                RedrawConfirmDialog_.Active = true;
                return;
            }
        }
        // Go back to the lottery without keeping the results. The player has not received them yet, so this discards them.
        OnClickReturnButton();
        ShowHeaderAndFooter(true);
    }

    void SetBackKeyAction(Action action)
    {
        ResetBackKeyAction();
        currentBackKeyAction = action;
        ScreenLocker.PushBackKeyHandler(action);
    }

    void ResetBackKeyAction()
    {
        if (currentBackKeyAction is { } action) ScreenLocker.PopBackKeyHandler(action);
        currentBackKeyAction = null;
    }

    /// <summary>Called when the player presses the back key during a draw. Tells him that he cannot go back now.</summary>
    void OnHardReturnButton_null() => NotificationWindow.Instance.ShowMessage(Words.Of(GAME_MENU_BACKKEY_DISABLE));
}
