using Quorlane.Client.Graphics;

namespace Quorlane.Client.Dungeon;

// The bag and the skills come up where the buttons are. The party's plates stay in use meanwhile.
public sealed partial class DungeonMain
{
    const float GiveWayTime = 0.3f, MaskDelay = 0.5f;

    /// <summary>Until then buttons and panels are changing places. Whoever taps twice in a hurry does not mean what comes there.</summary>
    double settled;
    int lastLeader;
    float? leaderHome;

    /// <summary>Gives way to what comes up.</summary>
    public SceneObject buttonAuto { get; set; } = null!;
    public SceneObject menuButton_ { get; set; } = null!;
    /// <summary>The leader in full.</summary>
    public SceneObject objLeader_ { get; set; } = null!;
    /// <summary>The switches beside the world.</summary>
    public SceneObject sideSwitches_ { get; set; } = null!;

    int LeaderIndex => GameData.Instance.viewData_.currentFaceIndex;
    bool HasPanel => isOpenItemMenu_ || isOpenSkillMenu_;

    /// <summary>The player is to say by the plates for whom something is.</summary>
    public bool AsksForWhom => HasPanel && IsDareni;

    /// <summary>Nothing lies over the world and its buttons.</summary>
    bool HasStage => !HasPanel && Clock.Now >= settled && !ScreenLocker.IsModaled;

    /// <summary>A touch beside all buttons means a place or somebody there.</summary>
    public bool HearsFloor => HasStage || IsAiming;

    /// <summary>Looks each frame whether the game core wants something opened.</summary>
    void OpenRequestedMenus()
    {
        OpenRequestedItemMenu();
        OpenRequestedSkillMenu();
        ShowOrders();
        if (lastLeader == LeaderIndex) return;
        lastLeader = LeaderIndex;
        if (HasPanel && !IsDareni) SetCurrentChara(lastLeader);
    }

    /// <summary>Closes whatever is open when the run is over. Nobody waits for an answer any more.</summary>
    void CloseMenus()
    {
        HidePanel(itemList_.Panel);
        HidePanel(skillDialog_.Panel);
        EndPanelMenu();
    }

    void TakeStage()
    {
        ResetTouchedEvent(false);
        LogWindow.Current?.RequestDisplay(false);
    }

    void ShowPanel(DungeonPanel panel, Action back)
    {
        if (!panel.IsOpen)
        {
            GiveWay(true);
            Run(CheckMask(MaskDelay));
        }
        panel.Open(back);
    }

    void HidePanel(DungeonPanel panel)
    {
        if (!panel.IsOpen) return;
        panel.Close();
        SetCurrentChara(-1);
        GiveWay(false);
    }

    void GiveWay(bool gives)
    {
        float shown = gives ? 0 : 1;
        settled = Clock.Now + GiveWayTime;
        manualButtons.StopTweens();
        manualButtons.ScaleTo(shown, GiveWayTime, Ease.OutCubic);
        buttonAuto.ScaleTo(shown, GiveWayTime, Ease.OutCubic);
        menuButton_.Active = sideSwitches_.Active = !gives;
        // Whoever looks at a skill points at the floor behind them.
        AutoMap.Current?.Object.Get<AutoMapScaler>()?.minimapFooter.ScaleTo(shown, GiveWayTime, Ease.OutCubic);
        leaderHome ??= objLeader_.Position.X;
        objLeader_.MoveXTo(leaderHome.Value - (gives ? Engine.Screen.CanvasSize.X : 0), GiveWayTime, Ease.OutCubic);
    }

    /// <summary>A new leader comes in from the side.</summary>
    public void SetLeaderChangeCutin()
    {
        // Several in a hurry do not keep each other out of sight.
        if (HasPanel || objLeader_.IsMoving()) return;
        leaderHome ??= objLeader_.Position.X;
        objLeader_.MoveXTo(leaderHome.Value, GiveWayTime, Ease.OutCubic).From(leaderHome.Value - Engine.Screen.CanvasSize.X);
    }

    /// <summary>What a lesson points at has moved.</summary>
    async Routine CheckMask(float delay)
    {
        await Wait.Seconds(delay);
        maskManager_?.Check();
    }
}
