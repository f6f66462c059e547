namespace Quorlane.GameCore.Rules;

/// <summary>What automatic play is about at the moment.</summary>
public enum Errand : byte { None, Fight, Rest, Item, Explore, Stairs, Rescue, Lost }

/// <summary>Plays for the player: proposes the next command from what the party knows, and changes nothing itself.</summary>
public sealed class Pilot(Run run)
{
    /// <summary>Health, in percent, at which the party rests, and up to which.</summary>
    const int Tired = 45, Rested = 80;
    /// <summary>After so many rounds on a floor it looks for nothing but the stairs.</summary>
    const int Patience = 600;

    bool rests;
    /// <summary>Since when it lets a foe come.</summary>
    int waitsSince;

    public Errand Errand { get; private set; }

    public Command Choose()
    {
        if (run.Question is { } question) return new(Act.Answer, Reply(question));
        var actor = run.Actor;
        var foe = Mind.NearestFoe(run, actor);
        if (foe is { Species.Boss: true } && MakeWay(actor, foe) is { } aside) return On(Errand.Fight, aside);
        if (run.Orders.Allow(run, Order.Fight) || foe == null)
            if (Tactics.Best(run, actor) is { } deed && run.Check(deed) == Refusal.None) return On(foe == null ? Errand.Rest : Errand.Fight, deed);
        if (foe != null && run.Orders.Allow(run, Order.Fight) && Meet(actor, foe) is { } step) return On(Errand.Fight, step);
        if (foe == null && TryOut(actor) is { } test) return On(Errand.Item, test);
        if (WantsRest()) return On(Errand.Rest, new(Act.Wait));
        return actor == run.Party.Leader ? Travel(actor) : Mind.Approach(run, actor, run.Party.Leader.At);
    }

    /// <summary>The first step to a cell that the player pointed at, or null when no known way leads there.</summary>
    public Command? Toward(Cell goal) => run.Paths.Find(run.Floor, run.Actor, cell => cell == goal, cell => IsSafe(run.Actor, cell)) is { } way ? Go(run.Actor, way) : null;

    Command On(Errand errand, Command command)
    {
        Errand = errand;
        return command;
    }

    int Reply(Question question) => question.Ask switch
    {
        Ask.Stairs or Ask.Pay => Question.Yes,
        Ask.Item or Ask.Friend => question.Choices[0],
        _ => Question.No,
    };

    /// <summary>Lets a foe come the last step, for the first blow, but not for ever.</summary>
    Command? Meet(Being actor, Being foe)
    {
        if (foe.Species.Temper == Temper.Rooted) return null;
        bool comes = foe.At.To(actor.At) == 2 && foe.Species.Temper == Temper.Hunter && !foe.Bans.HasFlag(Bans.Act);
        if (!comes || run.Clock.Rounds > waitsSince + 9) waitsSince = run.Clock.Rounds;
        if (comes && run.Clock.Rounds <= waitsSince + 1) return new(Act.Wait);
        return run.Paths.Find(run.Floor, actor, cell => cell == foe.At, cell => run.Floor.BeingAt(cell)?.Side is null or Side.Party) is { } way ? Go(actor, way) : null;
    }

    /// <summary>Against a boss everybody is needed, so the leader does not stay in the door.</summary>
    Command? MakeWay(Being actor, Being boss)
    {
        if (actor != run.Party.Leader || run.Floor.Ground[actor.At] == Tile.Room || boss.At.To(actor.At) > 2) return null;
        foreach (var direction in Directions.All)
            if (actor.At.Step(direction) is var next && run.Floor.Ground[next] == Tile.Room && next.To(boss.At) <= 2 && run.Floor.CanStep(actor, direction)) return new(Act.Step, Facing: direction);
        return null;
    }

