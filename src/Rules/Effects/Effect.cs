namespace Quorlane.Rules;

/// <summary>What an effect is for. Companions and automatic play use it by the orders that they have for each purpose.</summary>
public enum Purpose : byte { Other, Harm, Heal, Sp, Food, Cure, Revive, Support }

/// <summary>
/// One thing that a skill, an item, a trap or a status does. Tables write it as its name with the parts of its constructor: "damage 120 fire".
/// </summary>
public abstract record Effect
{
    public virtual Purpose Purpose => Purpose.Other;

    /// <summary>Happens once for a deed. Most effects touch everybody whom it reached.</summary>
    public virtual void Happen(Deed deed, IReadOnlyList<Being> targets)
    {
        foreach (var target in targets)
            if (target.IsAlive) Touch(deed, target);
    }

    public virtual void Touch(Deed deed, Being target) { }

    /// <summary>How much it is worth to its doer to touch somebody with it now; a plain blow is worth about 100.</summary>
    public virtual int Worth(Being by, Being target) => 0;

    /// <summary>How much somebody lacks of what it gives, in percent.</summary>
    public virtual int Lack(Being target) => 0;

    /// <summary>The party knows that all is already as it would make it.</summary>
    public virtual bool IsDone(Run run) => false;
}

/// <summary>Touches the doer instead: "self heal 10%".</summary>
public sealed record Self(Effect Effect) : Effect
{
    public override Purpose Purpose => Effect.Purpose;
    public override void Happen(Deed deed, IReadOnlyList<Being> targets) => Effect.Happen(deed, [deed.By]);
}
