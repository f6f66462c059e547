using Quorlane.Rules;
using static Quorlane.Records.MESSAGE_MD_DUNGEON;

namespace Quorlane.GameCore.Runs;

// What a finger on the floor means, and what stops the party on its way.
partial class Play
{
    /// <summary>Cells around the one who goes that the screen shows.</summary>
    const int View = 5;
    /// <summary>So many new foes at once make anybody think again.</summary>
    const int Crowd = 2;

    readonly Scout scout;
    /// <summary>Monsters of this floor that the party has seen.</summary>
    readonly HashSet<int> known = [];
    /// <summary>Those who have fought with the party, or were on the screen when the player tapped. That a friend fights them is no news.</summary>
    readonly HashSet<int> fought = [];
    /// <summary>Where a finger has led last. It may go on there after a stop.</summary>
    Lead? lead;

    /// <summary>The party is on its way to what was tapped, or follows a finger.</summary>
    public Walk? Walk { get; private set; }
    /// <summary>The player is about to do something, or the party on its way.</summary>
    public bool IsUnderway => Walk != null || Controls.IsInUse;

    /// <summary>What becomes of a tap.</summary>
    void Begin(Spot spot)
    {
        var (at, goal) = (Run.Actor.At, GoalOf(spot));
        // A finger that was slow to tap has led there already. And whoever taps the one who walks wants him to stop.
        bool isOver = Walk is Lead led && (goal == at || led.IsForAnother) || Walk is { IsThere: false } && spot is { Who: 0, IsOnGuided: true };
        Walk = null;
        if (isOver) return;
        // Whoever taps the own feet means what lies there.
        if (goal == at && Run.Floor.ItemAt(at) is { IsSeen: true }) Controls.Press = Press.Underfoot;
        else if (goal is not { } place || place == at || IsOnlyWater(place) || !Controls.Lesson.AllowsWalkTo(Run, place)) Controls.Refuse();
        else Walk = LongPress.FoeAt(Run, place) is { } being ? new Chase(Run, scout, being) : new Walk(Run, scout, place, spot.IsExact);
        // Whoever taps has seen who is on the screen, with whom friends will fight, and who sleeps farther off. Whoever wants to fight counts on all of them.
        int[] shown = [.. Run.Floor.Beings.Where(one => Run.Sees(one) && (Walk is Chase || one.At.To(at) <= View || one.Bans.HasFlag(Bans.Act))).Select(one => one.Id)];
        known.UnionWith(shown);
        fought.UnionWith(shown);
    }

    /// <summary>The next step to what was tapped, or a deed there, which ends the walk.</summary>
    Command? GoOn()
    {
        // Whoever keeps the finger there sees that it leads no farther.
        if (Controls.Finger.IsHalted) Controls.Refuse();
        if (Controls.TakeTap() is { } spot) Begin(spot);
        else if (Controls.Finger.TakeLead()) Walk = lead = Controls.Finger.IsResumed && lead is { IsForAnother: false } ? lead.GoOn() : new Lead(Run, scout, Controls.Finger);
        if (Walk is not { } walk) return null;
        bool isNew = walk.IsNew;
        var command = walk.Next() is { } wish ? OrLook(wish) : null;
        if (command != null) Controls.Accept();
        else if (walk.Lasts ? walk.IsVain : isNew) Controls.Refuse();
        if (command is { Act: Act.Step or Act.Tread or Act.Wait } || walk.Lasts) return command;
        if (walk.Reason is { } reason) Say(reason);
        // Whoever gets orders next does not follow the finger that was meant for another.
        if (Controls.Finger.Leading != null) Controls.Finger.Halt();
        Walk = null;
        return command;
    }

    /// <summary>Who cannot do it at least turns there, and hears what keeps him from it.</summary>
    Command? OrLook(Command command)
    {
        var refusal = Run.Check(command);
        if (refusal == Refusal.None) return command;
        if (refusal == Refusal.Forbidden) Explain(command.Barred);
        return command.Facing is { } way && way != Run.Actor.Facing ? new(Act.Face, Facing: way) : null;
    }

