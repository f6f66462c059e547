using Quorlane.GameCore.Journeys;
using Quorlane.GameCore.Presentation;
using Quorlane.GameCore.Texts;
using Quorlane.Rules;
using static Quorlane.Records.KorvoConst;
using static Quorlane.Records.MESSAGE_MD_DUNGEON;

namespace Quorlane.GameCore.Runs;

/// <summary>
/// A run in play: the run itself with its open menu, the player's buttons, automatic play and the log. The screen calls <see cref="Advance"/> when it has
/// shown all of the last turn. Then it takes what happened, and the menu that opens.
/// </summary>
sealed partial class Play
{
    readonly Narrator narrator;
    readonly Pilot pilot;
    readonly Aiming aiming;
    readonly List<Told> news = [];
    readonly Notices notices = new();
    PlayerOptions? options;
    /// <summary>An option: automatic play takes stairs without asking.</summary>
    bool takesStairsUnasked;
    /// <summary>Whether the party has just come to this floor, and an option that only holds for one floor still has to be reset.</summary>
    bool isNewFloor = true;
    /// <summary>The time in the run when the log last explained what a status forbids; -1 before the first time.</summary>
    int explainedAt = -1;
    /// <summary>The time in the run when the player last chose another leader; -1 before the first time.</summary>
    int leaderChosenAt = -1;
    /// <summary>The stage that the party has just passed, until its result is shown.</summary>
    Stage? passedStage;
    /// <summary>The way along which the ring leads; kept while the ring is held.</summary>
    Dash? dash;

    public Play(Run run)
    {
        Run = run;
        narrator = new(run);
        pilot = new(run);
        aiming = new(run);
        scout = new(run);
        lookout = new(run, scout);
        TakeEvents();
    }

    public Run Run { get; }
    public Controls Controls { get; } = new();
    public LogView Log { get; } = new();
    /// <summary>What the party brings home that the rules do not know of.</summary>
    public Extras Extras { get; init; } = new();

    /// <summary>The menu that waits for the client's answer. Until then no time passes in the run.</summary>
    public MenuRequest? Open { get; private set; }
    /// <summary>The open menu also shows the rewards that wait at home.</summary>
    public bool TellsOfHome => Open is { Kind: CommandMsg.MainMenu or CommandMsg.DungeonStageResultView };
    /// <summary>The deed that the player looks at in the skill menu, or has to confirm, with its direction.</summary>
    public Command? Considered { get; private set; }
    /// <summary>The open menu has not been sent to the client yet.</summary>
    public bool IsMenuNew { get; private set; }
    /// <summary>The number of an event that interrupts the mascot's comments; 0 for none.</summary>
    public int Surprise { get; private set; }

    /// <summary>Grows with every command that changed the run.</summary>
    public int Turn { get; private set; }
    /// <summary>What the player has done since the lessons were last checked, by the names of <see cref="Practice"/>.</summary>
    public HashSet<string> Practised { get; } = [];
    /// <summary>Called after every command, with what happened.</summary>
    public Action<IReadOnlyList<Event>>? Changed { get; set; }

    /// <summary>Returns what the party gets for a stage that it has passed. While this is null, no results of stages are shown.</summary>
    public Func<Stage, KorvoDungeonStageResultViewParameter>? Reward { get; set; }

    public KorvoMainPanelViewData Panel => PanelView.Of(Run, Controls.Auto > 0 ? pilot.Errand : Errand.None, Surprise, Extras);

    /// <summary>Does the next thing that the player wants. Returns whether there was one.</summary>
    /// <param name="options">The player's options, which companions and automatic play follow.</param>
    public bool Advance(PlayerOptions options)
    {
        ReadOptions(options);
        // An open menu covers the buttons. If one of them is pressed all the same, the client no longer displays the menu, so it will never answer.
        if (Open != null && !IsMenuNew && Controls.Press != Press.None) CloseUnanswered();
        if (Open?.Kind == CommandMsg.SkillShotMenu && !IsMenuNew && Controls.TakeTap() is { } target) return TurnTo(target);
        if (Run.Ending != null || Open != null) return false;
        if (TakeStageResult() is { } result) return Show(new(CommandMsg.DungeonStageResultView, result));
        if (Run.Question is { } question && !IsForAutomaticPlay(question))
            return Show(Menus.For(Run, question, isLeaderNew: leaderChosenAt == Run.Clock.Now));
        if (Run.Question == null) ApplyOrders(options);
        notices.Look(Run, Controls, dash);
        return Controls.TakePress() switch
        {
            Press.Bag or Press.Underfoot or Press.Skills when Run.Actor.Bans.HasFlag(Bans.Menu) => TellHindrance(Bans.Menu),
            Press.Skills when Run.Actor.Bans.HasFlag(Bans.Skill) => TellHindrance(Bans.Skill),
            Press.Bag => Show(Menus.Bag(Run)),
            Press.Underfoot => Show(Menus.Bag(Run, isForUnderfoot: true)),
            Press.Skills => Show(Menus.Skills(Run)),
            Press.Menu => Show(Menus.Main()),
            Press.Whistle => Whistle(),
            _ => ChooseCommand() is { } command && Do(command) == Refusal.None,
        };
    }

