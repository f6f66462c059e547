using Quorlane.Client.Hub;
using Quorlane.Client.Native;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Dispatch;

/// <summary>The map where the player chooses an area for an errand. The first tap selects an area, and the second opens it.</summary>
public sealed partial class GroundDispatchTop : FrameBase, IPointerClick
{
    public enum Mode { Story, Event }

    const float OverviewSeconds = 1, FadeSeconds = 0.2f;

    Mode mode_;

    /// <summary>0 for normal, 1 for hard, 2 for very hard.</summary>
    int difficulty_;
    world.area.Index activeArea_;
    bool isFirstStoryView_;
    GroundMapEventArea? mapEventArea_;

    public SceneObject Story { get; set; } = null!;
    public SceneObject Event { get; set; } = null!;
    public SceneObject ProgressButton { get; set; } = null!;
    public CommonTab Tab { get; set; } = null!;
    public SceneObject HardModeBackground { get; set; } = null!;
    public SceneObject[] DifficultyButtons { get; set; } = [];

    /// <summary>The name of the selected area.</summary>
    public Label AreaText { get; set; } = null!;
    public SceneObject MapEventArea { get; set; } = null!;

    /// <summary>A balloon on the tab for events. It tells that a party is away in an event area.</summary>
    public SceneObject Balloon { get; set; } = null!;

    static GameData Data => GameData.Instance;
    static WorldMapController Map => WorldMapController.Instance;

    public override void BeforeInitializeFrame(FrameOption opt) => opt.IsWorldMap = true;

    public override void OnStartFrame(FrameOption opt)
    {
        Data.UpdatePartyUnitAll();
        // The address of the screen counts difficulties from 1, this class from 0. If the address contains none, choose the first.
        int difficultyInAddress = opt.GetIntParam("Difficulty", 0);
        difficulty_ = difficultyInAddress is 2 or 3 ? difficultyInAddress - 1 : 0;
        activeArea_ = 0;
        isFirstStoryView_ = true;
        GroundMain.Instance?.SetFooterVisible(true);
        opt.IsWorldMap = true;
        opt.Background = FrameBackgroundType.None;
        opt.Particle = GroundMapMain.GetParticleByDifficulty(difficulty_);
        opt.Caption = new XString.ID(QUEST_TOP__CAPSTION).Get();
    }

    public override void OnChangeState(FrameOption opt)
    {
        var previousMode = mode_;
        // An address without a tab name opens the story. An unknown name opens the tab with the parties that are away.
        string tabName = opt.GetStringParam("Mode", $"{Mode.Story}");
        bool isKnownTab = Enum.TryParse(tabName, out Mode namedTab) && Enum.IsDefined(namedTab);
        mode_ = isKnownTab ? namedTab : TabOfPartiesAway;
        Story.Active = mode_ == Mode.Story;
        Event.Active = mode_ == Mode.Event;
        ProgressButton.Active = PartiesAway.Count > 0;
        Tab.SetTabNumber((int)mode_);
        if (mode_ == Mode.Event) Map.SetViewMode(new(WorldMapController.ViewMode.EVENT, 0, difficulty_));
        else ShowStory(opt, isJustOpened: isFirstStoryView_ || previousMode == Mode.Event);
    }

    public override void OnActivateFrame()
    {
        mapEventArea_ ??= GroundDispatchEvent.PlaceAreas(MapEventArea);
        Balloon.Active = PartiesAway.Exists(IsAtEvent);
        if (!Balloon.Active) return;
        Balloon.GetOrAdd<AlphaGroup>().Alpha = 0;
        Balloon.FadeTo(1, FadeSeconds);
    }

    public override Routine? OnDeactivateFrame()
    {
        mapEventArea_?.Object.Destroy();
        mapEventArea_ = null;
        return null;
    }

    public override void OnSaveState(FrameOption opt)
    {
        opt.UriParam["Area"] = $"{(uint)activeArea_}";
        opt.UriParam["Difficulty"] = $"{difficulty_ + 1}";
    }

    public void OnClickDifficultyButton()
    {
        difficulty_ = (difficulty_ + 1) % DifficultyButtons.Length;
        ShowDifficulty();
    }

    void ShowStory(FrameOption opt, bool isJustOpened)
    {
        activeArea_ = (world.area.Index)opt.GetIntParam("Area", 0);
        // When the player opens the map, tell him first which parties are away.
        if (isFirstStoryView_ && !opt.IsBack) OpenDispatchDialog(PartiesAway);
        bool isAreaNamed = activeArea_ != 0;
        if (!isAreaNamed) SelectAreaWhereStoryContinues();
        Map.MoveCameraTo(OverviewSeconds, 0, zoom: false);
        // Block touches until the camera has arrived.
        PromiseFactory.StartDelay(OverviewSeconds).WithScreenLock();
        Map.Initialized = true;
        if (isJustOpened) ShowDifficulty();
        isFirstStoryView_ = false;
    }

    void SelectAreaWhereStoryContinues()
    {
        // The argument "mode" has no effect.
        var currentDungeon = (dg.dungeon.Index)Bind.Dungeon_GetCurrentProgressDungeon(mode: 0);
        activeArea_ = (world.area.Index)Data.GetDungeonDataInfo(currentDungeon).AreaId;
        Map.MoveCharacterTo(activeArea_, anim: false);
    }

    void ShowDifficulty()
    {
        GroundMapMain.ShowDifficulty(difficulty_, DifficultyButtons, HardModeBackground);
        ShowArea();
    }

    void ShowArea()
    {
        Map.SetViewMode(new(WorldMapController.ViewMode.NORMAL, activeArea_, difficulty_));
        AreaText.Text = activeArea_ == 0 ? "" : Data.GetWorldAreaDataInfo(activeArea_).Name;
    }
}
