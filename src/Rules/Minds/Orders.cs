namespace Quorlane.Rules;

/// <summary>Actions that the player can allow or forbid to companions and automatic play. Saved runs use the numbers, so add new orders at the end.</summary>
public enum Order : byte
{
    Fight, TakeItems, GoToStairs,
    HealByItems, SpByItems, CureByItems, ReviveByItems, Eat, UseOtherItems,
    AttackSkills, HealSkills, SupportSkills,
    HelperAttackSkills, HelperHealSkills, HelperSupportSkills,
}

/// <summary>Whether an order allows its action. The player's options and saved runs use the numbers.</summary>
public enum Permission : byte { No, Yes, ForBosses }

/// <summary>What automatic play does with a found item when the bag is full. The player's options and saved runs use the numbers.</summary>
public enum Favour : byte
{
    /// <summary>Takes only materials, which need no room in the bag. Leaves all other items.</summary>
    Materials,
    /// <summary>Takes an item that helps the party, and drops another one for it.</summary>
    Supplies,
    /// <summary>Takes an item that is worth more than one in the bag, and drops that one.</summary>
    Value,
}

/// <summary>The player's orders. In a new run, everything is allowed.</summary>
public sealed class Orders
{
    /// <summary>The number of orders in runs of the formats 1 and 2, which did not save that number.</summary>
    const int CountBeforeFormat3 = 15;

    readonly Permission[] permissions = [.. Enum.GetValues<Order>().Select(_ => Permission.Yes)];

    public Permission this[Order order]
    {
        get => permissions[(int)order];
        internal set => permissions[(int)order] = value;
    }

    public Favour Favour { get; internal set; }

    /// <summary>Writes or reads the orders. If a saved run is older than an order, that order keeps its first value.</summary>
    internal void Serialize(Snapshot snapshot)
    {
        Favour = snapshot.Choice(Favour);
        int count = snapshot.Since(3).Number(snapshot.IsReading ? CountBeforeFormat3 : permissions.Length);
        for (int i = 0; i < count; i++) permissions[i] = snapshot.Choice(permissions[i]);
    }

    /// <summary>Returns whether an order allows its action now. The permission "for bosses" only allows it while the party sees a boss.</summary>
    public bool Allow(Run run, Order order) => this[order] switch
    {
        Permission.Yes => true,
        Permission.ForBosses => run.Floor.Beings.Exists(being => being.Species.Boss && being.Side == Side.Monsters && run.Sees(being.At)),
        _ => false,
    };

    /// <summary>Returns whether a member may use a skill or an item without being told.</summary>
    public bool Allow(Run run, Being being, Power power) => Allow(run, power is Skill ? OrderForSkill(power.Purpose, run.Party.IsHelper(being)) : OrderForItem(power.Purpose));

    static Order OrderForSkill(Purpose purpose, bool isHelper) => purpose switch
    {
        Purpose.Harm => isHelper ? Order.HelperAttackSkills : Order.AttackSkills,
        Purpose.Support or Purpose.Other => isHelper ? Order.HelperSupportSkills : Order.SupportSkills,
        _ => isHelper ? Order.HelperHealSkills : Order.HealSkills,
    };

    static Order OrderForItem(Purpose purpose) => purpose switch
    {
        Purpose.Heal => Order.HealByItems,
        Purpose.Sp => Order.SpByItems,
        Purpose.Cure => Order.CureByItems,
        Purpose.Revive => Order.ReviveByItems,
        Purpose.Food => Order.Eat,
        _ => Order.UseOtherItems,
    };
}
