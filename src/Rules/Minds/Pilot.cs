namespace Quorlane.Rules;

/// <summary>What automatic play is about at the moment.</summary>
public enum Errand : byte
{
    None, Fight, Rest, Item, Explore, Stairs, Shop, Lost,
    /// <summary>On its way to another room that it has seen.</summary>
    Visit,
}

/// <summary>Plays for the player: proposes the next command from what the party knows, and changes nothing itself.</summary>
public sealed class Pilot(Run run)
{
    /// <summary>Health, in percent, at which the party rests, and up to which.</summary>
    const int Tired = 45, Rested = 80;
    /// <summary>After so many rounds on a floor it looks for nothing but the stairs.</summary>
    const int Patience = 600;
    /// <summary>Rounds that it goes after one foe, and rounds that it then leaves it alone.</summary>
    const int Chase = 25, Truce = 60;
    /// <summary>A known way that is so many times longer than the shortest one is a detour.</summary>
    const int Detour = 2;

    /// <summary>Monsters that never move, so that one can keep away from them.</summary>
    readonly List<Being> plants = [];
    bool rests;
    /// <summary>The round in which it left a door last.</summary>
    int madeWay = -Chase;
    /// <summary>The foe that it is after, where it saw it last, and since when.</summary>
    Being? quarry;
    Cell seenAt;
    int since;

    public Errand Errand { get; private set; }

    public Command Choose()
    {
        if (run.Question is { } question) return new(Act.Answer, Reply(question));
        var actor = run.Actor;
        var foe = Mind.NearestFoe(run, actor);
        if (run.Orders.Allow(run, Order.Fight) || foe == null)
        {
            // Who does not follow is not waited for again and again.
            if (foe is { Species.Temper: not Temper.Rooted } && (foe.Species.Boss || run.Clock.Rounds > madeWay + Chase) && MakeWay(actor, foe) is { } aside)
            {
                madeWay = run.Clock.Rounds;
                return On(Errand.Fight, aside);
            }
            if (Tactics.Best(run, actor) is { } deed && run.Check(deed) == Refusal.None) return On(foe == null ? Errand.Rest : Errand.Fight, deed);
            if (Hunt(actor, foe) is { } step) return On(Errand.Fight, step);
        }
        if (run.Shop?.Debt(run) > 0) return On(Errand.Shop, Settle(actor));
        if (foe == null && TryOut(actor) is { } test) return On(Errand.Item, test);
        if (WantsRest()) return On(Errand.Rest, new(Act.Wait));
        return actor == run.Party.Leader ? Travel(actor) : Mind.Approach(run, actor, run.Party.Leader.At);
    }

    /// <summary>Where the party goes as long as nobody knows a way to what the player pointed at.</summary>
    (Cell Goal, Cell Halt) detour;

    /// <summary>
    /// The first step to a cell that the player pointed at. Where no known way leads, it is one to the nearest cell in sight, or null when none is nearer.
    /// </summary>
    public Direction? Toward(Cell goal)
    {
        var (floor, actor) = (run.Floor, run.Actor);
        if (floor.IsKnown(goal) && (floor.Carries(actor, goal) || floor.BeingAt(goal) != null || floor.ItemAt(goal) != null) && Way(goal) is { } way) return way;
        if (actor.At.To(goal) == 1) return null;
        if (detour.Goal == goal && detour.Halt != actor.At && Way(detour.Halt) is { } on) return on;
        detour = (goal, NearestTo(goal));
        return detour.Halt == actor.At ? null : Way(detour.Halt);
    }

    /// <summary>Only a trap that the party sees lies in the way.</summary>
    public bool IsCutOffByTrap(Cell goal) => Way(goal) == null && run.Paths.Find(run.Floor, run.Actor, cell => cell == goal, run.Floor.IsKnown) != null;

    /// <summary>Whoever stands in a passage points along it to where nobody has looked yet, and not at a foe or a thing.</summary>
    public bool LeadsOn(Cell goal) => IsPassage(run.Actor.At) && !IsTaken(goal) && run.Floor.ItemAt(goal) is not { IsSeen: true }
        && (!run.Floor.IsKnown(goal) || IsPassage(goal) && IsFrontier(goal));

    /// <summary>The only way on for whoever has come along a passage. There is none at its end, at a branch, before a thing, and when a foe is in sight.</summary>
    public Direction? Onward()
    {
        var (floor, actor) = (run.Floor, run.Actor);
        if (!IsPassage(actor.At) || Mind.NearestFoe(run, actor) != null) return null;
        var ways = Directions.All.Where(way => way != actor.Facing.Turn(4) && actor.At.Step(way).Between(actor.At) == 1 && floor.Carries(actor, actor.At.Step(way))).ToArray();
        return ways is [var on] && floor.ItemAt(actor.At.Step(on)) is not { IsSeen: true } && run.Check(new(Act.Step, Facing: on)) == Refusal.None ? on : null;
    }

