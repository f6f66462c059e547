namespace Quorlane.Rules;

/// <summary>What members of the party do whom the player does not command: they stay with the leader, fight beside it and help the others.</summary>
static class Companion
{
    /// <summary>How far from the leader they go after a foe, by themselves and when they were called.</summary>
    const int Leash = 4, ShortLeash = 1;
    /// <summary>Steps that the way past a plant may take longer.</summary>
    const int Detour = 4;
    /// <summary>What a deed is worth that comes before a place in the fight.</summary>
    const int Urgent = 50;
    /// <summary>Percent of the life below which they leave a foe who stands beside them for a call.</summary>
    const int Weak = 50;

    public static Command Choose(Run run, Being being)
    {
        var leader = run.Party.Leader;
        bool isCalled = run.Clock.Rounds < run.Party.CalledUntil && !StaysInFight(run, being);
        int leash = isCalled ? ShortLeash : Leash;
        if (!isCalled || being.At.StepsTo(leader.At) <= 2)
        {
            if (Tactics.BestDeed(run, being, Urgent) is { } urgent) return MakeWay(run, being, urgent, leash);
            // Round a corner they see no foe, but that the leader fights with one. And whoever loses sight of one on the way still goes on.
            var foe = Mind.NearestFoe(run, being) ?? Mind.NearestFoe(run, leader);
            if (foe != null && LeavesAlone(run, being, foe)) foe = null;
            being.Goal = foe?.At ?? (being.Goal is { } old && !run.Floor.Sees(being.At, old) ? old : null);
            if (being.Goal?.StepsTo(leader.At) > leash + 2) being.Goal = null;
            var place = being.Goal is { } goal ? TakePosition(run, being, foe, goal, leash) : null;
            if (place is { Act: Act.Step } step) return step;
            if ((Tactics.BestDeed(run, being) ?? place) is { } deed) return MakeWay(run, being, deed, leash);
        }
        return Follow(run, being, leader.At) is { Act: Act.Step } on ? on : StrikeFoeBeside(run, being) ?? BreakThrough(run, being, leader.At) ?? new(Act.Wait);
    }

    /// <summary>Nobody turns the back on a foe but to save his life.</summary>
    public static bool StaysInFight(Run run, Being being) => being.Hp * 100 >= being.MaxHp * Weak && Mind.NearestFoe(run, being)?.At.StepsTo(being.At) == 1;

    /// <summary>Sleepers, and plants that bite, are left alone as long as the leader keeps away from them, unless somebody has begun the fight.</summary>
    public static bool LeavesAlone(Run run, Being being, Being foe) => (foe.Species.Temper == Temper.Rooted || foe.IsAsleep) && foe.Hp == foe.MaxHp
        && being.Side == Side.Party && being != run.Party.Leader && foe.At.StepsTo(run.Party.Leader.At) > 1;

    /// <summary>Whoever cannot get away from a foe strikes him, and lets him sleep.</summary>
    static Command? StrikeFoeBeside(Run run, Being being) => being.Bans.HasFlag(Bans.Attack) ? null
        : run.Floor.Beings.Find(other => other.IsFoeOf(being) && !other.Bans.HasFlag(Bans.Act) && run.Floor.Ground.AreNeighbors(being.At, other.At)) is { } foe
            ? new(Act.Strike, Facing: being.At.DirectionTo(foe.At)) : null;

    /// <summary>Where foes bar every way to the leader, one goes up to them and strikes, also if they sleep. Nobody begins with a boss alone.</summary>
    static Command? BreakThrough(Run run, Being being, Cell leader)
    {
        if (being.At.StepsTo(leader) <= 1 || Mind.FindStep(run, being, leader) != null
            || run.Paths.Find(run.Floor, being, cell => cell == leader, cell => run.Floor.BeingAt(cell) is not { Species.Boss: true }) is not { FirstStep: var way }) return null;
        return run.Floor.BeingAt(being.At.Step(way))?.IsFoeOf(being) == true ? new(Act.Strike, Facing: way)
            : run.Floor.CanStep(being, way) ? new(Act.Step, Facing: way) : null;
    }

    /// <summary>Those who fight from farther back change places with those who want to get to a foe.</summary>
    public static bool LetsPass(Run run, Being friend, Being by) => friend.Side == Side.Party && by.Side == Side.Party
        && friend != run.Party.Leader && !run.Party.Commands(friend) && friend.Species.Class?.Role > by.Species.Class?.Role;

    /// <summary>Fighters close in. Shooters look for a free line.</summary>
    static Command? TakePosition(Run run, Being being, Being? foe, Cell goal, int leash)
    {
        if (being.Bans.HasFlag(Bans.Walk)) return null;
        bool shoots = being.Strike.Reach.Range > 1 && being.Strike.Reach.NeedsDirection;
        if (!shoots) return being.Species.Class?.Role == Role.Healer ? null : Search();
        if (foe == null) return null;
        var footing = new Footing(run, being, foe, leash);
        return footing.StepIntoReach() ?? (footing.HitsFromHere || being.At.StepsTo(foe.At) <= 2 ? null : Search());

        Command? Search() => Mind.FindStep(run, being, goal, cell => cell.StepsTo(run.Party.Leader.At) <= leash);
    }

    /// <summary>A blow can wait until those behind get to the foe as well.</summary>
    static Command MakeWay(Run run, Being being, Command deed, int leash) =>
        deed.Act == Act.Strike && !being.Bans.HasFlag(Bans.Walk) && Mind.NearestFoe(run, being) is { } foe && new Footing(run, being, foe, leash).StepAside() is { } aside ? aside : deed;

    static Command Follow(Run run, Being being, Cell leader) =>
        being.At.StepsTo(leader) <= 1 ? new(Act.Wait) : GoAroundPlants(run, being, leader) ?? Mind.StepToward(run, being, leader);

    /// <summary>Where plants bite, the way past them is taken if it is hardly longer.</summary>
    static Command? GoAroundPlants(Run run, Being being, Cell goal)
    {
        if (!run.Floor.Beings.Exists(Hazards.IsPlant) || being.Bans.HasFlag(Bans.Walk)) return null;
        return Find(Hazard.Foe) is { } straight && Find(Hazard.Foe | Hazard.Plant) is { } round && round.Length <= straight.Length + Detour
            ? Mind.FindStep(run, being, goal, cell => !run.Hazards.IsBarred(being, cell, Hazard.Plant)) : null;

        Way? Find(Hazard minded) => run.Paths.Find(run.Floor, being, cell => cell == goal, cell => !run.Hazards.IsBarred(being, cell, minded));
    }
}
