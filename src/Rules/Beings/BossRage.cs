namespace Quorlane.Rules;

public enum BossRagePhase : byte { Began, Weakened, Broke, Burst }

/// <summary>The rage of a boss. The boss uses its strongest skill if the party does not wound it enough in time.</summary>
public sealed class BossRage
{
    /// <summary>How much damage makes a raging boss break down, in percent of its full life.</summary>
    const int GaugePercent = 12;
    /// <summary>The number of rounds in which the party must cause enough damage to make a raging boss break down.</summary>
    const int RoundsToBreak = 5;
    /// <summary>The skill points that each member gets when a boss breaks down.</summary>
    const int SpForBreak = 30;

    /// <summary>How often the boss has begun to rage. It does so at each percentage of life in <see cref="Species.Pins"/>.</summary>
    internal int PinsPassed { get; set; }
    /// <summary>How much damage the party still has to cause until the boss breaks down; 0 while the boss does not rage.</summary>
    public int DamageToBreak { get; internal set; }
    bool IsActive => DamageToBreak > 0;
    /// <summary>The number of rounds until the boss uses its strongest skill.</summary>
    public int RoundsLeft { get; internal set; }

    /// <summary>Returns how much damage makes a raging boss break down.</summary>
    public static int FullGaugeOf(Being boss) => Math.Max(1, boss.MaxHp * GaugePercent / 100);

    internal BossRage Serialize(Snapshot snapshot)
    {
        PinsPassed = snapshot.Number(PinsPassed);
        DamageToBreak = snapshot.Number(DamageToBreak);
        RoundsLeft = snapshot.Number(RoundsLeft);
        return this;
    }

    /// <summary>Called when a being was wounded. Does nothing unless it is a boss that can rage.</summary>
    internal static void HandleWound(Run run, Being boss, int hpBefore)
    {
        // Each pin is a percentage of life at which a rage begins. Beings without pins never rage.
        if (boss.Species.Pins.Length == 0) return;
        if (boss.BossRage == null)
        {
            boss.BossRage = new();
            // This is the first wound of the boss. Some members have skills for this occasion, which is called "Dared".
            Chain.UseSkillsOfParty(run, Occasion.Dared);
        }
        if (boss.BossRage.IsActive) boss.BossRage.Weaken(run, boss, damage: hpBefore - boss.Hp);
        else if (boss.BossRage.HasReachedNextPin(boss)) boss.BossRage.Begin(run, boss);
    }

    /// <summary>Returns whether the life of the boss has fallen to the next percentage in <see cref="Species.Pins"/>.</summary>
    bool HasReachedNextPin(Being boss)
    {
        int[] pins = boss.Species.Pins;
        return PinsPassed < pins.Length && boss.Hp * 100 <= boss.MaxHp * pins[PinsPassed];
    }

    void Begin(Run run, Being boss)
    {
        PinsPassed++;
        DamageToBreak = FullGaugeOf(boss);
        RoundsLeft = RoundsToBreak;
        run.AddEvent(new Seethed(boss.Id, BossRagePhase.Began, DamageToBreak, RoundsLeft));
        boss.AddStatus(run.Tables.Seething);
    }

    /// <summary>Counts damage that the party has caused to the raging boss. If it is enough, the boss breaks down.</summary>
    void Weaken(Run run, Being boss, int damage)
    {
        DamageToBreak = Math.Max(0, DamageToBreak - damage);
        bool breaksDown = DamageToBreak == 0;
        run.AddEvent(new Seethed(boss.Id, breaksDown ? BossRagePhase.Broke : BossRagePhase.Weakened, DamageToBreak, RoundsLeft));
        if (!breaksDown) return;
        boss.EndStatus(run.Tables.Seething);
        boss.AddStatus(run.Tables.BrokenDown);
        foreach (var member in run.Party.Living) member.ChangeSp(SpForBreak);
    }

    /// <summary>Counts down one round. When the time is over, the boss uses its strongest skill.</summary>
    internal void CountDown(Run run, Being boss)
    {
        if (!IsActive) return;
        RoundsLeft--;
        if (RoundsLeft > 0) return;
        DamageToBreak = 0;
        // The party has not broken the rage in time, so the boss now uses its strongest skill.
        run.AddEvent(new Seethed(boss.Id, BossRagePhase.Burst, Gauge: 0, Turns: 0));
        boss.EndStatus(run.Tables.Seething);
        if (boss.Species.Fury is not { } strongestSkill) return;
        run.AddEvent(new Acted(boss.Id, strongestSkill.Code, boss.Facing));
        new Deed(run, strongestSkill, boss, boss.Facing).Perform();
    }
}
