using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using static Quorlane.Client.Hub.GroundSchool3DbjectManager;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Gacha;

/// <summary>The screen that lists all open lotteries, in front of the room of the home screen.</summary>
public sealed class GroundGachaTop : FrameBase, IMenuScreen
{
    const float c_gachaCameraMoveTime = 0.25f, FirstCameraTime = 0.5f, WalkTime = 0.7f, SplashIn = 0.6f, SplashTime = 1.3f, SplashOut = 0.3f;

    const string LotteryScreen = "Gacha/GachaLottery2";

    List<GachaBannerItem> gachaList = [];
    Routine? listing;

    /// <summary>Whether the list is complete. The player cannot open a lottery before.</summary>
    bool ready;

    /// <summary>Whether the list appears without a delay. Otherwise, the party first walks to the lottery machine.</summary>
    bool appearsAtOnce;

    /// <summary>A lottery, as the screens for lotteries pass it to each other.</summary>
    /// <param name="CostsSupportPoints">Whether the draws are paid with support points.</param>
    /// <param name="IsBox">Whether the draws are from the box of an event and are paid with event points.</param>
    public sealed record GachaBannerItem(UiaCachePaymentProductGacha.CGachaSet data, bool CostsSupportPoints, bool IsBox);

    public AlphaGroup splashBg { get; set; } = null!;
    public AlphaGroup splashBanner { get; set; } = null!;
    public ScrollView scrollView { get; set; } = null!;
    public SceneObject GachaBannerBase { get; set; } = null!;
    public SceneObject Content { get; set; } = null!;
    public Label bannerCountText { get; set; } = null!;
    public AtmOfficeLady atmLady { get; set; } = null!;

    static GroundSchool3DbjectManager? Room => SchoolTop3DController.Current?.groundSchool3DObjectManager_;

    protected override GameOption.UiUnlock RequiredFeature(FrameOption opt) => GameOption.UiUnlock.Gacha;

    public override void BeforeInitializeFrame(FrameOption opt) => opt.IsSchoolTop3D = true;

    public override void OnStartFrame(FrameOption opt)
    {
        opt.Caption = new XString.ID(GACHA_TOP__CAPTION).Get();
        opt.BGM = "BGM_GACHA";
        opt.InfoButtonEntry = "LIST_GACHA";
        opt.HeaderType = GroundMainHeader.HeaderType.Gacha;
        opt.Background = FrameBackgroundType.None;
        opt.IsSchoolTop3D = true;
        // Without the 3D home room, there is no need to wait until the party has walked to the lottery machine.
        appearsAtOnce = !SchoolTop3DController.IsValid;
        ready = false;
        bannerCountText.Text = "0";
        ShowSplash(!opt.IsBack);
        ClearContentList();
        listing = Run(Redraw(opt.IsBack));
        // Remove the figure of the office lady, who stands beside the lottery machine.
        Run(atmLady.SetAtmLady(AtmOfficeLady.AtmLadyType.None, waitsForEnd: false));
    }

    public override async Routine OnLoadFrame(FrameOption opt)
    {
        float time = opt.IsBack ? c_gachaCameraMoveTime : FirstCameraTime;
        Room?.CameraMoveTo(MainCamera.Instance.GetMainCameraTransform(), GroundCameraType.GACHA_CAMERA, time);
        // Move the lottery machine to the front of the room.
        Room?.MoveTransGachaObject(isBack: false);
        Room?.PartyCharacterMoveTo(GroundCharacterMoveType.GOTO_GACHA, time);
        GameSystem.Instance.SetGroundShadowDistance(GroundSchoolTop.GetShadowDistance(GroundSchoolTop.SchoolSelectType.HOME), time);
        // Wait until the party has walked to the lottery machine.
        if (!appearsAtOnce) await Wait.Seconds(WalkTime);
    }

    public override async Routine AfterActivate(FrameOption opt) => await HintManager.Instance.CheckAndExecuteDialogFromTrigger("GACHA_TOP_START");

    /// <summary>Called when the player goes back. Waits until all lotteries are in the list, and only then lets the screen close.</summary>
    public override async Routine OnBackKeyPushed(FrameOption opt)
    {
        while (!ready && listing is { IsDone: false }) await Wait.NextFrame;
    }

    public override Routine? OnFinishFrame()
    {
        listing?.Stop();
        ClearContentList();
        var transition = GroundMain.Instance?.GetTransitionInfo();
        bool opensMenuOrLottery = transition?.PostFrame.LocalPath is "/menu/OtherTop" or $"/{LotteryScreen}";
        // Leave the camera at the machine for the menu or a lottery, but not on a new day, when the room is loaded again.
        bool keepsCamera = opensMenuOrLottery && transition is { IsBack: false } && !UiaData.Instance.GetDayChanged();
        if (keepsCamera) return null;
        Room?.CameraMoveTo(MainCamera.Instance.GetMainCameraTransform(), GroundCameraType.MAIN_CAMERA, c_gachaCameraMoveTime);
        // Move the lottery machine back to its usual place.
        Room?.MoveTransGachaObject(isBack: true);
        Room?.PartyCharacterMoveTo(GroundCharacterMoveType.GOTO_BASE_FROM_GACHA, c_gachaCameraMoveTime);
        return null;
    }

