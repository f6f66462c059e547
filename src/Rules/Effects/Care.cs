namespace Quorlane.Rules;

/// <summary>Gives life, as a number of points or as a share of the full life. Wounds zombies.</summary>
public sealed record Heal(Amount Amount) : Effect
{
    const int WorthOfLife = 1000, WorthOfHelp = 120;

    public override Purpose Purpose => Purpose.Heal;
    public override void ApplyTo(Deed deed, Being target)
    {
        // A skill that works by itself must not wound zombies.
        if (!target.Traits.HasFlag(Traits.Undead) || !deed.ComesByItself) target.Heal(Amount.Of(target.MaxHp) * deed.Strength / 100, deed.IsOfFate);
    }

    public override int Worth(Being by, Being target)
    {
        int missing = target.MaxHp - target.Hp, most = Amount.Of(target.MaxHp), given = Math.Min(missing, most);
        // Healing wounds zombies. The worth is negative, and much lower if the zombie would die.
        if (target.Traits.HasFlag(Traits.Undead)) return most >= target.Hp ? -WorthOfLife : -WorthOfHelp - most;
        // Healing a member who is close to falling is worth more than anything else.
        return target.IsCloseToFalling ? 300 + given : missing * 100 >= target.MaxHp * 45 ? WorthOfHelp + given : 0;
    }

    public override int Lack(Being target) => target.Traits.HasFlag(Traits.Undead) ? -1 : 100 - target.Hp * 100 / target.MaxHp;
}

/// <summary>Gives or takes skill points.</summary>
public sealed record Sp(int Points) : Effect
{
    /// <summary>The worth of one skill point. With this number, a drink that gives enough points for a skill is worth more than a plain blow.</summary>
    const int WorthOfPoint = 4;

    public override Purpose Purpose => Purpose.Sp;
    public override void ApplyTo(Deed deed, Being target) => target.ChangeSp(Points * deed.Strength / 100);
    public override int Worth(Being by, Being target) => Math.Max(0, Points) * WorthOfPoint;
    public override int Lack(Being target) => Being.MaxSp - target.Sp;
}

/// <summary>Fills the stomach.</summary>
public sealed record Feed(int Points) : Effect
{
    public override Purpose Purpose => Purpose.Food;
    public override void ApplyTo(Deed deed, Being target) => target.Feed(Points * deed.Strength / 100);
    public override int Worth(Being by, Being target) => target.IsHungry ? 130 - target.Belly : 0;
    public override int Lack(Being target) => Being.MaxBelly - target.Belly;
}

/// <summary>Revives a fallen member with a percentage of the full life.</summary>
public sealed record Revive(int Percent) : Effect
{
    public override Purpose Purpose => Purpose.Revive;

    public override void Apply(Deed deed, IReadOnlyList<Being> targets)
    {
        foreach (var target in targets)
        {
            // If the target is alive, revive a fallen member instead. An unidentified potion can only be given to the living.
            var fallen = target.IsAlive && target.Side == Side.Party ? deed.Run.Party.Members.FirstOrDefault(member => !member.IsAlive) : null;
            (fallen ?? target).Revive(Math.Min(100, Percent * deed.Strength / 100), deed.By.IsAlive ? deed.From : target.At);
        }
    }

    public override int Worth(Being by, Being target) => target.IsAlive ? 0 : 250;
}
