namespace Quorlane.Rules;

/// <summary>What the player allows companions and automatic play to do. Saved runs keep the numbers, so new orders come last.</summary>
public enum Order : byte
{
    Fight, TakeItems, GoToStairs,
    HealByItems, SpByItems, CureByItems, ReviveByItems, Eat, UseOtherItems,
    AttackSkills, HealSkills, SupportSkills,
    HelperAttackSkills, HelperHealSkills, HelperSupportSkills,
}

/// <summary>Whether an order allows something. The player's options and saved runs keep the numbers.</summary>
public enum Permission : byte { No, Yes, ForBosses }

/// <summary>What automatic play does with an item that it finds while the bag is full. The player's options and saved runs keep the numbers.</summary>
public enum Favour : byte
{
    /// <summary>Leaves the item there. Materials need no room in the bag.</summary>
    Materials,
    /// <summary>Takes an item that helps the party, and lays another one down.</summary>
    Supplies,
    /// <summary>Takes the item if something in the bag is cheaper, and lays that down.</summary>
    Value,
}

/// <summary>The player's orders. A new run allows everything.</summary>
public sealed class Orders
{
    /// <summary>Orders in runs of the formats before 3, which did not save their number.</summary>
    const int CountBeforeFormat3 = 15;

    readonly Permission[] permissions = [.. Enum.GetValues<Order>().Select(_ => Permission.Yes)];

    public Permission this[Order order]
    {
        get => permissions[(int)order];
        internal set => permissions[(int)order] = value;
    }

    public Favour Favour { get; internal set; }

    /// <summary>Writes or reads the orders. Orders that are newer than a saved run keep the value of a new run.</summary>
    internal void Keep(Snapshot snapshot)
    {
        Favour = snapshot.Choice(Favour);
        int count = snapshot.Since(3).Number(snapshot.IsReading ? CountBeforeFormat3 : permissions.Length);
        for (int i = 0; i < count; i++) permissions[i] = snapshot.Choice(permissions[i]);
    }

    /// <summary>Returns whether something is allowed now. What is kept for bosses is allowed while the party sees one.</summary>
    public bool Allow(Run run, Order order) => this[order] switch
    {
        Permission.Yes => true,
        Permission.ForBosses => run.Floor.Beings.Exists(being => being.Species.Boss && being.Side == Side.Monsters && run.Sees(being.At)),
        _ => false,
    };

    /// <summary>Returns whether a member may use a skill or an item by itself.</summary>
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
