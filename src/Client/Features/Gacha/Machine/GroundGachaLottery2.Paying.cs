using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Script;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Gacha;

// From the tap to the results, and on to the next draw.
public sealed partial class GroundGachaLottery2
{
    Action? currentBackKeyAction;

    /// <summary>Asks whether the player keeps what a lottery has shown.</summary>
    public SceneObject RedrawConfirmDialog_ { get; set; } = null!;
    public SceneObject returnButton_ { get; set; } = null!;

    /// <summary>A draw is under way.</summary>
    public bool gachaBusy { get; private set; }

    /// <summary>The last draw was one from the button for a single one. Points always pay for such.</summary>
    internal bool IsProdSingle { get; private set; }

    /// <summary>The results are shown, and with the other one nothing more can be drawn.</summary>
    public bool IsThumbnailMode { get; private set; }
    public bool IsToTopMode { get; private set; }

    public void OnGachaExcute(bool single)
    {
        if (bannerBusy || gachaBusy) return;
        gachaBusy = true;
        Run(Draw(single));
    }

    public void OnClickReturnButton()
    {
        GachaExecClose();
        StartGachaDisplay();
        UpdateGachaExecButton(false, true);
    }

    public void OnClickRetryButton(bool single)
    {
        if (bannerBusy || gachaBusy) return;
        GachaExecClose();
        OnGachaExcute(single);
    }

    public void OnClickRedrawConfirm(bool yes)
    {
        RedrawConfirmDialog_.Active = false;
        Run(yes ? Keep() : LetGo());
    }

    async Routine Draw(bool single)
    {
        IsProdSingle = single;
        IsToTopMode = false;
        rarity5Count = 0;
        reviewCount = 0;
        SetBackKeyAction(OnHardReturnButton_null);
        var product = Product(single)!;
        var banner = gachaBannerRotateView.GetCurrentBannerCloneObject();
        var draw = gachaSet_ switch
        {
            { data.IsRedraw: true } => UiaData.Instance.LotteryRedrawGacha(product, numberOfGacha, banner),
            { IsBox: true } => UiaData.Instance.PurchaseBoxGacha(product, numberOfGacha, banner),
            _ => UiaData.Instance.PaymentPurchaseAtGacha(product, numberOfGacha, banner),
        };
        await draw.Settled();
        banner?.Destroy();
        if (!draw.IsResolved)
        {
            ResetBackKeyAction();
            gachaBusy = false;
            if (!finishingState) PurchaseFail();
            return;
        }
        await GachaExcute(UiaData.Instance.CachePurchaseResult);
        if (gachaSet_ is { data.IsRedraw: false } && product.BuyLimit >= 1 && product.BoughtQuantity + 1 >= product.BuyLimit)
        {
            await UiaData.Instance.LoadGachaProductListClearCache().Settled();
            IsToTopMode = true;
        }
        if (ScenarioScriptManager.Instance.IsTaskExecution)
        {
            IsThumbnailMode = false;
            IsToTopMode = false;
        }
        GroundMain.Instance?.SendMaskEvent("GachaFinished");
        gachaBusy = false;
        ShowWaysOn(single);
    }

    /// <summary>Nothing was paid. The player has heard why, or did not want it.</summary>
    void PurchaseFail()
    {
        StartGachaDisplay();
        UpdateGachaExecButton(false, true);
    }

    void ShowResultsAgain(bool single, bool isOver)
    {
        IsProdSingle = single;
        IsThumbnailMode = true;
        IsToTopMode = isOver;
        Run(gachaThumbnailFrame_.SetGachaResult(false, 0, false));
        ShowWaysOn(single);
    }

    /// <summary>Once more, or back. When the lottery has nothing more for the player, only the hub leads on.</summary>
    void ShowWaysOn(bool single)
    {
        if (!IsToTopMode) UpdateGachaExecButton(true, single);
        else
        {
            GachaButtonVisible(false);
            OfferReturn();
            GroundMain.Instance?.SetFooterVisible(true);
        }
    }

    void OfferReturn()
    {
        SetBackKeyAction(OnClickReturnButton);
        returnButton_.Active = true;
    }

    async Routine Keep()
    {
        if (await CommonDialog.Open(CommonDialog.Option.CONFIRM_OK_CANCEL, Words.Of(GACHA_REDRAW_CONFIRM2_TEXT)) != 0)
        {
            RedrawConfirmDialog_.Active = true;
            return;
        }
        var keeping = UiaData.Instance.SaveRedrawGacha(Product(IsProdSingle)!, numberOfGacha);
        await keeping.Settled();
        if (keeping.IsResolved)
        {
            GachaExecClose();
            GroundMain.SetFrame("gacha/GachaTop", new() { ClearHistory = true });
            return;
        }
        // Of anything else the player has heard already, and is on the way to the title.
        if (keeping.Error is not InvalidOperationException refusal) return;
        await CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, refusal.Message);
        RedrawConfirmDialog_.Active = true;
    }

    /// <summary>Nobody loses more very rare characters than each draw brings by a slip of the finger.</summary>
    async Routine LetGo()
    {
        int promised = gachaSet_!.data.GachaCtrl is { FixedRarity: >= RareFrom } row ? row.FixedCount : 0;
        if (rarity5Count > promised && await CommonDialog.Open(CommonDialog.Option.CONFIRM_YES_NO, Words.Of(GACHA_REDRAW_LOSES_TEXT, ("n0", rarity5Count))) != 0)
        {
            RedrawConfirmDialog_.Active = true;
            return;
        }
        OnClickReturnButton();
        ShowHub(true);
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

    /// <summary>What was paid for is shown to its end.</summary>
    void OnHardReturnButton_null() => NotificationWindow.Instance.ShowMessage(Words.Of(GAME_MENU_BACKKEY_DISABLE));
}
