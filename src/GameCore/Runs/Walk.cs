using Quorlane.Rules;

namespace Quorlane.GameCore.Runs;

/// <summary>
/// The way to a place that the player pointed at: one command after the other, until the party is there or comes no nearer. It keeps to its way as long as
/// nothing new speaks against it and enters no cell twice, unless it is led astray, so it has an end, whoever moves and whatever comes into sight.
/// </summary>
/// <param name="isExact">The player means this cell, also where a passage goes on.</param>
class Walk(Run run, Scout scout, Cell goal, bool isExact = false)
{
    readonly Being walker = run.Actor;
    /// <summary>Whoever points along a passage into the dark wants to go on when that place is reached.</summary>
    readonly bool leadsOn = !isExact && scout.PointsAlongPassage(goal);
    readonly bool isThingKnown = run.Floor.ItemAt(goal) is { IsSeen: true };
    int life = run.Actor.Hp;
    readonly HashSet<Cell> trodden = [];
    Route? route;
    int steps;
    /// <summary>The party has come as near as it can.</summary>
    bool isBeyond;
    Cell next = run.Actor.At;

    protected Run Run => run;
    protected Scout Scout => scout;
    protected Being Walker => walker;
    protected IReadOnlySet<Cell> Visited => trodden;
    /// <summary>Steps that are left, as far as one knows.</summary>
    protected int StepsLeft => route == null ? 0 : route.Cells.Length - steps;
    /// <summary>The last cell of the way there, which may lie before the goal.</summary>
    protected Cell RouteEnd => route?.Cells[^1] ?? walker.At;
    /// <summary>Where it leads now.</summary>
    public Cell Goal { get; protected set { route = field == value ? route : null; field = value; } } = goal;

    /// <summary>Somebody else gets orders now.</summary>
    public bool IsForOtherMember => run.Actor != walker;
    /// <summary>Whom the party goes for.</summary>
    public virtual Being? Prey => null;
    /// <summary>Nothing has come of it yet.</summary>
    public bool IsNew => trodden.Count == 0;
    /// <summary>Nothing of it is left that one could call off.</summary>
    public bool HasArrived => walker.At == Goal && !leadsOn;
    public bool HasPassed(Cell cell) => trodden.Contains(cell);
    /// <summary>It has cost a quarter of the life.</summary>
    public bool HasCostMuchLife => (life - walker.Hp) * 4 >= walker.MaxHp;
    /// <summary>The player knows what it has cost so far, and wants to go on.</summary>
    protected void ForgetLostLife() => life = walker.Hp;

    /// <summary>Why it ends before it is there.</summary>
    public Stop? Reason { get; protected set; }

    /// <summary>It stands still at times, and is not over.</summary>
    public virtual bool IsLedByFinger => false;

    /// <summary>It lasts, but leads nowhere.</summary>
    public virtual bool IsStuck => false;

    /// <summary>The next thing to do, or null at the end.</summary>
    public Command? NextCommand()
    {
        // Who leads now has no orders yet.
        if (IsForOtherMember) return null;
        // Whoever was led astray begins anew from there.
        if (walker.At != next) Restart();
        bool isNew = IsNew;
        trodden.Add(next = walker.At);
        var command = ChooseCommand();
        if (command is { Act: Act.Step or Act.Tread, Facing: { } way })
        {
            var ahead = walker.At.Step(way);
            if (trodden.Contains(ahead)) return GiveUp();
            next = ahead;
            // Whoever leaves the way needs a new one.
            if (StepsLeft == 0 || route!.Cells[steps++] != ahead) route = null;
        }
        return command ?? (isNew ? FaceGoal() : null);
    }

    protected virtual Command? ChooseCommand()
    {
        var step = isBeyond ? null : NextCell();
        if (step is not { } cell)
        {
            isBeyond = true;
            if (leadsOn && trodden.Count > 1 && scout.NextInPassage(trodden) is { } on) return new(Act.Step, Facing: on);
            if (walker.At != Goal && scout.IsCutOffByTrap(Goal)) Reason = Stop.Barred;
            return null;
        }
        // Whoever goes for somebody fights his way there.
        if (cell != Goal && Prey == null && run.FoeAt(cell) != null)
        {
            Reason = Stop.Blocked;
            return null;
        }
        // Whoever points at a trap from afar may only want to know what it is, and nobody has asked for a chest that only comes to light there.
        bool isNews = cell == Goal && trodden.Count > 1 && run.Floor.ItemAt(cell) is { IsSeen: true } thing
            && (thing.Type.Kind == ItemKind.Trap || thing.Type.IsSolid && !isThingKnown);
        return isNews ? FaceGoal() : CommandToward(run, walker.At.DirectionTo(cell), passes: cell != Goal);
    }

    /// <summary>Where the way to the goal goes on. It is kept while it is good.</summary>
    protected Cell? NextCell()
    {
        if (walker.At == Goal) return null;
        bool isGood = StepsLeft > 0 && route!.IsOpenFrom(steps) && (route.Cells[^1] == Goal || !scout.IsGoalKnown(Goal));
        if (!isGood) (route, steps) = (FindRoute(), 0);
        return route?.Cells[steps];
    }

    /// <summary>The one that was found is good no more.</summary>
    protected void DropRoute() => route = null;

    protected virtual Route? FindRoute() => scout.FindRoute(Goal, trodden, isExact);

    protected virtual Command? FaceGoal() => walker.At.DirectionTo(Goal) is var way && walker.At != Goal && way != walker.Facing ? new(Act.Face, Facing: way) : null;

    /// <summary>It leads back or nowhere.</summary>
    protected virtual Command? GiveUp() => null;

    /// <summary>The party is not where its last step should have led it.</summary>
    protected virtual void Restart()
    {
        trodden.Clear();
        route = null;
    }

    /// <summary>Strikes who or what stands in the way and pays the shopkeeper, else steps there.</summary>
    /// <param name="passes">The way goes on from there, so that nobody wants to leave by the stairs or to take what belongs to a shop.</param>
    public static Command CommandToward(Run run, Direction way, bool passes)
    {
        var next = run.Actor.At.Step(way);
        var (being, thing) = (run.Floor.BeingAt(next), run.Floor.ItemAt(next));
        if (being is { Side: Side.Bystanders } && run.Check(new(Act.Pay)) == Refusal.None) return new(Act.Pay);
        // Round a corner nobody is struck.
        bool strikes = being is { Side: Side.Monsters } && run.Floor.Ground.AreNeighbors(run.Actor.At, next) || thing is { Type.IsSolid: true };
        bool treads = passes && run.Hazards.IsBarred(run.Actor, next, Caution.SteppedOver);
        return new(strikes ? Act.Strike : treads ? Act.Tread : Act.Step, Facing: way);
    }
}
