using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Gestures;
using Quorlane.Client.Ui.Lists;
using static Quorlane.Records.MESSAGE_MD_COMMON;
using CProduct = Quorlane.Client.Features.Shop.UiaCachePaymentProduct.CProduct;

namespace Quorlane.Client.Features.Gacha;

/// <summary>The screen where the player draws from a lottery. In this file: the ring of banners, which leads to other lotteries.</summary>
public sealed partial class GroundGachaLottery2 : FrameBase, IFixedUpdate
{
    /// <summary>Seconds until the machine begins to present the lottery.</summary>
    const float DisplayDelay = 0.1f;

    // The keys under which the screen saves its state, so that it looks the same when the player comes back.
    /// <summary>The key in the saved state for the lotteries between which the player can change.</summary>
    const string ListKey = "list";
    /// <summary>The key in the saved state for the selected lottery.</summary>
    const string ItemKey = "item";
    /// <summary>The key in the saved state for <see cref="IsProdSingle"/>. Only saved if the results of a draw are visible.</summary>
    const string SingleDrawKey = "single";
    /// <summary>The key in the saved state for <see cref="IsToTopMode"/>. Only saved if the value is true.</summary>
    const string CanOnlyGoBackKey = "totop";

    public AppRotationView gachaBannerRotateView { get; set; } = null!;
    public SceneObject gachaBannerItem { get; set; } = null!;
    public SceneObject bannerLeftButton { get; set; } = null!;
    public SceneObject bannerRightButton { get; set; } = null!;
    public SwipeController swipeController_ { get; set; } = null!;

    /// <summary>Holds everything that is hidden during a draw.</summary>
    public SceneObject gachaStartFrame_ { get; set; } = null!;
    public ResultCharaThumbnail gachaThumbnailFrame_ { get; set; } = null!;

    /// <summary>The lotteries between which the player can change on this screen.</summary>
    internal List<GroundGachaTop.GachaBannerItem> gachaList_ { get; private set; } = [];
    internal GroundGachaTop.GachaBannerItem? gachaSet_ { get; private set; }

    /// <summary>The box of the selected lottery; null if the lottery has no box.</summary>
    internal UiaCacheLotBox.CLotBox? lotBox { get; private set; }

    /// <summary>Whether the ring of banners is turning. The player cannot draw in the meantime.</summary>
    public bool bannerBusy { get; private set; }
    internal bool finishingState { get; private set; }

    protected override bool TakesLinks => true;
    protected override GameOption.UiUnlock RequiredFeature(FrameOption opt) => GameOption.UiUnlock.Gacha;

    /// <summary>Returns the product that the player buys for a draw; null if there is none.</summary>
    internal CProduct? Product(bool isSingle)
    {
        if (gachaSet_ is not { } lottery) return null;
        bool costsPoints = lottery.CostsSupportPoints || lottery.IsBox;
        return isSingle || costsPoints ? lottery.data.Single : lottery.data.TenTimes;
    }

    public override void OnStartFrame(FrameOption opt)
    {
        opt.Caption = new XString.ID(GACHA_TOP__CAPTION).Get();
        opt.BGM = "BGM_GACHA";
        opt.InfoButtonEntry = "LIST_GACHA";
        opt.HeaderType = GroundMainHeader.HeaderType.Gacha;
        opt.Background = FrameBackgroundType.Shop;
        gachaThumbnailFrame_.Close();
        RedrawConfirmDialog_.Active = false;
        returnButton_.Active = false;
        skipButton_.Active = false;
        AnimeCtrl_.Active = false;
        ForgetRareResults();
        GachaButtonVisible(false);
        // When the player comes back to this screen, the results of his last draw appear again.
        if (!opt.IsBack) ForgetLastDraw();
        // Darken the monitor of the lottery machine.
        SetBlackFilter(true, noFade: true);
    }

