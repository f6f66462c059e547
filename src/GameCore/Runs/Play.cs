using Quorlane.GameCore.Journeys;
using Quorlane.GameCore.Presentation;
using Quorlane.GameCore.Texts;
using Quorlane.Rules;
using static Quorlane.Records.KorvoConst;
using static Quorlane.Records.MESSAGE_MD_DUNGEON;

namespace Quorlane.GameCore.Runs;

/// <summary>Connects a run with the player's controls, the open menu, automatic play and the log.</summary>
sealed partial class Play
{
    readonly Narrator narrator;
    readonly Pilot automaticPlay;
    readonly Aiming targetFinder;
    readonly List<LoggedEvent> news = [];
    readonly Notices notices = new();
    PlayerOptions? options;
    /// <summary>The player's option to let automatic play take stairs without asking.</summary>
    bool takesStairsUnasked;
    /// <summary>Whether the party has just come to a new floor. Stairs that the player declined on the previous floor then do not matter any more.</summary>
    bool isNewFloor = true;
    /// <summary>When the log last explained which status forbids a command, by the run's clock; -1 before the first time.</summary>
    int explainedAt = -1;
    /// <summary>The time of the run's clock when the player last chose another leader; -1 before the first time.</summary>
    int leaderChosenAt = -1;
    /// <summary>The stage that the party has just completed, if it has a reward and its result was not shown yet; null otherwise.</summary>
    Stage? passedStage;
    /// <summary>The movement with the direction ring that is in progress, or the last one; null before the ring is used.</summary>
    Dash? ringMovement;

    public Play(Run run)
    {
        Run = run;
        narrator = new(run);
        automaticPlay = new(run);
        targetFinder = new(run);
        pathFinder = new(run);
        stopFinder = new(run, pathFinder);
        // Handle the first events of the run, which has begun already.
        HandleNewEvents();
    }

    public Run Run { get; }
    public Controls Controls { get; } = new();
    public LogView Log { get; } = new();
    /// <summary>Bonuses that count when the run is over, such as more event points. The rules of the run do not know them.</summary>
    public Extras Extras { get; init; } = new();

    /// <summary>The menu that waits for the client's answer; null if none is open. While a menu is open, no time passes in the run.</summary>
    public MenuRequest? OpenMenu { get; private set; }
    /// <summary>Whether the open menu may contain items from outside the run, such as rewards. It then shows the real names of all items.</summary>
    public bool CanMenuShowItemsOutsideRun => OpenMenu is { Kind: CommandMsg.MainMenu or CommandMsg.DungeonStageResultView };
    /// <summary>The command that the player has selected but not confirmed, with its direction; null if there is none.</summary>
    public Command? SelectedCommand { get; private set; }
    /// <summary>Whether the open menu has not been sent to the client yet.</summary>
    public bool IsMenuNew { get; private set; }
    /// <summary>The number of the mascot's comment on a surprising event in the last turn; 0 for none.</summary>
    public int MascotComment { get; private set; }

    /// <summary>Grows by one with every command that was carried out.</summary>
    public int Turn { get; private set; }
    /// <summary>
    /// The names of the actions that the player has carried out since the lessons were last checked. <see cref="Practice"/> chooses the names.
    /// </summary>
    public HashSet<string> Practised { get; } = [];
    /// <summary>Called after every command, with the events that it has caused.</summary>
    public Action<IReadOnlyList<Event>>? Changed { get; set; }

    /// <summary>Creates the result screen for a stage that the party has completed. While this is null, no such screens are shown.</summary>
    public Func<Stage, KorvoDungeonStageResultViewParameter>? CreateStageResult { get; set; }

    public KorvoMainPanelViewData Panel => PanelView.Of(Run, Controls.AutoButton > 0 ? automaticPlay.Errand : Errand.None, MascotComment, Extras);

    /// <summary>Opens the next menu, or carries out the next command of the player or of automatic play. Returns whether anything happened.</summary>
    /// <param name="options">The player's options, which also guide companions and automatic play.</param>
    public bool Advance(PlayerOptions options)
    {
        ReadOptions(options);
        CloseMenuNoLongerShown();
        // Each return value below tells whether anything has happened.
        // While a menu is open, a tap on the floor has only one use: it aims the skill that is selected in the skill menu.
        if (OpenMenu != null) return TurnSelectedSkill();
        if (Run.Ending != null) return false;
        if (FindMenuToOpen() is { } menu) return Show(menu);
        if (Run.Question == null) ApplyOrders(options);
        notices.TellButtonStates(Run, Controls, ringMovement);
        return Handle(Controls.TakePress());
    }

