namespace Quorlane.Rules;

/// <summary>Adds up the values of a character or a monster. Used in dungeons and at home.</summary>
public sealed class Sum(Species species, int level)
{
    /// <summary>The lowest share of a value that is left after all reductions, in percent.</summary>
    const int Least = 10;

    static readonly Stat[] stats = Enum.GetValues<Stat>();

    readonly int[] points = Array.ConvertAll(stats, stat => species.Value(stat, level));
    readonly int[] shares = new int[stats.Length];

    public int[] Total => Array.ConvertAll(stats, stat => Math.Max(1, points[(int)stat] * Math.Max(Least, 100 + shares[(int)stat]) / 100));

    /// <summary>Adds boosts to the sum.</summary>
    /// <param name="strength">How much of each boost counts, in percent.</param>
    public void Add(Boost[] boosts, int strength = 100)
    {
        foreach (var (stat, amount) in boosts) (amount.IsShare ? shares : points)[(int)stat] += amount.Value * strength / 100;
    }

    public void Add(ItemType gear, int level) => Add(gear.Boosts, ItemType.StrengthAt(level));

    /// <summary>Adds the boosts of a skill that always works. Other skills do not count.</summary>
    public void Add(Skill skill)
    {
        if (skill.When == Occasion.Always) Add(skill.Boosts);
    }

    /// <summary>Raises all values except life by a percentage.</summary>
    public void AddToAll(int share)
    {
        for (int stat = (int)Stat.Hp + 1; stat < shares.Length; stat++) shares[stat] += share;
    }
}
