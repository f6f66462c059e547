namespace Quorlane.Rules;

/// <summary>The plain attack. If it hits no being, it strikes the obstacle ahead, such as a chest or ore.</summary>
sealed class StrikeConduct : Conduct
{
    const int SpForBlow = 4;
    /// <summary>The usual strength of an attack in percent.</summary>
    const int NormalStrength = 100;
    /// <summary>The strength of an attack by a charged being, in percent.</summary>
    const int ChargedStrength = 200;

    public override Bans ForbiddenBy => Bans.Attack;

    public override bool Perform(Run run, Being actor, Command command)
    {
        // A dazed being strikes in a random direction.
        var direction = actor.Traits.HasFlag(Traits.Dazed) ? run.Dice.Pick(Directions.All) : command.Facing;
        Turn(run, actor, direction);
        run.AddEvent(new Acted(actor.Id, actor.Strike.Code, actor.Facing));
        var deed = new Deed(run, actor.Strike, actor, actor.Facing) { Strength = UseCharge(actor) };
        deed.Perform();
        if (deed.Targets.Count == 0)
        {
            StrikeObstacle(run, actor);
            return UsesTurn;
        }
        if (actor.IsMember) actor.ChangeSp(SpForBlow);
        LetAllReact(run, actor, deed.Targets);
        return UsesTurn;
    }

    static void LetAllReact(Run run, Being actor, IEnumerable<Being> targets)
    {
        foreach (var target in targets)
        {
            if (!actor.IsAlive || run.Ending != null) break;
            if (target.IsAlive) UseTriggeredSkills(run, actor, target);
        }
    }

    /// <summary>Returns the strength of the being's next attack in percent. A charge makes this attack stronger, and is used up.</summary>
    public static int UseCharge(Being actor)
    {
        if (!actor.Traits.HasFlag(Traits.Charged)) return NormalStrength;
        var charges = actor.Statuses.Where(active => active.Status.Traits.HasFlag(Traits.Charged)).ToArray();
        foreach (var charge in charges) actor.EndStatus(charge.Status);
        return ChargedStrength;
    }

    /// <summary>Uses the skills that a plain attack triggers: the attacker's, and then those of its friends. Finally, the target may strike back.</summary>
    static void UseTriggeredSkills(Run run, Being actor, Being target)
    {
        Chain.UseSkills(run, actor, Occasion.Struck, target);
        // Stop after a blow at a friend, such as one by a dazed being. No being joins in, and the friend does not strike back.
        if (!target.IsFoeOf(actor)) return;
        foreach (var friend in run.Floor.Beings.ToArray())
        {
            bool isOtherFriend = friend != actor && friend.Side == actor.Side;
            if (isOtherFriend && friend.IsAlive) Chain.UseSkills(run, friend, Occasion.Joined, target);
        }
        if (actor.At.StepsTo(target.At) == 1) StrikeBack(run, target, actor);
    }

    /// <summary>Lets a being strike back with a plain attack, if a status or skill makes it do so and it can act.</summary>
    static void StrikeBack(Run run, Being struck, Being attacker)
    {
        if (!struck.IsAlive || !attacker.IsAlive) return;
        if (!struck.Traits.HasFlag(Traits.Countering) || !struck.CanAct) return;
        struck.Facing = struck.At.DirectionTo(attacker.At);
        run.AddEvent(new Acted(struck.Id, struck.Strike.Code, struck.Facing));
        new Deed(run, struck.Strike, struck, struck.Facing).PerformOn(attacker);
    }

    /// <summary>Strikes a chest, ore or another obstacle ahead. The last blow that it needs opens or breaks it.</summary>
    static void StrikeObstacle(Run run, Being actor)
    {
        if (!run.Floor.Ground.IsCornerFree(actor.At, actor.Facing)) return;
        if (run.Floor.ItemAt(actor.At.Step(actor.Facing)) is not { Type.IsSolid: true } obstacle) return;
        // The count of an obstacle is the number of blows that it still withstands.
        obstacle.Count--;
        if (obstacle.Count > 0) return;
        run.AddEvent(new Opened(actor.Id, obstacle.Id, obstacle.Type.Code));
        run.RemoveItem(obstacle);
        // The obstacle has effects of its own, such as the loot of a chest or an explosion.
        new Deed(run, obstacle.Type, actor, actor.Facing, item: obstacle) { From = obstacle.At }.Perform();
        run.LookAround();
    }
}

