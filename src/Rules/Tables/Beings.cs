namespace Quorlane.Rules;

/// <summary>The values of a being. Attack and Defense count for damage of the element Body. For all other elements, Magic and Spirit count.</summary>
public enum Stat : byte { Hp, Attack, Defense, Magic, Spirit, Agility, Luck }

/// <summary>The kind of damage. Species can be weak or resistant to it.</summary>
public enum Element : byte { Body, Magic, Fire, Ice, Thunder, Blast }

/// <summary>The side on which a being fights. Bystanders do not fight.</summary>
public enum Side : byte { Party, Monsters, Bystanders }

// Where a being can move, besides the floor.
[Flags]
public enum Ways : byte { Floor = 0, Water = 1, Air = 2, Wall = 4 }

public enum Speed : byte { Normal, Half, Double }

/// <summary>How a monster behaves.</summary>
public enum Temper : byte
{
    /// <summary>Searches for the party and pursues it.</summary>
    Hunter,
    /// <summary>Stays at its place until a foe comes near.</summary>
    Lurker,
    /// <summary>Keeps at a distance and attacks from there.</summary>
    Sniper,
    /// <summary>Steals an item and runs away.</summary>
    Thief,
    /// <summary>Runs away when it is badly wounded.</summary>
    Coward,
    /// <summary>Never leaves its place, like a plant.</summary>
    Rooted,
    /// <summary>Walks around, and only fights after it was attacked.</summary>
    Peaceful,
}

/// <summary>The role of a companion in a fight, in the order in which they stand, from the front to the back.</summary>
public enum Role : byte { Front, Back, Shooter, Healer }

/// <summary>A number of points or, if written with "%", a percentage.</summary>
public readonly record struct Amount(int Value, bool IsShare = false)
{
    public static Amount Read(string text) => new(int.Parse(text.TrimEnd('%')), text.EndsWith('%'));
    public int Of(int whole) => IsShare ? whole * Value / 100 : Value;
}

/// <summary>Raises or lowers a value. Tables write: "attack +20%".</summary>
public sealed record Boost(Stat Stat, Amount Amount);

/// <summary>A species in a list from which one is picked at random. A higher weight makes the species more likely.</summary>
public sealed record SpeciesOdds(Species Species, int Weight = 10);
/// <summary>An item in a list from which one is picked at random. A higher weight makes the item more likely.</summary>
public sealed record ItemOdds(ItemType Item, int Weight = 10);

/// <summary>The class of a character, such as a fighter or a healer.</summary>
public sealed class CharacterClass : Row
{
    public Role Role { get; init; }
    /// <summary>Whether every character can learn this class. Others are special classes.</summary>
    public bool Basic { get; init; }
    /// <summary>The skill for plain attacks.</summary>
    public Skill? Strike { get; init; }
}

// The nature of a monster. Some weapons cause more damage to monsters of a certain nature.
[Flags]
public enum Kin : byte { None = 0, Zombie = 1, Machine = 2, Plant = 4, Insect = 8, Dragon = 16, Psi = 32, Animal = 64 }

/// <summary>The damage of a weapon against a kind of monsters, in percent.</summary>
public sealed record Bane(Kin Kin, int Percent);

/// <summary>A character or a kind of monster.</summary>
public sealed class Species : Row
{
    /// <summary>The class of the character; null for monsters.</summary>
    public CharacterClass? Class { get; init; }
    public int Rarity { get; init; } = 1;
    /// <summary>The terrain where the character is at home. All values except life are higher there.</summary>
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
    /// <summary>The skill for plain attacks; null to use that of the class.</summary>
    public Skill? Strike { get; init; }
    /// <summary>The skills of the species. A boss gets one more each time it begins to rage.</summary>
    public Skill[] Skills { get; init; } = [];
    /// <summary>A skill that only works while another member with the same resonance skill is in the party; null if there is none.</summary>
    public Skill? Resonance { get; init; }
    /// <summary>The skill that the character has at the lowest rank. With each further rank it gets the next level of this skill.</summary>
    public Skill? RankSkill { get; init; }

    public Temper Temper { get; init; }
    /// <summary>The experience that the party gets for defeating a monster of level 1. 0 for characters.</summary>
    public int Experience { get; init; }
    public int DropRate { get; init; }
    public ItemOdds[] Drops { get; init; } = [];

    public bool Boss { get; init; }
    /// <summary>The marks at which a boss begins to rage: percentages of its full life, from high to low.</summary>
    public int[] Pins { get; init; } = [];
    /// <summary>The skill that a boss uses when the time of its rage is over, unless the party has ended the rage earlier.</summary>
    public Skill? Fury { get; init; }

