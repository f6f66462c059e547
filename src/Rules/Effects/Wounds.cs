namespace Quorlane.Rules;

/// <summary>Damage as a percentage of the attack value of the user. All elements except Body use the magic value instead.</summary>
public record Damage(int Power, Element Element = Element.Body) : Effect
{
    const int CriticalPower = 150, Swing = 10;
    /// <summary>The additional worth of defeating a foe, who then no longer strikes.</summary>
    const int Relief = 50;

    public override Purpose Purpose => Purpose.Harm;

    public override void ApplyTo(Deed deed, Being target) => Strike(deed, target);

    /// <summary>Strikes the target. Returns how much life it lost.</summary>
    protected int Strike(Deed deed, Being target)
    {
        var by = deed.By;
        var dice = deed.Run.Dice;
        int amount = Expected(by, target) * deed.Strength / 100;
        amount = amount * dice.Between(100 - Swing, 100 + Swing) / 100;
        bool critical = dice.Chance(3 + 25 * Math.Max(0, by.EdgeOver(target, Stat.Luck)) / 100);
        if (critical) amount = amount * CriticalPower / 100;
        int before = target.Hp;
        target.Hurt(Math.Max(1, amount), by, critical, Element);
        return before - target.Hp;
    }

    /// <summary>
    /// Returns the damage of a blow without chance. If attack and defence are equal, the blow has its normal power. A much higher attack gives up to twice as
    /// much.
    /// </summary>
    internal int Expected(Being by, Being target)
    {
        int attack = by[Element == Element.Body ? Stat.Attack : Stat.Magic], defense = target[Element == Element.Body ? Stat.Defense : Stat.Spirit];
        return target.Species.DamageBy(attack * Power / 100 * 2 * attack / (attack + defense) * by.RateAgainst(target.Species.Kin) / 100, Element);
    }

    public override int Worth(Being by, Being target) => target.Bans.HasFlag(Bans.Act) && !target.Species.Boss ? 60
        : WorthOf(Expected(by, target), by, target);

    /// <summary>
    /// Returns how much a wound is worth. For members, a defeat counts extra, and a target that cannot be hurt counts almost nothing. Monsters do not
    /// consider either.
    /// </summary>
    internal static int WorthOf(int wound, Being by, Being target) => by.Side == Side.Party && target.Traits.HasFlag(Traits.Safe) ? 1 :
        Math.Min(wound, target.Hp) * 100 / Math.Max(1, by[Stat.Attack]) + (wound >= target.Hp && by.Side == Side.Party ? Relief : 1);
}

/// <summary>Damage that also heals the user by half of it.</summary>
public sealed record Drain(int Power, Element Element = Element.Magic) : Damage(Power, Element)
{
    public override void ApplyTo(Deed deed, Being target)
    {
        int taken = Strike(deed, target);
        // Do not heal zombies, because healing wounds them.
        if (!deed.By.Traits.HasFlag(Traits.Undead)) deed.By.Heal(taken / 2);
    }
}

/// <summary>A wound that no defence reduces, as a number of points or as a share of the full life.</summary>
public sealed record Harm(Amount Amount, Element Element = Element.Body) : Effect
{
    public override Purpose Purpose => Purpose.Harm;

    public override void ApplyTo(Deed deed, Being target)
    {
        int amount = Of(target) * deed.Strength / 100;
        // Resistance to blows does not help against hunger and poison, so do not reduce wounds of the element Body.
        if (Element != Element.Body) amount = target.Species.DamageBy(amount, Element);
        target.Hurt(Math.Max(1, amount), deed.Culprit, element: Element);
    }

    public override int Worth(Being by, Being target) => Damage.WorthOf(Of(target), by, target);

    /// <summary>Limit the life that counts for a share. Otherwise bosses would lose too much at once.</summary>
    int Of(Being target) => Amount.Of(Math.Min(target.MaxHp, 400));
}
