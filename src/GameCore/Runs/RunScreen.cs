using System.Numerics;
using Quorlane.GameCore.Presentation;
using Quorlane.GameCore.Texts;
using Quorlane.Rules;
using static Quorlane.Records.FromNativeCommand;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.GameCore.Runs;

/// <summary>Plays the run turn by turn on the client's run screen, and keeps the panels, menus and messages there up to date.</summary>
sealed class RunScreen(Core core)
{
    static readonly Dictionary<Type, NativeCommand> panelCommands = new NativeCommand[]
    {
        UpdateMainPanelComplete, UpdateMainPanelPartCoord, UpdateMainPanelPartLeader, UpdateMainPanelPartMode, UpdateMainPanelPartKeyAll,
        UpdateMainPanelPartKeySmall, UpdateMainPanelPartGlobal, UpdateMainPanelPartVellin, UpdateMainPanelPartTurnPanel, UpdateMainPanelPartDisableFlag,
    }.ToDictionary(command => command.Forms[0].Type);

    KorvoMainPanelViewData panel = new();
    KorvoHintBalloonViewParameter balloon = new();
    Play? play;
    /// <summary>The member that the player controls on the screen. The run is a turn ahead, so the player may already control another member there.</summary>
    Being controlledMember = null!;
    /// <summary>The cell whose being or item is described in the balloon, a small panel on the screen.</summary>
    Cell balloonCell;
    /// <summary>The being that the balloon describes; null if there is none.</summary>
    Being? balloonBeing;
    readonly HoldTimer holdTimer = new();
    /// <summary>The <see cref="Play.Turn"/> at which the panels were last updated.</summary>
    int panelTurn;
    /// <summary>The last <see cref="Play.Turn"/> whose events were shown.</summary>
    int shownTurn;
    bool isPaused;
    /// <summary>Whether the player was warned that the run cannot be saved.</summary>
    bool isWarnedOfUnsavedRun;
    /// <summary>Whether the last finger on the screen was lifted. The client may still report the point on the ground where the finger was.</summary>
    bool isFingerLifted;
    /// <summary>Mouse wheel movement that was too small to zoom yet, in notches.</summary>
    float partOfNotch;

    public Director Director { get; } = new(core);
    /// <summary>The camera, which follows the member that the player controls.</summary>
    public RunCamera Camera { get; } = new();
    public FingerTracker Fingers { get; } = new();

    /// <summary>Called when the client begins to show the run screen.</summary>
    public void Open()
    {
        Close();
        // A Play connects a run with the player's controls, the open menu and the log.
        play = core.Runs.Play;
        // From now on, the client waits until it is told that the run is over. It must also be told if the run cannot be continued at all.
        IsEndOfRunAwaited = true;
        if (play == null) return;
        shownTurn = play.Turn;
        isWarnedOfUnsavedRun = false;
        // Drop older events, so that they are not shown.
        play.TakeNews();
        var run = play.Run;
        play.CreateStageResult = stage => StageView.Of(run, stage, core.Player);
        Director.Happened = UpdateDuringTurn;
        Director.FloorChanged = () => Refresh(play);
        Director.Open(run);
        Refresh(play);
        GiveControlToPlayer();
    }

    void GiveControlToPlayer()
    {
        Director.Signal(DungeonSignalMsg.OnEndOrderParty, DungeonSignalMsg.OnBeginPlayerInput);
        // Ask the client to show the log lines that were written before this screen was opened.
        SendToClient(new(CommandMsg.RequestDungeonLogMessage, new KorvoRequestDungeonLogMessageParameter()));
    }

    /// <summary>Sends a menu, or the new content of a panel.</summary>
    void SendToClient(MenuRequest request) => ExecuteMenu.Write(core.Commands.Next(), request);

