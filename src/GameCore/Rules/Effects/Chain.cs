namespace Quorlane.GameCore.Rules;

/// <summary>Skills that come to use by themselves on an occasion.</summary>
static class Chain
{
    /// <param name="other">Whom the occasion has to do with: the skill is meant for that one alone.</param>
    public static void Follow(Run run, Being being, Occasion occasion, Being? other = null)
    {
        foreach (var skill in being.Skills)
        {
            if (skill.When != occasion || run.Ending != null || !run.Dice.Chance(skill.Rate)) continue;
            run.Tell(new Acted(being.Id, skill.Code, being.Facing));
            var deed = new Deed(run, skill, being, being.Facing);
            if (other == null) deed.Perform();
            else if (other.IsAlive) deed.PerformOn(other);
        }
    }
}
