using Quorlane.GameCore.Journeys;
using Quorlane.GameCore.Presentation;
using Quorlane.GameCore.Texts;
using Quorlane.Rules;
using static Quorlane.Records.KorvoConst;
using static Quorlane.Records.MESSAGE_MD_DUNGEON;

namespace Quorlane.GameCore.Runs;

/// <summary>
/// A run as somebody plays it: with the menu that is open, the buttons, automatic play and the log. Whoever shows it calls <see cref="Advance"/>
/// when everything of the last turn was seen, and takes what happened and which menu opens.
/// </summary>
sealed partial class Play
{
    readonly Narrator narrator;
    readonly Pilot pilot;
    readonly Aiming aiming;
    readonly List<Told> news = [];
    readonly Notices notices = new();
    PlayerOptions? options;
    /// <summary>Automatic play takes stairs without asking.</summary>
    bool passesStairs;
    /// <summary>The party has come there since the options were looked at.</summary>
    bool isNewFloor = true;
    /// <summary>When somebody heard last what it cannot do.</summary>
    int explainedAt = -1;
    /// <summary>When the player has last taken somebody in hand.</summary>
    int pickedAt = -1;
    /// <summary>The party has just left it behind.</summary>
    Stage? passed;
    /// <summary>Where the ring leads while it is held.</summary>
    Dash? dash;

    public Play(Run run)
    {
        (Run, narrator, pilot, aiming, scout) = (run, new(run), new(run), new(run), new(run));
        lookout = new(run, scout);
        TakeEvents();
    }

    public Run Run { get; }
    public Controls Controls { get; } = new();
    public LogView Log { get; } = new();
    /// <summary>What the party brings home beside what the rules know of.</summary>
    public Extras Extras { get; init; } = new();

    /// <summary>Waits for the client's answer. Until then time stands still.</summary>
    public MenuRequest? Open { get; private set; }
    /// <summary>The menu also shows rewards. They wait at home, and are no secret.</summary>
    public bool TellsOfHome => Open is { Kind: CommandMsg.MainMenu or CommandMsg.DungeonStageResultView };
    /// <summary>What the player looks at, or is asked about once more, and where it would go.</summary>
    public Command? Considered { get; private set; }
    /// <summary>Whether the menu is still to be sent to the client.</summary>
    public bool IsMenuNew { get; private set; }
    /// <summary>Something that interrupts the mascot's comments, or 0.</summary>
    public int Surprise { get; private set; }

    /// <summary>Grows with every command that changed the run.</summary>
    public int Turn { get; private set; }
    /// <summary>What the player has done since lessons were last looked through.</summary>
    public HashSet<string> Practised { get; } = [];
    /// <summary>Told what each brought.</summary>
    public Action<IReadOnlyList<Event>>? Changed { get; set; }

    /// <summary>Knows what the party gets for a stage that it has left behind. Without it nobody stops there.</summary>
    public Func<Stage, KorvoDungeonStageResultViewParameter>? Reward { get; set; }

    public KorvoMainPanelViewData Panel => PanelView.Of(Run, Controls.Auto > 0 ? pilot.Errand : Errand.None, Surprise, Extras);

    /// <summary>Does the next thing that the player wants. Returns whether there was one.</summary>
    /// <param name="options">Companions and automatic play go by them.</param>
    public bool Advance(PlayerOptions options)
    {
        this.options = options;
        // From the stairs of another floor the player has not turned away.
        if (isNewFloor) options.Write(Const.GameOptionIndex.AutoWalkStairResetFlag, 0);
        isNewFloor = false;
        Controls.TakesTwoTaps = options.TakesTwoTaps;
        passesStairs = options.Read()[(int)Const.GameOptionIndex.AutoWalkStairYesnoFlag] != 0;
        // A menu takes the place of the buttons. When one is pressed all the same, the client has lost the menu, and nobody will answer it.
        if (Open != null && !IsMenuNew && Controls.Press != Press.None) CallOff();
        if (Open?.Kind == CommandMsg.SkillShotMenu && !IsMenuNew && Controls.TakeTap() is { } target) return TurnTo(target);
        if (Run.Ending != null || Open != null) return false;
        if (TakeStageResult() is { } result) return Show(new(CommandMsg.DungeonStageResultView, result));
        if (Run.Question is { } question && !AnswersItself(question)) return Show(Menus.For(Run, question, isPicked: pickedAt == Run.Clock.Now));
        if (Run.Question == null) ApplyOrders(options);
        notices.Look(Run, Controls, dash);
        return Controls.TakePress() switch
        {
            Press.Bag or Press.Underfoot or Press.Skills when Run.Actor.Bans.HasFlag(Bans.Menu) => Hinder(Bans.Menu),
            Press.Skills when Run.Actor.Bans.HasFlag(Bans.Skill) => Hinder(Bans.Skill),
            Press.Bag => Show(Menus.Bag(Run)),
            Press.Underfoot => Show(Menus.Bag(Run, takesWay: true)),
            Press.Skills => Show(Menus.Skills(Run)),
            Press.Menu => Show(Menus.Main()),
            Press.Whistle => Whistle(),
            _ => ChooseCommand() is { } command && Do(command) == Refusal.None,
        };
    }

    /// <summary>Where nobody is left, none can come, and whoever takes orders does not come by himself. The player hears why.</summary>
    bool Whistle()
    {
        MESSAGE_MD_DUNGEON? reason = Run.Party.Living.Count() == 1 ? LOG_CALLED_NOBODY
            : Run.Party.AllTakeOrders && !Run.Party.Living.Any(Run.Party.IsHelper) ? LOG_ORDERS_ALL : null;
        if (reason is not { } line) return Do(new(Act.Whistle)) == Refusal.None;
        Say(line);
        return true;
    }

