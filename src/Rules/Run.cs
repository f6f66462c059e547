namespace Quorlane.Rules;

/// <summary>A party's run through a dungeon. After each command, all others act until the next command is needed.</summary>
public sealed partial class Run
{
    readonly List<Event> events = [];
    /// <summary>The IDs of the characters and items in the setup. New beings and items must get other IDs.</summary>
    readonly HashSet<int> givenIds;
    int lastId;

    Run(GameTables tables, Setup setup)
    {
        Tables = tables;
        Setup = setup;
        Dice = Dice.For(setup.Seed, purpose: 0);
        Bag = new(setup.BagSize);
        Guises = new(tables, Dice, setup.Dungeon.Unknown);
        var allItems = setup.Party.SelectMany(member => member.Gear).Concat(setup.Bag);
        givenIds = [.. setup.Party.Select(member => member.Id), .. allItems.Select(item => item.Id)];
        // The party knows the items that it has brought along.
        foreach (var item in setup.Bag) Guises.Identify(this, item.Type);
        foreach (var item in setup.Bag) Bag.Add(new(item.Id, item.Type, item.Count) { Level = item.Level, IsKept = item.IsKept });
        Party = new(this, setup);
    }

    public static Run Begin(GameTables tables, Setup setup)
    {
        var run = new Run(tables, setup);
        run.EnterFloor(setup.FirstFloor);
        Chain.UseSkillsOfParty(run, Occasion.SetOut);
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
    /// <summary>Why the shopkeeper forbids changing the leader and commanding all members, such as unpaid goods; None if he does not forbid it.</summary>
    public Refusal HeldByShop
    {
        get
        {
            if (Shop == null) return Refusal.None;
            if (Shop.Debt(this) > 0) return Refusal.Owing;
            return Shop.IsHunting ? Refusal.Hunted : Refusal.None;
        }
    }

    /// <summary>Whether a wounded being is striking back with its skills at this moment. Until it has finished, no other being can strike back.</summary>
    internal bool IsStrikingBack { get; set; }

    /// <summary>The being whose turn it is. The next command is for this being.</summary>
    public Being Actor { get; private set; } = null!;
    /// <summary>The member that the player moves: the leader or, if the player commands all members, the one whose turn it is.</summary>
    public Being Guided => Party.AllTakeOrders && Actor.IsAlive ? Actor : Party.Leader;
    /// <summary>The question that the player must answer before the run goes on; null if there is none.</summary>
    public Question? Question { get; private set; }
    /// <summary>How the run ended; null while the run goes on.</summary>
    public Outcome? Ending { get; private set; }

    /// <summary>The result of the run; null while the run goes on.</summary>
    public Result? Result => Ending == null ? null : new(this);

    /// <summary>Carries out a command, and lets all others act. Returns None, or the reason for a refusal, which changes nothing.</summary>
    public Refusal Do(Command command)
    {
        var refusal = Check(command);
        if (refusal != Refusal.None) return refusal;
        Perform(Actor, command);
        Continue();
        return Refusal.None;
    }

    /// <summary>Returns the reason why a command is not possible now; None if it is possible.</summary>
    public Refusal Check(Command command)
    {
        var conduct = Conduct.Of(command.Act);
        if (conduct == null || conduct.IsOnlyAnswer) return Refusal.Unknown;
        if (Ending != null && !conduct.IsPossibleAfterEnd) return Refusal.Over;
        if (Question != null && !conduct.IsPossibleWhileAsked) return Refusal.QuestionFirst;
        var refusal = conduct.Check(this, Actor, command);
        if (refusal != Refusal.None) return refusal;
        return IsForbidden(Actor, conduct) ? Refusal.Forbidden : Refusal.None;
    }

    /// <summary>Returns whether a status forbids an act to a being.</summary>
    static bool IsForbidden(Being being, Conduct conduct) => (being.Bans & conduct.ForbiddenBy) != 0;

    /// <summary>Returns everything that happened since the last call.</summary>
    public IReadOnlyList<Event> TakeEvents()
    {
        var taken = events.ToArray();
        events.Clear();
        return taken;
    }

    /// <summary>Returns a new ID for a being or an item.</summary>
    internal int NewId()
    {
        do lastId++;
        while (givenIds.Contains(lastId));
        return lastId;
    }

    internal void AddEvent(Event happened) => events.Add(happened);

    internal void AskPlayer(Question question)
    {
        Question = question;
        AddEvent(new Asked(question));
    }

    internal void CloseQuestion() => Question = null;

    internal void End(Outcome outcome)
    {
        if (Ending != null) return;
        // Close the shop, which counts unpaid goods as a theft. Keep it open after a break or a call for rescue, because the run may go on.
        if (outcome is not (Outcome.Suspend or Outcome.Request)) Shop?.Close(this);
        Ending = outcome;
        Question = null;
        AddEvent(new Ended(outcome));
    }

    /// <summary>Lets a run go on that had ended, for example after a rescue.</summary>
    internal void Reopen() => Ending = null;

    /// <summary>Carries out a command of a being, even if a status forbids it. Ends the being's turn if the act takes time.</summary>
    internal void Perform(Being being, Command command)
    {
        bool takesTurn = Conduct.Of(command.Act)!.Perform(this, being, command);
        if (takesTurn) being.NextTurn += being.Pace;
    }

    /// <summary>Lets time pass until the player has to give a command.</summary>
    void Continue()
    {
        while (Ending == null && Question == null)
        {
            var being = Clock.Next(Floor);
            bool isNewRound = Clock.Advance(being.NextTurn);
            if (isNewRound) Upkeep.BeginRound(this);
            else if (!being.CanAct) being.NextTurn += being.Pace;
            else if (!Party.IsPlayerControlled(being)) ActByItself(being);
            else
            {
                // The player commands this being, so wait for a command.
                Actor = being;
                return;
            }
        }
    }

    /// <summary>Lets a being choose a command, and carries it out.</summary>
    void ActByItself(Being being)
    {
        int turnBefore = being.NextTurn;
        var command = Mind.Choose(this, being);
        if (!IsForbidden(being, Conduct.Of(command.Act)!)) Perform(being, command);
        // An act uses up the turn even if it was forbidden or takes no time. Otherwise the being would act again and again.
        if (being.NextTurn == turnBefore) being.NextTurn += being.Pace;
    }
}
