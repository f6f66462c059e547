using Quorlane.Client.Backend;
using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Sound;
using Quorlane.Client.Ui.Lists;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Shop;

/// <summary>The shop screen. Each tab is a department that sells one kind of goods.</summary>
public sealed class GroundShopList : FrameBase, IUpdate, ScrollListBehaviour.IScrollListOwner
{
    const string Welcome = "VO_101_SHOP_01", NewLineUp = "VO_101_SHOP_06", Farewell = "VO_101_SHOP_10";
    const float FarewellTime = 1;

    /// <summary>The departments of the shop, in the order of their tabs.</summary>
    readonly ShopCounter[] counters;
    readonly DailyCounter daily;

    ShopCounter counter;
    Routine? sale;
    /// <summary>The day on which the goods were loaded. At midnight they are loaded again.</summary>
    DateTime day;

    /// <summary>The departments of the shop, each with its own tab. Links to the shop use these names.</summary>
    public enum Mode { Functional = 2, DailyShop, PointExchange, Wanted }

    public GroundShopList()
    {
        daily = new(this);
        counters = [daily, new PointCounter(this), new WantedCounter(this), new FunctionalCounter(this)];
        counter = daily;
    }

    public CommonTab Tabs { get; set; } = null!;
    public ScrollListBehaviour ScrollList { get; set; } = null!;
    public PoolBehaviour ShopItemPool { get; set; } = null!;
    public PoolBehaviour WantedListItemPool { get; set; } = null!;
    public Label ListCountText { get; set; } = null!;
    public Label NoItemText { get; set; } = null!;
    public Label WantedInfoText { get; set; } = null!;

    /// <summary>What the shopkeeper says.</summary>
    public Label InfoText { get; set; } = null!;
    /// <summary>Shows advertisements for the open department.</summary>
    public BannerSelector Banner { get; set; } = null!;

    /// <summary>The panel that shows how much the player can spend in the open department.</summary>
    public SceneObject PointPanel { get; set; } = null!;
    public Label PointTitleText { get; set; } = null!;
    public Label PointCountText { get; set; } = null!;
    public Image PointIconImage { get; set; } = null!;

    /// <summary>The panel with the button that replaces the goods of the daily shop. Hidden while the player selects several goods.</summary>
    public SceneObject UpdatePanel { get; set; } = null!;
    /// <summary>The panel with the buttons for buying several goods of the daily shop at once.</summary>
    public SceneObject BulkModePanel { get; set; } = null!;

    protected override bool TakesLinks => true;
    protected override GameOption.UiUnlock RequiredFeature(FrameOption opt) => GameOption.UiUnlock.Shop;

    public override void OnStartFrame(FrameOption opt)
    {
        opt.Caption = new XString.ID(SHOP_TOP__CAPTION).Get();
        opt.BGM = "BGM_SHOP";
        opt.InfoButtonEntry = "LIST_SHOP";
        opt.Background = FrameBackgroundType.Shop;
        opt.Particle = FrameParticleType.Ash;
        ScrollList.AwaitItems();
        string modeName = opt.GetStringParam("Mode", "");
        var requestedCounter = Array.Find(counters, counter => $"{counter.Mode}".Equals(modeName, StringComparison.OrdinalIgnoreCase));
        // If a link names a department that does not exist, open the daily shop.
        Open(requestedCounter ?? daily);
    }

    public override async Routine OnLoadFrame(FrameOption opt)
    {
        await Load();
        ReloadItems(resetScroll: true);
    }

    public override async Routine AfterActivate(FrameOption opt)
    {
        if (!opt.IsBack) SoundSystem.Instance.GroundPlayVoice(Welcome);
        await HintManager.Instance.CheckAndExecuteDialogFromTrigger("SHOP_TOP_START");
    }

    public override async Routine OnBackKeyPushed(FrameOption opt)
    {
        SoundSystem.Instance.GroundPlayVoice(Farewell);
        await PromiseFactory.StartDelay(FarewellTime).WithScreenLock();
    }

    public override void OnSaveState(FrameOption opt) => opt.UriParam["Mode"] = $"{counter.Mode}";

    /// <summary>Loads the shop again at midnight, because goods and wanted persons change then. Waits as long as a dialog is open.</summary>
    public void Update()
    {
        bool isNewDay = !SkUtil.IsSameDay(day, GameData.GetNow());
        if (isNewDay && !ScreenLocker.IsModaled) Run(BeginDay());
    }

    public void OnTabClick(int tab)
    {
        if (counters[tab] == counter) return;
        Open(counters[tab]);
        ReloadItems(resetScroll: true);
    }

