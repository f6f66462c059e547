using Quorlane.Rules;
using static Quorlane.Records.MESSAGE_MD_DUNGEON;

namespace Quorlane.GameCore.Runs;

/// <summary>A reason why the party stops on its way.</summary>
/// <param name="holdFactorToGoOn">How long a finger must stay down until the party follows it again, in multiples of the long-tap time.</param>
/// <param name="line">The line that the game's log shows; null if the player sees the reason himself.</param>
/// <param name="place">The cell that the line is about; null if there is none.</param>
sealed class Stop(float holdFactorToGoOn, MESSAGE_MD_DUNGEON? line = null, Cell? place = null)
{
    /// <summary>After a harmless stop, such as at a door, the party goes on if the finger rests this long, in multiples of the long-tap time.</summary>
    public const float ShortHold = 1.5f;
    /// <summary>After a stop for a danger, the party goes on if the finger rests this long, in multiples of the long-tap time.</summary>
    public const float LongHold = 6;
    /// <summary>A hold time that no finger reaches: the party does not go on after this stop, however long the finger stays down.</summary>
    public const float EndsWalk = float.PositiveInfinity;

    /// <summary>Up to this distance in steps, a foe is surely on the screen, so the log need not tell on which side of the party he is.</summary>
    const int SurelyOnScreen = 3;

    /// <summary>Whether the party goes on after this stop if the finger stays down long enough.</summary>
    public bool CanGoOn => holdFactorToGoOn < EndsWalk;
    public float HoldFactorToGoOn => holdFactorToGoOn;
    public MESSAGE_MD_DUNGEON? Line => line;
    public Cell? Place => place;

    /// <summary>Returns a copy of this stop that ends the walk: the party does not go on, however long the finger stays down.</summary>
    public Stop WithoutResume() => new(EndsWalk, line, place);

    /// <summary>
    /// Returns a copy of this reason to stop, for a foe on the given cell. If he may be outside the screen, the log also tells his direction.
    /// </summary>
    public Stop ForFoeAt(Cell foe, Cell walker) => new(holdFactorToGoOn, (foe.X - walker.X, foe.Y - walker.Y) switch
    {
        (< -SurelyOnScreen, _) => LOG_WALK_FOE_LEFT,
        (> SurelyOnScreen, _) => LOG_WALK_FOE_RIGHT,
        (_, < -SurelyOnScreen) => LOG_WALK_FOE_ABOVE,
        (_, > SurelyOnScreen) => LOG_WALK_FOE_BELOW,
        _ => line,
    }, foe);

    // Reasons to stop after a turn, which Lookout.FindStopAfterTurn finds.

    /// <summary>The party stops because a wound has left a member so little life that he is in danger.</summary>
    public static readonly Stop Danger = new(LongHold, LOG_WALK_DANGER);
    /// <summary>The party stops because the member that the player controls has lost much life.</summary>
    public static readonly Stop Wound = new(LongHold, LOG_WALK_WOUND);
    /// <summary>The party stops because a foe has come into sight for the first time.</summary>
    public static readonly Stop Sight = new(LongHold, LOG_WALK_FOE);
    /// <summary>The party stops because a foe has come up to the member that the player controls.</summary>
    public static readonly Stop Approach = new(LongHold, LOG_WALK_FOE);
    /// <summary>The party stops because a fight has begun, or a foe attacks a member.</summary>
    public static readonly Stop Fight = new(LongHold, LOG_WALK_FOE);
    /// <summary>The party stops because a trap has sprung.</summary>
    public static readonly Stop Trap = new(LongHold);
    /// <summary>The walk ends because of a question to the player, the end of the run, or another floor.</summary>
    public static readonly Stop Interruption = new(EndsWalk);

    // Reasons to stop before a step towards a finger, which Lookout.FindStopBeforeStep finds.

