using System.Numerics;
using Quorlane.Client.Graphics;
using Quorlane.Client.Native;
using Quorlane.Client.Sound;
using Quorlane.Client.Story;
using Quorlane.Client.Ui.Gestures;

namespace Quorlane.Client.Dungeon;

// The buttons, and the touches on the floor. The game core decides what they do.
public sealed partial class DungeonMain
{
    const float ShortPress = 0.1f;
    /// <summary>How many cells a foe may be away from where the map shows it. The map only changes after a turn, so the foe may have walked on.</summary>
    const float MaxFoeDistance = 3;

    bool isWaitButtonHeld, isShortPressRunning, isGridShown;

    /// <summary>Lies behind all buttons and takes the touches on the floor.</summary>
    public SceneObject touchScreen_ { get; set; } = null!;
    /// <summary>The switch for the grid. Its lamp is on while the grid is visible.</summary>
    public SceneObject textGridDisp_ { get; set; } = null!;
    public SceneObject textMapDisp_ { get; set; } = null!;

    /// <summary>Whether the player can give orders to the party now.</summary>
    public bool IsInputEnable => IsInputEnable_ && !isTakingStairs && LongtapGauge.Current?.IsTap != true;
    [NotAuthored] public bool is_map_disp { get; private set; } = true;

    /// <summary>Whether the player can press the buttons of the run now.</summary>
    bool CanPressButtons => IsInputEnable && AreMenusClosed;

    public void OnClickItemButton() => PressBriefly(Bind.DungeonMenu_SendNativeItemButtonTouch);
    public void OnClickSkillButton() => PressBriefly(Bind.DungeonMenu_SendNativeSkillButtonTouch);
    public void OnClickFootButton() => PressBriefly(Bind.DungeonMenu_SendNativeFootButtonTouch);
    public void OnClickMenuButton() => AskForMenu(opensPartyOptions: false);
    public void OnClickWhistleButton() => PressBriefly(Bind.DungeonMenu_SendNativeWhistleButtonTouch);

    /// <summary>Called when the player wants to step onto the item ahead without picking it up.</summary>
    public void OnClickRideOnButton() => AnswerRide(true);

    /// <summary>Called when the player does not want to step onto the item ahead. The button appears again for the next item.</summary>
    public void OnClickRideOnCancelButton() => AnswerRide(false);

    public void OnClickGridDispButton()
    {
        if (!CanPressButtons) return;
        PlaySe("SE_SYS_DUN_VIEW");
        PressBriefly(Bind.DungeonMenu_SendNativeGridButtonTouch);
    }

    /// <summary>Updates the lamp beside the switch for the grid. Whether the floor has a grid is an option of the player.</summary>
    public void UpdateGridDisp()
    {
        isGridShown = GameData.Instance.ReadGameOption()[(int)Const.GameOptionIndex.GridViewMode] != 0;
        ShowLamp(textGridDisp_, isGridShown);
    }

    public void OnClickMapDispButton()
    {
        is_map_disp = !is_map_disp;
        ShowLamp(textMapDisp_, is_map_disp);
        Bind.DungeonMenu_SendNativeMapButtonTouch(is_map_disp);
    }

    public void OffMapDispButton()
    {
        if (is_map_disp) OnClickMapDispButton();
    }

    /// <summary>Called when the player presses the button for waiting. Time passes while the button is held.</summary>
    public void OnDownSteppingButton()
    {
        if (!CanPressButtons) return;
        NotifyLessonAndHideGoalFlag();
        isWaitButtonHeld = true;
        Bind.DungeonMenu_SendNativeSteppingButtonTouch(true);
    }

    public void OnUpSteppingButton()
    {
        if (!isWaitButtonHeld) return;
        isWaitButtonHeld = false;
        Bind.DungeonMenu_SendNativeSteppingButtonTouch(false);
    }

    /// <summary>Called when a finger touches the floor. The game core is only told about touches that do not begin on a button.</summary>
    public void OnDownTouchScreen()
    {
        if (IsChoosingMember) ChooseTouchedMember();
        // While a portrait or a cutscene hides the floor, touches are not meant for the floor.
        bool isFloorHidden = isPortraitShown || CutsceneSystem.Current?.IsPlaying() == true;
        if (isFloorHidden || isAutoButtonHeld || !TakesFloorTouches) return;
        NotifyTutorial();
        AutoMap.Current?.HideGoalFlag();
        // The game core only gets the touches of fingers in this list.
        InputSystem.Instance.FloorFingers.Add(touchScreen_.Get<Holdable>()!.Finger!.Id);
        PassTouchesToCore(isOn: true);
    }

