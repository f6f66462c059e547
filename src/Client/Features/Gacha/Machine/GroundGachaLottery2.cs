using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Gestures;
using Quorlane.Client.Ui.Lists;
using static Quorlane.Records.MESSAGE_MD_COMMON;
using CProduct = Quorlane.Client.Features.Shop.UiaCachePaymentProduct.CProduct;

namespace Quorlane.Client.Features.Gacha;

/// <summary>
/// Draws from one lottery at a time. Here is the screen with its ring of banners. Paying, the buttons, the machine with its film, its monitor, the cards that come
/// out of it, and the characters that it shows while it waits have a file each.
/// </summary>
public sealed partial class GroundGachaLottery2 : FrameBase, IFixedUpdate
{
    /// <summary>Seconds until the machine begins to show whom the lottery features.</summary>
    const float DisplayDelay = 0.1f;

    /// <summary>What a visit notes for the way back: the lotteries, the one that is chosen, and how the last draw was made while its results are shown.</summary>
    const string List = "list", Item = "item", Single = "single", ToTop = "totop";

    public AppRotationView gachaBannerRotateView { get; set; } = null!;
    public SceneObject gachaBannerItem { get; set; } = null!;
    public SceneObject bannerLeftButton { get; set; } = null!;
    public SceneObject bannerRightButton { get; set; } = null!;
    public SwipeController swipeController_ { get; set; } = null!;

    /// <summary>All that goes aside for a draw.</summary>
    public SceneObject gachaStartFrame_ { get; set; } = null!;
    public ResultCharaThumbnail gachaThumbnailFrame_ { get; set; } = null!;

    /// <summary>Those that the player can turn to.</summary>
    internal List<GroundGachaTop.GachaBannerItem> gachaList_ { get; private set; } = [];
    internal GroundGachaTop.GachaBannerItem? gachaSet_ { get; private set; }

    /// <summary>Only a lottery of an event has one.</summary>
    internal UiaCacheLotBox.CLotBox? lotBox { get; private set; }

    /// <summary>The ring turns, and nothing else can be done.</summary>
    public bool bannerBusy { get; private set; }
    internal bool finishingState { get; private set; }

    protected override bool TakesLinks => true;
    protected override GameOption.UiUnlock UnlockFor(FrameOption opt) => GameOption.UiUnlock.Gacha;

