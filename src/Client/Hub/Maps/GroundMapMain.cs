using Quorlane.Client.Features.Dispatch;
using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Native;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Sound;
using Quorlane.Client.Ui.Lists;
using static Quorlane.Records.Const;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Hub;

/// <summary>The map of the city. Here the player chooses where to go or, in dispatch mode, where to send a party.</summary>
public sealed partial class GroundMapMain : FrameBase, ILateUpdate
{
    public enum Mode { Dungeon, Dispatch }

    internal const string DungeonDifficulty = "SavedDifficulty", DispatchDifficulty = "SavedDifficulty.Dispatch";

    const float CameraTime = 0.3f;

    /// <summary>The id of the area for side stories, in which friends ask the player for help.</summary>
    const int SubStoryArea = 11838198;

    int difficulty_;
    Mode mode_;
    dg.dungeon.Index suspendDungeon_, rescueDungeon_;
    world.area.DataInfo[] areas_ = [], bannersAreas_ = [];

    public SceneObject[] DifficultyButtons { get; set; } = [];
    public SceneObject HardModeBackground { get; set; } = null!;

    /// <summary>A mark on the difficulty button. Visible if a party waits for rescue at another difficulty.</summary>
    public SceneObject RescueMark { get; set; } = null!;
    /// <summary>A mark on the difficulty button. Visible if there is an open portal at another difficulty.</summary>
    public SceneObject PortalMark { get; set; } = null!;
    /// <summary>A mark on the difficulty button. Visible if the player can open a dungeon by clearing an area at another difficulty.</summary>
    public SceneObject SubScenarioMark { get; set; } = null!;
    public BannerSelector Banner { get; set; } = null!;
    public Control NextButton { get; set; } = null!;
    public Label NextButtonText { get; set; } = null!;
    public PoolBehaviour AreaButtonPool { get; set; } = null!;
    public SceneObject SubScenarioButton { get; set; } = null!;
    public SceneObject SubScenarioOpen { get; set; } = null!;
    public SceneObject SubScenarioBoost { get; set; } = null!;
    public SceneObject SubScenarioPortal { get; set; } = null!;

    static GameData Data => GameData.Instance;
    static WorldMapController MapMain3d => WorldMapController.Instance;

    /// <summary>The key of the saved difficulty. Errands have a key of their own, because some difficulties have no errands.</summary>
    string SavedDifficulty => mode_ == Mode.Dispatch ? DispatchDifficulty : DungeonDifficulty;

    /// <summary>The area to which the map leads the player after a run, because the story continues there; 0 for none.</summary>
    static world.area.Index NextArea => MapOpenInfo.IsAvailable ? MapOpenInfo.Instance!.NextArea : 0;
    /// <summary>The area that the last run has opened, until the map has shown how it opens; 0 for none.</summary>
    static world.area.Index NewlyOpenedArea => MapOpenInfo.Instance?.IsNextAreaNew == true ? NextArea : 0;

    protected override bool TakesLinks => true;

    public override void BeforeInitializeFrame(FrameOption opt) => opt.IsWorldMap = true;

    public override void OnStartFrame(FrameOption opt)
    {
        mode_ = Enum.TryParse(opt.GetStringParam("Mode", ""), true, out Mode mode) ? mode : Mode.Dungeon;
        ChooseDifficulty(opt);
        Data.UpdatePartyUnitAll();
        DescribeFrame(opt);
        if (mode_ == Mode.Dispatch) DescribeDispatch(opt);
        else DescribeMap(opt);
        // Despite their names, these methods return dungeons: that of a suspended run, and that of a party that waits for rescue.
        suspendDungeon_ = Data.IsSuspendDungeon();
        rescueDungeon_ = Data.IsRescueDungeon();
        areas_ = FindAreas();
        ShowBanners();
    }

    void ChooseDifficulty(FrameOption opt)
    {
        int wantedDifficulty = opt.GetIntParam("Difficulty", KeyValueStore.Shared.GetInt(SavedDifficulty));
        // After a run that continues the story, always open the map at the normal difficulty.
        difficulty_ = NextArea != 0 ? 0 : Math.Clamp(wantedDifficulty, 0, DifficultyDisplayInfos.Count - 1);
        KeyValueStore.Shared.Set(SavedDifficulty, difficulty_);
    }

