using Quorlane.Client.Assets;
using Quorlane.Client.Features.Accounts;
using Quorlane.Client.Features.Analytics;
using Quorlane.Client.Graphics;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Sound;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Hub;

/// <summary>The hub: everything between two runs, such as the home screen. Each of its screens is a <see cref="FrameBase"/>.</summary>
public sealed partial class GroundMain : GameBaseMain
{
    /// <summary>Layouts that are needed often, and how many copies of each are created in advance.</summary>
    static readonly (string AssetName, int Num)[] PrerentInfoList = [("menu/CharcterThumbnailLarge", 3), ("menu/SchoolTop", 1)];

    /// <summary>
    /// Whether the hub checks for a new day before it opens its first screen or a link. If a new day has begun, it opens the home screen instead.
    /// </summary>
    bool checksForNewDay;
    bool hasNews;

    /// <summary>The hub; null during a run and at the title.</summary>
    public static GroundMain? Instance { get; private set; }

    /// <summary>The parent of dialogs that lie over the current screen.</summary>
    public SceneObject frameTop_ { get; set; } = null!;

    /// <summary>Deletes the hub's 3D scenes, cached layouts and screenshots. Must be called before the hub is left.</summary>
    public static void FinishGroundMain()
    {
        WorldMapController.DeleteInstance(destroy: true);
        SchoolTop3DController.DeleteInstance(destroy: true);
        if (ResourceCache.IsValid) ResourceCache.Instance.ClearRent();
        MainCamera.Current?.AllDestroyScreenShotTexture();
    }

    protected override void OnCreate()
    {
        Instance = this;
        // The value is static, so it still describes the last screen before the run. Reset it.
        isMovableRescue = false;
        base.OnCreate();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (Instance == this) Instance = null;
        // Close all dialogs, because a dialog that has just opened would otherwise lie over the next scene.
        ScreenLocker.Current?.DropModals();
        MainCamera.Current?.SetIgnorePostEffect(false, true);
    }

    protected override async Routine MainLoop()
    {
        // Tell the game core how many event points the player has spent, and that the player is back in the hub.
        UiaData.Instance.SendUsedEventPointToNative();
        GameData.Instance.CleanupGameDataOnGround();
        Run(FillLayoutPools());
        if (IsOpeningFilmDue()) await PlayOpening();
        SetUpCameraAndShadows();
        string firstScreen = TakePathOfFirstScreen();
        // Open the first screen. The hub's screens are also called frames.
        SetFrame(firstScreen, new() { NoFadeout = true, NoDayChangeCheck = !checksForNewDay });
        // Reset this flag, because the player has just come back to the hub, and the home screen has not opened yet.
        GameData.Instance.IsHomeIn = false;
        while (GameData.IsValid)
        {
            RefreshHeader();
            if (hasNews && !ScreenLocker.IsLockedOrModal) ShowNews();
            if (UrlSchemeReceiver.HasUrlScheme() && !ScreenLocker.IsLocked && !IsLearning) FollowLink();
            await Wait.NextFrame;
        }
    }

    static void SetUpCameraAndShadows()
    {
        const bool IgnoresPostEffects = true;
        MainCamera.Instance.SetMainCameraDefaultParameter();
        MainCamera.Instance.SetIgnorePostEffect(IgnoresPostEffects);
        GameSystem.Instance.SetNormalShadowSetting(GameSystem.NormalShadowSetting.Ground);
    }

    /// <summary>
    /// Asks the current screen to update itself with <see cref="FrameBase.OnNews"/>, as soon as no dialog is open and the screen is not locked.
    /// </summary>
    public static void TellNews() => Instance?.hasNews = true;

    void ShowNews()
    {
        hasNews = false;
        Step(() => CurrentScreen?.OnNews());
    }

    static async Routine FillLayoutPools()
    {
        foreach (var (layout, copies) in PrerentInfoList)
        {
            await Wait.NextFrame;
            ResourceCache.Prerent(layout, copies);
        }
    }

