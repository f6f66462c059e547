using Quorlane.Rules;

namespace Quorlane.GameCore.Runs;

/// <summary>
/// The way to a place that the player pointed at. It gives one command after the other, until the party is there or comes no nearer. It keeps its route while
/// that is good, and enters no cell twice, so it always ends. Only a party that was moved off the route, such as by a trap, begins anew.
/// </summary>
/// <param name="isExact">The player means this cell, also where a passage goes on.</param>
class Walk(Run run, Scout scout, Cell goal, bool isExact = false)
{
    readonly Being walker = run.Actor;
    /// <summary>The player pointed along a passage into the dark, so the party goes on when it has reached that place.</summary>
    readonly bool goesOnAlongPassage = !isExact && scout.PointsAlongPassage(goal);
    readonly bool wasItemKnown = run.Floor.ItemAt(goal) is { IsSeen: true };
    int lifeBefore = run.Actor.Hp;
    readonly HashSet<Cell> visited = [];
    Route? route;
    int stepsTaken;
    /// <summary>The party has come as near to the goal as it can.</summary>
    bool isRouteOver;
    /// <summary>Where the last command should have led.</summary>
    Cell expectedCell = run.Actor.At;

    protected Run Run => run;
    protected Scout Scout => scout;
    protected Being Walker => walker;
    protected IReadOnlySet<Cell> Visited => visited;
    protected int StepsLeft => route == null ? 0 : route.Cells.Length - stepsTaken;
    /// <summary>The last cell of the route, which may lie before the goal.</summary>
    protected Cell RouteEnd => route?.Cells[^1] ?? walker.At;

    public Cell Goal
    {
        get;
        protected set
        {
            if (field != value) route = null;
            field = value;
        }
    } = goal;

    /// <summary>Another member gets the orders now.</summary>
    public bool IsForOtherMember => run.Actor != walker;
    /// <summary>The being that the party goes for.</summary>
    public virtual Being? Prey => null;
    /// <summary>No command has come of it yet.</summary>
    public bool IsNew => visited.Count == 0;
    /// <summary>The party stands on the goal and goes no farther, so there is nothing left to call off.</summary>
    public bool HasArrived => walker.At == Goal && !goesOnAlongPassage;
    public bool HasPassed(Cell cell) => visited.Contains(cell);
    /// <summary>The walker has lost a quarter of his life on the way.</summary>
    public bool HasCostMuchLife => (lifeBefore - walker.Hp) * 4 >= walker.MaxHp;
    /// <summary>Counts lost life anew, because the player has seen the loss and wants to go on.</summary>
    protected void ForgetLostLife() => lifeBefore = walker.Hp;

    /// <summary>Why the walk ended before its goal.</summary>
    public Stop? Reason { get; protected set; }

    /// <summary>The party follows a finger that is still down. Such a walk goes on after a command that was null.</summary>
    public virtual bool IsLedByFinger => false;

    /// <summary>The finger has led for a while, and the party did not move.</summary>
    public virtual bool IsStuck => false;

    /// <summary>Returns the next thing to do; null at the end.</summary>
    public Command? NextCommand()
    {
        if (IsForOtherMember) return null;
        if (walker.At != expectedCell) Restart();
        bool wasNew = IsNew;
        expectedCell = walker.At;
        visited.Add(walker.At);
        var command = ChooseCommand();
        if (command is { Act: Act.Step or Act.Tread, Facing: { } direction })
        {
            var next = walker.At.Step(direction);
            if (visited.Contains(next)) return GiveUp();
            expectedCell = next;
            FollowRoute(next);
        }
        return command ?? (wasNew ? FaceGoal() : null);
    }

    /// <summary>Counts the step, or drops the route if the step leaves it.</summary>
    void FollowRoute(Cell next)
    {
        if (StepsLeft > 0 && route!.Cells[stepsTaken] == next) stepsTaken++;
        else route = null;
    }