    bool IsPassage(Cell cell) => run.Floor.Ground[cell] is Tile.Path or Tile.Road && run.Floor.Ground.RoomAt(cell) == null;

    /// <summary>Behind the next corner is a foe who is free to come. The first blow is for who lets the other come.</summary>
    public bool Awaits(Cell goal) => run.Actor.At is var at && at.To(goal) == 1 && !run.Floor.Ground.IsCornerFree(at, at.Toward(goal))
        && run.Floor.BeingAt(goal) is { Side: Side.Monsters } foe && run.Sees(foe) && Comes(foe) && !run.Party.Living.Any(member => Meets(member, foe));

    static bool Comes(Being foe) => foe.Species.Temper == Temper.Hunter && !foe.Bans.HasFlag(Bans.Act);
    bool Meets(Being member, Being foe) => member.At.To(foe.At) == 1 && run.Floor.Ground.IsCornerFree(member.At, member.At.Toward(foe.At));

    /// <summary>
    /// Around foes, plants and shops if that can be, else past them, but over no trap that one sees. Whoever points at something near means the way
    /// straight there, also where nobody has looked yet, and no long one round through what is known.
    /// </summary>
    Direction? Way(Cell goal)
    {
        LookForPlants();
        var known = Find(IsFree) ?? Find(cell => run.Floor.IsKnown(cell) && !IsTrap(cell));
        var direct = Find(cell => !run.Floor.IsKnown(cell) || IsFree(cell));
        return direct?.Length * Detour < known?.Length ? direct?.Step : known?.Step;

        Way? Find(Func<Cell, bool> passes) => run.Paths.Find(run.Floor, run.Actor, cell => cell == goal, passes);
        bool IsFree(Cell cell) => IsSafe(run.Actor, cell) && !IsTaken(cell);
    }

    bool IsTaken(Cell cell) => run.Floor.BeingAt(cell) is { Side: Side.Monsters } being && run.Sees(being);
    bool IsTrap(Cell cell) => run.Floor.ItemAt(cell) is { IsSeen: true, Type.Kind: ItemKind.Trap };

    Cell NearestTo(Cell goal)
    {
        var nearest = run.Actor.At;
        run.Paths.Find(run.Floor, run.Actor, cell =>
        {
            if (run.Sees(cell) && run.Floor.Carries(run.Actor, cell) && !IsTrap(cell) && cell.Between(goal) < nearest.Between(goal)) nearest = cell;
            return false;
        }, run.Floor.IsKnown);
        return nearest;
    }

    /// <summary>Turns what the player does with a skill or a thing to somebody whom it reaches, unless there is one ahead.</summary>
    public Command Aim(Command command)
    {
        if (PowerOf(command) is not { } power || !ReachOf(command, power).NeedsDirection || IsGift(command, power) || Weigh(run.Actor.Facing) > 0) return command;
        var best = Directions.All.MaxBy(Weigh);
        return Weigh(best) > 0 ? command with { Facing = best } : command;

        int Weigh(Direction direction) => this.Weigh(command, power, direction);
    }

    /// <summary>Whether a skill or a throw is meant for foes, and would reach none that the party sees.</summary>
    public bool MissesAll(Command command) => PowerOf(command) is { } power && !IsGift(command, power) && !IsForFriends(command, power)
        && Weigh(command, power, command.Facing ?? run.Actor.Facing) == 0;

    /// <summary>A thing changes another one, and the party has none that it fits. What nobody knows yet does not tell that.</summary>
    public bool FitsNothing(Command command) => PowerOf(command) is ItemType type && run.Guises.Knows(type)
        && type.Effects.OfType<ItemEffect>().FirstOrDefault() is { } change && !run.Bag.Items.Any(item => item.Id != command.What && change.Fits(run, item));

    /// <summary>The skill or the thing that is used.</summary>
    public Power? PowerOf(Command command) => command.Act switch
    {
        Act.Skill => run.Actor.ChosenSkills.ElementAtOrDefault(command.What),
        Act.Use or Act.Throw => (run.Bag.Find(command.What) ?? run.Floor.ItemAt(run.Actor.At))?.Type,
        _ => null,
    };

    static Reach ReachOf(Command command, Power power) => command.Act == Act.Throw ? Tactics.Thrown : power.Reach;
    static bool IsForFriends(Command command, Power power) => command.Act != Act.Throw && power.Aim == Rules.Aim.Friends;