    public bool IsOpen => play != null;
    /// <summary>Whether the client still has to be told that the run is over. This is also necessary if a saved run could not be continued.</summary>
    public bool IsEndOfRunAwaited { get; set; }
    /// <summary>Whether to tell the client now that the run is over, because the end of the run was shown completely.</summary>
    public bool HasEnded => IsEndOfRunAwaited && core.Runs.IsOver && !Director.IsBusy;
    /// <summary>Whether there is no run in progress to show.</summary>
    public bool IsIdle => play == null || play.Run.Ending != null;

    /// <summary>Stops showing the run. The run itself stays as it is.</summary>
    public void Close()
    {
        play = null;
        panel = new();
        balloon = new();
        IsEndOfRunAwaited = false;
        Director.Close();
    }

    /// <summary>Called in each frame.</summary>
    /// <param name="realSeconds">The time that has really passed.</param>
    /// <param name="gameSeconds">The time that has passed in the game; 0 while the game is paused.</param>
    public void AdvanceTime(float realSeconds, float gameSeconds)
    {
        isPaused = gameSeconds == 0;
        if (isPaused) return;
        Director.AdvanceTime(realSeconds, gameSeconds);
        if (play == null) return;
        play.Controls.AdvanceTime(gameSeconds);
        FollowFinger(play, gameSeconds);
        // If the player has just marked a cell with a first tap, show an effect there.
        if (play.TakeMarkedCell() is { } markedCell) Director.PointAt(markedCell);
    }

    /// <summary>The IDs of the 3D models under the finger, the nearest first.</summary>
    public int[] TouchedModels { get; set; } = [];

    /// <summary>Called in each frame with the place on the ground under the finger; null if there is none.</summary>
    public void Touch(Vector2? ground)
    {
        if (play == null) return;
        if (ground is not { } touchedPoint)
        {
            LeaveGround(play);
            return;
        }
        // After the finger was lifted, the client may still report the point on the ground where the finger was.
        Spot? touchedSpot = isFingerLifted ? null : FindTouchedSpot(play, TouchedModels, touchedPoint);
        UpdateTouch(play, touchedSpot);
    }

    /// <summary>Called when there is no ground under the finger, because the finger was lifted or points past the horizon.</summary>
    void LeaveGround(Play play)
    {
        // Lifting a finger that does not point at the ground is no tap.
        play.Controls.Finger.Cancel();
        // A finger that has slid past the horizon is still down. It must not count as a new touch when it comes back.
        bool isFingerDown = Fingers.FingerCount > 0;
        if (!isFingerDown) UpdateTouch(play, touchedSpot: null);
    }

    /// <summary>Tells the controls at what the finger points.</summary>
    /// <param name="touchedSpot">What is under the finger; null if the finger was lifted.</param>
    void UpdateTouch(Play play, Spot? touchedSpot)
    {
        play.Controls.Touch(touchedSpot, hasMoved: Fingers.HasMoved);
        if (Fingers.HasMoved) Fingers.MeasureFromHere();
        TouchedModels = [];
    }

    /// <summary>Sends the party to a being or a place that the player has chosen on the map.</summary>
    public void GoTo(int[] touchedModels, Vector2 ground)
    {
        if (play != null) play.Controls.AcceptTap(FindTouchedSpot(play, touchedModels, ground) with { WasTappedOnMap = true });
    }

    /// <summary>Sends the party to the cell whose being or item the balloon describes.</summary>
    public void GoToBalloon() => play?.Controls.AcceptTap(balloonCell);

    /// <summary>How far from a member's feet, in cells, a touch on his figure still selects him. Farther away, it selects the ground behind him.</summary>
    const float BodyRadius = 0.8f;

