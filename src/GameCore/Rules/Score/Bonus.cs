/*
 * Answers whether a run meets a condition, one condition to a record, and supplies the number and
 * rows that its text needs. Each concrete record takes its rate first and then whatever it
 * compares with, and holds nothing but these arguments. The answers come from counters in
 * run.Tally, from the members in run.Party, or from run.Setup, which Guide and AllAtHome compare
 * with the dungeon's terrain. A condition reads the run as it stands at the call, so one that
 * wants a counter at zero can hold early and fail later.
 */
namespace Quorlane.GameCore.Rules;

/// <summary>
/// A condition that raises the score by some percent, written like an effect: "NoFalls 20", "Money 10 500", "WithBoth 30 minato akari". The table
/// "bonuses" holds its text under the same name.
/// </summary>
public abstract record Bonus(int Rate)
{
    public abstract bool IsMet(Run run);
    /// <summary>What the text leaves open.</summary>
    public virtual IReadOnlyList<Row> Subjects => [];
    /// <summary>
    /// Stays 0 where a condition has no threshold. "Money 10 500" gives 500 here and 10 as its
    /// Rate.
    /// </summary>
    public virtual int Number => 0;

    /// <summary>
    /// Goes by the setup and not by run.Party, so whether a member still lives plays no part. The
    /// query is lazy and runs again each time it is enumerated; a species that two members share
    /// appears twice.
    /// </summary>
    protected static IEnumerable<Species> Members(Run run) => run.Setup.Party.Select(member => member.Species);
}

// How the party fares.
public sealed record NoWounds(int Rate) : Bonus(Rate) { public override bool IsMet(Run run) => run.Tally.Wounds == 0; }
public sealed record NoBossWounds(int Rate) : Bonus(Rate) { public override bool IsMet(Run run) => run.Tally.BossWounds == 0; }
public sealed record NoFalls(int Rate) : Bonus(Rate) { public override bool IsMet(Run run) => run.Tally.Falls == 0; }
/// <summary>
/// Asks for the members' state at the moment of the call, whereas NoFalls goes by a counter.
/// </summary>
public sealed record AllStanding(int Rate) : Bonus(Rate) { public override bool IsMet(Run run) => run.Party.Members.All(member => member.IsAlive); }
public sealed record NoTraps(int Rate) : Bonus(Rate) { public override bool IsMet(Run run) => run.Tally.Traps == 0; }
/// <summary>From the first floor on, without a portal.</summary>
public sealed record FromTheGround(int Rate) : Bonus(Rate) { public override bool IsMet(Run run) => run.Setup.Floor == 1; }

// What it does without.
public sealed record NoItemsUsed(int Rate) : Bonus(Rate) { public override bool IsMet(Run run) => run.Tally.ItemsUsed == 0; }
/// <summary>
/// Looks at the bag of the setup, not at run.Bag, so what the party picks up on the way does not
/// matter.
/// </summary>
public sealed record NothingBrought(int Rate) : Bonus(Rate) { public override bool IsMet(Run run) => run.Setup.Bag.Count == 0; }
public sealed record NoSkills(int Rate) : Bonus(Rate) { public override bool IsMet(Run run) => run.Tally.Skills == 0; }
/// <summary>The first of a character's skills is its special one.</summary>
public sealed record NoSpecials(int Rate) : Bonus(Rate) { public override bool IsMet(Run run) => run.Tally.Specials == 0; }
public sealed record NoDefeats(int Rate) : Bonus(Rate) { public override bool IsMet(Run run) => run.Tally.Defeats == 0; }

// What it gathers.
public sealed record Money(int Rate, int Sum) : Bonus(Rate)
{
    public override int Number => Sum;
    /// <summary>
    /// The sum itself is enough: with a Sum of 500, 500 meets the condition and 499 does not.
    /// </summary>
    public override bool IsMet(Run run) => run.Tally.Money >= Sum;
}
public sealed record Items(int Rate, int Count) : Bonus(Rate)
{
    public override int Number => Count;
    public override bool IsMet(Run run) => run.Tally.Items >= Count;
}
public sealed record Defeats(int Rate, int Count) : Bonus(Rate)
{
    public override int Number => Count;
    /// <summary>
    /// Reads the same counter as NoDefeats, so with a Count above 0 the two exclude each other.
    /// </summary>
    public override bool IsMet(Run run) => run.Tally.Defeats >= Count;
}

