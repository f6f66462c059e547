using Quorlane.Records;
using Quorlane.Rules;

namespace Quorlane.DungeonTrial;

/// <summary>Plays the story from its beginning with new accounts, and tells of each dungeon how many come through at once, beside how many should.</summary>
static class StoryTrial
{
    /// <summary>Whoever has not come through by then gives the story up.</summary>
    const int MostTries = 10;

    const string Aims = "tools/DungeonTrial/aims.tsv";

    /// <summary>Somebody at a dungeon of the story.</summary>
    /// <param name="Level">Of the party when it came there.</param>
    sealed record Chapter(Dungeon Dungeon, double Level, IReadOnlyList<Playthrough> Tries);

    public static IEnumerable<string> Of(int accounts)
    {
        var aims = new Sheet("aims", File.ReadAllText(Aims)).Lines.ToDictionary(line => line.Code, line => line.Cells[1]);
        var (careful, automatic) = (Play(accounts, isCareful: true), Play(accounts, isCareful: false));
        yield return $"{"",-8}{"level",5}{"aim",6}{"won",6}{"in two",8}{"life",6}{"stars",7}{"score",7}{"automatic",11}   in percent, of {accounts} accounts; automatic play never grows";
        foreach (var of in careful.GroupBy(chapter => chapter.Dungeon))
        {
            Playthrough[] firsts = [.. of.Select(chapter => chapter.Tries[0])], others = [.. automatic.Where(chapter => chapter.Dungeon == of.Key).Select(chapter => chapter.Tries[0])];
            yield return $"{of.Key.Code,-8}{of.Average(chapter => chapter.Level),5:0}{aims.GetValueOrDefault(of.Key.Code),6}{Report.Percent(firsts, run => run.IsClear),6}"
                + $"{Report.Percent([.. of], chapter => chapter.Tries.Take(2).Any(run => run.IsClear)),8}{firsts.Average(run => run.LeastLife),6:0}"
                + $"{firsts.Where(run => run.IsClear).Select(run => run.Stars).DefaultIfEmpty().Average(),7:0.0}"
                + $"{firsts.Where(run => run.IsClear).Select(run => run.Score).DefaultIfEmpty().Average(),7:0}"
                + $"{(others.Length * 2 < accounts ? "" : Report.Percent(others, run => run.IsClear)),11}  {of.Key.Name}";
        }
        var all = careful.SelectMany(chapter => chapter.Tries).ToArray();
        yield return Report.Slayers(all);
        foreach (string complaint in Report.Complaints(all)) yield return complaint;
    }

    static Chapter[] Play(int accounts, bool isCareful) =>
        [.. Accounts.Play(accounts, number => Play(new(isCareful), number)).SelectMany(chapters => chapters)];

    static List<Chapter> Play(Account account, uint number)
    {
        var chapters = new List<Chapter>();
        while (account.Next is { } dungeon && chapters.LastOrDefault()?.Tries[^1].IsClear != false)
        {
            account.CanEnter(dungeon);
            double level = account.Level;
            var tries = new List<Playthrough>();
            while (tries.Count < MostTries && tries.LastOrDefault()?.IsClear != true) tries.Add(account.Play(dungeon, number * MostTries + (uint)tries.Count));
            chapters.Add(new(dungeon, level, tries));
        }
        return chapters;
    }
}
