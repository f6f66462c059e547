using System.Numerics;
using Quorlane.GameCore.Presentation;
using Quorlane.GameCore.Texts;
using Quorlane.Rules;
using static Quorlane.Records.FromNativeCommand;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.GameCore.Runs;

/// <summary>Lets the run go on turn by turn, and keeps the client's run screen up to date: its panels, menus, messages and when the player may act.</summary>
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
    /// <summary>Whom the player has in hand, as far as that was shown.</summary>
    Being guided = null!;
    /// <summary>Where what the balloon tells of is, and who stands there.</summary>
    Cell balloonCell;
    Being? balloonBeing;
    readonly LongPress press = new();
    int turn, shownTurn;
    bool isStill, isWarned, isLifted;
    float rolled;

    public Director Director { get; } = new(core);
    /// <summary>Follows whom the player guides.</summary>
    public Eye Eye { get; } = new();
    public Pinch Pinch { get; } = new();

    /// <summary>The client begins to show the run that was entered.</summary>
    public void Open()
    {
        Close();
        (play, IsEndAwaited) = (core.Runs.Play, true);
        if (play == null) return;
        (shownTurn, isWarned) = (play.Turn, false);
        // How the party came here is no news.
        play.TakeNews();
        var run = play.Run;
        play.Reward = stage => StageView.Of(run, stage, core.Player);
        (Director.Happened, Director.Arrived) = (Follow, () => Refresh(play));
        Director.Open(play.Run);
        Refresh(play);
        Director.Signal(DungeonSignalMsg.OnEndOrderParty, DungeonSignalMsg.OnBeginPlayerInput);
        // The client's own log begins with what was told before.
        ExecuteMenu.Write(core.Commands.Next(), new(CommandMsg.RequestDungeonLogMessage, new KorvoRequestDungeonLogMessageParameter()));
    }

    public bool IsOpen => play != null;
    /// <summary>The client has not taken note of the end. It waits for one also where there is no run.</summary>
    public bool IsEndAwaited { get; set; }
    /// <summary>All that belongs to the end was seen.</summary>
    public bool HasEnded => IsEndAwaited && core.Runs.IsOver && !Director.IsBusy;
    /// <summary>Nobody looks at a run that goes on.</summary>
    public bool IsIdle => play == null || play.Run.Ending != null;

    /// <summary>The run stays as it is, until somebody opens it again.</summary>
    public void Close()
    {
        (play, panel, balloon, IsEndAwaited) = (null, new(), new(), false);
        Director.Close();
    }

    /// <param name="shown">Time of the picture. It stands still while the game is paused, and so does the run.</param>
    public void Pass(float time, float shown)
    {
        isStill = shown == 0;
        if (isStill) return;
        Director.Pass(time, shown);
        if (play == null) return;
        // However few pictures there are, a finger rests as long as it does.
        play.Controls.Pass(shown);
        FollowFinger(play, shown);
        if (play.TakeAim() is { } place) Director.PointAt(place);
    }

    /// <summary>The models under the finger, the nearest first.</summary>
    public int[] Touched { get; set; } = [];

    /// <summary>A finger is on a place of the ground, or was lifted there, or is on none.</summary>
    public void Touch(Vector2? ground)
    {
        if (play == null) return;
        // One that is gone without being lifted has tapped nothing.
        if (ground == null) play.Controls.Finger.Cancel();
        // In a close-up it may point above the ground. It does not come down anew when that is over.
        if (ground == null && Pinch.FingerCount > 0) return;
        play.Controls.Touch(ground is { } at && !isLifted ? SpotAt(play, Touched, at) : null, Pinch.IsDrawn);
        // Drawn on, the finger means another way each time.
        if (Pinch.IsDrawn) Pinch.Anchor();
        Touched = [];
    }

    /// <summary>The player has chosen somebody, or a place of the ground, from afar.</summary>
    public void GoTo(int[] models, Vector2 ground)
    {
        if (play != null) play.Controls.Confirm(SpotAt(play, models, ground) with { IsExact = true });
    }

    /// <summary>The player has chosen what the balloon tells of.</summary>
    public void GoToTold() => play?.Controls.Confirm(balloonCell);

    /// <summary>Cells by which a finger on one of the party may miss his feet. Farther up his head only hides what lies behind him.</summary>
    const float Body = 0.8f;

    Spot SpotAt(Play play, int[] models, Vector2 ground)
    {
        var floor = play.Run.Floor.Ground;
        var cell = Grid.CellAt(ground.X, ground.Y);
        // Beyond the edge one still points somewhere.
        cell = new(Math.Clamp(cell.X, 0, floor.Width - 1), Math.Clamp(cell.Y, 0, floor.Height - 1));
        // Whoever is seen there is meant, and not what he hides. Only the one who goes is always in the way.
        int who = Director.FindTouched(models, cell, except: guided);
        // Nor a friend who stands before him and alone gets at him.
        if (play.GuardBefore(who) is { } guard && Director.IsTouched(models, guard)) return new(guard.At, guard.Id);
        if (play.Run.Party.Find(who) is { } friend && IsOnBody(friend)) cell = friend.At;
        // What stands up hides the ground behind it.
        if (who == 0 && !Director.IsTouched(models, guided) && play.Run.Floor.ItemAt(cell) is not { IsSeen: true }) cell = Director.Scenery.FindAmong(models) ?? cell;
        return play.SpotAt(cell, who) with { IsOnGuided = cell == guided.At || IsOnBody(guided) };

        bool IsOnBody(Being being) => Director.IsTouched(models, being) && Director.PlaceOf(being) is var feet && Vector2.Distance(ground, new(feet.X, feet.Z)) < Body;
    }

    /// <summary>A finger that stays gets what <see cref="UnderFinger"/> tells, once its gauge is full.</summary>
    void FollowFinger(Play play, float time)
    {
        var finger = play.Controls.Finger;
        var spot = play.Open == null ? finger.RestingSpot : null;
        var cell = spot != null ? play.GoalOf(spot.Value) : null;
        var under = cell != null ? UnderFinger.At(play.Run, spot!.Value, cell.Value) : null;
        int wish = under != null ? finger.HoldActionFor(under) : 0;
        // What a lesson does not allow stays a tap, however long it is.
        if (!play.Controls.Lesson.Allows(wish)) cell = null;
        // While something is still to be seen, no time has passed.
        if (press.Rest(cell, wish, !finger.IsTap && Director.IsBusy ? 0 : time / finger.LongTapsNeeded) is { } share)
        {
            var (x, y) = ((short)Pinch.FirstFinger.X, (short)Pinch.FirstFinger.Y);
            ExecuteMenu.Write(core.Commands.Next(), new(CommandMsg.RemotePanel, new KorvoRemotePanelParameter { timer = share, mode = wish, screen_x = x, screen_y = y }));
        }
        if (cell == null || !press.TakeEnd()) return;
        if (wish == UnderFinger.Follow) play.Controls.EndLongTap();
        else if (under!.IsFetchedLater) finger.WaitWhileReading();
        else finger.Cancel();
        if (wish == UnderFinger.Explain) Explain(play, cell.Value);
        if (wish == UnderFinger.Orders) play.SwitchCommand();
    }

    void Explain(Play play, Cell cell)
    {
        play.Practised.Add(Practice.Look);
        if (play.Run.StrangerAt(cell) is { } stranger) play.ShowStatus(stranger.Id);
        else
        {
            balloonCell = cell;
            ShowBalloon(BalloonView.Of(play.Run, cell));
        }
    }

    /// <summary>The next turn begins when everything of the last one was seen.</summary>
    public void Update()
    {
        if (isStill || play == null || play != core.Runs.Play) return;
        var options = core.Options.Value;
        Director.Haste = 1 + options.Speed * 0.5f + (play.Controls.Auto > 0 && options.HurriesAlone ? 0.5f : 0);
        Director.Update();
        Eye.Follow(guided.Id, Director.PlaceOf(guided), Director.Shown);
        Eye.Approach(options.Zoom, besideMenu: play.Open?.Kind is CommandMsg.SkillShotMenu or CommandMsg.SelectPartyTargetMenu);
        if (Director.IsBusy) return;
        Director.Consider(play.Run, play.Considered);
        Director.ShowGrid(play.Run);
        Warn();
        // What menus brought about has happened already.
        var news = play.TakeNews();
        if (news.Count == 0)
        {
            // What the player decides beside the turns is no event, but may be seen on the floor.
            if (turn != play.Turn && shownTurn != play.Turn) Director.Follow(play.Run);
            if (turn != play.Turn) Refresh(play);
            bool hasActed = play.Advance(options);
            news = play.TakeNews();
            if (!hasActed && news.Count == 0) news = null;
        }
        if (news != null) Show(play, news);
        else if (play.Open == null) Director.ExplainLater(play.Run);
        if (play.TakeMenu() is { } menu) ExecuteMenu.Write(core.Commands.Next(), menu);
    }

    /// <summary>Whoever plays on although the run cannot be kept should know, but not after each turn.</summary>
    void Warn()
    {
        if (isWarned || !core.Runs.IsUnsaved) return;
        isWarned = true;
        MENU__PLAY_DUNGEON_SYSTEM_MESSAGE.Write(core.Commands.Next(), Words.Of(MESSAGE_MD_DUNGEON.RUN_UNSAVED));
    }

    /// <summary>Two fingers change how near the party is seen. They are no tap.</summary>
    public void MoveFinger(int finger, Vector2 at, bool isLifted)
    {
        // While another is still down, the touch goes on.
        this.isLifted = isLifted && Pinch.FingerCount == 1;
        if (Pinch.Move(finger, at, core.Options.Value.Zoom) is not { } zoom) return;
        play?.Controls.Finger.Cancel();
        ZoomTo(zoom);
    }

    /// <param name="notches">Forwards is nearer. Touchpads tell small parts of a notch, which add up.</param>
    public void RollWheel(float notches)
    {
        rolled += notches;
        int whole = (int)rolled;
        rolled -= whole;
        if (whole != 0) ZoomTo(core.Options.Value.Zoom - whole * PlayerOptions.ZoomStep);
    }

    /// <summary>The player's wish outlasts the run.</summary>
    void ZoomTo(int zoom)
    {
        var options = core.Options.Value;
        int before = options.Zoom;
        if (play is not { Controls.Lesson.AllowsPinch: true }) return;
        options.Zoom = zoom;
        if (options.Zoom != before) ExecuteMenu.Write(core.Commands.Next(), new(CommandMsg.ZoomPanel, new KorvoZoomPanelParameter { param = 2, value = options.Zoom }));
    }

    void Show(Play play, IReadOnlyList<Told> news)
    {
        shownTurn = play.Turn;
        if (news.Any(told => told.Event is Ended)) Director.Signal(DungeonSignalMsg.OnEndPlayerInput);
        Director.Play(play.Run, news);
    }

    void Refresh(Play play)
    {
        (turn, guided) = (play.Turn, play.Run.Guided);
        Eye.HasBoss = play.Run.Floor.Beings.Exists(being => being.Species.Boss);
        var now = play.Panel;
        foreach (var part in PanelParts.Between(panel, now, turn)) panelCommands[part.GetType()].WriteAny(core.Commands.Next(), part);
        panel = now;

        (balloonCell, balloonBeing) = (guided.At.Step(guided.Facing), Ahead(play.Run));
        ShowBalloon(BalloonView.Of(play.Run));
    }

    /// <summary>Whoever stands before the one who acts loses life at the moment of the blow, not at the end of the turn. What he leaves behind waits until then.</summary>
    void Follow(Event happened)
    {
        ShowLeft(happened);
        var (who, hp) = happened switch { Wounded wound => (wound.Who, wound.Hp), Healed cure => (cure.Who, cure.Hp), _ => default };
        if (who == 0 || play == null) return;
        if (Ahead(play.Run) is { } next && next.Id == who) balloonBeing = next;
        // The run knows already what the next blows of the turn bring.
        if (balloonBeing?.Id == who) ShowBalloon(hp > 0 ? BalloonView.Of(balloonBeing, hp, balloon.subButtonMode) : new() { subButtonMode = balloon.subButtonMode });
    }

    Being? Ahead(Run run) => run.StrangerAt(guided.At.Step(guided.Facing));

    /// <summary>What a member has left changes with the deed, not at the end of the turn.</summary>
    void ShowLeft(Event happened)
    {
        var (who, shown, left) = happened switch
        {
            SpChanged sp => (sp.Who, panel.sp, sp.After),
            Wounded wound => (wound.Who, panel.hp, wound.Hp),
            Healed cure => (cure.Who, panel.hp, cure.Hp),
            _ => default,
        };
        int place = who == 0 ? -1 : Array.IndexOf(panel.XID, (uint)who);
        if (place < 0) return;
        shown![place] = Fields.Short(left);
        UpdateMainPanelPartKeySmall.Write(core.Commands.Next(), PanelParts.Left(panel, (byte)place, turn));
    }

    void ShowBalloon(KorvoHintBalloonViewParameter view)
    {
        if (PanelParts.Same(balloon, view)) return;
        balloon = view;
        ExecuteMenu.Write(core.Commands.Next(), new(CommandMsg.HintBalloonView, view));
        bool isOnSomething = view.subButtonMode == HintBalloonMode.ViewWithButtonByFootMode;
        var buttons = new KorvoMainPanelSwitch { footMenuEnableFlag = (byte)(isOnSomething ? 1 : 0) };
        ExecuteMenu.Write(core.Commands.Next(), new(CommandMsg.MainPanelSwitch, buttons));
    }
}
