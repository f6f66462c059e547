namespace Quorlane.Rules;

/// <summary>Lays a status on somebody: "inflict poison 30%".</summary>
public sealed record Inflict(Status Status, int Chance = 100) : Effect
{
    public override Purpose Purpose => Status.Sort is StatusSort.Bad or StatusSort.Weak ? Purpose.Harm : Purpose.Support;

    public override void Touch(Deed deed, Being target)
    {
        if (deed.Run.Dice.Chance(Chance)) target.Catch(Status);
    }

    /// <summary>Nobody is so fond of a skill that he would do what is done already, such as lighting a fuse that burns, or take somebody's sleep for it.</summary>
    public override int Worth(Being by, Being target) =>
        target.Bears(Status) || !target.IsOpenTo(Status) || target.IsAsleep && target.Hindrance(Bans.Act)!.Group == Status.Group ? -Tactics.BonusForMonsterSkill
        : Status.Bans.HasFlag(Bans.Act) ? Chance * target.Hp / Math.Max(1, target.MaxHp) : Chance * 45 / 100;
}

/// <summary>Ends all statuses of a sort: "cure bad".</summary>
public sealed record Cure(StatusSort Sort) : Effect
{
    public override Purpose Purpose => Sort is StatusSort.Bad or StatusSort.Weak ? Purpose.Cure : Purpose.Harm;
    public override void Touch(Deed deed, Being target) => target.Lose(Sort);

    public override int Worth(Being by, Being target)
    {
        int worth = 0;
        foreach (var (status, _) in target.Statuses)
            if (status.Sort == Sort) worth += status.Bans != Bans.None || status.Each.Length > 0 ? 110 : 40;
        return worth;
    }

    public override int Lack(Being target) => target.Statuses.Any(borne => borne.Status.Sort == Sort) ? 100 : 0;
}

/// <summary>Changes the level.</summary>
public sealed record Level(int Levels) : Effect
{
    public override void Touch(Deed deed, Being target) => target.Rise(Levels);
    public override int Lack(Being target) => target.MaxLevel - target.Level;
}

/// <summary>Turns a monster into another that lives here. In a wall or in the water, that one could not stand.</summary>
public sealed record Transform : Effect
{
    public override void Touch(Deed deed, Being target)
    {
        if (target.Side != Side.Monsters || target.Species.Boss || deed.Run.Floor.Ground[target.At] is Tile.Wall or Tile.Water || deed.Run.PickSpecies() is not { } species)
        {
            deed.Fail(target);
            return;
        }
        target.Become(species);
        // Nobody is after thieves any more.
        if (deed.Run.Shop?.Keeper == target) deed.Run.Shop.Close(deed.Run);
        deed.Run.Tell(target.Appearance);
    }
}
