namespace Quorlane.Rules;

public partial class Being
{
    public const int BestLevel = 99;

    /// <summary>In percent: who is at home in the dungeon's terrain is stronger.</summary>
    const int AtHome = 10;

    int[] values = [];

    public int this[Stat stat] => values[(int)stat];
    public int MaxHp => this[Stat.Hp];

    /// <summary>How far it is ahead of somebody in a value, from -100 to 100, whatever their level.</summary>
    public int EdgeOver(Being other, Stat stat) => 100 * (this[stat] - other[stat]) / (this[stat] + other[stat]);

    public Ways Ways { get; private set; }
    public Traits Traits { get; private set; }
    public Bans Bans { get; private set; }

    /// <summary>Foes further away cannot be reached by anything that it does.</summary>
    public int Range { get; private set; }

    /// <summary>The time that one turn takes.</summary>
    public int Pace
    {
        get
        {
            int pace = Species.Speed switch { Speed.Double => TurnClock.Round / 2, Speed.Half => TurnClock.Round * 2, _ => TurnClock.Round };
            if ((Traits & Traits.Fast) != 0) pace /= 2;
            return (Traits & Traits.Slow) != 0 ? pace * 2 : pace;
        }
    }

    /// <summary>The experience at which a level begins.</summary>
    public static int ExperienceAt(int level) => 20 * (level - 1) + (level - 1) * level * (2 * level - 1) / 2;

    public void Gain(int experience)
    {
        if (!IsAlive || experience <= 0) return;
        int before = Experience;
        Experience = Math.Max(before, Math.Min(before + experience, ExperienceAt(MaxLevel)));
        run.Tell(new ExperienceGained(Id, Experience - before, Experience));
        int level = Level;
        while (level < MaxLevel && Experience >= ExperienceAt(level + 1)) level++;
        if (level > Level) Rise(level - Level);
    }

    /// <summary>Changes the level; a higher one gives the new life at once.</summary>
    public void Rise(int levels)
    {
        int before = Level, most = MaxHp;
        Level = Math.Clamp(Level + levels, 1, MaxLevel);
        if (Level == before) return;
        if (Experience < ExperienceAt(Level) || Experience >= ExperienceAt(Level + 1)) Experience = ExperienceAt(Level);
        Refresh();
        Hp = Math.Clamp(Hp + Math.Max(0, MaxHp - most), 1, MaxHp);
        run.Tell(new LevelChanged(Id, before, Level));
    }

    internal void Become(Species species)
    {
        Species = species;
        statuses.Clear();
        Refresh();
        Hp = MaxHp;
    }

    /// <summary>How much its blows count against a nature, by what it wears.</summary>
    public int RateAgainst(Kin kin)
    {
        int rate = 100;
        foreach (var bane in banes)
            if ((kin & bane.Kin) != 0) rate = Math.Max(rate, bane.Percent);
        return rate;
    }

    Bane[] banes = [];

    /// <summary>Works out all values again, after anything that they follow from has changed.</summary>
    internal void Refresh()
    {
        Skills = [.. Species.Skills, .. Learnt, .. Gear.SelectMany(item => item.Type.Skills)];
        banes = [.. Gear.SelectMany(item => item.Type.Against)];
        Range = ChosenSkills.Append(Strike).Max(skill => skill.Reach.Distance);
        Ways = Species.Ways;
        Traits = Traits.None;
        Bans = Species.Temper == Temper.Rooted ? Bans.Walk : Bans.None;
        var sum = new Sum(Species, Level);
        foreach (var item in Gear) sum.Add(item.Type, item.Level);
        foreach (var skill in Skills)
        {
            sum.Add(skill);
            if (skill.When == Occasion.Always) Traits |= skill.Traits;
        }
        foreach (var (status, _) in statuses)
        {
            sum.Add(status.Boosts);
            Traits |= status.Traits;
            Bans |= status.Bans;
        }
        if (Species.Home != null && Species.Home == run.Dungeon.Terrain) sum.AddToAll(AtHome);
        values = sum.Total;
        if ((Traits & Traits.Floating) != 0) Ways |= Ways.Water;
        Hp = Math.Min(Hp, MaxHp);
    }
}