    /// <summary>Returns whether two rows are the same character. An awakened character has a row of its own, with the same name.</summary>
    public bool IsSamePerson(Species other) => other.Name == Name;

    /// <summary>Returns the damage after the weaknesses and resistances of the species.</summary>
    public int DamageBy(int damage, Element element)
    {
        if (Weak.Contains(element)) damage = damage * 3 / 2;
        return Resists.Contains(element) ? damage / 2 : damage;
    }

    /// <summary>The number of levels that double a being's values. Lower for monsters, because characters also have equipment.</summary>
    int LevelsToDouble => Experience > 0 ? 7 : 10;

    /// <summary>Returns a value at a certain level, without equipment.</summary>
    public int Value(Stat stat, int level)
    {
        int valueAtLevel1 = stat switch
        {
            Stat.Hp => Hp, Stat.Attack => Attack, Stat.Defense => Defense, Stat.Magic => Magic, Stat.Spirit => Spirit, Stat.Agility => Agility,
            _ => Luck,
        };
        return valueAtLevel1 + valueAtLevel1 * (level - 1) / LevelsToDouble;
    }
}

public enum StatusSort : byte { Bad, Strong, Weak, Charge, Other }

// Actions that a status forbids.
[Flags]
public enum Bans : short
{
    None = 0, Act = 1, Walk = 2, Attack = 4, Skill = 8, Item = 16, Lead = 32, Stairs = 64,
    /// <summary>Forbids the being to change places with a companion.</summary>
    Swap = 128,
    /// <summary>Forbids the player to open the bag and the list of skills while it is this being's turn.</summary>
    Menu = 256,
    /// <summary>Forbids the being to talk, and so to pay or sell in a shop.</summary>
    Talk = 512,
}

// Special effects of statuses and skills.
[Flags]
public enum Traits : short
{
    None = 0,
    /// <summary>The being strikes in random directions, and often also steps in random directions.</summary>
    Dazed = 1,
    /// <summary>The being runs away from foes.</summary>
    Scared = 2,
    /// <summary>The being attacks the nearest other one, friend or foe.</summary>
    Raging = 4,
    /// <summary>Foes attack this being first.</summary>
    Tempting = 8,
    /// <summary>The being cannot be wounded.</summary>
    Safe = 16,
    /// <summary>A deadly wound leaves the being 1 point of life, unless it has no more than that.</summary>
    Enduring = 32,
    /// <summary>The being loses life when it is healed.</summary>
    Undead = 64,
    /// <summary>The being can move over water.</summary>
    Floating = 128,
    /// <summary>Attacks by other beings cause only half of the damage.</summary>
    Guarded = 256,
    /// <summary>The next blow causes double damage.</summary>
    Charged = 512,
    /// <summary>The being rarely hits.</summary>
    Blind = 1024,
    /// <summary>The being acts twice as often.</summary>
    Fast = 2048,
    /// <summary>The being acts half as often.</summary>
    Slow = 4096,
    /// <summary>The being strikes back after a plain attack by a foe beside it.</summary>
    Countering = 8192,
    /// <summary>The being attacks its friends first. Only has an effect together with Raging.</summary>
    Charmed = 16384,
}

/// <summary>A temporary state of a being, such as sleep or poison.</summary>
public sealed class Status : Row
{
    public StatusSort Sort { get; init; }
    /// <summary>The group of the status; empty for none. A being has only the strongest status of a group.</summary>
    public string Group { get; init; } = "";
    public int Strength { get; init; }
    /// <summary>The number of rounds that the status lasts; 0 if it has no time limit.</summary>
    public Spread Turns { get; init; }
    /// <summary>The number of rounds that the status lasts for a boss; 0 for the usual number, and -1 if bosses are immune.</summary>
    public int BossTurns { get; init; }
    public Bans Bans { get; init; }
    public Traits Traits { get; init; }
    public Boost[] Boosts { get; init; } = [];
    /// <summary>Effects on the being in every round.</summary>
    public Effect[] Each { get; init; } = [];
    /// <summary>The skill that the being uses when the time of the status is over; null for none.</summary>
    public Skill? Last { get; init; }
    /// <summary>The chance in percent that a wound ends the status.</summary>
    public int Shaken { get; init; }
    /// <summary>The message when the status begins. The name of the being stands before it.</summary>
    public string Begins { get; init; } = "";
    public string Ends { get; init; } = "";
    /// <summary>The message when the being tries something that the status forbids.</summary>
    public string Hinders { get; init; } = "";
}
