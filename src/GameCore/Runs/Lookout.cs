using Quorlane.Rules;
using static Quorlane.Records.MESSAGE_MD_DUNGEON;

namespace Quorlane.GameCore.Runs;

/// <summary>Why the party stops on its way.</summary>
/// <param name="Patience">So many times longer than a tap a finger has to stay before it leads on all the same.</param>
/// <param name="Line">What the player hears where one does not see it.</param>
sealed record Stop(float Patience, MESSAGE_MD_DUNGEON? Line = null)
{
    /// <summary>There is something to see, or danger to be weighed, or it would lead no farther, however long it stayed.</summary>
    public const float Glance = 1.5f, Thought = 6, Never = float.PositiveInfinity;

    /// <summary>The one who goes has lost much life, or somebody of the party comes into danger.</summary>
    public static readonly Stop Danger = new(Thought, LOG_WALK_DANGER);
    /// <summary>A foe has come on the screen for the first time.</summary>
    public static readonly Stop Sight = new(Thought, LOG_WALK_FOE);
    /// <summary>A foe has come up to the one who goes.</summary>
    public static readonly Stop Approach = new(Thought, LOG_WALK_FOE);
    /// <summary>The party has begun to fight with somebody.</summary>
    public static readonly Stop Fight = new(Thought, LOG_WALK_FOE);
    /// <summary>The party has trodden on a trap.</summary>
    public static readonly Stop Trap = new(Thought);
    /// <summary>There is a question, another floor, or the end.</summary>
    public static readonly Stop Question = new(Never);

    /// <summary>A finger has led through a passage to a room where the party has not been.</summary>
    public static readonly Stop Room = new(Glance);
    /// <summary>A finger leads up to somebody who sleeps.</summary>
    public static readonly Stop Sleeper = new(Thought, LOG_WALK_FOE);
    /// <summary>A finger leads up to a foe who is awake, or on beside him.</summary>
    public static readonly Stop Foe = new(Never, LOG_WALK_FOE);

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
    /// <summary>Cells around the one who goes that the screen shows.</summary>
    const int View = 5;
    /// <summary>So many new foes at once make anybody think again.</summary>
    const int Crowd = 2;

    /// <summary>Monsters of this floor that the player has seen, and those among them past whom he has chosen to go.</summary>
    readonly HashSet<int> seen = [], weighed = [];

    Being Walker => run.Guided;

    /// <summary>The player has just been shown him, so that he is no news on the next way.</summary>
    public void Present(int foe) => seen.Add(foe);

    /// <summary>The player has looked round, and goes on all the same. Whoever wants to fight counts also on those beyond the screen, and nobody minds who sleeps there.</summary>
    public void Weigh(bool isForFight = false)
    {
        foreach (var being in run.Floor.Beings)
            if (run.Sees(being) && (isForFight || IsOnScreen(being) || IsAsleep(being)))
            {
                seen.Add(being.Id);
                weighed.Add(being.Id);
            }
    }

    /// <summary>A new finger only tells a direction, and not whom the player has in mind.</summary>
    public void Forget() => weighed.Clear();

    /// <summary>After a turn.</summary>
    public Stop? After(IReadOnlyList<Event> events, Walk? walk)
    {
        bool isElsewhere = events.Any(one => one is Asked or Ended or FloorEntered);
        if (events.Any(one => one is FloorEntered))
        {
            seen.Clear();
            weighed.Clear();
        }
        var met = run.Floor.Beings.FindAll(being => being.Side == Side.Monsters && IsOnScreen(being) && scout.IsInSight(being) && seen.Add(being.Id) && being != walk?.Prey);
        // Whoever has the foe before him for whom he goes thinks again only before danger and a crowd.
        bool isFighting = walk?.Prey is { } prey && IsOnScreen(prey) && run.Sees(prey);
        var stop = events.Any(one => IsAlarming(one) || IsHeavy(one, walk)) ? Stop.Danger
            : met.Count >= (isFighting ? Crowd : 1) ? Stop.Sight
            : !isFighting && events.Any(one => IsFight(one, events, walk)) ? Stop.Fight
            : !isFighting && events.Any(one => IsApproach(one, events)) ? Stop.Approach
            : events.Any(one => one is TrapSprung) ? Stop.Trap
            : isElsewhere ? Stop.Question : null;
        bool isAstray = events.Any(one => one is Warped warp && warp.Who == Walker.Id && !run.Floor.Sees(warp.From, warp.To));
        // Nobody is asked to keep the finger there where it would lead no farther.
        return stop != null && (isElsewhere || isAstray || scout.IsPressed() || walk is Lead && scout.IsGuarded(Walker.Facing)) ? stop with { Patience = Stop.Never } : stop;
    }

