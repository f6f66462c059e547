namespace Quorlane.Rules;

/// <summary>Gives life, as a number of points or as a share of the full life. A zombie loses life instead.</summary>
public sealed record Heal(Amount Amount) : Effect
{
    /// <summary>The negative worth of healing that would kill a zombie. It keeps companions from killing friendly zombies by healing them.</summary>
    const int LossByDeath = 1000;
    /// <summary>The worth of healing, to which the healed points of life are added. Beings choose the action that is worth most to them.</summary>
    const int WorthOfHelp = 120;
    /// <summary>Used instead of <see cref="WorthOfHelp"/> if the being has so little life left that it may soon be defeated.</summary>
    const int WorthOfRescue = 300;
    /// <summary>The percentage of life that a being must lack before healing is worth anything.</summary>
    const int WorthwhilePercent = 45;

    public override Purpose Purpose => Purpose.Heal;

    public override void ApplyTo(Deed deed, Being target)
    {
        // Do not heal zombies with skills that are used automatically, because healing harms zombies.
        if (target.Traits.HasFlag(Traits.Undead) && deed.IsAutomatic) return;
        target.Heal(Amount.Of(target.MaxHp) * deed.Strength / 100, bitByBit: deed.IsOfFate);
    }

    public override int Worth(Being by, Being target)
    {
        int healing = Amount.Of(target.MaxHp);
        // Healing harms zombies. So it is worth less than nothing to them, and least of all if it would kill them.
        if (target.Traits.HasFlag(Traits.Undead)) return healing >= target.Hp ? -LossByDeath : -WorthOfHelp - healing;
        int missingLife = target.MaxHp - target.Hp;
        int regainedLife = Math.Min(missingLife, healing);
        // A being that is close to falling may soon be defeated. So healing it is worth much more than usual.
        if (target.IsCloseToFalling) return WorthOfRescue + regainedLife;
        bool isWorthwhile = missingLife * 100 >= target.MaxHp * WorthwhilePercent;
        return isWorthwhile ? WorthOfHelp + regainedLife : 0;
    }

    public override int NeedOf(Being target) => target.Traits.HasFlag(Traits.Undead) ? -1 : 100 - target.Hp * 100 / target.MaxHp;
}

/// <summary>Gives or takes skill points.</summary>
public sealed record Sp(int Points) : Effect
{
    /// <summary>The worth of each restored skill point. Beings choose the action that is worth most, such as a drink or an attack.</summary>
    const int WorthOfPoint = 4;

    public override Purpose Purpose => Purpose.Sp;
    public override void ApplyTo(Deed deed, Being target) => target.ChangeSp(Points * deed.Strength / 100);
    public override int Worth(Being by, Being target) => Math.Max(0, Points) * WorthOfPoint;
    public override int NeedOf(Being target) => Being.MaxSp - target.Sp;
}

/// <summary>Fills the stomach.</summary>
public sealed record Feed(int Points) : Effect
{
    const int WorthForEmptyStomach = 130;

    public override Purpose Purpose => Purpose.Food;
    public override void ApplyTo(Deed deed, Being target) => target.Feed(Points * deed.Strength / 100);
    public override int Worth(Being by, Being target) => target.IsHungry ? WorthForEmptyStomach - target.Belly : 0;
    public override int NeedOf(Being target) => Being.MaxBelly - target.Belly;
}

/// <summary>Revives a fallen member with a percentage of the full life.</summary>
public sealed record Revive(int Percent) : Effect
{
    const int WorthOfRevival = 250;

    public override Purpose Purpose => Purpose.Revive;

    public override void Apply(Deed deed, IReadOnlyList<Being> targets)
    {
        foreach (var target in targets)
        {
            // If the target is a living member, revive a fallen member instead. This can happen if the player has not identified a potion yet.
            bool isLivingMember = target.IsAlive && target.IsMember;
            var fallenMember = isLivingMember ? deed.Run.Party.Members.FirstOrDefault(member => !member.IsAlive) : null;
            var revived = fallenMember ?? target;
            int percentOfLife = Math.Min(100, Percent * deed.Strength / 100);
            // The revived being rises beside its reviver. But the reviver can have fallen, too, such as a being that revives itself.
            bool isReviverAlive = deed.By.IsAlive;
            revived.Revive(percentOfLife, near: isReviverAlive ? deed.From : target.At);
        }
    }

    public override int Worth(Being by, Being target) => target.IsAlive ? 0 : WorthOfRevival;
}
