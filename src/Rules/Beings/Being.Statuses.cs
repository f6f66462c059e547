namespace Quorlane.Rules;

/// <summary>A status of a being.</summary>
/// <param name="Turns">The number of rounds until the status ends; -1 if it has no time limit.</param>
public readonly record struct ActiveStatus(Status Status, int Turns);

public partial class Being
{
    readonly List<ActiveStatus> statuses = [];

    public IReadOnlyList<ActiveStatus> Statuses => statuses;

    public bool HasStatus(Status status)
    {
        // This is called very often, so it must not allocate memory.
        foreach (var (borne, _) in statuses)
            if (borne == status) return true;
        return false;
    }

    /// <summary>Whether a bad status takes life or the like from the being every round.</summary>
    internal bool IsHurtEachRound => statuses.Exists(static borne => borne.Status.Each.Length > 0 && borne.Status.Sort == StatusSort.Bad);

    /// <summary>Whether the being cannot act because of a status that a wound can end.</summary>
    public bool IsAsleep => (Bans & Bans.Act) != 0 && statuses.Exists(static borne => borne.Status is { Shaken: > 0 } status && (status.Bans & Bans.Act) != 0);

    /// <summary>Returns the status that forbids something to the being; null if there is none.</summary>
    public Status? Hindrance(Bans bans) => statuses.Find(borne => (borne.Status.Bans & bans) != 0).Status;

    /// <summary>Returns whether the being can get a status. Some species are immune, and a stronger status of the same group keeps weaker ones away.</summary>
    public bool IsOpenTo(Status status) => IsAlive && !(Species.Boss && status.BossTurns < 0) && !Species.Immune.Contains(status)
        && !statuses.Exists(borne => borne.Status.Group != "" && borne.Status.Group == status.Group && borne.Status.Strength > status.Strength);

    public void AddStatus(Status status)
    {
        if (!IsOpenTo(status))
        {
            if (IsAlive) run.AddEvent(new Resisted(Id, status.Code));
            return;
        }
        int turns = Species.Boss && status.BossTurns > 0 ? status.BossTurns : status.Turns.High == 0 ? -1 : status.Turns.Roll(run.Dice);
        statuses.RemoveAll(borne => borne.Status == status || borne.Status.Group != "" && borne.Status.Group == status.Group);
        statuses.Add(new(status, turns));
        UpdateValues();
        run.AddEvent(new StatusBegan(Id, status.Code));
        if (status.Sort is StatusSort.Bad or StatusSort.Weak) Chain.UseSkills(run, this, Occasion.Afflicted);
    }

    /// <summary>Puts the being to sleep without a time limit. Any wound wakes it.</summary>
    internal void FallAsleep()
    {
        statuses.RemoveAll(borne => borne.Status.Group == run.Tables.Nap.Group);
        statuses.Add(new(run.Tables.Nap, -1));
        UpdateValues();
    }

    public void EndStatus(Status status)
    {
        if (statuses.RemoveAll(borne => borne.Status == status) == 0) return;
        UpdateValues();
        run.AddEvent(new StatusEnded(Id, status.Code));
    }

    /// <summary>Ends all statuses of a sort.</summary>
    public void EndStatus(StatusSort sort)
    {
        foreach (var borne in statuses.FindAll(borne => borne.Status.Sort == sort)) EndStatus(borne.Status);
    }

    /// <summary>Ends statuses such as sleep by chance, after a wound.</summary>
    void EndStatusesByWound()
    {
        foreach (var (status, _) in statuses.ToArray())
            if (status.Shaken > 0 && run.Dice.Chance(status.Shaken)) EndStatus(status);
    }

    /// <summary>Lets each status have its effect for one round, and ends those whose time is over.</summary>
    internal void RunStatuses()
    {
        if (!statuses.Exists(static borne => borne.Turns >= 0 || borne.Status.Each.Length > 0)) return;
        foreach (var (status, turns) in statuses.ToArray())
        {
            if (!HasStatus(status)) continue;
            foreach (var effect in status.Each) effect.ApplyTo(Deed.OfFate(run, this), this);
            if (!IsAlive) return;
            if (turns < 0) continue;
            int at = statuses.FindIndex(borne => borne.Status == status);
            if (at < 0) continue;
            statuses[at] = new(status, turns - 1);
            if (status.Last != null) run.AddEvent(new CountedDown(Id, status.Code, turns - 1));
            if (turns > 1) continue;
            EndStatus(status);
            if (status.Last is not { } last) continue;
            run.AddEvent(new Acted(Id, last.Code, Facing));
            new Deed(run, last, this, Facing).Perform();
            if (!IsAlive) return;
        }
    }
}
