using Quorlane.GameCore.Rules;

namespace Quorlane.GameCore.Data;

/// <summary>What somebody and something is worth outside of dungeons. It follows the same rules as inside.</summary>
static class Strength
{
    /// <summary>A being's own values, and what gear and lasting skills add to them.</summary>
    public static (int[] Own, int[] Added) Of(Species species, int level, IEnumerable<Skill> learnt, IEnumerable<(ItemType Type, int Level)> gear)
    {
        int count = Enum.GetValues<Stat>().Length;
        var (own, whole, shares) = (new int[count], new int[count], new int[count]);
        for (int i = 0; i < count; i++) own[i] = whole[i] = species.Value((Stat)i, level);
        foreach (var (type, itemLevel) in gear)
        {
            Add(type.Boosts, itemLevel);
            foreach (var skill in type.Skills) AddSkill(skill);
        }
        foreach (var skill in species.Skills.Concat(learnt)) AddSkill(skill);
        return (own, [.. whole.Select((value, i) => value * (100 + shares[i]) / 100 - own[i])]);

        void AddSkill(Skill skill)
        {
            if (skill.When == Occasion.Always) Add(skill.Boosts, 1);
        }

        void Add(Boost[] boosts, int boostLevel)
        {
            foreach (var (stat, amount) in boosts) (amount.IsShare ? shares : whole)[(int)stat] += At(amount, boostLevel);
        }
    }

    /// <summary>What an item of a level adds to a value.</summary>
    public static int Of(ItemType type, Stat stat, int level) => type.Boosts.Where(boost => boost.Stat == stat).Sum(boost => At(boost.Amount, level));

    static int At(Amount amount, int level) => amount.Value * ItemType.StrengthAt(level) / 100;

    public static int MostLevel(int rarity) => Tuning.Find(dg.probability.Index.LEVEL_LIMIT_BY_RARITY_NORMAL, rarity);

    /// <summary>The level that somebody with this experience has.</summary>
    public static int LevelAt(int experience, int most)
    {
        int level = 1;
        while (level < most && experience >= Being.ExperienceAt(level + 1)) level++;
        return level;
    }
}