    /// <summary>What happened since the last time.</summary>
    public IReadOnlyList<Told> TakeNews()
    {
        var taken = news.ToArray();
        news.Clear();
        return taken;
    }

    /// <summary>The menu that the client does not know yet, or else the next notice, which nobody answers.</summary>
    public MenuRequest? TakeMenu()
    {
        if (!IsMenuNew) return notices.Take(Run);
        // A button that was pressed before it came is no sign that the client has lost it.
        (IsMenuNew, Controls.Press) = (false, Press.None);
        return Open;
    }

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

    /// <summary>The same once a turn, however long the player wants it.</summary>
    bool Explain(Bans bans)
    {
        if (explainedAt == Run.Clock.Now) return false;
        explainedAt = Run.Clock.Now;
        return Hinder(bans);
    }

    /// <summary>Tells which status keeps somebody from what the player wants. Returns whether there is one.</summary>
    bool Hinder(Bans bans)
    {
        if (Run.Actor.Hindrance(bans) is not { } status) return false;
        Tell(new Hindered(Run.Actor.Id, status.Code));
        return true;
    }

    /// <summary>What no event tells.</summary>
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
        if (OrderOptions.FavourOf(options) is var favour && favour != Run.Orders.Favour) Do(new(Act.Prefer, (int)favour));
    }

    /// <summary>Whoever lets the party take stairs by itself only stops for what is new.</summary>
    KorvoDungeonStageResultViewParameter? TakeStageResult()
    {
        if (passed == null || Reward?.Invoke(passed) is not { } result) return null;
        passed = null;
        return result.firstClearFlag != 0 || Controls.Auto == 0 || !passesStairs ? result : null;
    }

    /// <summary>Whether a defeat or the next floor is at stake, the player decides.</summary>
    bool AnswersItself(Question question) => Controls.Auto > 0 && question.Ask != Ask.Rescue && (question.Ask != Ask.Stairs || passesStairs);

    Command? ChooseCommand()
    {
        if (!Controls.HasButton) return ContinueWalk();
        // Whoever takes the party in hand this way has given up where it was going.
        Walk = null;
        Controls.Finger.Halt();
        if (Controls.TakeAuto())
        {
            var command = pilot.ChooseCommand();
            // The player has to find another way, and not for a friend who only waits for the leader.
            if (Run.Actor == Run.Party.Leader && command.Act == Act.Wait && ReasonToStop is { } reason && !GoesBackToStairs()) StopAuto(reason);
            return command;
        }
        Controls.TakeTap();
        if (Controls.TakeStep() && Controls.Lesson.AllowsSteps)
        {
            Tell(new Told(new Marched(Run.Actor.Id, Run.Actor.At), null));
            return new(Act.Wait);
        }
        bool isNew = Controls.IsRingNew;
        if (Controls.TakeRing() is not { } way || !Controls.Lesson.AllowsDash) return null;
        if (isNew || dash?.IsFor(way) != true) dash = new(Run, scout, way);
        var next = dash.NextStep(isHeld: !isNew);
        if (dash.Pauses) Controls.PauseRing();
        if (isNew && dash.PointsAtFoeBehindCorner) Say(LOG_RING_CORNER);
        return next != null ? OrTurn(Walk.CommandToward(Run, next.Value, passes: false)) : null;
    }

    /// <summary>Automatic play knows no way to go on.</summary>
    MESSAGE_MD_DUNGEON? ReasonToStop => pilot.Errand switch
    {
        Errand.Lost => LOG_AUTO_LOST,
        Errand.Debt => LOG_AUTO_DEBT,
        Errand.Done => LOG_AUTO_DONE,
        _ => null,
    };

    /// <summary>Whoever has turned away from them to see the rest of the floor has seen it.</summary>
    bool GoesBackToStairs()
    {
        if (pilot.Errand != Errand.Done || options!.Read()[(int)Const.GameOptionIndex.AutoWalkStairResetFlag] == 0
            || Run.Floor.ItemAt(Run.Actor.At) is { Type.IsWayOut: true }) return false;
        options.Write(Const.GameOptionIndex.AutoWalkStairResetFlag, 0);
        return true;
    }

    /// <summary>The player takes over, and hears why.</summary>
    void StopAuto(MESSAGE_MD_DUNGEON reason)
    {
        if (Controls.Auto == 0) return;
        Controls.Auto = 0;
        notices.StopAuto();
        Say(reason);
    }

    /// <summary>Keeps up with the run.</summary>
    void TakeEvents()
    {
        var events = Run.TakeEvents();
        foreach (var (happened, line) in narrator.Tell(events)) Tell(new Told(happened, line));
        Surprise = Comments.Surprise(Run, events);
        notices.Hear(Run, events);
        if (events.Any(lookout.IsAlarming) && options?.Read()[(int)Const.GameOptionIndex.AutoWalkCancelFlag] is > 0) StopAuto(LOG_AUTO_DANGER);
        if (events.Any(one => one is FloorEntered))
        {
            isNewFloor = true;
            if (Run.FloorNumber > Run.Setup.Floor)
                passed = Run.Tables.Stages.FirstOrDefault(stage => stage.Reward != null && stage.Dungeon == Run.Dungeon && stage.Floors.High == Run.FloorNumber - 1);
        }
        StopIfNeeded(events);
        Turn++;
        Changed?.Invoke(events);
    }

    bool Show(MenuRequest menu)
    {
        (Open, IsMenuNew, Considered) = (menu, true, null);
        // Whatever a finger still rests on, it is no tap now.
        Halt();
        Controls.Finger.Cancel();
        return true;
    }
}
