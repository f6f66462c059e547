using Quorlane.Rules;

namespace Quorlane.GameCore.Data;

/// <summary>Calculates the attributes of characters and items outside of dungeons, by the same rules as in dungeons.</summary>
static class Strength
{
    /// <summary>Returns a character's own attributes, and what its gear and skills add, in the order of <see cref="Stat"/>.</summary>
    public static (int[] Own, int[] Added) Of(Species species, int level, IEnumerable<Skill> learntSkills, IEnumerable<(ItemType Type, int Level)> gear)
    {
        var sum = new Sum(species, level);
        // Total returns a copy. So "own" keeps the values without gear and skills, which are added to "sum" now.
        int[] own = sum.Total;
        foreach (var (type, itemLevel) in gear)
        {
            sum.Add(type, itemLevel);
            foreach (var skill in type.Skills) sum.Add(skill);
        }
        foreach (var skill in species.Skills.Concat(learntSkills)) sum.Add(skill);
        int[] added = [.. sum.Total.Zip(own, (total, ownValue) => total - ownValue)];
        return (own, added);
    }

    /// <summary>Returns how much an item of this type and level adds to one of its wearer's attributes.</summary>
    public static int Of(ItemType type, Stat stat, int level)
    {
        int percent = ItemType.StrengthAt(level);
        return type.Boosts.Where(boost => boost.Stat == stat).Sum(boost => boost.Amount.Value * percent / 100);
    }

    public static int MaxLevel(int rarity) => Tuning.IntOf(dg.probability.Index.LEVEL_LIMIT_BY_RARITY_NORMAL, rarity);

    /// <summary>Returns the level of a character with this much experience. It is never higher than maxLevel.</summary>
    public static int LevelAt(int experience, int maxLevel)
    {
        int level = 1;
        while (level < maxLevel && experience >= Being.ExperienceAt(level + 1)) level++;
        return level;
    }
}