    /// <summary>The party stops because a passage has led it to the door of another room.</summary>
    public static readonly Stop Room = new(ShortHold);
    /// <summary>The party stops because its next step towards the finger would bring it close to a sleeping foe.</summary>
    public static readonly Stop Sleeper = new(LongHold, LOG_WALK_FOE);
    /// <summary>The party ends its walk towards the finger, because an awake foe is beside it or would be close after the next step.</summary>
    public static readonly Stop Foe = new(EndsWalk, LOG_WALK_FOE);

    // Reasons to end a walk, which the classes Walk and Chase find.

    /// <summary>The walk ends because a foe stands on the only way to the cell that the player tapped.</summary>
    public static readonly Stop Blocked = new(EndsWalk, LOG_WALK_FOE);
    /// <summary>The walk ends because the only way to the cell that the player tapped leads over a visible trap.</summary>
    public static readonly Stop Barred = new(EndsWalk, LOG_WALK_TRAP);
    /// <summary>The walk ends because a friend is fighting on the next cell, and does not let the party pass.</summary>
    public static readonly Stop Friend = new(EndsWalk, LOG_WALK_FRIEND);
    /// <summary>The walk ends because the being that the party followed got away.</summary>
    public static readonly Stop Away = new(EndsWalk, LOG_WALK_AWAY);
    /// <summary>The walk ends because the party has gone to the shopkeeper, but owes him nothing.</summary>
    public static readonly Stop Keeper = new(EndsWalk, LOG_WALK_KEEPER);
    /// <summary>The walk ends because the party has gone to the shopkeeper, but owes him more than it can pay.</summary>
    public static readonly Stop Debt = new(EndsWalk, LOG_WALK_POOR);
}

/// <summary>Decides whether the party has to stop. Asked after each turn and, if the party follows a finger, also before each step.</summary>
sealed class Lookout(Run run, Scout scout)
{
    /// <summary>A being counts as on the screen up to this distance from the walker, in steps.</summary>
    const int ScreenRadius = 5;
    /// <summary>A new foe stops the party up to this many steps away. The player could not see farther ones.</summary>
    const int SightingDistance = 5;
    /// <summary>How many new foes must appear at once to stop a party that is on its way to a fight.</summary>
    const int FoesToInterruptFight = 2;

    /// <summary>The foes that the party does not stop for any more, each with the reason that no longer counts.</summary>
    readonly HashSet<(int FoeId, Stop Reason)> foesToIgnore = [];

    /// <summary>A blow between a member and a monster. It may have missed.</summary>
    /// <param name="IsByFoe">Whether the monster strikes the member, and not the member the monster.</param>
    readonly record struct Blow(Being Member, bool IsByFoe, Being Foe);

    /// <summary>The member that the player controls. The stops of the party depend on what happens to him.</summary>
    Being Walker => run.Guided;

    /// <summary>Returns whether a foe is still a reason to stop. After <see cref="DoNotRepeat"/> he is not.</summary>
    bool MayStopFor(Being foe, Stop reason) => !foesToIgnore.Contains((foe.Id, reason));

    /// <summary>Makes sure that the party does not stop again for these foes and this reason.</summary>
    void DoNotRepeat(Stop reason, IEnumerable<Being> foes) => foesToIgnore.UnionWith(foes.Select(foe => (foe.Id, reason)));

    /// <summary>Remembers that the player has seen a foe, so that the party does not stop when it sees that foe again.</summary>
    public void MarkSeen(int foeId) => foesToIgnore.Add((foeId, Stop.Sight));

    /// <summary>Called when the player taps. Remembers the foes in sight, so that the party does not stop when it sees them again.</summary>
    /// <param name="evenOffScreen">Whether to include awake foes outside the screen, because the player tapped a being to chase it.</param>
    public void IgnoreFoesInSight(bool evenOffScreen)
    {
        foreach (var being in run.Floor.Beings)
        {
            bool isNoticed = evenOffScreen || IsOnScreen(being) || !IsAwake(being);
            if (isNoticed && run.Sees(being)) MarkSeen(being.Id);
        }
    }