    void ReadOptions(PlayerOptions options)
    {
        this.options = options;
        // This flag means that the player has declined the stairs, so it is reset on each new floor.
        if (isNewFloor) options.Write(Const.GameOptionIndex.AutoWalkStairResetFlag, 0);
        isNewFloor = false;
        Controls.TakesTwoTaps = options.TakesTwoTaps;
        takesStairsUnasked = options.Read()[(int)Const.GameOptionIndex.AutoWalkStairYesnoFlag] != 0;
    }

    /// <summary>Calls the companions, or tells the player why none would come.</summary>
    bool Whistle()
    {
        bool hasHelper = Run.Party.Living.Any(Run.Party.IsHelper);
        if (Run.Party.Living.Count() == 1) Say(LOG_CALLED_NOBODY);
        // Members who take orders do not come by themselves.
        else if (Run.Party.AllTakeOrders && !hasHelper) Say(LOG_ORDERS_ALL);
        else return Do(new(Act.Whistle)) == Refusal.None;
        return true;
    }

    /// <summary>Returns what happened since the last call.</summary>
    public IReadOnlyList<Told> TakeNews()
    {
        var taken = news.ToArray();
        news.Clear();
        return taken;
    }

    /// <summary>Returns a menu that was opened since the last call, or else the next notice. Notices need no answer.</summary>
    public MenuRequest? TakeMenu()
    {
        if (!IsMenuNew) return notices.Take(Run);
        IsMenuNew = false;
        // Drop a press from before the menu opened. Only a later one shows that the client no longer displays the menu.
        Controls.Press = Press.None;
        return Open;
    }

    /// <summary>Carries a command out. If a status forbids it, the player reads which.</summary>
    public Refusal Do(Command command)
    {
        string deed = Practice.NameOf(this, command);
        var refusal = Run.Do(command);
        if (refusal == Refusal.None)
        {
            Practised.Add(deed);
            TakeEvents();
        }
        else if (refusal == Refusal.Forbidden) Explain(command.Barred);
        return refusal;
    }

    /// <summary>Tells which status forbids something, but only once a turn, since a held button asks in every frame.</summary>
    void Explain(Bans bans)
    {
        if (explainedAt == Run.Clock.Now) return;
        explainedAt = Run.Clock.Now;
        TellHindrance(bans);
    }

    /// <summary>Tells which status forbids something. Returns whether there is one.</summary>
    bool TellHindrance(Bans bans)
    {
        if (Run.Actor.Hindrance(bans) is not { } status) return false;
        Tell(new Hindered(Run.Actor.Id, status.Code));
        return true;
    }

    /// <summary>Tells the player something for which the rules have no event.</summary>
    void Say(MESSAGE_MD_DUNGEON line, Cell? place = null) => Tell(new Told(new Remark(place), Words.Of(line)));

    void Tell(Event happened) => Tell(new Told(happened, narrator.Tell(happened)));

    void Tell(Told told)
    {
        news.Add(told);
        if (told.Line != null) Log.Add(told.Line);
    }

    void ApplyOrders(PlayerOptions options)
    {
        foreach (var (order, permission) in OrderOptions.Of(options))
            if (Run.Orders[order] != permission) Do(new(Act.Allow, (int)order, (int)permission));
        var favour = OrderOptions.FavourOf(options);
        if (favour != Run.Orders.Favour) Do(new(Act.Prefer, (int)favour));
    }

    /// <summary>
    /// Returns the result of the last passed stage, and clears it. While automatic play takes the stairs by itself, the result is only shown when the stage was
    /// passed for the first time.
    /// </summary>
    KorvoDungeonStageResultViewParameter? TakeStageResult()
    {
        if (passedStage == null || Reward?.Invoke(passedStage) is not { } result) return null;
        passedStage = null;
        bool goesOnAlone = Controls.Auto > 0 && takesStairsUnasked;
        return result.firstClearFlag != 0 || !goesOnAlone ? result : null;
    }

