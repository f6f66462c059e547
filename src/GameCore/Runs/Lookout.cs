using Quorlane.Rules;
using static Quorlane.Records.MESSAGE_MD_DUNGEON;

namespace Quorlane.GameCore.Runs;

/// <summary>Why the party stops on its way.</summary>
/// <param name="longTaps">So many long taps a finger has to stay before it leads on all the same.</param>
/// <param name="line">What the player hears where one does not see it.</param>
/// <param name="place">Where to look for the reason.</param>
sealed class Stop(float longTaps, MESSAGE_MD_DUNGEON? line = null, Cell? place = null)
{
    /// <summary>There is something to see, or danger to be weighed, or it would lead no farther, however long it stayed.</summary>
    public const float Glance = 1.5f, Thought = 6, Never = float.PositiveInfinity;

    /// <summary>So near a foe is surely in the picture. Farther off the player hears on which side he is.</summary>
    const int Near = 3;

    public float LongTaps => longTaps;
    public MESSAGE_MD_DUNGEON? Line => line;
    public Cell? Place => place;

    /// <summary>The same where the finger would lead no farther.</summary>
    public Stop ForGood() => new(Never, line, place);

    /// <summary>The same for a foe. Farther off he may be beside the picture, so that the player hears where to look.</summary>
    public Stop For(Cell foe, Cell from) => new(longTaps, (foe.X - from.X, foe.Y - from.Y) switch
    {
        (< -Near, _) => LOG_WALK_FOE_LEFT,
        (> Near, _) => LOG_WALK_FOE_RIGHT,
        (_, < -Near) => LOG_WALK_FOE_ABOVE,
        (_, > Near) => LOG_WALK_FOE_BELOW,
        _ => line,
    }, foe);

    // After a turn.

    /// <summary>Somebody of the party comes into danger.</summary>
    public static readonly Stop Danger = new(Thought, LOG_WALK_DANGER);
    /// <summary>The one who goes has lost much life.</summary>
    public static readonly Stop Wound = new(Thought, LOG_WALK_WOUND);
    /// <summary>A foe has come into sight for the first time.</summary>
    public static readonly Stop Sight = new(Thought, LOG_WALK_FOE);
    /// <summary>A foe has come up to the one who goes.</summary>
    public static readonly Stop Approach = new(Thought, LOG_WALK_FOE);
    /// <summary>The party has begun to fight with somebody.</summary>
    public static readonly Stop Fight = new(Thought, LOG_WALK_FOE);
    /// <summary>The party has trodden on a trap.</summary>
    public static readonly Stop Trap = new(Thought);
    /// <summary>There is a question, another floor, or the end.</summary>
    public static readonly Stop Question = new(Never);

    // Before a step of those who follow a finger.

    /// <summary>A finger has led through a passage to another room.</summary>
    public static readonly Stop Room = new(Glance);
    /// <summary>A finger leads up to somebody who sleeps.</summary>
    public static readonly Stop Sleeper = new(Thought, LOG_WALK_FOE);
    /// <summary>A finger leads up to a foe who is awake, or on beside him.</summary>
    public static readonly Stop Foe = new(Never, LOG_WALK_FOE);

    // On the way itself, where Walk and Chase find them.

    /// <summary>Somebody stands in the only way, whom nobody wants to strike who points at the floor behind him.</summary>
    public static readonly Stop Blocked = new(Never, LOG_WALK_FOE);
    /// <summary>A trap that one sees lies in the only way.</summary>
    public static readonly Stop Barred = new(Never, LOG_WALK_TRAP);
    /// <summary>A friend fights where the party would have to stand.</summary>
    public static readonly Stop Friend = new(Never, LOG_WALK_FRIEND);
    /// <summary>Whoever was to be reached got away.</summary>
    public static readonly Stop Away = new(Never, LOG_WALK_AWAY);
    /// <summary>The shopkeeper has nothing to be paid for, or more than the party can pay.</summary>
    public static readonly Stop Keeper = new(Never, LOG_WALK_KEEPER), Debt = new(Never, LOG_WALK_POOR);
}

