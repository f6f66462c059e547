namespace Quorlane.Rules;

/// <summary>
/// A party's way through a dungeon. It waits for the command of one being at a time, and then lets everybody else act until the next command is due.
/// What happened meanwhile is told as events.
/// </summary>
public sealed partial class Run
{
    readonly List<Event> events = [];
    /// <summary>Numbers that the outside gave to its characters and things.</summary>
    readonly HashSet<int> givenIds;
    int lastId;

    Run(GameTables tables, Setup setup)
    {
        Tables = tables;
        Setup = setup;
        Dice = Dice.For(setup.Seed, 0);
        Bag = new(setup.BagSize);
        Guises = new(tables, Dice, setup.Dungeon.Unknown);
        givenIds = [.. setup.Party.Select(member => member.Id),
            .. setup.Party.SelectMany(member => member.Gear).Concat(setup.Bag).Select(thing => thing.Id)];
        // One knows what one takes along.
        foreach (var thing in setup.Bag) Guises.Identify(this, thing.Type);
        foreach (var thing in setup.Bag) Bag.Add(new(thing.Id, thing.Type, thing.Count) { Level = thing.Level, IsKept = thing.IsKept });
        Party = new(this, setup);
    }

    public static Run Begin(GameTables tables, Setup setup)
    {
        var run = new Run(tables, setup);
        run.Enter(setup.Floor);
        Chain.Follow(run, Occasion.SetOut);
        run.Continue();
        return run;
    }

    public GameTables Tables { get; }
    public Setup Setup { get; private set; }
    public Dungeon Dungeon => Setup.Dungeon;
    public Dice Dice { get; private set; }
    public TurnClock Clock { get; } = new();
    internal Paths Paths { get; } = new();
    public Hazards Hazards => field ??= new(this);
    internal Tactics.BestDeedSearch DeedSearch => field ??= new(this);
    public Party Party { get; }
    public Bag Bag { get; }
    public Guises Guises { get; }
    public Orders Orders { get; } = new();
    public Tally Tally { get; } = new();

    public int FloorNumber { get; private set; }
    public Stage Stage { get; private set; } = null!;
    public Floor Floor { get; private set; } = null!;
    public Shop? Shop { get; internal set; }
    /// <summary>A shopkeeper wants to deal with the one who owes, and lets nobody else lead.</summary>
    public Refusal HeldByShop => Shop == null ? Refusal.None : Shop.Debt(this) > 0 ? Refusal.Owing : Shop.IsHunting ? Refusal.Hunted : Refusal.None;

    internal bool IsAnswering { get; set; }

    /// <summary>Whose command is due.</summary>
    public Being Actor { get; private set; } = null!;
    /// <summary>Whom the player has in hand: the leader, or whoever's turn it is while all members take orders.</summary>
    public Being Guided => Party.AllTakeOrders && Actor.IsAlive ? Actor : Party.Leader;
    /// <summary>What has to be answered first.</summary>
    public Question? Question { get; private set; }
    /// <summary>How it ended, null while it goes on.</summary>
    public Outcome? Ending { get; private set; }

    /// <summary>What it comes to, once it is over.</summary>
    public Result? Result => Ending == null ? null : new(this);

    /// <summary>Does what the player wants, and whatever follows from it. A refused command changes nothing.</summary>
    public Refusal Do(Command command)
    {
        var refusal = Check(command);
        if (refusal != Refusal.None) return refusal;
        Perform(Actor, command);
        Continue();
        return Refusal.None;
    }

    /// <summary>Why a command could not be done now.</summary>
    public Refusal Check(Command command)
    {
        var conduct = Conduct.Of(command.Act);
        if (conduct == null || conduct.IsInner) return Refusal.Unknown;
        if (Ending != null && !conduct.IsAfterEnd) return Refusal.Over;
        if (Question != null && !conduct.IsWhileAsked) return Refusal.QuestionFirst;
        return conduct.Check(this, Actor, command) is var refusal and not Refusal.None ? refusal
            : (Actor.Bans & conduct.Barred) != 0 ? Refusal.Forbidden : Refusal.None;
    }

    /// <summary>Hands over what happened since the last time.</summary>
    public IReadOnlyList<Event> TakeEvents()
    {
        var taken = events.ToArray();
        events.Clear();
        return taken;
    }

    /// <summary>Numbers for beings and items that the run brings forth.</summary>
    internal int NewId()
    {
        while (givenIds.Contains(++lastId)) { }
        return lastId;
    }

    internal void Tell(Event happened) => events.Add(happened);

    internal void Wonder(Question question)
    {
        Question = question;
        Tell(new Asked(question));
    }

    internal void Answered() => Question = null;

    internal void End(Outcome outcome)
    {
        if (Ending != null) return;
        // Whoever comes home with unpaid goods is a thief, whichever way he took.
        if (outcome is not (Outcome.Suspend or Outcome.Request)) Shop?.Close(this);
        Ending = outcome;
        Question = null;
        Tell(new Ended(outcome));
    }

    /// <summary>After a rescue the run goes on where it ended.</summary>
    internal void Reopen() => Ending = null;

    internal void Perform(Being being, Command command)
    {
        if (Conduct.Of(command.Act)!.Perform(this, being, command)) being.NextTurn += being.Pace;
    }

    /// <summary>Lets time pass until a command is due.</summary>
    void Continue()
    {
        while (Ending == null && Question == null)
        {
            var being = Clock.Next(Floor);
            if (Clock.Advance(being.NextTurn))
            {
                Upkeep.Round(this);
                continue;
            }
            if ((being.Bans & Bans.Act) != 0) being.NextTurn += being.Pace;
            else if (Party.Commands(being))
            {
                Actor = being;
                return;
            }
            else
            {
                int due = being.NextTurn;
                var command = Mind.Choose(this, being);
                if ((being.Bans & Conduct.Of(command.Act)!.Barred) == 0) Perform(being, command);
                // Whatever it tried in vain took its turn as well.
                if (being.NextTurn == due) being.NextTurn += being.Pace;
            }
        }
    }
}
