using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using static Quorlane.Client.Hub.GroundSchool3DbjectManager;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Gacha;

/// <summary>All lotteries that are open. The home room stays behind the list, and its camera turns to the corner with the machine.</summary>
public sealed class GroundGachaTop : FrameBase, IMenuScreen
{
    const float c_gachaCameraMoveTime = 0.25f, FirstCameraTime = 0.5f, WalkTime = 0.7f, SplashIn = 0.6f, SplashTime = 1.3f, SplashOut = 0.3f;

    const string LotteryScreen = "Gacha/GachaLottery2";

    List<GachaBannerItem> gachaList = [];
    Routine? listing;

    /// <summary>The list is there; before, nothing can be touched.</summary>
    bool ready;

    /// <summary>There was no home room from which the camera could come.</summary>
    bool showForce_;

    /// <summary>A lottery, as its screens hand it to each other.</summary>
    /// <param name="IsFree">The points for support pay for it.</param>
    /// <param name="IsBox">The points of an event pay for it.</param>
    public sealed record GachaBannerItem(UiaCachePaymentProductGacha.CGachaSet data, bool IsFree, bool IsBox);

    public AlphaGroup splashBg { get; set; } = null!;
    public AlphaGroup splashBanner { get; set; } = null!;
    public ScrollView scrollView { get; set; } = null!;
    public SceneObject GachaBannerBase { get; set; } = null!;
    public SceneObject Content { get; set; } = null!;
    public Label bannerCountText { get; set; } = null!;
    public AtmOfficeLady atmLady { get; set; } = null!;

    static GroundSchool3DbjectManager? Room => SchoolTop3DController.Current?.groundSchool3DObjectManager_;

    protected override GameOption.UiUnlock UnlockFor(FrameOption opt) => GameOption.UiUnlock.Gacha;

    public override void BeforeInitializeFrame(FrameOption opt) => opt.IsSchoolTop3D = true;

    public override void OnStartFrame(FrameOption opt)
    {
        opt.Caption = new XString.ID(GACHA_TOP__CAPTION).Get();
        opt.BGM = "BGM_GACHA";
        opt.InfoButtonEntry = "LIST_GACHA";
        opt.HeaderType = GroundMainHeader.HeaderType.Gacha;
        opt.Background = FrameBackgroundType.None;
        opt.IsSchoolTop3D = true;
        showForce_ = !SchoolTop3DController.IsValid;
        ready = false;
        bannerCountText.Text = "0";
        ShowSplash(!opt.IsBack);
        ClearContentList();
        listing = Run(Redraw(opt.IsBack));
        Run(atmLady.SetAtmLady(AtmOfficeLady.AtmLadyType.None, false));
    }

    public override async Routine OnLoadFrame(FrameOption opt)
    {
        float time = opt.IsBack ? c_gachaCameraMoveTime : FirstCameraTime;
        Room?.CameraMoveTo(MainCamera.Instance.GetMainCameraTransform(), GroundCameraType.GACHA_CAMERA, time);
        Room?.MoveTransGachaObject(false);
        Room?.PartyCharacterMoveTo(GroundCharacterMoveType.GOTO_GACHA, time);
        GameSystem.Instance.SetGroundShadowDistance(GroundSchoolTop.GetShadowDistance(GroundSchoolTop.SchoolSelectType.HOME), time);
        if (!showForce_) await Wait.Seconds(WalkTime);
    }

    public override async Routine AfterActivate(FrameOption opt) => await HintManager.Instance.CheckAndExecuteDialogFromTrigger("GACHA_TOP_START");

    /// <summary>Whoever goes back while the list is made does so as soon as it is there.</summary>
    public override async Routine OnBackKeyPushed(FrameOption opt)
    {
        while (!ready && listing is { IsDone: false }) await Wait.NextFrame;
    }

    public override Routine? OnFinishFrame()
    {
        listing?.Stop();
        ClearContentList();
        bool staysNear = GroundMain.Instance?.GetTransitionInfo() is { IsBack: false, PostFrame.LocalPath: "/menu/OtherTop" or $"/{LotteryScreen}" };
        if (staysNear && !UiaData.Instance.GetDayChanged()) return null;
        Room?.CameraMoveTo(MainCamera.Instance.GetMainCameraTransform(), GroundCameraType.MAIN_CAMERA, c_gachaCameraMoveTime);
        Room?.MoveTransGachaObject(true);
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

    /// <summary>Those for jewels, then those for points, then the boxes of events. Also such as the player cannot draw from yet.</summary>
    public static List<GachaBannerItem> GetTotalGachaList()
    {
        var lotteries = UiaData.Instance.Lotteries;
        return [.. lotteries.ForJewels.GachaSetList.Select(set => new GachaBannerItem(set, false, false)),
            .. lotteries.ForPoints.GachaSetList.Select(set => new GachaBannerItem(set, true, false)),
            .. lotteries.Boxes.GachaSetList.Select(set => new GachaBannerItem(set, false, true))];
    }

    void OnClickBannerIcon(GachaBannerItem item)
    {
        if (!ready) return;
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
        if (!isBack)
        {
            // Where this takes a while, the wait has words of its own.
            await UiaData.Instance.LoadGachaProductList().Settled();
            splashBanner.Object.Tween(0, 1, SplashIn, alpha => splashBanner.Alpha = alpha);
            await Wait.Seconds(SplashTime);
            splashBg.Object.Tween(1, 0, SplashOut, alpha => splashBg.Alpha = alpha);
            await Wait.Seconds(SplashOut);
        }
        ShowSplash(false);
        Run(atmLady.SetAtmLady(isBack ? AtmOfficeLady.AtmLadyType.Normal : AtmOfficeLady.AtmLadyType.BowToNormal, false));
        gachaList = GetTotalGachaList();
        bannerCountText.Text = $"{gachaList.Count}";
        foreach (var box in gachaList.Where(item => item.IsBox)) await UiaData.Instance.GetLotBox(box.data.Single!.Id).Settled();
        foreach (var (at, item) in gachaList.Index())
        {
            var row = GachaBannerBase.Copy(Content);
            row.GetOrAdd<GuideMaskMarker>().MarkerName = $"GachaBanner{at}";
            await row.Get<GachaBannerItemImpl>()!.Set(item);
            row.Get<AppButton>()!.Click.Add(() => OnClickBannerIcon(item));
            row.Active = true;
        }
        scrollView.NormalizedPosition = new(0, 1);
        GroundMain.Instance?.SendMaskEvent("GachaLoaded");
        ready = true;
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
