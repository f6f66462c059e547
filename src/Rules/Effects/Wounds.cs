namespace Quorlane.Rules;

/// <summary>Damage as a percentage of the attack value of the user. All elements except Body use the magic value instead.</summary>
public record Damage(int Power, Element Element = Element.Body) : Effect
{
    /// <summary>The damage of a critical blow in percent.</summary>
    const int CriticalPercent = 150;
    /// <summary>The random variation of the damage, in percent up or down.</summary>
    const int VariationPercent = 10;
    /// <summary>The lowest chance of critical damage in percent.</summary>
    const int CriticalChance = 3;
    /// <summary>How many percentage points an advantage in luck can add to the chance of critical damage.</summary>
    const int CriticalChanceByLuck = 25;
    /// <summary>Added to the worth of an attack that defeats the foe, because the foe then no longer strikes.</summary>
    const int WorthOfDefeat = 50;
    /// <summary>The worth of attacking a target that cannot act. Beings choose the action that is worth most to them.</summary>
    const int WorthIfHelpless = 60;

    public override Purpose Purpose => Purpose.Harm;

    public override void ApplyTo(Deed deed, Being target) => Strike(deed, target);

    /// <summary>Strikes the target. Returns how much life it lost.</summary>
    protected int Strike(Deed deed, Being target)
    {
        var by = deed.By;
        var dice = deed.Run.Dice;
        int amount = Expected(by, target) * deed.Strength / 100;
        amount = amount * dice.Between(100 - VariationPercent, 100 + VariationPercent) / 100;
        // Compare the luck of both beings. EdgeOver returns the difference in percent of the sum.
        int moreLuck = Math.Max(0, by.EdgeOver(target, Stat.Luck));
        bool isCritical = dice.Chance(CriticalChance + CriticalChanceByLuck * moreLuck / 100);
        if (isCritical) amount = amount * CriticalPercent / 100;
        int hpBefore = target.Hp;
        target.Hurt(Math.Max(1, amount), by, isCritical, Element);
        return hpBefore - target.Hp;
    }

    /// <summary>Returns the damage without random variation.</summary>
    internal int Expected(Being by, Being target)
    {
        bool isPhysical = Element == Element.Body;
        int attack = by[isPhysical ? Stat.Attack : Stat.Magic];
        int defense = target[isPhysical ? Stat.Defense : Stat.Spirit];
        int normalDamage = attack * Power / 100;
        // Equal attack and defence give the normal damage. A much higher attack gives up to twice as much.
        int damageAfterDefense = normalDamage * 2 * attack / (attack + defense);
        // Some equipment causes more damage to certain kinds of monsters.
        int damageWithGearBonus = damageAfterDefense * by.DamagePercentAgainst(target.Species.Kin) / 100;
        // Apply the weaknesses and resistances of the target's species.
        return target.Species.DamageBy(damageWithGearBonus, Element);
    }

    public override int Worth(Being by, Being target)
    {
        bool isHelpless = !target.CanAct && !target.Species.Boss;
        return isHelpless ? WorthIfHelpless : WorthOf(Expected(by, target), by, target);
    }

    /// <summary>Rates a wound, so that a being can choose its best attack. For members of the party, an attack that defeats the target is worth more.</summary>
    internal static int WorthOf(int wound, Being by, Being target)
    {
        // Any attack is worth at least 1, because beings never choose a deed that is worth nothing.
        const int LeastWorth = 1;
        bool cannotBeWounded = target.Traits.HasFlag(Traits.Safe);
        if (by.IsMember && cannotBeWounded) return LeastWorth;
        int lostLife = Math.Min(wound, target.Hp);
        // Rate the lost life in percent of the attack value, so that a plain blow is worth about 100.
        int worthOfDamage = lostLife * 100 / Math.Max(1, by[Stat.Attack]);
        bool isDefeatByMember = by.IsMember && wound >= target.Hp;
        return worthOfDamage + (isDefeatByMember ? WorthOfDefeat : LeastWorth);
    }
}

/// <summary>Damage that also heals the user by half of it.</summary>
public sealed record Drain(int Power, Element Element = Element.Magic) : Damage(Power, Element)
{
    public override void ApplyTo(Deed deed, Being target)
    {
        int lifeTaken = Strike(deed, target);
        // Do not heal zombies, because healing harms them.
        if (!deed.By.Traits.HasFlag(Traits.Undead)) deed.By.Heal(lifeTaken / 2);
    }
}

/// <summary>A wound that no defence value reduces, as a number of points or a percentage of the full life.</summary>
public sealed record Harm(Amount Amount, Element Element = Element.Body) : Effect
{
    /// <summary>For a wound in percent, the full life of the target counts as at most this number, so that bosses do not lose too much.</summary>
    const int MaxLifeForPercentage = 400;

    public override Purpose Purpose => Purpose.Harm;

    public override void ApplyTo(Deed deed, Being target)
    {
        int amount = AmountFor(target) * deed.Strength / 100;
        // Apply the target's resistances, except to the element Body. This is the element of hunger and poison.
        if (Element != Element.Body) amount = target.Species.DamageBy(amount, Element);
        target.Hurt(Math.Max(1, amount), deed.Attacker, element: Element);
    }

    public override int Worth(Being by, Being target) => Damage.WorthOf(AmountFor(target), by, target);

    /// <summary>Returns the size of the wound. For a percentage, the full life of the target counts only up to a limit.</summary>
    int AmountFor(Being target) => Amount.Of(Math.Min(target.MaxHp, MaxLifeForPercentage));
}
