namespace Quorlane.Rules;

public partial class Being
{
    public const int BestLevel = 99;

    /// <summary>The bonus, in percent, to all values except life. Characters get it in dungeons whose terrain is their own.</summary>
    const int BonusAtHome = 10;

    int[] values = [];

    public int this[Stat stat] => values[(int)stat];
    public int MaxHp => this[Stat.Hp];

    /// <summary>Returns the difference between the same value of two beings, in percent of their sum. Positive if this being's is higher.</summary>
    public int EdgeOver(Being other, Stat stat) => 100 * (this[stat] - other[stat]) / (this[stat] + other[stat]);

    public Ways Ways { get; private set; }
    public Traits Traits { get; private set; }
    public Bans Bans { get; private set; }

    /// <summary>The greatest <see cref="Reach.Distance"/> of the being's plain attack and chosen skills.</summary>
    public int Range { get; private set; }

    /// <summary>The time between two turns of the being, on the <see cref="TurnClock"/>.</summary>
    public int Pace
    {
        get
        {
            int pace = Species.Speed switch { Speed.Double => TurnClock.Round / 2, Speed.Half => TurnClock.Round * 2, _ => TurnClock.Round };
            if ((Traits & Traits.Fast) != 0) pace /= 2;
            if ((Traits & Traits.Slow) != 0) pace *= 2;
            return pace;
        }
    }

    /// <summary>Returns the total experience at which a level begins. The step from level n to the next one takes 20 + 3n² points.</summary>
    public static int ExperienceAt(int level) => 20 * (level - 1) + (level - 1) * level * (2 * level - 1) / 2;

    public void GainExperience(int experience)
    {
        if (!IsAlive || experience <= 0) return;
        int before = Experience;
        // A being that already has more experience than it needs for the highest level keeps it.
        int limit = Math.Max(before, ExperienceAt(MaxLevel));
        Experience = Math.Min(before + experience, limit);
        run.AddEvent(new ExperienceGained(Id, Experience - before, Experience));
        int newLevel = Level;
        while (newLevel < MaxLevel && Experience >= ExperienceAt(newLevel + 1)) newLevel++;
        if (newLevel > Level) ChangeLevel(newLevel - Level);
    }

    /// <summary>Raises or lowers the level by a number of levels. The being gets the additional life of a higher level at once.</summary>
    public void ChangeLevel(int levels)
    {
        int levelBefore = Level;
        int maxHpBefore = MaxHp;
        Level = Math.Clamp(Level + levels, 1, MaxLevel);
        if (Level == levelBefore) return;
        // An item may have changed the level without changing the experience. Then set the experience to that of the new level.
        bool fitsLevel = Experience >= ExperienceAt(Level) && Experience < ExperienceAt(Level + 1);
        if (!fitsLevel) Experience = ExperienceAt(Level);
        UpdateValues();
        int additionalLife = Math.Max(0, MaxHp - maxHpBefore);
        Hp = Math.Clamp(Hp + additionalLife, 1, MaxHp);
        run.AddEvent(new LevelChanged(Id, levelBefore, Level));
    }

    /// <summary>Turns the being into another species, with full life and without statuses.</summary>
    internal void Become(Species species)
    {
        Species = species;
        statuses.Clear();
        UpdateValues();
        Hp = MaxHp;
    }

    /// <summary>Returns the damage of the being's attacks against a kind of monster, in percent.</summary>
    public int DamagePercentAgainst(Kin kin)
    {
        int percent = 100;
        foreach (var bonus in damageBonuses)
            if ((kin & bonus.Kin) != 0) percent = Math.Max(percent, bonus.Percent);
        return percent;
    }

    /// <summary>The kinds of monsters to which the being's weapons cause more damage.</summary>
    Bane[] damageBonuses = [];

    /// <summary>Calculates all values anew. Must be called after a change of the species, the level, the gear or a status.</summary>
    internal void UpdateValues()
    {
        Skills = [.. Species.Skills, .. Learnt, .. Gear.SelectMany(item => item.Type.Skills)];
        damageBonuses = [.. Gear.SelectMany(item => item.Type.Against)];
        Range = ChosenSkills.Append(Strike).Max(skill => skill.Reach.Distance);
        UpdateTraits();
        values = AddUpValues();
        Hp = Math.Min(Hp, MaxHp);
    }

    void UpdateTraits()
    {
        // "Ways" is the terrain on which the being can move, and "Bans" are the actions that it cannot do now.
        Ways = Species.Ways;
        Traits = Traits.None;
        Bans = IsPlant ? Bans.Walk : Bans.None;
        foreach (var skill in Skills)
            if (skill.When == Occasion.Always) Traits |= skill.Traits;
        foreach (var (status, _) in statuses)
        {
            Traits |= status.Traits;
            Bans |= status.Bans;
        }
        if ((Traits & Traits.Floating) != 0) Ways |= Ways.Water;
    }

    int[] AddUpValues()
    {
        var sum = new Sum(Species, Level);
        foreach (var item in Gear) sum.Add(item.Type, item.Level);
        foreach (var skill in Skills) sum.Add(skill);
        foreach (var (status, _) in statuses) sum.Add(status.Boosts);
        bool isAtHome = Species.Home != null && Species.Home == run.Dungeon.Terrain;
        if (isAtHome) sum.AddToAll(BonusAtHome);
        return sum.Total;
    }
}