// Who belongs to it.
public sealed record Solo(int Rate) : Bonus(Rate) { public override bool IsMet(Run run) => run.Setup.Party.Count == 1; }
public sealed record Pair(int Rate) : Bonus(Rate) { public override bool IsMet(Run run) => run.Setup.Party.Count == 2; }
/// <summary>
/// Reads the setup directly, because Members passes on only the species and drops IsHelper.
/// </summary>
public sealed record WithHelper(int Rate) : Bonus(Rate) { public override bool IsMet(Run run) => run.Setup.Party.Any(member => member.IsHelper); }
/// <summary>
/// Needs exactly one distinct class: a lone member meets it, while an empty party has a count of 0
/// and does not.
/// </summary>
public sealed record OneClass(int Rate)
    : Bonus(Rate) { public override bool IsMet(Run run) => Members(run).DistinctBy(member => member.Class).Count() == 1; }
public sealed record OneRarity(int Rate)
    : Bonus(Rate) { public override bool IsMet(Run run) => Members(run).DistinctBy(member => member.Rarity).Count() == 1; }
/// <summary>Somebody, or everybody, is at home in the dungeon's terrain.</summary>
public sealed record Guide(int Rate)
    : Bonus(Rate) { public override bool IsMet(Run run) => Members(run).Any(member => member.Home == run.Dungeon.Terrain); }
/// <summary>
/// All holds for an empty party, where the Any in Guide does not. With one member the two agree.
/// </summary>
public sealed record AllAtHome(int Rate)
    : Bonus(Rate) { public override bool IsMet(Run run) => Members(run).All(member => member.Home == run.Dungeon.Terrain); }

public sealed record WithClass(int Rate, CharacterClass Class) : Bonus(Rate)
{
    public override IReadOnlyList<Row> Subjects => [Class];
    public override bool IsMet(Run run) => Members(run).Any(member => member.Class == Class);
}
public sealed record AllOfClass(int Rate, CharacterClass Class) : Bonus(Rate)
{
    public override IReadOnlyList<Row> Subjects => [Class];
    public override bool IsMet(Run run) => Members(run).All(member => member.Class == Class);
}

/// <summary>
/// Record equality compares the array Who by reference, so two records that list the same species
/// still count as different.
/// </summary>
public abstract record Together(int Rate, params Species[] Who) : Bonus(Rate)
{
    public override IReadOnlyList<Row> Subjects => Who;
    /// <summary>
    /// Each listed species is looked up among the members, in any order, and one member satisfies a
    /// species listed twice. If A and B are listed and the party is A and C, B is missing and the
    /// condition fails.
    /// </summary>
    public override bool IsMet(Run run) => Who.All(Members(run).Contains);
}
public sealed record With(int Rate, Species One) : Together(Rate, One);
public sealed record WithBoth(int Rate, Species One, Species Other) : Together(Rate, One, Other);
public sealed record WithThree(int Rate, Species One, Species Other, Species Third) : Together(Rate, One, Other, Third);

public abstract record AnyOf(int Rate, params Species[] Who) : Bonus(Rate)
{
    public override IReadOnlyList<Row> Subjects => Who;
    /// <summary>
    /// One match is enough: with A and B listed, a party of A and C meets it.
    /// </summary>
    public override bool IsMet(Run run) => Who.Any(Members(run).Contains);
}
public sealed record WithEither(int Rate, Species One, Species Other) : AnyOf(Rate, One, Other);
public sealed record WithOneOfThree(int Rate, Species One, Species Other, Species Third) : AnyOf(Rate, One, Other, Third);
