using Quorlane.Rules;

namespace Quorlane.GameCore.Runs;

/// <summary>Leads the party to a tapped place, one command at a time. The party enters no cell twice, so the walk always ends.</summary>
/// <param name="wasTappedOnMap">
/// Whether the player tapped the goal on the map. The party then stops there. After a tap on the floor, it may go on along a passage.
/// </param>
class Walk(Run run, Scout scout, Cell goal, bool wasTappedOnMap = false)
{
    readonly Being walker = run.Actor;
    /// <summary>Whether the party walks on along its passage when the route ends, because the player tapped where the passage is still unexplored.</summary>
    readonly bool goesOnAlongPassage = !wasTappedOnMap && scout.PointsAlongPassage(goal);
    /// <summary>Whether an item on the goal was visible when the player tapped.</summary>
    readonly bool wasItemKnown = run.Floor.ItemAt(goal) is { IsSeen: true };
    /// <summary>The life of the walker at the beginning of the walk, or when the player last decided to go on after a stop.</summary>
    int lifeBefore = run.Actor.Hp;
    readonly HashSet<Cell> visited = [];
    Route? route;
    int stepsTaken;
    /// <summary>Whether the party has reached the end of its route, or found none. It may still continue along a passage.</summary>
    bool isRouteOver;
    /// <summary>The cell to which the last command should have led the walker. Something like a trap may have moved him since.</summary>
    Cell expectedCell = run.Actor.At;

    protected Run Run => run;
    protected Scout Scout => scout;
    protected Being Walker => walker;
    protected IReadOnlySet<Cell> Visited => visited;
    protected int StepsLeft => route == null ? 0 : route.Cells.Length - stepsTaken;
    /// <summary>The last cell of the route, which may lie before the goal. Without a route, the walker's own cell.</summary>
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

    /// <summary>Whether it is the turn of another member than the walker.</summary>
    public bool IsForOtherMember => run.Actor != walker;
    /// <summary>The being that the party follows; null if the goal is a place.</summary>
    public virtual Being? Prey => null;
    /// <summary>Whether the walk has not chosen its first command yet.</summary>
    public bool IsNew => visited.Count == 0;
    /// <summary>Whether the party stands on the goal and does not go on from there.</summary>
    public bool HasArrived => walker.At == Goal && !goesOnAlongPassage;
    public bool HasPassed(Cell cell) => visited.Contains(cell);
    /// <summary>Whether the walker has lost at least a quarter of his life on the way.</summary>
    public bool HasCostMuchLife => (lifeBefore - walker.Hp) * 4 >= walker.MaxHp;
    /// <summary>Starts to count the walker's lost life from 0 again, because the player lets the party go on after a stop.</summary>
    protected void ForgetLostLife() => lifeBefore = walker.Hp;

    /// <summary>Why the walk has ended before its goal; null if nothing has stopped it.</summary>
    public Stop? StopReason { get; protected set; }

    /// <summary>Whether the party follows a finger that is still down. Such a walk goes on even if it returns no command for a while.</summary>
    public virtual bool IsLedByFinger => false;

    /// <summary>Whether the party has followed the finger for a while without finding a step. Always false for walks to a tapped place.</summary>
    public virtual bool IsStuck => false;

    /// <summary>Returns the next command; null when the walk is over or waits.</summary>
    public Command? NextCommand()
    {
        if (IsForOtherMember) return null;
        bool wasMoved = walker.At != expectedCell;
        if (wasMoved) Restart();
        bool isFirstCommand = IsNew;
        expectedCell = walker.At;
        visited.Add(walker.At);
        var command = ChooseCommand();
        // Act.Tread is a step, too, but one that neither uses stairs nor takes an item.
        if (command is { Act: Act.Step or Act.Tread, Facing: { } direction })
        {
            var next = walker.At.Step(direction);
            // The party enters no cell twice, so that each walk comes to an end.
            if (visited.Contains(next)) return GiveUp();
            expectedCell = next;
            UpdateRoute(next);
        }
        // If not even the first step is possible, the party at least turns to the goal.
        return command ?? (isFirstCommand ? FaceGoal() : null);
    }

    /// <summary>Notes that the walker goes to the next cell. Drops the route if it does not lead there.</summary>
    void UpdateRoute(Cell next)
    {
        if (StepsLeft > 0 && route!.Cells[stepsTaken] == next) stepsTaken++;
        else route = null;
    }

