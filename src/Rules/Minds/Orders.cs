namespace Quorlane.Rules;

/// <summary>Actions that the player can allow or forbid. Saved runs contain the numbers of these values, so add new ones at the end.</summary>
public enum Order : byte
{
    Fight, TakeItems, GoToStairs,
    HealByItems, SpByItems, CureByItems, ReviveByItems, Eat, UseOtherItems,
    AttackSkills, HealSkills, SupportSkills,
    HelperAttackSkills, HelperHealSkills, HelperSupportSkills,
}

/// <summary>Whether an action is allowed. The player's options and saved runs contain the numbers of these values.</summary>
public enum Permission : byte { No, Yes, ForBosses }

/// <summary>What automatic play does with a found item when the bag is full. Saved runs contain the numbers of these values.</summary>
public enum Favour : byte
{
    /// <summary>Takes only materials, and food that the party needs. Materials need no room in the bag.</summary>
    Materials,
    /// <summary>If the bag is full, automatic play swaps an item for a better one that it finds. Helpful items, such as medicine, count most.</summary>
    Supplies,
    /// <summary>If the bag is full, automatic play swaps an item for a more expensive one that it finds.</summary>
    Value,
}

/// <summary>What the player allows automatic play and the companions to do. In a new run, everything is allowed.</summary>
public sealed class Orders
{
    /// <summary>The number of orders in saved runs of the formats 1 and 2. Later formats save this number.</summary>
    const int CountBeforeFormat3 = 15;

    readonly Permission[] permissions = [.. Enum.GetValues<Order>().Select(_ => Permission.Yes)];

    public Permission this[Order order]
    {
        get => permissions[(int)order];
        internal set => permissions[(int)order] = value;
    }

    public Favour Favour { get; internal set; }

    /// <summary>Writes or reads the orders. Orders that are missing in an older saved run keep their default, which allows everything.</summary>
    internal void Serialize(Snapshot snapshot)
    {
        Favour = snapshot.Choice(Favour);
        int count = snapshot.Since(3).Number(snapshot.IsReading ? CountBeforeFormat3 : permissions.Length);
        for (int i = 0; i < count; i++) permissions[i] = snapshot.Choice(permissions[i]);
    }

    /// <summary>Returns whether an action is allowed now.</summary>
    public bool Allow(Run run, Order order) => this[order] switch
    {
        Permission.Yes => true,
        Permission.ForBosses => run.Floor.Beings.Exists(being => being.Species.Boss && being.Side == Side.Monsters && run.Sees(being.At)),
        _ => false,
    };

    /// <summary>Returns whether a member may use a skill or an item by his own choice.</summary>
    public bool Allow(Run run, Being being, Power power)
    {
        var order = power is Skill ? OrderForSkill(power.Purpose, run.Party.IsHelper(being)) : OrderForItem(power.Purpose);
        return Allow(run, order);
    }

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
