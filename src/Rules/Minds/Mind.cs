namespace Quorlane.Rules;

/// <summary>Decides what all beings do that the player does not control.</summary>
static class Mind
{
    /// <summary>How many cells a monster or a shopkeeper searches for a way. Members of the party search the whole floor.</summary>
    const int MaxCellsSearched = 250;
    /// <summary>By how many steps a way around others may exceed the shortest way. On a longer one, a being would lose sight of its goal.</summary>
    const int MaxDetour = 2;
    /// <summary>Replaces <see cref="MaxDetour"/> for members of the party who go to a foe. Four steps are enough to go around a pillar.</summary>
    const int MaxDetourToFight = 4;
    /// <summary>A foe that attracts all attacks counts as this many steps nearer than it is, so that it is attacked first.</summary>
    const int NearerIfTempting = 20;

    /// <summary>All turns in steps of 45 degrees: 0 is straight ahead, positive turns are clockwise, and 4 is straight back.</summary>
    public static readonly int[] SmallestTurnsFirst = [0, 1, -1, 2, -2, 3, -3, 4];
    /// <summary>A quarter turn, in steps of 45 degrees.</summary>
    public const int QuarterTurn = 2;
    /// <summary>A turn to the opposite direction, in steps of 45 degrees.</summary>
    public const int HalfTurn = 4;

    public static Command Choose(Run run, Being being)
    {
        if ((being.Traits & Traits.Raging) != 0) return Rage(run, being);
        if ((being.Traits & Traits.Scared) != 0 && NearestFoe(run, being) is { } foe) return Flee(run, being, foe.At);
        if (being.Side == Side.Party) return Companion.Choose(run, being);
        if (being.Side == Side.Monsters) return Monster.Choose(run, being);
        return being == run.Shop?.Keeper ? StepToward(run, being, run.Shop.PostFor(run)) : new(Act.Wait);
    }

    /// <summary>Returns the nearest foe in sight; null if there is none. Foes that attract all attacks come first.</summary>
    public static Being? NearestFoe(Run run, Being being)
    {
        Being? nearest = null;
        int leastDistance = int.MaxValue;
        foreach (var other in run.Floor.Beings)
        {
            if (!other.IsFoeOf(being) || Companion.LeavesAlone(run, being, other)) continue;
            int distance = other.At.StepsTo(being.At);
            if ((other.Traits & Traits.Tempting) != 0) distance -= NearerIfTempting;
            if (distance >= leastDistance || !run.Floor.Sees(being.At, other.At)) continue;
            nearest = other;
            leastDistance = distance;
        }
        return nearest;
    }

    /// <summary>Returns the next step to a cell. Returns a wait if the being is there already, cannot walk, or finds no way.</summary>
    public static Command StepToward(Run run, Being being, Cell goal)
    {
        if (being.At == goal || !being.CanWalk) return new(Act.Wait);
        // Only go straight ahead if the whole way is free. Otherwise the being could walk into the same dead end again and again.
        var direction = IsStraightWayFree(run, being, being.At, goal) ? FindStraightStep(run, being, goal) : null;
        if (direction != null) return new(Act.Step, Facing: direction);
        return FindStep(run, being, goal) ?? new(Act.Wait);
    }

    /// <summary>Returns a step straight towards the goal or, if that is impossible, 45 degrees to the left or right; null if none leads closer.</summary>
    static Direction? FindStraightStep(Run run, Being being, Cell goal)
    {
        var straight = being.At.DirectionTo(goal);
        ReadOnlySpan<Direction> straightAndBeside = [straight, straight.Turn(1), straight.Turn(-1)];
        foreach (var direction in straightAndBeside)
            if (IsGoodStep(direction)) return direction;
        return null;

        bool IsGoodStep(Direction direction)
        {
            var next = being.At.Step(direction);
            bool leadsCloser = next.StepsTo(goal) < being.At.StepsTo(goal);
            if (!leadsCloser || !run.Floor.CanStep(being, direction)) return false;
            var avoidedHazards = Caution.Of(run, being).AvoidedIfPossible;
            if (run.Hazards.IsBarred(being, next, avoidedHazards)) return false;
            // Accept a step to the side only if the being can go straight to the goal from there.
            return direction == straight || IsStraightWayFree(run, being, next, goal);
        }
    }

