namespace Quorlane.Rules;

/// <summary>Calculates the values of a character or a monster, such as life and attack, from its species, its level and all boosts.</summary>
public sealed class Sum(Species species, int level)
{
    /// <summary>The lowest percentage of a value that remains after all reductions.</summary>
    const int MinPercent = 10;

    static readonly Stat[] stats = Enum.GetValues<Stat>();

    /// <summary>The value of each <see cref="Stat"/> without percentages. It begins with the value of the species, and boosts are added to it.</summary>
    readonly int[] points = Array.ConvertAll(stats, stat => species.Value(stat, level));
    /// <summary>For each <see cref="Stat"/>, the sum of all boosts that are percentages.</summary>
    readonly int[] percentages = new int[stats.Length];

    public int[] Total => Array.ConvertAll(stats, TotalOf);

    int TotalOf(Stat stat)
    {
        int percent = Math.Max(MinPercent, 100 + percentages[(int)stat]);
        return Math.Max(1, points[(int)stat] * percent / 100);
    }

    /// <summary>Adds boosts to the sum.</summary>
    /// <param name="strength">How much of each boost counts, in percent.</param>
    public void Add(Boost[] boosts, int strength = 100)
    {
        foreach (var (stat, amount) in boosts)
        {
            int[] sums = amount.IsShare ? percentages : points;
            sums[(int)stat] += amount.Value * strength / 100;
        }
    }

    public void Add(ItemType gear, int level) => Add(gear.Boosts, ItemType.StrengthAt(level));

    /// <summary>Adds the boosts of a skill if it works all the time. Other skills do not count.</summary>
    public void Add(Skill skill)
    {
        if (skill.When == Occasion.Always) Add(skill.Boosts);
    }

    /// <summary>Raises all values except life by a percentage.</summary>
    public void AddToAll(int percent)
    {
        for (int stat = (int)Stat.Hp + 1; stat < percentages.Length; stat++) percentages[stat] += percent;
    }
}