    /// <summary>Closes a menu that the client no longer shows. A menu covers the buttons, so if the player can press a button, the menu is gone.</summary>
    void CloseMenuNoLongerShown()
    {
        bool isShown = OpenMenu != null && !IsMenuNew;
        if (isShown && Controls.Press != Press.None) CloseUnanswered();
    }

    /// <summary>While the skill menu is open, turns the actor to a tapped place to aim the selected skill. Returns whether he has turned.</summary>
    bool TurnSelectedSkill()
    {
        if (OpenMenu?.Kind != CommandMsg.SkillShotMenu || IsMenuNew) return false;
        return Controls.TakeTap() is { } target && TurnTo(target);
    }

    /// <summary>Returns the menu that has to open now: the result of a stage, or a question of the run; null if there is none.</summary>
    MenuRequest? FindMenuToOpen()
    {
        if (TakeStageResult() is { } result) return new(CommandMsg.DungeonStageResultView, result);
        if (Run.Question is not { } question || IsForAutomaticPlay(question)) return null;
        return Menus.For(Run, question, isLeaderJustChosen: leaderChosenAt == Run.Clock.Now);
    }

    /// <summary>Opens the menu for a button, or carries out the next command if none was pressed. Returns whether anything happened.</summary>
    bool Handle(Press button) => button switch
    {
        Press.Bag or Press.Underfoot or Press.Skills when Run.Actor.Bans.HasFlag(Bans.Menu) => ExplainBan(Bans.Menu),
        Press.Skills when Run.Actor.Bans.HasFlag(Bans.Skill) => ExplainBan(Bans.Skill),
        Press.Bag => Show(Menus.Bag(Run)),
        Press.Underfoot => Show(Menus.Bag(Run, fromUnderfootButton: true)),
        Press.Skills => Show(Menus.Skills(Run)),
        Press.Menu => Show(Menus.Main()),
        Press.Whistle => CallCompanions(),
        _ => ChooseCommand() is { } command && Do(command) == Refusal.None,
    };

    void ReadOptions(PlayerOptions options)
    {
        this.options = options;
        // Reset this option on each new floor. It says that the player has declined the stairs of the last floor.
        if (isNewFloor) options.HasDeclinedStairs = false;
        isNewFloor = false;
        Controls.TakesTwoTaps = options.TakesTwoTaps;
        takesStairsUnasked = options.TakesStairsUnasked;
    }

    /// <summary>Calls the companions. If none can come, the log says why. Returns whether anything happened.</summary>
    bool CallCompanions()
    {
        if (Run.Party.Living.Count() == 1)
        {
            Say(LOG_CALLED_NOBODY);
            return true;
        }
        // Only members who move on their own can be called to the leader. A helper always moves on his own.
        bool hasHelper = Run.Party.Living.Any(Run.Party.IsHelper);
        bool movesEveryMember = Run.Party.AllTakeOrders && !hasHelper;
        if (movesEveryMember)
        {
            Say(LOG_ORDERS_ALL);
            return true;
        }
        return Do(new(Act.Whistle)) == Refusal.None;
    }

    /// <summary>Returns all events since the last call, each with its line for the game's log.</summary>
    public IReadOnlyList<LoggedEvent> TakeNews()
    {
        var taken = news.ToArray();
        news.Clear();
        return taken;
    }

    /// <summary>Returns a menu or a notice that the client has to show; null if there is none. Notices need no answer.</summary>
    public MenuRequest? TakeMenu()
    {
        if (!IsMenuNew) return notices.Take(Run);
        IsMenuNew = false;
        // Forget buttons that were pressed before the menu opened.
        Controls.Press = Press.None;
        return OpenMenu;
    }

