namespace Quorlane.Rules;

/// <summary>All that a run begins with. The same tables, setup and commands give the same run.</summary>
public sealed partial record Setup(Dungeon Dungeon, ulong Seed)
{
    public int Floor { get; init; } = 1;
    /// <summary>Up to three members and a helper; the first leads.</summary>
    public IReadOnlyList<Member> Party { get; init; } = [];
    public IReadOnlyList<Provision> Bag { get; init; } = [];
    public int BagSize { get; init; } = 20;
    public int Money { get; init; }
    /// <summary>What the player has reached here before.</summary>
    public bool WasCleared { get; init; }
    public int StarsBefore { get; init; }
    /// <summary>In percent: what boosts make of experience, money and the chance of a boss's treasure.</summary>
    public int ExperienceRate { get; init; } = 100;
    public int MoneyRate { get; init; } = 100;
    public int BossDropRate { get; init; } = 100;
    /// <summary>Another party of the player waits for rescue already; no second one can.</summary>
    public bool IsOtherWaiting { get; init; }
    /// <summary>The floor where another party waits for rescue, 0 for none.</summary>
    public int RescueFloor { get; init; }
    /// <summary>Who leads that party, if anybody knows.</summary>
    public Species? RescueLeader { get; init; }
}

/// <summary>Somebody of the party. The number is the one that the outside knows it by.</summary>
public sealed record Member(int Id, Species Species, int Level)
{
    public int Experience { get; init; }
    /// <summary>The level at which it learns no more.</summary>
    public int MaxLevel { get; init; } = Being.BestLevel;
    /// <summary>Skills besides those of its species and its gear.</summary>
    public IReadOnlyList<Skill> Learnt { get; init; } = [];
    public IReadOnlyList<Provision> Gear { get; init; } = [];
    /// <summary>Somebody else's character, who helps but never leads.</summary>
    public bool IsHelper { get; init; }
    /// <summary>How often it has gone beyond a limit. Each time makes it rarer than its species.</summary>
    public int Breaks { get; init; }

    /// <summary>Both in one number, of which runs of before know only the lowest bit.</summary>
    internal int Standing
    {
        get => (IsHelper ? 1 : 0) + 2 * Breaks;
        init { IsHelper = value % 2 != 0; Breaks = value / 2; }
    }
}

/// <summary>Something that is taken along.</summary>
public sealed partial record Provision(int Id, ItemType Type, int Count = 1, int Level = 0, bool IsKept = false);

/// <summary>How a run ends.</summary>
public enum Outcome : byte
{
    None,
    /// <summary>The last floor was passed.</summary>
    Clear,
    /// <summary>Home before the end, with everything.</summary>
    Escape,
    /// <summary>Home through a portal that leads back here next time.</summary>
    Portal,
    Dead,
    /// <summary>Put off until later.</summary>
    Suspend,
    /// <summary>Defeated, and waiting for rescue.</summary>
    Request,
    /// <summary>The other party was rescued.</summary>
    Success,
    /// <summary>The rescuers were defeated themselves.</summary>
    Fail,
    GiveUp,
}

public enum Ask : byte
{
    Stairs, Portal, Item, Friend, Pay, Sell, Rescue,
    /// <summary>Another thing to put to the one that was chosen, until the answer is no.</summary>
    Material,
}

/// <summary>What the run needs to know before it goes on.</summary>
/// <param name="Who">Who has to answer.</param>
/// <param name="About">What is done with the answer as its target.</param>
/// <param name="Choices">All answers besides 0, which declines.</param>
/// <param name="Number">A price, or how many rescues are left (-1 without limit).</param>
public sealed partial record Question(Ask Ask, int Who, Command About, IReadOnlyList<int> Choices, int Number = 0)
{
    /// <summary>The answer to a question of yes and no.</summary>
    public const int Yes = 1, No = 0;

    public override string ToString() => $"{Ask} {Who} {string.Join(',', Choices)} {Number}";
}