    /// <summary>Whoever taps a pool that he sees does not want to walk round it.</summary>
    bool IsOnlyWater(Cell place) => Run.Floor is var floor && floor.Ground[place] == Tile.Water && floor.IsKnown(place) && !floor.Carries(Run.Actor, place)
        && Run.Actor.At.To(place) > 1 && floor.BeingAt(place) == null && floor.ItemAt(place) == null;

    /// <summary>What a finger points at where somebody is seen. Whoever has just fallen hides neither the next foe nor what he leaves behind.</summary>
    public Spot SpotAt(Cell cell, int seen)
    {
        if (seen == 0 || Find(seen) != null) return new(cell, seen);
        int next = Run.Floor.BeingAt(cell) is { Side: Side.Monsters } foe && Run.Sees(foe) ? foe.Id : 0;
        return new(cell, next == 0 && Run.Floor.ItemAt(cell) is not { IsSeen: true, Type.IsCarried: true } ? seen : next);
    }

    /// <summary>Where to look for what the player points at. Whoever is gone is nowhere.</summary>
    public Cell? PlaceOf(Spot spot) => spot.Who == 0 ? spot.At : Find(spot.Who)?.At;

    /// <summary>Where a tap leads. Friends let it through to the floor that they hide, but not to where one stands already.</summary>
    public Cell? GoalOf(Spot spot) => Run.Party.Find(spot.Who) != null && spot.At != Run.Actor.At ? spot.At : PlaceOf(spot);

    /// <summary>The friend on the way to him who fights there, so that nobody else gets to him.</summary>
    public Being? GuardBefore(int foe) => Find(foe) is { Side: Side.Monsters } being && !scout.GetsAt(Run.Actor, being)
        ? scout.Toward(being.At, new HashSet<Cell> { Run.Actor.At })?.Cells.Where(scout.IsFightersPlace).Select(Run.Floor.BeingAt).FirstOrDefault() : null;

    /// <summary>A member of the party, or somebody whom it sees.</summary>
    public Being? Find(int who) => Run.Party.Find(who) ?? Run.Floor.Beings.Find(being => being.Id == who && Run.Sees(being));

    /// <summary>The player has just been shown him, so that he is no news on the next way.</summary>
    public void Present(int foe) => known.Add(foe);

    /// <summary>Nobody goes on by themselves.</summary>
    public void Halt()
    {
        Controls.Finger.Halt();
        Stop();
    }

    /// <summary>The same, but a finger that stays all the same leads on.</summary>
    void Stop()
    {
        Walk = null;
        Controls.Halt();
        Controls.Finger.Pause(isDoubtful: true);
    }

    /// <summary>Whoever walks somewhere stops for whatever is new. When the next thing is the blow that the player wants, only danger and a crowd come before it.</summary>
    void LookOut(IReadOnlyList<Event> events)
    {
        var met = Meet(events).FindAll(foe => foe != Walk?.Prey);
        // Whoever goes for somebody lets others sleep, if they are not many.
        bool isMet = Walk is Chase ? met.Exists(foe => !foe.Bans.HasFlag(Bans.Act)) : met.Count > 0;
        bool isReady = Walk is Chase { IsAtHand: true };
        bool isNews = met.Count >= Crowd || !isReady && (isMet || events.Any(IsFight) || events.Any(IsFriendsFight) || IsApproached(events));
        bool isAlarm = events.Any(IsAlarming) || events.Any(IsHeavy);
        if ((isNews || isAlarm) && Run.Guided.IsAlive && (Walk != null || Controls.Ring != null)) Say(isAlarm ? LOG_WALK_DANGER : LOG_WALK_FOE);
        foreach (var happened in events)
            if (BlowOf(happened) is var (who, by)) fought.UnionWith([who, by]);
        isNews |= isAlarm || events.Any(one => one is TrapSprung);
        bool isAstray = events.Any(one => one is Warped warp && warp.Who == Run.Guided.Id && !Run.Floor.Sees(warp.From, warp.To));
        // Nobody is asked to keep the finger there where it would lead no farther.
        bool isEnd = isAstray || scout.IsPressed() || Walk is Lead && scout.IsGuarded(Run.Guided.Facing);
        if (isNews && isEnd || events.Any(one => one is Asked or Ended or FloorEntered)) Halt();
        else if (isNews) Stop();
    }