    /// <summary>Carries out a command. If a status forbids it, the log says which.</summary>
    public Refusal Do(Command command)
    {
        // Find out the lesson step first, because the command may use up the item on which it depends.
        string lessonStep = Practice.LessonStepOf(this, command);
        var refusal = Run.Do(command);
        if (refusal == Refusal.None)
        {
            Practised.Add(lessonStep);
            HandleNewEvents();
        }
        else if (refusal == Refusal.Forbidden)
        {
            // The command only knows the kind of ban, such as Bans.Walk. The log also tells which status of the member causes it.
            var kindOfBan = command.ForbiddenBy;
            ExplainBanOncePerTurn(kindOfBan);
        }
        return refusal;
    }

    /// <summary>Explains in the log which status forbids an action. Once per turn, because a held button asks in every frame.</summary>
    void ExplainBanOncePerTurn(Bans bans)
    {
        if (explainedAt == Run.Clock.Now) return;
        explainedAt = Run.Clock.Now;
        ExplainBan(bans);
    }

    /// <summary>Writes to the game's log which status of the actor, such as sleep, forbids an action. Returns false if no status does.</summary>
    bool ExplainBan(Bans bans)
    {
        if (Run.Actor.Hindrance(bans) is not { } status) return false;
        Tell(new Hindered(Run.Actor.Id, status.Code));
        return true;
    }

    /// <summary>Adds a line to the game's log that does not come from an event of the run, such as the reason why a button did nothing.</summary>
    void Say(MESSAGE_MD_DUNGEON line, Cell? place = null) => AddNews(new LoggedEvent(new Remark(place), Words.Of(line)));

    void Tell(Event happened) => AddNews(new LoggedEvent(happened, narrator.Tell(happened)));

    void AddNews(LoggedEvent told)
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

    /// <summary>Returns the result screen for the last completed stage, but only once; null if there is none to show.</summary>
    KorvoDungeonStageResultViewParameter? TakeStageResult()
    {
        if (passedStage == null || CreateStageResult?.Invoke(passedStage) is not { } result) return null;
        passedStage = null;
        bool isFirstCompletion = result.firstClearFlag != 0;
        bool goesOnAlone = Controls.AutoButton > 0 && takesStairsUnasked;
        // Do not interrupt automatic play to show the result of a stage that the player has completed before.
        return isFirstCompletion || !goesOnAlone ? result : null;
    }

    /// <summary>Returns whether automatic play answers the question, and not the player.</summary>
    bool IsForAutomaticPlay(Question question)
    {
        if (Controls.AutoButton == 0 || question.Ask == Ask.Rescue) return false;
        return question.Ask != Ask.Stairs || takesStairsUnasked;
    }

    /// <summary>Returns the next command, from the button in use or the walk in progress; null if there is nothing to do.</summary>
    Command? ChooseCommand()
    {
        if (!Controls.IsButtonInUse) return ContinueWalk();
        // Using a button cancels the walk in progress.
        CurrentWalk = null;
        Controls.Finger.Halt();
        // Automatic play comes before the other buttons.
        if (Controls.TakeAutomaticStep()) return PlayAlone();
        Controls.DiscardTap();
        bool wantsToWait = Controls.TakeWaitPress() && Controls.Lesson.AllowsWaiting;
        return wantsToWait ? WaitOneTurn() : FollowDirectionRing();
    }

    /// <summary>Returns the command to let one turn pass without an action. Meanwhile, the screen shows the actor marching on the spot.</summary>
    Command WaitOneTurn()
    {
        AddNews(new LoggedEvent(new Marched(Run.Actor.Id, Run.Actor.At), null));
        return new(Act.Wait);
    }

    /// <summary>Returns the next command of automatic play. If it cannot go on, switches it off.</summary>
    Command PlayAlone()
    {
        var command = automaticPlay.ChooseCommand();
        // Automatic play is only stuck if the leader waits. Companions also wait when they stand beside him.
        bool isStuck = Run.Actor == Run.Party.Leader && command.Act == Act.Wait;
        if (isStuck && ReasonToStop is { } reason && !LetAutomaticPlayRetryStairs()) StopAuto(reason);
        return command;
    }