    /// <summary>Returns the being or the cell that the player points at.</summary>
    /// <param name="touchedModels">The IDs of the 3D models under the finger, the nearest first.</param>
    /// <param name="touchedPoint">The place on the ground under the finger.</param>
    Spot FindTouchedSpot(Play play, int[] touchedModels, Vector2 touchedPoint)
    {
        var cellAtPoint = CellAt(play.Run.Floor.Ground, touchedPoint);
        // Skip the controlled member, because he stands in the middle of the screen and hides others.
        int touchedId = Director.FindTouched(touchedModels, cellAtPoint, except: controlledMember);
        // If the finger also touches a fighting friend who blocks the only way to this foe, the player means the friend.
        if (play.FindFriendInFrontOf(touchedId) is { } guard && Director.IsTouched(touchedModels, guard)) return new(guard.At, guard.Id);
        // Models hide the ground, so the player may mean another cell than the one at the touched point.
        var meantCell = FindMeantCell(play.Run, touchedId, touchedModels, touchedPoint);
        bool isOnControlledMember = meantCell == controlledMember.At || IsTouchedNearFeet(controlledMember, touchedModels, touchedPoint);
        return play.SpotAt(meantCell, touchedId) with { IsOnControlledMember = isOnControlledMember };
    }

    /// <summary>Returns the cell that the player means. Models hide the ground, so this is not always the one behind the finger.</summary>
    /// <param name="touchedId">The ID of the being under the finger; 0 for none.</param>
    Cell FindMeantCell(Run run, int touchedId, int[] touchedModels, Vector2 touchedPoint)
    {
        // A touch near a friend's feet means the friend. Higher up, his body may only hide the ground that the player means.
        if (run.Party.Find(touchedId) is { } friend && IsTouchedNearFeet(friend, touchedModels, touchedPoint)) return friend.At;
        var cell = CellAt(run.Floor.Ground, touchedPoint);
        // The search for the being under the finger skips the controlled member, so check him here.
        bool isOnBeing = touchedId != 0 || Director.IsTouched(touchedModels, controlledMember);
        bool isOnItem = run.Floor.ItemAt(cell) is { IsSeen: true };
        // Return the touched cell if the player has touched a being or an item. A being may stand beside this cell: the caller finds him by touchedId.
        if (isOnBeing || isOnItem) return cell;
        // A finger on a tall object, such as a pillar, means the cell on which the object stands.
        return Director.Scenery.FindAmong(touchedModels) ?? cell;
    }

    /// <summary>Returns the cell at a place on the ground. Outside the floor, returns the nearest cell at the edge.</summary>
    static Cell CellAt(Ground floor, Vector2 place)
    {
        var cell = Grid.CellAt(place.X, place.Y);
        return new(Math.Clamp(cell.X, 0, floor.Width - 1), Math.Clamp(cell.Y, 0, floor.Height - 1));
    }

    bool IsTouchedNearFeet(Being being, int[] touchedModels, Vector2 touchedPoint)
    {
        var feet = Director.PlaceOf(being);
        return Director.IsTouched(touchedModels, being) && Vector2.Distance(touchedPoint, new(feet.X, feet.Z)) < BodyRadius;
    }

    /// <summary>A long tap that the resting finger is about to make.</summary>
    /// <param name="Effect">What the long tap will do: one of the constants of <see cref="UnderFinger"/>.</param>
    /// <param name="IsFetchedAfterReading">Whether the party fetches the item if the finger stays down after its description has opened.</param>
    readonly record struct LongTap(Cell Cell, int Effect, bool IsFetchedAfterReading);

    /// <summary>Fills the gauge beside a resting finger, and carries out the long tap when the gauge is full.</summary>
    void FollowFinger(Play play, float seconds)
    {
        // What happens if the finger stays down long enough; null for nothing.
        var nextLongTap = FindLongTap(play);
        const int NoEffect = 0;
        int effect = nextLongTap?.Effect ?? NoEffect;
        // Count less than the real time if this long tap has to take longer than usual, for example after the party has stopped for a foe.
        float countedSeconds = SecondsForGauge(play.Controls.Finger, seconds);
        // UpdateGauge returns the new percentage, or null if it has not changed. The gauge begins anew on another cell or for another effect.
        if (holdTimer.UpdateGauge(nextLongTap?.Cell, effect, countedSeconds) is { } newPercentage) ShowGauge(newPercentage, effect);
        if (nextLongTap != null && holdTimer.TakeCompletion()) PerformLongTap(play, nextLongTap.Value);
    }

