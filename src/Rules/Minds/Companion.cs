namespace Quorlane.Rules;

/// <summary>Decides for members of the party that the player does not command. They stay with the leader, fight beside him and help the others.</summary>
static class Companion
{
    /// <summary>The distance in steps up to which companions leave the leader to fight, and the shorter one after he has called them.</summary>
    const int Leash = 4, LeashWhenCalled = 1;
    /// <summary>The number of steps by which a way around plants may be longer than the direct one.</summary>
    const int MaxDetour = 4;
    /// <summary>A companion gives up a foe who is more than so many steps beyond the leash.</summary>
    const int StepsToGiveUp = 2;
    /// <summary>A deed of this worth is done at once, before the companion looks for a better place.</summary>
    const int UrgentWorth = 50;
    /// <summary>Below this percentage of his life, a companion follows the leader's call even if a foe stands beside him.</summary>
    const int WeakPercent = 50;

    public static Command Choose(Run run, Being being)
    {
        var leader = run.Party.Leader;
        bool isCalled = run.Clock.Rounds < run.Party.CalledUntil && !StaysInFight(run, being);
        int leash = isCalled ? LeashWhenCalled : Leash;
        // After a call, a companion has to return to the leader before he may fight.
        bool mayFight = !isCalled || being.At.StepsTo(leader.At) <= 2;
        if (mayFight && Fight(run, being, leash) is { } deed) return deed;
        if (Follow(run, being, leader.At) is { Act: Act.Step } step) return step;
        return StrikeFoeBeside(run, being) ?? BreakThrough(run, being, leader.At) ?? new(Act.Wait);
    }

    /// <summary>Returns the best deed in a fight, or a step to a better place; null if there is nothing to do.</summary>
    static Command? Fight(Run run, Being being, int leash)
    {
        if (Tactics.BestDeed(run, being, UrgentWorth) is { } urgent) return StepAsideForFriends(run, being, urgent, leash) ?? urgent;
        var foe = FindFoe(run, being);
        being.Goal = FindGoal(run, being, foe, leash);
        var move = being.Goal is { } goal ? TakePosition(run, being, foe, goal, leash) : null;
        if (move is { Act: Act.Step }) return move;
        var deed = Tactics.BestDeed(run, being) ?? move;
        return deed != null ? StepAsideForFriends(run, being, deed.Value, leash) ?? deed : null;
    }

    /// <summary>Returns the nearest foe that the companion sees. If he sees none, returns the nearest foe that the leader sees, for example around a corner.</summary>
    static Being? FindFoe(Run run, Being being)
    {
        var foe = Mind.NearestFoe(run, being) ?? Mind.NearestFoe(run, run.Party.Leader);
        return foe == null || LeavesAlone(run, being, foe) ? null : foe;
    }

    /// <summary>Returns the cell of the foe, or the cell where a foe was last seen; null if it is too far from the leader.</summary>
    static Cell? FindGoal(Run run, Being being, Being? foe, int leash)
    {
        bool isOldGoalOpen = being.Goal is { } old && !run.Floor.Sees(being.At, old);
        var goal = foe?.At ?? (isOldGoalOpen ? being.Goal : null);
        return goal?.StepsTo(run.Party.Leader.At) > leash + StepsToGiveUp ? null : goal;
    }

    /// <summary>Returns whether a companion ignores the leader's call, because a foe stands beside him and he is strong enough to fight.</summary>
    public static bool StaysInFight(Run run, Being being) =>
        being.Hp * 100 >= being.MaxHp * WeakPercent && Mind.NearestFoe(run, being)?.At.StepsTo(being.At) == 1;

    /// <summary>Returns whether a companion does not attack a foe: a plant or a sleeper, as long as it is unhurt and the leader keeps away from it.</summary>
    public static bool LeavesAlone(Run run, Being being, Being foe)
    {
        var leader = run.Party.Leader;
        if (being.Side != Side.Party || being == leader) return false;
        bool isQuiet = foe.Species.Temper == Temper.Rooted || foe.IsAsleep;
        return isQuiet && foe.Hp == foe.MaxHp && foe.At.StepsTo(leader.At) > 1;
    }

    /// <summary>Strikes a foe beside the companion, if there is one who can act.</summary>
    static Command? StrikeFoeBeside(Run run, Being being)
    {
        if (being.Bans.HasFlag(Bans.Attack)) return null;
        var foe = run.Floor.Beings.Find(other => other.IsFoeOf(being) && !other.Bans.HasFlag(Bans.Act) && run.Floor.Ground.AreNeighbors(being.At, other.At));
        return foe != null ? new(Act.Strike, Facing: being.At.DirectionTo(foe.At)) : null;
    }

