namespace Quorlane.Rules;

/// <summary>A status of a being.</summary>
/// <param name="Turns">The number of rounds until the status ends; -1 if it has no time limit.</param>
public readonly record struct Borne(Status Status, int Turns);

public partial class Being
{
    readonly List<Borne> statuses = [];

    public IReadOnlyList<Borne> Statuses => statuses;

    public bool Bears(Status status)
    {
        // This is called very often, so it must not allocate memory.
        foreach (var (borne, _) in statuses)
            if (borne == status) return true;
        return false;
    }

    /// <summary>Whether a bad status takes life or the like from the being every round.</summary>
    internal bool IsGnawed => statuses.Exists(static borne => borne.Status.Each.Length > 0 && borne.Status.Sort == StatusSort.Bad);

    /// <summary>Whether the being cannot act because of a status that a wound can end.</summary>
    public bool IsAsleep => (Bans & Bans.Act) != 0 && statuses.Exists(static borne => borne.Status is { Shaken: > 0 } status && (status.Bans & Bans.Act) != 0);

    /// <summary>Returns the status that forbids something to the being; null if there is none.</summary>
    public Status? Hindrance(Bans bans) => statuses.Find(borne => (borne.Status.Bans & bans) != 0).Status;

    /// <summary>Returns whether the being can get a status. Some species are immune, and a stronger status of the same group keeps weaker ones away.</summary>
    public bool IsOpenTo(Status status) => IsAlive && !(Species.Boss && status.BossTurns < 0) && !Species.Immune.Contains(status)
        && !statuses.Exists(borne => borne.Status.Group != "" && borne.Status.Group == status.Group && borne.Status.Strength > status.Strength);

    public void Catch(Status status)
    {
        if (!IsOpenTo(status))
        {
            if (IsAlive) run.Tell(new Resisted(Id, status.Code));
            return;
        }
        int turns = Species.Boss && status.BossTurns > 0 ? status.BossTurns : status.Turns.High == 0 ? -1 : status.Turns.Roll(run.Dice);
        statuses.RemoveAll(borne => borne.Status == status || borne.Status.Group != "" && borne.Status.Group == status.Group);
        statuses.Add(new(status, turns));
        Refresh();
        run.Tell(new StatusBegan(Id, status.Code));
        if (status.Sort is StatusSort.Bad or StatusSort.Weak) Chain.Follow(run, this, Occasion.Afflicted);
    }

    /// <summary>Puts the being to sleep without a time limit. Any wound wakes it.</summary>
    internal void Nap()
    {
        statuses.RemoveAll(borne => borne.Status.Group == run.Tables.Nap.Group);
        statuses.Add(new(run.Tables.Nap, -1));
        Refresh();
    }

    public void Lose(Status status)
    {
        if (statuses.RemoveAll(borne => borne.Status == status) == 0) return;
        Refresh();
        run.Tell(new StatusEnded(Id, status.Code));
    }

    /// <summary>Ends all statuses of a sort.</summary>
    public void Lose(StatusSort sort)
    {
        foreach (var borne in statuses.FindAll(borne => borne.Status.Sort == sort)) Lose(borne.Status);
    }

    /// <summary>Ends statuses such as sleep by chance, after a wound.</summary>
    void ShakeOff()
    {
        foreach (var (status, _) in statuses.ToArray())
            if (status.Shaken > 0 && run.Dice.Chance(status.Shaken)) Lose(status);
    }

    /// <summary>Lets each status have its effect for one round, and ends those whose time is over.</summary>
    internal void BearOn()
    {
        if (!statuses.Exists(static borne => borne.Turns >= 0 || borne.Status.Each.Length > 0)) return;
        foreach (var (status, turns) in statuses.ToArray())
        {
            if (!Bears(status)) continue;
            foreach (var effect in status.Each) effect.Touch(Deed.OfFate(run, this), this);
            if (!IsAlive) return;
            if (turns < 0) continue;
            int at = statuses.FindIndex(borne => borne.Status == status);
            if (at < 0) continue;
            statuses[at] = new(status, turns - 1);
            if (status.Last != null) run.Tell(new CountedDown(Id, status.Code, turns - 1));
            if (turns > 1) continue;
            Lose(status);
            if (status.Last is not { } last) continue;
            run.Tell(new Acted(Id, last.Code, Facing));
            new Deed(run, last, this, Facing).Perform();
            if (!IsAlive) return;
        }
    }
}
