using Quorlane.Client.Features.Books;
using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Graphics;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Hub;

/// <summary>The details of a dungeon, in the lower part of its row: floors, boss, rewards, and the buttons for entering.</summary>
public sealed class GroundMapDungeonListItemBottom : Component
{
    /// <summary>The length in canvas units of the line on which the floors of the dungeon are marked.</summary>
    const float LineLength = 390;

    /// <summary>The rewards in their order on the screen: for every clear (2), from the boss (3), for the first clear (0), for all stars (1).</summary>
    static readonly int[] rewardOrder = [2, 3, 0, 1];

    static readonly (string Often, string Once) usualColors = ("1B7BD266", "00CCE766");
    static readonly (string Often, string Once) towerColors = ("26376766", "415eaf66");

    GroundMapDungeonListItem parent_ = null!;

    // Marks with floor numbers. They stand on a horizontal line that shows all floors of the dungeon, from the first to the last.
    public FloorSign SummaryFinalMark { get; set; } = null!;
    public FloorSign SummaryCurrentFloorMark { get; set; } = null!;
    public FloorSign SummaryPortalMark { get; set; } = null!;
    public FloorSign SummaryRescueTargetMark { get; set; } = null!;
    public Image SummaryRescueIcon { get; set; } = null!;
    public SceneObject SummaryYellowWay { get; set; } = null!;
    public Label FloorText { get; set; } = null!;
    public TempRenderImage BossImage { get; set; } = null!;
    public SceneObject BossPanel { get; set; } = null!;

    public SceneObject StartOnlyOneButton { get; set; } = null!;
    public SceneObject StartButton { get; set; } = null!;
    public SceneObject RestartButton { get; set; } = null!;
    public SceneObject ResumeButton { get; set; } = null!;
    public SceneObject CloseButton { get; set; } = null!;
    public SceneObject RewardInfoButton { get; set; } = null!;
    public SceneObject[] RewardHolders { get; set; } = [];

    // The backgrounds of the floors and of the rewards. Towers have other colours than normal dungeons.
    public Image FloorSheet { get; set; } = null!;
    public Image[] RewardSheets { get; set; } = [];

    // Clearer names for StartOnlyOneButton and RestartButton, whose names the layout prescribes.
    SceneObject WideStartButton => StartOnlyOneButton;
    SceneObject SecondWayButton => RestartButton;

    public void Redraw(GroundMapDungeonListItem parent)
    {
        parent_ = parent;
        var dungeon = parent.Dungeon;
        ShowButtons(dungeon.TotalState.portalOpenFloor);
        uint numberInArea = dungeon.Sort[1];
        StartOnlyOneButton.Get<GuideMaskMarker>()!.MarkerName = $"StartDungeon{numberInArea}";
        BossPanel.Active = dungeon.BossCreatureIndex != 0;
        BossImage.CreatureIndex = dungeon.BossCreatureIndex;
        RewardInfoButton.Active = parent.Area.CategoryInfo == world.area.Category.CATEGORY_WEEKDAY;
        // The lower 7 bits of the state contain the highest floor that was reached.
        const int ReachedFloorBits = 0x7F;
        int reachedFloor = Math.Min(dungeon.TotalState.state & ReachedFloorBits, dungeon.MaxFloor);
        var floorText = reachedFloor == 0 ? MAP_DUNGEON__TEXT_FLOORS : MAP_DUNGEON__TEXT_FLOOR_START_END;
        FloorText.Text = Words.Of(floorText, ("floor0", dungeon.MaxFloor), ("floor1", reachedFloor));
        SetBackgroundColors(parent.Area.IsBabel ? towerColors : usualColors);
        MarkFloors(dungeon.MaxFloor, dungeon.TotalState.portalOpenFloor);
        RedrawReward();
    }

    public void RedrawReward() => ShowRewards(parent_.Dungeon, RewardHolders);

