namespace Quorlane.Rules;

/// <summary>Skills that come to use by themselves on an occasion.</summary>
static class Chain
{
    /// <param name="other">Whom the occasion has to do with: a skill against foes is meant for that one alone, if it is near enough.</param>
    public static void Follow(Run run, Being being, Occasion occasion, Being? other = null)
    {
        // Whoever has struck somebody down may have fallen with him.
        if (!being.IsAlive && occasion != Occasion.Fallen) return;
        foreach (var skill in being.Skills)
        {
            if (skill.When != occasion || run.Ending != null || !IsReached(skill, being, other) || !IsWanted(run, skill, being) || !run.Dice.Chance(skill.Rate)) continue;
            var facing = other == null || other == being ? being.Facing : being.At.DirectionTo(other.At);
            being.Facing = facing;
            run.Tell(new Acted(being.Id, skill.Code, facing));
            var deed = new Deed(run, skill, being, facing);
            if (other == null || skill.Aim == Aim.Friends) deed.Perform();
            else deed.PerformOn(other);
        }
    }

    /// <summary>Answers a wound. An answer is not answered, or two of them would never end.</summary>
    public static void Answer(Run run, Being wounded, Being by)
    {
        if (run.IsAnswering) return;
        run.IsAnswering = true;
        Follow(run, wounded, Occasion.Wounded, by);
        run.IsAnswering = false;
    }

    public static void Follow(Run run, Occasion occasion)
    {
        foreach (var member in run.Party.Living.ToArray()) Follow(run, member, occasion);
    }

    /// <summary>Nobody is healed while all are well.</summary>
    static bool IsWanted(Run run, Skill skill, Being being) =>
        skill.Purpose is not (Purpose.Heal or Purpose.Cure) || run.Floor.Beings.Exists(friend => friend.Side == being.Side && skill.LackOf(friend) > 0);

    /// <summary>In a fight, whoever cannot act does nothing by itself either. A skill without a reach of its own gets to those beside its bearer.</summary>
    static bool IsReached(Skill skill, Being being, Being? other) => other == null || (being.Bans & Bans.Act) == 0
        && (skill.Aim == Aim.Friends || other.IsAlive && other.At.StepsTo(being.At) <= (skill.Reach.IsForFriends ? 1 : skill.Reach.Distance));
}