    void DescribeFrame(FrameOption opt)
    {
        opt.IsWorldMap = true;
        opt.ReuseFrame = true;
        // Allow links from outside the game, such as one to a call for rescue, to replace this screen.
        opt.IsMovableRescue = true;
        opt.Background = FrameBackgroundType.None;
        opt.Particle = GetParticleByDifficulty(difficulty_);
    }

    static void DescribeDispatch(FrameOption opt)
    {
        opt.Caption = new XString.ID(QUEST_TOP__CAPSTION).Get();
        opt.Subcaption = new XString.ID(QUEST_TOP__CAPSTION_SECOND).Get();
        opt.FooterType = GroundMainFooter.FooterType.Dispatch;
        opt.InfoButtonEntry = "talkhelp_dispatch";
    }

    static void DescribeMap(FrameOption opt)
    {
        opt.Caption = new XString.ID(MAP_MAIN__CAPTION).Get();
        opt.HeaderItems = [HeaderItem.Stamina, HeaderItem.UnlockKey];
        opt.FooterType = GroundMainFooter.FooterType.Map;
        opt.InfoButtonEntry = "LIST_WORLDMAP";
    }

    /// <summary>Returns the areas of the main story. A new area still looks closed, so that the player can see how it opens.</summary>
    static world.area.DataInfo[] FindAreas()
    {
        const world.Index MainStory = (world.Index)WorldIndex.TOKYO;
        world.area.DataInfo[] areas = [.. Data.GetWorldAreaDataInfoList(MainStory).OrderBy(area => area.KeySort)];
        foreach (var area in areas) area.CloseForOpenEffect = area.AreaIndex == NewlyOpenedArea;
        return areas;
    }

    public override void OnChangeState(FrameOption opt)
    {
        // The map for errands has no buttons over its lower part, so the camera moves the map to the middle of the screen.
        MapMain3d.IsCentered = mode_ == Mode.Dispatch;
        const int WholeMap = 0;
        MapMain3d.MoveCameraTo(CameraTime, WholeMap, zoom: false);
        if (NewlyOpenedArea != 0 || !MapMain3d.Initialized) PlaceLeaderInLatestArea();
        // Colour a newly opened area as closed at first, so that the player can see how it opens. With "Flip", the tiles would also turn over.
        var view = new WorldMapController.ViewModeParam(WorldMapController.ViewMode.NORMAL, MapMain3d.GetActiveArea(), difficulty_);
        MapMain3d.SetViewMode(view with { Flip = false, AreaClosedForOpenEffect = NewlyOpenedArea });
        Redraw();
    }

    void PlaceLeaderInLatestArea()
    {
        int latestNumberInStory = MapMain3d.GetMaxStage();
        var latestArea = Array.Find(areas_, area => area.FillNumber == latestNumberInStory);
        MapMain3d.MoveCharacterTo(latestArea?.AreaIndex ?? 0, anim: false);
        MapMain3d.Initialized = true;
    }

    public override async Routine AfterActivate(FrameOption opt)
    {
        if (mode_ == Mode.Dungeon && NextArea != 0) await ShowNextArea();
        else await HintManager.Instance.CheckAndExecuteDialogFromTrigger(mode_ == Mode.Dispatch ? "WORLD_MAP_DISPATCH_START" : "WORLD_MAP_START");
    }

    /// <summary>Colours the footer by difficulty again, because the hub resets the colour after <see cref="OnChangeState"/>.</summary>
    public override void OnActivateFrame() => GroundMain.Instance?.footer.SetDifficulty((CommonTab.Difficulty)difficulty_);

    public override void OnNews() => Redraw();
    public override void OnSaveState(FrameOption opt) => opt.UriParam["Difficulty"] = $"{difficulty_}";

    public void OnDifficultyButtonClick()
    {
        difficulty_ = (difficulty_ + 1) % DifficultyDisplayInfos.Count;
        KeyValueStore.Shared.Set(SavedDifficulty, difficulty_);
        MapMain3d.SetViewMode(new(WorldMapController.ViewMode.NORMAL, MapMain3d.GetActiveArea(), difficulty_));
        Redraw();
    }

    public void OnSubstoryButtonClic() => GroundMain.SetFrame($"/menu/MapDungeonList?Area={SubStoryArea}");
    public void OnEventBannerClick() => GroundMain.SetFrame($"menu/MapDungeonList?Area={bannersAreas_[Banner.CurrentIndex].Index}");

