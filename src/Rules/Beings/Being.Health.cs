namespace Quorlane.Rules;

public partial class Being
{
    const int SpForWound = 4;
    /// <summary>With this percentage of life or less, a being is close to its defeat, so that healing it is urgent.</summary>
    const int CloseToFallingPercent = 35;
    /// <summary>With this percentage of life or less, a member is in danger, so that the player is warned.</summary>
    const int DangerPercent = 25;
    /// <summary>The lowest fullness of the stomach after a revival.</summary>
    internal const int BellyAfterRevival = 50;
    /// <summary>If its stomach is as full as this or less, a being is hungry.</summary>
    public const int Hunger = 20;

    public bool IsCloseToFalling => IsAlive && Hp * 100 <= MaxHp * CloseToFallingPercent;
    /// <summary>Returns whether the being would be in danger with this number of hit points. The player is warned if a member is.</summary>
    public bool IsInDanger(int hp) => hp * 100 <= MaxHp * DangerPercent;
    public bool IsHungry => Belly <= Hunger;

    /// <summary>Takes life from the being, and lets skills and statuses react to the wound.</summary>
    /// <param name="by">The being that caused the wound; null for traps, poison and hunger.</param>
    public void Hurt(int amount, Being? by, bool critical = false, Element element = Element.Body)
    {
        if (!IsAlive || amount <= 0) return;
        amount = ReduceWound(amount, by);
        int hpBefore = Hp;
        Hp = Math.Max(0, Hp - amount);
        run.AddEvent(new Wounded(Id, amount, Hp, by?.Id ?? 0, critical, element));
        if (amount == 0) return;
        run.Tally.CountWound(this, by);
        if (Hp == 0) Fall(by);
        else ReactToWound(by, hpBefore);
    }

    /// <summary>Returns how large a wound is after statuses and skills have protected the being.</summary>
    int ReduceWound(int amount, Being? by)
    {
        if (Traits.HasFlag(Traits.Safe)) amount = 0;
        if (by != null && Traits.HasFlag(Traits.Guarded)) amount = (amount + 1) / 2;
        if (IsPreventableDeath()) Chain.UseSkills(run, this, Occasion.Dying);
        // The skills may have healed the being, so check again whether the wound is deadly.
        return IsPreventableDeath() && Traits.HasFlag(Traits.Enduring) ? Hp - 1 : amount;

        // Nothing protects a being that has only 1 point of life left.
        bool IsPreventableDeath() => amount >= Hp && Hp > 1;
    }

    /// <summary>Called when the being has survived a wound.</summary>
    void ReactToWound(Being? by, int hpBefore)
    {
        if (IsMember) ChangeSp(SpForWound);
        if (by?.IsFoeOf(this) == true) Goal = by.At;
        bool isAttackOnShopkeeper = by is { IsMember: true } && Side == Side.Bystanders;
        if (isAttackOnShopkeeper) run.Shop?.TurnHostile(run);
        EndStatusesByWound();
        BossRage.HandleWound(run, this, hpBefore);
        // Check again whether the attacker is a foe. If this being is a shopkeeper, the attack has just made him hostile.
        if (by?.IsFoeOf(this) == true) Chain.StrikeBack(run, this, by);
    }

    /// <summary>Gives life to the being. Wounds a zombie instead.</summary>
    /// <param name="bitByBit">Whether a status heals the being a little every round. The log does not mention this.</param>
    public void Heal(int amount, bool bitByBit = false)
    {
        if (!IsAlive || amount <= 0) return;
        if (Traits.HasFlag(Traits.Undead))
        {
            Hurt(amount, by: null);
            return;
        }
        amount = Math.Min(amount, MaxHp - Hp);
        Hp += amount;
        if (amount > 0) run.AddEvent(new Healed(Id, amount, Hp, bitByBit));
    }

    /// <summary>Gives back a little life. Sends no event, because this happens every round.</summary>
    internal void RegainLife(int amount) => Hp = Math.Clamp(Hp + amount, Math.Min(Hp, 1), MaxHp);

    public void ChangeSp(int amount)
    {
        if (!IsAlive) return;
        int before = Sp;
        Sp = Math.Clamp(Sp + amount, 0, MaxSp);
        if (Sp != before && IsMember) run.AddEvent(new SpChanged(Id, before, Sp));
    }

    public void Feed(int amount)
    {
        int before = Belly;
        Belly = Math.Clamp(Belly + amount, 0, MaxBelly);
        if (Belly != before) run.AddEvent(new BellyChanged(Id, before, Belly));
    }

    /// <summary>Defeats the being, even if a status protects it from wounds. A skill of its own may revive it at once.</summary>
    internal void Fall(Being? by)
    {
        Hp = 0;
        run.AddEvent(new Fell(Id, by?.Id ?? 0));
        run.Floor.Remove(this);
        statuses.Clear();
        Chain.UseSkills(run, this, Occasion.Fallen);
        bool wasRevived = IsAlive;
        if (wasRevived) return;
        if (run.Shop?.Keeper == this) run.Shop.Close(run);
        if (Loot != null) run.Drop(Loot, At);
        Loot = null;
        if (IsMember) run.Party.HandleFall(this);
        else run.RewardDefeat(this, by);
    }

    /// <summary>Brings a defeated being back to life, with a percentage of its full life, on a free cell near the given one.</summary>
    internal void Revive(int percent, Cell near)
    {
        const int maxSteps = 20;
        if (IsAlive) return;
        // Update the being's values, because its defeat has ended all statuses. CanStand below depends on these values.
        UpdateValues();
        if (run.Floor.FindNear(near, cell => run.Floor.CanStand(this, cell) && run.Floor.BeingAt(cell) == null, maxSteps) is not { } place) return;
        Hp = Math.Max(1, MaxHp * percent / 100);
        Belly = Math.Max(Belly, BellyAfterRevival);
        NextTurn = run.Clock.Now + Pace;
        run.Floor.Add(this, place);
        run.Party.RestorePosition(this);
        run.AddEvent(new Revived(Id, Hp));
        run.AddEvent(Appearance);
        Chain.UseSkills(run, this, Occasion.Risen);
    }

    internal Appeared Appearance => new(Id, Species.Code, Side, At, Facing, Level, Hp, MaxHp);
}
