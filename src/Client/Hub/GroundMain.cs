using Quorlane.Client.Assets;
using Quorlane.Client.Features.Accounts;
using Quorlane.Client.Features.Analytics;
using Quorlane.Client.Graphics;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Sound;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Hub;

/// <summary>
/// The hub, which opens its screens by their paths. <see cref="FrameBase"/> is such a screen, and <see cref="FrameOption"/> what one asks for with it.
/// </summary>
public sealed partial class GroundMain : GameBaseMain
{
    /// <summary>Screens that are opened often, and how many copies of their layouts are made ahead.</summary>
    static readonly (string AssetName, int Num)[] PrerentInfoList = [("menu/CharcterThumbnailLarge", 3), ("menu/SchoolTop", 1)];

    bool noDayChangeCheck, hasNews;

    /// <summary>None while the player is not in the hub.</summary>
    public static GroundMain? Instance { get; private set; }

    /// <summary>The layer over the hub's screens.</summary>
    public SceneObject frameTop_ { get; set; } = null!;

    /// <summary>To be called before the hub is left: nothing of it may stay.</summary>
    public static void FinishGroundMain()
    {
        WorldMapController.DeleteInstance(destroy: true);
        SchoolTop3DController.DeleteInstance(destroy: true);
        if (ResourceCache.IsValid) ResourceCache.Instance.ClearRent();
        MainCamera.Current?.AllDestroyScreenShotTexture();
    }

    protected override void OnCreate()
    {
        // What was true of the last screen before a dungeon does not hold for the first one after it.
        Instance = this;
        isMovableRescue = false;
        base.OnCreate();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (Instance == this) Instance = null;
        // News that came while the player was leaving must not lie over the next scene.
        ScreenLocker.Current?.DropModals();
        MainCamera.Current?.SetIgnorePostEffect(false, true);
    }

    protected override async Routine MainLoop()
    {
        UiaData.Instance.SendUsedEventPointToNative();
        GameData.Instance.CleanupGameDataOnGround();
        Run(Prepare());
        // Whoever fell after the boss has still to clear the dungeon.
        if (!GameData.Instance.IsAgingMode() && GameOption.Instance.OpeningFilm == GameOption.Film.IsDue
            && GameData.Instance.GetDungeonDataInfo((dg.dungeon.Index)Const.DungeonIndex.D11001).IsCleared())
            await PlayOpening();
        MainCamera.Instance.SetMainCameraDefaultParameter();
        MainCamera.Instance.SetIgnorePostEffect(true);
        GameSystem.Instance.SetNormalShadowSetting(GameSystem.NormalShadowSetting.Ground);
        SetFrame(FirstFrame(), new() { NoFadeout = true, NoDayChangeCheck = noDayChangeCheck });
        GameData.Instance.IsHomeIn = false;
        while (GameData.IsValid)
        {
            RefreshHeader();
            if (hasNews && !ScreenLocker.IsLockedOrModal) ShowNews();
            if (UrlSchemeReceiver.HasUrlScheme() && !ScreenLocker.IsLocked && !IsLearning) FollowLink();
            await Wait.NextFrame;
        }
    }

    /// <summary>The screen that is shown hears of it, as soon as nothing lies over it and it shows nothing else.</summary>
    public static void TellNews() => Instance?.hasNews = true;

    void ShowNews()
    {
        hasNews = false;
        Step(() => CurrentScreen?.OnNews());
    }

    static async Routine Prepare()
    {
        foreach (var (layout, copies) in PrerentInfoList)
        {
            await Wait.NextFrame;
            ResourceCache.Prerent(layout, copies);
        }
    }

    static async Routine PlayOpening()
    {
        UiaData.Instance.SendLogTutotiralStep(UiaUtilPlayLog.TUTORIAL_STEP.TUTORIAL_MOVIE_02_START);
        Fader.Instance.Fadein(Fader.ColorType.BLACK, 3, FadeConst.Pattern.TOP);
        await MoviePlayer.PlayFullScreen(Instance!.Object, "mov_opening.mp4");
        MoviePlayer.Close();
        GameOption.Instance.OpeningFilm = GameOption.Film.IsSeen;
        GroundOpening.TakeAlong();
        await UiaData.Instance.KeepWhatIsDone();
    }

    /// <summary>Where a run ends, how far the opening is, and a link from outside have their say, in this order.</summary>
    string FirstFrame()
    {
        string returnFrame = GameData.Instance.InitialFrame;
        GameData.Instance.InitialFrame = "";
        noDayChangeCheck = returnFrame == "";
        if (returnFrame != "") return returnFrame;
        UiaData.Instance.BeginAwayFromHome();
        return GameOption.Instance.IsInOpening || GameData.Instance.ReadBabelDramaEnable() == 1 ? "menu/Opening" : UrlSchemeReceiver.GetUrlScheme() ?? Home + "?SceneChange=true";
    }

    /// <summary>Links wait until the player knows the way.</summary>
    static bool IsLearning => GameData.Instance.IsTutorial || GameOption.Instance.IsInOpening;

    /// <summary>A link never tears the player away from a screen that must be finished.</summary>
    void FollowLink()
    {
        string frame = UrlSchemeReceiver.GetUrlScheme()!;
        if (isMovableRescue && !ScreenLocker.IsLockedOrModal) SetFrame(frame, new() { NoFadeout = true, NoDayChangeCheck = noDayChangeCheck });
    }

    static void AskToQuit()
    {
        GroundSchoolTop.ClearHomeClickFlg();
        CommonDialog.Open(CommonDialog.Option.CONFIRM_YES_NO, Words.Of(MESSAGE_MD_BOOTSTRAP.BRENNIK_DIALOG_MSG_BACKKEY)).Done(answer =>
        {
            if (answer != 0) return;
            SoundSystem.Instance.AllStop();
            Window.IsClosing = true;
        });
    }

    /// <summary>Tells that something does not exist yet.</summary>
    /// <returns>True when the player has been told so, and should stay where they are.</returns>
    public static Promise<bool> QueryUnderConstruction() => GameData.OpenUnderConstruction
        ? Promise<bool>.Resolved(false)
        : CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(DIALOG_UNDER_CONSTRUCTION_ALERT)).Then(_ => true);

    public void QueryUnderConstructionNoTrans() =>
        CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(DIALOG_UNDER_CONSTRUCTION_ALERT_NO_TRANSITION));
}
