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
    readonly List<Told> news = [];
    readonly Notices notices = new();
    /// <summary>Monsters of this floor that the party has seen.</summary>
    readonly HashSet<int> met = [];
    PlayerOptions? options;
    /// <summary>Automatic play takes stairs without asking.</summary>
    bool passesStairs;
    /// <summary>When somebody heard last what it cannot do.</summary>
    int explainedAt = -1;
    /// <summary>The party has just left it behind.</summary>
    Stage? passed;

    public Play(Run run)
    {
        (Run, narrator, pilot) = (run, new(run), new(run));
        Follow();
    }

    public Run Run { get; }
    public Controls Controls { get; } = new();
    public LogView Log { get; } = new();
    /// <summary>The codes of what the party has used up to bring more home.</summary>
    public string BoostItems { get; init; } = "";

    /// <summary>Waits for the client's answer. Until then time stands still.</summary>
    public MenuRequest? Open { get; private set; }
    /// <summary>What the player looks at, or is asked about once more, and where it would go.</summary>
    public Command? Considered { get; private set; }
    /// <summary>Whether the menu is still to be sent to the client.</summary>
    public bool IsNews { get; private set; }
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

    public KorvoMainPanelViewData Panel => PanelView.Of(Run, Controls.Auto > 0 ? pilot.Errand : Errand.None, Surprise, BoostItems);

    /// <summary>Does the next thing that the player wants. Answers whether there was one.</summary>
    /// <param name="options">Companions and automatic play go by them.</param>
    public bool Advance(PlayerOptions options)
    {
        this.options = options;
        Controls.TakesTwoTaps = options.TakesTwoTaps;
        passesStairs = options.Read()[(int)Const.GameOptionIndex.AutoWalkStairYesnoFlag] != 0;
        // While a menu is to be seen, no button is.
        if (Open != null && !IsNews && Controls.Press != Press.None) CallOff();
        if (Open?.Kind == CommandMsg.SkillShotMenu && !IsNews && Controls.Goal is { } target) return TurnTo(target);
        if (Run.Ending != null || Open != null) return false;
        if (TakeStageResult() is { } result) return Show(new(CommandMsg.DungeonStageResultView, result));
        if (Run.Question is { } question && !AnswersItself(question)) return Show(Menus.For(Run, question));
        if (Run.Question == null) Obey(options);
        notices.Look(Run, Controls);
        return Controls.TakePress() switch
        {
            Press.Bag or Press.Underfoot or Press.Skills or Press.Menu when Run.Actor.Bans.HasFlag(Bans.Menu) => Explain(Bans.Menu),
            Press.Bag => Show(Menus.Bag(Run)),
            Press.Underfoot => Show(Menus.Bag(Run, takesWay: true)),
            Press.Skills => Show(Menus.Skills(Run)),
            Press.Menu => Show(Menus.Main()),
            Press.Whistle => Do(new(Act.Whistle)) == Refusal.None,
            _ => Choose() is { } command && Do(command) == Refusal.None,
        };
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
        if (!IsNews) return notices.Take(Run);
        // A button that was pressed before it came is no sign that the client has lost it.
        (IsNews, Controls.Press) = (false, Press.None);
        return Open;
    }

    public Refusal Do(Command command)
    {
        string deed = Practice.NameOf(Run, Controls, command);
        var refusal = Run.Do(command);
        if (refusal == Refusal.None)
        {
            Practised.Add(deed);
            Follow();
        }
        else if (refusal == Refusal.Forbidden) Explain(command.Barred);
        return refusal;
    }

    /// <summary>Tells once a turn which status keeps somebody from what the player wants. Answers whether it did.</summary>
    bool Explain(Bans bans)
    {
        if (explainedAt == Run.Clock.Now || Run.Actor.Hindrance(bans) is not { } status) return false;
        explainedAt = Run.Clock.Now;
        Tell(new Hindered(Run.Actor.Id, status.Code));
        return true;
    }

    void Tell(Event happened) => Tell(new Told(happened, narrator.Tell(happened)));

    void Tell(Told told)
    {
        news.Add(told);
        if (told.Line != null) Log.Add(told.Line);
    }

    void Obey(PlayerOptions options)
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

    Command? Choose()
    {
        if (Controls.Auto > 0)
        {
            var command = pilot.Choose();
            // The player has to find another way.
            if (command.Act == Act.Wait && pilot.Errand == Errand.Lost) StopAuto(LOG_AUTO_LOST);
            return command;
        }
        if (Controls.TakeStep() && Controls.Lesson.AllowsSteps) return new(Act.Wait);
        if (Controls.TakeRing() is { } direction && Controls.Lesson.AllowsDash) return Toward(direction);
        if (Controls.Goal is { } spot) return GoTo(spot);
        var on = Controls.GoesOn ? pilot.Onward() : null;
        Controls.GoesOn = on != null;
        return on != null ? new(Act.Step, Facing: on) : null;
    }

    /// <summary>The next thing to do about what the player tapped: a step there, or a blow, or at least a look. Where nothing can be done, the player sees that.</summary>
    Command? GoTo(Spot spot)
    {
        var (at, goal, isNew) = (Run.Actor.At, GoalOf(spot), Controls.IsGoalNew);
        var command = goal is { } place && place != at ? Pursue(place, isNew) : null;
        if (isNew) Controls.GoesOn = command is { Act: Act.Step } && !Run.Party.IsCommandedByOne && pilot.LeadsOn(goal!.Value);
        // Whoever taps the own feet means what lies there.
        if (goal == at && isNew && Run.Floor.ItemAt(at) is { IsSeen: true }) (Controls.Goal, Controls.Press) = (null, Press.Underfoot);
        else if (command == null && isNew) Controls.Refuse();
        else if (command is { Act: Act.Wait } && !Controls.IsLed && !Run.Party.IsCommandedByOne) Controls.Await(new(goal!.Value, Run.Floor.BeingAt(goal.Value)!.Id));
        // Where everybody gets orders, each of them is for one turn of one member.
        else if (command is not { Act: Act.Step or Act.Tread, Facing: { } way } || at.Step(way) == goal || Run.Party.IsCommandedByOne) Controls.Goal = null;
        Controls.IsGoalNew = false;
        return command;
    }

    /// <summary>What brings the one who goes nearer to a place, or to whoever is there.</summary>
    Command? Pursue(Cell place, bool isNew)
    {
        var command = Controls.Lesson.AllowsWalkTo(Run, place) && !(isNew && IsOnlyWater(place)) ? Approach(place, mayTurn: isNew) : null;
        if (!Controls.IsLed && command is null or { Act: Act.Face } && pilot.IsCutOffByTrap(place)) Tell(new Told(new Remark(), Words.Of(LOG_WALK_TRAP)));
        if (!Controls.IsLed || command is not (null or { Act: Act.Strike })) return command;
        // A finger that stays strikes nobody, and leads round the bends of a passage, but not back.
        var at = Run.Actor.At;
        return pilot.Onward() is { } on && at.Step(on).Between(place) <= at.Between(place) + 1 ? new(Act.Step, Facing: on) : null;
    }

    /// <summary>Whoever taps a pool that he sees does not want to walk round it.</summary>
    bool IsOnlyWater(Cell place) => Run.Floor is var floor && floor.Ground[place] == Tile.Water && floor.IsKnown(place) && !floor.Carries(Run.Actor, place)
        && Run.Actor.At.To(place) > 1 && floor.BeingAt(place) == null && floor.ItemAt(place) == null;

    /// <summary>What a finger points at where somebody is seen. Whoever has just fallen hides neither the next foe nor what he leaves behind.</summary>
    public Spot SpotAt(Cell cell, int seen)
    {
        if (seen == 0 || Find(seen) != null) return new(cell, seen);
        int next = Run.Floor.BeingAt(cell) is { Side: Side.Monsters } foe && Run.Sees(foe) ? foe.Id : 0;
        return new(cell, next == 0 && Run.Floor.ItemAt(cell) is not { IsSeen: true, Type.IsCarried: true } ? seen : next);
    }

    /// <summary>Where to look for what the player points at. Whoever is gone is nowhere.</summary>
    public Cell? PlaceOf(Spot spot) => spot.Who == 0 ? spot.At : Find(spot.Who)?.At;

    /// <summary>Where a tap leads. Friends let it through to the floor that they hide, but not to where one stands already.</summary>
    public Cell? GoalOf(Spot spot) => Run.Party.Find(spot.Who) != null && spot.At != Run.Actor.At ? spot.At : PlaceOf(spot);

    /// <summary>A member of the party, or somebody whom it sees.</summary>
    public Being? Find(int who) => Run.Party.Find(who) ?? Run.Floor.Beings.Find(being => being.Id == who && Run.Sees(being));

    Command? Approach(Cell goal, bool mayTurn)
    {
        if (!Controls.HasWaited && pilot.Awaits(goal)) return new(Act.Wait);
        var command = pilot.Toward(goal) is { } way ? Toward(way, goal) : new(Act.Face, Facing: Run.Actor.At.Toward(goal));
        return command.Act != Act.Face || mayTurn && command.Facing != Run.Actor.Facing ? command : null;
    }

    /// <summary>Monsters have come into sight that the party had not seen before.</summary>
    bool MeetsSomebody(IReadOnlyList<Event> events)
    {
        if (events.Any(one => one is FloorEntered)) met.Clear();
        return Run.Floor.Beings.FindAll(being => being.Side == Side.Monsters && Run.Sees(being)).Count(being => met.Add(being.Id)) > 0;
    }

    /// <summary>The player has tapped the floor, perhaps behind a friend, and no foe.</summary>
    bool HeadsForPlace => Controls.Goal is { } spot && (spot.Who == 0 || Run.Party.Find(spot.Who) != null);

    /// <summary>A foe comes up to whoever walks somewhere. One who was beside him before only follows.</summary>
    bool IsApproached(IReadOnlyList<Event> events)
    {
        if (!HeadsForPlace) return false;
        var (walker, steps) = (Run.Guided, events.OfType<Moved>().ToArray());
        var before = steps.FirstOrDefault(step => step.Who == walker.Id)?.From ?? walker.At;
        return steps.Any(step => walker.At.To(step.To) == 1 && before.To(step.From) > 1 && Find(step.Who) is { Side: Side.Monsters });
    }

    /// <summary>Whether an option is on, or only for bosses and one is there.</summary>
    bool Wants(Const.GameOptionIndex option) =>
        options?.Read()[(int)option] switch { 0 or null => false, 1 => true, _ => Run.Floor.Beings.Exists(being => being.Species.Boss) };

    /// <summary>Somebody of the party has come into danger.</summary>
    bool IsAlarming(Event happened) => happened is Wounded wound && Run.Party.Find(wound.Who) is { } member
        && wound.Hp * 100 <= member.MostHp * PanelView.Danger && (wound.Hp + wound.Amount) * 100 > member.MostHp * PanelView.Danger;

    /// <summary>The player takes over, and hears why.</summary>
    void StopAuto(MESSAGE_MD_DUNGEON reason)
    {
        if (Controls.Auto == 0) return;
        Controls.Auto = 0;
        notices.StopAuto();
        Tell(new Told(new Remark(), Words.Of(reason)));
    }

    /// <summary>Strikes who or what stands in the way and pays the shopkeeper, else steps or at least turns there.</summary>
    /// <param name="goal">Where the way leads. On the way there nothing is taken that belongs to a shop.</param>
    Command Toward(Direction direction, Cell? goal = null)
    {
        var next = Run.Actor.At.Step(direction);
        if (Run.Floor.BeingAt(next) is { Side: Side.Bystanders } && Run.Check(new(Act.Pay)) == Refusal.None) return new(Act.Pay);
        bool strikes = Run.Floor.BeingAt(next) is { Side: Side.Monsters } || Run.Floor.ItemAt(next) is { Type.IsSolid: true };
        bool treads = goal != null && goal != next && Run.Floor.ItemAt(next) is { IsGoods: true };
        var command = new Command(strikes ? Act.Strike : treads ? Act.Tread : Act.Step, Facing: direction);
        var refusal = Run.Check(command);
        if (refusal == Refusal.Forbidden) Explain(command.Barred);
        return refusal == Refusal.None ? command : new(Act.Face, Facing: direction);
    }

    /// <summary>Keeps up with the run.</summary>
    void Follow()
    {
        var events = Run.TakeEvents();
        foreach (var (happened, line) in narrator.Tell(events)) Tell(new Told(happened, line));
        Surprise = Comments.Surprise(Run, events);
        notices.Hear(Run, events);
        if (events.Any(IsAlarming) && Wants(Const.GameOptionIndex.AutoWalkCancelFlag)) StopAuto(LOG_AUTO_DANGER);
        if (events.Any(one => one is FloorEntered))
        {
            options?.Write(Const.GameOptionIndex.AutoWalkStairResetFlag, 0);
            if (Run.FloorNumber > Run.Setup.Floor)
                passed = Run.Tables.Stages.FirstOrDefault(stage => stage.Reward != null && stage.Dungeon == Run.Dungeon && stage.Floors.High == Run.FloorNumber - 1);
        }
        // Who walks somewhere stops for whatever is new. That somebody strikes whom one goes for is not, as long as nobody is in danger.
        bool meets = MeetsSomebody(events);
        if (meets && (HeadsForPlace || Controls.GoesOn || Controls.Ring != null)) Tell(new Told(new Remark(), Words.Of(LOG_WALK_FOE)));
        if (meets || IsApproached(events) || events.Any(one => one is Asked or FloorEntered or TrapSprung || IsAlarming(one)
            || one is Wounded { By: > 0 } wound && Run.Party.Find(wound.Who) != null && wound.By != Controls.Goal?.Who)) Controls.Halt();
        Turn++;
        Changed?.Invoke(events);
    }

    bool Show(MenuRequest menu)
    {
        (Open, IsNews, Considered) = (menu, true, null);
        // Whatever a finger still rests on, it is no tap now.
        Controls.Halt();
        Controls.CallOffTap();
        return true;
    }
}
