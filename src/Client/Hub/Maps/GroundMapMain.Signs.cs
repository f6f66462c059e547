using Quorlane.Client.PlayerData;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Hub;

// Draws what lies over the 3D map: a button at the sign of each area, and the difficulty button.
public sealed partial class GroundMapMain
{
    /// <summary>The colour of the frame around the screen for each difficulty. The frame is hidden at the normal difficulty.</summary>
    internal static readonly Color[] FrameColors = [Color.White, Color.Parse("#870010B3"), Color.Parse("#000000B3")];

    readonly List<WorldMapAreaButton> areaInfoList_ = [];

    /// <summary>Moves the buttons to the signs of their areas on the 3D map, because the camera can move.</summary>
    public void LateUpdate()
    {
        if (!WorldMapController.IsValid) return;
        foreach (var button in areaInfoList_) Follow(button.Object, MapMain3d.GetKanban(button.Area.FillNumber));
        Follow(SubScenarioButton, MapMain3d.KanbanSubScenario);
    }

    static void Follow(SceneObject button, SceneObject? sign)
    {
        if (sign != null) button.Rect!.AnchoredPosition = MainCamera.Instance.OnCanvas(sign.WorldPosition);
    }

    void ShowBanners()
    {
        bannersAreas_ = [];
        if (mode_ == Mode.Dungeon && GameOption.Instance.GetUiUnlock(GameOption.UiUnlock.WorldMapBanner))
        {
            var areas = GroundMapEventArea.GetCurrentActiveAreas(GameData.GetNow()).Where(area => area.IsAnnounced && area.RevivalBannerText != "");
            bannersAreas_ = [.. areas.OrderByDescending(area => area.KeySort)];
        }
        Banner.Object.Active = bannersAreas_.Length > 0;
        // RevivalBannerText is the name of the area's banner.
        if (bannersAreas_.Length > 0) Banner.SetBanners(bannersAreas_.Select(area => area.RevivalBannerText));
    }

    void Redraw()
    {
        areaInfoList_.Clear();
        AreaButtonPool.ReleaseAll();
        foreach (var area in areas_.Where(area => area.IsEnable)) areaInfoList_.Add(CreateButton(area));
        ShowDifficulty(difficulty_, DifficultyButtons, HardModeBackground);
        ShowMarksOnDifficultyButton();
        GroundMain.Instance?.footer.SetDifficulty((CommonTab.Difficulty)difficulty_);
        ShowNextButton();
        ShowSideStories();
    }

    WorldMapAreaButton CreateButton(world.area.DataInfo area)
    {
        var button = AreaButtonPool.Create(AreaButtonPool.Object.Parent, active: true).Get<WorldMapAreaButton>()!;
        var dungeons = area.GetDungeonsByDifficulty(difficulty_);
        bool hasRescue = dungeons.Any(dungeon => dungeon.DungeonIndex == rescueDungeon_);
        button.Redraw(area, difficulty_, hasRescue, hasPortal: dungeons.Any(HasPortal));
        button.OnClickButton = () => OnAreaClick(area);
        int? partyOnErrand = null;
        if (mode_ == Mode.Dispatch && PartiesIn(area) is [var first, ..]) partyOnErrand = first;
        button.ShowErrand(partyOnErrand);
        return button;
    }

    /// <param name="buttons">One button for each difficulty. Only that of the current difficulty is visible.</param>
    /// <param name="frame">The coloured frame around the screen, which is visible on harder maps.</param>
    internal static void ShowDifficulty(int difficulty, SceneObject[] buttons, SceneObject frame)
    {
        for (int i = 0; i < buttons.Length; i++) buttons[i].Active = i == difficulty;
        frame.Active = difficulty > 0;
        foreach (var edge in frame.GetBelow<Image>()) edge.Color = FrameColors[difficulty];
        GroundMain.Instance?.SetParticle(GetParticleByDifficulty(difficulty));
    }

    /// <summary>The icon for the player's defeated party. It shows whether the party has already been rescued.</summary>
    internal static Sprite? OwnRescueIcon
    {
        get
        {
            bool isRescued = UiaData.Instance.Player.RescueRequest.State == UiaPlayer.CRescueRequest.ERescueState.RESCUED;
            return IconManager.GetUiICon(isRescued ? "UI_Icon_Help_Recovery" : "UI_Icon_Help_Team");
        }
    }

