namespace Quorlane.Rules;

/// <summary>The plain attack. If it hits no being, it opens a chest or breaks ore ahead.</summary>
sealed class StrikeConduct : Conduct
{
    const int SpForBlow = 4;

    public override Bans ForbiddenBy => Bans.Attack;

    public override bool Perform(Run run, Being by, Command command)
    {
        Turn(run, by, by.Traits.HasFlag(Traits.Dazed) ? run.Dice.Pick(Directions.All) : command.Facing);
        run.AddEvent(new Acted(by.Id, by.Strike.Code, by.Facing));
        var deed = new Deed(run, by.Strike, by, by.Facing) { Strength = Charge(run, by) };
        deed.Perform();
        if (deed.Targets.Count > 0 && by.Side == Side.Party) by.ChangeSp(SpForBlow);
        if (deed.Targets.Count == 0) Open(run, by);
        foreach (var target in deed.Targets)
        {
            if (!by.IsAlive || run.Ending != null) break;
            if (!target.IsAlive) continue;
            Chain.UseSkills(run, by, Occasion.Struck, target);
            // Dazed and raging beings also strike their friends. Other members do not join in then, and the friend does not strike back.
            if (!target.IsFoeOf(by)) continue;
            foreach (var friend in run.Floor.Beings.ToArray())
                if (friend != by && friend.Side == by.Side && friend.IsAlive)
                    Chain.UseSkills(run, friend, Occasion.Joined, target);
            if (by.At.StepsTo(target.At) == 1) Answer(run, target, by);
        }
        return true;
    }

    /// <summary>Returns the strength of the next blow in percent, and ends the status that doubles it.</summary>
    public static int Charge(Run run, Being by)
    {
        if (!by.Traits.HasFlag(Traits.Charged)) return 100;
        foreach (var borne in by.Statuses.Where(borne => borne.Status.Traits.HasFlag(Traits.Charged)).ToArray()) by.EndStatus(borne.Status);
        return 200;
    }

    static void Answer(Run run, Being struck, Being by)
    {
        if (!struck.IsAlive || !by.IsAlive || !struck.Traits.HasFlag(Traits.Countering) || struck.Bans.HasFlag(Bans.Act)) return;
        struck.Facing = struck.At.DirectionTo(by.At);
        run.AddEvent(new Acted(struck.Id, struck.Strike.Code, struck.Facing));
        new Deed(run, struck.Strike, struck, struck.Facing).PerformOn(by);
    }

    static void Open(Run run, Being by)
    {
        if (!run.Floor.Ground.IsCornerFree(by.At, by.Facing) || run.Floor.ItemAt(by.At.Step(by.Facing)) is not { Type.IsSolid: true } thing) return;
        if (--thing.Count > 0) return;
        run.AddEvent(new Opened(by.Id, thing.Id, thing.Type.Code));
        run.RemoveItem(thing);
        new Deed(run, thing.Type, by, by.Facing, item: thing) { From = thing.At }.Perform();
        run.LookAround();
    }
}

/// <summary>Uses a skill. The command names it by its position among the skills that the being can choose.</summary>
sealed class SkillConduct : Conduct
{
    public override Bans ForbiddenBy => Bans.Skill;

    public override Refusal Check(Run run, Being by, Command command)
    {
        if (by.ChosenSkills.ElementAtOrDefault(command.What) is not { } skill) return Refusal.NoSuchThing;
        if (by.Side == Side.Party && by.Sp < skill.Cost) return Refusal.TooFewPoints;
        return FriendTargets.Check(run, by, skill, command.To);
    }

    public override bool Perform(Run run, Being by, Command command)
    {
        var skill = by.ChosenSkills.ElementAt(command.What);
        if (FriendTargets.AskForTarget(run, by, skill, command)) return false;
        Turn(run, by, command.Facing);
        if (by.Side == Side.Party)
        {
            by.ChangeSp(-skill.Cost);
            run.Tally.Skills++;
            if (command.What == 0) run.Tally.Specials++;
        }
        run.AddEvent(new Acted(by.Id, skill.Code, by.Facing));
        int strength = skill.Effects.Any(effect => effect.Purpose == Purpose.Harm) ? StrikeConduct.Charge(run, by) : 100;
        new Deed(run, skill, by, by.Facing, FriendTargets.Find(run, by, skill, command.To)) { Strength = strength }.Perform();
        return true;
    }
}

/// <summary>Finds the targets of skills and items that are meant for one member of the party.</summary>
static class FriendTargets
{
    /// <summary>Returns the members on whom a skill or an item can be used: the fallen if it is known to revive, and else the living.</summary>
    public static IEnumerable<Being> PossibleTargets(Run run, Power power)
    {
        bool revives = power.Effects.Any(effect => effect.Purpose == Purpose.Revive) && (power is not ItemType type || run.Guises.Knows(type));
        return run.Party.Members.Where(member => member.IsAlive != revives);
    }

    public static Refusal Check(Run run, Being by, Power power, int to) => power.Reach.Shape != Shape.Friend || by.Side != Side.Party ? Refusal.None
        : !PossibleTargets(run, power).Any() ? Refusal.NotHere
        : to != 0 && PossibleTargets(run, power).All(member => member.Id != to) ? Refusal.NoSuchThing : Refusal.None;

    /// <summary>Asks the player for the target if the command names none. Returns whether a question was asked. Its answer then carries out the command.</summary>
    public static bool AskForTarget(Run run, Being by, Power power, Command command)
    {
        if (power.Reach.Shape != Shape.Friend || command.To != 0 || !run.Party.Commands(by)) return false;
        run.AskPlayer(new(Rules.Ask.Friend, by.Id, command, [.. PossibleTargets(run, power).Select(member => member.Id)]));
        return true;
    }

    public static Being? Find(Run run, Being by, Power power, int to) => power.Reach.Shape == Shape.Friend ? run.Party.Find(to) ?? by : null;
}
