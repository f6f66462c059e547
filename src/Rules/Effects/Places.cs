namespace Quorlane.Rules;

/// <summary>Moves a being to a random free cell of a room, more than five steps away.</summary>
public sealed record Warp : Effect
{
    public override void ApplyTo(Deed deed, Being target)
    {
        const int minSteps = 6;
        var floor = deed.Run.Floor;
        var freeCells = floor.Ground.Cells().Where(cell => floor.Ground[cell] == Tile.Room && floor.BeingAt(cell) == null && floor.CanHoldItem(cell));
        var farCells = freeCells.Where(cell => cell.StepsTo(target.At) >= minSteps).ToList();
        if (farCells.Count > 0) deed.Run.Warp(target, deed.Run.Dice.Pick(farCells));
    }
}

/// <summary>Moves all members who are not beside the user to cells near the user.</summary>
public sealed record Gather : Effect
{
    public override void Apply(Deed deed, IReadOnlyList<Being> targets)
    {
        var floor = deed.Run.Floor;
        var user = deed.By;
        var farMembers = deed.Run.Party.Living.Where(member => member != user && member.At.StepsTo(user.At) > 1).ToArray();
        foreach (var member in farMembers)
        {
            var place = floor.FindNear(user.At, cell => floor.CanStand(member, cell) && floor.BeingAt(cell) == null);
            if (place is { } cell) deed.Run.Warp(member, cell);
        }
    }

    public override bool WouldChangeNothing(Run run) => run.Party.Living.All(member => member.At.StepsTo(run.Actor.At) <= 1);
}

/// <summary>The user and the target change places.</summary>
public sealed record Swap : Effect
{
    public override void ApplyTo(Deed deed, Being target)
    {
        var run = deed.Run;
        var user = deed.By;
        var userCell = user.At;
        var targetCell = target.At;
        // A being that walks on water or in walls may stand where the other one cannot.
        bool canBothStand = run.Floor.CanStand(user, targetCell) && run.Floor.CanStand(target, userCell);
        if (target == user || target.Species.Boss || !canBothStand)
        {
            deed.TellNoEffect(target);
            return;
        }
        run.Floor.Move(user, targetCell);
        run.Floor.Move(target, userCell);
        run.AddEvent(new Warped(user.Id, userCell, targetCell));
        run.AddEvent(new Warped(target.Id, targetCell, userCell));
        run.HandleArrival(user);
    }
}

/// <summary>Makes monsters appear: of the given species or, if it is null, random ones that live on the floor.</summary>
public sealed record Summon(int Count, Species? Species = null) : Effect
{
    const int WorthOfHelpers = 80;

    /// <summary>A monster summons no others while at least this many monsters are nearby.</summary>
    const int Crowd = 4;
    /// <summary>The largest distance in steps at which monsters count as nearby.</summary>
    const int CrowdDistance = 6;

    public override Purpose Purpose => Purpose.Support;

    public override void Apply(Deed deed, IReadOnlyList<Being> targets)
    {
        if (deed.By.IsMonster && CountMonstersNear(deed) >= Crowd) return;
        // Monsters summon others of their own level. For traps and members, 0 stands for the usual level of the floor.
        int level = deed.By.IsMonster ? deed.By.Level : 0;
        for (int i = 0; i < Count; i++) deed.Run.SummonNear(deed.From, Species, level);
    }

    static int CountMonstersNear(Deed deed) => deed.Run.Floor.Beings.Count(being => being.IsMonster && being.At.StepsTo(deed.From) <= CrowdDistance);

    public override int Worth(Being by, Being target) => WorthOfHelpers;
}

/// <summary>Ends the run. The party comes home with everything that it has.</summary>
public sealed record Escape : Effect
{
    public override void Apply(Deed deed, IReadOnlyList<Being> targets) => deed.Run.End(Outcome.Escape);
}

public enum Hidden : byte { Map, Monsters, Items, Traps }

/// <summary>Shows the map, the monsters, the items or the traps of the floor to the party.</summary>
public sealed record Reveal(Hidden What) : Effect
{
    public override void Apply(Deed deed, IReadOnlyList<Being> targets)
    {
        var run = deed.Run;
        switch (What)
        {
            case Hidden.Map:
                RevealMap(run.Floor);
                break;
            case Hidden.Monsters:
                run.SensesMonsters = true;
                break;
            case Hidden.Items:
                foreach (var item in run.Floor.Items)
                    if (item.Type.CanBePickedUp) item.IsSeen = true;
                break;
            case Hidden.Traps:
                foreach (var item in run.Floor.Items)
                    if (item.Type.Kind == ItemKind.Trap) run.RevealTrap(item);
                break;
        }
        run.AddEvent(new FloorRevealed(What.ToString()));
    }

