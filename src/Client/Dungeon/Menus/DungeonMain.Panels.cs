using Quorlane.Client.Graphics;

namespace Quorlane.Client.Dungeon;

// The panels with the bag and the skills, which open in place of the buttons.
public sealed partial class DungeonMain
{
    const float SwapTime = 0.3f, MaskDelay = 0.5f;

    /// <summary>When buttons and panels stop moving. Earlier taps are ignored, because they were meant for the previous controls.</summary>
    double settledTime;
    int leaderInLastFrame;
    float? leaderPanelX;

    /// <summary>The button for automatic play. It is hidden while a panel is open.</summary>
    public SceneObject buttonAuto { get; set; } = null!;
    public SceneObject menuButton_ { get; set; } = null!;
    /// <summary>The panel with all values of the leader.</summary>
    public SceneObject objLeader_ { get; set; } = null!;
    SceneObject LeaderPanel => objLeader_;
    /// <summary>The switches at the edge of the screen.</summary>
    public SceneObject sideSwitches_ { get; set; } = null!;

    int LeaderIndex => GameData.Instance.viewData_.currentFaceIndex;
    bool HasPanel => isOpenItemMenu_ || isOpenSkillMenu_;

    /// <summary>Whether the player has to choose a member for an item or a skill, by tapping the member's plate.</summary>
    public bool IsChoosingMember => HasPanel && MustChooseTarget;

    /// <summary>Whether no panel or dialog covers the floor and the buttons.</summary>
    bool AreMenusClosed => !HasPanel && Clock.Now >= settledTime && !ScreenLocker.IsModaled;

    /// <summary>Whether a touch that hits no button is meant for a place or a being on the floor.</summary>
    public bool TakesFloorTouches => AreMenusClosed || IsAiming;

    /// <summary>Opens the menus that the game core has asked for. Called in each frame.</summary>
    void OpenRequestedMenus()
    {
        OpenRequestedItemMenu();
        OpenRequestedSkillMenu();
        ShowOrders();
        int leader = LeaderIndex;
        bool isNewLeader = leader != leaderInLastFrame;
        leaderInLastFrame = leader;
        // Select the plate of a new leader, unless the player is just choosing a member for an item or a skill.
        if (isNewLeader && HasPanel && !IsChoosingMember) SetCurrentChara(leader);
    }

    /// <summary>Closes all menus when the run is over. The game core does not wait for answers any more.</summary>
    void CloseMenus()
    {
        HidePanel(itemList_.Panel);
        HidePanel(skillDialog_.Panel);
        EndPanelMenu();
    }

    void PrepareForMenu()
    {
        StopParty();
        LogWindow.Current?.RequestDisplay(false);
    }

    void ShowPanel(DungeonPanel panel, Action back)
    {
        if (!panel.IsOpen)
        {
            SetButtonsVisible(false);
            Run(NotifyTutorial(MaskDelay));
        }
        panel.Open(back);
    }

    void HidePanel(DungeonPanel panel)
    {
        if (!panel.IsOpen) return;
        panel.Close();
        SetCurrentChara(-1);
        SetButtonsVisible(true);
    }

    /// <summary>Hides the buttons when a panel opens, or shows them again.</summary>
    void SetButtonsVisible(bool isVisible)
    {
        float scale = isVisible ? 1 : 0;
        // Ignore taps until all controls have reached their places.
        settledTime = Clock.Now + SwapTime;
        manualButtons.StopTweens();
        manualButtons.ScaleTo(scale, SwapTime, Ease.OutCubic);
        buttonAuto.ScaleTo(scale, SwapTime, Ease.OutCubic);
        menuButton_.Active = isVisible;
        sideSwitches_.Active = isVisible;
        // Also hide the buttons of the map, because they would take touches that are meant for the floor.
        AutoMap.Current?.Object.Get<AutoMapScaler>()?.minimapFooter.ScaleTo(scale, SwapTime, Ease.OutCubic);
        // The panel with the values of the leader leaves the screen on the left side, or comes back.
        leaderPanelX ??= LeaderPanel.Position.X;
        float leftOfScreen = leaderPanelX.Value - Engine.Screen.CanvasSize.X;
        LeaderPanel.MoveXTo(isVisible ? leaderPanelX.Value : leftOfScreen, SwapTime, Ease.OutCubic);
    }

    /// <summary>Lets the panel of a new leader slide in from the side.</summary>
    public void SetLeaderChangeCutin()
    {
        // Let a running animation end. If several quick changes restarted it, the panel would stay off the screen.
        if (HasPanel || LeaderPanel.IsMoving()) return;
        leaderPanelX ??= LeaderPanel.Position.X;
        float leftOfScreen = leaderPanelX.Value - Engine.Screen.CanvasSize.X;
        LeaderPanel.MoveXTo(leaderPanelX.Value, SwapTime, Ease.OutCubic).From(leftOfScreen);
    }

    /// <summary>Tells a lesson that the player has pressed something, so that the lesson can go on.</summary>
    void NotifyTutorial() => maskManager_?.Check();

    /// <summary>Like <see cref="NotifyTutorial()"/>, but waits until the next control of the lesson has reached its place.</summary>
    async Routine NotifyTutorial(float delay)
    {
        await Wait.Seconds(delay);
        NotifyTutorial();
    }
}
