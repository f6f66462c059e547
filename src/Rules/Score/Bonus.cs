namespace Quorlane.Rules;

/// <summary>A condition that raises the score by <c>Rate</c> percent. In tables, "Money 10 500" means 10 percent for finding 500 coins or more.</summary>
/// <param name="Subjects">The characters or the class in the description of the condition, which is in the table "bonuses".</param>
public abstract record Bonus(int Rate, Func<Run, bool> IsMet, params Row[] Subjects)
{
    /// <summary>The number in the description of the condition, such as a sum of money; 0 if it has none.</summary>
    public virtual int Number => 0;

    protected static IEnumerable<Species> Members(Run run) => run.Setup.Party.Select(member => member.Species);
    protected static bool IsThere(Run run, Species one) => Members(run).Any(one.IsSamePerson);
    protected static bool IsAtHome(Run run, Species member) => member.Home == run.Dungeon.Terrain;
}

// Conditions about how well the party gets through the dungeon.
public sealed record NoWounds(int Rate) : Bonus(Rate, run => run.Tally.Wounds == 0);
public sealed record NoBossWounds(int Rate) : Bonus(Rate, run => run.Tally.BossWounds == 0);
public sealed record NoFalls(int Rate) : Bonus(Rate, run => run.Tally.Falls == 0);
public sealed record AllStanding(int Rate) : Bonus(Rate, run => run.Party.Members.All(member => member.IsAlive));
public sealed record NoTraps(int Rate) : Bonus(Rate, run => run.Tally.TrapsSprung == 0);
/// <summary>The party started on the first floor, and not at a portal.</summary>
public sealed record FromTheGround(int Rate) : Bonus(Rate, run => run.Setup.FirstFloor == 1);

// Conditions about what the party does not use or do.
public sealed record NoItemsUsed(int Rate) : Bonus(Rate, run => run.Tally.ItemsUsed == 0);
public sealed record NothingBrought(int Rate) : Bonus(Rate, run => run.Setup.Bag.Count == 0);
public sealed record NoSkills(int Rate) : Bonus(Rate, run => run.Tally.SkillsUsed == 0);
/// <summary>No member used the special skill, which is the first skill of each character.</summary>
public sealed record NoSpecials(int Rate) : Bonus(Rate, run => run.Tally.SpecialSkillsUsed == 0);
/// <summary>The party defeated no monsters except bosses. It has to defeat the bosses, because the way out only appears after that.</summary>
public sealed record NoDefeats(int Rate) : Bonus(Rate, run => run.Tally.Defeats <= run.Tally.BossesDefeated);

// Conditions about how much the party collects or defeats.
public sealed record Money(int Rate, int Sum) : Bonus(Rate, run => run.Tally.MoneyFound >= Sum) { public override int Number => Sum; }
public sealed record Items(int Rate, int Count) : Bonus(Rate, run => run.Tally.ItemsFound >= Count) { public override int Number => Count; }
public sealed record Defeats(int Rate, int Count) : Bonus(Rate, run => run.Tally.Defeats >= Count) { public override int Number => Count; }

// Conditions about the members of the party.
public sealed record Solo(int Rate) : Bonus(Rate, run => run.Setup.Party.Count == 1);
public sealed record Pair(int Rate) : Bonus(Rate, run => run.Setup.Party.Count == 2);
public sealed record WithHelper(int Rate) : Bonus(Rate, run => run.Setup.Party.Any(member => member.IsHelper));
public sealed record OneClass(int Rate) : Bonus(Rate, run => Members(run).DistinctBy(member => member.Class).Count() == 1);
public sealed record OneRarity(int Rate) : Bonus(Rate, run => run.Setup.Party.DistinctBy(member => member.Species.Rarity + member.Breaks).Count() == 1);
/// <summary>At least one member is at home in the dungeon's terrain.</summary>
public sealed record Guide(int Rate) : Bonus(Rate, run => Members(run).Any(member => IsAtHome(run, member)));
public sealed record AllAtHome(int Rate) : Bonus(Rate, run => Members(run).All(member => IsAtHome(run, member)));
public sealed record WithClass(int Rate, CharacterClass Class) : Bonus(Rate, run => Members(run).Any(member => member.Class == Class), Class);
public sealed record AllOfClass(int Rate, CharacterClass Class) : Bonus(Rate, run => Members(run).All(member => member.Class == Class), Class);

public abstract record Together(int Rate, params Species[] Who) : Bonus(Rate, run => Who.All(one => IsThere(run, one)), Who);
public sealed record With(int Rate, Species One) : Together(Rate, One);
public sealed record WithBoth(int Rate, Species One, Species Other) : Together(Rate, One, Other);
public sealed record WithThree(int Rate, Species One, Species Other, Species Third) : Together(Rate, One, Other, Third);

public abstract record AnyOf(int Rate, params Species[] Who) : Bonus(Rate, run => Who.Any(one => IsThere(run, one)), Who);
public sealed record WithEither(int Rate, Species One, Species Other) : AnyOf(Rate, One, Other);
public sealed record WithOneOfThree(int Rate, Species One, Species Other, Species Third) : AnyOf(Rate, One, Other, Third);