    static void RevealMap(Floor floor)
    {
        foreach (var cell in floor.Ground.Cells())
            if (floor.Ground[cell] != Tile.Wall) floor.MarkKnown(cell);
        foreach (var item in floor.Items)
            if (item.Type.IsWayOut) item.IsSeen = true;
    }

    public override bool WouldChangeNothing(Run run) => What switch
    {
        Hidden.Map => run.Floor.Ground.Cells().All(cell => run.Floor.Ground[cell] == Tile.Wall || run.Floor.IsKnown(cell)),
        Hidden.Monsters => run.SensesMonsters,
        _ => false,
    };
}

/// <summary>Lays random traps near the user.</summary>
public sealed record Scatter(int Count) : Effect
{
    const int MaxSteps = 3;

    public override void Apply(Deed deed, IReadOnlyList<Being> targets)
    {
        var floor = deed.Run.Floor;
        var dice = deed.Run.Dice;
        int trapsLaid = 0;
        for (int i = 0; i < Count; i++)
        {
            var randomCell = new Cell(deed.From.X + dice.Between(-MaxSteps, MaxSteps), deed.From.Y + dice.Between(-MaxSteps, MaxSteps));
            if (floor.FindNear(randomCell, cell => IsFree(floor, cell), MaxSteps) is not { } freeCell) continue;
            deed.Run.Place(deed.Run.PickTrap(), freeCell);
            trapsLaid++;
        }
        if (trapsLaid > 0) deed.Run.AddEvent(new TrapsLaid(trapsLaid));
    }

    public override bool WouldChangeNothing(Run run) => run.Floor.FindNear(run.Actor.At, cell => IsFree(run.Floor, cell)) == null;

    static bool IsFree(Floor floor, Cell cell) => floor.CanHoldItem(cell) && floor.Ground[cell] == Tile.Room && floor.BeingAt(cell) == null;
}

/// <summary>Removes all traps within a number of steps.</summary>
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
        if (target.Species.Boss || target.IsPlant)
        {
            deed.TellNoEffect(target);
            return;
        }
        var run = deed.Run;
        var direction = DirectionFor(deed, target);
        var from = target.At;
        int stepsPushed = MoveUntilBlocked(run.Floor, target, direction);
        if (stepsPushed > 0) run.AddEvent(new Pushed(target.Id, from, target.At));
        bool hasHitObstacle = stepsPushed < Distance;
        int impactDamage = 2 + target.MaxHp / 20;
        if (hasHitObstacle) target.Hurt(impactDamage, deed.Attacker);
        if (stepsPushed > 0 && target.IsAlive) run.HandleArrival(target);
    }

    /// <summary>Returns how many steps the target was moved.</summary>
    int MoveUntilBlocked(Floor floor, Being target, Direction direction)
    {
        int steps = 0;
        while (steps < Distance && floor.CanStep(target, direction))
        {
            floor.Move(target, target.At.Step(direction));
            steps++;
        }
        return steps;
    }

    /// <summary>Returns the direction in which the target is pushed: away from the effect, or backwards if a being pushes itself.</summary>
    static Direction DirectionFor(Deed deed, Being target)
    {
        if (target == deed.By) return deed.Facing.Turn(4);
        return deed.From == target.At ? deed.Facing : deed.From.DirectionTo(target.At);
    }
}

/// <summary>Throws a being forward by a number of steps, or until something blocks its way.</summary>
public sealed record Fling(int Steps) : Effect
{
    public override void ApplyTo(Deed deed, Being target)
    {
        var floor = deed.Run.Floor;
        var end = target.At;
        for (int i = 0; i < Steps; i++)
        {
            var next = end.Step(target.Facing);
            if (!floor.IsPassable(target, end, target.Facing) || floor.BeingAt(next) != null) break;
            end = next;
        }
        if (end != target.At) deed.Run.Warp(target, end);
    }
}

/// <summary>Lights the room where the effect starts, if the room is dark.</summary>
public sealed record Light : Effect
{
    public override void Apply(Deed deed, IReadOnlyList<Being> targets)
    {
        if (deed.Run.Floor.Ground.RoomAt(deed.From) is not { IsDark: true } room) return;
        room.IsDark = false;
        deed.Run.AddEvent(new RoomLit(room.Number));
        deed.Run.LookAround();
    }

    public override bool WouldChangeNothing(Run run) => run.Floor.Ground.RoomAt(run.Actor.At) is not { IsDark: true };
}
