using Quorlane.Rules;

namespace Quorlane.GameCore.Runs;

/// <summary>Leads the party to a being, which may move meanwhile, to strike it or to pay a shopkeeper.</summary>
sealed class Chase(Run run, Scout scout, Being prey) : Walk(run, scout, prey.At)
{
    /// <summary>The party gives up if it comes no nearer to the being for this many steps.</summary>
    const int MaxStepsInVain = 3;

    /// <summary>How near the party has come to the being since the chase began, in steps.</summary>
    int fewestStepsLeft = int.MaxValue;
    /// <summary>The number of steps since <see cref="fewestStepsLeft"/> last became smaller.</summary>
    int stepsInVain;
    /// <summary>Whether the party has already waited for the being to come. It does so only once.</summary>
    bool hasWaited;

    public override Being? Prey => prey;
    bool IsInReach => Scout.CanStrike(Walker, prey);

    protected override Command? ChooseCommand()
    {
        bool isGone = !Run.Floor.Beings.Contains(prey);
        // If the being got away, GiveUp reports that. If it has fallen, simply end the walk.
        if (isGone) return prey.IsAlive ? GiveUp() : null;
        if (IsInReach && IsFriendlyShopkeeper) return PayOrFace();
        if (IsInReach && prey.IsMonster) return new(Act.Strike, Facing: Walker.At.DirectionTo(prey.At));
        // If the being is out of sight, keep the old goal, where it was last seen.
        if (Run.Sees(prey)) Goal = prey.At;
        if (ShouldLetPreyCome())
        {
            hasWaited = true;
            return new(Act.Wait);
        }
        return GoToPrey();
    }

    /// <summary>Returns the next step to the being. Gives up if there is no way any more, or if the way does not become shorter.</summary>
    Command? GoToPrey()
    {
        var command = ChooseStep();
        // A friend who is fighting stands in the way. To change places with him, the player has to tap him.
        if (LeadsToFightingFriend(command))
        {
            StopReason = Stop.Friend;
            return FaceGoal();
        }
        bool hasMoved = Visited.Count > 1;
        // The way is only lost if the party has moved. If it could not even take a first step, do not report that the being got away.
        bool hasLostWay = command == null && hasMoved;
        UpdateStepsInVain();
        if (hasLostWay || stepsInVain > MaxStepsInVain) return GiveUp();
        return command;
    }

    /// <summary>Whether the party follows a shopkeeper who is still friendly. After a theft or an attack, he is a foe.</summary>
    bool IsFriendlyShopkeeper => prey == Run.Shop?.Keeper && prey.Side == Side.Bystanders;

    /// <summary>Returns whether the party waits one turn for an approaching foe, to strike first. It does so only once.</summary>
    bool ShouldLetPreyCome() => !hasWaited && !Run.Party.AllTakeOrders && Scout.ShouldAwait(prey);

    /// <summary>Returns the next step. If a friend has moved onto the route since it was found, finds another route first.</summary>
    Command? ChooseStep()
    {
        var command = base.ChooseCommand();
        if (!LeadsToFightingFriend(command)) return command;
        DropRoute();
        return base.ChooseCommand();
    }

    /// <summary>Returns the command to pay a shopkeeper, or else to face him if the party owes nothing or lacks money.</summary>
    Command PayOrFace()
    {
        var refusal = Run.Check(new(Act.Pay));
        // Try to pay even if a status forbids it. The caller then tells the player which status that is.
        if (refusal is Refusal.None or Refusal.Forbidden) return new(Act.Pay);
        StopReason = refusal == Refusal.TooFewPoints ? Stop.Debt : Stop.Keeper;
        return new(Act.Face, Facing: Walker.At.DirectionTo(prey.At));
    }

    /// <summary>Counts the steps since the party was last nearer to the being than ever before.</summary>
    void UpdateStepsInVain()
    {
        if (StepsLeft < fewestStepsLeft)
        {
            fewestStepsLeft = StepsLeft;
            stepsInVain = 0;
        }
        // Count the step that the party is about to take. If this step brings the party nearer, the next call resets the number.
        stepsInVain++;
    }

    bool LeadsToFightingFriend(Command? command)
    {
        if (command is not { Act: Act.Step or Act.Tread, Facing: { } direction }) return false;
        return Scout.HasFightingFriend(Walker.At.Step(direction));
    }

    protected override Command? FaceGoal() => Run.Floor.Beings.Contains(prey) ? base.FaceGoal() : null;

    protected override Command? GiveUp()
    {
        StopReason ??= Stop.Away;
        return null;
    }
}