    /// <summary>
    /// Returns how many seconds to add to the gauge of a long tap: fewer than have really passed if this long tap has to take longer than usual.
    /// </summary>
    float SecondsForGauge(Finger finger, float seconds)
    {
        // Once the finger has moved or made a long tap, do not count the time in which the screen still shows a turn.
        bool mustWaitForTurn = !finger.IsQuickTapSoFar && Director.IsBusy;
        // HoldFactor tells how many times longer than usual the finger must stay down. So only count a part of the time.
        return mustWaitForTurn ? 0 : seconds / finger.HoldFactor;
    }

    /// <summary>Returns the long tap that the resting finger would make; null if it has no effect or is not allowed.</summary>
    LongTap? FindLongTap(Play play)
    {
        var finger = play.Controls.Finger;
        if (play.OpenMenu != null || finger.LongTapSpot is not { } spot || play.CellMeantBy(spot) is not { } cell) return null;
        var under = UnderFinger.At(play.Run, spot, cell);
        int effect = finger.LongTapEffectFor(under);
        return play.Controls.Lesson.Allows(effect) ? new(cell, effect, under.IsFetchedAfterReading) : null;
    }

    void PerformLongTap(Play play, LongTap longTap)
    {
        var finger = play.Controls.Finger;
        switch (longTap.Effect)
        {
            case UnderFinger.LeadParty:
                play.Controls.CompleteLongTap();
                break;
            case UnderFinger.Explain:
                // Give the player time to read about the item. If the finger is still down after that, the party goes to the item.
                if (longTap.IsFetchedAfterReading) finger.WaitWhileReading();
                else finger.Cancel();
                Explain(play, longTap.Cell);
                break;
            case UnderFinger.GiveOrders:
                finger.Cancel();
                play.ToggleOrdersForAll();
                break;
        }
    }

    void ShowGauge(int percent, int effect)
    {
        var at = Fingers.FirstFinger;
        var view = new KorvoRemotePanelParameter { timer = percent, mode = effect, screen_x = (short)at.X, screen_y = (short)at.Y };
        SendToClient(new(CommandMsg.RemotePanel, view));
    }

    /// <summary>Explains what is on the cell: opens the status menu for a being, or describes an item in the balloon.</summary>
    void Explain(Play play, Cell cell)
    {
        // Note this for a lesson that asks the player to look at something.
        play.Practised.Add(Practice.Look);
        if (play.Run.VisibleNonMemberAt(cell) is { } stranger)
        {
            play.ShowStatus(stranger.Id);
            return;
        }
        balloonCell = cell;
        ShowBalloon(BalloonView.Of(play.Run, cell));
    }

    /// <summary>Called in each frame. Starts the next turn when the last one has been shown.</summary>
    public void Update()
    {
        // Do nothing if the run on this screen is no longer the present one.
        if (isPaused || play == null || play != core.Runs.Play) return;
        var options = core.Options.Value;
        Director.PlaybackSpeed = PlaybackSpeed(play, options);
        Director.Update();
        MoveCamera(play, options);
        // Wait until the last turn was shown.
        if (Director.IsBusy) return;
        Director.ShowReachOf(play.Run, play.SelectedCommand);
        Director.ShowGrid(play.Run);
        WarnIfUnsaved();
        bool hasHappened = ShowEventsOrPlayTurn(play, options);
        if (!hasHappened && play.OpenMenu == null) Director.ShowPostponedHints(play.Run);
        if (play.TakeMenu() is { } menu) SendToClient(menu);
    }

    /// <summary>Returns how fast turns are shown; 1 is the normal speed.</summary>
    static float PlaybackSpeed(Play play, PlayerOptions options)
    {
        const float step = 0.5f;
        bool isFasterAlone = play.Controls.AutoButton > 0 && options.HurriesAlone;
        float chosenSpeed = 1 + options.Speed * step;
        return isFasterAlone ? chosenSpeed + step : chosenSpeed;
    }