/// <summary>Looks out for whatever a party on its way has to stop for: after each turn, and before each step that only a finger tells.</summary>
sealed class Lookout(Run run, Scout scout)
{
    /// <summary>Cells around the one who goes that the screen shows, to the sides with the small map. Whoever taps has seen who is there, and fights there are the party's.</summary>
    const int View = 5;
    /// <summary>So near a foe has to come that the party stops for the sight of him. Beyond the screen nobody would see why.</summary>
    /// <remarks>Whom the player has seen when he taps is known already, and stops the party only when he comes up to it.</remarks>
    const int Sighting = 5;
    /// <summary>So many new foes at once make anybody think again.</summary>
    const int Crowd = 2;

    /// <summary>What the player knows of the monsters of this floor. For each of them the party stops only once for the same reason.</summary>
    readonly HashSet<(int Foe, Stop Why)> known = [];

    /// <summary>Between one of the party, who strikes or is struck, and a foe.</summary>
    readonly record struct Blow(Being Member, bool IsStruck, Being Foe);

    Being Walker => run.Guided;

    bool IsNew(Being foe, Stop why) => !known.Contains((foe.Id, why));

    /// <summary>Comes last, when all is judged: the party stops no more for whom it was noted.</summary>
    void Note(IEnumerable<Being> foes, Stop why) => known.UnionWith(foes.Select(foe => (foe.Id, why)));

    /// <summary>The player has just been shown him.</summary>
    public void NoteFoe(int foe) => known.Add((foe, Stop.Sight));

    /// <summary>Whoever taps has seen who is on the screen, and who sleeps farther off. Whoever wants to fight counts on all of them.</summary>
    public void NoteVisibleFoes(bool isForFight)
    {
        foreach (var being in run.Floor.Beings)
            if (run.Sees(being) && (isForFight || IsOnScreen(being) || !IsAwake(being))) NoteFoe(being.Id);
    }

    /// <summary>After a turn.</summary>
    /// <param name="walk">None while the party rests, or goes by the ring.</param>
    public Stop? StopAfterTurn(IReadOnlyList<Event> events, Walk? walk)
    {
        bool isElsewhere = events.Any(one => one is Asked or Ended or FloorEntered);
        if (events.Any(one => one is FloorEntered)) known.Clear();
        // Whoever sees the foe for whom he goes thinks again only before danger and a crowd. With him at hand, no wound keeps back the blow that was asked for.
        bool isFighting = walk?.Prey is { } prey && IsOnScreen(prey) && run.Sees(prey), isAtHand = isFighting && scout.CanStrike(Walker, walk!.Prey!);
        var met = run.Floor.Beings.FindAll(being => being.Side == Side.Monsters && Walker.At.StepsTo(being.At) <= Sighting && IsInSight(being) && IsNew(being, Stop.Sight));
        bool rests = walk == null && !HasMoved(events);
        var blows = isFighting ? [] : events.Select(BlowIn).OfType<Blow>().ToList();
        var joined = rests || walk is not (null or FingerWalk) ? [] : blows.FindAll(IsJoined);
        var stop = events.Any(IsAlarming) ? Stop.Danger
            : !isAtHand && events.Any(one => IsHeavy(one, walk)) ? Stop.Wound
            : met.Count >= (isFighting ? Crowd : 1) ? Stop.Sight.For(met.MinBy(foe => Walker.At.SquaredDistanceTo(foe.At))!.At, Walker.At)
            : joined.Count > 0 || blows.Exists(blow => IsAttack(blow, events, rests)) ? Stop.Fight
            : !isFighting && events.Any(one => IsApproach(one, events)) ? Stop.Approach
            : events.Any(one => one is TrapSprung) ? Stop.Trap
            : isElsewhere ? Stop.Question : null;
        Note(met, Stop.Sight);
        if (walk != null) Note(met, Stop.Sleeper);
        if (stop == Stop.Fight) Note(joined.Select(blow => blow.Foe), Stop.Fight);
        // Nobody is asked to keep the finger there where it would lead no farther.
        return isElsewhere || scout.HasAwakeFoeBeside(Walker) || walk is FingerWalk && FoesBeside(Walker.Facing).Any(IsAwake) ? stop?.ForGood() : stop;
    }

