namespace Quorlane.Rules;

/// <summary>Uses the skills that beings use automatically on an <see cref="Occasion"/>, for example when they are wounded.</summary>
static class Chain
{
    /// <summary>Lets a being use the skills that an occasion can trigger. For example, being wounded triggers some skills.</summary>
    /// <param name="other">The other being that is involved, such as the attacker; null if there is none.</param>
    public static void UseSkills(Run run, Being being, Occasion occasion, Being? other = null)
    {
        // Let a fallen being use only the skills for its own fall. A being can fall in the same moment in which it defeats a foe.
        if (!being.IsAlive && occasion != Occasion.Fallen) return;
        foreach (var skill in being.Skills)
        {
            if (skill.When != occasion || run.Ending != null) continue;
            if (!CanReach(being, skill, other) || !IsUseful(run, skill, being)) continue;
            if (run.Dice.Chance(skill.Rate)) UseSkill(run, being, skill, other);
        }
    }

    static void UseSkill(Run run, Being being, Skill skill, Being? other)
    {
        bool turnsToOther = other != null && other != being;
        if (turnsToOther) being.Facing = being.At.DirectionTo(other!.At);
        run.AddEvent(new Acted(being.Id, skill.Code, being.Facing));
        var deed = new Deed(run, skill, being, being.Facing);
        // Use a skill for friends on all friends in reach. Use any other skill only on the other being, such as the attacker, or on all in reach if there is none.
        if (other == null || skill.Aim == Aim.Friends) deed.Perform();
        else deed.PerformOn(other);
    }

    /// <summary>Lets a wounded being strike back with its skills. The target cannot strike back in turn, or both could go on forever.</summary>
    public static void StrikeBack(Run run, Being wounded, Being by)
    {
        if (run.IsStrikingBack) return;
        run.IsStrikingBack = true;
        UseSkills(run, wounded, Occasion.Wounded, by);
        run.IsStrikingBack = false;
    }

    public static void UseSkillsOfParty(Run run, Occasion occasion)
    {
        foreach (var member in run.Party.Living.ToArray()) UseSkills(run, member, occasion);
    }

    /// <summary>Returns whether a skill is useful now. A skill that heals or cures is useless while no friend needs it.</summary>
    static bool IsUseful(Run run, Skill skill, Being being)
    {
        bool heals = skill.Purpose is Purpose.Heal or Purpose.Cure;
        return !heals || run.Floor.Beings.Exists(friend => friend.Side == being.Side && skill.NeedOf(friend) > 0);
    }

    /// <summary>Returns whether a being can react to another one with this skill.</summary>
    static bool CanReach(Being being, Skill skill, Being? other)
    {
        // Without another being, such as an attacker, there is no distance to check. The skill then works even if its user cannot act.
        if (other == null) return true;
        if (!being.CanAct) return false;
        if (skill.Aim == Aim.Friends) return true;
        // The skill is for foes. If its reach contains only friends, as the default reach does, let it reach foes on the cells next to its user.
        bool reachesOnlyFriends = skill.Reach.IsForFriends;
        const int NextCell = 1;
        int maxDistance = reachesOnlyFriends ? NextCell : skill.Reach.Distance;
        return other.IsAlive && other.At.StepsTo(being.At) <= maxDistance;
    }
}
