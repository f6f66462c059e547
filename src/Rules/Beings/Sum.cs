namespace Quorlane.Rules;

/// <summary>Adds up what somebody's values come to, in dungeons as at home.</summary>
public sealed class Sum(Species species, int level)
{
    /// <summary>In percent: however weak somebody is made, this is left.</summary>
    const int Least = 10;

    static readonly Stat[] stats = Enum.GetValues<Stat>();

    readonly int[] points = Array.ConvertAll(stats, stat => species.Value(stat, level));
    readonly int[] shares = new int[stats.Length];

    public int[] Total => Array.ConvertAll(stats, stat => Math.Max(1, points[(int)stat] * Math.Max(Least, 100 + shares[(int)stat]) / 100));

    /// <param name="strength">In percent of what the boosts say.</param>
    public void Add(Boost[] boosts, int strength = 100)
    {
        foreach (var (stat, amount) in boosts) (amount.IsShare ? shares : points)[(int)stat] += amount.Value * strength / 100;
    }

    public void Add(ItemType gear, int level) => Add(gear.Boosts, ItemType.StrengthAt(level));

    /// <summary>Only skills that always work count.</summary>
    public void Add(Skill skill)
    {
        if (skill.When == Occasion.Always) Add(skill.Boosts);
    }

    /// <summary>Everything but life, by the same share.</summary>
    public void AddToAll(int share)
    {
        for (int stat = (int)Stat.Hp + 1; stat < shares.Length; stat++) shares[stat] += share;
    }
}
