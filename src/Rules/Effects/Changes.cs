namespace Quorlane.Rules;

/// <summary>Gives a status to a being, by chance. Written as "inflict poison 30%" in the data tables.</summary>
public sealed record Inflict(Status Status, int Chance = 100) : Effect
{
    /// <summary>The worth of giving a status that the target gets for certain. At a chance of 50%, it is worth half as much.</summary>
    const int WorthIfCertain = 45;

    public override Purpose Purpose => Status.Sort is StatusSort.Bad or StatusSort.Weak ? Purpose.Harm : Purpose.Support;

    public override void ApplyTo(Deed deed, Being target)
    {
        if (deed.Run.Dice.Chance(Chance)) target.AddStatus(Status);
    }

    /// <summary>Returns the worth of inflicting the status. Negative if it would be useless, so that no skill is wasted.</summary>
    public override int Worth(Being by, Being target)
    {
        if (target.HasStatus(Status) || !target.IsOpenTo(Status) || WouldEndSleep(target)) return -Tactics.BonusForMonsterSkill;
        // A status that keeps the target from acting is worth most against a target with full life.
        if (Status.Bans.HasFlag(Bans.Act)) return Chance * target.Hp / Math.Max(1, target.MaxHp);
        return Chance * WorthIfCertain / 100;
    }

    /// <summary>Returns whether the target sleeps, and the status would replace its sleep.</summary>
    bool WouldEndSleep(Being target) => target.IsAsleep && target.Hindrance(Bans.Act)!.Group == Status.Group;
}

/// <summary>Ends all statuses of one sort, such as all bad ones. Written as "cure bad" in the data tables.</summary>
public sealed record Cure(StatusSort Sort) : Effect
{
    /// <summary>The worth of ending a serious status, which forbids actions or has an effect in each round. A plain attack is worth about 100.</summary>
    const int WorthOfSerious = 110;
    /// <summary>The worth of ending a mild status, which neither forbids actions nor has an effect in each round.</summary>
    const int WorthOfMild = 40;

    public override Purpose Purpose => Sort is StatusSort.Bad or StatusSort.Weak ? Purpose.Cure : Purpose.Harm;
    public override void ApplyTo(Deed deed, Being target) => target.EndStatuses(Sort);

    public override int Worth(Being by, Being target)
    {
        // This effect cures the target of all statuses of one sort. Add up what each cured status is worth.
        int worth = 0;
        foreach (var (status, _) in target.Statuses)
        {
            bool isCured = status.Sort == Sort;
            if (!isCured) continue;
            bool forbidsActions = status.Bans != Bans.None;
            var effectsEachRound = status.Each;
            bool isSerious = forbidsActions || effectsEachRound.Length > 0;
            worth += isSerious ? WorthOfSerious : WorthOfMild;
        }
        return worth;
    }

    public override int NeedOf(Being target) => target.Statuses.Any(borne => borne.Status.Sort == Sort) ? 100 : 0;
}

/// <summary>Raises or lowers the level.</summary>
public sealed record Level(int Levels) : Effect
{
    public override void ApplyTo(Deed deed, Being target) => target.ChangeLevel(Levels);
    public override int NeedOf(Being target) => target.MaxLevel - target.Level;
}

/// <summary>Turns a monster into a random species of this floor. Fails in walls and water, where it might be unable to stand.</summary>
public sealed record Transform : Effect
{
    public override void ApplyTo(Deed deed, Being target)
    {
        bool canChange = target.IsMonster && !target.Species.Boss && deed.Run.Floor.Ground[target.At] is not (Tile.Wall or Tile.Water);
        var species = canChange ? deed.Run.PickSpecies() : null;
        if (species == null)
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
