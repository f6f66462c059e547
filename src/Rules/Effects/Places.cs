namespace Quorlane.Rules;

/// <summary>Moves a being to a random free cell of a room, more than five steps away.</summary>
public sealed record Warp : Effect
{
    public override void ApplyTo(Deed deed, Being target)
    {
        var floor = deed.Run.Floor;
        var free = floor.Ground.Cells().Where(cell => floor.Ground[cell] == Tile.Room && floor.BeingAt(cell) == null && floor.CanHoldItem(cell)
            && cell.StepsTo(target.At) > 5).ToList();
        if (free.Count > 0) deed.Run.Warp(target, deed.Run.Dice.Pick(free));
    }
}

/// <summary>Moves all members to the user.</summary>
public sealed record Gather : Effect
{
    public override void Apply(Deed deed, IReadOnlyList<Being> targets)
    {
        var floor = deed.Run.Floor;
        foreach (var member in deed.Run.Party.Living.Where(member => member != deed.By && member.At.StepsTo(deed.By.At) > 1).ToArray())
            if (floor.FindNear(deed.By.At, cell => floor.CanStand(member, cell) && floor.BeingAt(cell) == null) is { } cell)
                deed.Run.Warp(member, cell);
    }

    public override bool IsDone(Run run) => run.Party.Living.All(member => member.At.StepsTo(run.Actor.At) <= 1);
}

/// <summary>The user and the target change places.</summary>
public sealed record Swap : Effect
{
    public override void ApplyTo(Deed deed, Being target)
    {
        var here = deed.By.At;
        var there = target.At;
        // A being that walks on water or in walls may stand where the other one cannot.
        if (target == deed.By || target.Species.Boss || !deed.Run.Floor.CanStand(deed.By, there) || !deed.Run.Floor.CanStand(target, here))
        {
            deed.TellNoEffect(target);
            return;
        }
        deed.Run.Floor.Move(deed.By, there);
        deed.Run.Floor.Move(target, here);
        deed.Run.AddEvent(new Warped(deed.By.Id, here, there));
        deed.Run.AddEvent(new Warped(target.Id, there, here));
        deed.Run.HandleArrival(deed.By);
    }
}

/// <summary>Makes monsters appear: of one species, or of those that live on the floor.</summary>
public sealed record Summon(int Count, Species? Species = null) : Effect
{
    /// <summary>If at least so many monsters are near, a monster summons no more.</summary>
    const int Crowd = 4;

    public override Purpose Purpose => Purpose.Support;

    public override void Apply(Deed deed, IReadOnlyList<Being> targets)
    {
        if (deed.By.Side == Side.Monsters && deed.Run.Floor.Beings.Count(being => being.Side == Side.Monsters
            && being.At.StepsTo(deed.From) <= 6) >= Crowd) return;
        for (int i = 0; i < Count; i++) deed.Run.SummonNear(deed.From, Species, deed.By.Side == Side.Monsters ? deed.By.Level : 0);
    }

    public override int Worth(Being by, Being target) => 80;
}

/// <summary>Ends the run. The party comes home with everything that it has.</summary>
public sealed record Escape : Effect
{
    public override void Apply(Deed deed, IReadOnlyList<Being> targets) => deed.Run.End(Outcome.Escape);
}

public enum Hidden : byte { Map, Monsters, Items, Traps }

/// <summary>Shows a part of the floor that the party does not know yet.</summary>
public sealed record Reveal(Hidden What) : Effect
{
    public override void Apply(Deed deed, IReadOnlyList<Being> targets)
    {
        var floor = deed.Run.Floor;
        if (What == Hidden.Map)
            foreach (var cell in floor.Ground.Cells())
                if (floor.Ground[cell] != Tile.Wall) floor.MarkKnown(cell);
        foreach (var item in floor.Items)
            if (What == Hidden.Map && item.Type.IsWayOut || What == Hidden.Items && item.Type.IsLoose) item.IsSeen = true;
            else if (What == Hidden.Traps && item.Type.Kind == ItemKind.Trap) deed.Run.RevealTrap(item);
        if (What == Hidden.Monsters) deed.Run.SensesMonsters = true;
        deed.Run.AddEvent(new FloorRevealed(What.ToString()));
    }

