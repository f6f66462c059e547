using Quorlane.Rules;

namespace Quorlane.GameCore.Runs;

/// <summary>The way to a being, who may move. It ends with a blow, with talk to a shopkeeper, or when the being gets away.</summary>
sealed class Chase(Run run, Scout scout, Being prey) : Walk(run, scout, prey.At)
{
    /// <summary>Steps that the party follows without coming nearer.</summary>
    const int MaxStepsInVain = 3;

    int fewestStepsLeft = int.MaxValue, stepsInVain;
    bool hasWaited;

    public override Being? Prey => prey;
    bool IsInReach => Scout.CanStrike(Walker, prey);

    protected override Command? ChooseCommand()
    {
        if (!Run.Floor.Beings.Contains(prey)) return prey.IsAlive ? GiveUp() : null;
        if (IsInReach && prey == Run.Shop?.Keeper && prey.Side == Side.Bystanders) return PayOrFace();
        if (IsInReach && prey.Side == Side.Monsters) return new(Act.Strike, Facing: Walker.At.DirectionTo(prey.At));
        // A being that is out of sight is still looked for where it was seen last.
        if (Run.Sees(prey)) Goal = prey.At;
        // Wait once for a foe who is about to come, because the party then strikes first. While all members take orders, the player decides that himself.
        if (!hasWaited && !Run.Party.AllTakeOrders && Scout.ShouldAwait(prey))
        {
            hasWaited = true;
            return new(Act.Wait);
        }
        var command = base.ChooseCommand();
        if (PushesFriend(command))
        {
            // A friend may have moved onto the route since it was found, so find another one.
            DropRoute();
            command = base.ChooseCommand();
        }
        // A friend is not pushed out of a fight. For that the player has to tap the friend.
        if (PushesFriend(command))
        {
            Reason = Stop.Friend;
            return FaceGoal();
        }
        return IsHopeless(command) ? GiveUp() : command;
    }

    /// <summary>Pays a shopkeeper. If there is nothing to pay, or too little money, the player hears how the shop works instead.</summary>
    Command PayOrFace()
    {
        var refusal = Run.Check(new(Act.Pay));
        if (refusal is Refusal.None or Refusal.Forbidden) return new(Act.Pay);
        Reason = refusal == Refusal.TooFewPoints ? Stop.Debt : Stop.Keeper;
        return new(Act.Face, Facing: Walker.At.DirectionTo(prey.At));
    }

    /// <summary>Counts the steps that brought the party no nearer, and returns whether there were too many, or no way goes on.</summary>
    bool IsHopeless(Command? command)
    {
        if (StepsLeft < fewestStepsLeft)
        {
            fewestStepsLeft = StepsLeft;
            stepsInVain = 0;
        }
        if (command == null && Visited.Count > 1) return true;
        stepsInVain++;
        return stepsInVain > MaxStepsInVain;
    }

    bool PushesFriend(Command? command) => command is { Act: Act.Step or Act.Tread, Facing: { } direction } && Scout.IsFightersPlace(Walker.At.Step(direction));

    protected override Command? FaceGoal() => Run.Floor.Beings.Contains(prey) ? base.FaceGoal() : null;

    protected override Command? GiveUp()
    {
        Reason ??= Stop.Away;
        return null;
    }
}
