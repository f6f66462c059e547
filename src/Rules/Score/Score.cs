namespace Quorlane.Rules;

/// <summary>The score of a run if it ends in a certain way. Can also be calculated before the end.</summary>
public sealed class Score
{
    public Score(Run run, Outcome outcome)
    {
        var dungeon = run.Dungeon;
        var tally = run.Tally;
        bool isClear = outcome is Outcome.Clear or Outcome.Success, isLost = outcome is Outcome.Dead or Outcome.Fail or Outcome.GiveUp;
        int passed = tally.Floors * (200 + 40 * dungeon.Level), technique = tally.Defeats * (10 + dungeon.Level) + tally.Bosses * 500;
        int survival = isLost ? 0 : Math.Max(0, tally.Floors * 200 - tally.Falls * 300 - tally.Rescues * 500 - tally.Wounds * 2);
        int rarity = run.Setup.Party.Sum(member => member.Species.Rarity) * 100 / run.Setup.Party.Count;
        Parts = [passed, technique, survival, isClear ? Math.Max(0, 500 - rarity) * dungeon.Floors / 4 : 0];
        BonusesMet = [.. dungeon.Bonuses.Select(bonus => isClear && bonus.IsMet(run))];
        Sum = Parts.Sum() * (100 + dungeon.Bonuses.Where((_, at) => BonusesMet[at]).Sum(bonus => bonus.Rate)) / 100;
        Stars = outcome == Outcome.Clear ? dungeon.Stars.Count(least => Sum >= least) : 0;
    }

    /// <summary>The points for floors, for fights, for getting through unhurt, and for using characters of low rarity.</summary>
    public IReadOnlyList<int> Parts { get; }
    /// <summary>Whether each condition of the dungeon was met, in the order of the table.</summary>
    public IReadOnlyList<bool> BonusesMet { get; }
    public int Sum { get; }
    public int Stars { get; }
}