    void ForgetRareResults()
    {
        rarityUpFlag = 0;
        RareResultsDrawn = 0;
        RareCharactersDrawn = 0;
    }

    void ForgetLastDraw()
    {
        WasSingleDraw = false;
        ShowsResults = false;
        CanOnlyGoBack = false;
    }

    public override async Routine OnLoadFrame(FrameOption opt)
    {
        // The player may also come from a link, which only contains the ID of the lottery.
        if (opt.Param is Dictionary<string, object> savedState)
        {
            gachaList_ = (List<GroundGachaTop.GachaBannerItem>)savedState[ListKey];
            gachaSet_ = (GroundGachaTop.GachaBannerItem)savedState[ItemKey];
        }
        else await FindLottery(opt);
        foreach (var lottery in gachaList_)
        {
            var banner = gachaBannerItem.Copy();
            await banner.Get<GachaBannerItemImpl>()!.Set(lottery);
            gachaBannerRotateView.Add(banner);
        }
        if (gachaSet_ != null) gachaBannerRotateView.SetSelect(gachaList_.IndexOf(gachaSet_));
    }

    public override async Routine AfterActivate(FrameOption opt)
    {
        if (gachaSet_ == null)
        {
            await CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(GACHA_TOP__DIALOG_NONE));
            GroundMain.Back();
            return;
        }
        var unlock = ScreenLocker.Hold();
        try { await ShowLottery(savedState: opt.IsBack ? opt.Param as Dictionary<string, object> : null); }
        finally { unlock(); }
        // From now on, the player can start a draw, or turn the ring of banners to another lottery.
        gachaBusy = false;
        bannerBusy = false;
        // Tell the tutorial that the screen is ready, because a lesson may be waiting for it.
        GroundMain.Instance?.SendMaskEvent("GachaLoaded");
        await HintManager.Instance.CheckAndExecuteDialogFromTrigger("GACHA_TOP_START");
    }

    async Routine ShowLottery(Dictionary<string, object>? savedState)
    {
        bool showsResults = savedState?.ContainsKey(SingleDrawKey) == true;
        await UpdateLotBox();
        if (showsResults) ShowResultsAgain(isSingle: (bool)savedState![SingleDrawKey], canOnlyGoBack: savedState.ContainsKey(CanOnlyGoBackKey));
        else UpdateGachaExecButton(hasResults: false, isSingle: true);
        AllowChangeOfLottery(gachaList_.Count > 1);
        gachaStartFrame_.Active = !showsResults;
        // Let the glowing tubes below the monitor show that the machine is idle.
        ChangeNixiTube(NixiTubeType.Idle);
        await Wait.Seconds(DisplayDelay);
        displayIndex = 0;
        if (!showsResults) StartGachaDisplay();
    }

    /// <summary>Shows or hides everything with which the player can change to another lottery.</summary>
    void AllowChangeOfLottery(bool isAllowed)
    {
        bannerLeftButton.Active = isAllowed;
        bannerRightButton.Active = isAllowed;
        swipeController_.Object.Active = isAllowed;
    }

    public override void OnSaveState(FrameOption opt)
    {
        if (opt.Param is not Dictionary<string, object> savedState || gachaSet_ == null) return;
        savedState[ItemKey] = gachaSet_;
        // Visible results appear again when the player comes back. The buttons below them depend on the kind of draw.
        if (ShowsResults) savedState[SingleDrawKey] = WasSingleDraw;
        else savedState.Remove(SingleDrawKey);
        if (CanOnlyGoBack) savedState[CanOnlyGoBackKey] = true;
        else savedState.Remove(CanOnlyGoBackKey);
    }

    public override async Routine OnFinishFrame()
    {
        finishingState = true;
        var unlock = ScreenLocker.Hold();
        try
        {
            await StopGachaDisplay();
            // Turn off the glowing tubes below the monitor.
            ChangeNixiTube(NixiTubeType.None);
            ShowHeaderAndFooter(true);
            returnButton_.Active = false;
            ResetBackKeyAction();
            gachaBannerRotateView.RemoveAll();
        }
        finally
        {
            unlock();
            finishingState = false;
        }
    }

    public void OnClickBannerLeftButton() => Turn(gachaBannerRotateView.ToLeft);
    public void OnClickBannerRightButton() => Turn(gachaBannerRotateView.ToRight);

    public void OpenProvisionPercentageWindow() => OpenGuide(null);

    /// <summary>Shows the characters that the lottery features. For a box, shows all prizes, and how many of each are left.</summary>
    public void OnOpenCharacterCatalogWindowSingle()
    {
        if (gachaSet_ is { IsBox: true }) OpenGuide(lotBox);
        else GroundMain.SetFrame("gacha/GachaCatalog?type=single", new() { Param = gachaSet_ });
    }

    public void OpenTorihikiWindow() => Shop.LegalNotice.Open();

    /// <summary>Loads the unlocked lotteries. Selects the lottery whose id is in the address of the screen, or the first if there is no such id.</summary>
    async Routine FindLottery(FrameOption opt)
    {
        await UiaData.Instance.LoadGachaProductList().Settled();
        gachaList_ = [.. GroundGachaTop.GetTotalGachaList().Where(lottery => !lottery.data.IsDungeonClearRestricted)];
        int wanted = opt.GetIntParam("gachaId", -1);
        gachaSet_ = gachaList_.Find(lottery => lottery.data.GachaCtrl.Id == wanted) ?? gachaList_.FirstOrDefault();
        if (gachaSet_ != null) opt.Param = new Dictionary<string, object> { [ListKey] = gachaList_, [ItemKey] = gachaSet_ };
    }

    void Turn(Func<Routine> turn)
    {
        if (gachaBusy || bannerBusy) return;
        bannerBusy = true;
        Run(TurnToOtherLottery(turn));
    }

    /// <summary>Turns the ring of banners to the next lottery that is unlocked.</summary>
    async Routine TurnToOtherLottery(Func<Routine> turn)
    {
        var unlock = ScreenLocker.Hold();
        try
        {
            do await turn();
            while (gachaList_[gachaBannerRotateView.GetSelect()].data.IsDungeonClearRestricted);
            await ShowSelectedLottery();
        }
        finally
        {
            unlock();
            bannerBusy = false;
        }
    }

    async Routine ShowSelectedLottery()
    {
        await StopGachaDisplay();
        gachaSet_ = gachaList_[gachaBannerRotateView.GetSelect()];
        displayIndex = 0;
        await UpdateLotBox();
        UpdateGachaExecButton(hasResults: false, isSingle: true);
        StartGachaDisplay();
    }

    /// <summary>Loads the box of the selected lottery. If the box is empty, replaces it with the next box.</summary>
    async Routine UpdateLotBox()
    {
        lotBox = null;
        if (gachaSet_ is not { IsBox: true, data.Single.Id: var id }) return;
        await UiaData.Instance.GetLotBox(id).Settled();
        if (UiaData.Instance.LotBoxes.Find(id).CanUpgrade) await UiaData.Instance.UpgradeBoxGacha(id).Settled();
        lotBox = UiaData.Instance.LotBoxes.Find(id);
    }

    void OpenGuide(UiaCacheLotBox.CLotBox? box) => GroundMain.SetFrame("gacha/GachaProvisionGuide", new() { Param = new object?[] { gachaSet_, box } });

    /// <summary>Shows or hides the header, footer and menu of the hub, with which the player could leave the screen.</summary>
    static void ShowHeaderAndFooter(bool isShown)
    {
        if (GroundMain.Instance is not { } hub) return;
        hub.SetFooterVisible(isShown);
        hub.SetLeftSidePanelVisible(isShown);
        hub.SetHeaderButtonVisible(isShown);
        hub.Menu.Object.Active = isShown;
    }
}
