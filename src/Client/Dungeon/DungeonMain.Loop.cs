using Quorlane.Client.Graphics;
using Quorlane.Client.Hub;
using Quorlane.Client.Native;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Sound;
using static Quorlane.Records.Const;

namespace Quorlane.Client.Dungeon;

// The course of a run. The game core plays until the run is over, and then the party goes home.
public sealed partial class DungeonMain
{
    const float SuspendTime = 0.5f, MusicFade = 0.25f;

    // The first two dungeons of the story, in the versions for new players.
    const int FirstOpeningDungeon = DungeonIndex.D01050, SecondOpeningDungeon = DungeonIndex.D01051;

    /// <summary>When the main story has reached this progress, clearing a dungeon no longer advances it.</summary>
    const int LastProgress = 4000;

    /// <summary>Whether the game goes back to the title after the run.</summary>
    [NotAuthored] public bool isGameRestart { get; set; }

    /// <summary>Whether the player wants to enter the same dungeon again.</summary>
    [NotAuthored] public bool isRetryThisDungeon { get; set; }

    /// <summary>Whether the run has ended, and the player sees its results.</summary>
    [NotAuthored] public bool IsResultSequance { get; private set; }

    protected override async Routine MainLoop()
    {
        var backgroundBeforeRun = MainCamera.Instance.GetBackgroundColor();
        BeginRun();
        while (!HasEnded && !IsReturningToTitle)
        {
            await WaitUnlessReturningToTitle(ServeRequestsOfCore());
            SendRunLogs();
            await Wait.NextFrame;
        }
        StopParty();
        CloseMenus();
        // If the run has not ended, the game goes back to the title, and the player can continue the saved run later.
        if (HasEnded) await EndRun();
        await LeaveRun(backgroundBeforeRun);
    }

    static bool HasEnded => GameSceneManager.Instance.GetNativeDungeonSceneResultValue() == 1;

    async Routine EndRun()
    {
        IsResultSequance = true;
        isStoryOpening = GameOption.Instance.IsInOpening;
        // Wait until the screenshot for the results is taken.
        while (MainCamera.Instance.IsRequestScreenShot) await Wait.NextFrame;
        var ending = RunEnding.Read();
        var dungeon = Dungeon;
        if (ending.Result == DungeonResultCode.Clear) AdvanceStory(dungeon);
        ShowLoadingSign();
        if (ending.Result == DungeonResultCode.Suspend) await Wait.Seconds(SuspendTime);
        LeaveFloor();
        await ExitDungeon(ending);

        HideInterface();
        // An error while saving can force the game to go back to the title.
        bool showsResults = !IsReturningToTitle && !IsSentByStory(dungeon);
        if (showsResults) await WaitUnlessReturningToTitle(ShowResult(ending.Result, dungeon));
        ChooseNextScreen(dungeon, ending.Result);
    }

    static void ShowLoadingSign() => Fader.Instance.RequestEnableLoading(true);

    static void LeaveFloor()
    {
        SoundSystem.Instance.StopBgm(channel: 0, MusicFade);
        // Stop darkening the part of the floor that the party cannot see.
        SpotView.Instance.SetSpotType((int)SpotView.Type.NONE);
        GameSceneManager.Instance.ClearNativeDungeonSceneResultParameter();
    }

    void HideInterface()
    {
        SetDispAllUI(false);
        Banner.Instance.SetVisible(false, bFadeOut: true);
    }

    /// <summary>Waits until a routine ends, but stops it if the game has to go back to the title.</summary>
    async Routine WaitUnlessReturningToTitle(Routine routine)
    {
        try { while (!routine.IsDone && !IsReturningToTitle) await Wait.NextFrame; }
        finally { routine.Stop(); }
        // If the routine has failed, throw its error here. A routine that was only stopped has not failed.
        if (routine.Error is not RoutineStoppedException) await routine;
    }