    /// <summary>Shows the rewards of a dungeon, and marks those that the player already has.</summary>
    /// <param name="holders">Four objects with the layout "hub/DungeonReward".</param>
    public static void ShowRewards(dg.dungeon.DataInfo dungeon, SceneObject[] holders)
    {
        for (int i = 0; i < holders.Length; i++)
        {
            var holder = holders[i];
            var reward = dungeon.Reward(rewardOrder[i]);
            bool isFinished = dungeon.RewardFinished(rewardOrder[i]);
            var thumbnail = holder.Part<RewardThumbnail>("RewardThumbnail");
            thumbnail.Object.Active = reward != null;
            holder.Part("FinishedMark").Active = reward != null && isFinished;
            holder.Part("NoReward").Active = reward == null;
            if (reward == null) continue;
            thumbnail.ResetObjects();
            thumbnail.ShowDisable = isFinished;
            thumbnail.Reward = reward;
        }
    }

    public void OnGotoButtonClick(int usePortal) => parent_.OnGotoButtonClick(usePortal);
    public void OnRewardButtonClick() => parent_.OnRewardButtonClick();
    public void OnCloseButtonClick() => parent_.OnCloseButtonClick();

    /// <summary>Opens the page about the boss. Hides the figure of the boss in this row until the page closes.</summary>
    public void OnBossInfoButtonClick()
    {
        BossImage.Object.Active = false;
        GroundPictureBookMonsterDetail.Open(new(parent_.Dungeon.BossCreatureIndex)).Finally(() =>
        {
            if (BossImage.IsAlive()) BossImage.Object.Active = true;
        });
    }

    /// <param name="colors">Two background colours as hexadecimal digits: for rewards that the player can get often, and for those that he gets once.</param>
    void SetBackgroundColors((string Often, string Once) colors)
    {
        const int RepeatedRewards = 2;
        FloorSheet.Color = PresentationUtil.ColorFromString(colors.Often);
        for (int i = 0; i < RewardSheets.Length; i++)
            RewardSheets[i].Color = PresentationUtil.ColorFromString(i < RepeatedRewards ? colors.Often : colors.Once);
    }

    void ShowButtons(int portalFloor)
    {
        var mainButton = ChooseMainButton(portalFloor);
        SceneObject[] mainButtons = [WideStartButton, StartButton, ResumeButton, CloseButton];
        foreach (var button in mainButtons) button.Active = button == mainButton;
        // Show a button for a second way into the dungeon, such as the portal. Only the narrow StartButton leaves room for this button.
        SecondWayButton.Active = mainButton == StartButton;
        LetButtonsTellWhyLocked();
        ShowCaptions(portalFloor);
    }

    /// <summary>If the dungeon is locked, lets the buttons tell the player why, instead of leading into the dungeon.</summary>
    void LetButtonsTellWhyLocked()
    {
        string? whyLocked = parent_.WhyLocked;
        SecondWayButton.Get<AppButton>()!.Refusal = whyLocked;
        // While a party waits for rescue here, the start buttons lead to this party. This is possible even if the dungeon is locked.
        bool isPartyWaitingHere = parent_.isRescue_;
        string? whyStartIsLocked = isPartyWaitingHere ? null : whyLocked;
        WideStartButton.Get<AppButton>()!.Refusal = whyStartIsLocked;
        StartButton.Get<AppButton>()!.Refusal = whyStartIsLocked;
    }

    /// <summary>Returns the main button, which usually leads into the dungeon.</summary>
    SceneObject ChooseMainButton(int portalFloor)
    {
        // The player is in this dungeon now, so he can only close the window.
        if (parent_.isDungeon_) return CloseButton;
        bool canOnlyResume = parent_.isSuspend_ && !parent_.isRescue_;
        if (canOnlyResume) return ResumeButton;
        // Use the narrow StartButton if the SecondWayButton must fit beside it.
        return HasSecondWay(portalFloor) ? StartButton : WideStartButton;
    }

    /// <summary>Returns whether the player has two ways into the dungeon. The SecondWayButton then appears beside the StartButton.</summary>
    bool HasSecondWay(int portalFloor)
    {
        bool hasPortal = portalFloor != 0;
        bool isPartyWaitingHere = parent_.isRescue_;
        if (!isPartyWaitingHere) return hasPortal;
        // The StartButton leads to the party that waits here. Once the player has called for its rescue, he can also send another party.
        bool canSendOtherParty = HasCalledForRescue;
        bool canResumeRun = parent_.isSuspend_;
        return canResumeRun || canSendOtherParty;
    }

