using Quorlane.Rules;
using static Quorlane.Records.MESSAGE_MD_DUNGEON;

namespace Quorlane.GameCore.Runs;

/// <summary>
/// The way to a place that the player pointed at: one command after the other, until the party is there or comes no nearer. It keeps to its way as long as
/// nothing new speaks against it and enters no cell twice, so it has an end, whoever moves and whatever comes into sight.
/// </summary>
class Walk(Run run, Scout scout, Cell goal)
{
    readonly Being walker = run.Actor;
    /// <summary>Whoever points along a passage into the dark wants to go on when that place is reached.</summary>
    readonly bool leadsOn = scout.LeadsOn(goal);
    readonly HashSet<Cell> trodden = [];
    Route? route;
    int steps;
    /// <summary>The party has come as near as it can.</summary>
    bool isBeyond;
    Cell next = run.Actor.At;

    protected Run Run => run;
    protected Scout Scout => scout;
    protected Being Walker => walker;
    protected IReadOnlySet<Cell> Trodden => trodden;
    /// <summary>Steps that are left, as far as one knows.</summary>
    protected int Left => route == null ? 0 : route.Cells.Length - steps;
    /// <summary>Where it leads now.</summary>
    public Cell Goal { get; protected set { route = field == value ? route : null; field = value; } } = goal;

    /// <summary>Somebody else gets orders now.</summary>
    public bool IsForAnother => run.Actor != walker;
    /// <summary>Whom the party goes for.</summary>
    public virtual Being? Prey => null;
    /// <summary>Nothing has come of it yet.</summary>
    public bool IsNew => trodden.Count == 0;
    /// <summary>What the player hears when it ends before it is there.</summary>
    public MESSAGE_MD_DUNGEON? Reason { get; protected set; }

    /// <summary>It stands still at times, and is not over.</summary>
    public virtual bool Lasts => false;

    /// <summary>It lasts, but leads nowhere.</summary>
    public virtual bool IsVain => false;

    /// <summary>The next thing to do, or null at the end.</summary>
    public Command? Next()
    {
        // Who leads now has no orders yet.
        if (run.Actor != walker) return null;
        // Whoever was led astray begins anew from there.
        if (walker.At != next) Forget();
        bool isNew = IsNew;
        trodden.Add(next = walker.At);
        var command = Choose();
        if (command is { Act: Act.Step or Act.Tread, Facing: { } way })
        {
            var ahead = walker.At.Step(way);
            if (trodden.Contains(ahead)) return GiveUp();
            next = ahead;
        }
        return command ?? (isNew ? Look() : null);
    }

    protected virtual Command? Choose()
    {
        var step = isBeyond ? null : NextCell();
        if (step is not { } cell)
        {
            isBeyond = true;
            if (leadsOn && trodden.Count > 1 && scout.Onward(trodden) is { } on) return new(Act.Step, Facing: on);
            if (walker.At != Goal && scout.IsCutOffByTrap(Goal)) Reason = LOG_WALK_TRAP;
            return null;
        }
        // Whoever points at a trap from afar may only want to know what it is.
        bool isTrap = cell == Goal && trodden.Count > 1 && run.Floor.ItemAt(cell) is { IsSeen: true, Type.Kind: ItemKind.Trap };
        return isTrap ? Look() : Toward(run, walker.At.Toward(cell), takesGoods: cell == Goal);
    }

    /// <summary>Where the way to the goal goes on. It is kept while it is good.</summary>
    protected Cell? NextCell()
    {
        if (walker.At == Goal) return null;
        bool isGood = Left > 0 && walker.At.To(route!.Cells[steps]) == 1 && route.IsOpenFrom(steps) && (route.Cells[^1] == Goal || !scout.Knows(Goal));
        if (!isGood) (route, steps) = (FindWay(), 0);
        return route?.Cells[steps++];
    }

    protected virtual Route? FindWay() => scout.Toward(Goal, trodden);

    protected virtual Command? Look() => walker.At.Toward(Goal) is var way && walker.At != Goal && way != walker.Facing ? new(Act.Face, Facing: way) : null;