    void BeginRun()
    {
        MainCamera.Instance.SetBackgroundColor(Color.Black);
        Fader.Instance.Fadeout(Fader.ColorType.BLACK, 0, FadeConst.Pattern.TOP);
        MainCamera.Instance.SetMainCameraDefaultParameter();
        // Let the game core move the camera.
        MainCamera.Instance.NativeCameraUpdateEnable = true;
        MainCamera.Instance.SetIgnorePostEffect(false, bForce: true);
        GameSystem.Instance.SetNormalShadowSetting(GameSystem.NormalShadowSetting.Dungeon);
        GameData.Instance.UpdatePartyWarehouse(detail: true);
        GameSceneManager.Instance.ExecuteNativeScene(GameSceneManager.NativeSceneType.DUNGEON);
        UpdatePartyPresetNo();
        var dungeon = Dungeon;
        // Save the state of the map, so that the player can see after the run what has changed.
        if (dungeon != 0) MapOpenInfo.EnterDungeon(dungeon);
    }

    /// <summary>Sends the log of the run to the server. In the first two dungeons, also sends how far the player is in the tutorial.</summary>
    static void SendRunLogs()
    {
        var dungeon = Dungeon;
        if (dungeon == 0) return;
        bool isOpeningDungeon = (int)dungeon is FirstOpeningDungeon or SecondOpeningDungeon;
        if (isOpeningDungeon && GameData.Instance.GetDungeonDataInfo(dungeon).TutorialMode != 0) UiaData.Instance.SendLogInDungeonForTutorial(dungeon);
        UiaData.Instance.SendLogInDungeon();
    }

    /// <summary>Advances the story, because the player has cleared a dungeon.</summary>
    static void AdvanceStory(dg.dungeon.Index index)
    {
        var dungeon = GameData.Instance.GetDungeonDataInfo(index);
        bool isStoryDungeon = dungeon.DungeonCondition == DungeonCondition.StatusScenario;
        // Without a label, Dungeon_GetProgressValue returns the current progress of the main story.
        if (isStoryDungeon && Bind.Dungeon_GetProgressValue(label: null) < LastProgress) Bind.Dungeon_NextUpdateMainScenarioProgress();
        if (!GameOption.Instance.IsInOpening) return;
        if ((int)index == FirstOpeningDungeon) GameOption.Instance.OpeningState = GameOption.FirstDungeonIsCleared;
        else if ((int)index == SecondOpeningDungeon) GameOption.Instance.OpeningState = GameOption.OpeningIsOver;
    }

    async Routine LeaveRun(Color background)
    {
        MainCamera.Instance.NativeCameraUpdateEnable = false;
        MainCamera.Instance.NearCameraEnable = false;
        PassTouchesToCore(isOn: true);
        Fader.Instance.Fadeout(Fader.ColorType.BLACK, Fader.DefaultSec, FadeConst.Pattern.TOP);
        await Fader.Instance.WaitAll();
        // Let the game core close the run.
        Bind.MainFiber_GotoSceneChangeIdle();
        GameSystem.Instance.SetNormalShadowSetting(GameSystem.NormalShadowSetting.Ground);
        ShowLoadingSign();
        BMEffect.ClearResourceCache();
        ResetWorldView(background);
        // Destroy the results before the screenshots, because the results show one of the screenshots.
        results_?.Object.DestroyNow();
        MainCamera.Instance.AllDestroyScreenShotTexture();
        await OpenNextMainScene();
    }

    static void ResetWorldView(Color background)
    {
        GlobalDirectionalLight.Instance.TurnOff();
        MainCamera.Instance.SetIgnorePostEffect(true);
        MainCamera.Instance.SetMainCameraFilter(normalAdd: null, nearAdd: null, normalMultiply: null, nearMultiply: null);
        MainCamera.Instance.SetBackgroundColor(background);
    }

    /// <summary>Opens the hub, or the title if the game has to start again.</summary>
    async Routine OpenNextMainScene()
    {
        if (isGameRestart || IsReturningToTitle)
        {
            GameSceneManager.Instance.RestartApplication(bDungeonExited: true);
            return;
        }
        GameSceneManager.Instance.ExecuteChangeMainScene(GameSceneManager.MainSceneType.GROUND);
        await GameSceneManager.Instance.WaitChangeMainScene();
    }
}