/// <summary>Uses a skill. The command contains the skill's index in <see cref="Being.ChosenSkills"/>.</summary>
sealed class SkillConduct : Conduct
{
    public override Bans ForbiddenBy => Bans.Skill;

    public override Refusal Check(Run run, Being actor, Command command)
    {
        if (actor.ChosenSkills.ElementAtOrDefault(command.Subject) is not { } skill) return Refusal.NoSuchThing;
        if (actor.IsMember && actor.Sp < skill.Cost) return Refusal.TooFewPoints;
        return FriendTargets.Check(run, actor, skill, command.Target);
    }

    public override bool Perform(Run run, Being actor, Command command)
    {
        var skill = actor.ChosenSkills.ElementAt(command.Subject);
        bool waitsForChoice = FriendTargets.AskForTarget(run, actor, skill, command);
        if (waitsForChoice) return UsesNoTurn;
        Turn(run, actor, command.Facing);
        // The special skill is always the first in the list.
        bool isSpecialSkill = command.Subject == 0;
        if (actor.IsMember) PaySkillPoints(run, actor, skill, isSpecialSkill);
        run.AddEvent(new Acted(actor.Id, skill.Code, actor.Facing));
        bool isAttack = skill.Effects.Any(effect => effect.Purpose == Purpose.Harm);
        var friend = FriendTargets.Find(run, actor, skill, command.Target);
        var deed = new Deed(run, skill, actor, actor.Facing, friend);
        // A charged being attacks more strongly, but only once.
        if (isAttack) deed.Strength = StrikeConduct.UseCharge(actor);
        deed.Perform();
        return UsesTurn;
    }

    static void PaySkillPoints(Run run, Being member, Skill skill, bool isSpecialSkill)
    {
        member.ChangeSp(-skill.Cost);
        run.Tally.SkillsUsed++;
        if (isSpecialSkill) run.Tally.SpecialSkillsUsed++;
    }
}

/// <summary>Finds the target of a skill or an item that is meant for a single member of the party.</summary>
static class FriendTargets
{
    /// <summary>Returns the possible targets of the power in the party: fallen ones if it is known to revive them, else living ones.</summary>
    public static IEnumerable<Being> PossibleTargets(Run run, Power power)
    {
        bool isKnown = power is not ItemType type || run.Guises.IsIdentified(type);
        bool isForFallen = isKnown && power.Effects.Any(effect => effect.Purpose == Purpose.Revive);
        return run.Party.Members.Where(member => member.IsAlive != isForFallen);
    }

    /// <summary>Returns the reason why a skill or an item cannot be used on a target; None if it can be used.</summary>
    /// <param name="targetId">0 if none is chosen yet.</param>
    public static Refusal Check(Run run, Being actor, Power power, int targetId)
    {
        if (power.Reach.Shape != Shape.Friend || !actor.IsMember) return Refusal.None;
        if (!PossibleTargets(run, power).Any()) return Refusal.NotHere;
        bool isAllowed = targetId == 0 || PossibleTargets(run, power).Any(member => member.Id == targetId);
        return isAllowed ? Refusal.None : Refusal.NoSuchThing;
    }

    /// <summary>Asks the player for the target if the command names none. Returns whether it has asked.</summary>
    public static bool AskForTarget(Run run, Being actor, Power power, Command command)
    {
        bool lacksTarget = power.Reach.Shape == Shape.Friend && command.Target == 0;
        if (!lacksTarget || !run.Party.IsPlayerControlled(actor)) return false;
        run.AskPlayer(new(Ask.Friend, actor.Id, command, [.. PossibleTargets(run, power).Select(member => member.Id)]));
        return true;
    }

    /// <summary>Returns the target or, if there is none, the actor; null if the power is not meant for a single member.</summary>
    public static Being? Find(Run run, Being actor, Power power, int targetId) =>
        power.Reach.Shape == Shape.Friend ? run.Party.Find(targetId) ?? actor : null;
}