    /// <summary>Before a step of those who follow a finger, which only tells a direction. Whoever sets out has seen what is there.</summary>
    /// <param name="isSure">The party has stopped here, and the finger has stayed all the same.</param>
    public Stop? StopBeforeStep(Direction? way, IReadOnlySet<Cell> trodden, bool isSure)
    {
        if (trodden.Count == 1) return null;
        var foes = way is { } on ? FoesBeside(on) : [];
        if (scout.HasAwakeFoeBeside(Walker) || foes.Any(IsAwake)) return Stop.Foe;
        if (!isSure && scout.HasReachedRoom(trodden)) return Stop.Room;
        var stop = foes.Exists(foe => IsNew(foe, Stop.Sleeper)) ? Stop.Sleeper : null;
        Note(foes, Stop.Sleeper);
        return stop;
    }

    /// <summary>Somebody of the party has come into danger.</summary>
    public bool IsAlarming(Event happened) => happened is Wounded wound && run.Party.Find(wound.Who) is { } member
        && member.IsInDanger(wound.Hp) && !member.IsInDanger(wound.Hp + wound.Amount);

    /// <summary>The way has cost the one who goes much of his life, or one more such blow would leave him only a third.</summary>
    bool IsHeavy(Event happened, Walk? walk) => happened is Wounded wound && wound.Who == Walker.Id
        && (walk is { HasCostMuchLife: true } || wound.By > 0 && (wound.Hp - wound.Amount) * 3 <= Walker.MaxHp);

    /// <summary>Foes who have fallen since are no danger any more.</summary>
    Blow? BlowIn(Event happened)
    {
        var (who, by) = happened switch { Wounded wound => (wound.Who, wound.By), Missed miss => (miss.Who, miss.By), _ => default };
        bool isStruck = run.Party.Find(who) != null;
        return run.Party.Find(isStruck ? who : by) is { } member
            && run.Floor.Beings.Find(being => being.Id == (isStruck ? by : who)) is { Side: Side.Monsters } foe ? new(member, isStruck, foe) : null;
    }

    /// <summary>Somebody strikes at the one who goes, or at friends of whoever rests.</summary>
    bool IsAttack(Blow blow, IReadOnlyList<Event> events, bool rests) =>
        blow.IsStruck && (blow.Member == Walker ? rests || !IsAtHeels(blow.Foe, events) : rests && IsOnScreen(blow.Member));

    /// <summary>Friends have begun to fight. Nobody who only tells a direction leads away from that.</summary>
    bool IsJoined(Blow blow) => !(blow.IsStruck && blow.Member == Walker) && IsOnScreen(blow.Member) && IsNew(blow.Foe, Stop.Fight);

    public bool HasMoved(IReadOnlyList<Event> events) => events.Any(one => one is Moved step && step.Who == Walker.Id);

    /// <summary>A foe comes up to whoever walks to a place or rests.</summary>
    bool IsApproach(Event happened, IReadOnlyList<Event> events) => happened is Moved step && Walker.At.StepsTo(step.To) == 1
        && run.Floor.Beings.Find(being => being.Id == step.Who) is { Side: Side.Monsters } foe && run.Sees(foe) && !IsAtHeels(foe, events);

    /// <summary>He was beside the one who goes already, or is left behind, and only follows.</summary>
    bool IsAtHeels(Being foe, IReadOnlyList<Event> events)
    {
        var (from, there) = (Earlier(Walker), Earlier(foe));
        return from.StepsTo(there) == 1 || Walker.At.SquaredDistanceTo(there) > from.SquaredDistanceTo(there);

        Cell Earlier(Being being) => events.OfType<Moved>().FirstOrDefault(step => step.Who == being.Id)?.From ?? being.At;
    }

    /// <summary>Foes beside whom a step that way would lead, or who could then come up first.</summary>
    List<Being> FoesBeside(Direction way)
    {
        var (at, next) = (Walker.At, Walker.At.Step(way));
        return run.Floor.Beings.FindAll(being => being.Side == Side.Monsters && IsInSight(being)
            && being.At.StepsTo(next) <= (Scout.IsHunting(being) ? 2 : 1) && being.At.SquaredDistanceTo(next) < being.At.SquaredDistanceTo(at));
    }

    static bool IsAwake(Being being) => !being.Bans.HasFlag(Bans.Act);

    bool IsOnScreen(Being being) => Walker.At.StepsTo(being.At) <= View;

    /// <summary>The party sees him, and no wall hides him from the one who goes. In the dark it may take a friend's light.</summary>
    bool IsInSight(Being being) => run.Sees(being) && (run.Floor.Sees(Walker.At, being.At) || run.Floor.IsLineFree(Walker.At, being.At));
}