    void ShowCaptions(int portalFloor)
    {
        // If a party waits for rescue here, the start buttons lead to it.
        SetCaption(StartButton, Words.Of(parent_.isRescue_ ? MAP_DUNGEON_LIST_DETAILS__BUTTON_RESCUE_WAITING : MAP_DUNGEON_LIST_DETAILS__BUTTON_FIRST_FLOOR));
        // The SecondWayButton continues a suspended run, enters through the open portal, or sends another party.
        if (parent_.isSuspend_) SetCaption(SecondWayButton, Words.Of(MAP_MAIN__BUTTON_SUSPEND));
        else if (portalFloor != 0) SetCaption(SecondWayButton, Words.Of(MAP_DUNGEON_LIST_DETAILS__BUTTON__FROM_FLOOR, ("floor0", portalFloor)));
        else SetCaption(SecondWayButton, Words.Of(MAP_DUNGEON_LIST_DETAILS__BUTTON_OTHERS));
        var enterText = parent_.Dungeon.IsCleared() ? MAP_DUNGEON_LIST_DETAILS__BUTTON_ENTER_AGAIN : MAP_DUNGEON_LIST_DETAILS__BUTTON_EXPLORE;
        SetCaption(WideStartButton, Words.Of(parent_.isRescue_ ? MAP_DUNGEON_LIST_DETAILS__BUTTON_RESCUE_WAITING : enterText));

        static void SetCaption(SceneObject button, string text) => button.Part<Label>("Text").Text = text;
    }

    /// <summary>Whether one of the player's parties has called for rescue and still waits.</summary>
    static bool HasCalledForRescue => UiaData.Instance.Player.RescueRequest.IsWait;

    /// <summary>Marks where the run begins or continues, where a party waits for rescue, and the last floor.</summary>
    void MarkFloors(int floors, int portalFloor)
    {
        bool isPlayerInside = parent_.isDungeon_;
        bool isPartyInside = isPlayerInside || parent_.isSuspend_;
        // Mark one floor as the start: that of the party inside, otherwise that of the open portal, otherwise the first floor.
        bool startsAtPortal = !isPartyInside && portalFloor != 0;
        const int FirstFloor = 1;
        int startFloor = isPartyInside ? parent_.suspendFloor_ : FirstFloor;
        // PlaceMark returns the position of the mark on the line; 0 if the mark is hidden.
        float startX = PlaceMark(SummaryCurrentFloorMark, startFloor, floors, isShown: !startsAtPortal);
        float portalX = PlaceMark(SummaryPortalMark, portalFloor, floors, isShown: startsAtPortal);
        float rescueX = PlaceMark(SummaryRescueTargetMark, parent_.rescueFloor_, floors, isShown: parent_.isRescue_);
        SummaryRescueIcon.Sprite = GroundMapMain.OwnRescueIcon;
        float farthestMark = Math.Max(rescueX, Math.Max(startX, portalX));
        SummaryYellowWay.Rect!.Size = SummaryYellowWay.Rect.Size with { X = farthestMark };
        bool isPlayerOnLastFloor = isPlayerInside && startFloor == floors;
        PlaceMark(SummaryFinalMark, floors, floors, isShown: !isPlayerOnLastFloor);
    }

    /// <summary>Places a mark, and returns its distance from the first floor in canvas units; 0 if it is hidden.</summary>
    static float PlaceMark(FloorSign sign, int floor, int floors, bool isShown)
    {
        sign.Object.Active = isShown;
        if (!isShown) return 0;
        sign.Number.Text = $"{floor}F";
        float x = floors > 1 ? (floor - 1) * LineLength / (floors - 1) : 0;
        sign.Object.Rect!.AnchoredPosition = sign.Object.Rect.AnchoredPosition with { X = x };
        return x;
    }
}

/// <summary>A mark with a floor number, on the line that shows all floors of a dungeon.</summary>
public sealed class FloorSign : Component
{
    public Label Number { get; set; } = null!;
}