    /// <summary>Returns whether automatic play answers a question. The player always decides about calls for help, and about stairs unless an option says otherwise.</summary>
    bool IsForAutomaticPlay(Question question)
    {
        if (Controls.Auto == 0 || question.Ask == Ask.Rescue) return false;
        return question.Ask != Ask.Stairs || takesStairsUnasked;
    }

    /// <summary>Returns the next command: of the walk, or else of the button that is in use.</summary>
    Command? ChooseCommand()
    {
        if (!Controls.HasButton) return ContinueWalk();
        // A player who uses a button has given up the way to what he tapped.
        Walk = null;
        Controls.Finger.Halt();
        if (Controls.TakeAuto()) return PlayAlone();
        Controls.TakeTap();
        if (!Controls.TakeStep() || !Controls.Lesson.AllowsSteps) return FollowRing();
        Tell(new Told(new Marched(Run.Actor.Id, Run.Actor.At), null));
        return new(Act.Wait);
    }

    /// <summary>Returns the command of automatic play, which ends when it cannot go on.</summary>
    Command PlayAlone()
    {
        var command = pilot.ChooseCommand();
        // A companion who waits is no reason to end it, since he only waits for the leader.
        bool isStuck = Run.Actor == Run.Party.Leader && command.Act == Act.Wait;
        if (isStuck && ReasonToStop is { } reason && !GoesBackToStairs()) StopAuto(reason);
        return command;
    }

    /// <summary>Returns a step in the direction of the ring; null while it is released or pauses.</summary>
    Command? FollowRing()
    {
        bool isNewPress = Controls.IsRingNew;
        if (Controls.TakeRing() is not { } direction || !Controls.Lesson.AllowsDash) return null;
        if (isNewPress || dash?.IsFor(direction) != true) dash = new(Run, scout, direction);
        var next = dash.NextStep(isHeld: !isNewPress);
        if (dash.Pauses) Controls.PauseRing();
        if (isNewPress && dash.PointsAtFoeBehindCorner) Say(LOG_RING_CORNER);
        return next is { } step ? OrTurn(Walk.CommandToward(Run, step, isPassing: false)) : null;
    }

    /// <summary>What the player reads when automatic play knows no way to go on; null while it does.</summary>
    MESSAGE_MD_DUNGEON? ReasonToStop => pilot.Errand switch
    {
        Errand.Lost => LOG_AUTO_LOST,
        Errand.Debt => LOG_AUTO_DEBT,
        Errand.Done => LOG_AUTO_DONE,
        _ => null,
    };

    /// <summary>
    /// Lets automatic play return to stairs from which the player had turned away, now that the rest of the floor is explored. Returns whether it does.
    /// </summary>
    bool GoesBackToStairs()
    {
        if (pilot.Errand != Errand.Done || options!.Read()[(int)Const.GameOptionIndex.AutoWalkStairResetFlag] == 0) return false;
        if (Run.Floor.ItemAt(Run.Actor.At) is { Type.IsWayOut: true }) return false;
        options.Write(Const.GameOptionIndex.AutoWalkStairResetFlag, 0);
        return true;
    }

    /// <summary>Ends automatic play, and tells the player why.</summary>
    void StopAuto(MESSAGE_MD_DUNGEON reason)
    {
        if (Controls.Auto == 0) return;
        Controls.Auto = 0;
        notices.StopAuto();
        Say(reason);
    }

    /// <summary>Takes the events of a command from the run, for the log, the notices and all others who follow it.</summary>
    void TakeEvents()
    {
        var events = Run.TakeEvents();
        foreach (var (happened, line) in narrator.Tell(events)) Tell(new Told(happened, line));
        Surprise = Comments.Surprise(Run, events);
        notices.Hear(Run, events);
        bool stopsInDanger = options?.Read()[(int)Const.GameOptionIndex.AutoWalkCancelFlag] is > 0;
        if (stopsInDanger && events.Any(lookout.IsAlarming)) StopAuto(LOG_AUTO_DANGER);
        if (events.Any(one => one is FloorEntered)) EnterFloor();
        StopIfNeeded(events);
        Turn++;
        Changed?.Invoke(events);
    }

    void EnterFloor()
    {
        isNewFloor = true;
        if (Run.FloorNumber <= Run.Setup.Floor) return;
        passedStage = Run.Tables.Stages.FirstOrDefault(stage => stage.Reward != null && stage.Dungeon == Run.Dungeon && stage.Floors.High == Run.FloorNumber - 1);
    }

    bool Show(MenuRequest menu)
    {
        Open = menu;
        IsMenuNew = true;
        Considered = null;
        // A finger that still rests on the floor is no tap any more.
        Halt();
        Controls.Finger.Cancel();
        return true;
    }
}