    /// <summary>What nobody knows is tried out when nothing else is going on.</summary>
    Command? TryOut(Being actor)
    {
        if (actor.Hp * 10 < actor.MostHp * 8 || actor.Bans.HasFlag(Bans.Item) || run.Orders[Order.UseOtherItems] != Permission.Yes) return null;
        foreach (var item in run.Bag.Items)
            if (!run.Guises.Knows(item.Type) && item.Type.Kind != ItemKind.Wand && !item.IsKept && !item.IsGoods) return new(Act.Use, item.Id, item.Type.Reach.Shape == Shape.Friend ? actor.Id : 0);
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
        bool hurries = run.Clock.RoundsHere > Patience;
        if (!hurries && run.Paths.Find(floor, actor, cell => IsInteresting(cell), cell => IsSafe(actor, cell)) is { } way)
            return On(floor.ItemAt(way.Goal) != null ? Errand.Item : Errand.Explore, Go(actor, way));
        if (run.Orders.Allow(run, Order.GoToStairs) || hurries)
        {
            if (floor.ItemAt(actor.At) is { Type.IsWayOut: true, Type.Kind: not ItemKind.Portal }) return On(Errand.Stairs, new(Act.Leave, To: Question.Yes));
            if (run.Paths.Find(floor, actor, IsStairs, cell => IsSafe(actor, cell)) is { } down) return On(Errand.Stairs, Go(actor, down));
        }
        // Perhaps something went out of the way, or the only way leads over a trap.
        if (run.Paths.Find(floor, actor, cell => IsFrontier(cell) || IsStairs(cell)) is { } last) return On(Errand.Lost, Go(actor, last));
        return On(Errand.Lost, new(Act.Wait));
    }

    /// <summary>The way on, or who guards it.</summary>
    bool IsStairs(Cell cell) => run.Floor.ItemAt(cell) is { IsSeen: true, Type.Kind: ItemKind.Stairs or ItemKind.Exit } || run.Floor.IsKnown(cell) && run.Floor.BeingAt(cell) is { Species.Boss: true };

    bool IsInteresting(Cell cell)
    {
        if (run.Floor.BeingAt(cell)?.Species == run.Tables.FallenParty) return true;
        if (run.Floor.ItemAt(cell) is { IsSeen: true } item && run.Orders.Allow(run, Order.TakeItems) && IsWanted(item)) return true;
        return IsFrontier(cell);
    }

    bool IsWanted(Item item) => !item.IsGoods && item.Type.Kind != ItemKind.Trap && !item.Type.IsWayOut
        && (item.Type.IsSolid || item.Type.Kind == ItemKind.Money || item.Type.GoesHome || run.Bag.Items.Count < run.Bag.Size);

    /// <summary>A known cell from which one could see something new.</summary>
    bool IsFrontier(Cell cell)
    {
        if (!run.Floor.IsKnown(cell) || run.Floor.Ground[cell] is Tile.Wall or Tile.Water || run.Shop?.Room == run.Floor.Ground.RoomAt(cell) && run.Shop != null) return false;
        for (int i = 0; i < 8; i += 2)
            if (!run.Floor.IsKnown(cell.Step((Direction)i))) return true;
        return false;
    }

    bool IsSafe(Being actor, Cell cell) => run.Floor.IsKnown(cell) && run.Floor.ItemAt(cell) is not { IsSeen: true, Type: { Kind: ItemKind.Trap } or { IsWayOut: true } }
        && (run.Shop == null || run.Floor.Ground.RoomAt(cell) != run.Shop.Room || run.Floor.Ground.RoomAt(actor.At) == run.Shop.Room)
        && run.Floor.BeingAt(cell)?.Side != Side.Bystanders && !IsWithinReachOfRoots(cell);

    bool IsWithinReachOfRoots(Cell cell)
    {
        foreach (var being in run.Floor.Beings)
            if (being.Species.Temper == Temper.Rooted && being.Side == Side.Monsters && being.At.To(cell) == 1) return true;
        return false;
    }

    /// <summary>Takes the step, or strikes what stands in the way.</summary>
    Command Go(Being actor, (Direction Step, Cell Goal) way)
    {
        var next = actor.At.Step(way.Step);
        if (run.Floor.ItemAt(next) is { Type.IsSolid: true }) return new(Act.Strike, Facing: way.Step);
        var step = new Command(Act.Step, Facing: way.Step);
        return run.Check(step) == Refusal.None ? step : new(Act.Wait);
    }
}