    /// <summary>Called when a touch on the floor ends.</summary>
    public void OnUpTouchScreen()
    {
        // Stop passing touches to the game core, unless the player has lifted the finger: that may have been a tap, which the core must still get.
        if (!touchScreen_.Get<Holdable>()!.IsLifted) PassTouchesToCore(isOn: false);
    }

    /// <summary>Sends the party to a place that the player has tapped on the map. Returns whether the game core was told.</summary>
    public bool GoTo(MapTarget target)
    {
        var cellCenter = CenterOfCell(target.X, target.Y);
        var foe = target.IsFoe ? FoeNear(cellCenter) : null;
        bool isFoeGone = target.IsFoe && foe == null;
        if (isFoeGone || !CanPressButtons || isAutoButtonHeld) return false;
        int[] touchedModelIds = foe == null ? [] : [foe.NativeControlId];
        AutoMap.Current?.HideGoalFlag();
        PassTouchesToCore(isOn: false);
        Bind.DungeonMap_SendNativeGoal(touchedModelIds, cellCenter.X, cellCenter.Z);
        return true;
    }

    /// <summary>Sends the party to the place that the balloon describes.</summary>
    public void GoToPlaceInBalloon()
    {
        if (!CanPressButtons || isAutoButtonHeld) return;
        AutoMap.Current?.HideGoalFlag();
        PassTouchesToCore(isOn: false);
        Bind.DungeonMenu_SendNativeBalloonTouch();
    }

    /// <summary>Returns the middle of a cell in world coordinates.</summary>
    static Vector3 CenterOfCell(int x, int y) => new(-(x + 1), 0, y + 1);

    /// <summary>Returns the foe that is nearest to a place on the map; null if none is near.</summary>
    static CharacterModel? FoeNear(Vector3 position)
    {
        var visibleFoes = lunet.SceneObjectManager.Instance.GetCharacterModelList().Where(model => model.IsMonster && model.IsVisibled);
        return visibleFoes.Where(foe => Distance(foe) < MaxFoeDistance).MinBy(Distance);

        float Distance(CharacterModel model) => Vector3.Distance(model.TransformObject.Position, position);
    }

    /// <summary>Releases all buttons that the player holds, ignores his finger on the floor, and ends automatic play, even if it is locked on.</summary>
    void StopParty() => ResetTouchedEvent(keepsLockedAutoPlay: false);

    /// <summary>Like <see cref="StopParty"/>, but automatic play goes on if it is locked on.</summary>
    void ReleaseHeldButtons() => ResetTouchedEvent(keepsLockedAutoPlay: true);

    /// <param name="keepsLockedAutoPlay">Whether automatic play goes on if it is locked on. Otherwise it always ends.</param>
    public void ResetTouchedEvent(bool keepsLockedAutoPlay)
    {
        // End automatic play that is locked on. ReleaseAutoButton below would let it go on.
        if (!keepsLockedAutoPlay && isAutoLocked) DisableAutoLock(silent: true);
        // Release the ring that steers the party.
        OnUpRingButton();
        PassTouchesToCore(isOn: false);
        ReleaseAutoButton();
        // "Stepping" means that the party waits while the player holds the button.
        OnUpSteppingButton();
        GameData.Instance.HideSignsForHeldButtons();
    }

    /// <summary>Tells a lesson that the player has pressed a button. Hides the flag at the place to which he had sent the party before.</summary>
    void NotifyLessonAndHideGoalFlag()
    {
        NotifyTutorial();
        AutoMap.Current?.HideGoalFlag();
    }

    /// <summary>Tells the game core that a button is pressed, and after a moment that it is released.</summary>
    void PressBriefly(Action<bool> reportIsPressed)
    {
        if (!CanPressButtons || isAutoButtonHeld || isShortPressRunning) return;
        NotifyTutorial();
        isShortPressRunning = true;
        reportIsPressed(true);
        Run(ReleaseLater());

        async Routine ReleaseLater()
        {
            await Wait.Seconds(ShortPress);
            isShortPressRunning = false;
            reportIsPressed(false);
        }
    }

    void AnswerRide(bool rides)
    {
        if (!CanPressButtons) return;
        if (rides) PlaySe("SE_SYS_DECIDE");
        NotifyTutorial();
        rideButton_.Parent!.Scale = Vector3.Zero;
        GameData.AnswerRide(rides);
    }

    static void PassTouchesToCore(bool isOn)
    {
        GameSystem.Current?.SetTouchScreen(isOn);
    }

    static void ShowLamp(SceneObject caption, bool isOn) => caption.Parent!.Part("ImageOn").Active = isOn;

    static void PlaySe(string key)
    {
        SoundSystem.Current?.PlaySe(key);
    }
}
