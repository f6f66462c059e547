namespace Quorlane.Rules;

/// <summary>Uses skills that work automatically on an <see cref="Occasion"/>, such as after a wound.</summary>
static class Chain
{
    /// <summary>Uses all skills of a being that belong to an occasion.</summary>
    /// <param name="other">
    /// The being that caused the occasion or was its target; null if there is none. Skills against foes then only affect this being, and only if it is near
    /// enough.
    /// </param>
    public static void UseSkills(Run run, Being being, Occasion occasion, Being? other = null)
    {
        // A being that has defeated a foe may have fallen at the same time.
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
        // A skill for friends finds its targets by its reach. All other skills affect only the being that caused the occasion.
        if (other == null || skill.Aim == Aim.Friends) deed.Perform();
        else deed.PerformOn(other);
    }

    /// <summary>
    /// Uses the skills with which a wounded being strikes back. No being strikes back against these skills, because two beings could then go on forever.
    /// </summary>
    public static void StrikeBack(Run run, Being wounded, Being by)
    {
        if (run.IsStrikingBack) return;
        run.IsStrikingBack = true;
        UseSkills(run, wounded, Occasion.Wounded, by);
        run.IsStrikingBack = false;
    }

    public static void UseSkills(Run run, Occasion occasion)
    {
        foreach (var member in run.Party.Living.ToArray()) UseSkills(run, member, occasion);
    }

    /// <summary>Returns whether a skill is useful now. A skill that heals or cures is useless while no friend needs it.</summary>
    static bool IsUseful(Run run, Skill skill, Being being)
    {
        bool heals = skill.Purpose is Purpose.Heal or Purpose.Cure;
        return !heals || run.Floor.Beings.Exists(friend => friend.Side == being.Side && skill.NeedOf(friend) > 0);
    }

    /// <summary>
    /// Returns whether a skill can reach the being that caused the occasion. A being that cannot act does not react to others. A skill without a reach of its
    /// own only reaches beings beside its user.
    /// </summary>
    static bool CanReach(Being being, Skill skill, Being? other)
    {
        if (other == null) return true;
        if (!being.CanAct) return false;
        if (skill.Aim == Aim.Friends) return true;
        int maxDistance = skill.Reach.IsForFriends ? 1 : skill.Reach.Distance;
        return other.IsAlive && other.At.StepsTo(being.At) <= maxDistance;
    }
}
