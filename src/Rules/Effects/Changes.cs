namespace Quorlane.Rules;

/// <summary>Gives a status to a being, by chance. Tables write: "inflict poison 30%".</summary>
public sealed record Inflict(Status Status, int Chance = 100) : Effect
{
    public override Purpose Purpose => Status.Sort is StatusSort.Bad or StatusSort.Weak ? Purpose.Harm : Purpose.Support;

    public override void ApplyTo(Deed deed, Being target)
    {
        if (deed.Run.Dice.Chance(Chance)) target.AddStatus(Status);
    }

    /// <summary>
    /// Returns the worth of the status for the target. It is negative if the target has the status already, is immune, or would lose its sleep to the status.
    /// So monsters do not waste a skill on it.
    /// </summary>
    public override int Worth(Being by, Being target) =>
        target.HasStatus(Status) || !target.IsOpenTo(Status) || target.IsAsleep && target.Hindrance(Bans.Act)!.Group == Status.Group ? -Tactics.BonusForMonsterSkill
        : Status.Bans.HasFlag(Bans.Act) ? Chance * target.Hp / Math.Max(1, target.MaxHp) : Chance * 45 / 100;
}

/// <summary>Ends all statuses of a sort. Tables write: "cure bad".</summary>
public sealed record Cure(StatusSort Sort) : Effect
{
    public override Purpose Purpose => Sort is StatusSort.Bad or StatusSort.Weak ? Purpose.Cure : Purpose.Harm;
    public override void ApplyTo(Deed deed, Being target) => target.EndStatuses(Sort);

    public override int Worth(Being by, Being target)
    {
        int worth = 0;
        foreach (var (status, _) in target.Statuses)
            if (status.Sort == Sort) worth += status.Bans != Bans.None || status.Each.Length > 0 ? 110 : 40;
        return worth;
    }

    public override int Lack(Being target) => target.Statuses.Any(borne => borne.Status.Sort == Sort) ? 100 : 0;
}

/// <summary>Raises or lowers the level.</summary>
public sealed record Level(int Levels) : Effect
{
    public override void ApplyTo(Deed deed, Being target) => target.ChangeLevel(Levels);
    public override int Lack(Being target) => target.MaxLevel - target.Level;
}

/// <summary>Turns a monster into a random species of this floor. Fails in walls and water, where the new monster might be unable to stand.</summary>
public sealed record Transform : Effect
{
    public override void ApplyTo(Deed deed, Being target)
    {
        if (target.Side != Side.Monsters || target.Species.Boss || deed.Run.Floor.Ground[target.At] is Tile.Wall or Tile.Water || deed.Run.PickSpecies() is not { } species)
        {
            deed.TellNoEffect(target);
            return;
        }
        target.Become(species);
        // A transformed shopkeeper no longer watches the shop or hunts thieves.
        if (deed.Run.Shop?.Keeper == target) deed.Run.Shop.Close(deed.Run);
        deed.Run.AddEvent(target.Appearance);
    }
}
