namespace Quorlane.Rules;

/// <summary>Decides for members of the party that the player does not command. They stay with the leader and fight beside him.</summary>
static class Companion
{
    /// <summary>How many steps companions go away from the leader to fight.</summary>
    const int MaxStepsFromLeader = 4;
    /// <summary>Replaces <see cref="MaxStepsFromLeader"/> for some rounds after the leader has called.</summary>
    const int MaxStepsFromLeaderWhenCalled = 1;
    /// <summary>How many extra steps a companion accepts to keep away from plants, which bite.</summary>
    const int MaxDetour = 4;
    /// <summary>Companions stay within a limited distance from the leader, but also fight foes who are up to this many steps beyond it.</summary>
    const int MaxExtraStepsToFoe = 2;
    /// <summary>A companion whose best deed is worth more than this does not look for a better place first. A plain blow is worth about 100.</summary>
    const int WorthOfUrgentDeed = 50;
    /// <summary>Below this percentage of his life, a companion follows the leader's call even if a foe stands beside him.</summary>
    const int WeakPercent = 50;

    public static Command Choose(Run run, Being being)
    {
        var leader = run.Party.Leader;
        bool isCalled = run.Clock.Rounds < run.Party.CalledUntil && !StaysInFight(run, being);
        int maxStepsToLeader = isCalled ? MaxStepsFromLeaderWhenCalled : MaxStepsFromLeader;
        // After a call, a companion first returns to the leader. He may only fight within two steps of him.
        bool mayFight = !isCalled || being.At.StepsTo(leader.At) <= 2;
        if (mayFight && Fight(run, being, maxStepsToLeader) is { } deed) return deed;
        if (Follow(run, being, leader.At) is { Act: Act.Step } stepToLeader) return stepToLeader;
        return StrikeFoeBeside(run, being) ?? BreakThrough(run, being, leader.At) ?? new(Act.Wait);
    }

    /// <summary>Returns an urgent deed, a step to a better place, or any other useful deed; null if there is nothing to do.</summary>
    static Command? Fight(Run run, Being being, int maxStepsToLeader)
    {
        if (Tactics.BestDeed(run, being, WorthOfUrgentDeed) is { } urgentDeed) return DoOrStepAside(run, being, urgentDeed, maxStepsToLeader);
        var foe = FindFoe(run, being);
        being.Goal = FindGoal(run, being, foe, maxStepsToLeader);
        var stepOrWait = being.Goal is { } goal ? TakePosition(run, being, foe, goal, maxStepsToLeader) : null;
        if (stepOrWait is { Act: Act.Step }) return stepOrWait;
        // There is no step to a better place. Look for any useful deed before the companion waits.
        if (Tactics.BestDeed(run, being) is { } deed) return DoOrStepAside(run, being, deed, maxStepsToLeader);
        return stepOrWait;
    }

    /// <summary>Returns the nearest foe that the companion sees or, if there is none, that the leader sees. Null if companions leave this foe alone.</summary>
    static Being? FindFoe(Run run, Being being)
    {
        var foe = Mind.NearestFoe(run, being) ?? Mind.NearestFoe(run, run.Party.Leader);
        return foe == null || LeavesAlone(run, being, foe) ? null : foe;
    }

    /// <summary>Returns the cell of the foe or, without one, the cell where a foe was last seen; null if the cell is too far from the leader.</summary>
    static Cell? FindGoal(Run run, Being being, Being? foe, int maxStepsToLeader)
    {
        // As soon as the companion sees the cell where a foe was, he no longer needs to go there.
        bool mustStillLook = being.Goal is { } old && !run.Floor.Sees(being.At, old);
        var lastSeen = mustStillLook ? being.Goal : null;
        var goal = foe?.At ?? lastSeen;
        bool isTooFar = goal?.StepsTo(run.Party.Leader.At) > maxStepsToLeader + MaxExtraStepsToFoe;
        return isTooFar ? null : goal;
    }

    /// <summary>Returns whether a companion ignores the leader's call, because a foe stands beside him and he is strong enough to fight.</summary>
    public static bool StaysInFight(Run run, Being being)
    {
        bool isStrong = being.Hp * 100 >= being.MaxHp * WeakPercent;
        return isStrong && Mind.NearestFoe(run, being)?.At.StepsTo(being.At) == 1;
    }

    /// <summary>Returns whether a companion does not attack a foe: an unhurt plant or sleeper that is not beside the leader.</summary>
    public static bool LeavesAlone(Run run, Being being, Being foe)
    {
        var leader = run.Party.Leader;
        if (being.Side != Side.Party || being == leader) return false;
        bool isQuiet = foe.Species.Temper == Temper.Rooted || foe.IsAsleep;
        return isQuiet && foe.Hp == foe.MaxHp && foe.At.StepsTo(leader.At) > 1;
    }

