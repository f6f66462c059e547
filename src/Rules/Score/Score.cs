namespace Quorlane.Rules;

/// <summary>The score of a run for a certain ending. Can also be calculated while the run goes on.</summary>
public sealed class Score
{
    public Score(Run run, Outcome outcome)
    {
        var dungeon = run.Dungeon;
        bool isClear = outcome is Outcome.Clear or Outcome.Success;
        bool isLost = outcome is Outcome.Dead or Outcome.Fail or Outcome.GiveUp;
        int pointsForSurvival = isLost ? 0 : PointsForSurvival(run.Tally);
        int pointsForLowRarity = isClear ? PointsForLowRarity(run) : 0;
        Parts = [PointsForFloors(run), PointsForFights(run), pointsForSurvival, pointsForLowRarity];
        BonusesMet = [.. dungeon.Bonuses.Select(bonus => isClear && bonus.IsMet(run))];
        int bonusPercent = dungeon.Bonuses.Where((_, index) => BonusesMet[index]).Sum(bonus => bonus.Rate);
        Sum = Parts.Sum() * (100 + bonusPercent) / 100;
        Stars = outcome == Outcome.Clear ? dungeon.Stars.Count(minScore => Sum >= minScore) : 0;
    }

    static int PointsForFloors(Run run)
    {
        const int perFloor = 200, perFloorAndLevel = 40;
        return run.Tally.FloorsPassed * (perFloor + perFloorAndLevel * run.Dungeon.Level);
    }

    static int PointsForFights(Run run)
    {
        const int perDefeat = 10, perBoss = 500;
        return run.Tally.Defeats * (perDefeat + run.Dungeon.Level) + run.Tally.BossesDefeated * perBoss;
    }

    static int PointsForSurvival(Tally tally)
    {
        const int perFloor = 200, lossPerFall = 300, lossPerRescue = 500, lossPerWound = 2;
        int losses = tally.Falls * lossPerFall + tally.Rescues * lossPerRescue + tally.Wounds * lossPerWound;
        return Math.Max(0, tally.FloorsPassed * perFloor - losses);
    }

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