    /// <summary>It leads back or nowhere.</summary>
    protected virtual Command? GiveUp() => null;

    void Forget()
    {
        // A finger that stays leads nobody back, whatever has happened.
        if (!Lasts) trodden.Clear();
        route = null;
    }

    /// <summary>Strikes who or what stands in the way and pays the shopkeeper, else steps there.</summary>
    /// <param name="takesGoods">What belongs to a shop is wanted. Whoever only passes leaves it there.</param>
    public static Command Toward(Run run, Direction way, bool takesGoods)
    {
        var next = run.Actor.At.Step(way);
        var (being, thing) = (run.Floor.BeingAt(next), run.Floor.ItemAt(next));
        if (being is { Side: Side.Bystanders } && run.Check(new(Act.Pay)) == Refusal.None) return new(Act.Pay);
        bool strikes = being is { Side: Side.Monsters } || thing is { Type.IsSolid: true };
        bool treads = !takesGoods && thing is { IsGoods: true };
        return new(strikes ? Act.Strike : treads ? Act.Tread : Act.Step, Facing: way);
    }
}

/// <summary>The way to somebody, who may move. It ends with a blow, or when he gets away.</summary>
sealed class Chase(Run run, Scout scout, Being prey) : Walk(run, scout, prey.At)
{
    /// <summary>Steps that the party goes after him without coming nearer.</summary>
    const int Patience = 3;

    int least = int.MaxValue, inVain;
    bool hasWaited;

    public override Being? Prey => prey;
    /// <summary>The next thing that happens is a blow.</summary>
    public bool IsAtHand => Scout.Meets(Walker, prey);

    protected override Command? Choose()
    {
        if (!Run.Floor.Beings.Contains(prey)) return prey.IsAlive ? GiveUp() : null;
        // Whoever is out of sight is still looked for where he was last.
        if (Run.Sees(prey)) Goal = prey.At;
        else if (Walker.At == Goal) return GiveUp();
        // The party lets him come once, and strikes him then. Where everybody gets orders, somebody else may be meant to.
        if (!hasWaited && !Run.Party.IsCommandedByOne && Scout.Awaits(prey))
        {
            hasWaited = true;
            return new(Act.Wait);
        }
        var command = base.Choose();
        if (Left < least) (least, inVain) = (Left, 0);
        return command == null && Trodden.Count > 1 || ++inVain > Patience ? GiveUp() : command;
    }

    protected override Command? Look() => Run.Floor.Beings.Contains(prey) ? base.Look() : null;

    protected override Command? GiveUp()
    {
        Reason ??= LOG_WALK_AWAY;
        return null;
    }
}

/// <summary>
/// Goes wherever a finger points that stays on the screen, and strikes nobody. The picture moves with the party: once it is where the finger pointed, that
/// has become a direction. Along a passage the finger need not point: the party follows all bends, until a room or a branch leaves a choice.
/// </summary>
sealed class Lead(Run run, Scout scout, Finger finger) : Walk(run, scout, finger.Leading ?? run.Actor.At)
{
    /// <summary>A quarter turn.</summary>
    const int Turn = 2;

    /// <summary>From here the party came no nearer to the finger.</summary>
    (Cell At, Cell Finger)? vain;

    /// <summary>The party has stopped for what lies ahead, and the finger has stayed all the same.</summary>
    bool isSure;
    /// <summary>How it came into the last room.</summary>
    (Cell At, Direction Way)? entry;
    /// <summary>The door by which it leaves a room, beside where the finger points.</summary>
    Cell? exit;

    public override bool Lasts => finger.Leading != null && Run.Actor == Walker;
    public override bool IsVain => !finger.IsSlow;

    /// <summary>The finger says how to set out.</summary>
    bool IsSettingOut => Trodden.Count == 1;

    public Lead GoOn()
    {
        // One stop is enough to see all that is new.
        (isSure, Reason) = (true, null);
        return this;
    }