    /// <summary>Returns why the party has to stop after a turn; null if it can go on.</summary>
    /// <param name="walk">The walk that is in progress; null while the party rests, follows the direction ring or plays automatically.</param>
    public Stop? FindStopAfterTurn(IReadOnlyList<Event> events, Walk? walk)
    {
        // Forget the foes of the last floor when the party comes to another floor.
        if (events.Any(one => one is FloorEntered)) foesToIgnore.Clear();
        var newFoes = run.Floor.Beings.FindAll(IsNewInSight);
        var blowsThatBeginFights = FindBlowsThatBeginFights(events, walk);
        var stop = FindReason(events, walk, newFoes, blowsThatBeginFights);
        // The party stops only once for each new foe, so ignore these foes from now on.
        IgnoreFromNowOn(stop, walk, newFoes, blowsThatBeginFights);
        if (stop == null) return null;
        // End the walk if the party would have to stop again at once, for example because an awake foe is close.
        return WouldStopAgainAtOnce(events, walk) ? stop.WithoutResume() : stop;
    }

    /// <summary>Remembers the foes that the player has seen now, so that the party does not stop for them again.</summary>
    void IgnoreFromNowOn(Stop? stop, Walk? walk, List<Being> newFoes, List<Blow> blowsThatBeginFights)
    {
        DoNotRepeat(Stop.Sight, newFoes);
        // Do not stop a walk a second time when the party later comes up to one of these foes who is asleep.
        if (walk != null) DoNotRepeat(Stop.Sleeper, newFoes);
        if (stop == Stop.Fight) DoNotRepeat(Stop.Fight, blowsThatBeginFights.Select(blow => blow.Foe));
    }

    bool WouldStopAgainAtOnce(IReadOnlyList<Event> events, Walk? walk)
    {
        if (IsInterruption(events) || scout.HasAwakeFoeBeside(Walker)) return true;
        return walk is FingerWalk && FoesApproachedBy(Walker.Facing).Any(IsAwake);
    }

    /// <summary>Returns the most important reason to stop after a turn; null if there is none.</summary>
    /// <param name="newFoes">The foes that the party has just seen for the first time.</param>
    /// <param name="blowsThatBeginFights">The first blows of new fights.</param>
    Stop? FindReason(IReadOnlyList<Event> events, Walk? walk, List<Being> newFoes, List<Blow> blowsThatBeginFights)
    {
        // A party that sees the foe to which it goes expects a fight, so it has fewer reasons to stop.
        bool expectsFight = SeesPrey(walk);
        bool canStrikePrey = expectsFight && scout.CanStrike(Walker, walk!.Prey!);
        int newFoesToStop = expectsFight ? FoesToInterruptFight : 1;
        // The game's log only shows one reason. So the most important ones come first.
        if (events.Any(BringsIntoDanger)) return Stop.Danger;
        if (!canStrikePrey && events.Any(happened => IsHeavyLoss(happened, walk))) return Stop.Wound;
        if (newFoes.Count >= newFoesToStop) return SightOfNearest(newFoes);
        if (blowsThatBeginFights.Count > 0) return Stop.Fight;
        if (!expectsFight && IsAttacked(events, walk)) return Stop.Fight;
        if (!expectsFight && events.Any(happened => IsApproach(happened, events))) return Stop.Approach;
        if (events.Any(one => one is TrapSprung)) return Stop.Trap;
        return IsInterruption(events) ? Stop.Interruption : null;
    }

    Stop SightOfNearest(List<Being> foes)
    {
        var nearest = foes.MinBy(foe => Walker.At.SquaredDistanceTo(foe.At))!;
        return Stop.Sight.ForFoeAt(nearest.At, Walker.At);
    }

    bool IsAttacked(IReadOnlyList<Event> events, Walk? walk) => FindBlows(events).Any(blow => IsAttackToStopFor(blow, events, IsResting(events, walk)));

