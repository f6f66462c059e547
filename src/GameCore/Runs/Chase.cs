using Quorlane.Rules;

namespace Quorlane.GameCore.Runs;

/// <summary>The way to somebody, who may move. It ends with a blow, or when he gets away.</summary>
sealed class Chase(Run run, Scout scout, Being prey) : Walk(run, scout, prey.At)
{
    /// <summary>Steps that the party goes after him without coming nearer.</summary>
    const int MostInVain = 3;

    int least = int.MaxValue, inVain;
    bool hasWaited;

    public override Being? Prey => prey;
    /// <summary>The next thing that happens is a blow.</summary>
    bool IsAtHand => Scout.GetsAt(Walker, prey);

    protected override Command? Choose()
    {
        if (!Run.Floor.Beings.Contains(prey)) return prey.IsAlive ? GiveUp() : null;
        if (IsAtHand && prey.Side == Side.Bystanders && prey == Run.Shop?.Keeper)
        {
            var refusal = Run.Check(new(Act.Pay));
            if (refusal is Refusal.None or Refusal.Forbidden) return new(Act.Pay);
            // Whoever owes her nothing hears how she sells, and whoever owes too much how to get out of it.
            Reason = refusal == Refusal.TooFewPoints ? Stop.Debt : Stop.Keeper;
            return new(Act.Face, Facing: Walker.At.Toward(prey.At));
        }
        if (IsAtHand && prey.Side == Side.Monsters) return new(Act.Strike, Facing: Walker.At.Toward(prey.At));
        // Whoever is out of sight is still looked for where he was last.
        if (Run.Sees(prey)) Goal = prey.At;
        // The party lets him come once, and strikes him then. Where everybody gets orders, somebody else may be meant to.
        if (!hasWaited && !Run.Party.AllTakeOrders && Scout.Awaits(prey))
        {
            hasWaited = true;
            return new(Act.Wait);
        }
        var command = base.Choose();
        if (IsPushing(command))
        {
            // The friend may have come there since the party set out.
            LookForWay();
            command = base.Choose();
        }
        // Nobody pushes a friend out of the fight. Whoever wants that touches the friend.
        if (IsPushing(command))
        {
            Reason = Stop.Friend;
            return Look();
        }
        if (Left < least) (least, inVain) = (Left, 0);
        return command == null && Trodden.Count > 1 || ++inVain > MostInVain ? GiveUp() : command;
    }

    bool IsPushing(Command? command) => command is { Act: Act.Step or Act.Tread, Facing: { } way } && Scout.IsFightersPlace(Walker.At.Step(way));

    protected override Command? Look() => Run.Floor.Beings.Contains(prey) ? base.Look() : null;

    protected override Command? GiveUp()
    {
        Reason ??= Stop.Away;
        return null;
    }
}
