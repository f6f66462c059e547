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
    bool IsInReach => Scout.CanStrike(Walker, prey);

    protected override Command? ChooseCommand()
    {
        if (!Run.Floor.Beings.Contains(prey)) return prey.IsAlive ? GiveUp() : null;
        if (IsInReach && prey.Side == Side.Bystanders && prey == Run.Shop?.Keeper)
        {
            var refusal = Run.Check(new(Act.Pay));
            if (refusal is Refusal.None or Refusal.Forbidden) return new(Act.Pay);
            // Whoever owes her nothing hears how she sells, and whoever owes too much how to get out of it.
            Reason = refusal == Refusal.TooFewPoints ? Stop.Debt : Stop.Keeper;
            return new(Act.Face, Facing: Walker.At.DirectionTo(prey.At));
        }
        if (IsInReach && prey.Side == Side.Monsters) return new(Act.Strike, Facing: Walker.At.DirectionTo(prey.At));
        // Whoever is out of sight is still looked for where he was last.
        if (Run.Sees(prey)) Goal = prey.At;
        // The party lets him come once, and strikes him then. Where everybody gets orders, somebody else may be meant to.
        if (!hasWaited && !Run.Party.AllTakeOrders && Scout.ShouldAwait(prey))
        {
            hasWaited = true;
            return new(Act.Wait);
        }
        var command = base.ChooseCommand();
        if (IsPushing(command))
        {
            // The friend may have come there since the party set out.
            DropRoute();
            command = base.ChooseCommand();
        }
        // Nobody pushes a friend out of the fight. Whoever wants that touches the friend.
        if (IsPushing(command))
        {
            Reason = Stop.Friend;
            return FaceGoal();
        }
        if (StepsLeft < least) (least, inVain) = (StepsLeft, 0);
        return command == null && Visited.Count > 1 || ++inVain > MostInVain ? GiveUp() : command;
    }

    bool IsPushing(Command? command) => command is { Act: Act.Step or Act.Tread, Facing: { } way } && Scout.IsFightersPlace(Walker.At.Step(way));

    protected override Command? FaceGoal() => Run.Floor.Beings.Contains(prey) ? base.FaceGoal() : null;

    protected override Command? GiveUp()
    {
        Reason ??= Stop.Away;
        return null;
    }
}