    static bool IsInterruption(IReadOnlyList<Event> events) => events.Any(one => one is Asked or Ended or FloorEntered);

    bool SeesPrey(Walk? walk) => walk?.Prey is { } prey && IsOnScreen(prey) && run.Sees(prey);

    /// <summary>Returns whether the player lets time pass while the party stays where it is.</summary>
    bool IsResting(IReadOnlyList<Event> events, Walk? walk) => walk == null && !HasMoved(events);

    /// <summary>Returns whether a monster is in sight and near, and the player has not seen it before.</summary>
    bool IsNewInSight(Being being) =>
        being.Side == Side.Monsters && Walker.At.StepsTo(being.At) <= SightingDistance && IsInSight(being) && MayStopFor(being, Stop.Sight);

    /// <summary>Returns why a party that follows a finger has to stop before its next step; null if it can go on.</summary>
    /// <param name="mayPassDoor">Whether the party may go through the door of a room without stopping.</param>
    public Stop? FindStopBeforeStep(Direction? direction, IReadOnlySet<Cell> visited, bool mayPassDoor)
    {
        bool isFirstStep = visited.Count == 1;
        // Do not stop before the first step: the player has just seen what is around the party, and wants to go all the same.
        if (isFirstStep) return null;
        var foesAhead = direction is { } next ? FoesApproachedBy(next) : [];
        if (scout.HasAwakeFoeBeside(Walker) || foesAhead.Any(IsAwake)) return Stop.Foe;
        if (!mayPassDoor && scout.HasReachedDoor(visited)) return Stop.Room;
        // All foes ahead are asleep. The party stops once for each of them.
        bool isNewSleeper = foesAhead.Exists(foe => MayStopFor(foe, Stop.Sleeper));
        DoNotRepeat(Stop.Sleeper, foesAhead);
        return isNewSleeper ? Stop.Sleeper : null;
    }

    /// <summary>Returns whether an event is a wound that has brought a member into danger.</summary>
    public bool BringsIntoDanger(Event happened)
    {
        if (happened is not Wounded wound || run.Party.Find(wound.Who) is not { } member) return false;
        int hpBefore = wound.Hp + wound.Amount;
        return member.IsInDanger(wound.Hp) && !member.IsInDanger(hpBefore);
    }

    /// <summary>Returns whether a wound must stop the party: the walker has lost much life on his way, or another such blow would leave him little.</summary>
    bool IsHeavyLoss(Event happened, Walk? walk)
    {
        if (happened is not Wounded wound || wound.Who != Walker.Id) return false;
        if (walk is { HasCostMuchLife: true }) return true;
        bool isByBeing = wound.By > 0;
        int hpAfterNextBlow = wound.Hp - wound.Amount;
        return isByBeing && hpAfterNextBlow * 3 <= Walker.MaxHp;
    }

    /// <summary>Returns all blows between members and monsters. Leaves out monsters that were defeated in the same turn.</summary>
    IEnumerable<Blow> FindBlows(IReadOnlyList<Event> events) => events.Select(FindBlow).OfType<Blow>();

    Blow? FindBlow(Event happened)
    {
        const int Nobody = 0;
        var (victimId, attackerId) = happened switch
        {
            Wounded wound => (wound.Who, wound.By),
            Missed miss => (miss.Who, miss.By),
            _ => (Nobody, Nobody),
        };
        if (run.Party.Find(victimId) is { } struckMember)
            return FindMonster(attackerId) is { } attacker ? new(struckMember, IsByFoe: true, attacker) : null;
        if (run.Party.Find(attackerId) is { } strikingMember)
            return FindMonster(victimId) is { } victim ? new(strikingMember, IsByFoe: false, victim) : null;
        return null;
    }

    Being? FindMonster(int id) => run.Floor.Beings.Find(being => being.Id == id) is { Side: Side.Monsters } monster ? monster : null;

