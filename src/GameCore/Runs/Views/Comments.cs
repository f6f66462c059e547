/*
 * Picks the number of a comment in two independent ways. Of looks at the leader's condition, the
 * floor and the given errand, while FindSurpriseComment goes through events in order, so that the
 * latest one with a comment wins.
 */
using Quorlane.Rules;

namespace Quorlane.GameCore.Runs;

/// <summary>Chooses what the mascot says about the party. The client has the texts, each with a number.</summary>
static class Comments
{
    /// <summary>
    /// Normal is 0, which FindSurpriseComment returns for "no comment"; from Of, 0 is an ordinary
    /// result.
    /// </summary>
    const byte Normal = 0, Lost = 1, Item = 2, Fight = 3, Flight = 4, Stairs = 6, NextRoom = 7, Explore = 8, AnotherRoom = 9, Panic = 10,
        OthersSeen = 12, OthersMissing = 13, Fallen = 15, WayOut = 19;
    const int StairsFound = 5, House = 16, FullBag = 17, Trap = 20;

    /// <summary>
    /// The first match wins, so the order of the checks is their priority: a leader who is both
    /// dazed and scared gets Panic (10), not Flight (9 is never reached from here).
    /// </summary>
    public static byte Of(Run run, Errand errand)
    {
        var leader = run.Party.Leader;
        if (!leader.IsAlive) return Fallen;
        if (leader.Traits.HasFlag(Traits.Dazed)) return Panic;
        if (leader.Traits.HasFlag(Traits.Scared)) return Flight;
        bool isOnRescueFloor = run.Setup.RescueFloor == run.FloorNumber;
        if (isOnRescueFloor && errand != Errand.Fight) return SeesFallenParty(run) ? OthersSeen : OthersMissing;
        bool isInRoom = run.Floor.Ground.RoomAt(leader.At) != null;
        return errand switch
        {
            Errand.Fight => Fight,
            Errand.Item => Item,
            Errand.Lost => Lost,
            Errand.Stairs => run.IsLastFloor ? WayOut : Stairs,
            Errand.Visit => NextRoom,
            Errand.Explore => isInRoom ? AnotherRoom : Explore,
            _ => Normal,
        };
    }

    static bool SeesFallenParty(Run run) => run.Floor.Beings.Exists(being => being.Species == run.Tables.FallenParty && run.Sees(being));

    /// <summary>Returns the ID of the mascot's comment on the last surprising event; 0 if there was no such event.</summary>
    public static int FindSurpriseComment(Run run, IEnumerable<Event> events) => events.Select(happened => happened switch
    {
        HouseWoke => House,
        BagWasFull => FullBag,
        TrapSprung => Trap,
        Asked { Question.Ask: Ask.Stairs } => run.IsLastFloor ? WayOut : StairsFound,
        Asked { Question.Ask: Ask.Portal } => WayOut,
        Fell fall when run.Party.Find(fall.Who) != null && !run.Party.Living.Any() => Fallen,
        _ => 0,
    }).LastOrDefault(comment => comment != 0);
}
