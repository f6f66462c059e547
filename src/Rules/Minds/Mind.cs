namespace Quorlane.Rules;

/// <summary>Decides for everybody whom the player does not command.</summary>
static class Mind
{
    /// <summary>Cells to search for a way. Only friends find each other wherever they are.</summary>
    const int FarAway = 250;
    /// <summary>Steps that a way around others may take longer. Farther off one would lose sight of the goal, and come back.</summary>
    const int Detour = 2;
    /// <summary>The same for a member on the way to a foe, such as round a pillar.</summary>
    const int DetourToFight = 4;

    /// <summary>Turns, the smallest first.</summary>
    public static readonly int[] SmallestTurnsFirst = [0, 1, -1, 2, -2, 3, -3, 4];

    public static Command Choose(Run run, Being being) =>
        (being.Traits & Traits.Raging) != 0 ? Rage(run, being)
        : (being.Traits & Traits.Scared) != 0 && NearestFoe(run, being) is { } foe ? Flee(run, being, foe.At)
        : being.Side switch
        {
            Side.Party => Companion.Choose(run, being),
            Side.Monsters => Monster.Choose(run, being),
            _ => being == run.Shop?.Keeper ? StepToward(run, being, run.Shop.PostFor(run)) : new(Act.Wait),
        };

    /// <summary>The nearest foe in sight; one that draws all eyes comes first.</summary>
    public static Being? NearestFoe(Run run, Being being)
    {
        Being? nearest = null;
        int least = int.MaxValue;
        foreach (var other in run.Floor.Beings)
        {
            if (!other.IsFoeOf(being) || Companion.LeavesAlone(run, being, other)) continue;
            int distance = other.At.StepsTo(being.At) - ((other.Traits & Traits.Tempting) != 0 ? 20 : 0);
            if (distance >= least || !run.Floor.Sees(being.At, other.At)) continue;
            (nearest, least) = (other, distance);
        }
        return nearest;
    }

    /// <summary>One step towards a cell, around what is in the way.</summary>
    public static Command StepToward(Run run, Being being, Cell goal)
    {
        if (being.At == goal || (being.Bans & Bans.Walk) != 0) return new(Act.Wait);
        var minded = Caution.Of(run, being).Usual;
        // Where a wall or water lies between, going straight would lead back to the same dead end again and again.
        if (IsStraightWayFree(run, being, being.At, goal))
            foreach (int turn in (ReadOnlySpan<int>)[0, 1, -1])
            {
                var direction = being.At.DirectionTo(goal).Turn(turn);
                // A step to the side only helps if it leads closer, and on from there.
                if (being.At.Step(direction) is var next && next.StepsTo(goal) < being.At.StepsTo(goal) && run.Floor.CanStep(being, direction)
                    && !run.Hazards.IsBarred(being, next, minded) && (turn == 0 || IsStraightWayFree(run, being, next, goal))) return new(Act.Step, Facing: direction);
            }
        return FindStep(run, being, goal) ?? new(Act.Wait);
    }

    /// <summary>The next step of the way there, or a wait for those who bar it. There is none when no way leads there.</summary>
    /// <param name="isNear">Cells to keep to; all when null.</param>
    public static Command? FindStep(Run run, Being being, Cell goal, Func<Cell, bool>? isNear = null)
    {
        var caution = Caution.Of(run, being);
        var way = Find(cell => !IsBarred(cell, caution.Usual)) ?? Find(cell => !IsBarred(cell, caution.AtWorst));
        if (way == null) return null;
        bool fights = run.Floor.BeingAt(goal)?.IsFoeOf(being) == true;
        int most = fights && being.Side == Side.Party ? DetourToFight : Detour;
        // Behind a friend one queues, unless the way around is hardly longer, or he leaves the fight to others. Whoever has begun it goes on.
        if (way is { } straight && (!run.Floor.CanStep(being, straight.FirstStep) || straight.FirstStep.TurnsTo(being.Facing) > 2 && IsTaken(straight)))
        {
            way = Around(straight, cell => run.Floor.BeingAt(cell) == null);
            if (way == null && being.Side == Side.Party && (fights ? Around(straight, IsLeft)?.FirstStep : MeetsSomebody(straight.FirstStep) ? straight.FirstStep : null) is { } through) return new(Act.Step, Facing: through);
        }
        return way is { } found && run.Floor.CanStep(being, found.FirstStep) ? new(Act.Step, Facing: found.FirstStep) : new(Act.Wait);

        bool IsBarred(Cell cell, Hazard minded) => run.Hazards.IsBarred(being, cell, minded);
        Way? Around(Way straight, Func<Cell, bool> passes) => Find(cell => passes(cell) && !IsBarred(cell, caution.Usual & ~Hazard.Stranger)) is { } around && around.Length <= straight.Length + most ? around : null;
        bool IsLeft(Cell cell) => run.Floor.BeingAt(cell) is not { } other || (other.Side == Side.Bystanders || Companion.LetsPass(run, other, being)) && StepConduct.ChangesPlace(run, being, other);
        // A shopkeeper lets one out, however many queue behind him. And guests walk over the traps around which others are led: where they meet in a passage, each would wait for the other.
        bool MeetsSomebody(Direction step) => run.Floor.BeingAt(being.At.Step(step)) is { } other && StepConduct.ChangesPlace(run, being, other) && (other.Side == Side.Bystanders
            || run.Paths.Find(run.Floor, other, cell => cell == goal, cell => !run.Hazards.IsBarred(other, cell, Caution.Of(run, other).Usual))?.FirstStep == step.Turn(4));
        bool IsTaken(Way way) => run.Paths.Trace(way).Take(most).Any(cell => cell != goal && run.Floor.BeingAt(cell) != null);

        Way? Find(Func<Cell, bool> passes) =>
            run.Paths.Find(run.Floor, being, cell => cell == goal, cell => passes(cell) && isNear?.Invoke(cell) != false, being.Side == Side.Party ? int.MaxValue : FarAway);
    }

