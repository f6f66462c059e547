using Quorlane.Records;
using Quorlane.Rules;

namespace Quorlane.DungeonTrial;

/// <summary>
/// Plays the story from its beginning with new accounts. Reports for each dungeon how many accounts clear it at the first try, beside the aim.
/// </summary>
static class StoryTrial
{
    /// <summary>An account that has not cleared a dungeon after this many tries gives up the story.</summary>
    const int MaxTries = 10;

    /// <summary>All tries of one account in a dungeon of the story.</summary>
    /// <param name="Level">The level of the party before the first try.</param>
    sealed record Chapter(Dungeon Dungeon, double Level, IReadOnlyList<Playthrough> Tries);

    /// <param name="last">The last dungeon to play; null to play the whole story.</param>
    public static IEnumerable<string> Of(int accounts, Dungeon? last)
    {
        var careful = Play(accounts, last, isCareful: true);
        var automatic = Play(accounts, last, isCareful: false);
        yield return $"{"",-8}{"level",5}{"aim",6}{"won",6}{"",6}{"in two",8}{"life",6}{"two stars",11}{"three",7}{"fits",7}{"automatic",11}"
            + $"   in percent, of {accounts} accounts; automatic play only grows when it has fallen";
        foreach (var chapters in careful.GroupBy(chapter => chapter.Dungeon))
        {
            Playthrough[] firstTries = [.. chapters.Select(chapter => chapter.Tries[0])],
                automaticTries = [.. automatic.Where(chapter => chapter.Dungeon == chapters.Key).Select(chapter => chapter.Tries[0])];
            Playthrough[] clears = [.. firstTries.Where(run => run.IsClear)];
            int aim = Aims.Story.GetValueOrDefault(chapters.Key.Code), wins = Report.Percent(firstTries, run => run.IsClear);
            yield return $"{chapters.Key.Code,-8}{chapters.Average(chapter => chapter.Level),5:0}{aim,6}{wins,6}{Aims.Judge(wins, aim, accounts),6}"
                + $"{Report.Percent([.. chapters], chapter => chapter.Tries.Take(2).Any(run => run.IsClear)),8}{firstTries.Average(run => run.MinLife),6:0}"
                + $"{Report.Percent(clears, run => run.Stars >= 2),11}{Report.Percent(clears, run => run.Stars >= 3),7}{Report.FittingScore(clears),7}"
                + $"{(automaticTries.Length * 2 < accounts ? "" : Report.Percent(automaticTries, run => run.IsClear)),11}  {chapters.Key.Name}";
        }
        var all = careful.SelectMany(chapter => chapter.Tries).ToArray();
        yield return Report.Slayers(all);
        foreach (string complaint in Report.Complaints(all)) yield return complaint;
    }

    static Chapter[] Play(int accounts, Dungeon? last, bool isCareful) =>
        [.. Accounts.Play(accounts, number => Play(new(number, isCareful), last, number)).SelectMany(chapters => chapters)];

    static List<Chapter> Play(Account account, Dungeon? last, uint number)
    {
        var chapters = new List<Chapter>();
        while (account.Next is { } dungeon)
        {
            if (chapters.LastOrDefault() is { } before)
            {
                bool hasGivenUp = !before.Tries[^1].IsClear;
                if (hasGivenUp || before.Dungeon == last) break;
                if (account.WantsPractice) account.Play(before.Dungeon, number);
            }
            double level = account.Level;
            var tries = new List<Playthrough>();
            while (tries.Count < MaxTries && tries.LastOrDefault()?.IsClear != true) tries.Add(account.Play(dungeon, number * MaxTries + (uint)tries.Count));
            chapters.Add(new(dungeon, level, tries));
        }
        return chapters;
    }
}
