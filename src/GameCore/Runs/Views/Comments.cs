using Quorlane.GameCore.Rules;

namespace Quorlane.GameCore.Runs;

/// <summary>What the mascot says about the party's doings, by the numbers of its lines.</summary>
static class Comments
{
    const byte Normal = 0, Lost = 1, Item = 2, Fight = 3, Stairs = 6, Explore = 8, Fallen = 15;
    const int StairsFound = 5, House = 16, FullBag = 17, Trap = 20;

    public static byte Of(Run run, Errand errand) => !run.Party.Living.Any() ? Fallen : errand switch
    {
        Errand.Fight => Fight, Errand.Item => Item, Errand.Explore => Explore, Errand.Stairs => Stairs, Errand.Lost => Lost, _ => Normal,
    };

    /// <summary>A surprise among what happened, or 0. The last one counts.</summary>
    public static int Surprise(Run run, IEnumerable<Event> happened) => happened.Select(one => one switch
    {
        HouseWoke => House,
        BagWasFull => FullBag,
        TrapSprung => Trap,
        Asked { Question.Ask: Ask.Stairs } => StairsFound,
        Fell fall when run.Party.Find(fall.Who) != null && !run.Party.Living.Any() => Fallen,
        _ => 0,
    }).LastOrDefault(surprise => surprise != 0);
}
