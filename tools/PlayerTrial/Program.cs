using Quorlane.PlayerTrial;

const int DeathsInALife = 25;

int count = args.Length > 1 && int.TryParse(args[1], out int number) ? number : 100;
switch (args)
{
    // The trials start this program again with one of the next three commands.
    case ["old", var folder]:
        Console.WriteLine($"left {new Game(folder).LeaveOldSettings()}");
        return 0;
    case ["play" or "out", var folder]:
        new Victim(new(folder)).Run(setsOut: args[0] == "out");
        return 0;
    case ["fill", var folder]:
        return new FullDisk(new(folder), folder).Try().Any() ? 1 : 0;

    case ["kills", ..]:
        return Tell(Kill(count));
    case [var kind, ..] when Damage.Kinds.Contains(kind):
        return InFolder(folder => Tell(new Damage(new(folder), folder).Try(kind, count)));
    case ["full", ..]:
        return InFolder(FullDisk.Begin);
    case ["taps", ..]:
        return InFolder(folder => Tell(new Fingers(new(folder), seed: args.Length > 2 ? int.Parse(args[2]) : 1).Try(args.Length > 1 ? count : 10_000)));
    case ["strolls", ..]:
        return Tell(new Strolls(seed: args.Length > 2 ? int.Parse(args[2]) : 1).Try(args.Length > 1 ? count : 200_000));
    case ["memory", ..]:
        return InFolder(folder => new LongPlay(new(folder)).Try(args.Length > 1 ? count : 60) ? 0 : 1);
    default:
        Console.WriteLine("""
            Plays the game without a display, and looks for lost data and other faults.
            PlayerTrial kills [100]   kills the game at this many random moments, also in dungeons
            PlayerTrial bits [100]    starts the game this many times with one wrong bit in its database; with "heads", the bit is in the header of a page
            PlayerTrial pages [100]   does the same with an empty or misplaced page, or a database that ends too early
            PlayerTrial journal [100] and journal-pages do the same in the journal of a game that was killed
            PlayerTrial full          starts and plays the game on a full disk
            PlayerTrial taps [10000]  taps foes, items and the ground in dungeons this many times, and lists taps without an answer
            PlayerTrial strolls [200000]  taps, holds and presses this many times in runs without a display, and lists walks that went in circles or wasted a turn
            PlayerTrial memory [60]   lets the game play by itself for this many minutes of game time, and checks that it needs no more memory than after ten
            """);
        return 1;
}

static IEnumerable<string> Kill(int deaths)
{
    int saves = 0, turns = 0, problems = 0;
    for (int left = deaths; left > 0;)
    {
        using var life = new Life(wasHereBefore: left / DeathsInALife % 2 == 0);
        for (int i = 0; i < DeathsInALife && left > 0; i++, left--) life.PlayUntilKilled();
        saves += life.Saves;
        turns += life.Turns;
        problems += life.Problems.Count;
        foreach (string problem in life.Problems) yield return problem;
        Console.Error.WriteLine($"{deaths - left} kills so far");
    }
    yield return $"{deaths} kills, {saves} saves, {turns} turns, {problems} problems";
}

// Prints the lines, and returns the exit code of the program. The last line has the figures, and every line before it is a problem.
static int Tell(IEnumerable<string> lines)
{
    int count = 0;
    foreach (string line in lines)
    {
        Console.WriteLine(line);
        count++;
    }
    return count == 1 ? 0 : 1;
}

static int InFolder(Func<string, int> trial)
{
    string folder = Directory.CreateTempSubdirectory("quorlane-trial").FullName;
    try { return trial(folder); }
    finally { Directory.Delete(folder, recursive: true); }
}