    public override bool IsDone(Run run) => What switch
    {
        Hidden.Map => run.Floor.Ground.Cells().All(cell => run.Floor.Ground[cell] == Tile.Wall || run.Floor.IsKnown(cell)),
        Hidden.Monsters => run.SensesMonsters,
        _ => false,
    };
}

/// <summary>Lays random traps near the user.</summary>
public sealed record Scatter(int Count) : Effect
{
    public override void Apply(Deed deed, IReadOnlyList<Being> targets)
    {
        var floor = deed.Run.Floor;
        var dice = deed.Run.Dice;
        int laid = 0;
        for (int i = 0; i < Count; i++)
            if (floor.FindNear(new(deed.From.X + dice.Between(-3, 3), deed.From.Y + dice.Between(-3, 3)), cell => IsFree(floor, cell), 3) is { } cell)
            {
                deed.Run.Place(deed.Run.PickTrap(), cell);
                laid++;
            }
        if (laid > 0) deed.Run.AddEvent(new TrapsLaid(laid));
    }

    public override bool IsDone(Run run) => run.Floor.FindNear(run.Actor.At, cell => IsFree(run.Floor, cell)) == null;

    static bool IsFree(Floor floor, Cell cell) => floor.CanHoldItem(cell) && floor.Ground[cell] == Tile.Room && floor.BeingAt(cell) == null;
}

/// <summary>Removes all traps within some steps.</summary>
public sealed record Disarm(int Radius) : Effect
{
    public override void Apply(Deed deed, IReadOnlyList<Being> targets)
    {
        var traps = deed.Run.Floor.Items.Where(item => item.Type.Kind == ItemKind.Trap && item.At.StepsTo(deed.From) <= Radius).ToArray();
        foreach (var trap in traps) deed.Run.RemoveItem(trap);
        deed.Run.AddEvent(new TrapsCleared(traps.Length));
    }
}

/// <summary>Opens all doors of the floor.</summary>
public sealed record Unlock : Effect
{
    public override void Apply(Deed deed, IReadOnlyList<Being> targets)
    {
        foreach (var door in deed.Run.Floor.Items.Where(item => item.Type.Kind == ItemKind.Door).ToArray())
        {
            deed.Run.AddEvent(new Opened(deed.By.Id, door.Id, door.Type.Code));
            deed.Run.RemoveItem(door);
        }
    }
}

/// <summary>Pushes a being away. An obstacle in its way wounds it.</summary>
public sealed record Push(int Distance) : Effect
{
    public override void ApplyTo(Deed deed, Being target)
    {
        if (target.Species.Boss || target.Species.Temper == Temper.Rooted)
        {
            deed.TellNoEffect(target);
            return;
        }
        var direction = target == deed.By ? deed.Facing.Turn(4) : deed.From == target.At ? deed.Facing : deed.From.DirectionTo(target.At);
        var from = target.At;
        int flown = 0;
        while (flown < Distance && deed.Run.Floor.CanStep(target, direction))
        {
            deed.Run.Floor.Move(target, target.At.Step(direction));
            flown++;
        }
        if (flown > 0) deed.Run.AddEvent(new Pushed(target.Id, from, target.At));
        if (flown < Distance) target.Hurt(2 + target.MaxHp / 20, deed.Culprit);
        if (flown > 0 && target.IsAlive) deed.Run.HandleArrival(target);
    }
}

/// <summary>Throws a being forward until something blocks its way.</summary>
public sealed record Fling(int Steps) : Effect
{
    public override void ApplyTo(Deed deed, Being target)
    {
        var floor = deed.Run.Floor;
        var to = target.At;
        for (int i = 0; i < Steps && floor.IsPassable(target, to, target.Facing) && floor.BeingAt(to.Step(target.Facing)) == null; i++)
            to = to.Step(target.Facing);
        if (to != target.At) deed.Run.Warp(target, to);
    }
}

/// <summary>Lights a dark room.</summary>
public sealed record Light : Effect
{
    public override void Apply(Deed deed, IReadOnlyList<Being> targets)
    {
        if (deed.Run.Floor.Ground.RoomAt(deed.From) is not { IsDark: true } room) return;
        room.IsDark = false;
        deed.Run.AddEvent(new RoomLit(room.Number));
        deed.Run.LookAround();
    }

    public override bool IsDone(Run run) => run.Floor.Ground.RoomAt(run.Actor.At) is not { IsDark: true };
}