    /// <summary>What the player pays for with a tap. Each sort of lottery knows how it is drawn.</summary>
    internal CProduct? Product(bool single) => gachaSet_ is not { } lottery ? null : single || lottery.IsFree || lottery.IsBox ? lottery.data.Single : lottery.data.TenTimes;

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
        rarityUpFlag = 0;
        rarity5Count = 0;
        reviewCount = 0;
        GachaButtonVisible(false);
        if (!opt.IsBack)
        {
            IsProdSingle = false;
            IsThumbnailMode = false;
            IsToTopMode = false;
        }
        SetBlackFilter(true, noFade: true);
    }

    public override async Routine OnLoadFrame(FrameOption opt)
    {
        if (opt.Param is Dictionary<string, object> visit)
        {
            gachaList_ = (List<GroundGachaTop.GachaBannerItem>)visit[List];
            gachaSet_ = (GroundGachaTop.GachaBannerItem)visit[Item];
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
        var visit = opt.IsBack ? opt.Param as Dictionary<string, object> : null;
        bool showsResults = visit?.ContainsKey(Single) == true;
        var unlock = ScreenLocker.Hold();
        try
        {
            await UpdateLotBox();
            if (showsResults) ShowResultsAgain((bool)visit![Single], visit.ContainsKey(ToTop));
            else UpdateGachaExecButton(false, true);
            bannerLeftButton.Active = gachaList_.Count > 1;
            bannerRightButton.Active = gachaList_.Count > 1;
            swipeController_.Object.Active = gachaList_.Count > 1;
            gachaStartFrame_.Active = !showsResults;
            ChangeNixiTube(NixiTubeType.Idle);
            await Wait.Seconds(DisplayDelay);
            displayIndex = 0;
            if (!showsResults) StartGachaDisplay();
        }
        finally { unlock(); }
        gachaBusy = false;
        bannerBusy = false;
        GroundMain.Instance?.SendMaskEvent("GachaLoaded");
        await HintManager.Instance.CheckAndExecuteDialogFromTrigger("GACHA_TOP_START");
    }

    public override void OnSaveState(FrameOption opt)
    {
        if (opt.Param is not Dictionary<string, object> visit || gachaSet_ == null) return;
        visit[Item] = gachaSet_;
        Note(Single, IsThumbnailMode, IsProdSingle);
        Note(ToTop, IsToTopMode, true);

        void Note(string key, bool isSo, bool value)
        {
            if (isSo) visit[key] = value;
            else visit.Remove(key);
        }
    }

    public override async Routine OnFinishFrame()
    {
        finishingState = true;
        var unlock = ScreenLocker.Hold();
        try
        {
            await StopGachaDisplay();
            ChangeNixiTube(NixiTubeType.None);
            ShowHub(true);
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

    public void OpenProvisionPercentageWindow() => Guide(null);

    /// <summary>Of a box, the guide tells what is left.</summary>
    public void OnOpenCharacterCatalogWindowSingle()
    {
        if (gachaSet_ is { IsBox: true }) Guide(lotBox);
        else GroundMain.SetFrame("gacha/GachaCatalog?type=single", new() { Param = gachaSet_ });
    }

    public void OpenTorihikiWindow() => Shop.LegalNotice.Open();

    /// <summary>Such as the player can draw from. Whoever comes from a banner elsewhere finds its lottery.</summary>
    async Routine FindLottery(FrameOption opt)
    {
        await UiaData.Instance.LoadGachaProductList().Settled();
        gachaList_ = [.. GroundGachaTop.GetTotalGachaList().Where(lottery => !lottery.data.IsDungeonClearRestricted)];
        int wanted = opt.GetIntParam("gachaId", -1);
        gachaSet_ = gachaList_.Find(lottery => lottery.data.GachaCtrl.Id == wanted) ?? gachaList_.FirstOrDefault();
        if (gachaSet_ != null) opt.Param = new Dictionary<string, object> { [List] = gachaList_, [Item] = gachaSet_ };
    }

    void Turn(Func<Routine> turn)
    {
        if (gachaBusy || bannerBusy) return;
        bannerBusy = true;
        Run(TurnTo(turn));
    }

    /// <summary>Passes those that the player cannot draw from yet.</summary>
    async Routine TurnTo(Func<Routine> turn)
    {
        var unlock = ScreenLocker.Hold();
        try
        {
            do await turn();
            while (gachaList_[gachaBannerRotateView.GetSelect()].data.IsDungeonClearRestricted);
            await StopGachaDisplay();
            gachaSet_ = gachaList_[gachaBannerRotateView.GetSelect()];
            displayIndex = 0;
            await UpdateLotBox();
            UpdateGachaExecButton(false, true);
            StartGachaDisplay();
        }
        finally
        {
            unlock();
            bannerBusy = false;
        }
    }

    /// <summary>An empty box gives way to the next one before anything is offered from it.</summary>
    async Routine UpdateLotBox()
    {
        lotBox = null;
        if (gachaSet_ is not { IsBox: true, data.Single.Id: var id }) return;
        await UiaData.Instance.GetLotBox(id).Settled();
        if (UiaData.Instance.LotBoxes.Find(id).CanUpgrade) await UiaData.Instance.UpgradeBoxGacha(id).Settled();
        lotBox = UiaData.Instance.LotBoxes.Find(id);
    }

    void Guide(UiaCacheLotBox.CLotBox? box) => GroundMain.SetFrame("gacha/GachaProvisionGuide", new() { Param = new object?[] { gachaSet_, box } });

    /// <summary>While the machine works, nothing leads away from it.</summary>
    static void ShowHub(bool isShown)
    {
        if (GroundMain.Instance is not { } hub) return;
        hub.SetFooterVisible(isShown);
        hub.SetLeftSidePanelVisible(isShown);
        hub.SetHeaderButtonVisible(isShown);
        hub.Menu.Object.Active = isShown;
    }
}