    /// <summary>Monsters whom the one who goes has on the screen for the first time. What friends far off meet is theirs to fight.</summary>
    List<Being> Meet(IReadOnlyList<Event> events)
    {
        if (events.Any(one => one is FloorEntered))
        {
            known.Clear();
            fought.Clear();
        }
        return Run.Floor.Beings.FindAll(being => being.Side == Side.Monsters
            && Run.Guided.At.To(being.At) <= View && scout.IsInSight(being) && known.Add(being.Id));
    }

    /// <summary>A foe comes up to whoever walks to a place or rests. One who was beside him before only follows.</summary>
    bool IsApproached(IReadOnlyList<Event> events)
    {
        if (Walk?.Prey != null) return false;
        var (walker, steps) = (Run.Guided, events.OfType<Moved>().ToArray());
        var before = steps.FirstOrDefault(step => step.Who == walker.Id)?.From ?? walker.At;
        return steps.Any(step => walker.At.To(step.To) == 1 && before.To(step.From) > 1 && Find(step.Who) is { Side: Side.Monsters });
    }

    /// <summary>Somebody strikes at the party where one sees it. That he does whom one goes for is no news, as long as one comes nearer.</summary>
    bool IsFight(Event happened) => BlowOf(happened) is var (who, by) && Walk?.Prey?.Id is var prey && (by != prey || Walk is Chase { IsInVain: true })
        && who != prey && IsInView(who) && IsThere(by) && (who == Run.Guided.Id || !IsKnownFight(by));

    /// <summary>Friends have begun to fight. A finger that only tells a direction does not lead away from them, unless it stays all the same.</summary>
    bool IsFriendsFight(Event happened) => Walk is Lead && BlowOf(happened) is var (who, by) && IsInView(by) && IsThere(who) && !IsKnownFight(who);

    /// <summary>Whoever taps knows of it. A finger that stays only tells a direction, and has to be asked. Whoever lets time pass rests no longer.</summary>
    bool IsKnownFight(int foe) => Walk switch
    {
        null => false,
        Lead led => led.LeadsPast(foe) && fought.Contains(foe),
        _ => Walk.IsNearlyThere || fought.Contains(foe),
    };

    /// <summary>Who was struck at, and by whom.</summary>
    static (int Who, int By)? BlowOf(Event happened) => happened switch
    {
        Wounded { By: > 0 } wound => (wound.Who, wound.By),
        Missed miss => (miss.Who, miss.By),
        _ => null,
    };

    /// <summary>Who has fallen since is no danger any more.</summary>
    bool IsThere(int who) => Run.Floor.Beings.Exists(being => being.Id == who);

    /// <summary>One of the party whom the player sees on the screen.</summary>
    bool IsInView(int who) => Run.Party.Find(who) is { } member && (Run.Guided.At.To(member.At) <= View || Run.Floor.Sees(Run.Guided.At, member.At));

    /// <summary>Somebody of the party has come into danger.</summary>
    bool IsAlarming(Event happened) => happened is Wounded wound && Run.Party.Find(wound.Who) is { } member
        && wound.Hp * 100 <= member.MostHp * PanelView.Danger && (wound.Hp + wound.Amount) * 100 > member.MostHp * PanelView.Danger;

    /// <summary>It has cost the one who goes a quarter of his life, or the way a third, or one more of these would leave him no more than that.</summary>
    bool IsHeavy(Event happened) => happened is Wounded wound && Run.Guided is var walker && wound.Who == walker.Id
        && (wound.Amount * 4 >= walker.MostHp || wound.By > 0 && (wound.Hp - wound.Amount) * 3 <= walker.MostHp || Walk is { IsCostly: true });
}
