namespace Quorlane.Rules;

public partial class Being
{
    const int SpForWound = 4, CloseToFalling = 35, Danger = 25;
    internal const int MercyForFallen = 50;
    public const int Hunger = 20;

    public bool IsCloseToFalling => IsAlive && Hp * 100 <= MaxHp * CloseToFalling;
    /// <summary>With so much life left, one of the party is in danger, and the player is warned.</summary>
    public bool IsInDanger(int hp) => hp * 100 <= MaxHp * Danger;
    public bool IsHungry => Belly <= Hunger;

    /// <summary>Takes life.</summary>
    /// <param name="by">Who is to blame; null for traps, poison and hunger.</param>
    public void Hurt(int amount, Being? by, bool critical = false, Element element = Element.Body)
    {
        if (!IsAlive || amount <= 0) return;
        if (Traits.HasFlag(Traits.Safe)) amount = 0;
        if (by != null && Traits.HasFlag(Traits.Guarded)) amount = (amount + 1) / 2;
        if (amount >= Hp && Hp > 1) Chain.Follow(run, this, Occasion.Dying);
        if (amount >= Hp && Hp > 1 && Traits.HasFlag(Traits.Enduring)) amount = Hp - 1;
        int before = Hp;
        Hp = Math.Max(0, Hp - amount);
        run.Tell(new Wounded(Id, amount, Hp, by?.Id ?? 0, critical, element));
        if (amount == 0) return;
        run.Tally.Count(this, by);
        if (Hp == 0)
        {
            Fall(by);
            return;
        }
        if (Side == Side.Party) ChangeSp(SpForWound);
        if (by != null && by.IsFoeOf(this)) Goal = by.At;
        if (by != null && by.Side == Side.Party && Side == Side.Bystanders) run.Shop?.Anger(run);
        ShakeOff();
        Seethe.Notice(run, this, before);
        if (by != null && by.IsFoeOf(this)) Chain.Answer(run, this, by);
    }

    /// <param name="bitByBit">A little every turn, which is not worth a word each time.</param>
    public void Heal(int amount, bool bitByBit = false)
    {
        if (!IsAlive || amount <= 0) return;
        if (Traits.HasFlag(Traits.Undead))
        {
            Hurt(amount, null);
            return;
        }
        amount = Math.Min(amount, MaxHp - Hp);
        Hp += amount;
        if (amount > 0) run.Tell(new Healed(Id, amount, Hp, bitByBit));
    }

    /// <summary>Gets a little life back without anybody noticing.</summary>
    internal void Rest(int amount) => Hp = Math.Clamp(Hp + amount, Math.Min(Hp, 1), MaxHp);

    public void ChangeSp(int amount)
    {
        if (!IsAlive) return;
        int before = Sp;
        Sp = Math.Clamp(Sp + amount, 0, MaxSp);
        if (Sp != before && Side == Side.Party) run.Tell(new SpChanged(Id, before, Sp));
    }

    public void Feed(int amount)
    {
        int before = Belly;
        Belly = Math.Clamp(Belly + amount, 0, MaxBelly);
        if (Belly != before) run.Tell(new BellyChanged(Id, before, Belly));
    }

    /// <summary>Ends the life, whatever protects it.</summary>
    internal void Fall(Being? by)
    {
        Hp = 0;
        run.Tell(new Fell(Id, by?.Id ?? 0));
        run.Floor.Remove(this);
        statuses.Clear();
        Chain.Follow(run, this, Occasion.Fallen);
        if (IsAlive) return;
        if (run.Shop?.Keeper == this) run.Shop.Close(run);
        if (Loot != null) run.Drop(Loot, At);
        Loot = null;
        if (Side == Side.Party) run.Party.Lose(this);
        else run.Spoils(this, by);
    }

    /// <summary>Brings a fallen one back beside a place.</summary>
    internal void Revive(int percent, Cell near)
    {
        if (IsAlive) return;
        // What carried it over water, too, has ended.
        Refresh();
        if (run.Floor.FindNear(near, cell => run.Floor.CanStand(this, cell) && run.Floor.BeingAt(cell) == null, 20) is not { } cell) return;
        Hp = Math.Max(1, MaxHp * percent / 100);
        Belly = Math.Max(Belly, MercyForFallen);
        NextTurn = run.Clock.Now + Pace;
        run.Floor.Add(this, cell);
        run.Party.SortIn(this);
        run.Tell(new Revived(Id, Hp));
        run.Tell(Appearance);
        Chain.Follow(run, this, Occasion.Risen);
    }

    internal Appeared Appearance => new(Id, Species.Code, Side, At, Facing, Level, Hp, MaxHp);
}
