namespace Quorlane.Rules;

/// <summary>The use of a skill, an item or a trap: by which being, in which direction, and on which targets.</summary>
public sealed class Deed(Run run, Power power, Being by, Direction facing, Being? chosen = null, Item? item = null, Item? chosenItem = null)
{
    /// <summary>The lowest chance to hit, in percent.</summary>
    internal const int MinHit = 20;
    /// <summary>The highest chance to hit a foe who can act, in percent.</summary>
    const int MaxHit = 98;
    /// <summary>By how many percentage points the chance to hit rises or falls at most, if attacker and target differ in agility.</summary>
    const int HitByAgility = 40;

    readonly List<Being> targets = [];

    public Run Run { get; } = run;
    public Power Power { get; } = power;
    /// <summary>The being that uses the skill or item. For a trap, the being that stepped on it.</summary>
    public Being By { get; } = by;
    public Direction Facing { get; } = facing;
    /// <summary>The item that is used; null for skills.</summary>
    public Item? Item { get; } = item;
    /// <summary>The item in the bag on which <see cref="Item"/> is used; null if there is none.</summary>
    public Item? ChosenItem { get; } = chosenItem;
    /// <summary>The cell where the effect starts.</summary>
    public Cell From { get; init; } = by.At;
    /// <summary>The strength of the effects in percent. Blessed items and charged blows are stronger, tainted items are weaker.</summary>
    public int Strength { get; set; } = 100;
    /// <summary>The being that counts as the attacker; null for traps and chests.</summary>
    public Being? Attacker => Power is ItemType { Kind: ItemKind.Trap or ItemKind.Chest } ? null : By;
    /// <summary>The beings that were hit; empty before the deed is performed.</summary>
    public IReadOnlyList<Being> Targets => targets;

    /// <summary>Returns a deed that no being causes, for effects of hunger, poison and time on a victim.</summary>
    public static Deed OfFate(Run run, Being victim) => new(run, run.Tables.Fate, victim, victim.Facing);

    public bool IsOfFate => Power == Run.Tables.Fate;
    /// <summary>Whether the deed happens by itself, as effects of statuses and automatic skills do.</summary>
    public bool IsAutomatic => IsOfFate || Power is Skill { When: not Occasion.Chosen };

    /// <summary>Finds the beings that the deed reaches. If the deed only affects one random being, picks this being.</summary>
    void FindTargets()
    {
        if (Power.Reach.Shape == Shape.Friend) targets.Add(chosen ?? By);
        else Power.Reach.FindBeings(Run.Floor, By, From, Facing, targets);
        targets.RemoveAll(being => !IsMeantFor(being));
        // Add a bystander only if a member attacks this bystander on purpose. Other attacks are not meant for bystanders.
        if (targets.Count == 0 && StruckBystander() is { } bystander) targets.Add(bystander);
        // If the shape is "Any", the deed only affects one of the targets. Pick this target by chance.
        bool reachesOnlyOne = Power.Reach.Shape == Shape.Any;
        if (!reachesOnlyOne || targets.Count <= 1) return;
        var picked = Run.Dice.Pick(targets);
        targets.RemoveAll(being => being != picked);
    }

    /// <summary>Returns the bystander that a member attacks on purpose with a plain attack; null if there is none.</summary>
    Being? StruckBystander()
    {
        bool isOnPurpose = Power == By.Strike && Run.Party.IsPlayerControlled(By) && !By.Traits.HasFlag(Traits.Dazed);
        if (!isOnPurpose || !Run.Floor.Ground.IsCornerFree(From, Facing)) return null;
        return Run.Floor.BeingAt(From.Step(Facing)) is { Side: Side.Bystanders } bystander ? bystander : null;
    }

    /// <summary>Adds an event if an item had no effect on a being. For a skill without an effect, the player gets no message.</summary>
    public void TellNoEffect(Being target)
    {
        if (Item != null) Run.AddEvent(new Withstood(target.Id));
    }

    /// <summary>Applies all effects to every being in reach.</summary>
    public void Perform()
    {
        FindTargets();
        ApplyTo(targets);
    }

    /// <summary>Applies all effects to one being, even if the deed could reach more.</summary>
    public void PerformOn(Being target) => ApplyTo([target]);

    void ApplyTo(List<Being> reached)
    {
        if (Power.Hit > 0) RemoveMissed(reached);
        // Cure first. If that ends the state of a zombie, the other effects heal the being instead of wounding it.
        foreach (var effect in Power.Effects.OrderByDescending(effect => effect is Cure))
        {
            effect.Apply(this, reached);
            if (Run.Ending != null) return;
        }
    }

    /// <summary>Decides by chance which foes the deed misses, and removes these foes from the list.</summary>
    void RemoveMissed(List<Being> reached)
    {
        foreach (var missed in reached.FindAll(target => target.IsFoeOf(By) && !RollHit(target)))
        {
            reached.Remove(missed);
            Run.AddEvent(new Missed(missed.Id, By.Id));
        }
    }

    bool IsMeantFor(Being being) => Power.Aim switch
    {
        // Foes is the default aim, so even food has it. Ignore this aim if the deed can only reach friends, and affect everyone in reach.
        Aim.Foes => Power.Reach.IsForFriends || being.IsFoeOf(By) || IsHitByMistake(being),
        Aim.Friends => being.Side == By.Side,
        _ => true,
    };

    /// <summary>Returns whether an attack hits this being by mistake, because the attacker is dazed or raging and also hits friends.</summary>
    bool IsHitByMistake(Being being) => By.HitsFriends && being != By && being.Side != Side.Bystanders;

    /// <summary>Decides by chance whether the deed hits a foe.</summary>
    bool RollHit(Being target)
    {
        if (By.Traits.HasFlag(Traits.Blind)) return Run.Dice.Chance(MinHit);
        // A foe who cannot act is always hit.
        if (!target.CanAct) return true;
        int chance = Power.Hit + HitByAgility * By.EdgeOver(target, Stat.Agility) / 100;
        return Run.Dice.Chance(Math.Clamp(chance, MinHit, MaxHit));
    }
}