    static bool IsOpeningFilmDue()
    {
        if (GameData.Instance.IsAgingMode() || GameOption.Instance.OpeningFilm != GameOption.Film.IsDue) return false;
        // The film is due after the first boss, but wait for the clear: the party can still be defeated on its way out.
        return GameData.Instance.GetDungeonDataInfo((dg.dungeon.Index)Const.DungeonIndex.D11001).IsCleared();
    }

    static async Routine PlayOpening()
    {
        UiaData.Instance.SendLogTutotiralStep(UiaUtilPlayLog.TUTORIAL_STEP.TUTORIAL_MOVIE_02_START);
        Fader.Instance.Fadein(Fader.ColorType.BLACK, 3, FadeConst.Pattern.TOP);
        await MoviePlayer.PlayFullScreen(Instance!.Object, "mov_opening.mp4");
        MoviePlayer.Close();
        GameOption.Instance.OpeningFilm = GameOption.Film.IsSeen;
        // The newest character has joined the player in the first dungeon.
        GroundOpening.AddNewestCharacterToParty();
        await UiaData.Instance.SaveFinishedChanges();
    }

    /// <summary>Returns the path of the first screen of the hub. If the last run has requested one, forgets this request.</summary>
    string TakePathOfFirstScreen()
    {
        // InitialFrame is the path of the screen that the last run has requested; empty for none.
        string requestedScreen = GameData.Instance.InitialFrame;
        GameData.Instance.InitialFrame = "";
        bool hasRequest = requestedScreen != "";
        // Check for a new day when the requested screen opens. If one has begun, the home screen opens instead.
        checksForNewDay = hasRequest;
        if (hasRequest) return requestedScreen;
        // If the player has not been at home today, send him there when he leaves the first screen.
        UiaData.Instance.GoHomeNextIfNewDay();
        // When the story continues in the tower, the screen of the opening sends the party there.
        if (GameOption.Instance.IsInOpening || GroundOpening.StoryContinuesInTower) return "menu/Opening";
        // Open the screen that a link from outside the game names or, without such a link, the home screen.
        return UrlSchemeReceiver.GetUrlScheme() ?? Home + "?SceneChange=true";
    }

    /// <summary>Whether the player is in a lesson or in the opening. Links from outside have to wait until both are over.</summary>
    static bool IsLearning => GameData.Instance.IsTutorial || GameOption.Instance.IsInOpening;

    /// <summary>Opens the screen that a link from outside names, unless the current screen does not allow that.</summary>
    void FollowLink()
    {
        string frame = UrlSchemeReceiver.GetUrlScheme()!;
        if (isMovableRescue && !ScreenLocker.IsLockedOrModal) SetFrame(frame, new() { NoFadeout = true, NoDayChangeCheck = !checksForNewDay });
    }

    static void AskToQuit()
    {
        const int Yes = 0;
        // If the player was pressing on the 3D home room, end that press, because buttons ignore clicks during it.
        GroundSchoolTop.ClearHomeClickFlg();
        CommonDialog.Open(CommonDialog.Option.CONFIRM_YES_NO, Words.Of(MESSAGE_MD_BOOTSTRAP.BRENNIK_DIALOG_MSG_BACKKEY)).Done(answer =>
        {
            if (answer != Yes) return;
            SoundSystem.Instance.AllStop();
            Window.IsClosing = true;
        });
    }

    /// <summary>Tells the player that a feature does not exist yet, unless <see cref="GameData.OpenUnderConstruction"/> opens it.</summary>
    /// <returns>Whether the player was told so. The caller must then not open the feature.</returns>
    public static Promise<bool> QueryUnderConstruction() => GameData.OpenUnderConstruction
        ? Promise<bool>.Resolved(false)
        : CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(DIALOG_UNDER_CONSTRUCTION_ALERT)).Then(_ => true);

    public void QueryUnderConstructionNoTrans() =>
        CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(DIALOG_UNDER_CONSTRUCTION_ALERT_NO_TRANSITION));
}
