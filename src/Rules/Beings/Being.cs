namespace Quorlane.Rules;

/// <summary>Somebody on a floor: a character of the party, a monster or a shopkeeper.</summary>
public sealed partial class Being
{
    /// <summary>Skill points, and points of fullness, never pass this.</summary>
    public const int MaxSp = 100, MaxBelly = 100;
    /// <summary>Enough for a skill or two in the first fight.</summary>
    const int FirstSp = 50;

    readonly Run run;

    internal Being(Run run, int id, Species species, Side side, int level)
    {
        this.run = run;
        Id = id;
        Species = species;
        Side = side;
        Level = level;
        Refresh();
        Hp = MaxHp;
        Belly = MaxBelly;
        Sp = FirstSp;
    }

    public int Id { get; }
    public Species Species { get; private set; }
    public Side Side { get; internal set; }
    public Cell At { get; internal set; }
    public Direction Facing { get; internal set; } = Direction.South;

    public int Level { get; private set; }
    public int Experience { get; private set; }
    public int Hp { get; private set; }
    public int Sp { get; private set; }
    public int Belly { get; private set; }

    public bool IsAlive => Hp > 0;
    public bool IsMember => Side == Side.Party;
    public bool IsMonster => Side == Side.Monsters;
    /// <summary>Whether this is a plant, which never moves.</summary>
    public bool IsPlant => Species.Temper == Temper.Rooted;
    public bool CanWalk => (Bans & Bans.Walk) == 0;
    public bool CanAct => (Bans & Bans.Act) == 0;
    /// <summary>The dazed and the raging hit friends too.</summary>
    internal bool HitsFriends => (Traits & (Traits.Dazed | Traits.Raging)) != 0;
    public bool IsFoeOf(Being other) => Side != other.Side && Side != Side.Bystanders && other.Side != Side.Bystanders;

    /// <summary>What only characters learn.</summary>
    internal IReadOnlyList<Skill> Learnt { get; init; } = [];
    public int MaxLevel { get; internal init; } = BestLevel;

    /// <summary>Equipment, which only characters wear.</summary>
    public IReadOnlyList<Item> Gear { get; private set; } = [];

    internal void Equip(IReadOnlyList<Item> gear, int experience)
    {
        Gear = gear;
        Experience = Math.Max(experience, ExperienceAt(Level));
        Refresh();
        Hp = MaxHp;
    }

    /// <summary>The time of its next turn.</summary>
    public int NextTurn { get; internal set; }
    /// <summary>What it remembers: where it saw a foe last, or where it is going.</summary>
    internal Cell? Goal { get; set; }
    /// <summary>What a thief ran away with.</summary>
    internal Item? Loot { get; set; }
    /// <summary>What the blood of a boss is doing.</summary>
    public Seethe? Seethe { get; internal set; }

    /// <summary>All skills, also those of the equipment and those that it has learnt.</summary>
    public Skill[] Skills { get; private set; } = [];
    /// <summary>The skills that its bearer decides to use.</summary>
    public IEnumerable<Skill> ChosenSkills => Skills.Where(skill => skill.When == Occasion.Chosen);
    /// <summary>The plain attack.</summary>
    public Skill Strike => Species.Strike ?? Species.Class?.Strike ?? run.Tables.PlainStrike;
}
