namespace Quorlane.Rules;

/// <summary>What a being is measured by. Body and mind each strike and resist by a value of their own.</summary>
public enum Stat : byte { Hp, Attack, Defense, Magic, Spirit, Agility, Luck }

/// <summary>What wounds: some beings suffer more or less from one.</summary>
public enum Element : byte { Body, Magic, Fire, Ice, Thunder, Blast }

/// <summary>Whom somebody is with.</summary>
public enum Side : byte { Party, Monsters, Bystanders }

/// <summary>What, besides the floor, carries a being.</summary>
[Flags]
public enum Ways : byte { Floor = 0, Water = 1, Air = 2, Wall = 4 }

public enum Speed : byte { Normal, Half, Double }

/// <summary>How a monster behaves.</summary>
public enum Temper : byte
{
    /// <summary>Looks for the party and goes after it.</summary>
    Hunter,
    /// <summary>Stays where it is until somebody comes near.</summary>
    Lurker,
    /// <summary>Keeps away and strikes from afar.</summary>
    Sniper,
    /// <summary>Takes something and runs.</summary>
    Thief,
    /// <summary>Runs when it is weak.</summary>
    Coward,
    /// <summary>Never leaves its place.</summary>
    Rooted,
    /// <summary>Wanders about and fights only when attacked.</summary>
    Peaceful,
}

/// <summary>What a companion cares for first. The order is that of their places in a fight, from the front to the back.</summary>
public enum Role : byte { Front, Back, Shooter, Healer }

/// <summary>A number, or with "%" a share of something.</summary>
public readonly record struct Amount(int Value, bool IsShare = false)
{
    public static Amount Read(string text) => new(int.Parse(text.TrimEnd('%')), text.EndsWith('%'));
    public int Of(int whole) => IsShare ? whole * Value / 100 : Value;
}

/// <summary>Raises or lowers a value: "attack +20%".</summary>
public sealed record Boost(Stat Stat, Amount Amount);

/// <summary>Something of a list with its weight in a draw.</summary>
public sealed record SpeciesOdds(Species Species, int Weight = 10);
public sealed record ItemOdds(ItemType Item, int Weight = 10);

/// <summary>The calling of a character.</summary>
public sealed class CharacterClass : Row
{
    public Role Role { get; init; }
    /// <summary>Anybody can learn it. The others are special.</summary>
    public bool Basic { get; init; }
    /// <summary>The plain attack.</summary>
    public Skill? Strike { get; init; }
}

/// <summary>What a monster is by nature, of which some weapons are the bane.</summary>
[Flags]
public enum Kin : byte { None = 0, Zombie = 1, Machine = 2, Plant = 4, Insect = 8, Dragon = 16, Psi = 32, Animal = 64 }

/// <summary>How much a blow counts against somebody's nature, in percent.</summary>
public sealed record Bane(Kin Kin, int Percent);

/// <summary>A character or a sort of monster.</summary>
public sealed class Species : Row
{
    /// <summary>Only characters have one.</summary>
    public CharacterClass? Class { get; init; }
    public int Rarity { get; init; } = 1;
    /// <summary>The terrain where the character is at home, and stronger.</summary>
    public Terrain? Home { get; init; }

    public int Hp { get; init; } = 20;
    public int Attack { get; init; } = 10;
    public int Defense { get; init; } = 10;
    public int Magic { get; init; } = 10;
    public int Spirit { get; init; } = 10;
    public int Agility { get; init; } = 10;
    public int Luck { get; init; } = 10;

    public Kin Kin { get; init; }
    public Speed Speed { get; init; }
    public Ways Ways { get; init; }
    public Element[] Weak { get; init; } = [];
    public Element[] Resists { get; init; } = [];
    public Status[] Immune { get; init; } = [];
    /// <summary>The plain attack, where it is not that of the class.</summary>
    public Skill? Strike { get; init; }
    /// <summary>A boss begins with the first, and gets the next with each of its pins.</summary>
    public Skill[] Skills { get; init; } = [];
    /// <summary>Works while somebody with the same one is in the party.</summary>
    public Skill? Resonance { get; init; }
    /// <summary>What it gains by the first rank; its next level follows with the next rank.</summary>
    public Skill? RankSkill { get; init; }

    public Temper Temper { get; init; }
    /// <summary>The experience for defeating one of the first level.</summary>
    public int Experience { get; init; }
    public int DropRate { get; init; }
    public ItemOdds[] Drops { get; init; } = [];

