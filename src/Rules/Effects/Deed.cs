namespace Quorlane.Rules;

/// <summary>Somebody brings a skill, an item or a trap to use: who, in which direction, and on whom.</summary>
public sealed class Deed(Run run, Power power, Being by, Direction facing, Being? chosen = null, Item? item = null, Item? chosenItem = null)
{
    /// <summary>Nothing can be dodged for sure, and nobody hits for sure.</summary>
    internal const int MinHit = 20;
    const int MaxHit = 98;

    readonly List<Being> targets = [];

    public Run Run { get; } = run;
    public Power Power { get; } = power;
    /// <summary>Who does it; for a trap, who stepped on it.</summary>
    public Being By { get; } = by;
    public Direction Facing { get; } = facing;
    /// <summary>The item that is used.</summary>
    public Item? Item { get; } = item;
    /// <summary>The item that it is used on.</summary>
    public Item? ChosenItem { get; } = chosenItem;
    /// <summary>Where it starts.</summary>
    public Cell From { get; init; } = by.At;
    /// <summary>In percent: blessings and charges make a deed stronger, taint makes it weaker.</summary>
    public int Strength { get; set; } = 100;
    /// <summary>Who is to blame for wounds. Nobody is for traps.</summary>
    public Being? Culprit => Power is ItemType { Kind: ItemKind.Trap or ItemKind.Chest } ? null : By;
    /// <summary>Whom it has hit, once it was performed.</summary>
    public IReadOnlyList<Being> Targets => targets;

    /// <summary>What hunger, poison and time do.</summary>
    public static Deed OfFate(Run run, Being victim) => new(run, run.Tables.Fate, victim, victim.Facing);

    public bool IsOfFate => Power == Run.Tables.Fate;
    /// <summary>Nobody has decided on it.</summary>
    public bool ComesByItself => IsOfFate || Power is Skill { When: not Occasion.Chosen };

    /// <summary>Finds whom it reaches. Dice decide which of several, if it is for one alone.</summary>
    void FindTargets()
    {
        if (Power.Reach.Shape == Shape.Friend) targets.Add(chosen ?? By);
        else Power.Reach.Find(Run.Floor, By, From, Facing, targets);
        targets.RemoveAll(being => !IsMeantFor(being));
        // Whoever strikes at a bystander and reaches nobody else means it, unless he does not know where he strikes.
        if (targets.Count == 0 && Power == By.Strike && Run.Party.Commands(By) && !By.Traits.HasFlag(Traits.Dazed)
            && Run.Floor.BeingAt(From.Step(Facing)) is { Side: Side.Bystanders } meant && Run.Floor.Ground.IsCornerFree(From, Facing)) targets.Add(meant);
        if (Power.Reach.Shape == Shape.Any && targets.Count > 1)
        {
            var picked = Run.Dice.Pick(targets);
            targets.RemoveAll(being => being != picked);
        }
    }

    /// <summary>Nothing comes of it. After a blow, nobody needs to hear that.</summary>
    public void Fail(Being target)
    {
        if (Item != null) Run.Tell(new Withstood(target.Id));
    }

    /// <summary>Does it to all whom it reaches.</summary>
    public void Perform()
    {
        FindTargets();
        On(targets);
    }

    /// <summary>Does it to one being, however far it reaches else.</summary>
    public void PerformOn(Being target) => On([target]);

    void On(List<Being> reached)
    {
        if (Power.Hit > 0)
            foreach (var missed in reached.FindAll(target => target.IsFoeOf(By) && !Hits(target)))
            {
                reached.Remove(missed);
                Run.Tell(new Missed(missed.Id, By.Id));
            }
        // Whoever is no zombie any more is healed, and not wounded by it.
        foreach (var effect in Power.Effects.OrderByDescending(effect => effect is Cure))
        {
            effect.Happen(this, reached);
            if (Run.Ending != null) return;
        }
    }

    bool IsMeantFor(Being being) => Power.Aim switch
    {
        Aim.Foes => Power.Reach.IsForFriends || being.IsFoeOf(By) || IsAstray(being),
        Aim.Friends => being.Side == By.Side,
        _ => true,
    };

    bool IsAstray(Being being) => being != By && being.Side != Side.Bystanders && By.HitsFriends;

    bool Hits(Being target)
    {
        if (By.Traits.HasFlag(Traits.Blind)) return Run.Dice.Chance(MinHit);
        if (target.Bans.HasFlag(Bans.Act)) return true;
        return Run.Dice.Chance(Math.Clamp(Power.Hit + 40 * By.EdgeOver(target, Stat.Agility) / 100, MinHit, MaxHit));
    }
}