    /// <summary>Many whom it reaches come before near ones.</summary>
    int Weigh(Command command, Power power, Direction direction)
    {
        var (actor, reached) = (run.Actor, new List<Being>());
        ReachOf(command, power).Find(run.Floor, actor, actor.At, direction, reached);
        return reached.Sum(being => being != actor && run.Sees(being) && (IsForFriends(command, power) ? being.Side == actor.Side : being.IsFoeOf(actor))
            ? Ground.MostWidth - being.At.To(actor.At) : 0);
    }

    /// <summary>The player throws what surely does good, and foes are not meant.</summary>
    bool IsGift(Command command, Power power) => command.Act == Act.Throw && power is ItemType { Kind: ItemKind.Potion or ItemKind.Food or ItemKind.Meat } type
        && type.Purpose != Purpose.Harm && run.Guises.Knows(type);

    void LookForPlants()
    {
        plants.Clear();
        foreach (var being in run.Floor.Beings)
            if (being.Species.Temper == Temper.Rooted && being.Side == Side.Monsters) plants.Add(being);
    }

    Command On(Errand errand, Command command)
    {
        Errand = errand;
        return command;
    }

    static int Reply(Question question) => question.Ask switch
    {
        Ask.Stairs or Ask.Pay => Question.Yes,
        Ask.Item or Ask.Friend => question.Choices[0],
        _ => Question.No,
    };

    /// <summary>Goes after a foe also when it is out of sight for a moment, but not for ever. Plants are left alone.</summary>
    Command? Hunt(Being actor, Being? foe)
    {
        int round = run.Clock.Rounds;
        if (quarry is not { IsAlive: true }) since = round;
        if (foe != null) (quarry, seenAt) = (foe, foe.At);
        if (quarry is not { IsAlive: true, Species.Temper: not Temper.Rooted } || seenAt == actor.At || round > since + Chase)
        {
            if (round > since + Truce) quarry = null;
            return null;
        }
        // The first blow is for who lets the other come.
        if (foe != null && Comes(foe) && foe.At.To(actor.At) == 2 && round <= since + 1)
            return new(Act.Wait);
        return run.Paths.Find(run.Floor, actor, cell => cell == seenAt, cell => run.Floor.BeingAt(cell)?.Side is null or Side.Party) is { } way
            ? Go(actor, way) : null;
    }

    /// <summary>Everybody shall have a part in the fight, so the leader does not stay in the door.</summary>
    Command? MakeWay(Being actor, Being foe)
    {
        if (actor != run.Party.Leader || actor.Bans.HasFlag(Bans.Walk) || run.Floor.Ground[actor.At] == Tile.Room || foe.At.To(actor.At) > 2) return null;
        foreach (var direction in Directions.All)
            if (actor.At.Step(direction) is var next && run.Floor.Ground[next] == Tile.Room && next.To(foe.At) <= 2
                && run.Floor.CanStep(actor, direction)) return new(Act.Step, Facing: direction);
        return null;
    }

    /// <summary>Pays what is in the bag, or lays it back.</summary>
    Command Settle(Being actor)
    {
        if (run.Check(new(Act.Pay)) == Refusal.None) return new(Act.Pay);
        foreach (var item in run.Bag.Items)
            if (item.IsGoods && run.Party.Money < run.Shop!.Debt(run) && run.Check(new(Act.LayDown, item.Id)) == Refusal.None)
                return new(Act.LayDown, item.Id);
        return Mind.Approach(run, actor, run.Shop!.Keeper.At);
    }

    /// <summary>What nobody knows is tried out when nothing else is going on.</summary>
    Command? TryOut(Being actor)
    {
        if (actor.Hp * 10 < actor.MostHp * 8 || actor.Bans.HasFlag(Bans.Item) || run.Orders[Order.UseOtherItems] != Permission.Yes) return null;
        foreach (var item in run.Bag.Items)
            if (!run.Guises.Knows(item.Type) && item.Type.Kind != ItemKind.Wand && !item.IsKept && !item.IsGoods)
                return new(Act.Use, item.Id, item.Type.Reach.Shape == Shape.Friend ? actor.Id : 0);
        return null;
    }

    bool WantsRest()
    {
        int least = 100;
        foreach (var member in run.Party.Living)
            if (member.Belly > 20) least = Math.Min(least, member.Hp * 100 / member.MostHp);
        return rests = least < (rests ? Rested : Tired);
    }