    /// <summary>Strikes a foe beside the companion. Leaves out foes who cannot act, such as sleepers.</summary>
    static Command? StrikeFoeBeside(Run run, Being being)
    {
        if (being.Bans.HasFlag(Bans.Attack)) return null;
        var foe = run.Floor.Beings.Find(other => other.IsFoeOf(being) && other.CanAct && run.Floor.Ground.AreNeighbors(being.At, other.At));
        return foe != null ? new(Act.Strike, Facing: being.At.DirectionTo(foe.At)) : null;
    }

    /// <summary>If foes block every way to the leader, returns a step towards them or an attack on one, but never on a boss.</summary>
    static Command? BreakThrough(Run run, Being being, Cell leader)
    {
        if (being.At.StepsTo(leader) <= 1 || Mind.FindStep(run, being, leader) != null) return null;
        var wayThroughFoes = run.Paths.Find(run.Floor, being, isGoal: cell => cell == leader, passes: HasNoBoss);
        if (wayThroughFoes is not { FirstStep: var direction }) return null;
        bool isFoeAhead = run.Floor.BeingAt(being.At.Step(direction))?.IsFoeOf(being) == true;
        if (isFoeAhead) return new(Act.Strike, Facing: direction);
        return run.Floor.CanStep(being, direction) ? new(Act.Step, Facing: direction) : null;

        bool HasNoBoss(Cell cell) => run.Floor.BeingAt(cell) is not { Species.Boss: true };
    }

    /// <summary>Returns whether a companion lets another member pass, because that member's role is to fight farther in front.</summary>
    public static bool LetsPass(Run run, Being companion, Being passing)
    {
        if (companion.Side != Side.Party || passing.Side != Side.Party) return false;
        if (companion == run.Party.Leader || run.Party.IsPlayerControlled(companion)) return false;
        // The values of Role are in the order from the front to the back, so a higher value belongs farther back.
        return companion.Species.Class?.Role > passing.Species.Class?.Role;
    }

    /// <summary>Returns a step to a better place, or a wait while others block the way; null if the companion already stands well.</summary>
    static Command? TakePosition(Run run, Being being, Being? foe, Cell goal, int maxStepsToLeader)
    {
        if (!being.CanWalk) return null;
        bool isShooter = being.Strike.Reach.Range > 1 && being.Strike.Reach.NeedsDirection;
        bool isHealer = being.Species.Class?.Role == Role.Healer;
        if (isShooter) return foe != null ? TakeShootersPosition(run, being, foe, maxStepsToLeader) : null;
        return isHealer ? null : StepToward(run, being, goal, maxStepsToLeader);
    }

    static Command? TakeShootersPosition(Run run, Being being, Being foe, int maxStepsToLeader)
    {
        var footing = new Footing(run, being, foe, maxStepsToLeader);
        if (footing.StepIntoReach() is { } step) return step;
        bool standsWell = footing.HitsFromHere || being.At.StepsTo(foe.At) <= 2;
        return standsWell ? null : StepToward(run, being, foe.At, maxStepsToLeader);
    }

    static Command? StepToward(Run run, Being being, Cell goal, int maxStepsToLeader) =>
        Mind.FindStep(run, being, goal, cell => cell.StepsTo(run.Party.Leader.At) <= maxStepsToLeader);

    /// <summary>Returns the deed, or a step to another cell if a friend can only reach the foe from this companion's cell.</summary>
    static Command DoOrStepAside(Run run, Being being, Command deed, int maxStepsToLeader)
    {
        if (deed.Act != Act.Strike || !being.CanWalk || Mind.NearestFoe(run, being) is not { } foe) return deed;
        return new Footing(run, being, foe, maxStepsToLeader).StepAside() ?? deed;
    }

    static Command Follow(Run run, Being being, Cell leader)
    {
        if (being.At.StepsTo(leader) <= 1) return new(Act.Wait);
        return GoAroundPlants(run, being, leader) ?? Mind.StepToward(run, being, leader);
    }

    /// <summary>Returns a step around plants, because they bite; null if there are none, or if that way is much longer.</summary>
    static Command? GoAroundPlants(Run run, Being being, Cell goal)
    {
        bool hasPlants = run.Floor.Beings.Exists(Hazards.IsPlant);
        if (!hasPlants || !being.CanWalk) return null;
        int? shortestWay = LengthOfWay(run, being, goal, avoided: Hazard.Foe);
        int? wayAroundPlants = LengthOfWay(run, being, goal, avoided: Hazard.Foe | Hazard.Plant);
        // If one of the ways does not exist, its length is null, and the comparison is false.
        bool isShortEnough = wayAroundPlants <= shortestWay + MaxDetour;
        return isShortEnough ? Mind.FindStep(run, being, goal, cell => !run.Hazards.IsBarred(being, cell, Hazard.Plant)) : null;
    }

    static int? LengthOfWay(Run run, Being being, Cell goal, Hazard avoided) =>
        run.Paths.Find(run.Floor, being, isGoal: cell => cell == goal, passes: cell => !run.Hazards.IsBarred(being, cell, avoided))?.Length;
}