    protected virtual Command? ChooseCommand()
    {
        if (isRouteOver || NextCell() is not { } cell) return GoBeyondRoute();
        // The party does not fight its way to a place. For that the player has to tap the foe.
        if (cell != Goal && Prey == null && run.FoeAt(cell) != null)
        {
            Reason = Stop.Blocked;
            return null;
        }
        return cell == Goal && IsSurpriseAtGoal() ? FaceGoal() : CommandToward(run, walker.At.DirectionTo(cell), isPassing: cell != Goal);
    }

    /// <summary>Returns a step on along a passage; null at the end of the walk.</summary>
    Command? GoBeyondRoute()
    {
        isRouteOver = true;
        if (goesOnAlongPassage && visited.Count > 1 && scout.NextInPassage(visited) is { } direction) return new(Act.Step, Facing: direction);
        if (walker.At != Goal && scout.IsCutOffByTrap(Goal)) Reason = Stop.Barred;
        return null;
    }

    /// <summary>
    /// Returns whether the party stops before a trap or a chest at the goal. A player who taps a trap from afar may only want to know what it is, and a chest
    /// that came into sight on the way is not what he tapped.
    /// </summary>
    bool IsSurpriseAtGoal()
    {
        if (visited.Count <= 1 || run.Floor.ItemAt(Goal) is not { IsSeen: true } item) return false;
        bool isNewChest = item.Type.IsSolid && !wasItemKnown;
        return item.Type.Kind == ItemKind.Trap || isNewChest;
    }

    /// <summary>Returns the next cell of the route, and finds a new route when the old one is no longer good.</summary>
    protected Cell? NextCell()
    {
        if (walker.At == Goal) return null;
        if (!IsRouteGood())
        {
            route = FindRoute();
            stepsTaken = 0;
        }
        return route?.Cells[stepsTaken];
    }

    bool IsRouteGood()
    {
        if (StepsLeft == 0 || !route!.IsOpenFrom(stepsTaken)) return false;
        return RouteEnd == Goal || !scout.IsGoalKnown(Goal);
    }

    protected void DropRoute() => route = null;

    protected virtual Route? FindRoute() => scout.FindRoute(Goal, visited, isExact);

    /// <summary>Turns the walker to the goal; null if he looks there already.</summary>
    protected virtual Command? FaceGoal()
    {
        var direction = walker.At.DirectionTo(Goal);
        return walker.At != Goal && direction != walker.Facing ? new(Act.Face, Facing: direction) : null;
    }

    /// <summary>Called when the next step would lead back to a cell where the party has been.</summary>
    protected virtual Command? GiveUp() => null;

    /// <summary>Called when the party is not where its last step should have led it.</summary>
    protected virtual void Restart()
    {
        visited.Clear();
        route = null;
    }

    /// <summary>Returns a step, or a blow against a foe or a chest in the way, or the payment of a shopkeeper who stands there.</summary>
    /// <param name="isPassing">The party goes on from there, so it steps over stairs and goods of a shop without using or taking them.</param>
    public static Command CommandToward(Run run, Direction direction, bool isPassing)
    {
        var next = run.Actor.At.Step(direction);
        var being = run.Floor.BeingAt(next);
        if (being is { Side: Side.Bystanders } && run.Check(new(Act.Pay)) == Refusal.None) return new(Act.Pay);
        // A blow does not reach around a corner.
        bool isFoeInReach = being is { Side: Side.Monsters } && run.Floor.Ground.AreNeighbors(run.Actor.At, next);
        if (isFoeInReach || run.Floor.ItemAt(next) is { Type.IsSolid: true }) return new(Act.Strike, Facing: direction);
        bool stepsOverItem = isPassing && run.Hazards.IsBarred(run.Actor, next, Caution.SteppedOver);
        return new(stepsOverItem ? Act.Tread : Act.Step, Facing: direction);
    }
}