    protected virtual Command? ChooseCommand()
    {
        if (isRouteOver || NextCell() is not { } next) return ContinueAlongPassage();
        bool isGoal = next == Goal;
        // Stop before a foe in the way. The party only attacks foes that the player has tapped.
        if (!isGoal && Prey == null && run.FoeAt(next) != null)
        {
            StopReason = Stop.Blocked;
            return null;
        }
        if (isGoal && HasTrapOrNewChestAtGoal()) return FaceGoal();
        return CommandToward(run, walker.At.DirectionTo(next), mayUseStairsAndGoods: isGoal);
    }

    /// <summary>Called at the end of the route. Returns the next step if the party goes on along a passage; null otherwise.</summary>
    Command? ContinueAlongPassage()
    {
        isRouteOver = true;
        bool hasMoved = visited.Count > 1;
        if (goesOnAlongPassage && hasMoved && scout.NextInPassage(visited) is { } direction) return new(Act.Step, Facing: direction);
        if (walker.At != Goal && scout.IsCutOffByTrap(Goal)) StopReason = Stop.Barred;
        return null;
    }

    /// <summary>Returns whether the party stops beside its goal, because a trap is there, or a chest that was not visible when the walk began.</summary>
    bool HasTrapOrNewChestAtGoal()
    {
        bool isFirstStep = visited.Count <= 1;
        // The party stops before a trap or a chest. But if it is right beside the party at the start, the player has tapped it on purpose.
        if (isFirstStep || run.Floor.ItemAt(Goal) is not { IsSeen: true } item) return false;
        bool isNewChest = item.Type.IsSolid && !wasItemKnown;
        return item.Type.Kind == ItemKind.Trap || isNewChest;
    }

    /// <summary>Returns the next cell of the route; null at the goal, or if there is no way.</summary>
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
        // The route is still good if it ends on the goal. While the goal is unexplored, one that ends near it is good, too.
        return RouteEnd == Goal || !scout.IsGoalKnown(Goal);
    }

    protected void DropRoute() => route = null;

    protected virtual Route? FindRoute() => scout.FindRouteToOrNear(Goal, visited, wasTappedOnMap);

    /// <summary>Returns a turn towards the goal; null if the walker already looks or stands there.</summary>
    protected virtual Command? FaceGoal()
    {
        var direction = walker.At.DirectionTo(Goal);
        return walker.At != Goal && direction != walker.Facing ? new(Act.Face, Facing: direction) : null;
    }

    /// <summary>Called when the walk cannot reach its goal any more. Returns a last command before the walk ends; null for none.</summary>
    protected virtual Command? GiveUp() => null;

    /// <summary>Called when something like a trap has moved the party. Forgets the visited cells, so that the party may enter them again.</summary>
    protected virtual void Restart()
    {
        visited.Clear();
        route = null;
    }

    /// <summary>Returns the command to go in a direction: a step, a blow against a foe or a chest, or a payment to a shopkeeper.</summary>
    /// <param name="mayUseStairsAndGoods">Whether a step onto stairs uses them, and a step onto an item of a shop takes it.</param>
    public static Command CommandToward(Run run, Direction direction, bool mayUseStairsAndGoods)
    {
        var next = run.Actor.At.Step(direction);
        var being = run.Floor.BeingAt(next);
        // Bystanders are shopkeepers. Walking into one pays the party's debt.
        if (being is { Side: Side.Bystanders } && run.Check(new(Act.Pay)) == Refusal.None) return new(Act.Pay);
        // A blow does not reach around the corner of a wall.
        bool isFoeInReach = being is { Side: Side.Monsters } && run.Floor.Ground.AreNeighbors(run.Actor.At, next);
        if (isFoeInReach || run.Floor.ItemAt(next) is { Type.IsSolid: true }) return new(Act.Strike, Facing: direction);
        // Step onto stairs or the goods of a shop with Act.Tread, so that the party neither uses the stairs nor takes the goods.
        bool hasStairsOrGoods = run.Hazards.IsBarred(run.Actor, next, Caution.StairsAndGoods);
        var step = hasStairsOrGoods && !mayUseStairsAndGoods ? Act.Tread : Act.Step;
        return new(step, Facing: direction);
    }
}
