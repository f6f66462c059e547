namespace Quorlane.Rules;

/// <summary>What companions and automatic play may be told to do or to leave. Runs keep it by the numbers, so a new one comes last.</summary>
public enum Order : byte
{
    Fight, TakeItems, GoToStairs,
    HealByItems, SpByItems, CureByItems, ReviveByItems, Eat, UseOtherItems,
    AttackSkills, HealSkills, SupportSkills,
    HelperAttackSkills, HelperHealSkills, HelperSupportSkills,
}

/// <summary>Options and runs keep its numbers.</summary>
public enum Permission : byte { No, Yes, ForBosses }

/// <summary>What automatic play does when it finds something and the bag is full. Options and runs keep its numbers.</summary>
public enum Favour : byte
{
    /// <summary>Leaves it there: materials need no room.</summary>
    Materials,
    /// <summary>Lays something else down for what helps the party.</summary>
    Supplies,
    /// <summary>Lays something cheaper down for it.</summary>
    Value,
}

/// <summary>The player's orders. At first everything is allowed.</summary>
public sealed class Orders
{
    readonly Permission[] permissions = [.. Enum.GetValues<Order>().Select(_ => Permission.Yes)];

    public Permission this[Order order]
    {
        get => permissions[(int)order];
        internal set => permissions[(int)order] = value;
    }

    public Favour Favour { get; internal set; }

    /// <summary>Orders that came later than the run stay as they are at first.</summary>
    internal void Keep(Snapshot snapshot)
    {
        Favour = snapshot.Choice(Favour);
        // Fifteen were told before there was a number to them.
        int count = snapshot.Since(3).Number(snapshot.IsReading ? 15 : permissions.Length);
        for (int i = 0; i < count; i++) permissions[i] = snapshot.Choice(permissions[i]);
    }

    public bool Allow(Run run, Order order) => this[order] switch
    {
        Permission.Yes => true,
        // What is kept for one is not for those who stand in the way to him.
        Permission.ForBosses => run.Floor.Beings.Exists(being => being.Species.Boss && being.Side == Side.Monsters && run.Sees(being.At)),
        _ => false,
    };

    /// <summary>Whether somebody may use a power unasked.</summary>
    public bool Allow(Run run, Being being, Power power)
    {
        bool helps = run.Party.IsHelper(being);
        return Allow(run, power is Skill ? power.Purpose switch
        {
            Purpose.Harm => helps ? Order.HelperAttackSkills : Order.AttackSkills,
            Purpose.Support or Purpose.Other => helps ? Order.HelperSupportSkills : Order.SupportSkills,
            _ => helps ? Order.HelperHealSkills : Order.HealSkills,
        } : power.Purpose switch
        {
            Purpose.Heal => Order.HealByItems,
            Purpose.Sp => Order.SpByItems,
            Purpose.Cure => Order.CureByItems,
            Purpose.Revive => Order.ReviveByItems,
            Purpose.Food => Order.Eat,
            _ => Order.UseOtherItems,
        });
    }
}