    /// <summary>Opens another department while the player is already in the shop.</summary>
    public void SetTab(Mode mode) => OnTabClick(Array.FindIndex(counters, counter => counter.Mode == mode));

    public void OnUpdateButtonClick() => Serve(BuyLineUp);
    public void OnBulkModeButtonClick() => daily.ChooseSeveral(!daily.IsBulkMode);
    public void OnBulkExecuteButtonClick() => daily.BuyChosen();

    public SceneObject CreateItem(ScrollListBehaviour.ScrollItem item) => counter.CreateRow(item.Data!);

    public void DeleteItem(ScrollListBehaviour.ScrollItem item) =>
        (item.Obj!.Get<ShopPackItem>() != null ? ShopItemPool : WantedListItemPool).Release(item.Obj);

    /// <summary>Starts a sale, unless another one is still running. So a double tap does not buy twice.</summary>
    public void Serve(Func<Routine> newSale)
    {
        if (sale == null || sale.IsDone) sale = Run(newSale());
    }

    /// <summary>Updates the list of goods, and how much the player can spend.</summary>
    public void ReloadItems(bool resetScroll = false)
    {
        var offers = counter.GetItems();
        ScrollList.SetItems(offers);
        ListCountText.Text = Words.Of(SHOP_LIST__TEXT_COUNT, ("num", offers.Count));
        if (resetScroll) ScrollList.ScrollView.NormalizedPosition = new(0, 1);
        PointCountText.Text = $"{counter.Balance:#,0}";
        // The daily shop sells one product at a time or, in bulk mode, several. Each way has its own buttons.
        bool isDailyShop = counter == daily;
        UpdatePanel.Active = isDailyShop && !daily.IsBulkMode;
        BulkModePanel.Active = isDailyShop && daily.IsBulkMode;
    }

    void Open(ShopCounter newCounter)
    {
        counter = newCounter;
        daily.IsBulkMode = false;
        Tabs.SetTabNumber(Array.IndexOf(counters, counter));
        ShowCurrency(counter.Info);
        NoItemText.Text = Words.Of(counter.Info.WhenEmpty);
        ShowBanners(counter.Info);
    }

    void ShowCurrency(ShopCounter.ModeInfo info)
    {
        PointPanel.Active = info.Currency != null;
        // In the department for wanted persons, the player pays with posters instead of a currency.
        WantedInfoText.Object.Active = info.Currency == null;
        if (info.Currency is not { } currency) return;
        PointTitleText.Text = Words.Of(currency);
        PointIconImage.Sprite = IconManager.GetIcon("ui", info.Icon);
    }

    void ShowBanners(ShopCounter.ModeInfo info)
    {
        var ownBanners = SkMasterData.Instance.GetShopBanner().Where(banner => banner.ViewPosition == (int)info.BannerLabel);
        string[] banners = [.. ownBanners.Where(banner => SkUtil.IsActiveDay(banner.OpenedAt, banner.ClosedAt)).Select(banner => banner.BannerPath)];
        Banner.Object.Active = banners.Length > 0;
        Banner.SetBanners(banners);
        InfoText.Text = Words.Of(banners.Length > 0 ? info.MessageHasBanner : info.MessageNoBanner);
    }

    async Routine Load()
    {
        day = GameData.GetNow();
        await UiaData.Instance.GetMasterData().Settled();
        await UiaData.Instance.GetPaymentProductAll().Settled();
    }

    async Routine BeginDay()
    {
        await Load();
        SoundSystem.Instance.GroundPlayVoice(NewLineUp);
        Open(counter);
        ReloadItems(resetScroll: true);
    }

    /// <summary>Lets the player pay to replace the goods of the daily shop by new ones before the day is over.</summary>
    async Routine BuyLineUp()
    {
        var server = UiaData.Instance;
        // "ITEM_LIST_UPDATE" is the product that replaces the goods of the day by new ones.
        var product = server.GetMagicStoneProductsByPaymentLabel(SkConst.EPaymentLabel.ITEM_LIST_UPDATE);
        await product.Settled();
        if (!product.IsResolved) return;
        if (product.Value == null)
        {
            await server.DialogNotice(MESSAGE_MD_BOOTSTRAP.BRENNIK_DIALOG_MSG_SHOP_PRODUCT_NOT_FOUND, Sale.noDetails);
            return;
        }
        var purchase = server.PaymentPurchase(product.Value, quantity: 1);
        await purchase.Settled();
        if (!purchase.IsResolved) return;
        await server.GetPaymentProductDailyShop().Settled();
        SoundSystem.Instance.GroundPlayVoice(NewLineUp);
        ReloadItems(resetScroll: true);
    }
}