    void MoveCamera(Play play, PlayerOptions options)
    {
        bool isMenuBeside = play.OpenMenu?.Kind is CommandMsg.SkillShotMenu or CommandMsg.SelectPartyTargetMenu;
        Camera.Follow(controlledMember.Id, Director.PlaceOf(controlledMember), Director.CameraTarget);
        Camera.Approach(options.Zoom, isMenuBeside);
    }

    /// <summary>Shows the events that are still waiting, or else plays the next turn. Returns whether anything happened.</summary>
    bool ShowEventsOrPlayTurn(Play play, PlayerOptions options)
    {
        var news = play.TakeNews();
        bool hasActed = false;
        if (news.Count == 0)
        {
            RefreshAfterMenus(play);
            hasActed = play.Advance(options);
            news = play.TakeNews();
        }
        if (!hasActed && news.Count == 0) return false;
        Show(play, news);
        return true;
    }

    /// <summary>Updates the panels if they do not show the latest state yet, for example after the player has sorted the bag.</summary>
    void RefreshAfterMenus(Play play)
    {
        if (panelTurn == play.Turn) return;
        if (shownTurn != play.Turn) Director.UpdateScreen(play.Run);
        Refresh(play);
    }

    /// <summary>Warns the player once that the run cannot be saved, and would be lost if the program ended.</summary>
    void WarnIfUnsaved()
    {
        if (isWarnedOfUnsavedRun || !core.Runs.IsUnsaved) return;
        isWarnedOfUnsavedRun = true;
        MENU__PLAY_DUNGEON_SYSTEM_MESSAGE.Write(core.Commands.Next(), Words.Of(MESSAGE_MD_DUNGEON.RUN_UNSAVED));
    }

    /// <summary>Called when a finger moves or is lifted. Moving two fingers zooms.</summary>
    public void MoveFinger(int finger, Vector2 at, bool isLifted)
    {
        // FingerCount still includes a finger that is lifted. If another finger is down, the touch continues.
        isFingerLifted = isLifted && Fingers.FingerCount == 1;
        if (Fingers.Move(finger, at, core.Options.Value.Zoom) is not { } zoom) return;
        play?.Controls.Finger.Cancel();
        ZoomTo(zoom);
    }

    /// <summary>Called when the player turns the mouse wheel, to zoom.</summary>
    /// <param name="notches">How far the wheel was turned. Positive values zoom in. Touchpads send small parts of a notch, which are added up.</param>
    public void RollWheel(float notches)
    {
        partOfNotch += notches;
        int whole = (int)partOfNotch;
        partOfNotch -= whole;
        if (whole != 0) ZoomTo(core.Options.Value.Zoom - whole * PlayerOptions.ZoomStep);
    }

    /// <summary>Changes the zoom if the lesson allows that. It is saved in the player's options, so that the next run begins with it.</summary>
    void ZoomTo(int zoom)
    {
        if (play is not { Controls.Lesson.AllowsPinch: true }) return;
        var options = core.Options.Value;
        int before = options.Zoom;
        options.Zoom = zoom;
        // The options only store whole steps of the zoom, so a small change may have had no effect.
        if (options.Zoom == before) return;
        const int ShowForMoment = 2;
        var view = new KorvoZoomPanelParameter { param = ShowForMoment, value = options.Zoom };
        SendToClient(new(CommandMsg.ZoomPanel, view));
    }

    void Show(Play play, IReadOnlyList<LoggedEvent> news)
    {
        shownTurn = play.Turn;
        if (news.Any(told => told.Event is Ended)) Director.Signal(DungeonSignalMsg.OnEndPlayerInput);
        Director.Play(play.Run, news);
    }

    /// <summary>Updates the panels, and the balloon about what is ahead of the party. Only sends the parts that have changed.</summary>
    void Refresh(Play play)
    {
        panelTurn = play.Turn;
        controlledMember = play.Run.Guided;
        Camera.IsOnBossFloor = play.Run.Floor.HasBoss;
        var now = play.Panel;
        foreach (var part in PanelParts.FindChanges(panel, now, panelTurn)) SendPanelPart(part);
        panel = now;

        balloonCell = controlledMember.At.Step(controlledMember.Facing);
        balloonBeing = BeingAhead(play.Run);
        ShowBalloon(BalloonView.Of(play.Run));
    }

