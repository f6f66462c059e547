namespace Quorlane.Rules;

/// <summary>Gives life back, in points or as a share of all.</summary>
public sealed record Heal(Amount Amount) : Effect
{
    const int WorthOfLife = 1000, WorthOfHelp = 120;

    public override Purpose Purpose => Purpose.Heal;
    public override void Touch(Deed deed, Being target)
    {
        // What nobody has decided on shall wound no zombie.
        if (!target.Traits.HasFlag(Traits.Undead) || !deed.ComesByItself) target.Heal(Amount.Of(target.MaxHp) * deed.Strength / 100, deed.IsOfFate);
    }

    public override int Worth(Being by, Being target)
    {
        int missing = target.MaxHp - target.Hp, most = Amount.Of(target.MaxHp), given = Math.Min(missing, most);
        // It wounds zombies as much as it would help others, and not all of them would survive that.
        if (target.Traits.HasFlag(Traits.Undead)) return most >= target.Hp ? -WorthOfLife : -WorthOfHelp - most;
        // Whoever is close to falling comes before everything else.
        return target.IsCloseToFalling ? 300 + given : missing * 100 >= target.MaxHp * 45 ? WorthOfHelp + given : 0;
    }

    public override int Lack(Being target) => target.Traits.HasFlag(Traits.Undead) ? -1 : 100 - target.Hp * 100 / target.MaxHp;
}

/// <summary>Gives or takes skill points.</summary>
public sealed record Sp(int Points) : Effect
{
    /// <summary>With this, a drink that pays for a skill or two comes before a plain blow.</summary>
    const int WorthOfPoint = 4;

    public override Purpose Purpose => Purpose.Sp;
    public override void Touch(Deed deed, Being target) => target.ChangeSp(Points * deed.Strength / 100);
    public override int Worth(Being by, Being target) => Math.Max(0, Points) * WorthOfPoint;
    public override int Lack(Being target) => Being.MaxSp - target.Sp;
}

/// <summary>Fills the stomach.</summary>
public sealed record Feed(int Points) : Effect
{
    public override Purpose Purpose => Purpose.Food;
    public override void Touch(Deed deed, Being target) => target.Feed(Points * deed.Strength / 100);
    public override int Worth(Being by, Being target) => target.IsHungry ? 130 - target.Belly : 0;
    public override int Lack(Being target) => Being.MaxBelly - target.Belly;
}

/// <summary>Brings a fallen member of the party back with a share of its life.</summary>
public sealed record Revive(int Percent) : Effect
{
    public override Purpose Purpose => Purpose.Revive;

    public override void Happen(Deed deed, IReadOnlyList<Being> targets)
    {
        foreach (var target in targets)
        {
            // A member who is alive passes it on to a fallen one: an unknown potion cannot be given to the fallen.
            var fallen = target.IsAlive && target.Side == Side.Party ? deed.Run.Party.Members.FirstOrDefault(member => !member.IsAlive) : null;
            (fallen ?? target).Revive(Math.Min(100, Percent * deed.Strength / 100), deed.By.IsAlive ? deed.From : target.At);
        }
    }

    public override int Worth(Being by, Being target) => target.IsAlive ? 0 : 250;
}
