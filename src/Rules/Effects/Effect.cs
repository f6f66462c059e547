namespace Quorlane.Rules;

/// <summary>What an effect is for. The player's orders to companions refer to these purposes, and so does automatic play.</summary>
public enum Purpose : byte { Other, Harm, Heal, Sp, Food, Cure, Revive, Support }

/// <summary>One effect of a skill, an item, a trap or a status. The data tables contain its name and its arguments: "damage 120 fire".</summary>
public abstract record Effect
{
    public virtual Purpose Purpose => Purpose.Other;

    /// <summary>
    /// Applies the effect of a deed to its targets. Most effects affect each living target in the same way, and only override <see cref="ApplyTo"/>.
    /// </summary>
    public virtual void Apply(Deed deed, IReadOnlyList<Being> targets)
    {
        foreach (var target in targets)
            if (target.IsAlive) ApplyTo(deed, target);
    }

    public virtual void ApplyTo(Deed deed, Being target) { }

    /// <summary>Returns how useful the effect on a target is for the being that causes it. A plain blow is worth about 100.</summary>
    public virtual int Worth(Being by, Being target) => 0;

    /// <summary>Returns how much a target needs the effect, for example the percentage of life that it lacks; 0 for no need.</summary>
    public virtual int NeedOf(Being target) => 0;

    /// <summary>Returns whether the party knows that the effect would change nothing, such as light in a lit room.</summary>
    public virtual bool WouldChangeNothing(Run run) => false;
}

/// <summary>Applies another effect to the user instead of the targets. Written as "self heal 10%" in the data tables, for example.</summary>
public sealed record Self(Effect Effect) : Effect
{
    public override Purpose Purpose => Effect.Purpose;
    public override void Apply(Deed deed, IReadOnlyList<Being> targets) => Effect.Apply(deed, [deed.By]);
}