    Command Travel(Being actor)
    {
        var floor = run.Floor;
        LookForPlants();
        if (IsFull && floor.ItemAt(actor.At) is { Type: { IsCarried: true, GoesHome: false }, IsGoods: false } found && LeastBelow(found) is { } least
            && run.Check(new(Act.Exchange, least.Id)) == Refusal.None) return On(Errand.Item, new(Act.Exchange, least.Id));
        bool hurries = run.Clock.RoundsHere > Patience || Starves();
        if (!hurries && run.Paths.Find(floor, actor, IsInteresting, cell => IsSafe(actor, cell)) is { } way)
            return On(floor.ItemAt(way.Goal) != null ? Errand.Item : IsElsewhere(actor, way.Goal) ? Errand.Visit : Errand.Explore, Go(actor, way));
        if (run.Orders.Allow(run, Order.GoToStairs) || hurries)
        {
            if (floor.ItemAt(actor.At) is { Type.Kind: ItemKind.Stairs or ItemKind.Exit })
                return On(Errand.Stairs, OrWait(new(Act.Leave, To: Question.Yes)));
            if (run.Paths.Find(floor, actor, IsWayOn, cell => IsSafe(actor, cell)) is { } down) return On(Errand.Stairs, Go(actor, down));
        }
        // Perhaps the only way leads over a trap or through a shop.
        return On(Errand.Lost, run.Paths.Find(floor, actor, cell => IsFrontier(cell) || IsWayOn(cell)) is { } last ? Go(actor, last) : new(Act.Wait));
    }

    bool IsElsewhere(Being actor, Cell goal) => run.Floor.Ground.RoomAt(goal) is { } room && room != run.Floor.Ground.RoomAt(actor.At);

    /// <summary>Who has nothing left to eat goes on to where something may lie.</summary>
    bool Starves() => run.Party.Living.Any(member => member.Belly <= 10)
        && !run.Bag.Items.Any(item => item.Type.Effects.Any(effect => effect.Purpose == Purpose.Food));

    /// <summary>The way on, or who guards it.</summary>
    bool IsWayOn(Cell cell) => run.Floor.ItemAt(cell) is { IsSeen: true, Type.Kind: ItemKind.Stairs or ItemKind.Exit }
        || run.Floor.IsKnown(cell) && run.Floor.BeingAt(cell) is { Species.Boss: true };

    bool IsInteresting(Cell cell) => IsFrontier(cell) || run.Floor.BeingAt(cell)?.Species == run.Tables.FallenParty
        || run.Floor.ItemAt(cell) is { IsSeen: true } item && run.Orders.Allow(run, Order.TakeItems) && IsWanted(item);

    bool IsFull => run.Bag.Items.Count >= run.Bag.Size;

    /// <summary>What it lays down for something better.</summary>
    Item? LeastBelow(Item found)
    {
        if (run.Orders.Favour == Favour.Materials) return null;
        var least = run.Bag.Items.Where(item => !item.IsKept && !item.IsGoods).MinBy(Worth);
        return least != null && Worth(least) < Worth(found) ? least : null;
    }

    /// <summary>Whatever helps comes before all that only has a price.</summary>
    int Worth(Item item)
    {
        bool helps = item.Type.Effects.Any(effect => effect.Purpose is not (Purpose.Other or Purpose.Harm));
        return item.Price + (helps && run.Orders.Favour == Favour.Supplies ? 10_000 : 0);
    }

    bool IsWanted(Item item) => !item.IsGoods && item.Type.Kind != ItemKind.Trap && !item.Type.IsWayOut
        && (item.Type.IsSolid || item.Type.Kind == ItemKind.Money || item.Type.GoesHome || !IsFull || LeastBelow(item) != null);

    /// <summary>A known cell from which one could see something new.</summary>
    bool IsFrontier(Cell cell)
    {
        if (!run.Floor.IsKnown(cell) || run.Floor.Ground[cell] is Tile.Wall or Tile.Water || IsInShop(cell)) return false;
        for (int i = 0; i < 8; i += 2)
            if (!run.Floor.IsKnown(cell.Step((Direction)i))) return true;
        return false;
    }

    bool IsInShop(Cell cell) => run.Shop is { } shop && run.Floor.Ground.RoomAt(cell) == shop.Room;

    bool IsSafe(Being actor, Cell cell)
    {
        if (!run.Floor.IsKnown(cell) || IsInShop(cell) && !IsInShop(actor.At)) return false;
        if (run.Floor.ItemAt(cell) is { IsSeen: true, Type: { Kind: ItemKind.Trap } or { IsWayOut: true } }) return false;
        if (run.Floor.BeingAt(cell)?.Side == Side.Bystanders) return false;
        foreach (var plant in plants)
            if (plant.At.To(cell) == 1) return false;
        return true;
    }

    /// <summary>Takes the step, or strikes what stands in the way.</summary>
    Command Go(Being actor, Way way)
    {
        var thing = run.Floor.ItemAt(actor.At.Step(way.Step));
        if (thing is { Type.IsSolid: true }) return new(Act.Strike, Facing: way.Step);
        var step = new Command(thing is { IsGoods: true } ? Act.Tread : Act.Step, Facing: way.Step);
        return OrWait(step);
    }

    Command OrWait(Command command) => run.Check(command) == Refusal.None ? command : new(Act.Wait);
}