    /// <summary>Before a step of those who follow a finger, which only tells a direction. Whoever sets out has seen what is there.</summary>
    /// <param name="isSure">The party has stopped here, and the finger has stayed all the same.</param>
    public Stop? Before(Direction? way, IReadOnlySet<Cell> trodden, bool isSure)
    {
        if (trodden.Count == 1) return null;
        if (scout.IsPressed()) return Stop.Foe;
        if (!isSure && scout.HasArrived(trodden)) return Stop.Room;
        if (way is not { } on) return null;
        return scout.IsGuarded(on) ? Stop.Foe : scout.FoesBeside(on).Any(foe => !weighed.Contains(foe.Id)) ? Stop.Sleeper : null;
    }

    /// <summary>Somebody of the party has come into danger.</summary>
    public bool IsAlarming(Event happened) => happened is Wounded wound && run.Party.Find(wound.Who) is { } member
        && wound.Hp * 100 <= member.MostHp * PanelView.Danger && (wound.Hp + wound.Amount) * 100 > member.MostHp * PanelView.Danger;

    /// <summary>The way has cost the one who goes much of his life, or one more such blow would leave him only a third.</summary>
    bool IsHeavy(Event happened, Walk? walk) => happened is Wounded wound && wound.Who == Walker.Id
        && (walk is { IsCostly: true } || wound.By > 0 && (wound.Hp - wound.Amount) * 3 <= Walker.MostHp);

    /// <summary>A blow falls between somebody of the party whom the player sees and a foe. Whoever has chosen to go past him only minds being struck himself.</summary>
    bool IsFight(Event happened, IReadOnlyList<Event> events, Walk? walk)
    {
        var (who, by) = happened switch { Wounded wound => (wound.Who, wound.By), Missed miss => (miss.Who, miss.By), _ => default };
        if (by == 0) return false;
        bool isStruck = run.Party.Find(who) != null;
        if (!isStruck && walk == null || !IsInView(isStruck ? who : by)) return false;
        // Who has fallen since is no danger any more.
        return run.Floor.Beings.Find(being => being.Id == (isStruck ? by : who)) is { } foe
            && (isStruck || IsOnScreen(foe)) && (walk == null || !weighed.Contains(foe.Id) || who == Walker.Id && !IsAtHeels(foe, events));
    }

    /// <summary>A foe comes up to whoever walks to a place or rests.</summary>
    bool IsApproach(Event happened, IReadOnlyList<Event> events) => happened is Moved step && Walker.At.To(step.To) == 1
        && run.Floor.Beings.Find(being => being.Id == step.Who) is { Side: Side.Monsters } foe && run.Sees(foe) && !IsAtHeels(foe, events);

    /// <summary>He was beside the one who goes already, or is left behind, and only follows.</summary>
    bool IsAtHeels(Being foe, IReadOnlyList<Event> events)
    {
        var (from, there) = (Before(Walker), Before(foe));
        return from.To(there) == 1 || Walker.At.Between(there) > from.Between(there);

        Cell Before(Being being) => events.OfType<Moved>().FirstOrDefault(step => step.Who == being.Id)?.From ?? being.At;
    }

    bool IsOnScreen(Being being) => Walker.At.To(being.At) <= View;

    static bool IsAsleep(Being being) => being.Bans.HasFlag(Bans.Act);

    /// <summary>One of the party whom the player sees.</summary>
    bool IsInView(int who) => run.Party.Find(who) is { } member && (IsOnScreen(member) || run.Floor.Sees(Walker.At, member.At));
}