    /// <summary>Returns the next step to a cell, or a wait if others block the way and all short detours; null if no way exists.</summary>
    /// <param name="isAllowed">Returns whether the way may lead over a cell; null to allow all cells.</param>
    public static Command? FindStep(Run run, Being being, Cell goal, Func<Cell, bool>? isAllowed = null)
    {
        var caution = Caution.Of(run, being);
        var found = FindWay(cell => !IsBarred(cell, caution.AvoidedIfPossible)) ?? FindWay(cell => !IsBarred(cell, caution.AlwaysAvoided));
        if (found is not { } shortestWay) return null;
        bool isFight = run.Floor.BeingAt(goal)?.IsFoeOf(being) == true;
        int maxDetour = isFight && being.Side == Side.Party ? MaxDetourToFight : MaxDetour;
        bool canFollowShortest = run.Floor.CanStep(being, shortestWay.FirstStep) && !IsGoingAround();
        if (canFollowShortest) return new(Act.Step, Facing: shortestWay.FirstStep);
        if (FindDetour(IsEmpty) is { } detour)
            return run.Floor.CanStep(being, detour.FirstStep) ? new(Act.Step, Facing: detour.FirstStep) : new(Act.Wait);
        // Only members of the party can change places with others.
        var stepOntoFriend = being.Side == Side.Party ? FindStepOntoFriend() : null;
        return stepOntoFriend != null ? new(Act.Step, Facing: stepOntoFriend) : new(Act.Wait);

        bool IsBarred(Cell cell, Hazard avoided) => run.Hazards.IsBarred(being, cell, avoided);

        bool IsEmpty(Cell cell) => run.Floor.BeingAt(cell) == null;

        // Whether the being is already on a detour: it faces away from the shortest way, and others still block that way.
        bool IsGoingAround()
        {
            bool facesAway = shortestWay.FirstStep.TurnsTo(being.Facing) > QuarterTurn;
            return facesAway && run.Paths.Trace(shortestWay).Take(maxDetour).Any(cell => cell != goal && !IsEmpty(cell));
        }

        // Returns another way that is only a few steps longer than the shortest one; null if there is none.
        Way? FindDetour(Func<Cell, bool> passes)
        {
            var detour = FindWay(cell => passes(cell) && !IsBarred(cell, caution.AvoidedIfPossible & ~Hazard.Stranger));
            return detour?.Length <= shortestWay.Length + maxDetour ? detour : null;
        }

        // Returns a step towards the cell of a friend or shopkeeper who changes places with the member; null if there is none.
        Direction? FindStepOntoFriend()
        {
            if (isFight) return FindDetour(IsEmptyOrGivesWay)?.FirstStep;
            return ShouldSwapWithBeingAhead() ? shortestWay.FirstStep : null;
        }

        bool IsEmptyOrGivesWay(Cell cell)
        {
            if (run.Floor.BeingAt(cell) is not { } other) return true;
            bool isWilling = other.Side == Side.Bystanders || Companion.LetsPass(run, other, being);
            return isWilling && StepConduct.ChangesPlace(run, being, other);
        }

        // Returns whether the member changes places with the being ahead. He does so with a shopkeeper who was paid, and with a friend if the two
        // would otherwise wait for each other.
        bool ShouldSwapWithBeingAhead()
        {
            if (run.Floor.BeingAt(being.At.Step(shortestWay.FirstStep)) is not { } other) return false;
            if (!StepConduct.ChangesPlace(run, being, other)) return false;
            if (other.Side == Side.Bystanders) return true;
            var avoided = Caution.Of(run, other).AvoidedIfPossible;
            // If the other being's way to the same goal leads over this member's cell, the two block each other.
            var wayOfOther = run.Paths.Find(run.Floor, other, isGoal: cell => cell == goal, passes: cell => !run.Hazards.IsBarred(other, cell, avoided));
            var stepOntoThisCell = shortestWay.FirstStep.Turn(HalfTurn);
            bool blockEachOther = wayOfOther?.FirstStep == stepOntoThisCell;
            return blockEachOther;
        }

        Way? FindWay(Func<Cell, bool> passes)
        {
            int maxCells = being.Side == Side.Party ? int.MaxValue : MaxCellsSearched;
            return run.Paths.Find(run.Floor, being, isGoal: cell => cell == goal, passes: MayPass, maxCells);

            bool MayPass(Cell cell) => passes(cell) && isAllowed?.Invoke(cell) != false;
        }
    }