    /// <summary>Returns the next command for the direction ring, such as a step; null if there is none, for example while the party pauses.</summary>
    Command? FollowDirectionRing()
    {
        // Ask this first, because TakeDirectionRing marks the press as handled.
        bool isNewPress = Controls.IsDirectionRingNew;
        if (Controls.TakeDirectionRing() is not { } direction || !Controls.Lesson.AllowsDash) return null;
        // A new press or another direction begins a new movement.
        if (isNewPress || ringMovement == null || !ringMovement.IsFor(direction)) ringMovement = new(Run, pathFinder, direction);
        bool isHeld = !isNewPress;
        var next = ringMovement.NextStep(isHeld);
        // Give the player time to let go of the direction ring here.
        if (ringMovement.MustPause) Controls.PauseDirectionRing();
        if (isNewPress && ringMovement.PointsAtFoeBehindCorner) Say(LOG_RING_CORNER);
        if (next is not { } step) return null;
        var command = Walk.CommandToward(Run, step, mayUseStairsAndGoods: true);
        return TurnIfBlocked(command);
    }

    /// <summary>The log line that says why automatic play is stuck; null if it only waits for a while.</summary>
    MESSAGE_MD_DUNGEON? ReasonToStop => automaticPlay.Errand switch
    {
        Errand.Lost => LOG_AUTO_LOST,
        Errand.Debt => LOG_AUTO_DEBT,
        Errand.Done => LOG_AUTO_DONE,
        _ => null,
    };

    /// <summary>Lets automatic play go back to stairs that the player has declined, if nothing else is left to do. Returns whether it may.</summary>
    bool LetAutomaticPlayRetryStairs()
    {
        // Errand.Done means that only the stairs are left, and that automatic play must not take them.
        bool isOnlyStairsLeft = automaticPlay.Errand == Errand.Done;
        if (!isOnlyStairsLeft || !options!.HasDeclinedStairs) return false;
        bool isOnStairs = Run.Floor.ItemAt(Run.Actor.At) is { Type.IsWayOut: true };
        // Do not retry if the party already stands on the stairs. The game would at once ask again whether to take them.
        if (isOnStairs) return false;
        // Let automatic play take the stairs again. It avoids them while this option is set.
        options.HasDeclinedStairs = false;
        return true;
    }

    /// <summary>Ends automatic play, and tells the player why.</summary>
    void StopAuto(MESSAGE_MD_DUNGEON reason)
    {
        if (Controls.AutoButton == 0) return;
        Controls.AutoButton = 0;
        notices.StopAuto();
        Say(reason);
    }

    /// <summary>Passes the new events of the run to the log and to the notices, and stops the party if there is a reason to.</summary>
    void HandleNewEvents()
    {
        var events = Run.TakeEvents();
        // AddNews writes the line to the game's log, and keeps the event for the run screen.
        foreach (var (happened, logLine) in narrator.Tell(events)) AddNews(new LoggedEvent(happened, logLine));
        MascotComment = Comments.FindSurpriseComment(Run, events);
        notices.AnnounceEvents(Run, events);
        if (StopsAutoInDanger && events.Any(stopFinder.BringsIntoDanger)) StopAuto(LOG_AUTO_DANGER);
        if (events.Any(one => one is FloorEntered)) EnterFloor();
        StopPartyIfNeeded(events);
        Turn++;
        Changed?.Invoke(events);
    }

    /// <summary>The player's option to end automatic play when a member comes into danger.</summary>
    bool StopsAutoInDanger => options is { EndsAutomaticPlayInDanger: true };

    void EnterFloor()
    {
        isNewFloor = true;
        bool isFirstFloorOfRun = Run.FloorNumber <= Run.Setup.FirstFloor;
        if (isFirstFloorOfRun) return;
        passedStage = Run.Tables.Stages.FirstOrDefault(stage => stage.Reward != null && HasJustEnded(stage));

        bool HasJustEnded(Stage stage) => stage.Dungeon == Run.Dungeon && stage.Floors.High == Run.FloorNumber - 1;
    }

    /// <summary>Opens a menu. Always returns true, so that callers can return the result.</summary>
    bool Show(MenuRequest menu)
    {
        OpenMenu = menu;
        IsMenuNew = true;
        SelectedCommand = null;
        // Ignore a finger that is still down. Otherwise lifting it would count as a tap on the floor behind the menu.
        Halt();
        Controls.Finger.Cancel();
        return true;
    }
}
