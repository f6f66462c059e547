namespace Quorlane.Rules;

public enum SeethePhase : byte { Began, Weakened, Broke, Burst }

/// <summary>
/// The rage of a boss. It begins each time the life of the boss falls below a mark. If the party then wounds the boss enough in time, the boss breaks down
/// for some rounds. Otherwise it uses its strongest skill.
/// </summary>
public sealed class Seethe
{
    const int Share = 12, Time = 5, Prize = 30;

    /// <summary>How many marks the life of the boss has already fallen below.</summary>
    internal int MarksPassed { get; set; }
    /// <summary>How much damage the party still has to cause until the boss breaks down; 0 while the boss does not rage.</summary>
    public int Gauge { get; internal set; }
    public int Turns { get; internal set; }

    /// <summary>Returns how much damage makes a raging boss break down.</summary>
    public static int GaugeOf(Being boss) => Math.Max(1, boss.MaxHp * Share / 100);

    internal Seethe Serialize(Snapshot snapshot)
    {
        MarksPassed = snapshot.Number(MarksPassed);
        Gauge = snapshot.Number(Gauge);
        Turns = snapshot.Number(Turns);
        return this;
    }

    internal static void HandleWound(Run run, Being boss, int before)
    {
        if (boss.Species.Pins.Length == 0) return;
        if (boss.Seethe == null)
        {
            boss.Seethe = new();
            Chain.UseSkills(run, Occasion.Dared);
        }
        var seethe = boss.Seethe;
        if (seethe.Gauge > 0) seethe.Weaken(run, boss, before - boss.Hp);
        else if (seethe.MarksPassed < boss.Species.Pins.Length && boss.Hp * 100 <= boss.MaxHp * boss.Species.Pins[seethe.MarksPassed])
        {
            seethe.MarksPassed++;
            seethe.Gauge = GaugeOf(boss);
            seethe.Turns = Time;
            run.AddEvent(new Seethed(boss.Id, SeethePhase.Began, seethe.Gauge, seethe.Turns));
            boss.AddStatus(run.Tables.Seething);
        }
    }

    void Weaken(Run run, Being boss, int wound)
    {
        Gauge = Math.Max(0, Gauge - wound);
        run.AddEvent(new Seethed(boss.Id, Gauge > 0 ? SeethePhase.Weakened : SeethePhase.Broke, Gauge, Turns));
        if (Gauge > 0) return;
        boss.EndStatus(run.Tables.Seething);
        boss.AddStatus(run.Tables.BrokenDown);
        foreach (var member in run.Party.Living) member.ChangeSp(Prize);
    }

    /// <summary>Counts down one round. When the time is over, the boss uses its strongest skill.</summary>
    internal void CountDown(Run run, Being boss)
    {
        if (Gauge == 0 || --Turns > 0) return;
        Gauge = 0;
        run.AddEvent(new Seethed(boss.Id, SeethePhase.Burst, 0, 0));
        boss.EndStatus(run.Tables.Seething);
        if (boss.Species.Fury is not { } fury) return;
        run.AddEvent(new Acted(boss.Id, fury.Code, boss.Facing));
        new Deed(run, fury, boss, boss.Facing).Perform();
    }
}