    /// <summary>Opens the dungeon where a run is suspended or, without such a run, the next dungeon of the story.</summary>
    public void OnNextSenarioClick()
    {
        bool hasSuspendedRun = suspendDungeon_ != 0;
        // Some dungeons have a second version for new players. NormalizeDungeonIndex returns the usual version.
        var dungeonIndex = hasSuspendedRun ? dg.dungeon.DataInfo.NormalizeDungeonIndex(suspendDungeon_) : NextInStory;
        if (dungeonIndex == 0) return;
        // Forget the offered helpers, so that new ones are loaded for this dungeon.
        UiaData.Instance.CacheHelper.Clear();
        var dungeon = Data.GetDungeonDataInfo(dungeonIndex);
        MoveNear((world.area.Index)dungeon.AreaId);
        GroundMain.SetFrame($"menu/MapDungeonList?Area={dungeon.AreaId}&Difficulty={dungeon.DifficultyNumber}&Dungeon={dungeon.Index}");
    }

    static dg.dungeon.Index NextInStory => (dg.dungeon.Index)Bind.Dungeon_GetCurrentProgressDungeon(0);

    void OnAreaClick(world.area.DataInfo area)
    {
        if (mode_ == Mode.Dungeon) GotoArea(area);
        else DispatchSelectArea(area);
    }

    /// <summary>Opens the errand of the party in this area. If no party is there, opens the list of dungeons to send one to.</summary>
    void DispatchSelectArea(world.area.DataInfo area)
    {
        int[] partiesOnErrand = PartiesIn(area);
        if (partiesOnErrand.Length == 0 && GroundDispatchDungeonSelect.GetDungeons(area.AreaIndex, difficulty_).Length == 0)
        {
            SoundSystem.Instance.PlaySe("SE_SYS_NO_SELECT");
            CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(QUEST_TOP__DIALOG_UNKNOWN_AREA));
            return;
        }
        SoundSystem.Instance.PlaySe("SE_SYS_DECIDE");
        if (partiesOnErrand.Length > 0) GroundMain.SetFrame($"menu/DispatchPreparation?Mode=Dispatching&Unit={partiesOnErrand[0]}");
        else OpenDispatchDungeons(area);
    }

    void OpenDispatchDungeons(world.area.DataInfo area)
    {
        MapMain3d.MoveCameraTo(duration: 1, area.AreaIndex, zoom: true);
        // The path of a screen contains the area's id as a number (Index), and not as a value of the enum (AreaIndex).
        GroundMain.SetFrame($"menu/DispatchDungeonSelect?Area={area.Index}&Difficulty={difficulty_}", new() { NoFade = true });
    }

    /// <summary>Returns the indexes of the parties that are on an errand in an area.</summary>
    static int[] PartiesIn(world.area.DataInfo area)
    {
        var units = GroundDispatchUtil.ReadPartyUnitAll();
        return [.. GroundDispatchUtil.GetDeliveryPartyIndices(units).Where(unit => units[unit].deliveryParameter0 == (int)area.AreaIndex)];
    }

    /// <returns>Whether the list of the area's dungeons opens.</returns>
    bool GotoArea(world.area.DataInfo area)
    {
        bool isAutomaticTest = Data.IsAgingMode();
        bool isInSeason = isAutomaticTest || area.IsInSeason;
        if (isInSeason && area.GetOpenedByDifficulty(difficulty_))
        {
            SoundSystem.Instance.PlaySe("SE_SYS_DECIDE");
            MoveNear(area.AreaIndex);
            GroundMain.SetFrame($"menu/MapDungeonList?Area={area.Index}&Difficulty={difficulty_}", new() { NoFade = true });
            return true;
        }
        if (!isInSeason) CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(MAP_MAIN__DIALOG_AREA_NOT_OPENED));
        else if (difficulty_ > 0) TellWhatOpensHarder(area);
        else CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(MAP_MAIN__DIALOG_AREA_AHEAD));
        SoundSystem.Instance.PlaySe("SE_SYS_CANCEL");
        return false;
    }

    void TellWhatOpensHarder(world.area.DataInfo area)
    {
        int easier = difficulty_ - 1;
        CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(MAP_MAIN__DIALOG_HARDER_CLOSED, ("area", area.Name),
            ("difficulty", Words.Of(DifficultyDisplayInfos[easier].MessageId)), ("n0", area.GetFukkoudo(easier))));
    }

    static void MoveNear(world.area.Index area)
    {
        if (MapMain3d.SignOf(area) == null) return;
        MapMain3d.MoveCharacterTo(area, anim: true);
        MapMain3d.MoveCameraTo(CameraTime, area, zoom: true);
    }
}