    public bool Boss { get; init; }
    /// <summary>The parts of its life, in percent, at which a boss begins to seethe.</summary>
    public int[] Pins { get; init; } = [];
    /// <summary>What it does if nobody stops it then.</summary>
    public Skill? Fury { get; init; }

    /// <summary>Whoever has awakened is a row of its own, and keeps the name.</summary>
    public bool IsSamePerson(Species other) => other.Name == Name;

    /// <summary>What a wound by an element comes to, which some feel more and some less.</summary>
    public int Feel(int wound, Element element)
    {
        if (Weak.Contains(element)) wound = wound * 3 / 2;
        return Resists.Contains(element) ? wound / 2 : wound;
    }

    /// <summary>Friends also grow by gear and lessons. Monsters have none, and gain more by each level, so that a level says the same of both.</summary>
    int LevelsToDouble => Experience > 0 ? 7 : 10;

    /// <summary>A value at a level, without equipment.</summary>
    public int Value(Stat stat, int level)
    {
        int first = stat switch
        {
            Stat.Hp => Hp, Stat.Attack => Attack, Stat.Defense => Defense, Stat.Magic => Magic, Stat.Spirit => Spirit, Stat.Agility => Agility,
            _ => Luck,
        };
        return first + first * (level - 1) / LevelsToDouble;
    }
}

public enum StatusSort : byte { Bad, Strong, Weak, Charge, Other }

/// <summary>What somebody with a status cannot do.</summary>
[Flags]
public enum Bans : short
{
    None = 0, Act = 1, Walk = 2, Attack = 4, Skill = 8, Item = 16, Lead = 32, Stairs = 64,
    /// <summary>To change places with a companion.</summary>
    Swap = 128,
    /// <summary>To open the bag or the skills.</summary>
    Menu = 256,
    /// <summary>To deal with shopkeepers.</summary>
    Talk = 512,
}

/// <summary>What changes by a status besides values and bans.</summary>
[Flags]
public enum Traits : short
{
    None = 0,
    /// <summary>Goes and strikes anywhere.</summary>
    Dazed = 1,
    /// <summary>Runs from foes.</summary>
    Scared = 2,
    /// <summary>Attacks whoever is next, friend or foe.</summary>
    Raging = 4,
    /// <summary>Foes turn to its bearer first.</summary>
    Tempting = 8,
    /// <summary>Nothing hurts.</summary>
    Safe = 16,
    /// <summary>A deadly blow leaves a last bit of life.</summary>
    Enduring = 32,
    /// <summary>What heals others hurts.</summary>
    Undead = 64,
    /// <summary>Walks over water.</summary>
    Floating = 128,
    /// <summary>Blows only count half.</summary>
    Guarded = 256,
    /// <summary>The next blow counts double.</summary>
    Charged = 512,
    /// <summary>Blows miss.</summary>
    Blind = 1024,
    /// <summary>Acts twice as often.</summary>
    Fast = 2048,
    /// <summary>Acts half as often.</summary>
    Slow = 4096,
    /// <summary>Strikes back.</summary>
    Countering = 8192,
    /// <summary>In a rage turns on its friends first.</summary>
    Charmed = 16384,
}

/// <summary>Something that holds a being for some turns.</summary>
public sealed class Status : Row
{
    public StatusSort Sort { get; init; }
    /// <summary>Of one group a being bears only one; a weaker one does not replace a stronger.</summary>
    public string Group { get; init; } = "";
    public int Strength { get; init; }
    /// <summary>How long it lasts; without it, it stays until something ends it.</summary>
    public Spread Turns { get; init; }
    /// <summary>How long it lasts for a boss, -1 for not at all.</summary>
    public int BossTurns { get; init; }
    public Bans Bans { get; init; }
    public Traits Traits { get; init; }
    public Boost[] Boosts { get; init; } = [];
    /// <summary>Happens to the bearer every turn.</summary>
    public Effect[] Each { get; init; } = [];
    /// <summary>What its bearer does when its time is over. Until then everybody sees the turns run out.</summary>
    public Skill? Last { get; init; }
    /// <summary>How many of a hundred wounds end it.</summary>
    public int Shaken { get; init; }
    /// <summary>What the log says, after the bearer's name.</summary>
    public string Begins { get; init; } = "";
    public string Ends { get; init; } = "";
    /// <summary>What it says when the bearer wants something that it cannot do.</summary>
    public string Hinders { get; init; } = "";
}
