namespace Quorlane.Rules;

/// <summary>A character of the party, a monster or a shopkeeper on a floor.</summary>
public sealed partial class Being
{
    /// <summary>The highest number of skill points.</summary>
    public const int MaxSp = 100;
    /// <summary>The fullness of a full stomach.</summary>
    public const int MaxBelly = 100;
    /// <summary>The skill points at the beginning of a run. They are enough for one or two skills in the first fight.</summary>
    const int FirstSp = 50;

    readonly Run run;

    internal Being(Run run, int id, Species species, Side side, int level)
    {
        this.run = run;
        Id = id;
        Species = species;
        Side = side;
        Level = level;
        UpdateValues();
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
    /// <summary>Whether the being's attacks also hit its friends, because it is dazed or raging.</summary>
    internal bool HitsFriends => (Traits & (Traits.Dazed | Traits.Raging)) != 0;
    public bool IsFoeOf(Being other) => Side != other.Side && Side != Side.Bystanders && other.Side != Side.Bystanders;

    /// <summary>The skills that a character has learnt. Monsters have none.</summary>
    internal IReadOnlyList<Skill> Learnt { get; init; } = [];
    public int MaxLevel { get; internal init; } = BestLevel;

    /// <summary>The equipment of a character. Monsters have none.</summary>
    public IReadOnlyList<Item> Gear { get; private set; } = [];

    internal void Equip(IReadOnlyList<Item> gear, int experience)
    {
        Gear = gear;
        Experience = Math.Max(experience, ExperienceAt(Level));
        UpdateValues();
        Hp = MaxHp;
    }

    /// <summary>The time of the being's next turn on the <see cref="TurnClock"/>.</summary>
    public int NextTurn { get; internal set; }
    /// <summary>The cell to which the being is going, such as the one where it last saw a foe; null if there is none.</summary>
    internal Cell? Goal { get; set; }
    /// <summary>The item that a thief has stolen; null if there is none.</summary>
    internal Item? Loot { get; set; }
    /// <summary>The rage of a boss; null until the boss is wounded for the first time.</summary>
    public BossRage? BossRage { get; internal set; }

    /// <summary>All skills of the being: those of its species and its equipment, and those that it has learnt.</summary>
    public Skill[] Skills { get; private set; } = [];
    /// <summary>The skills that the being uses by its own choice. Other skills work by themselves.</summary>
    public IEnumerable<Skill> ChosenSkills => Skills.Where(skill => skill.When == Occasion.Chosen);
    /// <summary>The skill that is used for a plain attack.</summary>
    public Skill Strike => Species.Strike ?? Species.Class?.Strike ?? run.Tables.PlainStrike;
}