    internal static bool HasBoost(world.area.DataInfo area) => Data.ReadBoostExecute(area.AreaIndex)
        .Any(boost => KorvoBoostExecuteResult.IsBoostEffectForArea((DungeonBoost.EffectIndex)boost.effectIndex));

    static bool HasPortal(dg.dungeon.DataInfo dungeon) => dungeon.TotalState.portalOpenFloor != 0;

    /// <summary>Shows on the difficulty button what waits at the other difficulties, such as a party that needs rescue.</summary>
    void ShowMarksOnDifficultyButton()
    {
        var otherDifficulties = Enumerable.Range(0, DifficultyDisplayInfos.Count).Where(difficulty => difficulty != difficulty_).Select(ModeOf).ToList();
        var areas = areas_.Where(area => area.IsEnable).ToList();
        var dungeons = new List<dg.dungeon.DataInfo>();
        foreach (var difficulty in otherDifficulties)
            foreach (var area in areas) dungeons.AddRange(area.GetDungeonsByDifficulty(difficulty));
        RescueMark.Active = rescueDungeon_ != 0 && dungeons.Exists(dungeon => dungeon.DungeonIndex == rescueDungeon_);
        PortalMark.Active = dungeons.Exists(HasPortal);
        // "JCost" means the conditions for entering a dungeon. Here, each is an area that the player must first clear at a certain difficulty.
        var conditions = Data.GetJCostSummary().Where(condition => otherDifficulties.Contains(condition.TargetDifficulty));
        // Tell the player that he can open a dungeon by clearing an area at another difficulty.
        SubScenarioMark.Active = !RescueMark.Active && conditions.Any(condition => IsUnfulfilled(condition, areas));

        static dg.dungeon.DifficultyMode ModeOf(int difficulty) => dg.dungeon.DifficultyMode.DIFFICULTY_MODE_NORMAL + difficulty;
    }

    /// <summary>Returns whether the player must still clear one of these areas to open a certain dungeon.</summary>
    static bool IsUnfulfilled(GameData.JCostSummary condition, List<world.area.DataInfo> areas) =>
        areas.Exists(area => area.AreaIndex == condition.TargetArea && !area.IsAllCleared(condition.TargetDifficulty));

    void ShowNextButton()
    {
        // The button continues a suspended run or, if there is none, leads to the next dungeon of the story.
        bool hasSuspendedRun = suspendDungeon_ != 0;
        var next = NextInStory;
        NextButton.Object.Active = mode_ == Mode.Dungeon;
        if (hasSuspendedRun) NextButtonText.Text = Words.Of(MAP_MAIN__BUTTON_SUSPEND);
        else NextButtonText.Text = Words.Of(next != 0 ? MAP_MAIN__BUTTON_NEXT_SCENARIO : MAP_MAIN__BUTTON_STORY_TOLD);
        bool canContinueStory = false;
        if (next != 0)
        {
            var nextArea = Data.GetWorldAreaDataInfo((world.area.Index)Data.GetDungeonDataInfo(next).AreaId);
            canContinueStory = nextArea.IsInSeason;
        }
        NextButton.Interactable = hasSuspendedRun || canContinueStory;
    }

    void ShowSideStories()
    {
        const int NormalDifficulty = 0;
        var area = Data.GetWorldAreaDataInfo((world.area.Index)SubStoryArea);
        SubScenarioButton.Active = mode_ == Mode.Dungeon && area.IsStarted;
        if (!SubScenarioButton.Active) return;
        SubScenarioOpen.Active = area.Dungeons.Any(CanBeClearedNow);
        SubScenarioBoost.Active = HasBoost(area);
        // Side stories only have dungeons of the normal difficulty.
        SubScenarioPortal.Active = area.GetDungeonsByDifficulty(NormalDifficulty).Any(HasPortal);

        bool CanBeClearedNow(dg.dungeon.DataInfo dungeon)
        {
            if (dungeon.IsCleared()) return false;
            bool mustClearOthersFirst = dungeon.GetDungeonCondition(area) == Const.DungeonCondition.StatusClose;
            if (mustClearOthersFirst) return false;
            // The dungeon can also be locked until the player has cleared another area.
            var entryConditions = Data.ReadDungeonJCostDataInfo(dungeon.DungeonIndex);
            return !dungeon.IsLocked(area, entryConditions);
        }
    }
}