    public override bool OnCheckFinishAfterReleaseAll() => true;

    bool IMenuScreen.AnswerMenu(string entry) => entry == "gacha";
    bool IMenuScreen.LeadsCameraTo(string entry) => entry is "edit" or "school_left";

    public void OnTorihikiButton()
    {
        if (ready) Shop.LegalNotice.Open();
    }

    /// <summary>Returns all lotteries: those for jewels, those for support points, and the boxes. Some may still be locked.</summary>
    public static List<GachaBannerItem> GetTotalGachaList()
    {
        var lotteries = UiaData.Instance.Lotteries;
        return [.. lotteries.ForJewels.GachaSetList.Select(set => new GachaBannerItem(set, CostsSupportPoints: false, IsBox: false)),
            .. lotteries.ForPoints.GachaSetList.Select(set => new GachaBannerItem(set, CostsSupportPoints: true, IsBox: false)),
            .. lotteries.Boxes.GachaSetList.Select(set => new GachaBannerItem(set, CostsSupportPoints: false, IsBox: true))];
    }

    void OnClickBannerIcon(GachaBannerItem item)
    {
        if (!ready) return;
        // The lottery is locked until the player has cleared a certain dungeon. Tell him which one.
        if (item.data.IsDungeonClearRestricted)
        {
            var dungeon = GameData.Instance.GetDungeonDataInfo((dg.dungeon.Index)item.data.GachaCtrl.DungeonClearRestriction);
            string area = GameData.Instance.GetWorldAreaDataInfo((world.area.Index)dungeon.AreaId).Name;
            CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(GACHA_TOP__DIALOG_LOCKED, ("area", area), ("difficulty", dungeon.DifficultyName)));
            return;
        }
        GroundMain.SetFrame(LotteryScreen, new() { Param = new Dictionary<string, object> { ["item"] = item, ["list"] = gachaList } });
    }

    async Routine Redraw(bool isBack)
    {
        if (!isBack) await LoadBehindSplash();
        ShowSplash(false);
        // The office lady of the lottery machine bows, unless the player only comes back to this screen.
        Run(atmLady.SetAtmLady(isBack ? AtmOfficeLady.AtmLadyType.Normal : AtmOfficeLady.AtmLadyType.BowToNormal, waitsForEnd: false));
        gachaList = GetTotalGachaList();
        bannerCountText.Text = $"{gachaList.Count}";
        foreach (var box in gachaList.Where(item => item.IsBox))
        {
            // Load how many lots are left in the box, because its banner needs this number. Each box has a product for single draws.
            var productForSingleDraw = box.data.Single!;
            await UiaData.Instance.GetLotBox(productForSingleDraw.Id).Settled();
        }
        foreach (var (i, item) in gachaList.Index()) await AddBanner(i, item);
        scrollView.NormalizedPosition = new(0, 1);
        // Tell the tutorial that the list is complete, because a lesson may be waiting for it.
        GroundMain.Instance?.SendMaskEvent("GachaLoaded");
        ready = true;
    }

    async Routine LoadBehindSplash()
    {
        // Show no waiting animation here. If the server takes long, the game shows one by itself.
        await UiaData.Instance.LoadGachaProductList().Settled();
        splashBanner.Object.Tween(0, 1, SplashIn, alpha => splashBanner.Alpha = alpha);
        await Wait.Seconds(SplashTime);
        splashBg.Object.Tween(1, 0, SplashOut, alpha => splashBg.Alpha = alpha);
        await Wait.Seconds(SplashOut);
    }

    async Routine AddBanner(int index, GachaBannerItem item)
    {
        var row = GachaBannerBase.Copy(Content);
        row.GetOrAdd<GuideMaskMarker>().MarkerName = $"GachaBanner{index}";
        await row.Get<GachaBannerItemImpl>()!.Set(item);
        row.Get<AppButton>()!.Click.Add(() => OnClickBannerIcon(item));
        row.Active = true;
    }

    void ShowSplash(bool isShown)
    {
        splashBg.Object.Active = isShown;
        scrollView.Object.Active = !isShown;
        splashBg.Alpha = 1;
        splashBanner.Alpha = 0;
    }

    void ClearContentList()
    {
        foreach (var row in Content.Children.ToArray()) row.Destroy();
    }
}
