namespace Quorlane.Rules;

/// <summary>The score of a run for a certain ending. Can also be calculated while the run goes on.</summary>
public sealed class Score
{
    public Score(Run run, Outcome outcome)
    {
        var dungeon = run.Dungeon;
        bool isClear = outcome is Outcome.Clear or Outcome.Success;
        bool isLost = outcome is Outcome.Dead or Outcome.Fail or Outcome.GiveUp;
        Parts = [PointsForFloors(run), PointsForFights(run), isLost ? 0 : PointsForSurvival(run.Tally), isClear ? PointsForLowRarity(run) : 0];
        BonusesMet = [.. dungeon.Bonuses.Select(bonus => isClear && bonus.IsMet(run))];
        int bonusPercent = dungeon.Bonuses.Where((_, index) => BonusesMet[index]).Sum(bonus => bonus.Rate);
        Sum = Parts.Sum() * (100 + bonusPercent) / 100;
        Stars = outcome == Outcome.Clear ? dungeon.Stars.Count(minScore => Sum >= minScore) : 0;
    }

    static int PointsForFloors(Run run) => run.Tally.FloorsPassed * (200 + 40 * run.Dungeon.Level);

    static int PointsForFights(Run run) => run.Tally.Defeats * (10 + run.Dungeon.Level) + run.Tally.BossesDefeated * 500;

    static int PointsForSurvival(Tally tally) =>
        Math.Max(0, tally.FloorsPassed * 200 - tally.Falls * 300 - tally.Rescues * 500 - tally.Wounds * 2);

    /// <summary>Returns the points for a party of low rarity. An average rarity of 5 or more gives none.</summary>
    static int PointsForLowRarity(Run run)
    {
        int averageRarityInHundredths = run.Setup.Party.Sum(member => member.Species.Rarity) * 100 / run.Setup.Party.Count;
        return Math.Max(0, 500 - averageRarityInHundredths) * run.Dungeon.Floors / 4;
    }

    /// <summary>The four parts of the score: for floors, for fights, for getting through unhurt, and for characters of low rarity.</summary>
    public IReadOnlyList<int> Parts { get; }
    /// <summary>For each of the dungeon's bonuses, whether its condition was met.</summary>
    public IReadOnlyList<bool> BonusesMet { get; }
    public int Sum { get; }
    public int Stars { get; }
}