    /// <summary>Returns whether the party stops because of a blow. While it rests, blows at any member on the screen count.</summary>
    bool IsAttackToStopFor(Blow blow, IReadOnlyList<Event> events, bool isResting)
    {
        if (!blow.IsByFoe) return false;
        if (isResting) return blow.Member == Walker || IsOnScreen(blow.Member);
        return blow.Member == Walker && !IsExpectedByPlayer(blow.Foe, events);
    }

    /// <summary>Returns the first blows of new fights on the screen, so that the walker can stop and help the other members.</summary>
    List<Blow> FindBlowsThatBeginFights(IReadOnlyList<Event> events, Walk? walk)
    {
        bool followsRingOrFinger = walk is (null or FingerWalk) && !IsResting(events, walk);
        return followsRingOrFinger ? [.. FindBlows(events).Where(IsFirstBlow)] : [];
    }

    bool IsFirstBlow(Blow blow)
    {
        bool isAttackOnWalker = blow.IsByFoe && blow.Member == Walker;
        return !isAttackOnWalker && IsOnScreen(blow.Member) && MayStopFor(blow.Foe, Stop.Fight);
    }

    /// <summary>Returns whether the walker has made a step.</summary>
    public bool HasMoved(IReadOnlyList<Event> events) => events.Any(one => one is Moved step && step.Who == Walker.Id);

    /// <summary>Returns whether an event is the step of a foe who has come up to the walker unexpectedly.</summary>
    bool IsApproach(Event happened, IReadOnlyList<Event> events)
    {
        if (happened is not Moved step || Walker.At.StepsTo(step.To) != 1) return false;
        return FindMonster(step.Who) is { } foe && run.Sees(foe) && !IsExpectedByPlayer(foe, events);
    }

    /// <summary>Returns whether the player already knows that a foe is beside the walker.</summary>
    bool IsExpectedByPlayer(Being foe, IReadOnlyList<Event> events)
    {
        var walkerBefore = CellBeforeTurn(Walker);
        var foeBefore = CellBeforeTurn(foe);
        bool wasBesideWalker = walkerBefore.StepsTo(foeBefore) == 1;
        bool hasWalkerGoneAway = Walker.At.SquaredDistanceTo(foeBefore) > walkerBefore.SquaredDistanceTo(foeBefore);
        // The foe is no surprise if he was already beside the walker before this turn, or if he has followed the walker, who has moved away.
        return wasBesideWalker || hasWalkerGoneAway;

        Cell CellBeforeTurn(Being being) => events.OfType<Moved>().FirstOrDefault(step => step.Who == being.Id)?.From ?? being.At;
    }

    /// <summary>Returns the foes who could attack the walker after a step in this direction, because it brings him near them.</summary>
    List<Being> FoesApproachedBy(Direction direction)
    {
        var next = Walker.At.Step(direction);
        return run.Floor.Beings.FindAll(being => being.IsMonster && IsInSight(being) && IsClose(being) && GetsCloser(being));

        // A foe who hunts the party already counts as close at two steps, because he could come and attack first.
        bool IsClose(Being foe)
        {
            int stepsToAttack = Scout.IsHunting(foe) ? 2 : 1;
            return foe.At.StepsTo(next) <= stepsToAttack;
        }
        bool GetsCloser(Being foe) => foe.At.SquaredDistanceTo(next) < foe.At.SquaredDistanceTo(Walker.At);
    }

    static bool IsAwake(Being being) => being.CanAct;

    bool IsOnScreen(Being being) => Walker.At.StepsTo(being.At) <= ScreenRadius;

    /// <summary>Returns whether the party sees a being, and no wall hides it from the walker himself.</summary>
    bool IsInSight(Being being) => run.Sees(being) && (run.Floor.Sees(Walker.At, being.At) || run.Floor.IsLineFree(Walker.At, being.At));
}
