namespace Quorlane.GameCore.Rules;

public enum Feat : byte
{
    NoWounds, NoBossWounds, NoFalls, NoItemsUsed, NothingBrought, NoSkills, NoTraps, NoDefeats,
    Solo, Pair, OneClass, WithHelper, AllStanding,
    /// <summary>These come with a number.</summary>
    Money, Items, Defeats,
}

/// <summary>A condition that raises the score by some percent: "NoFalls 20", "Money 10 500".</summary>
public sealed record Bonus(Feat Feat, int Rate, int Number = 0)
{
    public bool IsMet(Run run) => Feat switch
    {
        Feat.NoWounds => run.Tally.Wounds == 0,
        Feat.NoBossWounds => run.Tally.BossWounds == 0,
        Feat.NoFalls => run.Tally.Falls == 0,
        Feat.NoItemsUsed => run.Tally.ItemsUsed == 0,
        Feat.NothingBrought => run.Setup.Bag.Count == 0,
        Feat.NoSkills => run.Tally.Skills == 0,
        Feat.NoTraps => run.Tally.Traps == 0,
        Feat.NoDefeats => run.Tally.Defeats == 0,
        Feat.Solo => run.Setup.Party.Count == 1,
        Feat.Pair => run.Setup.Party.Count == 2,
        Feat.OneClass => run.Setup.Party.Select(member => member.Species.Class).Distinct().Count() == 1,
        Feat.WithHelper => run.Setup.Party.Any(member => member.IsHelper),
        Feat.AllStanding => run.Party.Members.All(member => member.IsAlive),
        Feat.Money => run.Tally.Money >= Number,
        Feat.Items => run.Tally.Items >= Number,
        Feat.Defeats => run.Tally.Defeats >= Number,
        _ => false,
    };
}