    /// <summary>Whether one can go straight to a cell, as soon as others make way.</summary>
    static bool IsStraightWayFree(Run run, Being being, Cell from, Cell goal)
    {
        var (at, minded) = (from, Caution.Of(run, being).Usual & ~Hazard.Foe);
        while (at.StepsTo(goal) > 1)
        {
            var direction = at.DirectionTo(goal);
            if (!run.Floor.IsPassable(being, at, direction)) return false;
            at = at.Step(direction);
            if (run.Hazards.IsBarred(being, at, minded)) return false;
        }
        return at == goal || (being.Ways & Ways.Wall) != 0 || run.Floor.Ground.IsCornerFree(at, at.DirectionTo(goal));
    }

    /// <summary>The step that leads furthest away from a cell; with the back to the wall, a fight.</summary>
    public static Command Flee(Run run, Being being, Cell from)
    {
        Direction? best = null;
        int most = being.At.StepsTo(from);
        if ((being.Bans & Bans.Walk) == 0)
            foreach (int turn in SmallestTurnsFirst)
            {
                var direction = from.DirectionTo(being.At).Turn(turn);
                if (being.At.Step(direction).StepsTo(from) is var distance && distance >= most + (best == null ? 0 : 1)
                    && run.Floor.CanStep(being, direction)) (best, most) = (direction, distance);
            }
        return best is { } step ? new(Act.Step, Facing: step) : Tactics.BestDeed(run, being) ?? new(Act.Wait);
    }

    /// <summary>Goes on along a passage, or to another door of the room.</summary>
    public static Command Wander(Run run, Being being)
    {
        var floor = run.Floor;
        if (floor.Ground[being.At] == Tile.Room && floor.Ground.RoomAt(being.At) is { Thresholds.Count: > 0 } room)
        {
            being.Goal = run.Dice.Pick(room.Thresholds);
            return StepToward(run, being, being.Goal.Value);
        }
        Direction? entrance = null;
        foreach (int turn in SmallestTurnsFirst)
        {
            var direction = being.Facing.Turn(turn);
            if (!floor.CanStep(being, direction)) continue;
            if (floor.Ground[being.At.Step(direction)] != Tile.Room) return new(Act.Step, Facing: direction);
            entrance ??= direction;
            if (Math.Abs(turn) >= 2) break;
        }
        return entrance is { } inward ? new(Act.Step, Facing: inward) : new(Act.Wait);
    }

    static Command Rage(Run run, Being being)
    {
        Being? nearest = null;
        int least = int.MaxValue;
        foreach (var other in run.Floor.Beings)
        {
            if (other == being || other.Side == Side.Bystanders || !run.Floor.Sees(being.At, other.At)) continue;
            // Whoever is charmed has an eye for foes only when no friend is there.
            int distance = other.At.StepsTo(being.At) + ((being.Traits & Traits.Charmed) != 0 && other.IsFoeOf(being) ? Ground.MaxWidth : 0);
            if (distance < least) (nearest, least) = (other, distance);
        }
        if (nearest == null) return Wander(run, being);
        return run.Floor.Ground.AreNeighbors(being.At, nearest.At)
            ? new(Act.Strike, Facing: being.At.DirectionTo(nearest.At)) : StepToward(run, being, nearest.At);
    }
}
