namespace Quorlane.Rules;

/// <summary>A status of a being.</summary>
/// <param name="Turns">The number of rounds until the status ends; -1 if it has no time limit.</param>
public readonly record struct ActiveStatus(Status Status, int Turns)
{
    /// <summary>The number of rounds for a status without a time limit.</summary>
    public const int NoLimit = -1;

    public bool HasLimit => Turns >= 0;
}

public partial class Being
{
    readonly List<ActiveStatus> statuses = [];

    public IReadOnlyList<ActiveStatus> Statuses => statuses;

    public bool HasStatus(Status status)
    {
        // This is called very often, so it must not allocate memory.
        foreach (var (active, _) in statuses)
            if (active == status) return true;
        return false;
    }

    /// <summary>Whether a bad status has an effect on the being every round, such as poison.</summary>
    internal bool IsHurtEachRound => statuses.Exists(static active => active.Status.Each.Length > 0 && active.Status.Sort == StatusSort.Bad);

    /// <summary>Whether the being cannot act because of a status that a wound can end.</summary>
    public bool IsAsleep => !CanAct && statuses.Exists(static active => active.Status.Shaken > 0 && (active.Status.Bans & Bans.Act) != 0);

    /// <summary>Returns a status that forbids the being at least one of the given actions; null if there is none.</summary>
    public Status? Hindrance(Bans bans) => statuses.Find(active => (active.Status.Bans & bans) != 0).Status;

    /// <summary>Returns whether the being can get a status. A stronger status of the same group keeps it away.</summary>
    public bool IsOpenTo(Status status)
    {
        if (!IsAlive || Species.Immune.Contains(status)) return false;
        if (Species.Boss && status.BossTurns < 0) return false;
        return !statuses.Exists(active => AreInOneGroup(active.Status, status) && active.Status.Strength > status.Strength);
    }

    static bool AreInOneGroup(Status one, Status other) => one.Group != "" && one.Group == other.Group;

    public void AddStatus(Status status)
    {
        if (!IsOpenTo(status))
        {
            if (IsAlive) run.AddEvent(new Resisted(Id, status.Code));
            return;
        }
        int turns = RollTurns(status);
        statuses.RemoveAll(active => active.Status == status || AreInOneGroup(active.Status, status));
        statuses.Add(new(status, turns));
        UpdateValues();
        run.AddEvent(new StatusBegan(Id, status.Code));
        if (status.Sort is StatusSort.Bad or StatusSort.Weak) Chain.UseSkills(run, this, Occasion.Afflicted);
    }

    /// <summary>Returns for how many rounds the being will have a status.</summary>
    int RollTurns(Status status)
    {
        if (Species.Boss && status.BossTurns > 0) return status.BossTurns;
        return status.Turns.High == 0 ? ActiveStatus.NoLimit : status.Turns.Roll(run.Dice);
    }

    /// <summary>Puts the being to sleep without a time limit. Any wound wakes it.</summary>
    internal void FallAsleep()
    {
        statuses.RemoveAll(active => active.Status.Group == run.Tables.Nap.Group);
        statuses.Add(new(run.Tables.Nap, ActiveStatus.NoLimit));
        UpdateValues();
    }

    public void EndStatus(Status status)
    {
        if (statuses.RemoveAll(active => active.Status == status) == 0) return;
        UpdateValues();
        run.AddEvent(new StatusEnded(Id, status.Code));
    }

    /// <summary>Ends all statuses of a sort.</summary>
    public void EndStatuses(StatusSort sort)
    {
        foreach (var active in statuses.FindAll(active => active.Status.Sort == sort)) EndStatus(active.Status);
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
        bool changesNothing = !statuses.Exists(static active => active.HasLimit || active.Status.Each.Length > 0);
        if (changesNothing) return;
        foreach (var active in statuses.ToArray())
        {
            // The effect of another status may have ended this one.
            if (!HasStatus(active.Status)) continue;
            // "Each" contains the effects of each round. No being causes them, so they count as deeds of fate.
            foreach (var effect in active.Status.Each) effect.ApplyTo(Deed.OfFate(run, this), this);
            if (IsAlive && active.HasLimit) CountDown(active);
            if (!IsAlive) return;
        }
    }

    /// <summary>Shortens a status by one round. At its end, some statuses make the being use a skill, such as blowing itself up.</summary>
    void CountDown(ActiveStatus active)
    {
        var status = active.Status;
        int index = statuses.FindIndex(other => other.Status == status);
        if (index < 0) return;
        int turnsLeft = active.Turns - 1;
        statuses[index] = new(status, turnsLeft);
        // "Last" is the skill that the being uses when the time of the status is over.
        if (status.Last != null) run.AddEvent(new CountedDown(Id, status.Code, turnsLeft));
        if (turnsLeft > 0) return;
        EndStatus(status);
        if (status.Last is not { } lastSkill) return;
        run.AddEvent(new Acted(Id, lastSkill.Code, Facing));
        new Deed(run, lastSkill, this, Facing).Perform();
    }
}
