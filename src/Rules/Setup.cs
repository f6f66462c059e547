namespace Quorlane.Rules;

/// <summary>Everything that a run begins with. The same tables, setup and commands always give the same run.</summary>
public sealed partial record Setup(Dungeon Dungeon, ulong Seed)
{
    public int FirstFloor { get; init; } = 1;
    /// <summary>Up to three members and a helper. The first one is the leader.</summary>
    public IReadOnlyList<Member> Party { get; init; } = [];
    public IReadOnlyList<Provision> Bag { get; init; } = [];
    public int BagSize { get; init; } = 20;
    public int Money { get; init; }
    /// <summary>Whether the player has cleared this dungeon before.</summary>
    public bool WasCleared { get; init; }
    public int StarsBefore { get; init; }
    /// <summary>The experience that members gain, in percent of the usual amount. Raised by the boosts of the day and by boost items.</summary>
    public int ExperienceRate { get; init; } = 100;
    /// <summary>The money that the party finds, in percent of the usual amount. Raised by the boosts of the day and by boost items.</summary>
    public int MoneyRate { get; init; } = 100;
    /// <summary>The chance of the dungeon's reward for defeating a boss, in percent of the usual chance.</summary>
    public int BossDropRate { get; init; } = 100;
    /// <summary>Whether another party of the player waits for rescue. If so, this party cannot call for rescue.</summary>
    public bool IsOtherWaiting { get; init; }
    /// <summary>The floor where another player's party waits for rescue; 0 if there is none.</summary>
    public int RescueFloor { get; init; }
    /// <summary>The leader of the party that waits for rescue; null if unknown.</summary>
    public Species? RescueLeader { get; init; }
}

/// <summary>A character in the setup of a run.</summary>
/// <param name="Id">The ID of the character in the player's data.</param>
public sealed record Member(int Id, Species Species, int Level)
{
    public int Experience { get; init; }
    /// <summary>The highest level that the character can reach at present.</summary>
    public int MaxLevel { get; init; } = Being.BestLevel;
    /// <summary>Skills in addition to those of the species and the equipment.</summary>
    public IReadOnlyList<Skill> Learnt { get; init; } = [];
    public IReadOnlyList<Provision> Gear { get; init; } = [];
    /// <summary>Whether the character is borrowed from another player. A helper never leads the party.</summary>
    public bool IsHelper { get; init; }
    /// <summary>How often the character has broken its level limit. Each time raises its rarity by one.</summary>
    public int Breaks { get; init; }

    /// <summary>IsHelper and Breaks in one number for saved runs. Old saves only have the lowest bit, which is IsHelper.</summary>
    internal int HelperAndBreaks
    {
        get => (IsHelper ? 1 : 0) + 2 * Breaks;
        init
        {
            IsHelper = value % 2 != 0;
            Breaks = value / 2;
        }
    }
}

/// <summary>An item that the party takes along.</summary>
public sealed partial record Provision(int Id, ItemType Type, int Count = 1, int Level = 0, bool IsKept = false);

/// <summary>How a run has ended.</summary>
public enum Outcome : byte
{
    None,
    /// <summary>The party has passed the last floor.</summary>
    Clear,
    /// <summary>The party came home without clearing the dungeon. It keeps everything that it has.</summary>
    Escape,
    /// <summary>The party came home through a portal. Next time, a party can start at this portal.</summary>
    Portal,
    Dead,
    /// <summary>The player takes a break, and can continue the run later.</summary>
    Suspend,
    /// <summary>The party was defeated, and waits for rescue.</summary>
    Request,
    /// <summary>The party has rescued another one.</summary>
    Success,
    /// <summary>The party wanted to rescue another one, and was defeated.</summary>
    Fail,
    GiveUp,
}

/// <summary>What a question to the player is about. Saved runs contain the numeric values, so add new ones at the end.</summary>
public enum Ask : byte
{
    Stairs, Portal, Item, Friend, Pay, Sell, Rescue,
    /// <summary>Asks which stack of stones to add to the chosen one. Repeated until the player answers no, or none is left.</summary>
    Material,
}

/// <summary>A question to the player. The run only goes on after the answer.</summary>
/// <param name="Who">The ID of the member who answers.</param>
/// <param name="Command">The command that is carried out unless the answer is no. The answer becomes its target.</param>
/// <param name="Choices">All possible answers except 0, which means no.</param>
/// <param name="Number">The number that the question shows, such as a price, or how many rescues are left; -1 for no limit.</param>
public sealed partial record Question(Ask Ask, int Who, Command Command, IReadOnlyList<int> Choices, int Number = 0)
{
    /// <summary>The answer "yes" to a question that can only be answered with yes or no.</summary>
    public const int Yes = 1;
    /// <summary>The answer "no". The player can give this answer to every question.</summary>
    public const int No = 0;

    public override string ToString() => $"{Ask} {Who} {string.Join(',', Choices)} {Number}";
}
