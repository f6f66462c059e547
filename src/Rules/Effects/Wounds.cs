namespace Quorlane.Rules;

/// <summary>A blow as strong as a share of the doer's attack, or of its magic for anything but a blow of the body.</summary>
public record Damage(int Power, Element Element = Element.Body) : Effect
{
    const int CriticalPower = 150, Swing = 10;
    /// <summary>What it is worth that somebody strikes no more.</summary>
    const int Relief = 50;

    public override Purpose Purpose => Purpose.Harm;

    public override void Touch(Deed deed, Being target) => Strike(deed, target);

    /// <summary>Strikes, and returns how much life that took.</summary>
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

    /// <summary>Equals deal each other as much as their attack; whoever is far stronger than the other's defence, up to twice that.</summary>
    internal int Expected(Being by, Being target)
    {
        int attack = by[Element == Element.Body ? Stat.Attack : Stat.Magic], defense = target[Element == Element.Body ? Stat.Defense : Stat.Spirit];
        return target.Species.Feel(attack * Power / 100 * 2 * attack / (attack + defense) * by.RateAgainst(target.Species.Kin) / 100, Element);
    }

    public override int Worth(Being by, Being target) => target.Bans.HasFlag(Bans.Act) && !target.Species.Boss ? 60
        : WorthOf(Expected(by, target), by, target);

    /// <summary>However little life somebody has left, he strikes on until it is gone, and spends nothing on whom nothing hurts. Monsters do not think so far.</summary>
    internal static int WorthOf(int wound, Being by, Being target) => by.Side == Side.Party && target.Traits.HasFlag(Traits.Safe) ? 1 :
        Math.Min(wound, target.Hp) * 100 / Math.Max(1, by[Stat.Attack]) + (wound >= target.Hp && by.Side == Side.Party ? Relief : 1);
}

/// <summary>A blow that gives half of what it takes to the doer.</summary>
public sealed record Drain(int Power, Element Element = Element.Magic) : Damage(Power, Element)
{
    public override void Touch(Deed deed, Being target)
    {
        int taken = Strike(deed, target);
        // Zombies bite for the bite's sake: what heals others would wound them with each blow.
        if (!deed.By.Traits.HasFlag(Traits.Undead)) deed.By.Heal(taken / 2);
    }
}

/// <summary>A wound that no defence softens, in points or as a share of all life.</summary>
public sealed record Harm(Amount Amount, Element Element = Element.Body) : Effect
{
    public override Purpose Purpose => Purpose.Harm;

    public override void Touch(Deed deed, Being target)
    {
        int amount = Of(target) * deed.Strength / 100;
        // A hard shell helps against blows, and not against poison.
        if (Element != Element.Body) amount = target.Species.Feel(amount, Element);
        target.Hurt(Math.Max(1, amount), deed.Culprit, element: Element);
    }

    public override int Worth(Being by, Being target) => Damage.WorthOf(Of(target), by, target);

    /// <summary>Great ones lose no share of their life at once.</summary>
    int Of(Being target) => Amount.Of(Math.Min(target.MaxHp, 400));
}