    /// <summary>Sends a part of the panel to the client. Each type of part has a command of its own for the client.</summary>
    void SendPanelPart(IKorvo part) => panelCommands[part.GetType()].WriteAny(core.Commands.Next(), part);

    /// <summary>Shows new life and skill points as soon as their event is shown. Everything else on the panels waits for the end of the turn.</summary>
    void UpdateDuringTurn(Event happened)
    {
        ShowLifeAndSkillPoints(happened);
        const int Nobody = 0;
        var (beingId, hp) = happened switch
        {
            Wounded wound => (wound.Who, wound.Hp),
            Healed cure => (cure.Who, cure.Hp),
            _ => (Nobody, 0),
        };
        if (beingId != Nobody && play != null) UpdateBalloon(play.Run, beingId, hp);
    }

    /// <summary>Shows the new hit points of a being in the balloon, if the balloon is about this being.</summary>
    /// <param name="hp">The hit points to show. The run has already calculated the whole turn, so the being itself may have another value.</param>
    void UpdateBalloon(Run run, int beingId, int hp)
    {
        // If the wounded or healed being now stands ahead of the controlled member, describe it in the balloon from now on.
        if (BeingAhead(run) is { } ahead && ahead.Id == beingId) balloonBeing = ahead;
        if (balloonBeing?.Id != beingId) return;
        bool hasFallen = hp <= 0;
        // If the being has died, remove its description, but keep the button of the balloon, because it may belong to an item underfoot.
        byte itemButton = balloon.subButtonMode;
        var view = hasFallen ? new KorvoHintBalloonViewParameter { subButtonMode = itemButton } : BalloonView.Of(balloonBeing, hp, itemButton);
        ShowBalloon(view);
    }

    Being? BeingAhead(Run run) => run.VisibleNonMemberAt(controlledMember.At.Step(controlledMember.Facing));

    /// <summary>Updates the life or the skill points of a member in the panel, if the event has changed them.</summary>
    void ShowLifeAndSkillPoints(Event happened)
    {
        switch (happened)
        {
            case SpChanged sp:
                ShowPoints(panel.sp, sp.Who, sp.After);
                break;
            case Wounded wound:
                ShowPoints(panel.hp, wound.Who, wound.Hp);
                break;
            case Healed cure:
                ShowPoints(panel.hp, cure.Who, cure.Hp);
                break;
        }
    }

    /// <summary>Changes one value of a member in the panel, and sends it to the client. Ignores beings outside the party.</summary>
    /// <param name="valuesOfMembers">The panel's array for this value, such as panel.hp. It has one element for each member.</param>
    void ShowPoints(short[] valuesOfMembers, int memberId, int points)
    {
        int place = Array.IndexOf(panel.XID, (uint)memberId);
        bool isMember = place >= 0;
        if (!isMember) return;
        // Change the panel itself: valuesOfMembers is one of the panel's own arrays, such as panel.hp.
        valuesOfMembers[place] = Fields.Short(points);
        // The small record of a member only has the values that change often, such as these points.
        var changedMember = PanelParts.SmallRecordOf(panel, (byte)place, turn: panelTurn);
        SendPanelPart(changedMember);
    }

    void ShowBalloon(KorvoHintBalloonViewParameter view)
    {
        if (PanelParts.AreEqual(balloon, view)) return;
        balloon = view;
        SendToClient(new(CommandMsg.HintBalloonView, view));
        // "Foot" stands for the item underfoot. The button for its menu only works while the member stands on an item.
        bool isOnItem = view.subButtonMode == HintBalloonMode.ViewWithButtonByFootMode;
        var buttons = new KorvoMainPanelSwitch { footMenuEnableFlag = (byte)(isOnItem ? 1 : 0) };
        SendToClient(new(CommandMsg.MainPanelSwitch, buttons));
    }
}