    protected override Command? Choose()
    {
        if (finger.Leading is not { } there || vain == (Walker.At, there)) return null;
        // There is something to see first, or the finger may not have meant this door.
        if (!isSure && !IsSettingOut && (Scout.HasArrived(Trodden) || Walker.At == exit))
        {
            finger.Pause();
            return null;
        }
        // Beside a foe who is awake the party goes no farther. Only whoever sets out from him wants to get away.
        if (!IsSettingOut && Scout.IsPressed())
        {
            finger.Halt();
            return Warn();
        }
        var way = Scout.IsPassage(Walker.At) ? Along(there) : Across(there);
        if (way is { } on && Toward(Run, on, takesGoods: false) is { Act: Act.Step or Act.Tread } step)
        {
            // A direction leads nobody right up to a foe, unless the finger stays all the same.
            if (!IsSettingOut && !isSure && Scout.IsFoeBeside(on))
            {
                finger.Pause(isDanger: true);
                return Warn();
            }
            isSure = false;
            return step;
        }
        if (!finger.IsSlow) vain = (Walker.At, there);
        return null;
    }

    Command? Warn()
    {
        Reason = LOG_WALK_FOE;
        return null;
    }

    /// <summary>In a passage: round its bends, or into the arm that the finger points at.</summary>
    Direction? Along(Cell there)
    {
        // Whoever still points there when the party has stopped in a door wants to see the room, and no corner of the passage.
        if (isSure && Scout.HasArrived(Trodden) && Scout.Inward() is { } into)
        {
            entry = (Walker.At, into);
            return into;
        }
        Direction? ahead = Ahead(Goal), along = Scout.Onward(IsSettingOut ? Behind(there) : Trodden);
        if ((IsSettingOut ? ahead ?? along : along ?? ahead) is not { } way) return On(there);
        // The passage leads away from it.
        if (way != ahead && Walker.At.Step(way).Between(Goal) > Walker.At.Between(Goal)) Goal = Walker.At;
        return way;
    }

    /// <summary>Where nobody wants to go who points there, as if the party had come from there.</summary>
    HashSet<Cell> Behind(Cell there) =>
        [Walker.At, .. Directions.All.Where(way => !way.IsDiagonal() && way.To(Walker.At.Toward(there)) > Turn).Select(way => Walker.At.Step(way))];

    /// <summary>In a room: that way up to the wall, then out by a door in it, or else along it.</summary>
    Direction? Across(Cell there)
    {
        var at = Walker.At;
        // The passage has led round, and the finger only seems to point back to it.
        if (entry is { } door && door.Way.To(at.Toward(there)) > Turn) there = at.Step(door.Way, Turn);
        var way = Ahead(Goal);
        if (way == null && !finger.IsSlow && Scout.DoorOut(there, Scout.Widen(Trodden)) is { } next) way = Ahead((exit = next).Value);
        way ??= On(there);
        // Nor does it mean the wall beside the door.
        if (way != null || entry is not { } last || at.To(last.At) > Turn) return way;
        way = On(at.Step(last.Way, Turn));
        Goal = at;
        return way;
    }

    /// <summary>What is pointed at may only stand in the way.</summary>
    Direction? On(Cell there) => finger.IsSlow ? null : Ahead(there) ?? Ahead(Beyond(there));

    /// <summary>The same way, and twice as far.</summary>
    Cell Beyond(Cell there) => new Cell(2 * there.X - Walker.At.X, 2 * there.Y - Walker.At.Y) is var far && Run.Floor.Ground.Has(far) ? far : there;

    /// <summary>Nobody turns back for a finger when the passage has led round a bend. In a room one may have to, round whatever stands there.</summary>
    Direction? Ahead(Cell goal)
    {
        Goal = goal;
        if (Trodden.Contains(goal) || NextCell() is not { } next || Scout.IsTaken(next)) return null;
        return Walker.At.Toward(next) is var way && (IsSettingOut || !Scout.IsPassage(Walker.At) || way.To(Walker.Facing) <= Turn) ? way : null;
    }

    protected override Route? FindWay() => Scout.Straight(Goal, Scout.IsPassage(Walker.At) ? Trodden : Scout.Widen(Trodden));

    protected override Command? Look() => null;
}