    /// <summary>Returns whether a being can go straight from one cell to another.</summary>
    static bool IsStraightWayFree(Run run, Being being, Cell from, Cell goal)
    {
        // Foes on the way do not count, because they move.
        var avoided = Caution.Of(run, being).AvoidedIfPossible & ~Hazard.Foe;
        var at = from;
        while (at.StepsTo(goal) > 1)
        {
            var direction = at.DirectionTo(goal);
            if (!run.Floor.IsPassable(being, at, direction)) return false;
            at = at.Step(direction);
            if (run.Hazards.IsBarred(being, at, avoided)) return false;
        }
        bool walksThroughWalls = (being.Ways & Ways.Wall) != 0;
        if (at == goal || walksThroughWalls) return true;
        // For the last step, check only the corners of walls. The goal itself need not be free, because it can be the cell of a foe.
        return run.Floor.Ground.IsCornerFree(at, at.DirectionTo(goal));
    }

    /// <summary>Returns the step that leads farthest away from a cell. If there is none, the being fights or waits.</summary>
    public static Command Flee(Run run, Being being, Cell from)
    {
        if (being.CanWalk && FindStepAway(run, being, from) is { } step) return new(Act.Step, Facing: step);
        return Tactics.BestDeed(run, being) ?? new(Act.Wait);
    }

    static Direction? FindStepAway(Run run, Being being, Cell from)
    {
        var straightAway = from.DirectionTo(being.At);
        Direction? best = null;
        int bestDistance = being.At.StepsTo(from);
        foreach (int turn in SmallestTurnsFirst)
        {
            var direction = straightAway.Turn(turn);
            int distance = being.At.Step(direction).StepsTo(from);
            // A step that keeps the distance is only taken if none leads farther away.
            bool isFirstToKeepDistance = best == null && distance == bestDistance;
            bool isBetter = distance > bestDistance || isFirstToKeepDistance;
            if (!isBetter || !run.Floor.CanStep(being, direction)) continue;
            best = direction;
            bestDistance = distance;
        }
        return best;
    }

    /// <summary>Lets a being walk around without a purpose: to a random door of its room, or along a passage.</summary>
    public static Command Wander(Run run, Being being)
    {
        var floor = run.Floor;
        bool isInRoom = floor.Ground[being.At] == Tile.Room;
        if (isInRoom && floor.Ground.RoomAt(being.At) is { Thresholds.Count: > 0 } room)
        {
            var door = run.Dice.Pick(room.Thresholds);
            being.Goal = door;
            return StepToward(run, being, door);
        }
        return FollowPassage(floor, being) is { } step ? new(Act.Step, Facing: step) : new(Act.Wait);
    }

    /// <summary>Returns a step along a passage, or into a room beside it; null if there is none.</summary>
    static Direction? FollowPassage(Floor floor, Being being)
    {
        Direction? firstStepIntoRoom = null;
        foreach (int turn in SmallestTurnsFirst)
        {
            var direction = being.Facing.Turn(turn);
            if (!floor.CanStep(being, direction)) continue;
            bool isPassage = floor.Ground[being.At.Step(direction)] != Tile.Room;
            if (isPassage) return direction;
            firstStepIntoRoom ??= direction;
            bool isRoomBesideOrBehind = Math.Abs(turn) >= QuarterTurn;
            // No passage leads on ahead. So enter the room before trying the remaining directions, most of which lead back.
            if (isRoomBesideOrBehind) return firstStepIntoRoom;
        }
        return firstStepIntoRoom;
    }

    /// <summary>Attacks or approaches the nearest being in sight, friend or foe. A charmed being prefers friends.</summary>
    static Command Rage(Run run, Being being)
    {
        bool isCharmed = (being.Traits & Traits.Charmed) != 0;
        var victims = run.Floor.Beings.Where(other => other != being && other.Side != Side.Bystanders && run.Floor.Sees(being.At, other.At));
        var victim = victims.MinBy(DistanceTo);
        if (victim == null) return Wander(run, being);
        bool canStrike = run.Floor.Ground.AreNeighbors(being.At, victim.At);
        return canStrike ? new(Act.Strike, Facing: being.At.DirectionTo(victim.At)) : StepToward(run, being, victim.At);

        int DistanceTo(Being other)
        {
            int steps = other.At.StepsTo(being.At);
            // A charmed being attacks foes last. So foes count as farther away than every friend.
            bool isLastChoice = isCharmed && other.IsFoeOf(being);
            return isLastChoice ? steps + Ground.MaxWidth : steps;
        }
    }
}