    /// <summary>Attacks foes who block every way to the leader, even if they are asleep. Never attacks a boss.</summary>
    static Command? BreakThrough(Run run, Being being, Cell leader)
    {
        if (being.At.StepsTo(leader) <= 1 || Mind.FindStep(run, being, leader) != null) return null;
        var way = run.Paths.Find(run.Floor, being, cell => cell == leader, cell => run.Floor.BeingAt(cell) is not { Species.Boss: true });
        if (way is not { FirstStep: var direction }) return null;
        if (run.Floor.BeingAt(being.At.Step(direction))?.IsFoeOf(being) == true) return new(Act.Strike, Facing: direction);
        return run.Floor.CanStep(being, direction) ? new(Act.Step, Facing: direction) : null;
    }

    /// <summary>Returns whether a friend gives way to a member who wants to get to a foe. Friends who fight from a distance do.</summary>
    public static bool LetsPass(Run run, Being friend, Being by)
    {
        if (friend.Side != Side.Party || by.Side != Side.Party) return false;
        if (friend == run.Party.Leader || run.Party.IsPlayerControlled(friend)) return false;
        return friend.Species.Class?.Role > by.Species.Class?.Role;
    }

    /// <summary>
    /// Returns a step to a better place in the fight; null if the companion already stands well. Fighters go up to the foe. Shooters look for a cell from
    /// which they can hit him.
    /// </summary>
    static Command? TakePosition(Run run, Being being, Being? foe, Cell goal, int leash)
    {
        if (!being.CanWalk) return null;
        bool isShooter = being.Strike.Reach.Range > 1 && being.Strike.Reach.NeedsDirection;
        bool isHealer = being.Species.Class?.Role == Role.Healer;
        if (isShooter) return foe == null ? null : TakeShootersPosition(run, being, foe, leash);
        return isHealer ? null : StepToward(run, being, goal, leash);
    }

    static Command? TakeShootersPosition(Run run, Being being, Being foe, int leash)
    {
        var footing = new Footing(run, being, foe, leash);
        if (footing.StepIntoReach() is { } step) return step;
        bool standsWell = footing.HitsFromHere || being.At.StepsTo(foe.At) <= 2;
        return standsWell ? null : StepToward(run, being, foe.At, leash);
    }

    static Command? StepToward(Run run, Being being, Cell goal, int leash) =>
        Mind.FindStep(run, being, goal, cell => cell.StepsTo(run.Party.Leader.At) <= leash);

    /// <summary>Returns a step aside before a blow, if a friend can then reach the foe as well. Returns null for other deeds.</summary>
    static Command? StepAsideForFriends(Run run, Being being, Command deed, int leash)
    {
        if (deed.Act != Act.Strike || being.Bans.HasFlag(Bans.Walk) || Mind.NearestFoe(run, being) is not { } foe) return null;
        return new Footing(run, being, foe, leash).StepAside();
    }

    static Command Follow(Run run, Being being, Cell leader)
    {
        if (being.At.StepsTo(leader) <= 1) return new(Act.Wait);
        return GoAroundPlants(run, being, leader) ?? Mind.StepToward(run, being, leader);
    }

    /// <summary>Returns a step on a way around plants, because they bite. Returns null if that way is much longer.</summary>
    static Command? GoAroundPlants(Run run, Being being, Cell goal)
    {
        bool hasPlants = run.Floor.Beings.Exists(Hazards.IsPlant);
        if (!hasPlants || !being.CanWalk) return null;
        int? shortestWay = LengthOfWay(run, being, goal, avoided: Hazard.Foe);
        int? wayAroundPlants = LengthOfWay(run, being, goal, avoided: Hazard.Foe | Hazard.Plant);
        // The comparison is also false if one of the ways does not exist.
        bool isWorthIt = wayAroundPlants <= shortestWay + MaxDetour;
        return isWorthIt ? Mind.FindStep(run, being, goal, cell => !run.Hazards.IsBarred(being, cell, Hazard.Plant)) : null;
    }

    static int? LengthOfWay(Run run, Being being, Cell goal, Hazard avoided) =>
        run.Paths.Find(run.Floor, being, cell => cell == goal, cell => !run.Hazards.IsBarred(being, cell, avoided))?.Length;
}
